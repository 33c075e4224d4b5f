import { environment } from '../../environments/environment';
import type { LanguageService } from '../core/language.service';
import type { FollowRecord } from '../records/follow';

const noPhoto = ['', 'img-f.svg', 'img-m.svg'];

/** A followed doctor's whole name, in the language that `local` speaks. */
export function followName(follow: FollowRecord, local: LanguageService['local']): string {
  return `${local(follow, 'firstname')} ${local(follow, 'lastname')}`.trim();
}

/** A followed doctor's photo, or the app's own drawing of a doctor. */
export function followPhoto({ photo, gender }: FollowRecord): string {
  if (noPhoto.includes(photo ?? '')) return `assets/svgIcon/${gender === 'F' ? 'doctor_woman' : 'vector-doctor'}.svg`;
  return `${environment.webHost}/uploads/offices/thumbnail/${photo}`;
}

/** The doctor whom the patient has put first leads; while there is none, the one who was followed last. */
export function orderFollows(follows: readonly FollowRecord[], first: { id_doctor?: unknown } | null): FollowRecord[] {
  if (!first) return [...follows].reverse();
  const leads = ({ id_doctor }: FollowRecord) => Number(id_doctor) === Number(first.id_doctor);
  return [...follows.filter(leads), ...follows.filter((one) => !leads(one))];
}
