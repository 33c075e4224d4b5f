/*
 * Checks how links are named, read and decoded, with short links and key offsets taken from the
 * environment, so the cases follow its settings.
 */
import { environment } from '../../environments/environment';
import { decodeURIs, decodeUrlSuffix, getAllUrlParams, shortLinkIn, slugify, webAddressOf } from './links';

// Spaces and the slash each become a dash, hence three in a row. The hamza is split off its alef
// and dropped.
it.each([
  ['Gynécologue / Obstétricien', 'gynecologue---obstetricien'],
  [' Kırıkkale ', '-kirikkale-'],
  ['أسنان', 'اسنان'],
  ['Médecine (générale)', 'medecine-generale'],
])('makes the slug of %s', (text, slug) => expect(slugify(text)).toBe(slug));

// A parameter named "constructor" must not meet an inherited member, or it would become a list.
it.each([
  ['x?src=QR&lang=AR#top', { src: 'qr', lang: 'ar' }],
  ['x?a&a=1', { a: [true, '1'] }],
  ['x?c[]=x&c[]=y', { c: ['x', 'y'] }],
  ['x?k=a=b', { k: 'a' }],
  ['x?constructor=1', { constructor: '1' }],
  ['x', {}],
])('reads the query of %s', (address, params) => expect({ ...getAllUrlParams(address) }).toEqual(params));

// The first address holds a literal https link, encoded twice. In the second that link is escaped,
// so the address itself is turned into https and cut at "#Intent;".
it.each([
  [
    'intent://x/#Intent;package=tn.vantu;link=https://vantu.example/profile/18qb6mAp%253Fsrc%253Dqr;end',
    'https://vantu.example/profile/18qb6mAp?src=qr',
  ],
  [
    'intent://vantu.example/app?mode=x#Intent;scheme=https;S.browser_fallback_url=https%3A%2F%2Fstore;end',
    'https://vantu.example/app?mode=x',
  ],
  ['https://vantu.example/download', 'https://vantu.example/download'],
])('finds the web address in %s', (address, web) => expect(webAddressOf(address)).toBe(web));

const bareShortLinks = environment.shortLinks.replace(/^https?:\/\//, '');

it.each([
  [`${environment.shortLinks}Ab3`, `${environment.shortLinks}Ab3`],
  [`${bareShortLinks}Ab3`, `${environment.shortLinks}Ab3`],
  [`Mon médecin : ftp://${bareShortLinks}Ab3\n`, `${environment.shortLinks}Ab3`],
  ['https://elsewhere.example/Ab3', null],
])('finds the short link in %j', (text, link) => expect(shortLinkIn(text)).toBe(link));

// "%2520" becomes "%20", then a space. In the second text the first pass leaves a bare percent
// sign, so the second pass fails and its input is kept.
it('decodes a link that was encoded twice', () => {
  expect(decodeURIs('%2520')).toBe(' ');
  expect(decodeURIs('creme-10%25-7')).toBe('creme-10%-7');
  expect(() => decodeURIs('%')).toThrow();
});

it('reads the ids of short links, beyond what a double holds exactly', () => {
  const { alphabet, doctorOffset, appointmentOffset } = environment.linkKeys;
  // The inverse of the decoding: base 62, highest digit first, in BigInt so that no digit is
  // rounded away.
  const encode = (value: bigint): string => (value < 62n ? '' : encode(value / 62n)) + alphabet[Number(value % 62n)];
  expect(decodeUrlSuffix(encode(doctorOffset + 29417n), 'alfa')).toBe(29417);
  expect(decodeUrlSuffix(encode(appointmentOffset + 912345678n), 'beta')).toBe(912345678);
});
