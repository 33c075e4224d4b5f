import { environment } from '../../environments/environment';
import type { FollowRecord } from '../records/bus';

const noPhoto = ['', 'img-f.svg', 'img-m.svg'];

/** A followed doctor's names in the reader's script, as far as they are known in it. */
export function followName({ firstname, lastname, firstname_ar, lastname_ar }: FollowRecord, arabic: boolean): string {
  return [(arabic && firstname_ar) || firstname, (arabic && lastname_ar) || lastname].filter(Boolean).join(' ');
}

export function followTitle({ title, title_ar }: FollowRecord, arabic: boolean): string {
  return (arabic ? title_ar : title) ?? '';
}

/** His photo, or the app's own drawing of a doctor. */
export function followPhoto({ photo, gender }: FollowRecord): string {
  if (noPhoto.includes(photo ?? '')) return `assets/svgIcon/${gender === 'F' ? 'doctor_woman' : 'vector-doctor'}.svg`;
  return `${environment.webHost}/uploads/offices/thumbnail/${photo}`;
}
