/*
 * Follows an unfinished booking through its life: where it resumes, when it is hidden or dropped,
 * and how a call without an answer holds back the next booking. The tests make a `TestApp`, take
 * `BookingDrafts` from it and read the outcome from opened panels, visited pages and the device
 * store. Several start a promise without awaiting it and answer the call or the list afterwards,
 * because `ready` would otherwise wait for an answer that the test has yet to give.
 */
import { TestBed } from '@angular/core/testing';
import { broken, liveAt, patient, settled, TestApp } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import type { BookingDraft } from '../records/booking-draft';
import { BookingDrafts } from './booking-draft.service';

const doctor = { id: '4', name: 'Salma', speciality: '' };
/**
 * 23:00 UTC is midnight of 5 February in Tunisia, the same day that `asked` writes as 05-02-2026.
 */
const begun: BookingDraft = { doctor, date: '2026-02-04T23:00:00.000Z', time: '09:30' };
const asked: BookingDraft = { ...begun, date: '05-02-2026', verif: 1, phone: '20123456', tun: true, telemed: 1 };

liveAt('2026-02-04T08:00:00Z');

it('goes on at the form, or at the code once one was asked for', async () => {
  const app = new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(begun);
  await drafts.resume();
  await drafts.write({ ...begun, telemed: 1 });
  await drafts.resume(false);
  await drafts.write(asked);
  await drafts.resume();
  const form = { date: new Date(begun.date), time: '09:30', doctor };
  // Without `verif` the form opens, with `type` 1 for a teleconsultation and 0 otherwise. Once
  // `verif` is set, the code panel gets the stored draft itself.
  expect(app.panels).toEqual([{ ...form, type: 0, toProfile: true }, { ...form, type: 1, toProfile: false }, { draft: asked }]);
});

it('is about the same person at another time with the doctor, and about nobody yet with another doctor or once it is made or given up', async () => {
  new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  // Returns the name the form would start with, then fills one in, so that the next call shows
  // whether it was kept. `book` resets the person when the doctor's id differs from the last one.
  const choose = async (id: string) => {
    await drafts.book({ doctor: { ...doctor, id }, time: '09:30' });
    const { nom } = drafts.person();
    drafts.person.update((person) => ({ ...person, nom: 'Youssef' }));
    return nom;
  };
  expect([await choose('4'), await choose('4'), await choose('5')]).toEqual(['', 'Youssef', '']);
  await drafts.clear();
  // The same doctor as before, yet the name is gone: `clear` has also forgotten which doctor the
  // person belonged to.
  expect(await choose('5')).toBe('');
});

it('begins nothing while a call may still make a booking, nor once it has', async () => {
  const app = new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(asked);
  let answer: (made: boolean) => void = () => undefined;
  // The call stays open until `answer` runs. Up to then `ready` and `resume` both wait for it, and
  // no panel may appear.
  drafts.follow(new Promise<boolean>((resolve) => (answer = resolve)));
  const another = drafts.ready();
  const resumed = drafts.resume();
  await settled();
  expect(app.panels).toEqual([]);
  answer(true);
  await resumed;
  expect({ ready: await another, panels: app.panels }).toEqual({ ready: false, panels: [] });
  // The ended call is forgotten and the draft has no `listed` mark, so nothing holds back the next
  // booking.
  expect(await drafts.ready()).toBe(true);
});

it('lets another booking begin after a call that broke', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  drafts.follow(Promise.reject(new Error('broken')));
  // `follow` logs the rejection and turns it into false, which ends the wait. With no draft stored
  // there is nothing to look for, and the second `ready` finds no call at all.
  expect({ ready: await drafts.ready(), again: await drafts.ready(), errors: error.mock.calls.length }).toEqual({
    ready: true,
    again: true,
    errors: 1,
  });
  error.mockRestore();
});

it('a booking that is made after its panel was left is told to those that led there', async () => {
  new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  let answer: (made: boolean) => void = () => undefined;
  drafts.follow(new Promise<boolean>((resolve) => (answer = resolve)));
  // `checkCode` settles once the panel is there, `booked` after it has closed. A panel closed
  // without a result makes `booked` wait for the followed call and take over its true.
  const { booked } = await drafts.checkCode(begun);
  answer(true);
  expect(await booked).toBe(true);
});

it.each([
  ['once its call has failed', false],
  ['while its call is under way', true],
])('leads a patient who leaves %s to the booking that stands all the same, and begins no other one before that', async (_, early) => {
  const app = new TestApp();
  await app.signIn(patient);
  const drafts = TestBed.inject(BookingDrafts);
  // Marks the draft as `unknown`, which is why leaving the panel leads to a look at the patient's
  // list.
  await drafts.sent(asked);
  let fail: (made: boolean) => void = () => undefined;
  // In the other case no call is followed, and `fail` does nothing.
  if (early) drafts.follow(new Promise<boolean>((resolve) => (fail = resolve)));
  const { booked } = await drafts.checkCode(asked);
  await settled();
  const another = drafts.ready();
  fail(false);
  await settled();
  app.requests('patient/rdv/')[0]!.flush([{ id_appointment: 'TC57', id_doctor: 4, date_time: '2026-02-05 09:30', status_id: 1 }]);
  // The listed appointment matches by doctor, compared as text, by time and by a status below 2.
  // So `booked` turns true, the waiting `ready` refuses, and the agenda opens.
  expect([await booked, await another, app.opened]).toEqual([true, false, [{ path: '/user-agenda', query: {} }]]);
});

