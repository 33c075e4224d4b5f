/*
 * Runs the phone line against a simulated server: sockets that the tests make speak, requests they
 * answer by hand, and panels whose inputs are collected instead of shown. The first group follows
 * a call from the socket message, through the question to doctorInfos, to the panel and its end.
 * The others cover the journal, the calls to the practice and the companion app. A request can be
 * answered only once it has been sent, hence the waits between a step and the look at its effect.
 */
import { TestBed } from '@angular/core/testing';
import dayjs from 'dayjs';
import { NEVER, type Observable, Subject } from 'rxjs';
import { show } from '../../testing/screen';
import { doctor, formOf, liveAt, patient, settled, TestApp } from '../../testing/test-app';
import { DoctorAccount } from '../core/doctor-account.service';
import { PatientAccount } from '../core/patient-account.service';
import { PopUp, PopUps } from '../core/pop-ups.service';
import { AudioRoute } from '../device/audio-route';
import { Companion, CompanionMessage } from '../device/companion';
import { Conference } from '../device/conference';
import { Dialer } from '../device/dialer';
import { type Notice, Notices } from '../device/notices';
import { Sounds } from '../device/sounds';
import { DeviceStore } from '../device/store';
import { type CallAnswer, PhoneCalls } from '../live/phone-calls.service';
import { SocketGlobalService } from '../live/socket-global.service';
import { TelemedService } from '../live/telemed.service';
import type { SessionIdentity } from '../records/session';
import type { PhoneCallRequest } from '../records/socket';
import { CallSettingsComponent } from './call-settings/call-settings.component';
import { CompanionLink } from './companion-link.service';
import { callDays } from './repondeur/answering-calls';
import { RepondeurComponent } from './repondeur/repondeur.component';
import { RepondeurSettingComponent } from './repondeur-setting/repondeur-setting.component';
import { PlaceCall } from './unopened/place-call.service';
import { UserCallDoctorComponent } from './user-call-doctor/user-call-doctor.component';
import { byDay, dayName, ofTab, outcomeOf, PhoneCallRecord } from './vantu-phone/journal';
import { VantuPhoneComponent } from './vantu-phone/vantu-phone.component';

/**
 * An empty id stands for a call that the server didn't number.
 */
const call = (id: string): PhoneCallRequest => ({ id, from: { id_patient: '31', name: 'Amira', phone: '' } });
/**
 * She signs in with the doctor's identity plus id_secretary, so '9' in a list of receivers means
 * her and '4' means him.
 */
const secretary: SessionIdentity = { ...doctor, id_secretary: '9' };

/** Nobody closes a panel. */
function stayOpen(app: TestApp): void {
  // Never settles, so a panel opened in a test counts as open to its end. It is given both on the
  // returned promise and in the value it resolves to, so callers can use either.
  const closed = new Promise<undefined>(() => undefined);
  vi.spyOn(TestBed.inject(PopUps), 'modal').mockImplementation((_load, inputs = {}) => {
    app.panels.push(inputs);
    return Object.assign(Promise.resolve({ closed, close: () => Promise.resolve() }), { closed });
  });
}

