/*
 * Shows the doctor's tabs and selects a pane in the shared `Dashboard` when one is clicked. The
 * chosen tab follows from the pane's index, so it is right however the pane was reached. The
 * number on the agenda's tab is the length of the worker's list: with 3 entries the label reads
 * "Agenda, 3 en attente", with none both number and addition are gone. Just one tab at a time can
 * be entered with the Tab key; the host directive is applied for the keys within the row.
 */
import { Component, computed, inject } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { TabKeysDirective } from '../../ui/bars/tab-keys.directive';
import {
  calendarClear,
  calendarClearOutline,
  chatbubbleEllipses,
  chatbubbleEllipsesOutline,
  chatbubbles,
  chatbubblesOutline,
  grid,
  gridOutline,
  statsChart,
  statsChartOutline,
} from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The doctor's five tabs. The agenda's tab tells how many requests wait for an answer. */
@Component({
  selector: 'app-dashboard-tabs',
  imports: [IonIcon],
  template: `
    @for (tab of tabs; track tab.index) {
      @let chosen = tab.index === dashboard.index();
      @let count = tab.index === panes.agenda ? waiting().length : 0;
      <button
        type="button"
        class="plain"
        role="tab"
        [attr.aria-label]="tab.name + (count ? ', ' + count + ' en attente' : '')"
        [attr.aria-selected]="chosen"
        [tabindex]="tab.index === reached() ? 0 : -1"
        (click)="dashboard.select(tab.index)"
      >
        <span>
          <ion-icon [icon]="chosen ? tab.icon : tab.outline" />
          @if (count) {
            <i animate.enter="fadeIn" animate.leave="fadeOut">{{ count }}</i>
          }
        </span>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      background: var(--vantu-accent);
      color: #fff;
    }
    button {
      display: grid;
      flex: 1;
      place-items: center;
      block-size: 56px;
      border-block-end: 3px solid transparent;
      transition: border-color 0.2s;
    }
    [aria-selected='true'] {
      border-color: #fff;
    }
    button:focus-visible {
      outline-color: #fff;
      outline-offset: -4px;
    }
    span {
      position: relative;
      font-size: 26px;
      line-height: 0;
    }
    i {
      position: absolute;
      inset-block-start: -8px;
      inset-inline-start: 16px;
      min-inline-size: 20px;
      padding-inline: 5px;
      border-radius: var(--radius-full);
      background: var(--vantu-yellow);
      color: var(--vantu-ink);
      font-size: 0.75rem;
      font-style: normal;
      font-weight: 600;
      line-height: 20px;
      text-align: center;
    }
  `,
  hostDirectives: [TabKeysDirective],
})
export class DashboardTabsComponent {
  protected readonly dashboard = inject(Dashboard);
  /**
   * Kept as a signal, so the number changes with the list without any further call.
   */
  protected readonly waiting = inject(AgendaWorkerService).EventsDataEnCours;
  /**
   * Lets the template compare a tab's index with the agenda's.
   */
  protected readonly panes = panes;
  /** The keyboard comes in at the tab on show, or at the first one while a pane without a tab shows. */
  protected readonly reached = computed(() => (this.dashboard.index() > panes.settings ? panes.agenda : this.dashboard.index()));
  /**
   * The order here is the order on the screen. `index` is the pane to select as well as the key
   * that tracks the button, so it must be unique. `reached` counts on an entry for each pane up to
   * `panes.settings`: without one, every tab would have tabindex -1 while that pane shows, and the
   * row couldn't be entered by keyboard. A tab numbered above settings would never be the entry
   * point, as `reached` falls back to the agenda there. `icon` is drawn for the chosen tab,
   * `outline` for the others.
   */
  protected readonly tabs = [
    { index: panes.agenda, name: 'Agenda', icon: calendarClear, outline: calendarClearOutline },
    { index: panes.inbox, name: 'Messages', icon: chatbubbles, outline: chatbubblesOutline },
    { index: panes.questions, name: 'Questions', icon: chatbubbleEllipses, outline: chatbubbleEllipsesOutline },
    { index: panes.statistics, name: 'Statistiques', icon: statsChart, outline: statsChartOutline },
    { index: panes.settings, name: 'Paramètres', icon: grid, outline: gridOutline },
  ];
}
