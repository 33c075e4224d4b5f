/*
 * Checks which addresses count as a doctor's own link, and what is read from them.
 */
import { followLink } from './follow-link';

const site = location.origin;

// `toEqual` passes over undefined fields, so a missing `src` or `id` needn't be listed. Their
// values are expected in small letters: "TC91" becomes "tc91".
it.each([
  [`${site}/profile/18qb6mAp?src=QR`, { doctor: '1001', src: 'qr' }],
  [`${site}/profil/salma/18qb6mAp?src=sms&id=TC91`, { doctor: '1001', src: 'sms', id: 'tc91' }],
  [`${site}/ملف/18qb6mAp`, { doctor: '1001' }],
  // A shorter or longer code would be some other doctor's.
  [`${site}/profile/18qb6mA`, null],
  [`${site}/profile/18qb6mAp0`, null],
  [`${site}/web/medecin/salma-ben-youssef-1001.html`, null],
  [`https://elsewhere.example/?${location.host}/profile/18qb6mAp`, null],
  [`https://elsewhere.example/profile/18qb6mAp`, null],
  ['18qb6mAp', null],
  ['', null],
])('%s names %j', (address, link) => expect(followLink(address)).toEqual(link));
