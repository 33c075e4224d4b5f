import type { AccountRecord } from './session';

/** What a doctor does; switched off (0), patients don't see it. */
export interface ActRecord {
  id: string | number;
  name: string;
  active: number;
}

/** The weeks that a doctor sets: one for each season of the practice, and one for his teleconsultations. */
export type Season = 'ramadan' | 'summer' | 'winter' | 'telemed';

/** A doctor's own account record; a secretary has that of her doctor. Numbers and texts are compared strictly: each field keeps its kind. */
export interface DoctorProfileRecord extends Omit<AccountRecord, 'location' | 'opening' | 'speciality'> {
  firstname_ar?: string | null;
  lastname_ar?: string | null;
  diploma?: string | null;
  diploma_ar?: string | null;
  speciality?: { id_speciality: string | number; title: string } | null;
  location?: {
    address?: string | null;
    address_ar?: string | null;
    state?: { id_location: string | number; name?: string } | null;
    city?: { id_location: string | number } | null;
  } | null;
  /** Two numbers, with a "/" between them. */
  mobile?: string | null;
  /** "1", or nothing: home visits, free times shown to patients, their bookings confirmed by themselves. */
  homevisit?: string | null;
  share_availability?: string | null;
  auto_confirm_app?: string | null;
  /** Codes of payment means: "ES,CQ,CB". */
  method?: string | null;
  /** 1: takes the public health insurance. */
  cnam?: number | null;
  acts?: readonly ActRecord[] | null;
  /** Each week as a text; an empty list until one was set. */
  opening?: Partial<Record<Season, string | null>> | readonly never[];
}
