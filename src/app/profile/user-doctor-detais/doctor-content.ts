import { computed, inject, Service, signal } from '@angular/core';
import { BookingDrafts } from '../../booking/booking-draft.service';
import { practiceTime } from '../../core/dates';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { Videos } from '../../doctors/videos.service';
import { picturedArticles } from '../../magazine/articles';
import { MagazineCategories } from '../../magazine/magazine-categories.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { QuestionRecord } from '../../records/question';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { nextVisit, OwnVisit } from './profile';

/** The doctor whose profile is on show, and what surrounds his record: his publications, and the patient's own bookings with him. */
@Service({ autoProvided: false })
export class DoctorContent {
  private readonly auth = inject(Session);
  private readonly drafts = inject(BookingDrafts);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  private readonly videoService = inject(Videos);
  readonly doctor = signal<DoctorDetailsRecord | null>(null);
  private id = '';

  readonly questions = new PagedList<QuestionRecord>((page) =>
    this.requests.list('PatientQuestions/', { action: 'listpubQuestion', id_doctor: this.id, page }),
  );

  readonly videos = new PagedList(async (page) => this.videoService.items(await this.requests.list('live/', { id_doctor: this.id, page })));

  readonly articles = new PagedList(async (page) => picturedArticles(await this.requests.list('magazine/', { id_doctor: this.id, page })));

  /** The patient's next visit with the doctor. */
  readonly visit = signal<OwnVisit | null>(null);
  /** The booking with this doctor that was left half-way. */
  readonly RdvNonConfirm = computed(() => {
    const [draft, doctor] = [this.drafts.current(), this.doctor()];
    return draft?.doctor && doctor && String(draft.doctor.id) === String(doctor.id) ? draft : null;
  });

  constructor() {
    void inject(MagazineCategories).load();
  }

  begin(doctor: string): void {
    this.visit.set(null);
    const isSame = doctor === this.id;
    this.id = doctor;
    // Whoever comes back to the same doctor finds the lists as they were.
    for (const list of [this.videos, this.questions, this.articles]) void (isSame ? list.refresh() : list.restart());
    if (this.auth.isAuthenticatedPatient()) void this.mesRdv(doctor);
  }

  /** Whatever is still on its way belongs to a page that was left. */
  drop(): void {
    this.latest.drop();
    for (const list of [this.videos, this.questions, this.articles]) list.drop();
  }

  private async mesRdv(doctor: string): Promise<void> {
    const current = this.latest.start();
    const fields = { action: 'get', id: this.auth.medecin()?.data.id_patient };
    const own = await this.requests.list<OwnVisit>('patient/rdv/', fields, { under: 'appointment' }).catch(() => []);
    if (current()) this.visit.set(nextVisit(own, doctor, practiceTime(this.doctor()?.pays_doc)));
  }
}
