import { decoded, decodeUrlSuffix, getAllUrlParams, isOurs, readUrl } from '../core/links';

/** What a doctor's own link says: whom to follow, where it was found, and an appointment that becomes the patient's. */
export interface FollowLink {
  doctor: string;
  src?: string;
  id?: string;
}

/** What the path of such a link begins with. */
export const followPaths: readonly string[] = ['profile', 'profil', 'ملف'];

/** Reads an address as a doctor's own link; null for every other, and for one that does not lie on the platform's domain. */
export function followLink(address: string): FollowLink | null {
  const url = readUrl(address);
  if (!url || !isOurs(url)) return null;
  const path = decoded(url.pathname).split('/');
  const code = path.at(-1) ?? '';
  // Any other text would be a number too, and some other doctor's.
  if (!followPaths.includes(path[1] ?? '') || !/^[0-9a-z]{8}$/i.test(code)) return null;
  const doctor = decodeUrlSuffix(code, 'alfa');
  if (doctor <= 0) return null;
  const { src, id } = getAllUrlParams(decoded(url.search) || '?');
  return {
    doctor: String(doctor),
    src: typeof src === 'string' ? src : undefined,
    id: typeof id === 'string' && /^[\w-]+$/.test(id) ? id : undefined,
  };
}
