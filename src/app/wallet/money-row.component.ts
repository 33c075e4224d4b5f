/*
 * Draws one line of a money list: an icon, the day above the text that the parent puts between the
 * tags, and the sum with its currency at the end. It only displays what it gets, and the direction
 * of the money changes nothing but the icon's colours. When the line gets too narrow, the sum
 * wraps below the text.
 */
import { Component, computed, input } from '@angular/core';
import { cashOutline } from 'ionicons/icons';
import { monthDate } from '../core/dates';
import { titleCase } from '../core/title-case';
import type { Amount } from '../records/wallet';
import { IonIcon } from '../ui/pictures/ion-icon';

/** One movement of money: its day, what it was, and the sum. */
@Component({
  selector: 'app-money-row',
  imports: [IonIcon],
  template: `
    <ion-icon [class.out]="out()" [icon]="icon" />
    <span class="grow"
      ><small class="soft">{{ day() }}</small
      ><span class="line"><ng-content /></span
    ></span>
    <span class="sum"
      ><b>{{ sum() }}</b> <small>{{ currency() }}</small></span
    >
  `,
  styles: `
    :host {
      flex-wrap: wrap;
    }
    ion-icon {
      flex: none;
      align-self: flex-start;
      padding: 10px;
      border-radius: 50%;
      background: var(--vantu-success-soft);
      color: var(--vantu-success);
      font-size: 24px;
    }
    .out {
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
    }
    /* Large letters send the sum below. */
    .grow {
      flex-basis: 6.5rem;
    }
    .line {
      display: block;
      overflow-wrap: anywhere;
    }
    .sum {
      flex: none;
      margin-inline-start: auto;
      text-align: end;
    }
    .sum b {
      display: block;
      font-size: 1.25rem;
      line-height: 1.2;
    }
  `,
  host: { class: 'row' },
})
export class MoneyRowComponent {
  /**
   * Must be bound but may be empty, since a payout may have no transfer date yet.
   */
  readonly date = input.required<string | null | undefined>();
  /**
   * Printed as it comes, without rounding or added decimals, so the parent decides how it is
   * written.
   */
  readonly sum = input.required<Amount>();
  readonly currency = input('TND');
  /** The money left the doctor's balance, or shall leave it. */
  readonly out = input(false);
  /**
   * Follows the date input; titleCase is applied last, to the finished text.
   */
  protected readonly day = computed(() => titleCase(monthDate(this.date())));
  protected readonly icon = cashOutline;
}
