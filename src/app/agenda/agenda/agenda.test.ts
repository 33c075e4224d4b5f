import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import { Session } from '../../core/session.service';
import { StoreService } from '../../core/store.service';
import { TelemedService } from '../../live/telemed.service';
import type { SessionIdentity } from '../../records/session';
import { AgendaCommands } from './agenda-commands';
import { AgendaDisplay } from './agenda-display';
import { AgendaNotice } from './agenda-notice';
import { AgendaStart } from './agenda-start';
import { AgendaTaps } from './agenda-taps';

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-15T09:00:00Z') }));
afterEach(() => vi.useRealTimers());

const week = JSON.stringify(Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [day, [{ start: '08:30', end: '18:00' }, null]])));
const record = { id_doctor: '4', opening: { winter: week }, duration: '30', has_telemed: 0, has_call: 1, receivers_call: null };

/** Somebody of a practice who is signed in. `open` makes an agenda, as often as one is opened. */
async function setUp(identity: SessionIdentity = doctor) {
  const app = new TestApp([], [{ provide: MenuController, useValue: { close: () => Promise.resolve(true), enable: () => Promise.resolve() } }]);
  await app.signedIn(identity);
  const auth = TestBed.inject(Session);
  await auth.checkToken(true);
  const open = () => {
    const injector = createEnvironmentInjector([AgendaCommands, AgendaDisplay, AgendaNotice, AgendaStart, AgendaTaps], TestBed.inject(EnvironmentInjector));
    injector.get(AgendaCommands).listen();
    return { display: injector.get(AgendaDisplay), notice: injector.get(AgendaNotice), start: injector.get(AgendaStart), taps: injector.get(AgendaTaps), close: () => injector.destroy() };
  };
  return { app, auth, bus: TestBed.inject(StoreService), open };
}

it('the newest agenda does each command, and does it once', async () => {
  const { bus, open } = await setUp();
  bus.DashDoctorReciver.next({ action: 'search', patient: { name: 'Ali', phone: '20' } });
  const first = open();
  expect([first.display.listMode(), first.display.patient()?.name, bus.DashDoctorReciver.value]).toEqual([true, 'Ali', null]);
  const second = open();
  first.close();
  bus.AgendaModeReciver.next({ selectedMode: 'Jour', from: 'doctor-dash' });
  expect([first.display.mode(), second.display.mode(), second.display.patient(), second.display.listMode()]).toEqual(['month', 'day', null, false]);
  // What nobody has taken yet is not for the next person.
  second.close();
  bus.DashDoctorReciver.next({ action: 'trash' });
  await TestBed.inject(Session).logout();
  expect(open().display.listMode()).toBe(false);
});

it('a view that is on show already comes back to today; the deleted appointments show only when asked for', async () => {
  const { display } = (await setUp()).open();
  display.setMode('Jour');
  display.currentDate.set(new Date(2027, 0, 5));
  display.SetMonth(2);
  expect(display.currentDate()).toEqual(new Date(2027, 1, 1));
  display.currentDate.set(new Date(2028, 1, 29));
  display.swipeleft('sub');
  expect(display.currentDate()).toEqual(new Date(2027, 1, 28));
  display.setMode('Jour');
  expect(display.currentDate().toDateString()).toBe(new Date(2026, 11, 15).toDateString());
  display.ModeListShow({ defaultmode: 'Supprimé' });
  display.setMode('Mois');
  display.setMode('Planning');
  expect([display.mode(), display.planning().defaultmode]).toEqual(['month', 'Tous']);
});

it('who comes back to the app the next morning finds today, and reads what was booked and changed meanwhile', async () => {
  const { app, open } = await setUp();
  const { display, start } = open();
  void start.getDetailsMedecin();
  await settled();
  app.requests('appointments/')[0]!.flush({ appointment: [] });
  await settled();
  const loads = () => ['appointments/', 'doctorInfos/'].map((endpoint) => app.requests(endpoint).length);
  loads();
  display.comeBack();
  expect(loads()).toEqual([0, 0]);
  vi.setSystemTime(new Date('2026-12-16T07:00:00Z'));
  for (let event = 0; event < 2; event++) display.comeBack();
  await settled();
  expect([display.currentDate().getDate(), loads()]).toEqual([16, [1, 1]]);
});

it.each([
  ['{"id":"5"}', 'Nouveau rendez-vous', [2026, 11, 15]],
  ['{"id":"5","date":"20-12-2026 10:00"}', 'Nouveau rendez-vous pour le 20-12-2026 10:00', [2026, 11, 20]],
  ['{"id":"5","date":"31-02-2026 10:00"}', 'Nouveau rendez-vous', [2026, 11, 15]],
  ['no JSON', undefined, [2026, 11, 15]],
] as const)('a tapped push that says %s', async (data, details, [year, month, day]) => {
  const { notice, display } = (await setUp()).open();
  void notice.NotificatiosListner({ mode: 'background', data });
  await settled();
  expect([notice.NotifConfig()?.details, display.currentDate().toDateString()]).toEqual([details, new Date(year, month, day).toDateString()]);
});

it('a push that opens its appointment waits for it', async () => {
  const { app, open } = await setUp();
  const { notice, taps } = open();
  const opened = vi.spyOn(taps, 'presentModal').mockResolvedValue();
  void notice.NotificatiosListner({ mode: 'background', data: '{"id":"5","open":true}' });
  await settled();
  app.requests('appointments/')[0]!.flush({ appointment: [{ id_appointment: '5', date_time: '2026-12-20 10:00', status: 'En cours', telemed: 0, paid: 0, patient: { name: 'Ali', phone: null } }] });
  await settled();
  expect(opened).toHaveBeenCalledWith(expect.objectContaining({ id_appointment: '5' }));
});

it.each([
  ['the doctor, named second', doctor, '17,4', true], ['another one', doctor, '17', false], ['the secretary', { ...doctor, id_secretary: '17' }, '17', true],
  ['her doctor, beside him', { ...doctor, id_secretary: '17' }, '4', true],
])('the phone line rings for %s', async (_who, identity, receivers_call, joins) => {
  const { app, open } = await setUp(identity);
  const join = vi.spyOn(TestBed.inject(TelemedService), 'connectSocket').mockReturnValue();
  void open().start.loadAgendaConfig();
  await settled();
  app.requests('doctorInfos/')[0]!.flush([{ ...record, receivers_call }]);
  await settled();
  expect(join.mock.calls.length).toBe(joins ? 1 : 0);
});

it('asks for missing settings one after the other, and not again while it asks', async () => {
  const { app, auth, open } = await setUp();
  const { start } = open();
  const answer = async (reply: object) => {
    void start.getDetailsMedecin();
    await settled();
    app.requests('doctorInfos/')[0]!.flush(reply);
    await settled();
  };
  await answer([{ ...record, opening: [], has_telemed: 1, duration_telemed: null }]);
  expect(app.panels).toEqual([{ config: 'hours', secretary: false }, { configRoute: 5 }]);
  // What can't be read takes nothing away.
  await answer({ response: 'none' });
  expect([start.missing(), auth.medecinData()?.id_doctor]).toEqual([false, '4']);
});