describe('the phone line', () => {
  // The last column is whether the phone rings for this user, given who was chosen. A secretary's
  // rings too when her doctor is chosen, but his doesn't when only she is. With nobody chosen,
  // null or empty, his does.
  it.each<[string, SessionIdentity, string | null, boolean]>([
    ['her, who was chosen', secretary, '9', true],
    ['her, beside her doctor', secretary, '4', true],
    ['him, who was not chosen', doctor, '9', false],
    ['him', doctor, '4,9', true],
    ['him, when nobody was chosen', doctor, null, true],
    ['him, when the list of the chosen is empty', doctor, '', true],
  ])('rings for %s', async (_who, identity, receivers_call, rings) => {
    const app = new TestApp();
    await app.signIn(identity);
    TestBed.inject(PhoneCalls).follow({ has_call: 1, receivers_call });
    await settled();
    expect(app.sockets.length > 0).toBe(rings);
  });

  it('rings no more while the doctor has turned his calls off, nor during a consultation, and rings when nobody knows', async () => {
    const app = new TestApp();
    await app.signIn(secretary);
    TestBed.inject(PhoneCalls).follow({ has_call: 1, receivers_call: '9' });
    await settled();
    // Each pair is the server's answer about the doctor and the number of panels opened so far. An
    // empty answer leaves the matter unknown and rings; the 0 in the third round adds no panel, so
    // the count stays at 2.
    const answers: [object[], number][] = [
      [[], 1],
      [[{ id_doctor: '4', has_call: 1, receivers_call: '9' }], 2],
      [[{ id_doctor: '4', has_call: 0 }], 2],
      [[{ id_doctor: '4', has_call: 1, receivers_call: '4' }], 3],
    ];
    for (const [index, [record, rung]] of answers.entries()) {
      app.sockets[0]!.hear('call-doctor', call(String(index)));
      await settled();
      app.requests('doctorInfos/').at(-1)!.flush(record);
      await settled();
      expect(app.panels).toHaveLength(rung);
    }
    expect(app.sockets[0]!.take()).not.toContain('disconnect_from_call');
    const practice = TestBed.inject(SocketGlobalService);
    // The two ways of being busy are tried apart: first the calling signal with no room open, then
    // an open room without that signal. Either one stops the call before the doctor's record is
    // asked for.
    for (const inRoom of [false, true]) {
      practice.calling.set(!inRoom);
      vi.spyOn(TestBed.inject(Conference), 'isOpen').mockReturnValue(inRoom);
      app.sockets[0]!.hear('call-doctor', call('3'));
      expect(app.requests('doctorInfos/')).toEqual([]);
    }
  });

  it('rings once for a call of which the server tells twice, and for each one that has no number', async () => {
    const app = new TestApp();
    stayOpen(app);
    await app.signIn(doctor);
    TestBed.inject(PhoneCalls).follow({ has_call: 1, receivers_call: '4' });
    await settled();
    // Five messages make four panels: the second 5 is the same call, but two without a number
    // can't be told apart, and both ring.
    for (const id of ['5', '5', '6', '', '']) app.sockets[0]!.hear('call-doctor', call(id));
    for (const asked of app.requests('doctorInfos/')) asked.flush([]);
    await settled();
    expect((app.panels as { data: PhoneCallRequest }[]).map(({ data }) => data.id)).toEqual(['5', '6', '', '']);
    app.sockets[0]!.hear('call_missed');
  });

  it('falls silent when it learns late that the calls are off, and hears the end of a call that was answered before', async () => {
    const app = new TestApp();
    stayOpen(app);
    await app.signIn(doctor);
    TestBed.inject(PhoneCalls).follow({ has_call: 1, receivers_call: '4' });
    await settled();
    const [server] = app.sockets;
    // In the first round the phone just rings. In the second, a room is already open when the
    // answer comes.
    for (const talks of [false, true]) {
      vi.useFakeTimers();
      server!.hear('call-doctor', call('5'));
      // The question about the doctor's record is still open, yet after two seconds the panel is
      // there: a slow server delays the ringing but doesn't prevent it.
      await vi.advanceTimersByTimeAsync(2000);
      vi.useRealTimers();
      const heard: CallAnswer[] = [];
      (app.panels.pop() as { answer: Observable<CallAnswer> }).answer.subscribe((answer) => heard.push(answer));
      expect(heard).toEqual([]);
      // Set after the ringing began, because a call that arrives while a room is open wouldn't
      // ring.
      vi.spyOn(TestBed.inject(Conference), 'isOpen').mockReturnValue(talks);
      // Empties what was sent until now, so that the comparison below sees just the reaction to
      // the late answer.
      server!.take();
      app.requests('doctorInfos/')[0]!.flush([{ id_doctor: '4', has_call: 0 }]);
      await settled();
      // The panel hears 'over' both times. The server is told to disconnect in the first round
      // alone; with a room open, nothing is sent.
      expect({ heard, said: server!.take() }).toEqual({ heard: ['over'], said: talks ? [] : ['disconnect_from_call'] });
      // The late answer turned the calls off; the next round needs them on again.
      TestBed.inject(PhoneCalls).follow({ has_call: 1, receivers_call: '4' });
    }
  });

  it('closes a call by its own signal alone, also when that came before the screen', async () => {
    const close = vi.fn(() => Promise.resolve());
    const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
    stayOpen(app);
    await app.signIn(doctor);
    const telemed = TestBed.inject(TelemedService);
    // Builds the screen from the inputs of the latest panel. It is kept apart from the showing of
    // the call, so that a signal can come between the two.
    const open = () => {
      const fixture = TestBed.createComponent(UserCallDoctorComponent);
      for (const [name, value] of Object.entries(app.panels.at(-1)!)) fixture.componentRef.setInput(name, value);
      return fixture.whenStable();
    };
    const show = async (id: string) => {
      void TestBed.inject(PhoneCalls).show({ data: call(id), telemed: TestBed.inject(TelemedService), user: doctor });
      await settled();
    };
    // Comes before call 5 is shown, and so doesn't count against it.
    telemed.cancelCall.next(call('5'));
    await show('5');
    await open();
    telemed.cancelCall.next(call('6'));
    telemed.acceptCall.next(call('6'));
    expect(close).not.toHaveBeenCalled();
    telemed.cancelCall.next(call('5'));
    expect(close).toHaveBeenCalledOnce();
    telemed.connectSocket('jointocall', doctor);
    await show('7');
    // Some servers name no call.
    app.sockets.at(-1)!.hear('call_missed');
    // The signal came when this screen didn't exist yet. The screen still learns of it on opening
    // and closes, which makes two in all.
    await open();
    expect(close).toHaveBeenCalledTimes(2);
  });

  it('rings until somebody acts, and after a gap, in which the caller may have given up, a minute longer', async () => {
    const app = new TestApp();
    stayOpen(app);
    await app.signIn(doctor);
    const telemed = TestBed.inject(TelemedService);
    telemed.connectSocket('jointocall', doctor);
    await settled();
    vi.useFakeTimers();
    // Gives the real clock back even when an expectation throws; otherwise the tests after this
    // one would run on a clock that stands still.
    onTestFinished(() => void vi.useRealTimers());
    void TestBed.inject(PhoneCalls).show({ data: call('5'), telemed, user: doctor });
    await vi.advanceTimersByTimeAsync(600_000);
    const heard: CallAnswer[] = [];
    (app.panels.at(-1) as { answer: Observable<CallAnswer> }).answer.subscribe((answer) => heard.push(answer));
    // From the break a minute runs: at 59 seconds nothing is heard, at 60 'over'.
    app.sockets[0]!.breakOff();
    await vi.advanceTimersByTimeAsync(59_000);
    expect(heard).toEqual([]);
    await vi.advanceTimersByTimeAsync(1000);
    expect(heard).toEqual(['over']);
  });

  it('is heard in another app, where a notice tells who calls, and shows him once the doctor is back', async () => {
    // The loop returns the function that stops the sound. It names silence inside an arrow
    // function, which reads it at the call, when both are assigned.
    const [loop, silence] = [vi.fn(() => silence), vi.fn()];
    // No notice is ever tapped, so the panel further down can come from the return to the app
    // alone.
    const notices = { taps: NEVER, show: vi.fn((_notice: Notice) => Promise.resolve(true)), remove: vi.fn(() => Promise.resolve()) };
    const app = new TestApp(
      [],
      [
        { provide: Notices, useValue: notices },
        { provide: Sounds, useValue: { loop } },
      ],
    );
    await app.signIn(doctor);
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    const ring = async (id: string) => {
      void TestBed.inject(PhoneCalls).show({ data: call(id), telemed: TestBed.inject(TelemedService), user: doctor });
      await vi.waitFor(() => expect(loop).toHaveBeenCalled(), { timeout: 10_000 });
      loop.mockClear();
    };
    await ring('5');
    TestBed.inject(TelemedService).cancelCall.next(call('5'));
    await settled();
    const [told] = notices.show.mock.lastCall!;
    // When the caller gives up, the sound is stopped once and the very notice that was shown is
    // taken away.
    expect([told.title, silence.mock.calls.length, notices.remove.mock.calls]).toEqual(['Amira', 1, [[told.id]]]);
    await ring('6');
    expect(app.panels).toEqual([]);
    // The order matters: restoring the value fires no event, and whoever hears the event must
    // already find the document visible.
    hidden.mockRestore();
    document.dispatchEvent(new Event('visibilitychange'));
    await settled();
    expect(app.panels).toEqual([expect.objectContaining({ data: call('6') })]);
  });

  it('leaves the ringing with the answer, and the phone as it was with the end', async () => {
    const set = vi.fn();
    const app = new TestApp(
      [],
      [
        { provide: PopUp, useValue: { close: () => Promise.resolve() } },
        { provide: AudioRoute, useValue: { set } },
        { provide: Sounds, useValue: { vibrate: () => undefined, loop: () => () => undefined } },
      ],
    );
    await app.signIn(doctor);
    // Keeps the room from opening and records the arguments; the third is the callback that is
    // used below to end the call.
    const hangUp = vi.spyOn(TestBed.inject(TelemedService), 'loadCall').mockReturnValue();
    const screen = await show(UserCallDoctorComponent, { data: call(''), user: doctor, answer: NEVER });
    await vi.waitFor(() => expect(set).toHaveBeenCalledWith('ringtone'), { timeout: 10_000 });
    await screen.tap('Répondre');
    expect(set.mock.calls).toEqual([['ringtone'], ['normal']]);
    hangUp.mock.lastCall![2](null, false);
    expect(set.mock.calls).toEqual([['ringtone'], ['normal'], ['normal']]);
  });

  // The journal gets the call before a panel opens: '1', a missed call, when the doctor is there,
  // and '-1', a request to call back, when he isn't. Once the entry has its id, the first opens a
  // panel and the second sends a push.
  it.each([
    [true, '1'],
    [false, '-1'],
  ])('is rung by a patient when the doctor is there (%s), or asked to call back', async (there, missed) => {
    const app = new TestApp();
    await app.signIn(patient);
    TestBed.inject(PatientAccount).medecinData.set({ id_patient: '7', name: 'Trabelsi', lname: 'Amira', phone: '20123456' });
    TestBed.inject(TelemedService).isOnline.set(there);
    void TestBed.inject(PlaceCall).makeCall({ id: '4', img: '', speciality: '', name: 'Salma' }, '12');
    await settled();
    const [insert] = app.requests('vantuphone/');
    expect(formOf(insert!)['missed']).toBe(missed);
    insert!.flush({ id: '55' });
    await settled();
    expect({ panels: app.panels.length, pushes: app.requests('sendnotif/').length }).toEqual(
      there ? { panels: 1, pushes: 0 } : { panels: 0, pushes: 1 },
    );
  });

  it('keeps its switch where the server holds it', async () => {
    const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
    await app.signIn(doctor);
    TestBed.inject(DoctorAccount).medecinData.set({ has_call: 1, receivers_call: '4', id_doctor: '4' });
    const fixture = TestBed.createComponent(CallSettingsComponent);
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    const main = () => page.querySelector<HTMLButtonElement>('[role=switch]')!;
    // The same tap twice. Refused, it leaves the switch and the stored value on; accepted, it
    // turns both off.
    for (const [reply, on] of [
      [{ error: 'x' }, 'true'],
      [{ response: 'success' }, 'false'],
    ] as const) {
      main().click();
      await settled();
      app.requests('doctorInfos/')[0]!.flush(reply);
      await settled();
      await fixture.whenStable();
      expect({ shown: main().getAttribute('aria-checked'), stored: await TestBed.inject(DeviceStore).get('receive_call') }).toEqual({
        shown: on,
        stored: on === 'true',
      });
    }
  });
});

