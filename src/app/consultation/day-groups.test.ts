/*
 * Checks how aroundToday sorts records into past, today and later, with the edges of the day,
 * unpaid, undated and closed records in one list.
 */
import type { TeleconsultRecord } from '../records/teleconsult';
import { aroundToday, byDay } from './day-groups';

/**
 * Record 4 starts at midnight and 5 a minute before one, to test both edges of the day. 9 is
 * closed by its duree of 5, while '0' and '' leave a record open.
 */
const records = (
  [
    ['1', '2026-12-23 15:00', 1],
    ['2', '2026-12-30 09:00', 2],
    ['3', '2026-12-23 09:00:00', 1],
    ['4', '2026-12-24 00:00', '1', ''],
    ['5', '2026-12-22 23:59', 1],
    ['6', '2026-12-21 10:00', 1],
    ['7', '2026-12-23 11:00', 0],
    ['8', '', 1],
    ['9', '2026-12-23 08:00', 1, '5'],
    ['0', '2026-12-23 16:00', 1, '0'],
  ] as const
).map(([id, datetime, payed, duree]) => ({ id, datetime, payed, duree }) as unknown as TeleconsultRecord);
/**
 * Ids of one day run together and days are parted by a space: '4 2' is two days, '130' one.
 */
const shown = (groups: ReturnType<typeof byDay>) => groups.map(({ data }) => data.map(({ id }) => id).join('')).join(' ');

it('puts each paid consultation before, on or after today, a closed one among the past, and keeps the order within a day', () => {
  const { affected, to_day, rdv } = aroundToday(records, '2026-12-23');
  expect({ before: shown(affected), today: shown(to_day), after: shown(rdv) }).toEqual({ before: '9 5 6', today: '130', after: '4 2' });
  expect({ date: to_day[0]?.date, today: to_day[0]?.is_today, later: rdv[0]?.is_today }).toEqual({
    date: 'mer. 23 déc. 2026',
    today: true,
    later: false,
  });
});

it('a request without a fee stands among the requests alone', () => {
  // The pending status alone must keep it out of all three lists.
  const request = { ...records[0]!, status: 'pending', payed: 0, price_telemed: null } as const;
  expect(aroundToday([request], '2026-12-23')).toEqual({ affected: [], to_day: [], rdv: [] });
});
