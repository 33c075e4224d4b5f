/*
 * Checks the list helpers of the teleconsultation screen: the split by day, the chips, the text
 * search and the waiting-room rule. Raw records go through `listItemOf` first, so the tests also
 * cover that the items carry the words and dates the helpers compare. Results are compared as
 * strings of joined ids, which makes their order part of the expectation.
 */
import dayjs from 'dayjs';
import arabic from '../../../assets/i18n/ar.json';
import french from '../../../assets/i18n/fr.json';
import type { Section } from '../../core/language.service';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { listItemOf } from '../list-item';
import { initFilters, splitByDay, VerifWaitingRoom, withChips, withText } from './filters';

const record = (id: string, datetime: string, more: Partial<TeleconsultRecord> = {}): TeleconsultRecord => ({
  id,
  id_doctor: '4',
  key: `k${id}`,
  datetime,
  status: 'confirm',
  payed: 1,
  doctor: 'Dr Ben Salah',
  doctor_ar: 'د. بن صالح',
  speciality: 'Cardiologue',
  patient: { id_patient: '7', name: 'Amal', phone: null },
  ...more,
});
/**
 * The four differ where the rules look: `payed` 2 in the first counts as settled like 1, and a
 * `duree` of '' or 0 leaves a teleconsultation open.
 */
const records = [
  record('1', '2026-12-25 10:00', { payed: 2, duree: '' }),
  record('2', '2026-12-23 08:00', { duree: 0 }),
  record('3', '2026-12-22 23:30:00', { payed: 0 }),
  record('4', '2026-12-24 09:05', { status: 'pending', payed: 0, id_doctor: '5', doctor: 'Dr Belhadj', speciality: 'Dentiste' }),
];
/**
 * Same day as record 2, but its `duree` of '5' closes it, so it belongs to the past although its
 * date is today.
 */
const closed = record('5', '2026-12-23 09:00', { duree: '5' });
const today = dayjs('2026-12-23 22:00');
/**
 * In Arabic `local` reads the `_ar` twin of a key, `doctor_ar` for `doctor`; an absent value
 * becomes an empty string.
 */
const language = (isArabic: boolean) =>
  ({
    arabic: () => isArabic,
    local: (one: object | null | undefined, key: string) => String((one as Record<string, unknown>)[isArabic ? `${key}_ar` : key] ?? ''),
  }) as Parameters<typeof listItemOf>[2];
const items = records.map((one) => listItemOf(one, french['user-agenda'], language(false)));
const ids = (list: readonly { id: unknown }[]) => list.map(({ id }) => id).join('');

it('puts the appointments of today first, and leads into their waiting rooms until the day is over', () => {
  // Coming is sorted by date: the 23rd, 24th and 25th give 2, 4, 1. Past keeps the input order.
  // Record 5 is closed yet may still enter the waiting room, while 3 is too old and 4 is pending.
  const all = [...items, listItemOf(closed, french['user-agenda'], language(false))];
  const { coming, past } = splitByDay(all, '2026-12-23');
  expect({ coming: ids(coming), past: ids(past), waiting: ids(all.filter((one) => VerifWaitingRoom(one, '2026-12-23'))) }).toEqual({
    coming: '241',
    past: '35',
    waiting: '125',
  });
});

it.each([
  [['Payé', 'Impayé'], '1234'],
  [['Payé', 'Impayé', 'Dr Belhadj'], '4'],
  [["Aujourd'hui", 'Demain'], '24'],
  [['En cours', 'Payé'], ''],
  [[], '1234'],
])('shows for the chips %o the entries "%s"', (names, expected) => {
  // The chip count is compared as well, so a name that matches no chip fails instead of quietly
  // filtering less.
  const chips = initFilters(records, french['user-agenda']).filter(({ name }) => (names as string[]).includes(name));
  expect({ chips: chips.length, found: ids(withChips(items, chips, today)) }).toEqual({ chips: names.length, found: expected });
});

it('finds doctors and specialities in capitals too', () => {
  expect(ids(withText(items, 'DENTISTE '))).toBe('4');
  expect(ids(withText(items, ''))).toBe('1234');
});

it('has the Arabic words that its chips look for', () => {
  const names = arabic['user-agenda'] as Section<'user-agenda'>;
  const arabicItems = records.map((one) => listItemOf(one, names, language(true)));
  // The chip's value is the translated word, so it finds record 4 only if `etat` uses the same
  // word. `status` stays French in both languages.
  const chips = initFilters(records, names).filter(({ name }) => name === names.Encours);
  const [found] = withChips(arabicItems, chips, today);
  expect(found).toMatchObject({
    id: '4',
    etat: 'جاري',
    status: 'En cours',
    day: 24,
    month: 'ديسمبر',
    time: '09:05',
    color: '#0288D1',
    colorPay: '#E81868',
  });
});