describe('the journal', () => {
  const one = (date_start: string, time_start: string, missed: string): PhoneCallRecord => ({
    id_caller: '1',
    date_start,
    time_start,
    missed,
  });

  it('has the newest first, under their days, and apart those that were missed', () => {
    const calls = [one('2026-01-02', '09:00:00', '0'), one('2026-01-03', '08:00:00', '-1'), one('2026-01-02', '10:00:00', '1')];
    const shape = (tab: 'allCalls' | 'calls' | 'missed') =>
      byDay(ofTab(calls, tab)).map(({ date, data }) => [date, ...data.map(({ time_start }) => time_start.slice(0, 2))]);
    expect(shape('allCalls')).toEqual([
      ['2026-01-03', '08'],
      ['2026-01-02', '10', '09'],
    ]);
    // The tab 'calls' keeps kind '0' alone; 'missed' takes both '1' and '-1'.
    expect(shape('calls')).toEqual([['2026-01-02', '09']]);
    expect(shape('missed')).toEqual([
      ['2026-01-03', '08'],
      ['2026-01-02', '10'],
    ]);
  });

  it.each([
    ['2026-01-03', "Aujourd'hui"],
    ['2026-01-02', 'Hier'],
    ['2025-12-31', /31\/12$/],
  ])('calls %s %s', (date, name) => {
    // Ten past midnight shows that calendar days count, not hours: the evening before is already
    // 'Hier'.
    expect(dayName(date, dayjs('2026-01-03 00:10'))).toMatch(name);
  });

  it.each([
    ['0', 'Appel entrant, 4 min'],
    ['1', 'Appel manquant'],
    ['-1', 'Demande de rappel'],
  ])('says how a call of kind %s ended', (missed, text) => {
    expect(outcomeOf({ ...one('2026-01-02', '09:00:00', missed), duration: '4' })).toBe(text);
  });
});

