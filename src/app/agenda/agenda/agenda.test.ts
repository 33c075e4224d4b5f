/*
 * Drives the agenda's services against a pretended server and a set clock, and checks what they
 * show, load and open. A step that needs an answer is started without waiting for it, because its
 * promise can stay open until the server replies. The test then lets the work settle, takes the
 * open request from the app, flushes a reply, settles again and reads the signals. A request is
 * handed out once: asking for it again doesn't return it, and the tests that count loads rely on
 * that.
 */
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { show } from '../../../testing/screen';
import { broken, doctor, liveAt, settled, TestApp } from '../../../testing/test-app';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { atMinute } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { FirstScreen } from '../../core/first-screen.service';
import { Loading } from '../../core/loading.service';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { TelemedService } from '../../live/telemed.service';
import type { AgendaMode } from '../../records/agenda';
import type { SessionIdentity } from '../../records/session';
import { Agenda } from '../agenda.service';
import { AgendaHeaderComponent } from '../agenda-header/agenda-header.component';
import { AgendaDisplay } from './agenda-display';
import { AgendaStart } from './agenda-start';
import { AgendaTaps } from './agenda-taps';

// Today is a Tuesday, 15 December 2026, ten in the morning where the practice is: the expected
// hours below stand one hour ahead of these UTC times. Tests that follow one which moved the clock
// to the 16th count on the 15th again.
liveAt('2026-12-15T09:00:00Z');

/**
 * The same hours on all seven days, so no test depends on the weekday it falls on. They are kept
 * as a JSON string, as the record carries them.
 */
const week = JSON.stringify(Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [day, [{ start: '08:30', end: '18:00' }, null]])));
/**
 * With hours set, no video consultation and a phone line already on, this record gives the agenda
 * no reason to ask for settings. Tests override single fields to bring a question up.
 */
const record = { id_doctor: '4', opening: { winter: week }, duration: '30', has_telemed: 0, has_call: 1, receivers_call: null };

/** Somebody of a practice who is signed in, and his agenda. */
async function setUp(identity: SessionIdentity = doctor) {
  const app = new TestApp(
    [],
    [{ provide: MenuController, useValue: { close: () => Promise.resolve(true), enable: () => Promise.resolve() } }],
  );
  await app.signIn(identity);
  const auth = TestBed.inject(Session);
  return {
    app,
    auth,
    agenda: TestBed.inject(Agenda),
    display: TestBed.inject(AgendaDisplay),
    start: TestBed.inject(AgendaStart),
    taps: TestBed.inject(AgendaTaps),
  };
}

it('a new agenda stands in the doctor’s own view, unless he was led to something in it before it was there', async () => {
  const { display } = await setUp();
  for (const [kept, shown] of [
    ['Liste', 'Mois'],
    ['Semaines', 'Semaines'],
  ] as const) {
    // Stored before begin(), which takes the kept view from the device. A kept list gives way to
    // the month, while the weeks are a view to start in.
    await TestBed.inject(DeviceStore).set('AgendaSelectedMode', kept as AgendaMode);
    await display.begin();
    expect(display.AgendaSelectedMode()).toBe(shown);
    // The page calls end() when it is destroyed, so the next round stands for an agenda that is
    // opened anew.
    display.end();
  }
  // Asked for while no agenda has begun: begin() must keep the patient's list and not put the
  // stored weeks in its place.
  display.lookUp({ patient: { name: 'Ali', phone: '20' } });
  await display.begin();
  expect({ patient: display.patient()?.name, list: display.listMode() }).toEqual({ patient: 'Ali', list: true });
  // A message that names a day leads there from the list too.
  const day = new Date(2026, 11, 20);
  // Going to a day leaves the list for good, so the back() that follows must not bring the list up
  // again.
  display.showDay(day);
  display.back();
  expect({ list: display.listMode(), mode: display.mode(), day: display.currentDate() }).toEqual({ list: false, mode: 'day', day });
});

