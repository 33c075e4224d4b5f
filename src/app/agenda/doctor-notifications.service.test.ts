/*
 * Takes the notifications through a row of server replies and checks the list and the unseen mark
 * between them. The replies build on each other: each one meets the list and the last-seen date
 * that the steps before it have left in the device's store.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, settled, TestApp } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import { DoctorNotifications } from './doctor-notifications.service';

it('keeps the requests, the newest first, until others come, and knows which have been looked at', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const notifications = TestBed.inject(DoctorNotifications);
  const answer = async (reply: object) => {
    void notifications.load();
    await settled();
    app.requests('notification/')[0]!.flush(reply);
    await settled();
  };
  const entry = (id: string, date: string, calendar: object | null = {}) => ({ id, date, calendar });
  // Dates are read day first, so 4 December comes before 5 March; entry 3 is the newest but drops
  // out for want of a calendar.
  await answer([entry('1', '05/03/2024 09:00'), entry('2', '04/12/2024 09:00'), entry('3', '01/01/2025 09:00', null)]);
  await answer([]);
  await answer({ response: 'none' });
  expect(notifications.list().map(({ id }) => id)).toEqual(['2', '1']);
  expect(notifications.unseen()).toBe(true);
  await notifications.open();
  expect(notifications.unseen()).toBe(false);
  expect(await TestBed.inject(DeviceStore).get('last-vue-notification')).toBe('04/12/2024 09:00');
  await answer([entry('4', '05/12/2024 08:00')]);
  expect(notifications.unseen()).toBe(true);
  await answer([entry('5', '06/12/2024 08:00', null)]);
  expect(notifications.list()).toEqual([]);
});