describe('the journal on the next morning', () => {
  liveAt('2026-12-31T18:00:00+01:00');

  it('has the calls of the night, and those of the evening under yesterday', async () => {
    const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
    await app.signIn(doctor);
    const screen = await show(VantuPhoneComponent);
    const answer = async (...days: string[]) => {
      const calls = days.map((date_start, index) => ({ id_caller: index, date_start, time_start: '07:30:00', missed: '1' }));
      app.requests('vantuphone/').forEach((request) => request.flush(calls));
      await screen.rest();
      return screen.texts('.panel:first-child h2');
    };
    expect(await answer('2026-12-31')).toEqual(["Aujourd'hui"]);
    vi.setSystemTime(new Date('2027-01-01T08:00:00+01:00'));
    // Coming back to the app makes the page ask again, and the headings are worked out by the new
    // date: the call of the evening moves from "Aujourd'hui" to 'Hier'.
    document.dispatchEvent(new Event('visibilitychange'));
    expect(await answer('2026-12-31', '2027-01-01')).toEqual(["Aujourd'hui", 'Hier']);
  });
});

describe('calls to the practice', () => {
  const one = (id: string, date: string, caller = '20123456') => ({ id, date, caller, received: '1', recalled: '0' });

  it('stand under their real days, January above December, in whatever order the pages came', () => {
    // Call 1 is there twice, as when two pages overlap, and is listed once. The year has to take
    // part in the sorting, or 31 December would stand above 1 January.
    const days = callDays([
      one('1', '2025-12-31 10:00:00'),
      one('2', '2026-01-01 09:00:00'),
      one('3', '2025-12-31 11:00:00'),
      one('1', '2025-12-31 10:00:00'),
    ]);
    expect(days.map(({ day, calls }) => [day, ...calls.map(({ id }) => id)])).toEqual([
      ['2026-01-01', '2'],
      ['2025-12-31', '3', '1'],
    ]);
  });

  it('are none when the server only says so', async () => {
    const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
    await app.signIn(doctor);
    const screen = await show(RepondeurComponent);
    app.requests('repondeur/')[0]!.flush({ response: 'No Record Find!' });
    await screen.rest();
    expect(screen.element.textContent).toContain('Aucun appel détecté...');
  });

  it('are marked as called back only when there was a number to dial', async () => {
    const dial = vi.fn();
    const app = new TestApp(
      [],
      [
        { provide: PopUp, useValue: {} },
        { provide: Dialer, useValue: { call: dial } },
      ],
    );
    await app.signIn(doctor);
    const screen = await show(RepondeurComponent);
    app.requests('repondeur/')[0]!.flush([one('1', '2026-01-01 09:00:00', 'Privé'), one('2', '2026-01-01 10:00:00')]);
    await screen.rest();
    // 'Privé' holds no number: nothing is dialled, and nothing goes to the server.
    await screen.tap('Rappeler Privé');
    await screen.tap('Rappeler 20123456');
    expect(dial.mock.calls).toEqual([['20123456']]);
    expect(app.requests('repondeur/').map(formOf)).toEqual([expect.objectContaining({ action: 'recalled', id: '2' })]);
  });
});