// Columns: what is created, the time now in UTC, the day on show (1 is the 15th, 2 the 16th), the
// expected hour, and whether the practice has no times. At 09:10 UTC it is 10:10 there, so the
// next free half hour is 10.5. An hour of 0 is midnight, which create() passes on when firstFree()
// finds nothing.
it.each([
  ['Consultation', '2026-12-15T06:00:00Z', 1, 8.5],
  ['Consultation', '2026-12-15T09:10:00Z', 1, 10.5],
  // No time is left: the editor asks for one.
  ['Consultation', '2026-12-15T20:13:00Z', 1, 0],
  // Somebody comes at half past eight, and somebody has cancelled at nine.
  ['Consultation', '2026-12-15T20:13:00Z', 2, 9],
  // A practice that receives by queue has days alone.
  ['Consultation', '2026-12-15T20:13:00Z', 1, 0, '1'],
  ['Téleconsultation', '2026-12-15T20:13:00Z', 2, 0, '1'],
] as const)('+ %s at %s, with day %i on show, begins at %s', async (type, now, shown, hour, no_app_time?: string) => {
  vi.setSystemTime(new Date(now));
  const { app, display, taps } = await setUp();
  // Set directly instead of through a request: the hours, the slot length and the queue setting
  // that create() works with come from this record.
  TestBed.inject(DoctorAccount).medecinData.set({ ...record, no_app_time });
  void TestBed.inject(AgendaWorkerService).getAllEventInit();
  await settled();
  // Both appointments lie on the 16th, so they matter only where day 2 is on show. The visit takes
  // 08:30; the cancelled one doesn't keep its time, which leaves 09:00 as the first free one.
  const visit = { id_appointment: 5, date_time: '2026-12-16 08:30', status: 'Confirmé', telemed: 0 };
  const cancelled = { ...visit, id_appointment: 6, date_time: '2026-12-16 09:00', status: 'Annulé' };
  app.requests('appointments/')[0]!.flush({ appointment: [visit, cancelled] });
  await settled();
  const day = new Date(2026, 11, 14 + shown);
  display.showDay(day);
  await taps.create(type);
  // Exactly one panel may open. The hour is turned into minutes, so 8.5 becomes 510, which is
  // 08:30.
  expect(app.panels).toEqual([expect.objectContaining({ data: expect.objectContaining({ selectedTime: atMinute(day, hour * 60) }) })]);
});

it('a request that was accepted shows so at once, and nobody waits for the whole agenda', async () => {
  const { app, taps } = await setUp();
  // The success message would otherwise hold up the confirmation until somebody closes it.
  Object.assign(TestBed.inject(PopUps), { success: () => Promise.resolve() });
  const worker = TestBed.inject(AgendaWorkerService);
  const request = {
    id_appointment: 5,
    date_time: '2026-12-20 10:00',
    status: 'En cours',
    telemed: 0,
    paid: 0,
    patient: { name: 'Ali', phone: '20' },
  };
  // Settles before the reply so that the request has gone out, and after it so that the services
  // have taken it in. The reply still says "En cours" each time.
  const answer = async () => {
    await settled();
    app.requests('appointments/')[0]!.flush({ appointment: [request] });
    await settled();
  };
  void worker.getAllEventInit();
  await answer();
  const [event] = worker.EventsDataEnCours();
  // Not awaited, as it goes on only when the two requests below are answered.
  void taps.Confirmer(event!);
  // What it is now, and the confirmation.
  for (let step = 0; step < 2; step++) await answer();
  // The reload that follows the confirmation is still unanswered, hence reading is true. The
  // request has left the waiting ones all the same, and no loading screen covers the agenda.
  expect({ waiting: worker.EventsDataEnCours(), reading: worker.loading(), covered: TestBed.inject(Loading).shown() }).toEqual({
    waiting: [],
    reading: true,
    covered: false,
  });
});

