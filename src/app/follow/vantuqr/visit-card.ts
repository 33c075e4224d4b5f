import { environment } from '../../../environments/environment';
import type { DoctorDetailsRecord, VisitCardEntry } from '../../records/doctor-details';

/** The doctor whose page on the platform's web site the address is: ".../+salma+..." or ".../salma-ben-youssef-12.html". */
export function doctorOnSite(address: string): { username: string } | { id: string } | null {
  if (!address.startsWith(`${environment.webHost}/`)) return null;
  const path = address.replace(/[?#].*/s, '');
  const username = path.split('+')[1];
  if (username) return { username };
  const id = /-(\d+)(?:\.[^-]*)?$/.exec(path)?.[1];
  return id ? { id } : null;
}

/** The doctors whose cards were read, each at the place of the first time. */
export function withCard(entries: readonly VisitCardEntry[], doctor: DoctorDetailsRecord): VisitCardEntry[] {
  if (entries.some(({ id }) => String(id) === doctor.id)) return [...entries];
  const { id, img, name, name_ar, speciality, speciality_ar } = doctor;
  return [...entries, { id, img: img ?? '', name, name_ar: name_ar ?? '', speciality, speciality_ar: speciality_ar ?? '' }];
}