it('tells the companion app once who is signed in, and takes a short id alone from it', async () => {
  const [messages, sendInfo] = [new Subject<CompanionMessage>(), vi.fn(() => Promise.resolve())];
  const app = new TestApp([], [{ provide: Companion, useValue: { messages, sendInfo, launch: () => Promise.resolve(true) } }]);
  await app.signIn(doctor);
  const link = TestBed.inject(CompanionLink);
  // Each turn tells the companion app anew but must not subscribe anew: with three subscriptions,
  // the one 'checkapp' below would be answered three times.
  for (let turn = 0; turn < 3; turn++) await link.activeCL();
  sendInfo.mockClear();
  // The two halves of a message are treated apart: the question is answered, while an id with
  // angle brackets fails the pattern and isn't stored.
  messages.next({ action: 'checkapp', id: '<b>' });
  expect(sendInfo).toHaveBeenCalledOnce();
  messages.next({ id: '3f2a-7' });
  await settled();
  expect({ id: link.id(), stored: await TestBed.inject(DeviceStore).get('vantucl') }).toEqual({ id: '3f2a-7', stored: '3f2a-7' });
});

// The store may hold the id as a number, and the cast below lets the 7 past the type. Either way
// it must match the '7' of the server's record.
it.each([['7'], [7]])('knows this phone among those of the practice by the stored %j', async (stored) => {
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: {} },
      { provide: Companion, useValue: { installed: () => Promise.resolve(true) } },
    ],
  );
  await app.signIn(doctor);
  await TestBed.inject(DeviceStore).set('vantucl', stored as string);
  const screen = await show(RepondeurSettingComponent);
  await screen.rest();
  app
    .requests('repondeur/')
    .at(-1)!
    .flush([{ id: '7', device: 'Accueil', actif: 1, createdAt: '2026-01-01' }]);
  await screen.rest();
  expect(screen.element.textContent).toContain('Accueil (Moi)');
});
