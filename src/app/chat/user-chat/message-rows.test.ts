/*
 * Checks the day labels, times and sides that rowsOf gives, and that drawing fewer messages leaves
 * the labels of the others as they were.
 */
import type { InboxMessageRecord } from '../../records/inbox';
import { rowsOf } from './message-rows';

const from = (from_i_login: string | number, date_time: string) => ({ from_i_login, date_time }) as InboxMessageRecord;

it('names each day once and tells the sides apart, however few are drawn', () => {
  const messages = [
    from('12', '2026-12-21 08:00:00'),
    from('31', '2026-12-21 14:05:00'),
    from('12', '2026-12-21 23:59:00'),
    from(12, '2026-12-22 00:01:00'),
    from('31', '2026-12-22 09:00:00'),
    from('31', '2027-02-23 10:00:00'),
    from('31', '2027-03-23 10:00:00'),
  ];
  const shown = (count: number) => rowsOf(messages, count, '12').map(({ date, time, own }) => [date, time, own]);
  const all = [
    ['lun. 21', '08:00', false],
    ['', '14:05', true],
    ['', '23:59', false],
    ['mar. 22', '00:01', false],
    ['', '09:00', true],
    ['mar. 23', '10:00', true],
    ['mar. 23', '10:00', true],
  ];
  expect(shown(50)).toEqual(all);
  // Five of seven messages begin at 23:59 on the 21st. That row gets no date, since rowsOf also
  // looks at the message just before the cut.
  expect(shown(5)).toEqual(all.slice(2));
});
