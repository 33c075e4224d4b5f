/*
 * Draws a phone input beside a button with the flag of its country, and judges the text against
 * that country's rules. The text lives in the value model, and both the verdict and the hint are
 * computed from it and from the bound country. The button only reports that another country is
 * wanted; the parent has to bind the new one, after which the same text is judged afresh. The
 * styles hold the red border and the hint back while the cursor is in the field.
 */
import { Component, computed, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { chevronDown } from 'ionicons/icons';
import type { CountryRecord } from '../../../records/country';
import { IonIcon } from '../../pictures/ion-icon';
import { isPhoneNumber, wantedDigits } from './phone-number';

/** A phone number as it is typed, beside its country. Once left, it says when that has no such number. */
@Component({
  selector: 'app-phone-field',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain flag" [attr.aria-label]="countryLabel()" (click)="pick.emit()">
      <ng-content /><img [src]="country().url" alt="" width="26" height="26" /><ion-icon [icon]="chevron" />
    </button>
    <label class="inside">
      <span class="label">
        <span>{{ label() }}</span>
        @if (wrong()) {
          <b
            ><bdi dir="ltr">{{ wanted() }}</bdi> {{ digits() }}</b
          >
        }
      </span>
      <input
        #box
        type="tel"
        autocomplete="tel-national"
        enterkeyhint="done"
        class="input-tel-rtl"
        dir="ltr"
        [placeholder]="country().exemple ?? ''"
        [attr.aria-invalid]="wrong()"
        [value]="value()"
        (input)="value.set(box.value)"
        (blur)="touch.emit()"
      />
    </label>
  `,
  host: { class: 'field', '[class.wrong]': 'wrong()' },
  styleUrl: './field.css',
  styles: `
    .flag {
      display: flex;
      align-items: center;
      gap: 5px;
      padding-inline: 10px 7px;
      border-inline-end: 1px solid var(--vantu-line);
    }
    .flag ion-icon {
      color: var(--vantu-ink-soft);
    }
    img {
      border-radius: 50%;
      object-fit: cover;
    }
    /* In one line: nothing below may move when it says more. */
    .inside .label {
      display: flex;
      gap: 6px;
      white-space: nowrap;
      span {
        overflow: hidden;
        text-overflow: ellipsis;
      }
    }
    b {
      display: none;
      color: var(--vantu-danger);
    }
    :host(.wrong:not(:focus-within)) {
      border-color: var(--vantu-danger);
      b {
        display: inline;
      }
    }
  `,
})
export class PhoneFieldComponent implements FormValueControl<string> {
  /**
   * Holds the text just as typed, spaces and prefix included; nothing here reduces it to digits.
   */
  readonly value = model('');
  /**
   * The placeholder stays empty for a country without an example.
   */
  readonly country = input.required<Pick<CountryRecord, 'dial_code' | 'length' | 'exemple' | 'url'>>();
  readonly label = input<string>();
  readonly countryLabel = input<string>();
  /** How the language calls them. */
  readonly digits = input('chiffres');
  /** It can't be left empty. */
  readonly needed = input(false);
  /** Another country is wanted. */
  readonly pick = output();
  /**
   * Sent each time the input loses the cursor, whether or not the text changed.
   */
  readonly touch = output();
  protected readonly chevron = chevronDown;
  /**
   * Blank text, even spaces alone, is wrong only where the field is needed; other text has to be a
   * number of the country. '0650 123456' fits Morocco but turns wrong when the country becomes
   * Tunisia. This is already true while typing, and so is aria-invalid.
   */
  protected readonly wrong = computed(() => (this.value().trim() ? !isPhoneNumber(this.value(), this.country()) : this.needed()));
  /**
   * What stands before the word for digits in the hint: for Tunisia '20 123 4567' gives '8', and
   * '091 234 5678' gives '+216 + 8'. The template reads it only while the text is wrong.
   */
  protected readonly wanted = computed(() => wantedDigits(this.value(), this.country()));
}
