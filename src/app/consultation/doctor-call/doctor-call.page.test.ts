/*
 * Takes the doctor's call page through a whole call: ringing, no answer, patient joining, patient
 * not arriving, leaving. The test moves the call by setting the current signal and moves time by
 * hand, then reads the status text and the hang-up button from the screen.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settled } from '../../../testing/test-app';
import { PopUps } from '../../core/pop-ups.service';
import { BackButton } from '../../device/back-button';
import { CaptureRights } from '../../device/capture';
import { Sounds } from '../../device/sounds';
import { type DoctorCall, DoctorCalls } from '../doctor-calls.service';
import { DoctorCallPage } from './doctor-call.page';

const rdv = { id: '1', patient: { id_patient: '7', name: 'Amal' } } as DoctorCall['rdv'];

it('says how the call stands, frees a doctor whose patient never arrives, and turns the camera off with the call', async () => {
  // Only these two are faked, so promises and the rendering that shows() waits for go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const [stop, pause] = [vi.fn(), vi.fn()];
  vi.stubGlobal('navigator', { ...navigator, mediaDevices: { getUserMedia: () => Promise.resolve({ getTracks: () => [{ stop }] }) } });
  const current = signal<DoctorCall | null>({ rdv, stage: 'ringing' });
  // PopUps can be empty because the page reads it just inside a back-key callback, which this
  // onPage never runs.
  TestBed.configureTestingModule({
    providers: [
      { provide: DoctorCalls, useValue: { current, mic: signal(true), video: signal(true), stopRinging: () => current.set(null) } },
      { provide: BackButton, useValue: { onPage: () => undefined } },
      { provide: PopUps, useValue: {} },
      { provide: CaptureRights, useValue: { granted: () => Promise.resolve(true) } },
      { provide: Sounds, useValue: { ring: () => ({ pause }) } },
    ],
  });
  const fixture = TestBed.createComponent(DoctorCallPage);
  const screen = fixture.nativeElement as HTMLElement;
  const shows = async () => {
    await fixture.whenStable();
    return [
      screen.querySelector('[role=status]')?.textContent,
      screen.querySelector<HTMLButtonElement>('[aria-label=Raccrocher]')?.disabled,
    ];
  };
  fixture.componentInstance.ionViewWillEnter();
  expect(await shows()).toEqual(['Appel en cours...', false]);
  vi.advanceTimersByTime(30_000);
  expect(await shows()).toEqual(['Aucune réponse', false]);
  current.set({ rdv, stage: 'joining' });
  // Reading the screen here also lets the effect run that starts the second countdown. Advancing
  // the clock before that would leave the button disabled for good.
  expect(await shows()).toEqual(['Le patient a rejoint la téléconsultation', true]);
  vi.advanceTimersByTime(30_000);
  expect(await shows()).toEqual(['Le patient a rejoint la téléconsultation', false]);
  vi.useRealTimers();
  await settled();
  expect(stop).not.toHaveBeenCalled();
  // Leaving calls stopRinging, which empties current here. The page itself is not destroyed, so
  // the camera has to go off through that change.
  fixture.componentInstance.ionViewWillLeave();
  await fixture.whenStable();
  await settled();
  expect({ cameraOff: stop.mock.calls.length, silenced: pause.mock.calls.length }).toEqual({ cameraOff: 1, silenced: 1 });
});
