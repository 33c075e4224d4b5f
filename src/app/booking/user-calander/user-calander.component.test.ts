import { TestBed } from '@angular/core/testing';
import { broken, formOf, TestApp } from '../../../testing/test-app';
import { practiceTime } from '../../core/dates';
import { BookingDrafts } from '../booking-draft.service';
import { UserCalanderComponent } from './user-calander.component';

const day = JSON.stringify(Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((weekday) => [weekday, [{ start: '08:00', end: '10:00' }, null]])));
const doctor = { id: '7', name: 'Karim', speciality: 'Généraliste', duration: 60, hours: day };
const ahead = (days: number, pattern = 'YYYY-MM-DD') => practiceTime().add(days, 'day').format(pattern);

function setUp(record: object = {}) {
  const app = new TestApp();
  // An earlier booking has ended.
  TestBed.inject(BookingDrafts).NotifDetect.next(false);
  const fixture = TestBed.createComponent(UserCalanderComponent);
  fixture.componentRef.setInput('data', { ...doctor, ...record });
  fixture.autoDetectChanges();
  const host = fixture.nativeElement as HTMLElement;
  const tap = (selector: string, nth = 0) =>
    vi.waitFor(() => {
      const control = host.querySelectorAll<HTMLElement>(selector)[nth];
      if (!control) throw new Error(`no ${selector}`);
      control.click();
    });
  return {
    app,
    host,
    tap,
    choose: async (days: number) => {
      await tap('app-horizontal-calendar button', 3 + days);
      // Whatever an earlier day had asked by now.
      app.requests('doctorDetails/');
    },
    /** The next question to the server. */
    asked: () =>
      vi.waitFor(() => {
        const [request] = app.requests('doctorDetails/');
        if (!request) throw new Error('nothing was asked');
        return request;
      }),
    times: () => [...host.querySelectorAll('.times button')].map((time) => time.textContent).join(' '),
  };
}

it('shows the free times of the day chosen last, whenever the answers arrive', async () => {
  const picker = setUp();
  await picker.choose(1);
  const tomorrow = await picker.asked();
  expect(formOf(tomorrow)).toMatchObject({ action: 'dispo', date: ahead(1) });
  await picker.choose(2);
  const later = await picker.asked();
  // A list with gaps.
  later.flush({ 2: '08:00' });
  tomorrow.flush(['09:00']);
  await vi.waitFor(() => expect(picker.times()).toBe('09:00'));
});

it('offers the next date when nothing is left, and another try when the day could not be read', async () => {
  const picker = setUp();
  await picker.choose(1);
  (await picker.asked()).flush(['08:00', '09:00']);
  const next = await picker.asked();
  expect(formOf(next)).toMatchObject({ action: 'next', date: ahead(1, 'YYYY/MM/DD') });
  next.flush({ next: ahead(3) });
  await picker.tap('section > ion-button');
  const offered = await picker.asked();
  expect(formOf(offered)['date']).toBe(ahead(3));
  offered.flush('', broken);
  await vi.waitFor(() => expect(picker.host.querySelector('app-load-failed')).not.toBeNull());
});

it('offers no next date of another day', async () => {
  const picker = setUp();
  const full = async (days: number) => {
    await picker.choose(days);
    (await picker.asked()).flush(['08:00', '09:00']);
    return picker.asked();
  };
  (await full(1)).flush({ next: ahead(2) });
  await vi.waitFor(() => expect(picker.host.querySelector('section > ion-button')).not.toBeNull());
  (await full(3)).flush('', broken);
  await vi.waitFor(() => expect(picker.host.querySelector('app-empty-state')).not.toBeNull());
  expect(picker.host.querySelector('section > ion-button')).toBeNull();
});

it('offers no time of a leave for which the doctor has refused a booking', async () => {
  const picker = setUp();
  const { NotifDetect } = TestBed.inject(BookingDrafts);
  await picker.choose(1);
  (await picker.asked()).flush([]);
  await vi.waitFor(() => expect(picker.times()).toBe('08:00 09:00'));
  NotifDetect.next(true);
  NotifDetect.next(false);
  const holiday = [{ start: ahead(1, 'YYYY-MM-DD 00:00'), end: ahead(1, 'YYYY-MM-DD 09:00') }];
  (await picker.asked()).flush({ ...doctor, holiday });
  (await picker.asked()).flush([]);
  await vi.waitFor(() => expect(picker.times()).toBe('09:00'));
});

it('books no time that has run out while the app lay open, by the clock of the practice', async () => {
  vi.stubEnv('TZ', 'Pacific/Honolulu');
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-22T05:00:00Z') });
  onTestFinished(() => void vi.useRealTimers());
  const picker = setUp();
  (await picker.asked()).flush([]);
  await vi.waitFor(() => expect(picker.times()).toBe('08:00 09:00'));
  vi.setSystemTime(new Date('2026-12-23T05:00:00Z'));
  await picker.tap('.times button');
  expect(formOf(await picker.asked())['date']).toBe('2026-12-23');
  expect(picker.app.panels).toEqual([]);
});

it('books with a doctor who receives by queue, however many have booked that day', async () => {
  const picker = setUp({ no_app_time: '1', has_telemed: 1, hours: day.replaceAll('08:00', '00:00').replaceAll('10:00', '24:00') });
  await picker.choose(1);
  (await picker.asked()).flush(['00:00']);
  await picker.tap('.queue ion-button');
  expect(picker.app.panels).toEqual([expect.objectContaining({ time: '00:00', type: 0 })]);
  // The doctor has given no hours for calls.
  expect(picker.host.querySelector('fieldset')).toBeNull();
});

it('gives a teleconsultation its hour with a doctor who receives by queue, and offers no next date, which would be one for a visit', async () => {
  const evening = day.replaceAll('08:00', '18:00').replaceAll('10:00', '20:00');
  const picker = setUp({
    no_app_time: 1,
    has_telemed: 1,
    hours: day.replaceAll('08:00', '00:00').replaceAll('10:00', '24:00'),
    hours_telemed: evening,
  });
  await picker.tap('fieldset input', 1);
  (await picker.asked()).flush([]);
  await picker.choose(1);
  (await picker.asked()).flush(['18:00', '19:00']);
  (await picker.asked()).flush({ next: ahead(2) });
  await vi.waitFor(() => expect(picker.host.querySelector('app-empty-state')).not.toBeNull());
  expect(picker.host.querySelector('section > ion-button')).toBeNull();
  await picker.choose(2);
  (await picker.asked()).flush(['18:00']);
  await vi.waitFor(() => expect(picker.times()).toBe('19:00'));
  await picker.tap('.times button');
  expect(picker.app.panels).toEqual([expect.objectContaining({ time: '19:00', type: 1 })]);
});
