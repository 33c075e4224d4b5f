/*
 * Edits a price as text on a keypad and hands it to the host on confirmation. The text starts from
 * the host's price, the digit and delete keys rewrite it, and the confirm button emits it. When
 * the host sets a different price, that one replaces what was typed.
 */
import { Component, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { backspaceOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Keys for a teleconsultation's price, of three digits at most. */
@Component({
  selector: 'app-telemed-price',
  imports: [IonButton, IonIcon],
  template: `
    <h2>Modifier le prix de la télémédecine</h2>
    <output [class.soft]="!value()">{{ value() || '__' }} {{ currency() }}</output>
    <div class="keys">
      @for (digit of [1, 2, 3, 4, 5, 6, 7, 8, 9, 0]; track digit) {
        <button type="button" class="plain" [class.zero]="!digit" (click)="setPrice(digit)">{{ digit }}</button>
      }
      <button type="button" class="plain" aria-label="Effacer" (click)="delete()"><ion-icon [icon]="icon" /></button>
    </div>
    <ion-button expand="block" (click)="editPrice()">Modifier prix</ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      text-align: center;
    }
    output {
      font-size: 2rem;
      font-weight: 600;
      line-height: 1.2;
    }
    .keys {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
      gap: var(--space-2);
    }
    .keys button {
      min-block-size: 56px;
      border-radius: var(--radius);
      background: var(--vantu-page);
      font-size: 1.375rem;
      font-weight: 600;
      text-align: center;
    }
    .keys button:active {
      background: var(--vantu-accent-soft);
    }
    .zero {
      grid-column: 2;
    }
    ion-icon {
      vertical-align: -4px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class TelemedPriceComponent {
  readonly price = input<string | number | null>();
  /** Stands after the price. */
  readonly currency = input<string | null>('');
  /** A JSON text with the `price`, once it is confirmed. */
  readonly SetSelecteprice = output<string>();

  protected readonly icon = backspaceOutline;
  /** What was typed stays while the host hides the keys. */
  protected readonly value = linkedSignal(() => String(this.price() ?? ''));

  protected setPrice(digit: number): void {
    // Parsing the joined text drops a leading zero: "0" and 5 give "05", kept as "5". From three
    // characters on a digit changes nothing, so a host's 1234 takes two deletions, down to "12",
    // before a 5 makes it "125".
    this.value.update((value) => (value.length < 3 ? String(Number.parseInt(value + String(digit), 10)) : value));
  }

  protected delete(): void {
    this.value.update((value) => value.slice(0, -1));
  }

  protected editPrice(): void {
    const price = this.value();
    // An empty text parses to NaN, which isn't above 0, so neither it nor "0" is emitted. The
    // price goes out as a string, as in {"price":"605"}.
    if (Number.parseInt(price, 10) > 0) this.SetSelecteprice.emit(JSON.stringify({ price }));
  }
}
