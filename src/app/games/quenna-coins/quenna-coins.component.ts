/*
 * Shows how many tokens the slot machine's purse holds and a countdown to the next five, both read
 * in the template so that an open panel follows them. It changes nothing in the purse, whose
 * `coins` signal starts at 0 and is filled by `getCoin`.
 */
import { Component, inject } from '@angular/core';
import { RemoteConfigService } from '../../core/remote-config.service';
import { refillCountdown } from '../hour';
import { SlotPurse } from '../slot-machine/slot-purse';

/** How many tokens are left, and until when there is something to win. */
@Component({
  selector: 'app-quenna-coins',
  template: `
    <img src="assets/img/quenna/coin.svg" alt="" width="88" height="88" />
    <p
      ><strong
        ><span class="large">{{ coins() }}</span> pièces QUENNA</strong
      ></p
    >
    <p
      >Vous recevrez 5 autres pièces dans <strong role="timer">{{ diff() }}</strong></p
    >
    <p>Jeu valable jusqu'a le {{ validDate }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-3);
      padding: var(--space-5) var(--space-4);
      text-align: center;
    }
    .large {
      font-size: 2rem;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaCoinsComponent {
  protected readonly coins = inject(SlotPurse).coins;
  protected readonly diff = refillCountdown('');
  /**
   * Read once when the panel is created; without `quenna_jeux` in the settings it is undefined,
   * and the sentence ends without a date.
   */
  protected readonly validDate = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus().quenna_jeux?.valid_date;
}
