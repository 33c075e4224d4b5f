/*
 * Lets a fee be typed and shows at once what the bank takes of it and what remains. The typed text
 * stays in the value model, and the fee is worked out from it at every change. A fee of 0 marks
 * the field as wrong and hides the sums, so an empty field counts as wrong from the start.
 */
import { Component, computed, input, model } from '@angular/core';
import { TextFieldComponent } from '../ui/fields/text-field/text-field.component';
import { dinars, readAmount } from './payout-steps';

/** The number that was typed, or 0 for none above it. */
export function positive(typed: string): number {
  // No number reads as 0 and a negative one is raised to 0, so callers have a single value to test
  // for a missing fee.
  return Math.max(0, readAmount(typed));
}

/** A teleconsultation's fee, with what the bank takes of it and what is left. */
@Component({
  selector: 'app-fee-field',
  imports: [TextFieldComponent],
  template: `
    <app-text-field
      inputmode="decimal"
      [label]="label()"
      [example]="example()"
      [(value)]="value"
      [wrong]="!fee()"
      [error]="!fee() && 'Honoraires est obligatoire'"
    />
    @if (fee(); as fee) {
      <dl>
        <div
          ><dt>{{ costs() }} ({{ percent() }}%)</dt><dd class="less">- {{ dinars((fee * percent()) / 100) }} {{ unit() }}</dd></div
        >
        <div
          ><dt>Montant brut</dt><dd>{{ dinars(fee - (fee * percent()) / 100) }} {{ unit() }}</dd></div
        >
      </dl>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    dl {
      margin: var(--space-3) var(--space-4) 0;
    }
    dl div {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-3);
    }
    dd {
      margin: 0;
      margin-inline-start: auto;
      font-weight: 600;
      white-space: nowrap;
    }
    .less {
      color: var(--vantu-danger);
    }
  `,
})
export class FeeFieldComponent {
  /**
   * The text as typed, not a number: whoever binds it needs positive() to get the same fee as is
   * shown here.
   */
  readonly value = model('');
  readonly label = input('Honoraires (TND)');
  readonly example = input('Exemple: 50 TND');
  /**
   * Label and example carry their own unit in their texts, so another unit needs all three inputs
   * set.
   */
  readonly unit = input('TND');
  /** What the bank takes, and how that is called. */
  readonly percent = input(3);
  readonly costs = input('Frais bancaires');
  /**
   * With "50 TND" this is 50; at 3 percent the template shows 1.500 taken off and 48.500 left.
   */
  protected readonly fee = computed(() => positive(this.value()));
  protected readonly dinars = dinars;
}