it('where the last request was answered, its bar stays until another view comes', async () => {
  const { app, display } = await setUp();
  const bar = await show(AgendaHeaderComponent);
  const request = { id_appointment: 5, date_time: '2026-12-20 10:00', status: 'En cours', telemed: 0, paid: 0, patient: null };
  const shown: string[][] = [];
  // First a load with one request, then one with none. The number in the expected text is the
  // count, which stands right behind the label.
  for (const appointment of [[request], []]) {
    void TestBed.inject(AgendaWorkerService).getAllEventInit();
    await settled();
    app.requests('appointments/')[0]!.flush({ appointment });
    await bar.rest();
    shown.push(bar.texts('.pending'));
  }
  // Any move to another view takes the bar away; an empty list of texts means that it is gone.
  display.showDay(new Date());
  await bar.rest();
  expect([...shown, bar.texts('.pending')]).toEqual([['RDV en attente1'], ['Aucun RDV en attente'], []]);
});

it('the back key leads from a list that was opened for one look to what lay under it', async () => {
  const { display } = await setUp();
  display.setMode('Semaines');
  // Nothing lies above the weeks yet, so this press must change nothing.
  display.back();
  display.lookUp({ defaultmode: 'Supprimé' });
  // The second look replaces the first: a single press leads past both to the weeks.
  display.lookUp({ patient: { name: 'Ali', phone: '20' } });
  display.back();
  expect(display.AgendaSelectedMode()).toBe('Semaines');
  // The list that he has chosen as his view stays.
  display.setMode('Planning');
  display.lookUp({ defaultmode: 'Supprimé' });
  // The first press ends the look at the deleted ones, the second finds the chosen list and must
  // leave it there with its usual filter.
  for (let press = 0; press < 2; press++) display.back();
  expect({ list: display.listMode(), shows: display.planning().defaultmode }).toEqual({ list: true, shows: 'Tous' });
});

it('a view that is on show already comes back to today; the deleted appointments show only when asked for', async () => {
  const { display } = await setUp();
  display.setMode('Jour');
  display.currentDate.set(new Date(2027, 0, 5));
  // Months count from 1 here, unlike in Date: 2 is February. The year stays and the day becomes
  // the first.
  display.SetMonth(2);
  expect(display.currentDate()).toEqual(new Date(2027, 1, 1));
  display.currentDate.set(new Date(2028, 1, 29));
  // One year back from 29 February 2028. As 2027 has no such day, the last of February is taken; a
  // plain change of the year would roll over to 1 March.
  display.swipeleft('sub');
  expect(display.currentDate()).toEqual(new Date(2027, 1, 28));
  display.setMode('Jour');
  expect(display.currentDate().toDateString()).toBe(new Date(2026, 11, 15).toDateString());
  display.lookUp({ defaultmode: 'Supprimé' });
  // Leaving for the month drops the filter, so the planning list opens with all appointments
  // again. The calendar's mode stays "month" beneath the list.
  display.setMode('Mois');
  display.setMode('Planning');
  expect({ mode: display.mode(), shows: display.planning().defaultmode }).toEqual({ mode: 'month', shows: 'Tous' });
});

it.each([false, true])(
  'who comes back the next morning finds today, and reads what has changed (a push came at night: %s)',
  async (pushed) => {
    const { app, agenda, display, start } = await setUp();
    void start.getDetailsMedecin();
    await settled();
    app.requests('appointments/')[0]!.flush({ appointment: [] });
    await settled();
    const loads = () => ['appointments/', 'doctorInfos/'].map((endpoint) => app.requests(endpoint).length);
    // Takes away the requests made so far, among them the doctor's record that was left
    // unanswered, so that the next count starts at zero.
    loads();
    display.comeBack();
    expect(loads()).toEqual([0, 0]);
    if (pushed) {
      // A push in the night has the appointments read once. That must not keep the morning from
      // moving to the new day and reading again.
      vi.setSystemTime(new Date('2026-12-16T03:00:00Z'));
      agenda.refresh();
      await settled();
      app.requests('appointments/')[0]!.flush({ appointment: [] });
      await settled();
    }
    vi.setSystemTime(new Date('2026-12-16T07:00:00Z'));
    document.dispatchEvent(new Event('visibilitychange'));
    // One return can be told several times, by visibility and by focus. Together they may cause
    // just one load of each kind.
    for (let event = 0; event < 2; event++) display.comeBack();
    await settled();
    expect({ day: display.currentDate().getDate(), loads: loads() }).toEqual({ day: 16, loads: [1, 1] });
  },
);

