import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../testing/test-app';
import type { BookingDraft } from '../records/booking-draft';
import { BookingDrafts } from './booking-draft.service';

const begun: BookingDraft = { doctor: { id: '4', name: 'Salma', speciality: '' }, date: '2026-02-04T23:00:00.000Z', time: '09:30' };
const asked: BookingDraft = { ...begun, date: '05-02-2026', verif: 1, phone: '20123456', tun: true, telemed: 1 };

it('goes on at the form, or at the code once one was asked for', async () => {
  const app = new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(begun);
  await drafts.resume(null);
  await drafts.write(asked);
  await drafts.resume(null);
  expect(app.panels).toEqual([{ date: new Date(begun.date), time: '09:30', doctor: begun.doctor, type: 0, parent: null }, asked]);
});

it('begins nothing while a call may still make a booking, nor once it has', async () => {
  const app = new TestApp();
  const drafts = TestBed.inject(BookingDrafts);
  await drafts.write(asked);
  let answer: (made: boolean) => void = () => undefined;
  drafts.follow(new Promise<boolean>((resolve) => (answer = resolve)));
  const another = drafts.ready();
  const resumed = drafts.resume(null);
  await settled();
  expect(app.panels).toEqual([]);
  answer(true);
  await resumed;
  expect([await another, app.panels]).toEqual([false, []]);
  expect(await drafts.ready()).toBe(true);
});
