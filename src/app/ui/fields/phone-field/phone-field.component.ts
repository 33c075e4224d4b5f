import { Component, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { chevronDown } from 'ionicons/icons';
import type { DispoCountry } from '../../../records/country';
import { rewrite } from '../../keyboard';
import { IonIcon } from '../../pictures/ion-icon';
import { typedNumber } from './phone-number';

/** A phone number without its dial code, beside the flag of its country. */
@Component({
  selector: 'app-phone-field',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain flag" [attr.aria-label]="countryLabel()" (click)="pick.emit()">
      <img [src]="country().url" alt="" width="32" height="32" /><ion-icon [icon]="chevron" />
    </button>
    <label class="inside">
      <span>{{ label() }}</span>
      <input
        #box
        type="tel"
        inputmode="numeric"
        autocomplete="tel-national"
        enterkeyhint="done"
        class="input-tel-rtl"
        dir="ltr"
        [placeholder]="country().exemple"
        [value]="value()"
        (input)="set(box)"
        (blur)="touch.emit()"
      />
    </label>
  `,
  host: { class: 'field' },
  styleUrl: './field.css',
  styles: `
    .flag {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: 2px;
      inline-size: 72px;
      border-inline-end: 1px solid var(--vantu-line);
    }
    img {
      border-radius: 50%;
      object-fit: cover;
    }
  `,
})
export class PhoneFieldComponent implements FormValueControl<string> {
  readonly value = model('');
  readonly country = input.required<DispoCountry>();
  readonly label = input<string>();
  readonly countryLabel = input<string>();
  /** Another country is wanted. */
  readonly pick = output();
  readonly touch = output();
  protected readonly chevron = chevronDown;

  protected set(box: HTMLInputElement): void {
    const number = typedNumber(box.value, this.country(), this.value());
    rewrite(box, number);
    this.value.set(number);
  }
}
