/*
 * Checks `nextVisit` for doctor 7 with the clock held at 10:00 on 22 December 2026.
 */
import dayjs from 'dayjs';
import { nextVisit } from './profile';

it('finds the next visit; one by queue lasts its whole day', () => {
  const visit = (date_time: string, status = 'Confirmé', id_doctor = '7') => ({ date_time, status, id_doctor });
  const next = (...visits: ReturnType<typeof visit>[]) => nextVisit(visits, '7', dayjs('2026-12-22 10:00'))?.date_time;
  const later = visit('2026-12-24 09:00', 'En cours');
  // Today's 09:00 is past, one visit on the 23rd is cancelled and the other is with doctor 8.
  expect(next(later, visit('2026-12-22 09:00'), visit('2026-12-23 09:00', 'Annulé'), visit('2026-12-23 09:00', 'Confirmé', '8'))).toBe(
    '2026-12-24 09:00',
  );
  // 00:00 stands for no time: today still counts at 10:00, yesterday doesn't.
  expect(next(later, visit('2026-12-22 00:00'), visit('2026-12-21 00:00'))).toBe('2026-12-22 00:00');
});
