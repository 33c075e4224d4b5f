/*
 * Builds SVG pictures as strings: a face from a number and a gender, and two kinds of 640 by 360
 * scene. Nothing is random: remainders of the number choose colours, beard, glasses and scarf, so
 * the same arguments give the same picture. Both scenes hand their foreground to one shared
 * landscape, which paints it last.
 */
import { readFileSync } from 'node:fs';

/** A friendly drawn face, so that no demo doctor needs a real person's photo. */
const backgrounds = ['#CCE7F6', '#D5FFF4', '#FFE9D6', '#E8E3FB', '#FFE4EF', '#DEF4E1'];
const skins = ['#F4CFB0', '#E8B68E', '#D49E72', '#F7D9C2'];
const hairs = ['#2B211D', '#4A3326', '#1E1E24', '#6B4A32', '#8A8A90'];
const scarves = ['#3E6E8E', '#8C5A7A', '#4C7A65', '#C9B79C'];

/**
 * The remainder wraps round, so 9 in a list of 4 gives entry 1. A negative or fractional remainder
 * finds no entry and gives ''.
 */
const at = (list: string[], number: number): string => list[number % list.length] ?? '';

export function portrait(number: number, gender: 'H' | 'F'): string {
  // 7 shares no factor with the 4 skins, so successive numbers still reach every one: number 5
  // gives 35 % 4 = 3, the last.
  const skin = at(skins, number * 7);
  const hair = at(hairs, number * 3);
  const scarf = gender === 'F' && number % 3 === 0;
  const top = scarf ? at(scarves, number) : hair;
  const behind = scarf
    ? `<path d="M62 92c0-30 17-48 38-48s38 18 38 48c0 22 6 42 14 56H48c8-14 14-34 14-56z" fill="${top}"/>`
    : gender === 'F'
      ? `<path d="M60 96c0-34 18-52 40-52s40 18 40 52c0 16 4 28 8 38H52c4-10 8-22 8-38z" fill="${top}"/>`
      : '';
  // Without a scarf, the two endings split the path in the middle of a curve. The minus before the
  // placeholder belongs to the ending's first number, so '26-20' is read as -26 -20.
  const front = scarf
    ? `<path d="M70 84c2-22 14-32 30-32s28 10 30 32c-8-12-18-17-30-17s-22 5-30 17z" fill="${top}"/>`
    : `<path d="M67 86c-2-28 13-42 33-42s35 14 33 42c-5-14-12-20-${gender === 'F' ? '26-20-18 0-34 6-40 20' : '20-20H94c-14 0-22 6-27 20'}z" fill="${top}"/>`;
  const beard =
    gender === 'H' && number % 4 === 1
      ? `<path d="M71 100c2 26 14 36 29 36s27-10 29-36c-4 10-12 13-29 13s-25-3-29-13z" fill="${hair}"/>`
      : '';
  const glasses =
    number % 5 === 2
      ? '<g fill="none" stroke="#3A4A5A" stroke-width="2.5"><circle cx="87" cy="93" r="9"/><circle cx="113" cy="93" r="9"/><path d="M96 93h8"/></g>'
      : '';
  // SVG paints in document order: back hair goes before shoulders and face, beard and front hair
  // over the face, glasses after the eyes.
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400"><rect width="200" height="200" fill="${at(backgrounds, number)}"/>${behind}`
    + `<path d="M32 200c2-36 26-54 68-54s66 18 68 54z" fill="#fff"/><path d="M86 126h28v22l-14 16-14-16z" fill="${skin}"/><path d="M78 148l22 26 22-26 8 4-20 48H90l-20-48z" fill="#0096D6" opacity=".85"/>`
    + `<ellipse cx="100" cy="96" rx="32" ry="38" fill="${skin}"/>${beard}${front}<circle cx="87" cy="94" r="3.4" fill="#2B2B33"/><circle cx="113" cy="94" r="3.4" fill="#2B2B33"/>`
    + `${glasses}<path d="M89 114q11 9 22 0" fill="none" stroke="#9C4A3C" stroke-width="3" stroke-linecap="round"/><path d="M62 152c-6 18-4 30 4 36m70-36c6 14 4 24-2 30" fill="none" stroke="#5B6B7B" stroke-width="3"/><circle cx="134" cy="184" r="5" fill="#5B6B7B"/></svg>`
  );
}

/**
 * The final slash matters: without it the icon's file name would replace 'svg' instead of being
 * looked up inside that folder.
 */
const icons = new URL('../../node_modules/ionicons/dist/svg/', import.meta.url);

/** A plain scene with a title: practice photos, video pictures, documents. */
export function scene(title: string, number: number): string {
  // These characters are dropped, not escaped, so the cut below can't fall inside an entity. A
  // title of 44 characters stays whole; one of 45 becomes 42 and the ellipsis.
  const safe = title.replace(/[<>&"]/g, '');
  return landscape(
    number,
    `<g transform="translate(290 120)" fill="#fff"><rect x="20" width="22" height="62" rx="6"/><rect y="20" width="62" height="22" rx="6"/></g>`
      + `<text x="320" y="318" text-anchor="middle" font-family="sans-serif" font-size="26" font-weight="600" fill="#17456B">${safe.length > 44 ? `${safe.slice(0, 42)}…` : safe}</text>`,
  );
}

/** A plain scene with the sign of an article's subject. */
export function illustration(icon: string, number: number): string {
  // Only the first '<svg' is replaced, which places the icon as a nested picture centred on the
  // white circle: 262 + 58 = 320 and 92 + 58 = 150. An icon without a file throws here.
  const sign = readFileSync(new URL(`${icon}.svg`, icons), 'utf8').replace(
    '<svg',
    '<svg x="262" y="92" width="116" height="116" fill="#0077b0"',
  );
  return landscape(number, `<circle cx="320" cy="150" r="96" fill="#fff"/>${sign}`);
}

/**
 * The pale circle's centre stays between 90 and 549, so with its radius of 54 it never leaves the
 * picture. Number 5 gives 90 + 485 % 460 = 115.
 */
function landscape(number: number, front: string): string {
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 360" width="640" height="360"><rect width="640" height="360" fill="${at(backgrounds, number)}"/>`
    + `<circle cx="${90 + ((number * 97) % 460)}" cy="96" r="54" fill="#fff" opacity=".7"/><path d="M0 270q160-70 320-20t320-10v120H0z" fill="#0096D6" opacity=".25"/><path d="M0 300q160-40 320-10t320-20v90H0z" fill="#0096D6" opacity=".45"/>${front}</svg>`
  );
}
