/*
 * Goes through a booking by taps alone: from the month's grid to a day, from its times to the
 * form, and back to the grid. The dates are derived from the present, so the test isn't tied to a
 * month, and one closed weekday shows that such a day can't be chosen.
 */
import { TestBed } from '@angular/core/testing';
import dayjs from 'dayjs';
import { settled, TestApp } from '../../../../testing/test-app';
import { practiceTime } from '../../../core/dates';
import { PopUp } from '../../../core/pop-ups.service';
import { UserDoctorRdvComponent } from './user-doctor-rdv.component';

it('leads from the month’s grid by the strip to a time, and back to the grid', async () => {
  const app = new TestApp([], [PopUp]);
  const fixture = TestBed.createComponent(UserDoctorRdvComponent);
  // A day of next month, so that all the days tapped are still to come.
  const closed = practiceTime().add(1, 'month').date(10);
  // The table begins on Monday, while `day()` counts from Sunday as 0. For the last row, (6 + 1) %
  // 7 gives 0, which is Sunday.
  const hours = Array.from({ length: 7 }, (_, index) => ({
    day: '',
    seance: (index + 1) % 7 === closed.day() ? (0 as const) : (1 as const),
    times: [{ start: '08:00', end: '09:00' }, null],
  }));
  fixture.componentRef.setInput('data', { id: '7', name: 'Salma', speciality: 'Cardiologue' });
  fixture.componentRef.setInput('hours', hours);
  fixture.autoDetectChanges();
  const host = fixture.nativeElement as HTMLElement;
  // A selector that finds nothing is passed over silently; the expectations that follow are what
  // would fail.
  const tap = async (selector: string, nth = 0) => {
    host.querySelectorAll<HTMLElement>(selector)[nth]?.click();
    await settled();
  };
  await tap('.row ion-button', 1);
  // Positions count from 0: button 9 is the closed 10th, and the grid stays. Button 10 is the
  // 11th, on the next weekday, which is open.
  await tap('.grid button', 9);
  expect(host.querySelector('app-horizontal-calendar')).toBeNull();
  await tap('.grid button', 10);
  expect([...host.querySelectorAll('.times ion-button')].map((time) => time.textContent?.trim())).toEqual(['08:00', '08:30', '09:00']);
  await tap('.times ion-button', 2);
  // The third time, 09:00, is the session's end and can be booked as well. The panel opened by the
  // tap must carry the day and the time chosen.
  const [form] = app.panels as { date: Date; time: string }[];
  expect({ day: dayjs(form?.date).date(), time: form?.time }).toEqual({ day: 11, time: '09:00' });
  // The strip's heading leads back, and the grid must still mark the 11th.
  await tap('app-horizontal-calendar h2');
  expect(host.querySelector('.grid .selected')?.textContent).toBe('11');
});