// At 08:00 UTC it is 09:00 in Tunisia and 12:00 in the Emirates, so 09:30 is still to come in the
// one and past in the other. A day by queue ignores its 00:00 and lasts until the day is over.
it.each<[string, Partial<BookingDraft>, boolean]>([
  ['later today', { date: '04-02-2026', time: '09:30' }, false],
  ['earlier today', { date: '04-02-2026', time: '08:30' }, true],
  ['by queue, today', { date: '04-02-2026', time: '00:00', doctor: { ...doctor, no_app_time: 1 } }, false],
  ['by queue, yesterday', { date: '03-02-2026', time: '00:00', doctor: { ...doctor, no_app_time: 1 } }, true],
  ['in a country where it is later', { date: '04-02-2026', time: '09:30', doctor: { ...doctor, pays_doc: 'ae' } }, true],
])('offers an unfinished booking for %s only as long as it can be made', async (_, change, over) => {
  new TestApp();
  await TestBed.inject(DeviceStore).set('RdvNonConfirm', { ...begun, ...change });
  // Also the old booking of somebody who doesn't come back.
  localStorage.setItem('CapacitorStorage.RdvNonConfirm@31', JSON.stringify({ ...begun, ...change }));
  const drafts = TestBed.inject(BookingDrafts);
  await settled();
  const kept = Object.keys(localStorage).filter((key) => key.includes('RdvNonConfirm'));
  expect({ hidden: drafts.current() === null, kept: kept.length }).toEqual({ hidden: over, kept: over ? 0 : 2 });
});

it.each<[string, object, 'dropped' | 'offered']>([
  ['it stands', {}, 'dropped'],
  ['he has cancelled it', { status_id: 4 }, 'offered'],
  ['another time stands', { date_time: '2026-02-05 10:00' }, 'offered'],
  ['another doctor’s stands', { id_doctor: 5 }, 'offered'],
])('calls a patient’s booking without an answer unfinished only once his list doesn’t hold it: %s', async (_, change, then) => {
  const app = new TestApp();
  await app.signIn(patient);
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.sent(asked);
  const shown = () => drafts.current() !== null;
  const seen = [shown()];
  const compared = drafts.dropIfStands();
  await settled();
  // A failed list proves nothing: `findBooked` gives null, the mark stays `unknown` and the draft
  // stays hidden.
  app.requests('patient/rdv/')[0]!.flush('', broken);
  await compared;
  seen.push(shown());
  // He comes back, and so has the network.
  document.dispatchEvent(new Event('visibilitychange'));
  await settled();
  // `change` comes last and overrides the match. Status 4 isn't below 2, and another time or
  // doctor doesn't fit, so the mark becomes `no` and the draft is offered again.
  const list = [{ id_appointment: 'TC57', id_doctor: 4, date_time: '2026-02-05 09:30', status_id: 0, ...change }];
  app.requests('patient/rdv/')[0]!.flush(list);
  await settled();
  expect({ seen, now: shown() }).toEqual({ seen: [false, false], now: then === 'offered' });
  // Before she begins another one she is shown what stands.
  const another = drafts.ready();
  await settled();
  // Even the mark `no` makes `ready` ask for the list once more.
  app.requests('patient/rdv/')[0]?.flush(list);
  const kept = async () => (await TestBed.inject(DeviceStore).get('RdvNonConfirm')) !== null;
  expect({ begins: await another, kept: await kept(), shown: app.opened.length }).toEqual(
    then === 'offered' ? { begins: true, kept: true, shown: 0 } : { begins: false, kept: false, shown: 1 },
  );
});

it('doesn’t call a booking unfinished that stood, and was cancelled before the patient knew of it', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.sent(asked);
  const own = { id_appointment: 'TC57', id_doctor: 4, date_time: '2026-02-05 09:30', status_id: 1 };
  document.dispatchEvent(new Event('visibilitychange'));
  await settled();
  app.requests('patient/rdv/')[0]!.flush([own]);
  await settled();
  // The first list has set the mark to `yes`. Now the same appointment has status 4 and no longer
  // matches; after `yes` that clears the draft, whereas after `unknown` it would be offered again.
  await drafts.dropIfStands([{ ...own, status_id: 4 }] as never);
  expect({ offered: drafts.current(), kept: await TestBed.inject(DeviceStore).get('RdvNonConfirm') }).toEqual({
    offered: null,
    kept: null,
  });
});
