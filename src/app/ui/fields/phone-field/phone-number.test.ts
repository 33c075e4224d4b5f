/*
 * Tests how typed text is reduced to a country's own number, whether it counts as one, and which
 * hint a refused text gets. The rows run against the app's country data, so a change of a
 * country's rules there can break them.
 */
import countries from '../../../../assets/data/country.json';
import dispo from '../../../../assets/data/country_dispo.json';
import { isPhoneNumber, nationalNumber, wantedDigits } from './phone-number';

const all = Object.fromEntries(countries.map((country) => [country.code, country]));

// Separators, the dial code after '+', '00' or nothing, Arabic and Persian digits and invisible
// direction marks all have to be read. '21612345' stays whole: it already has Tunisia's eight
// digits, so its 216 isn't a dial code. Morocco's number keeps its leading 0, or gains it, where
// Algeria's loses it.
it.each([
  ['tn', '20 123 456', '20123456'],
  ['tn', '+216 20-123-456', '20123456'],
  ['tn', '0021620123456', '20123456'],
  ['tn', '216 (0)20.123.456', '20123456'],
  ['tn', '\u202a+٢١٦ ٢٠ ١٢٣ ٤٥٦\u202c', '20123456'],
  ['tn', '020 123 456', '20123456'],
  ['tn', '21612345', '21612345'],
  ['ma', '0650 123456', '0650123456'],
  ['ma', '+212 650 123456', '0650123456'],
  ['ma', '+212 0650 123456', '0650123456'],
  ['ma', '212650123456', '0650123456'],
  ['ly', '91 234 5678', '912345678'],
  ['ly', '091 234 5678', '912345678'],
  ['ly', '+218 91 234 5678', '912345678'],
  ['dz', '0550 12 34 56', '550123456'],
  ['dz', '00213 550 12 34 56', '550123456'],
  ['tr', '0532 123 45 67', '5321234567'],
  ['tr', '۰۵۳۲ ۱۲۳ ۴۵ ۶۷', '5321234567'],
  ['fr', '06 12 34 56 78', '0612345678'],
  ['fr', '+33 6 12 34 56 78', '612345678'],
])('in %s reads %s', (code, text, number) => {
  expect([nationalNumber(text, all[code]!), isPhoneNumber(text, all[code]!)]).toEqual([number, true]);
});

// A refused text comes back with its separators removed but nothing else cut off, so '20 123 4567'
// stays nine digits long. The last column is the hint: a leading 0 that isn't part of the
// country's number brings the dial code into it, as in '+216 + 8'.
it.each([
  ['tn', '091 234 5678', '0912345678', '+216 + 8'],
  ['tn', '0650 123456', '0650123456', '+216 + 8'],
  ['tn', '+33 6 12 34 56 78', '+33612345678', '8'],
  ['tn', '+9 123 4567', '+91234567', '8'],
  ['tn', '20 123 4567', '201234567', '8'],
  ['tn', '216 20 123 45', '2162012345', '8'],
  ['tn', '20 123 45x6', '2012345x6', '8'],
  ['ma', '650 123456', '650123456', '10'],
  ['ma', '0650 12345', '065012345', '10'],
  ['ly', '091 234 567', '091234567', '+218 + 9'],
  ['dz', '0550 12 34 5', '055012345', '+213 + 9'],
  ['tr', '0532 123 45 6', '0532123456', '+90 + 10'],
  ['fr', '06 12 34', '061234', '8+'],
  ['fr', '+44 7911 123456', '+447911123456', '8+'],
])('in %s takes %s for no number of the country, cuts none out of it, and says what is wanted', (code, text, number, wanted) => {
  const country = all[code]!;
  expect([nationalNumber(text, country), isPhoneNumber(text, country), wantedDigits(text, country)]).toEqual([number, false, wanted]);
});

// The record passed in decides: this list gives ten digits with the 0, where the rows above expect
// nine for Algeria.
it('counts the 0 of an Algerian number where the booking shows it', () => {
  const algeria = dispo.find(({ code }) => code === 'dz')!;
  for (const text of ['0650 123456', '+213 650 12 34 56']) expect(nationalNumber(text, algeria)).toBe('0650123456');
});