// A time of 00:00 counts as none and is left out of the text. 31 February is no date, so the
// message reads as if it had none and today stays on show.
it.each([
  [{ id: '5' }, 'Nouveau rendez-vous', [2026, 11, 15]],
  [{ id: '5', date: '20-12-2026 10:00' }, 'Nouveau rendez-vous pour le 20-12-2026 10:00', [2026, 11, 20]],
  [{ id: '5', date: '20-12-2026 00:00' }, 'Nouveau rendez-vous pour le 20-12-2026', [2026, 11, 20]],
  [{ id: '5', date: '31-02-2026 10:00' }, 'Nouveau rendez-vous', [2026, 11, 15]],
] as const)('a tapped message that says %j', async (news, details, [year, month, day]) => {
  const { agenda, display } = await setUp();
  // Starts in the inbox, so that pane 0 at the end proves that the tapped message itself led to
  // the agenda.
  TestBed.inject(Dashboard).select(panes.inbox);
  await agenda.announce(news, true);
  expect({
    details: agenda.NotifConfig()?.details,
    day: display.currentDate().toDateString(),
    pane: TestBed.inject(Dashboard).index(),
  }).toEqual({ details, day: new Date(year, month, day).toDateString(), pane: 0 });
});

// What removes the notice is the change from waiting to answered between two loads, not the state
// alone: an appointment that was confirmed from the first load on keeps its notice.
it.each([
  ['a request', ['En cours', 'En cours'], true],
  ['its answer', ['En cours', 'Confirmé'], false],
  ['one that was confirmed before it was read', ['Confirmé', 'Confirmé'], true],
])('the notice of a new appointment after %s', async (_what, states, shown) => {
  const { app, agenda } = await setUp();
  void agenda.announce({ id: '5' }, false);
  const patient = { name: 'Ali', phone: null };
  for (const status of states) {
    // Checked before each load, so the notice may go with the second one at the earliest.
    expect(!!agenda.NotifConfig()).toBe(true);
    agenda.refresh();
    await settled();
    app
      .requests('appointments/')
      .at(-1)!
      .flush({ appointment: [{ id_appointment: 5, date_time: '2026-12-20 10:00', status, telemed: 0, paid: 0, patient }] });
    await settled();
  }
  expect(!!agenda.NotifConfig()).toBe(shown);
});

it('a message that opens its appointment waits for it, and leads nobody there who has no agenda', async () => {
  const { app, agenda, auth, taps } = await setUp();
  // Replaced so that no editor opens and the calls can be counted.
  const opened = vi.spyOn(taps, 'presentModal').mockResolvedValue();
  void agenda.announce({ id: 5, open: true }, true);
  await settled();
  app.requests('appointments/')[0]!.flush({
    appointment: [
      {
        id_appointment: 5,
        date_time: '2026-12-20 10:00',
        status: 'En cours',
        telemed: 0,
        paid: 0,
        patient: { name: 'Ali', phone: null },
      },
    ],
  });
  await settled();
  // The id comes as a number in the message and the reply, but the agenda's event carries it as
  // text.
  expect(opened).toHaveBeenCalledWith(expect.objectContaining({ id_appointment: '5' }));
  await auth.logout();
  // Signed out, the same appointment must open nothing more: the count stays at 1 and no notice is
  // left.
  await agenda.openAppointment('5');
  expect({ opened: opened.mock.calls.length, notice: agenda.NotifConfig() }).toEqual({ opened: 1, notice: null });
});

