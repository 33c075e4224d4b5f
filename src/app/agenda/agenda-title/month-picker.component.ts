/*
 * Lays out three pages of months, for the year on show and its two neighbours, so that a swipe has
 * something to slide to. A tap or a swipe changes the date in AgendaDisplay; the year follows from
 * that date and moves the track, so no state is kept here.
 */
import { Component, computed, inject } from '@angular/core';
import { SlideTrackDirective } from '../../ui/dates/calendar/slide-track.directive';
import { AgendaDisplay } from '../agenda/agenda-display';

/** The twelve months of the year on show; a swipe leads to the next year or the one before. */
@Component({
  selector: 'app-month-picker',
  imports: [SlideTrackDirective],
  template: `
    <div class="slide-track" [appSlideTrack]="year()" (moved)="display.swipeleft($event > year() ? 'add' : 'sub')">
      @for (page of [year() - 1, year(), year() + 1]; track page) {
        <div class="slide months" [style.inset-inline-start.%]="page * 100" [inert]="page !== year()">
          @for (name of months; track name) {
            <button
              type="button"
              [attr.aria-current]="page === year() && $index === display.currentDate().getMonth()"
              (click)="display.SetMonth($index + 1)"
              >{{ name }}</button
            >
          }
        </div>
      }
    </div>
  `,
  styleUrls: ['../../ui/dates/calendar/slide-track.css'],
  styles: `
    :host {
      display: block;
      block-size: 108px;
    }
    .months {
      display: grid;
      grid-template: repeat(3, 1fr) / repeat(4, 1fr);
    }
    button {
      border-radius: 34px;
      background: none;
      color: inherit;
      font: inherit;
      cursor: pointer;
    }
    button:active {
      background: var(--vantu-line);
      color: #000;
    }
    [aria-current='true'] {
      background: var(--vantu-yellow);
      font-weight: 600;
    }
  `,
})
export class MonthPickerComponent {
  protected readonly display = inject(AgendaDisplay);
  /**
   * The order counts, since the position is the month: 'Mars' has index 2, matches getMonth() 2
   * and calls SetMonth(3). The names must also stay distinct, as the template tracks by them.
   */
  protected readonly months = ['Janv', 'Févr', 'Mars', 'Avr', 'Mai', 'Juin', 'Juil', 'Aout', 'Sept', 'Oct', 'Nov', 'Déc'];
  /**
   * Choosing another month of the same year leaves this value alone, so the track stays put.
   */
  protected readonly year = computed(() => this.display.currentDate().getFullYear());
}
