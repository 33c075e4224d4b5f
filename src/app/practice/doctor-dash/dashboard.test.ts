import { TestBed } from '@angular/core/testing';
import { convertToParamMap } from '@angular/router';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import { Session } from '../../core/session.service';
import { StoreService } from '../../core/store.service';
import { DeviceStore } from '../../device/store';
import { SocketGlobalService } from '../../live/socket-global.service';
import { AgendaOperations } from './agenda-operations';
import { Dashboard, PaneIndex } from './dashboard';
import { DashboardRoads } from './dashboard-roads';

function setUp() {
  const app = new TestApp([], [AgendaOperations, Dashboard, DashboardRoads]);
  const [dashboard, roads, bus] = [TestBed.inject(Dashboard), TestBed.inject(DashboardRoads), TestBed.inject(StoreService)];
  return { app, dashboard, bus, follow: (query: Record<string, string>) => roads.follow(convertToParamMap(query)) };
}

it.each<[string, string | undefined, PaneIndex, string?]>([
  ['doctor-room', undefined, 7],
  ['/inbox', '{"id":"1"}', 1],
  ['/questions', undefined, 2],
  ['/statistique', undefined, 3],
  ['/parametre', undefined, 4],
  ['/parametre', '{"rooting":"avis"}', 4, 'avis'],
  ['/parametre', '{"rooting":5}', 4],
  ['/parametre', '5', 6],
  ['/new-login', undefined, 0],
  ['/notifications', undefined, 0],
  ['/user-agenda', undefined, 0],
])('the address path %s with the data %s leads to pane %s', (path, data, pane, rooting) => {
  const { bus, dashboard, follow } = setUp();
  dashboard.select(6);
  follow(data === undefined ? { path } : { path, data });
  expect([dashboard.index(), dashboard.visit().rootNotification, TestBed.inject(SocketGlobalService).Current_Page_index()]).toEqual([pane, rooting, pane]);
  expect(bus.DashDoctorReciver.value).toBeNull();
});

it('hands the agenda what a push says of it, if that can be read', () => {
  const { bus, follow } = setUp();
  const heard: unknown[] = [];
  bus.DashDoctorReciver.subscribe((command) => command && heard.push(command));
  for (const data of ['{"id":"5"}', 'null', '{']) follow({ path: '/agenda', mode: 'background', data });
  expect(heard).toEqual([{ action: 'NotificatiosListner', from: '/agenda', params: { path: '/agenda', mode: 'background', data: '{"id":"5"}' } }]);
});

it('opens what a push names in the settings once, and again for another push', () => {
  const { dashboard, follow } = setUp();
  const push = () => follow({ path: '/parametre', data: '{"rooting":"share"}' });
  push();
  const first = dashboard.visit();
  push();
  expect(dashboard.visit()).not.toBe(first);
  dashboard.select(0);
  dashboard.select(4);
  expect(dashboard.visit().rootNotification).toBeUndefined();
});

it('comes back to the agenda from the bars, in the doctor’s own view or in that of the months', async () => {
  const { bus, dashboard } = setUp();
  dashboard.setTabsBar('tab1', 7);
  await dashboard.setMode();
  expect([dashboard.index(), dashboard.tab(), bus.AgendaModeReciver.value]).toEqual([0, 'tab5', { selectedMode: 'Mois', from: 'doctor-dash' }]);
  await TestBed.inject(DeviceStore).set('AgendaSelectedMode', 'Jour');
  await dashboard.setMode();
  expect(bus.AgendaModeReciver.value).toMatchObject({ selectedMode: 'Jour' });
  // The mark of "today" stays only where the agenda was on show already.
  dashboard.gotodayFromTab();
  expect(dashboard.tab()).toBe('tab4');
  dashboard.select(5);
  dashboard.gotodayFromTab();
  expect([dashboard.tab(), dashboard.index()]).toEqual(['tab5', 0]);
});

it('closes the menu of the action button with the button itself', () => {
  const { dashboard, follow } = setUp();
  dashboard.openFabButton();
  expect(dashboard.fabShown()).toBe(false);
  TestBed.inject(Session).medecinData.set({ id_doctor: '4' });
  const leave = [() => follow({ path: '/inbox' }), () => dashboard.loadEventData({ listMode: true })];
  for (const away of leave) {
    dashboard.select(0);
    dashboard.openFabButton();
    expect(dashboard.fabButtonOpened()).toBe(true);
    away();
    expect(dashboard.fabButtonOpened()).toBe(false);
  }
});

it('leaves no pane to whoever signs in next', async () => {
  const { app, dashboard } = setUp();
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  await auth.checkToken(true);
  dashboard.select(4);
  await auth.logout();
  await settled();
  expect(TestBed.inject(SocketGlobalService).Current_Page_index()).toBe(0);
});
