import { environment } from '../../environments/environment';

/** The form in which links name a speciality or a place. */
export function slugify(text: string): string {
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/\s+/g, '-')
    .replace(/[/+&]/g, '-')
    .replace(/ı/g, 'i')
    .replace(/[^\w\-.%;:!?\\,\u0621-\u064a]/g, '');
}

type UrlValue = string | true;
export type UrlParams = Record<string, UrlValue | UrlValue[]>;

/** The query of an address, in lower case; a name given several times, or with brackets, holds a list. */
export function getAllUrlParams(address: string): UrlParams {
  const params = Object.create(null) as UrlParams;
  const query = (address || location.href).split('?')[1]?.split('#')[0];
  for (const part of query ? query.split('&') : []) {
    const [rawName = '', rawValue] = part.split('=');
    const name = rawName.toLowerCase();
    const value = rawValue === undefined ? true : rawValue.toLowerCase();
    const list = /^(.*)\[(\d*)\]$/.exec(name);
    const key = list?.[1] ?? name;
    const before = params[key];
    if (!list && before === undefined) {
      params[key] = value;
      continue;
    }
    const values = before === undefined ? [] : Array.isArray(before) ? before : [before];
    // A position comes from outside: beyond a sensible length it only appends.
    const index = list?.[2] ? Number(list[2]) : values.length;
    if (index < 1000) values[index] = value;
    else values.push(value);
    params[key] = values;
  }
  return params;
}

/** The address that a text is; null when it is none. */
export function readUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

/** Links of the platform's domain, of its own hosts and of the guests' video rooms; nothing unencrypted from elsewhere. */
export function isOurs({ protocol, host, hostname, origin }: URL): boolean {
  const { linkDomain, guestRoomHost } = environment;
  const known = host === linkDomain || host.endsWith(`.${linkDomain}`) || hostname === guestRoomHost;
  return known && (protocol === 'https:' || origin === location.origin || environment.simulatedPhone);
}

/** Short links name nothing themselves. */
export const isShortLink = (address: string): boolean => !!readUrl(address)?.href.startsWith(environment.shortLinks);

/** The short link that a scanned text holds: an old code may name it without https, or after other words. Null when it holds none. */
export function shortLinkIn(text: string): string | null {
  if (isShortLink(text)) return text;
  const place = environment.shortLinks.replace(/^https?:\/\//, '');
  const [, key] = text.split(place);
  return key === undefined ? null : environment.shortLinks + key.trim();
}

/** A page that hands its link to the phone's apps holds the web address inside the one that it leads to. */
export function webAddressOf(address: string): string {
  if (!address.startsWith('intent:')) return address;
  const start = address.lastIndexOf('https://');
  return start < 0 ? address.replace('intent:', 'https:').replace(/#Intent;.*/s, '') : decoded(address.slice(start).replace(/;end.*/s, ''));
}

/** A text without its percent escapes, or as it stands when they are none. */
export function decoded(text: string): string {
  try {
    return decodeURIs(text);
  } catch {
    return text;
  }
}

/** Decodes the percent escapes of a link that may have been encoded twice; fails on a malformed one. */
export function decodeURIs(text: string): string {
  const once = decodeURIComponent(text);
  try {
    return decodeURIComponent(once);
  } catch {
    // A percent sign that belongs to the text.
    return once;
  }
}

/** The id in a short link's key: "alfa" keys name doctors, "beta" keys appointments. */
export function decodeUrlSuffix(key: string, mode: 'alfa' | 'beta'): number {
  const { alphabet, doctorOffset, appointmentOffset } = environment.linkKeys;
  const value = [...key].reduce((sum, digit) => sum * 62n + BigInt(alphabet.indexOf(digit)), 0n);
  return Number(BigInt.asIntN(64, value - (mode === 'alfa' ? doctorOffset : appointmentOffset)));
}
