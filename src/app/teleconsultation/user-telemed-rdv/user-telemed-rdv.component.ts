/*
 * Loads the patient's teleconsultations and shows them on two tabs: the coming or found ones, and
 * the past ones. Records pass from `records` through `mesrdv`, which turns them into items, to the
 * computed lists that the tabs render. A search or a chip only stores a function in `found`, so
 * its result is worked out afresh whenever the items change. The list is read at the start, after
 * each push or linked appointment, and after a detail has closed.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { videocamOutline } from 'ionicons/icons';
import { merge } from 'rxjs';
import { isoDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { VisitorAppointments } from '../../core/visitor-appointments.service';
import { Pushes } from '../../device/pushes';
import type { TeleconsultListItem, TeleconsultRecord } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { listItemOf } from '../list-item';
import { minuteClock } from '../minute-clock';
import { WaitingRoomEntry } from '../waiting-room-entry.service';
import { type FilterChip, initFilters, splitByDay, VerifWaitingRoom, withChips, withText } from './filters';
import { RdvRowComponent } from './rdv-row.component';

type Items = readonly TeleconsultListItem[];

/** The patient's teleconsultations: those to come, or what he searches for, and the past ones. */
@Component({
  selector: 'app-user-telemed-rdv',
  imports: [
    EmptyStateComponent,
    IonContent,
    IonFooter,
    IonSearchbar,
    LoadFailedComponent,
    PageHeaderComponent,
    RdvRowComponent,
    SearchNameDirective,
    SkeletonListComponent,
    SwipePanelsDirective,
    TabsComponent,
  ],
  templateUrl: './user-telemed-rdv.component.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './user-telemed-rdv.component.css'],
})
export class UserTelemedRdvComponent {
  private readonly auth = inject(Session);
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  private readonly popUp = inject(PopUp);
  private readonly requests = inject(Requests);
  private readonly visitorAppointments = inject(VisitorAppointments);
  private readonly waitingRoomEntry = inject(WaitingRoomEntry);

  protected readonly texts = texts('user-agenda');
  protected readonly profile = texts('user-profil');
  protected readonly icon = videocamOutline;
  protected readonly records = new Reading<readonly TeleconsultRecord[]>();
  /**
   * Linked rather than computed so that `goDetail` can write into it. New records or texts build
   * it again and discard such a write.
   */
  private readonly mesrdv = linkedSignal((): Items =>
    (this.records.value() ?? []).map((record) => listItemOf(record, this.texts(), this.language)),
  );
  protected readonly filters = signal<readonly FilterChip[]>([]);
  /**
   * Holds the very objects from `filters`, since `setFilter` tells chips apart by identity.
   */
  protected readonly checked = signal<readonly FilterChip[]>([]);
  protected readonly txt = signal('');
  /** Search and chips each replace what the other one found; before the first of them the coming ones show. */
  private readonly found = signal<((items: Items) => Items) | null>(null);
  private readonly now = minuteClock(() => null);
  /**
   * Computed down to the date, so a tick of the clock within the same day does not split the list
   * again.
   */
  protected readonly today = computed(() => isoDate(this.now()));
  private readonly split = computed(() => splitByDay(this.mesrdv(), this.today()));
  /**
   * An empty result is still a result: `??` falls back to the coming ones only while `found` is
   * null. Emptying the search text or unticking the last chip therefore shows all items, past ones
   * included.
   */
  protected readonly rdv_filterd = computed(() => this.found()?.(this.mesrdv()) ?? this.split().coming);
  protected readonly histories = computed(() => this.split().past);
  protected readonly tabs = computed(
    () =>
      [
        { id: 'rdv', name: this.profile().Rendezvous, icon: 'assets/telemed/user-agenda.svg' },
        { id: 'Historique', name: this.texts().Historique, icon: 'assets/telemed/archive.svg' },
      ] as const,
  );
  protected readonly selected = signal(0);
  protected readonly VerifWaitingRoom = VerifWaitingRoom;
  private readonly joining = underWay({ cover: true });

  constructor() {
    // The subscription below has to be made in the constructor, because `inject` and
    // `takeUntilDestroyed` need the injection context.
    void this.getTelemed();
    // A doctor has answered, moved or cancelled one, or one that was booked before the log-in has joined them.
    merge(inject(Pushes).of('/user-agenda'), this.visitorAppointments.linked)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.getTelemed());
  }

  protected async getTelemed(): Promise<void> {
    const id_patient = this.auth.isAuthenticatedPatient();
    // A function, not a started request: it runs after `linkToAccount` has finished, so the list
    // already includes appointments that were just joined to the account.
    const own = () => this.requests.list<TeleconsultRecord>('teleconsult/', { action: 'listforpatient', id_patient });
    // Without a signed-in patient nothing is requested and the list is empty.
    const records = await this.records.read(id_patient ? this.visitorAppointments.linkToAccount().then(own) : Promise.resolve([]));
    // The chips are built once. New objects on a later read would no longer match those in
    // `checked`, and a ticked chip could not be unticked.
    if (records && !this.filters().length) this.filters.set(initFilters(records, this.texts()));
  }

  protected search(text: string): void {
    this.txt.set(text);
    // Stores the text in a closure, so a list that is read later is searched for the same words.
    this.show((items) => withText(items, text));
  }

  protected setFilter(chip: FilterChip): void {
    // Makes a new array either way, as a change inside the old one would not notify the signal.
    this.checked.update((chips) => (chips.includes(chip) ? chips.filter((one) => one !== chip) : [...chips, chip]));
    const chips = this.checked();
    // `now` is read when the function runs, inside `rdv_filterd`, which makes the clock a
    // dependency. With the chip for today ticked, the 31st gives way to the 1st after midnight
    // without another tap.
    this.show((items) => withChips(items, chips, this.now()));
  }

  /** What is found stands on the first tab, wherever it was asked for. */
  private show(found: (items: Items) => Items): void {
    // `set` stores the function itself; `update` would call it.
    this.found.set(found);
    this.selected.set(0);
  }

  /** The detail writes into the item that it is lent, which shows at once; the practice may have changed it meanwhile. */
  protected async goDetail(item: TeleconsultListItem): Promise<void> {
    await this.panels.teleconsultation(item).closed;
    // The detail may have changed a member such as `payed` in place, which no signal notices. A
    // copy of that one item makes its row render again. If the list was rebuilt meanwhile, no item
    // is identical and the newer ones stay.
    this.mesrdv.update((items) => items.map((one) => (one === item ? { ...item } : one)));
    await this.getTelemed();
  }

  /**
   * The defaults cover undefined members only and pass empty strings on.
   */
  protected async openWaitingRoom({ room = '', name_patient = '' }: TeleconsultListItem): Promise<void> {
    // The pop-up closes only if `open` reports success.
    if (await this.joining.run(() => this.waitingRoomEntry.open(room, name_patient))) await this.popUp.close();
  }
}
