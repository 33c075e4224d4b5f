/*
 * Checks which buttons the phone list shows and what a call reports, with the dialer and the
 * profile service replaced by spies.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { PopUp } from '../../core/pop-ups.service';
import { Dialer } from '../../device/dialer';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { UserDoctorTelComponent } from './user-doctor-tel.component';

it.each([
  [1, ['Prendre rendez-vous']],
  [0, []],
])('shows the numbers of at least 8 characters; with bookings in the app (%i) also %j', async (is_online_app, book) => {
  const dialer = { call: vi.fn() };
  const profiles = { detectclick: vi.fn() };
  TestBed.configureTestingModule({
    providers: [PopUp, { provide: Dialer, useValue: dialer }, { provide: DoctorProfiles, useValue: profiles }],
  });
  const screen = await show(UserDoctorTelComponent, {
    doctor: { id: '7', name: 'Salma', speciality: 'Cardiologue', is_pro: 1, is_active: 1, hours: '{}', is_online_app },
    tel: ['1234567', '123 45 67', '+216 71234567'],
    isNotDoctor: true,
  });
  // Spaces and the plus sign count as characters: '1234567' has 7 and is dropped, while '123 45
  // 67' has 9 and stays.
  expect(screen.texts('ion-content ion-button')).toEqual(['123 45 67', '+216 71234567', ...book]);
  await screen.tap('+216 71234567');
  expect(dialer.call.mock.calls).toEqual([['+216 71234567']]);
  // This one report comes from opening the list; the tap on a number adds none.
  expect(profiles.detectclick.mock.calls).toEqual([['7', 'call']]);
});
