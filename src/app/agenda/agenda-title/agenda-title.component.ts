/*
 * Draws the heading of the calendar from the mode and date held in AgendaDisplay, and reports the
 * arrows and the scroll hint to its parent without moving anything itself. In the month view the
 * title is a button that unfolds the month picker; in the others it is a plain heading, with the
 * hint below it when ShowScroll says so. The picker writes to the same AgendaDisplay, so a chosen
 * month comes back here as a new title.
 */
import { Component, computed, inject, output } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { frenchDay, frenchMonth, frenchMonthYear } from '../../core/dates';
import { titleCase } from '../../core/title-case';
import { ExpandableComponent } from '../../ui/lists/expandable/expandable.component';
import { alertCircleOutline, chevronBack, chevronDown, chevronForward } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { AgendaDisplay } from '../agenda/agenda-display';
import { MonthPickerComponent } from './month-picker.component';

/** The calendar's title between its arrows, with the months to choose from below it. */
@Component({
  selector: 'app-agenda-title',
  imports: [ExpandableComponent, IonIcon, IonProgressBar, MonthPickerComponent],
  template: `
    <div class="title">
      <button type="button" class="plain arrow" aria-label="Précédent" (click)="slide.emit(-1)"
        ><ion-icon [icon]="icons.chevronBack"
      /></button>
      @if (display.mode() === 'month') {
        <button type="button" class="plain date" aria-live="polite" [attr.aria-expanded]="display.expanded()" (click)="expandItem()">
          {{ title() }} <ion-icon [class.open]="display.expanded()" [icon]="icons.chevronDown" />
        </button>
      } @else {
        <h2 class="date" aria-live="polite">{{ title() }}</h2>
      }
      <button type="button" class="plain arrow" aria-label="Suivant" (click)="slide.emit(1)"
        ><ion-icon [icon]="icons.chevronForward"
      /></button>
      <!-- It comes while there is a network: a first load after a gap must not wait for it. -->
      @defer (when busy(); prefetch on idle) {
        @if (busy()) {
          <ion-progress-bar type="indeterminate" aria-label="Chargement" />
        }
      }
    </div>
    @if (display.mode() === 'month') {
      <app-expandable expandHeight="108px" [expanded]="display.expanded()"><app-month-picker /></app-expandable>
    } @else if (display.ShowScroll()) {
      <button type="button" class="plain hint" [class.seen]="display.pulse()" (click)="scrollBottom.emit()"
        ><ion-icon [icon]="icons.alertCircleOutline" /> Défiler pour plus de rendez-vous</button
      >
    }
  `,
  styleUrl: './agenda-title.component.css',
})
export class AgendaTitleComponent {
  protected readonly display = inject(AgendaDisplay);
  /**
   * Its first true value loads the deferred progress bar for good; from then on the inner
   * condition shows and hides it.
   */
  protected readonly busy = inject(AgendaWorkerService).busy;
  /**
   * -1 is the step back and 1 the step forward. How far a step goes is up to the parent, which
   * knows the view.
   */
  readonly slide = output<1 | -1>();
  readonly scrollBottom = output();
  protected readonly icons = { alertCircleOutline, chevronBack, chevronDown, chevronForward };

  /**
   * The mode picks one of three formatters, which is then called with the current date: 'week'
   * takes frenchMonth, for example. Both signals are read here, so a change of either renews the
   * title.
   */
  protected readonly title = computed(() =>
    titleCase({ month: frenchMonthYear, week: frenchMonth, day: frenchDay }[this.display.mode()](this.display.currentDate())),
  );

  protected expandItem(): void {
    // The flag lives in AgendaDisplay because others close it too: SetMonth after a choice, a
    // change of view, and back(), which folds the picker before it does anything else.
    this.display.expanded.update((open) => !open);
  }
}
