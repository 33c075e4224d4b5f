/*
 * Draws the secretaries it is given as buttons and emits the tapped record, leaving it to the
 * parent to open a chat. A single secretary becomes a card across the whole row, with a span
 * styled like a text field; two or more become tiles in a grid of four columns. The component
 * keeps no state of its own and sends no request.
 */
import { Component, input, output } from '@angular/core';
import { sendOutline } from 'ionicons/icons';
import type { SecretaryRecord } from '../../records/inbox';
import { IonIcon } from '../../ui/pictures/ion-icon';

/**
 * The inbox page uses it too, for the cards of the secretaries' conversations and as the image
 * handed to the chat panel, so a change shows in all these places.
 */
export const secretaryPicture = 'assets/telemed/nurse.svg';

/** The practice's secretaries: a tap writes to one of them. */
@Component({
  selector: 'app-secretaries',
  imports: [IonIcon],
  template: `
    @let all = secretaries();
    @if (all.length === 1) {
      @for (secretary of all; track secretary.id_login) {
        <button type="button" class="plain card row" (click)="chosen.emit(secretary)">
          <img class="avatar" [src]="picture" alt="" />
          <span class="grow"
            ><strong dir="auto">{{ secretary.name }}</strong
            ><span class="field">Ecrire votre message ici<ion-icon [icon]="icon" /></span
          ></span>
        </button>
      }
    } @else {
      @for (secretary of all; track secretary.id_login) {
        <button type="button" class="plain tile" (click)="chosen.emit(secretary)">
          @if (!secretary.discuss) {
            <img class="avatar" [src]="picture" alt="" />
          }
          <span dir="auto">{{ secretary.name }}</span>
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(4, 1fr);
      gap: var(--space-3);
    }
    :host:empty {
      display: none;
    }
    .card {
      display: flex;
      grid-column: 1 / -1;
    }
    .field {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-block-start: var(--space-2);
      padding: 8px var(--space-4);
      border-radius: var(--radius-full);
      background: var(--vantu-page);
      color: var(--vantu-ink-soft);
    }
    ion-icon {
      flex: none;
      color: var(--vantu-accent);
      font-size: 20px;
    }
    .tile {
      display: grid;
      gap: var(--space-1);
      justify-items: center;
      align-content: end;
      font-size: 0.875rem;
      text-align: center;
      overflow-wrap: anywhere;
    }
  `,
  host: { '[hidden]': '!secretaries().length' },
})
export class SecretariesComponent {
  /**
   * The template tracks by id_login, so each one must occur once in the list. An empty list hides
   * the host.
   */
  readonly secretaries = input.required<readonly SecretaryRecord[]>();
  /**
   * Carries the whole record because the inbox reads both id_login and name from it.
   */
  readonly chosen = output<SecretaryRecord>();
  /**
   * A template reaches only members of its class, hence this field for the module's constant.
   */
  protected readonly picture = secretaryPicture;
  protected readonly icon = sendOutline;
}
