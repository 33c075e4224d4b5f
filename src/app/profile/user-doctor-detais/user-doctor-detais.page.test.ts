import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { show } from '../../../testing/screen';
import { broken, formOf, liveAt, patient, TestApp } from '../../../testing/test-app';
import { BookingDrafts } from '../../booking/booking-draft.service';
import { dashDate, practiceTime } from '../../core/dates';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUp } from '../../core/pop-ups.service';
import { BackButton } from '../../device/back-button';
import { Navigation } from '../../device/navigation';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { Locating } from '../../doctors/locating.service';
import { TelemedService } from '../../live/telemed.service';
import { UserDoctorDetaisPage } from './user-doctor-detais.page';

/**
 * Meets all that `takesBookings` asks for, so the booking tab exists unless a test changes it. It
 * has no id: each answer must bring the one that was asked for.
 */
const record = {
  name: 'Salma',
  speciality: 'Cardiologue',
  is_hide_plus: 0,
  is_pro: 1,
  is_online_app: 1,
  is_active: 1,
  hours: '{}',
  lat: null,
  lng: null,
};

liveAt('2026-12-31T16:00:00+01:00');

/** The profile, opened by an address; `answer` gives what the server tells of a doctor. */
async function open({ signedIn = false } = {}) {
  // The fake back button stores the action that the page registers, and a test presses the button
  // by calling `press.run`.
  const press: { run?: () => void | Promise<void> } = {};
  const directions = vi.fn();
  // A BehaviorSubject hands over its value on subscription, so the page knows doctor 1 before it
  // is entered.
  const query = new BehaviorSubject(convertToParamMap({ data: '{"id":"1"}' }));
  const app = new TestApp(
    [{ path: '**', children: [] }],
    [
      { provide: ActivatedRoute, useValue: { queryParamMap: query } },
      { provide: Navigation, useValue: { directions } },
      { provide: Locating, useValue: { locate: () => Promise.resolve({ latitude: 36.8, longitude: 10.2 }) } },
      { provide: BackButton, useValue: { onPage: (_taker: string, run: () => void) => (press.run = run) } },
    ],
  );
  // The sign-in comes before the page is created, so the page starts with the patient already
  // known.
  if (signedIn) {
    await app.signIn(patient);
    TestBed.inject(PatientAccount).medecinData.set({ id_patient: patient.id_patient, name: 'Amal', lname: 'Trabelsi', phone: '20123456' });
  }
  const screen = await show(UserDoctorDetaisPage);
  const page = screen.fixture.componentInstance;
  page.ionViewWillEnter();
  await screen.rest();
  return {
    app,
    directions,
    page,
    press,
    screen,
    profiles: TestBed.inject(DoctorProfiles),
    telemed: TestBed.inject(TelemedService),
    // The page is on show, so the new address starts a load at once and makes the earlier one
    // stale. `more` adds parameters beside `data`, such as `routing`.
    toDoctor: async (id: string, more = {}) => {
      query.next(convertToParamMap({ data: JSON.stringify({ id }), ...more }));
      await screen.rest();
    },
    // An object is laid over `record`; null makes the request fail. If no request is waiting,
    // nothing happens and no error says so.
    answer: async (reply: object | null) => {
      // The calendar asks there too.
      const request = app.requests('doctorDetails/').find((one) => !('action' in formOf(one)));
      if (reply) request?.flush({ ...record, ...reply });
      else request?.flush('', broken);
      await screen.rest();
    },
    // `splice(0)` empties each log while reading it, so a call gives just what was sent since the
    // last one. A call whose result is ignored clears the log.
    sent: () => app.sockets.flatMap((socket) => socket.sent.splice(0)),
  };
}

it('shows a doctor who has none of what comes in lists, however the server says so', async () => {
  const { answer, screen } = await open();
  // Null, an empty text and an empty object all arrive where a list might be expected. The tap
  // that follows opens the booking tab with the same record.
  await answer({ id: '1', phones: null, photos: '', substitutes: {}, holiday: '' });
  await screen.tap('Prenez rendez vous');
  expect(screen.texts('app-identity-card h1')).toEqual(['Salma']);
});

it('says whether the practice is open now to whoever comes back after an hour; who comes back sooner is no other visitor', async () => {
  const { answer, app, screen } = await open();
  await answer({ id: '1', openclose: 'Ouvert' });
  const said = () => screen.texts('app-identity-card .opening');
  expect(said()).toEqual(['Cabinet ouvert']);
  const comeBack = (at: string) => {
    vi.setSystemTime(new Date(at));
    document.dispatchEvent(new Event('visibilitychange'));
  };
  // Half an hour after the first reading no request may go out, since the server counts each as a
  // view. 18:00 is more than an hour after both earlier times, so the record is read again.
  comeBack('2026-12-31T16:30:00+01:00');
  expect(app.requests('doctorDetails/').filter((one) => !('action' in formOf(one)))).toEqual([]);
  comeBack('2026-12-31T18:00:00+01:00');
  await answer({ id: '1', openclose: 'Fermé' });
  expect(said()).toEqual(['Cabinet fermé']);
});

it('goes back to the first tab first', async () => {
  const { answer, press, screen } = await open();
  await answer({ id: '1' });
  const tab = () => screen.texts('[role=tab][aria-selected=true]');
  await screen.tap('Prenez rendez vous');
  expect(tab()).toEqual(['Prenez rendez vous']);
  // With a later tab chosen, going back picks the first tab and stays on the page.
  await press.run?.();
  await screen.rest();
  expect(tab()).toEqual(['Présentation']);
});

