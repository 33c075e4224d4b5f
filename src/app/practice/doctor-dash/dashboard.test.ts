/*
 * Checks how the dashboard's panes, the agenda's view and the floating buttons act on each other,
 * using the real services from the test injector. Each test builds its own app through `setUp`,
 * then drives the public methods and reads the signals.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { Dashboard, panes } from '../../core/dashboard.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { DashboardControls } from './dashboard-controls';

function setUp() {
  const app = new TestApp([], [DashboardControls]);
  // Taken from the same injector as the controls, so a change made through one object is seen by
  // the others.
  return { app, controls: TestBed.inject(DashboardControls), dashboard: TestBed.inject(Dashboard), display: TestBed.inject(AgendaDisplay) };
}

it('opens what a push names in the settings once, and again for another push', () => {
  const { dashboard } = setUp();
  const push = () => void dashboard.open(panes.settings, 'share');
  push();
  const first = dashboard.visit();
  push();
  // `toBe` compares identity: the same pane with the same name must still give a new visit object.
  expect(dashboard.visit()).not.toBe(first);
  dashboard.select(panes.agenda);
  dashboard.select(panes.settings);
  // Coming back by a plain `select` must not bring 'share' along.
  expect(dashboard.visit().rootNotification).toBeUndefined();
});

it('comes back to the agenda from the bars, in the doctor’s own view or on today', async () => {
  // In Honolulu it is still Monday.
  vi.stubEnv('TZ', 'Pacific/Honolulu');
  // The time zone is set before the services are built.
  const { controls, dashboard, display } = setUp();
  dashboard.select(panes.waitingRoom);
  await controls.setMode();
  // No view has been stored by this test yet, and 'Mois' is what comes out.
  expect({ pane: dashboard.index(), view: display.AgendaSelectedMode() }).toEqual({ pane: panes.agenda, view: 'Mois' });
  await TestBed.inject(DeviceStore).set('AgendaSelectedMode', 'Semaines');
  await controls.setMode();
  expect(display.AgendaSelectedMode()).toBe('Semaines');
  // The mark of "today" stays only where the agenda was on show already.
  for (const [pane, marked] of [
    [panes.agenda, true],
    [panes.wallet, false],
  ] as const) {
    display.setMode('Planning');
    // Months count from 0, so this is 1 January 2027. Together with 'Planning' it makes sure that
    // each round really has to change both view and day.
    display.currentDate.set(new Date(2027, 0, 1));
    dashboard.select(pane);
    // This sets the mark before selecting the agenda. From the agenda the index doesn't change and
    // the mark stays; from the wallet it does, which resets the linked signal to false.
    controls.gotodayFromTab();
    expect({
      marked: controls.today(),
      pane: dashboard.index(),
      view: display.AgendaSelectedMode(),
      day: display.currentDate().toDateString(),
    }).toEqual({ marked, pane: panes.agenda, view: 'Jour', day: 'Tue May 12 2026' });
  }
});

it('closes the menu of the action button with the button itself', () => {
  const { controls, dashboard, display } = setUp();
  controls.openFabButton();
  // No doctor's record is loaded yet, so the button isn't shown even though its menu was asked
  // for.
  expect(controls.fabShown()).toBe(false);
  TestBed.inject(DoctorAccount).medecinData.set({ id_doctor: '4' });
  // Two ways to lose the button: leaving the pane, and switching the agenda to its list.
  for (const away of [() => dashboard.select(panes.inbox), () => display.setMode('Planning')]) {
    // The first round ended on the inbox; the button has to be back before its menu can open
    // again.
    dashboard.select(panes.agenda);
    controls.openFabButton();
    expect(controls.fabButtonOpened()).toBe(true);
    away();
    expect(controls.fabButtonOpened()).toBe(false);
  }
});

it('leaves no pane to whoever signs in next', async () => {
  const { app, dashboard } = setUp();
  await app.signIn(doctor);
  const auth = TestBed.inject(Session);
  dashboard.select(panes.settings);
  await auth.logout();
  // The pane is read only once the work that follows the logout has settled.
  await settled();
  expect(dashboard.index()).toBe(panes.agenda);
});
