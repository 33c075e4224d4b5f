import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { ModalController } from '@ionic/angular';
import { BehaviorSubject } from 'rxjs';
import { patient, settled, TestApp } from '../../../testing/test-app';
import { BackButton } from '../../device/back-button';
import { Navigation } from '../../device/navigation';
import { BookingDrafts } from '../../booking/booking-draft.service';
import { dashDate, practiceTime } from '../../core/dates';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { Locating } from '../../doctors/locating.service';
import { StoreService } from '../../core/store.service';
import { UserDoctorDetaisPage } from './user-doctor-detais.page';

const record = { name: 'Salma', speciality: 'Cardiologue', is_hide_plus: 0, is_pro: 1, is_online_app: 1, is_active: 1, hours: '{}', lat: null, lng: null };

@Component({ template: '' })
class Blank {}

/** The profile's logic without its screen, opened by an address. */
async function setUp({ signedIn = false } = {}) {
  const press: { run?: () => void | Promise<void> } = {};
  const directions = vi.fn();
  const query = new BehaviorSubject(convertToParamMap({ data: '{"id":"1"}' }));
  const app = new TestApp([{ path: '**', component: Blank }], [
    { provide: ActivatedRoute, useValue: { queryParamMap: query } },
    { provide: ModalController, useValue: {} },
    { provide: Navigation, useValue: { directions } },
    { provide: Locating, useValue: { locate: () => Promise.resolve({ latitude: 36.8, longitude: 10.2 }) } },
    { provide: BackButton, useValue: { onPage: (_taker: string, run: () => void) => (press.run = run) } },
  ]);
  TestBed.overrideComponent(UserDoctorDetaisPage, { set: { template: '', imports: [] } });
  const auth = TestBed.inject(Session);
  if (signedIn) {
    await app.signedIn(patient);
    auth.medecin.set({ data: patient });
    auth.authenticationState.next(true);
    auth.medecinData.set({ id_patient: patient.id_patient, name: 'Amal', lname: 'Trabelsi', phone: '20123456' });
  }
  const page = TestBed.createComponent(UserDoctorDetaisPage).componentInstance;
  page.ionViewWillEnter();
  await settled();
  return {
    app, directions, page, press,
    bus: TestBed.inject(StoreService),
    screen: page as unknown as { selectedtab(): number; setTabs(index: number): void; actions: { followed(): boolean; followIt(): Promise<void>; guide(): void }; failed(): boolean; unknown(): boolean },
    open: (id: string) => query.next(convertToParamMap({ data: JSON.stringify({ id }) })),
    answer: async (id: string | null, status = 200, more = {}) => {
      const [request] = app.requests('doctorDetails/');
      if (id) request?.flush({ ...record, id, ...more });
      else request?.flush('', { status, statusText: '' });
      await settled();
    },
    sent: () => app.sockets.flatMap((socket) => socket.sent.splice(0)),
  };
}

it('goes back to the first tab first', async () => {
  const { answer, press, screen } = await setUp();
  await answer('1');
  screen.setTabs(1);
  await press.run?.();
  expect(screen.selectedtab()).toBe(0);
});

it('does nothing with an answer that comes after the page was left', async () => {
  const { answer, app, bus, page, sent } = await setUp({ signedIn: true });
  sent();
  bus.ChatLogin.next(true);
  page.ionViewWillLeave();
  await answer('1');
  expect([app.panels, sent().map(([event]) => event)]).toEqual([[], ['disconnect_from_call']]);
});

it('asks for one doctor’s presence at a time, and forgets the answer for the one before', async () => {
  const { answer, bus, open, page, sent } = await setUp({ signedIn: true });
  await answer('1');
  bus.isOnline.next(true);
  sent();
  open('2');
  expect(bus.isOnline.value).toBe(false);
  await answer('2');
  expect(sent()).toEqual([['closeChecker', { patient: 'pt7', doctor: 'dr1' }], ['checkconnectivity', { to_check: 'dr2', checker: 'pt7' }]]);
  page.ionViewWillLeave();
  expect(sent().at(-1)).toEqual(['closeChecker', { patient: 'pt7', doctor: 'dr2' }]);
});

it('opens the chat that was asked for with this doctor only, also when his page can’t be loaded', async () => {
  const { answer, app, bus, open, screen } = await setUp({ signedIn: true });
  bus.ChatLogin.next(true);
  await answer(null, 500);
  expect(screen.failed()).toBe(true);
  open('2');
  await answer('2');
  expect(app.panels).toEqual([]);
});

it.each([
  [{ response: 'success' }, 200, true],
  [{ exist: true }, 200, true],
  [{ error: 'invalid' }, 200, false],
  [null, 500, false],
])('after the answer %j (%i) the doctor is followed: %s', async (reply, status, followed) => {
  const { answer, app, screen } = await setUp({ signedIn: true });
  await answer('1');
  void screen.actions.followIt();
  expect(screen.actions.followed()).toBe(true);
  app.requests('patientFollows/')[0]?.flush(reply, { status, statusText: '' });
  await settled();
  expect(screen.actions.followed()).toBe(followed);
});

it.each([['4 Rue du Lac', [['4 Rue du Lac']]], [undefined, []]])('without a position the way leads to the address %s', async (location, led) => {
  const { answer, directions, screen } = await setUp();
  await answer('1', 200, { location });
  screen.actions.guide();
  await settled();
  expect(directions.mock.calls.map(([, to]) => [to])).toEqual(led);
});

it('says that there is no such doctor, which no other try would change', async () => {
  const { app, screen } = await setUp();
  app.requests('doctorDetails/')[0]?.flush({ response: 'No Record Find!' });
  await settled();
  expect([screen.failed(), screen.unknown()]).toEqual([false, true]);
});

it('takes a booking up again without a second profile beneath the one that lies over another screen', async () => {
  const app = new TestApp([], [PopUp]);
  TestBed.overrideComponent(UserDoctorDetaisPage, { set: { template: '', imports: [] } });
  await TestBed.inject(BookingDrafts).write({ doctor: { ...record, id: '1' }, date: dashDate(practiceTime().add(1, 'day')), time: '08:00' });
  await (TestBed.createComponent(UserDoctorDetaisPage).componentInstance as unknown as { terminerProcess(): Promise<void> }).terminerProcess();
  expect(app.panels).toEqual([expect.objectContaining({ time: '08:00', parent: null })]);
});