it('leads home from where a message or a link has led', async () => {
  const { app, press, toDoctor } = await open();
  // The page only asks whether `routing` is present, not what it says. The first tab is chosen, so
  // the press really leaves.
  await toDoctor('2', { routing: true });
  await press.run?.();
  expect(app.opened).toEqual([expect.objectContaining({ path: '/user-dashbord' })]);
});

it('does nothing with an answer that comes after the page was left', async () => {
  const { answer, app, page, profiles, sent } = await open({ signedIn: true });
  sent();
  // Had the late answer been used, this wish would open the chat, so the empty `app.panels` below
  // proves that it was dropped.
  profiles.ChatLogin.set(true);
  page.ionViewWillLeave();
  await answer({ id: '1' });
  expect(app.panels).toEqual([]);
  expect(app.requests('live/')).toEqual([]);
  // The one message comes from leaving; no question about the doctor's presence follows it.
  expect(sent().map(([event]) => event)).toEqual(['disconnect_from_call']);
});

it('asks for one doctor’s presence at a time, and forgets the answer for the one before', async () => {
  const { answer, page, sent, telemed, toDoctor } = await open({ signedIn: true });
  await answer({ id: '1' });
  // Plays a presence answer for doctor 1, which the next load must set back to undefined before
  // doctor 2 is known.
  telemed.isOnline.set(true);
  sent();
  await toDoctor('2');
  expect(telemed.isOnline()).toBeUndefined();
  await answer({ id: '2' });
  // The order matters: the check on doctor 1 is closed before the one on doctor 2 begins.
  expect(sent()).toEqual([
    ['closeChecker', { patient: 'pt7', doctor: 'dr1' }],
    ['checkconnectivity', { to_check: 'dr2', checker: 'pt7' }],
  ]);
  page.ionViewWillLeave();
  expect(sent().at(-1)).toEqual(['closeChecker', { patient: 'pt7', doctor: 'dr2' }]);
});

it('opens the chat that was asked for with this doctor only, also when his page can’t be loaded', async () => {
  const { answer, app, profiles, screen, toDoctor } = await open({ signedIn: true });
  profiles.ChatLogin.set(true);
  // A failed load also clears `ChatLogin`. If it stayed set, the chat would open with doctor 2,
  // for whom nobody asked.
  await answer(null);
  expect(screen.element.textContent).toContain('Réessayer');
  await toDoctor('2');
  await answer({ id: '2' });
  expect(app.panels).toEqual([]);
});

// `exist: true` counts as success like `response: 'success'`. An error told with status 200 counts
// as a failure, just as a 500 does.
it.each([
  [{ response: 'success' }, 200, true],
  [{ exist: true }, 200, true],
  [{ error: 'invalid' }, 200, false],
  [null, 500, false],
])('after the answer %j (%i) the doctor is followed: %s', async (reply, status, followed) => {
  const { answer, app, screen } = await open({ signedIn: true });
  await answer({ id: '1' });
  await screen.tap('Suivre');
  // The badge is there before the server has answered; a failure takes it away again.
  expect(screen.element.textContent).toContain('Abonné(e)');
  app.requests('patientFollows/')[0]?.flush(reply, { status, statusText: '' });
  await screen.rest();
  expect(screen.element.textContent.includes('Abonné(e)')).toBe(followed);
});

it('without a position the way leads to the address, and there is none without an address', async () => {
  const { answer, directions, screen, toDoctor } = await open();
  await answer({ id: '1', location: '4 Rue du Lac' });
  await screen.tap('Itinéraire');
  // `lat` and `lng` are null in `record`, so the address is what is passed on.
  expect(directions).toHaveBeenCalledExactlyOnceWith(expect.anything(), '4 Rue du Lac');
  await toDoctor('2');
  await answer({ id: '2' });
  expect(screen.texts('app-action-bar button')).toEqual(['Message']);
});

it('says that there is no such doctor, which no other try would change', async () => {
  const { app, screen } = await open();
  app.requests('doctorDetails/')[0]?.flush({ response: 'No Record Find!' });
  await screen.rest();
  expect(screen.texts('ion-content')).toEqual([expect.stringContaining('Ce médecin')]);
  // The page tells "no such doctor" (null from the read) from a read that failed, and a retry
  // belongs to the failure alone.
  expect(screen.element.textContent).not.toContain('Réessayer');
});

it('takes a booking up again without a second profile beneath the one that lies over another screen', async () => {
  // A provided `PopUp` makes the page ignore the route and take the doctor from its inputs, here
  // `idDoctor`.
  const app = new TestApp([], [{ provide: PopUp, useValue: { close: () => Promise.resolve() } }]);
  await TestBed.inject(BookingDrafts).write({
    doctor: { ...record, id: '1' },
    date: dashDate(practiceTime().add(1, 'day')),
    time: '08:00',
  });
  const screen = await show(UserDoctorDetaisPage, { idDoctor: '1' });
  screen.fixture.componentInstance.ionViewWillEnter();
  app.requests('doctorDetails/')[0]!.flush({ ...record, id: '1' });
  await screen.rest();
  await screen.tap('Terminer le processus');
  // `toProfile` is false because the page resumes the draft with `!this.popUp`: the profile
  // already lies beneath the form.
  expect(app.panels).toEqual([expect.objectContaining({ time: '08:00', toProfile: false })]);
});
