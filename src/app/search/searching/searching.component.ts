import { Component, computed, ElementRef, inject, input, OnInit, signal, viewChild } from '@angular/core';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { chevronDown, chevronForward, close, search, timeOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DeviceStore } from '../../device/store';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import type { ActRecord, DoctorListRecord, SpecialityItem } from '../../records/doctor-search';
import type { MedicineFilter, PharmaceuticalRecord } from '../../records/pharmaceutical';
import type { PharmacyHost } from '../../records/pharmacy';
import { DoctorSearchService } from '../doctor-search.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { listOf, recordOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Panels } from '../../core/panels';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { RecentChoices } from '../recent-choices.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Videos } from '../../doctors/videos.service';
import { ChipsComponent } from '../../ui/fields/chips/chips.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { focusLater } from '../../ui/focus-later';
import { PharmacyCardComponent } from '../../medicines/pharmacy-card/pharmacy-card.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { DoctorHitComponent } from './doctor-hit.component';
import { answersEmptyText, SearchHit, SearchSources, Source } from './search-sources';

/** Searches doctors, medications, pharmacies, videos or questions, and remembers what was opened. */
@Component({
  selector: 'app-searching',
  imports: [ChipsComponent, DoctorHitComponent, HighlightDirective, IonContent, IonIcon, IonProgressBar, LoadFailedComponent, PagedListComponent, PageHeaderComponent, PharmacyCardComponent],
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
  private readonly recent = inject(RecentChoices);
  private readonly requests = inject(Requests);
  private readonly sources = inject(SearchSources);
  private readonly videos = inject(Videos);
  readonly popUp = inject<PopUp<SpecialityItem | MedicineFilter>>(PopUp);
  private readonly latest = new Latest();
  /** A speciality is on its way to its doctors. */
  protected readonly leading = underWay();
  /** A medication's sheet lies over the search. */
  private readonly reading = underWay();
  private readonly latestActs = new Latest();
  private stopFocus?: () => void;
  private rest?: ReturnType<typeof setTimeout>;

  readonly from = input.required<Source>();
  /** The pharmacy finder, which dials and shows the way. */
  readonly parent = input<PharmacyHost>();

  protected readonly texts = texts('searching');
  protected readonly controls = texts('controls');
  protected readonly local = this.language.local;
  protected readonly icons = { chevronDown, chevronForward, close, search, timeOutline };
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  private readonly myCountry = this.doctors.country();
  /** The text of the last search. */
  protected readonly txt = signal('');
  protected readonly recherches = signal<SearchHit[]>([]);
  private readonly query = signal({});
  protected readonly hits = new DrawnList(this.recherches, this.query);
  /** A search by text is on its way. */
  protected readonly wait = signal(false);
  /** Doctors, medications or pharmacies have been answered. */
  protected readonly data = signal(false);
  /** The last search had no answer: nobody knows whether there is nothing to find. */
  protected readonly failed = signal(false);
  /** A search by act is on its way. */
  protected readonly loading = signal(false);
  protected readonly searchDoc = signal<DoctorListRecord[]>([]);
  protected readonly searchMed = signal<PharmaceuticalRecord[]>([]);
  protected readonly speciality = signal<SpecialityItem | null>(null);
  protected readonly actes = signal<ActRecord[]>([]);
  protected readonly acts = computed(() => this.actes().map((act) => ({ id: act.id_acte, name: this.local(act, 'title') })));
  protected readonly selectedActe = signal('');
  protected readonly img = computed(() => ({ doctor: 'ic-med', medicament: 'drugs1', pharmacie: 'pharm_gris', video: '', question: '' })[this.from()]);

  ngOnInit(): void {
    if (this.from() === 'doctor') {
      void this.recent.read('searchDoctor').then((entries) => this.searchDoc.set(entries));
      void this.getSelectedSpeciality();
    }
    if (this.from() === 'medicament') void this.recent.read('searchMed').then((entries) => this.searchMed.set(entries));
  }

  ionViewDidEnter(): void {
    this.stopFocus = focusLater(() => this.field().nativeElement, 500);
  }

  ionViewWillLeave(): void {
    this.stopFocus?.();
    clearTimeout(this.rest);
    this.latest.drop();
    this.doctors.stay();
  }

  /** One search for a word, not one for each letter. */
  protected typed(text: string): void {
    clearTimeout(this.rest);
    this.rest = setTimeout(() => void this.search(text), 1000);
  }

  /** The keyboard's search key does not wait. */
  protected enter(): void {
    const field = this.field().nativeElement;
    field.blur();
    if (field.value !== this.txt()) void this.search(field.value);
  }

  protected async search(text: string): Promise<void> {
    clearTimeout(this.rest);
    const current = this.begin();
    this.txt.set(text);
    if (!text && !answersEmptyText(this.from())) {
      this.wait.set(false);
      return;
    }
    this.wait.set(true);
    const answered = await this.sources.find(this.from(), text, await this.myCountry, (hits) => {
      if (current()) this.recherches.update((all) => [...all, ...hits]);
    }).then(() => true, () => false);
    if (!current()) return;
    this.wait.set(false);
    this.failed.set(!answered);
    this.data.set(answered && this.from() !== 'video' && this.from() !== 'question');
  }

  private begin(): () => boolean {
    this.recherches.set([]);
    this.query.set({});
    this.data.set(false);
    this.failed.set(false);
    this.loading.set(false);
    this.selectedActe.set('');
    return this.latest.start();
  }

  // ── Specialities and their acts ───────────────────────────────────────────

  private async getSelectedSpeciality(): Promise<void> {
    const speciality = await this.device.get('speciality');
    if (speciality) await this.setSpeciality(speciality);
  }

  protected async showSpecialities(): Promise<void> {
    const speciality = await this.popUps.modal(() => import('../more-specialities/more-specialities.component').then((m) => m.MoreSpecialitiesComponent), { search: true }).closed;
    if (!speciality) return;
    this.begin();
    await this.setSpeciality(speciality);
  }

  private async setSpeciality(speciality: SpecialityItem): Promise<void> {
    this.speciality.set(speciality);
    await this.getActes(speciality.id);
  }

  private async getActes(speciality: string): Promise<void> {
    const current = this.latestActs.start();
    const reply = await this.requests.read('doctors/', { view: 'acts', speciality }).catch(() => null);
    if (reply && current()) this.actes.set(listOf<ActRecord>(recordOf<{ acts?: unknown }>(reply)?.acts));
  }

  protected async setActe(act: string): Promise<void> {
    const again = act === this.selectedActe();
    const current = this.begin();
    if (again) return;
    this.selectedActe.set(act);
    this.loading.set(true);
    const hits = await this.sources.doctors({ act }).catch(() => null);
    if (!current()) return;
    this.recherches.set(hits ?? []);
    this.failed.set(!hits);
    this.loading.set(false);
  }

  /** The search that had no answer. */
  protected again(): void {
    const act = this.selectedActe();
    this.selectedActe.set('');
    void (act ? this.setActe(act) : this.search(this.txt()));
  }

  /** The panel stays until the doctors' page has opened beneath it. */
  protected async toDoctors(speciality: SpecialityItem): Promise<void> {
    if (await this.leading.run(() => this.doctors.toDoctors(speciality))) await this.popUp.close(speciality);
  }

  // ── Results and histories ─────────────────────────────────────────────────

  protected async openDoctor(doctor: DoctorListRecord): Promise<void> {
    await this.popUp.close();
    await this.recent.add('searchDoctor', doctor);
    await this.profiles.open(doctor.id);
  }

  protected async openMedicine(medicine: PharmaceuticalRecord): Promise<void> {
    await this.reading.run(async () => {
      await this.recent.add('searchMed', medicine);
      await this.popUp.close(await this.panels.medicine(medicine).closed);
    });
  }

  protected deleteHisto({ id }: DoctorListRecord): void {
    this.searchDoc.update((entries) => entries.filter((entry) => entry.id !== id));
    void this.recent.remove('searchDoctor', id);
  }

  protected deleteHistoMed({ id }: PharmaceuticalRecord): void {
    this.searchMed.update((entries) => entries.filter((entry) => entry.id !== id));
    void this.recent.remove('searchMed', id);
  }

  protected startVideo(id: string): void {
    this.videos.startVideo(id);
  }
}
