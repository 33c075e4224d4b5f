/*
 * Turns a typed text or a chosen act into one question for the sources and holds its answer for
 * the template. Typing waits for a pause and the search key does not, but both end in `search`;
 * that and `setActe` hand a function to `ask`, which empties the list and lets `again` run it. As
 * the function is kept, a retry repeats the same question. For doctors, a speciality from the
 * device or from the panel brings its acts along. Leaving the view stops the timer and drops the
 * search under way.
 */
import { Component, computed, ElementRef, inject, input, OnInit, signal, viewChild } from '@angular/core';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { chevronDown, chevronForward, close, search, timeOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { Videos } from '../../doctors/videos.service';
import { PharmacyCardComponent } from '../../medicines/pharmacy-card/pharmacy-card.component';
import type { ActRecord, DoctorListRecord, SpecialityItem } from '../../records/doctor-search';
import type { MedicineFilter, PharmaceuticalRecord } from '../../records/pharmaceutical';
import type { PharmacyHost } from '../../records/pharmacy';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { ChipsComponent } from '../../ui/fields/chips/chips.component';
import { focusLater } from '../../ui/focus-later';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { DoctorSearchService } from '../doctor-search.service';
import { RecentChoices } from '../recent-choices.service';
import { DoctorHitComponent } from './doctor-hit.component';
import { answersEmptyText, SearchHit, SearchSources, Source } from './search-sources';

/**
 * The question that finds nothing without a request; asking it is how the list is emptied.
 */
const nothing = (): Promise<SearchHit[]> => Promise.resolve([]);

/** Searches doctors, medications, pharmacies, videos or questions, and remembers what was opened. */
@Component({
  selector: 'app-searching',
  imports: [
    ChipsComponent,
    DoctorHitComponent,
    HighlightDirective,
    IonContent,
    IonIcon,
    IonProgressBar,
    LoadFailedComponent,
    PagedListComponent,
    PageHeaderComponent,
    PharmacyCardComponent,
  ],
  templateUrl: './searching.component.html',
  styleUrl: './searching.component.css',
})
export class SearchingComponent implements OnInit, ViewDidEnter, ViewWillLeave {
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  protected readonly recent = inject(RecentChoices);
  private readonly sources = inject(SearchSources);
  protected readonly videoService = inject(Videos);
  readonly popUp = inject<PopUp<SpecialityItem | MedicineFilter>>(PopUp);
  /** A speciality is on its way to its doctors. */
  protected readonly leading = underWay();
  /** A medication's sheet lies over the search. */
  private readonly reading = underWay();
  /**
   * Calls off the delayed focus; unset until the view has been entered.
   */
  private stopFocus?: () => void;
  /**
   * The timer of the pause in typing; at most one is pending, as each new one clears the one
   * before.
   */
  private rest?: ReturnType<typeof setTimeout>;

  readonly from = input.required<Source>();
  /** The pharmacy finder, which dials and shows the way. */
  readonly parent = input<PharmacyHost>();

  protected readonly texts = texts('searching');
  protected readonly controls = texts('controls');
  protected readonly local = this.language.local;
  protected readonly icons = { chevronDown, chevronForward, close, search, timeOutline };
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /** The text, or the act, that was looked for last. */
  protected readonly txt = signal('');
  protected readonly selectedActe = signal('');
  protected readonly asked = computed(() => !!this.txt() || !!this.selectedActe());
  /** What the text or the act has found. */
  protected readonly recherches = new Reading<SearchHit[]>();
  protected readonly hits = new DrawnList(
    computed(() => this.recherches.value() ?? []),
    this.recherches.value,
  );
  /** The last question, which may be asked again. */
  private question = nothing;
  /**
   * Stays empty for other sources, so their searches never read this key. `openDoctor` adds to the
   * same key, and the list follows.
   */
  protected readonly searchDoc = computed(() => (this.from() === 'doctor' ? this.recent.shown('searchDoctor') : []));
  protected readonly searchMed = computed(() => (this.from() === 'medicament' ? this.recent.shown('searchMed') : []));
  protected readonly speciality = signal<SpecialityItem | null>(null);
  private readonly actes = new Reading<ActRecord[]>();
  /**
   * An act keeps its id and gets its title in the current language; while the acts are loading or
   * have failed there are no chips.
   */
  protected readonly acts = computed(() => (this.actes.value() ?? []).map((act) => ({ id: act.id_acte, name: this.local(act, 'title') })));
  /**
   * Indexed by the source, so a new member of `Source` needs an entry here as well; videos and
   * questions have no picture.
   */
  protected readonly img = computed(
    () => ({ doctor: 'ic-med', medicament: 'drugs1', pharmacie: 'pharm_gris', video: '', question: '' })[this.from()],
  );

  ngOnInit(): void {
    // `from` is a required input and can't be read in the constructor yet. Without a stored
    // speciality no acts are asked for.
    if (this.from() === 'doctor') void this.device.get('speciality').then((speciality) => speciality && this.setSpeciality(speciality));
  }

  ionViewDidEnter(): void {
    // The field is looked up when the focus is due, not now.
    this.stopFocus = focusLater(() => this.field().nativeElement, 500);
  }

  ionViewWillLeave(): void {
    // A focus or a search still waiting would otherwise go off on a view that has been left.
    this.stopFocus?.();
    clearTimeout(this.rest);
    this.recherches.drop();
    this.doctors.stay();
  }

  /** One search for a word, not one for each letter. */
  protected typed(text: string): void {
    // Each letter starts the second anew: three letters typed quickly lead to one search, for the
    // text after the third.
    clearTimeout(this.rest);
    this.rest = setTimeout(() => this.search(text), 1000);
  }

  /** The keyboard's search key does not wait. */
  protected enter(): void {
    const field = this.field().nativeElement;
    field.blur();
    // A text that was already looked for is not asked again. For a new one `search` also clears
    // the pending timer, so the pause in typing does not send it a second time.
    if (field.value !== this.txt()) this.search(field.value);
  }

  protected search(text: string): void {
    clearTimeout(this.rest);
    this.txt.set(text);
    // An empty text goes out only to doctors and pharmacies; for the other sources it clears the
    // list. No act is passed, so a text search also takes back the chosen act.
    this.ask(text || answersEmptyText(this.from()) ? () => this.sources.find(this.from(), text) : nothing);
  }

  /** The second tap on an act takes it back. */
  protected setActe(act: string): void {
    // `ask` without an act resets `selectedActe`, so a third tap on the same act searches for it
    // again.
    if (act === this.selectedActe()) this.ask(nothing);
    else this.ask(() => this.sources.doctors({ act }), act);
  }

  /**
   * Every new question passes through here, which keeps the marked act, the kept question and the
   * list in step.
   */
  private ask(question: () => Promise<SearchHit[]>, act = ''): void {
    this.selectedActe.set(act);
    this.question = question;
    // Emptied before asking, so that hits of the question before are gone even if the new one
    // fails.
    this.recherches.value.set(undefined);
    this.again();
  }

  /**
   * Builds a new promise from the kept function, since a promise that has failed can't be run
   * again.
   */
  protected again(): void {
    void this.recherches.read(this.question());
  }

  protected async showSpecialities(): Promise<void> {
    const speciality = await this.popUps.modal(
      () => import('../more-specialities/more-specialities.component').then((m) => m.MoreSpecialitiesComponent),
      { search: true },
    ).closed;
    // Closing the panel without a choice leaves the speciality, the chosen act and the hits as
    // they were.
    if (!speciality) return;
    // The chosen act and its hits belong to the old speciality, so they go before the new one is
    // set.
    this.ask(nothing);
    this.setSpeciality(speciality);
  }

  private setSpeciality(speciality: SpecialityItem): void {
    this.speciality.set(speciality);
    // Cleared first: if the request fails, the acts of the speciality before must not stand under
    // the new name.
    this.actes.value.set(undefined);
    void this.actes.read(this.sources.acts(speciality.id));
  }

  /** The panel stays until the doctors' page has opened beneath it. */
  protected async toDoctors(speciality: SpecialityItem): Promise<void> {
    // Closes only when the run gives a truthy result; otherwise the panel stays and another
    // speciality can be tried.
    if (await this.leading.run(() => this.doctors.toDoctors(speciality))) await this.popUp.close(speciality);
  }

  protected async openDoctor(doctor: DoctorListRecord): Promise<void> {
    await this.popUp.close();
    await this.recent.add('searchDoctor', doctor);
    await this.profiles.open(doctor);
  }

  protected async openMedicine(medicine: PharmaceuticalRecord): Promise<void> {
    await this.reading.run(async () => {
      await this.recent.add('searchMed', medicine);
      // The inner `await` lasts until the sheet is closed, so `reading` runs for all that time;
      // whatever the sheet closed with becomes the result of this panel.
      await this.popUp.close(await this.panels.medicine(medicine).closed);
    });
  }
}