it('a notification of long ago opens its appointment, which no load holds any more, and that of a deleted one opens nothing', async () => {
  const { app, agenda, taps } = await setUp();
  const opened = vi.spyOn(taps, 'presentModal').mockResolvedValue();
  for (const status of ['Effectué', 'Supprimé']) {
    void agenda.openAppointment('5');
    await settled();
    // The usual load doesn't hold it, and only then is a second request made, which brings the old
    // appointment.
    app.requests('appointments/')[0]!.flush({ appointment: [] });
    await settled();
    app.requests('appointments/')[0]!.flush({
      appointment: [
        { id_appointment: '5', date_time: '2026-09-20 10:00', status, telemed: 0, paid: 0, patient: { name: 'Ali', phone: null } },
      ],
    });
    await settled();
  }
  // Two rounds but one call: the deleted appointment of the second round was found and still not
  // opened.
  expect(opened.mock.calls).toEqual([[expect.objectContaining({ id_appointment: '5', type: 'Effectué' })]]);
});

// receivers_call is a comma-separated list of ids, so "17,4" names two people. A secretary's phone
// rings for her own id and also for her doctor's, 4.
it.each([
  ['the doctor, named second', doctor, '17,4', true],
  ['another one', doctor, '17', false],
  ['the secretary', { ...doctor, id_secretary: '17' }, '17', true],
  ['her doctor, beside him', { ...doctor, id_secretary: '17' }, '4', true],
])('the phone line rings for %s, also where the agenda’s own request has failed', async (_who, identity, receivers_call, joins) => {
  const { app, start } = await setUp(identity);
  const join = vi.spyOn(TestBed.inject(TelemedService), 'connectSocket').mockReturnValue();
  void start.loadAgendaConfig();
  await settled();
  app.requests('doctorInfos/')[0]!.flush('', broken);
  await settled();
  // The record now comes through another caller. AgendaStart watches the record itself rather than
  // its own request, so the line must still be joined, and only once.
  void TestBed.inject(DoctorAccount).load();
  app.requests('doctorInfos/')[0]!.flush([{ ...record, receivers_call }]);
  await settled();
  expect(join.mock.calls.length).toBe(joins ? 1 : 0);
});

it('asks for missing settings one after the other, and not again while it asks', async () => {
  const { app, start } = await setUp();
  const answer = async (reply: object) => {
    void start.getDetailsMedecin();
    await settled();
    app.requests('doctorInfos/')[0]!.flush(reply);
    await settled();
  };
  // Without hours and without a length for video consultations, two of the three questions apply;
  // has_call is 1, so the phone line isn't asked about. The second panel comes only after the
  // first has closed without leading the doctor to his settings.
  await answer([{ ...record, opening: [], has_telemed: 1, duration_telemed: null }]);
  expect(app.panels).toEqual([{ config: 'hours', secretary: false }, { configRoute: 5 }]);
  // What can't be read takes nothing away.
  await answer({ response: 'none' });
  // An unreadable reply leaves the earlier record in place, and with a record known the agenda
  // doesn't count as missing.
  expect({ missing: start.missing(), doctor: TestBed.inject(DoctorAccount).medecinData()?.id_doctor }).toEqual({
    missing: false,
    doctor: '4',
  });
});

it('the record that a secretary’s start has waited for isn’t read again by the agenda that opens with it, but by the next one', async () => {
  const { app, start } = await setUp({ ...doctor, id_secretary: '17' });
  void TestBed.inject(FirstScreen).getDetailsMedecinSec();
  await settled();
  app.requests('doctorInfos/')[0]!.flush([record]);
  await settled();
  // The value is the number of requests expected: none for the first agenda, which takes the known
  // record, and one for the second, which loads it anew.
  for (const requests of [0, 1]) {
    void start.loadAgendaConfig();
    await settled();
    expect(app.requests('doctorInfos/').length).toBe(requests);
  }
});
