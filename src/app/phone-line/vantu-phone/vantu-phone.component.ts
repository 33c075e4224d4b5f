/*
 * Loads the practice's phone journal and offers it as three tabs that differ by filter, not by
 * request. The tabs share one loaded list, from which they derive their own filtered, sorted and
 * day-grouped view, so a renewal of that list reaches them all. The index signal says which tab is
 * in view, and chosen turns it into the tab's id. The history of a caller is built from the same
 * rows, without another request.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { arrowDownOutline, arrowRedoOutline, callOutline, settingsOutline } from 'ionicons/icons';
import { comesBack } from '../../core/comes-back';
import { DataFiles } from '../../core/data-files.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { DrawnList, PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { InitialComponent } from './initial.component';
import { byDay, dayName, hourOf, JournalTab, ofTab, PhoneCallRecord, signOf } from './journal';

/** The practice's journal of the phone line: all calls, those taken and those missed. */
@Component({
  selector: 'app-vantu-phone',
  imports: [
    EmptyStateComponent,
    InitialComponent,
    IonButton,
    IonContent,
    IonIcon,
    PagedListComponent,
    PageHeaderComponent,
    SwipePanelsDirective,
    TabsComponent,
  ],
  templateUrl: './vantu-phone.component.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './vantu-phone.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantuPhoneComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUps = inject(PopUps);
  protected readonly panels = inject(Panels);
  private readonly requests = inject(Requests);

  protected readonly icons = { settingsOutline };
  protected readonly dayName = dayName;
  protected readonly hourOf = hourOf;
  protected readonly signOf = signOf;
  /**
   * Empty until the colours have been read, and still empty if that fails; the initials keep their
   * default background then.
   */
  protected readonly colors = signal<Readonly<Record<string, string>>>({});
  protected readonly index = signal(0);

  /**
   * Must stand above tabs, whose initializer already reads it. The request sends the doctor's id
   * as id_caller, whereas in the rows that key tells the callers apart.
   */
  private readonly loaded = new PagedList<PhoneCallRecord>(
    () => this.requests.list('vantuphone/', { id_caller: this.doctorAccount.id, action: 'get' }),
    { pageSize: Infinity },
  );

  protected readonly tabs = [
    this.tab('allCalls', 'Tous', 'Aucun appels', callOutline),
    this.tab('calls', 'Entrants', 'Aucun appels entrants', arrowDownOutline),
    this.tab('missed', 'Manqués', 'Aucun appels manqués', arrowRedoOutline),
  ];
  /**
   * Index 2 gives "missed"; an index outside the tabs falls back to "allCalls".
   */
  protected readonly chosen = computed(() => this.tabs[this.index()]?.id ?? 'allCalls');

  constructor() {
    void this.loaded.restart();
    // Patients have called meanwhile, and today's calls may be yesterday's.
    comesBack().subscribe(() => void this.loaded.renew());
    // The rows become one lookup table from letter to colour. A failed read is swallowed, since
    // the journal can be used without the colours.
    inject(DataFiles)
      .getColor()
      .then(
        (rows) => this.colors.set(Object.fromEntries(rows.map(({ alphabet, color }) => [alphabet, color]))),
        () => undefined,
      );
  }

  /** A journal of years is drawn a part at a time. */
  private tab(id: JournalTab, name: string, empty: string, sign: string) {
    // The filter and sort sit in a computed value, so they run again when the loaded rows change.
    const drawn = new DrawnList(
      computed(() => ofTab(this.loaded.rows(), id)),
      this.loaded.query,
    );
    // Until the load has reached "end" the tab reports the loader's own state; from then on it
    // reports how far the drawing has come.
    const state = computed(() => (this.loaded.state() === 'end' ? drawn.state() : this.loaded.state()));
    // Switches on the same condition as state, so the two must change together: first the loader
    // is asked for more, afterwards the drawn part grows.
    const more = () => (this.loaded.state() === 'end' ? drawn.more() : this.loaded.more());
    return {
      id,
      name,
      empty,
      sign,
      days: computed(() => byDay(drawn.rows())),
      list: { rows: drawn.rows, query: drawn.query, state, more },
    };
  }

  protected choose(id: JournalTab): void {
    this.index.set(this.tabs.findIndex((tab) => tab.id === id));
  }

  /** Shows every call of this caller, whichever tab is in view. */
  protected histo(selected: PhoneCallRecord): void {
    // Taken from the loaded rows, not the drawn ones, so calls further down than the list has been
    // drawn are included. The result is a snapshot: a renewal while the sheet is open doesn't
    // alter it.
    const historique = ofTab(this.loaded.rows(), 'allCalls').filter(({ id_caller }) => id_caller === selected.id_caller);
    // The component's code is imported when a history is opened. The sheet starts at 0.7 of its
    // full height and can be pulled up to 1, or down to 0 to dismiss it.
    void this.popUps.modal(
      () => import('./caller-history.component').then((m) => m.CallerHistoryComponent),
      { selected, historique, colors: this.colors() },
      { breakpoints: [0, 0.7, 1], initialBreakpoint: 0.7 },
    );
  }
}
