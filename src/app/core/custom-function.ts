import { environment } from '../../environments/environment';

export interface PageSlice<T> {
  page: number;
  perPage: number;
  pre_page: number | null;
  next_page: number | null;
  total: number;
  totalPages: number;
  data: T[];
}

/** One page of a list, counted from 1. */
export function paginator<T>(items: readonly T[], current?: number, size?: number): PageSlice<T> {
  const page = current || 1;
  const perPage = size || 10;
  const totalPages = Math.ceil(items.length / perPage);
  return {
    page, perPage, totalPages,
    pre_page: page - 1 || null,
    next_page: totalPages > page ? page + 1 : null,
    total: items.length,
    data: items.slice((page - 1) * perPage, page * perPage),
  };
}

/** The form in which links name a speciality or a place. */
export function slugify(text: string): string {
  return text
    .normalize('NFD').replace(/[\u0300-\u036f]/g, '').toLowerCase()
    .replace(/\s+/g, '-')
    .replace(/[/+&]/g, '-').replace(/ı/g, 'i')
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

export type ListFilter = Readonly<Record<string, readonly unknown[] | null | undefined>>;

/** Keeps the items whose fields hold one of the allowed values, types included; an empty list allows everything. */
export function Filter<T extends object>(items: readonly T[], filter: ListFilter): T[] {
  const query = Object.entries(filter).filter((entry): entry is [string, readonly unknown[]] => !!entry[1]?.length);
  return items.filter((item) => query.every(([field, allowed]) => field in item && allowed.includes(item[field as keyof T])));
}

/** Moves an item of the list itself; a negative position counts from the end. */
export function moveArrayItemToNewIndex<T>(list: T[], from: number, to: number): T[] {
  const [item] = list.splice(from, 1);
  if (item !== undefined) list.splice(to, 0, item);
  return list;
}

export function verifArabicLang(text: string): boolean {
  return /[\u0600-\u06ff]/.test(text);
}

/** A user's text runs as its own letters do, whatever the language of the app. */
export function lettersDirection(text: string | null | undefined): 'ltr' | 'rtl' {
  return verifArabicLang(text ?? '') ? 'rtl' : 'ltr';
}

/** The digits of a text; those of an Arabic keyboard become the ones that the server reads. */
export function digitsOf(text: string): string {
  return latinDigits(text).replace(/\D/g, '');
}

export function latinDigits(text: string): string {
  return text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660));
}
