/*
 * Enters the waiting room from a stored session and follows it through the arrival of the doctor's
 * profile. The appointment is a bare local time, so how far off it is depends on the country of
 * the practice.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { liveAt, patient, TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { TelemedService } from '../../live/telemed.service';
import { UserSalleAttentePage } from './user-salle-attente.page';

// 08:00 in UTC is 09:00 by the clock used before the country is known, two hours before 11:00. In
// Turkey, at UTC+3, it is already 11:00.
liveAt('2026-12-23T08:00:00Z');

it('lives by the clock of the doctor’s practice', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const device = TestBed.inject(DeviceStore);
  const record = { id: '8', id_doctor: '5', datetime: '2026-12-23 11:00', doctor: 'Dr Aylin', patient: { id_patient: '7', name: 'Amal' } };
  // `data` is JSON text inside the stored object, and the record in it has no `key`; `telekey` has
  // to supply it.
  await device.set('User_telemed', { telekey: 'abcdefghij', name: 'Amal', data: JSON.stringify(record) });
  const screen = await show(UserSalleAttentePage);
  // Called by hand, since this hook belongs to Ionic's navigation and not to Angular's own
  // lifecycle.
  screen.fixture.componentInstance.ionViewWillEnter();
  await screen.rest();
  expect(screen.element.textContent).toContain('dans 2 heures');
  app.requests('doctorDetails/')[0]!.flush({ id: '5', pays_doc: 'tr' });
  await screen.rest();
  expect(screen.element.textContent).toContain('il y a quelques secondes');
  // Who waits at his time is led back there when the app was closed.
  expect(await device.get('live-call')).toEqual({ id: '8', since: Date.now() });
  // It names the video room, also where the server's record doesn't.
  expect(TestBed.inject(TelemedService).current_user()?.key).toBe('abcdefghij');
});
