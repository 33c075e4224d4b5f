import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { recordOf } from '../core/form';
import { personal } from '../core/personal';
import { type Quiet, Requests } from '../core/requests.service';
import { ShareSheet } from '../core/share-sheet.service';
import type { DoctorDetailsRecord } from '../records/doctor-details';
import type { RecordId } from '../records/teleconsult';

export interface ProfileEntry {
  /** The tab: 0 the first, 1 to book. */
  index?: 0 | 1;
  /** 1 books a teleconsultation. */
  type?: 0 | 1;
  /** A message or a link has led there: the way back leads home, whatever lay beneath. */
  routing?: true;
}

/** What a card shows of a doctor. */
type Introduction = Pick<DoctorDetailsRecord, 'name' | 'name_ar' | 'speciality' | 'speciality_ar' | 'img'> & { id: RecordId };

/** An empty list may come as anything else. */
const entriesOf = <T>(list: readonly T[] | null | undefined): T[] => (Array.isArray(list) ? list.filter((entry) => entry !== null) : []);

/** Doctors' public profiles: their record, and the ways to open one. */
@Service()
export class DoctorProfiles {
  private readonly navigation = inject(NavController);
  private readonly requests = inject(Requests);
  private readonly shareSheet = inject(ShareSheet);

  /** Open the chat with the doctor whose page loads next. */
  readonly ChatLogin = personal(() => false);
  private introduced: DoctorDetailsRecord | null = null;

  /** Somebody has tapped this doctor's card: his profile begins with what it has shown. */
  introduce({ id, name, name_ar, speciality, speciality_ar, img }: Introduction): void {
    this.introduced = { id: String(id), name, name_ar, speciality, speciality_ar, img, imgx2: img };
  }

  introduction(id: RecordId | undefined): DoctorDetailsRecord | null {
    return this.introduced?.id === String(id) ? this.introduced : null;
  }

  /** A doctor's public record; null when there is no such doctor. */
  read(id: RecordId, options?: Quiet): Promise<DoctorDetailsRecord | null> {
    return this.find({ id }, options);
  }

  /** A doctor's public record, by its id or by the name that the doctor's page on the platform's site has; null when there is no such doctor. */
  async find(named: { id: RecordId } | { username: string }, options?: Quiet): Promise<DoctorDetailsRecord | null> {
    const doctor = recordOf<DoctorDetailsRecord>(await this.requests.read('doctorDetails/', named, options));
    if (!doctor?.id) return null;
    const { id, phones, photos, holiday, substitutes } = doctor;
    return {
      ...doctor,
      id: String(id),
      phones: entriesOf(phones).map(String),
      photos: entriesOf(photos),
      holiday: entriesOf(holiday),
      substitutes: entriesOf(substitutes),
    };
  }

  /** The times of a day that others have taken. */
  async taken(id: RecordId, date: string, options?: Quiet): Promise<string[]> {
    const reply = await this.requests.read('doctorDetails/', { action: 'dispo', id, date }, options);
    // A list with gaps comes as an object.
    return Object.values(reply ?? {}) as string[];
  }

  /** Counts that somebody wants to call the doctor, or to find the way there. */
  detectclick(id: string, todo: 'map' | 'call'): void {
    void this.requests.write('doctorDetails/', { id, action: 'click', todo }, { quiet: true });
  }

  /** Hands the doctor's name, place and phone numbers to somebody, with the address of the doctor's page. */
  share({ name, speciality, location, phones, url }: DoctorDetailsRecord): Promise<void> {
    const numbers = (phones ?? []).map((phone) => `${phone} `).join('');
    return this.shareSheet.share({ text: [name, speciality, location ?? '', numbers].join('\n'), url });
  }

  /** Opens the profile as a page of its own, which begins with what is known of the doctor. */
  async open(doctor: RecordId | Introduction, { index = 0, ...more }: ProfileEntry = {}): Promise<void> {
    if (typeof doctor === 'object') this.introduce(doctor);
    const id = typeof doctor === 'object' ? doctor.id : doctor;
    await this.navigation.navigateForward('/user-doctor-detais', { queryParams: { data: JSON.stringify({ id }), index, ...more } });
  }
}
