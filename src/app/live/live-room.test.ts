/*
 * Signs a patient in, stores a call under way, ends the session and signs somebody in again, then
 * looks whether the waiting room was opened. The table varies how the session ended and who comes
 * next: only the same person after an expired session is led back.
 */
import { TestBed } from '@angular/core/testing';
import { patient, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { WayIn } from '../core/way-in.service';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';
import { LiveRoom } from './live-room';

it.each<[string, boolean, SessionIdentity, boolean]>([
  ['the same person, whose session had run out', true, patient, true],
  ['somebody else', true, { ...patient, id_login: '32' }, false],
  ['the same person, who had signed out', false, patient, false],
])('leads %s back to the waiting room after a log-in', async (_, expired, next, back) => {
  const app = new TestApp();
  const [device, session] = [TestBed.inject(DeviceStore), TestBed.inject(Session)];
  TestBed.inject(LiveRoom);
  await app.signIn(patient);
  await settled();
  // He has followed a link since.
  TestBed.inject(WayIn).Routing = true;
  await device.set('live-call', { id: '8', since: Date.now() });
  await device.set('User_telemed', { telekey: 'abcdefghij', name: 'Amal', data: '{}' });
  await session.logout({ expired });
  await settled();
  // Emptied in place, so that only what the second log-in opens counts; other screens may open
  // beside the room.
  app.opened.length = 0;
  await app.signIn(next);
  await settled();
  expect(app.opened.some(({ path }) => path === '/user-salle-attente')).toBe(back);
});
