/*
 * Drives the doctor's side of a call from outside. Server events go in through the socket and room
 * events through tellRoom; the results are read from the messages sent, the rooms opened, the
 * panels shown and calls.current(). A call goes from 'ringing' to 'joining' on user_will_join_call
 * and to 'room' on user_accept_call, provided that they concern this call. After a talk a panel
 * asks whether the consultation is over. The setup signs a doctor in and empties the list of sent
 * messages, so that tests can compare whole lists.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import type { FakeSocket } from '../../testing/fake-socket';
import { broken, doctor, openedPanel, settled, TestApp } from '../../testing/test-app';
import { Dashboard, panes } from '../core/dashboard.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import { Conference } from '../device/conference';
import { Notices } from '../device/notices';
import { DeviceStore } from '../device/store';
import { SocketGlobalService } from '../live/socket-global.service';
import type { TeleconsultRecord } from '../records/teleconsult';
import type { VideoRoomOptions } from '../records/video-room-options';
import { DoctorCalls } from './doctor-calls.service';

/**
 * The ids follow a pattern: record '1' has the room 'room1', so an expected 'room2' tells whose
 * room was opened. In socket events the same patient is 'pt1', and the doctor is 'dr4'.
 */
const record = (id: string, name: string) =>
  ({ id, id_login_patient: `login${id}`, jitsi: `room${id}`, patient: { id_patient: id, name, phone: null } }) as TeleconsultRecord;
const [amal, karim] = [record('1', 'Amal'), record('2', 'Karim')];

describe('DoctorCalls', () => {
  let app: TestApp;
  let calls: DoctorCalls;
  let server: FakeSocket;
  /** The rooms that were opened, the last one as it was asked for, and its events. */
  let rooms: string[];
  let room: VideoRoomOptions;
  let tellRoom: (eventName: string) => void;
  // SenderSocket names the connection that rang. The default is evaluated at each call and so
  // follows whichever socket server holds then; 'another' means that a colleague's ring was
  // answered.
  const accept = (data: TeleconsultRecord, SenderSocket = server.id) =>
    server.hear('user_accept_call', { data, SenderSocket, ReciverSocket: 's2' });
  const participant = (there: boolean) => tellRoom(there ? 'onParticipantJoined' : 'onParticipantLeft');
  const stage = () => [calls.current()?.rdv.id, calls.current()?.stage];
  /** The panel that asks whether the consultation is over. */
  const asked = () => app.panels.splice(0)[0];
  /** The app was closed, and is opened again. */
  const restart = async () => {
    // The new instance shares the injector with the first, so it finds the same session and
    // whatever was left in the DeviceStore. The first one is not destroyed, merely no longer
    // asked.
    calls = TestBed.runInInjectionContext(() => new DoctorCalls());
    await settled();
  };

  beforeEach(async () => {
    rooms = [];
    const conference = {
      // Each join replaces room and tellRoom, so later events reach the room opened last. Events
      // travel as JSON text, as the callback expects.
      join: (options: VideoRoomOptions, onEvent: (json: string) => void) => {
        room = options;
        rooms.push(room.roomName);
        tellRoom = (eventName) => onEvent(JSON.stringify({ eventName }));
      },
      // Closing the room reports that it was left, just as a hang-up inside it does. tellRoom is
      // set by join, so a room must have been opened before.
      destroy: () => Promise.resolve(tellRoom('onConferenceLeft')),
      makeWhole: vi.fn(),
    };
    app = new TestApp(
      [],
      [
        { provide: Conference, useValue: conference },
        { provide: Notices, useValue: { taps: EMPTY } },
      ],
    );
    // The loader is ignored and no component is loaded: only the inputs are kept, for asked() to
    // read and clear.
    vi.spyOn(TestBed.inject(PopUps), 'popover').mockImplementation((_load, inputs = {}) => {
      app.panels.push(inputs);
      return openedPanel(true as never);
    });
    calls = TestBed.inject(DoctorCalls);
    await app.signIn(doctor);
    await settled();
    server = app.sockets[0]!;
    // Drops what logging in has sent, which would otherwise head the lists that the tests compare.
    server.take();
  });
  // Runs after a failed test too, so faked timers can't leak into the next one.
  afterEach(() => vi.useRealTimers());

  it('ends with the session: nobody finds the room at the next log-in', async () => {
    calls.call(amal);
    accept(amal);
    tellRoom('onConferenceJoined');
    server.take();
    const left = vi.spyOn(TestBed.inject(Conference), 'destroy');
    await TestBed.inject(Session).logout();
    await settled();
    expect({ left: left.mock.calls.length, call: calls.current(), asked: asked() }).toEqual({ left: 1, call: null, asked: undefined });
    // For the patient the room closes too.
    expect(server.take()).toContain('end_call_jitsi');
  });

  it('asks whether the consultation is over once the log-in over the page has closed', async () => {
    calls.call(amal);
    accept(amal);
    tellRoom('onConferenceJoined');
    let close: (value?: unknown) => void = () => undefined;
    // While this promise is pending, the log-in counts as open. A promise runs its executor at
    // once, so close is the resolver before the next line.
    TestBed.inject(Session).signingIn = new Promise((resolve) => (close = resolve));
    app.panels.length = 0;
    tellRoom('onConferenceLeft');
    await settled();
    expect(asked()).toBeUndefined();
    close();
    await settled();
    expect(asked()).toBeDefined();
  });

  it('ends the ringing with the session: nobody answers into an empty room', async () => {
    calls.call(amal);
    server.take();
    await TestBed.inject(Session).logout();
    // A call that still rings ends with end_call; once there is a room, it is end_call_jitsi.
    expect(server.take()).toEqual(['end_call']);
  });

  it('rings once however often somebody taps, leads to the call each time, and keeps the key of the session', () => {
    calls.call(amal);
    calls.call(amal);
    // Two taps give one make_call but two navigations: the second tap must still bring the doctor
    // to the call page.
    expect(server.sent).toEqual([
      ['make_call', { from: expect.objectContaining({ id_doctor: '4' }), to: amal.patient, ioSocket: server.id }],
    ]);
    expect(JSON.stringify([server.sent, app.opened])).not.toContain(doctor.id_token);
    expect(app.opened).toEqual(Array(2).fill({ path: '/doctor-call', query: {} }));
  });

  it('rings from offline too, and again after a gap, until there is an answer', async () => {
    TestBed.inject(SocketGlobalService).disconnectSocket();
    calls.call(amal);
    await settled();
    // Calling without a connection opens a new socket, so the one from the setup would hear
    // nothing more.
    server = app.sockets.at(-1)!;
    server.hear('user-changed', { event: 'patient joined', user: amal });
    expect(server.take()).toEqual(['join_doctor', 'make_call']);
    // Breaks the connection, restores it and has the patient reported present again. A make_call
    // in the result means that the call is still wanted: so while ringing and while joining, but
    // no longer after cancel_call.
    const gap = () => {
      server.breakOff();
      server.connect();
      server.hear('user-changed', { event: 'patient joined', user: amal });
      return server.take();
    };
    expect(gap()).toEqual(['join_doctor', 'make_call']);
    // He has answered, and may have been in the room before the connection was back.
    server.hear('user_will_join_call', { data: amal, SenderSocket: server.id });
    server.take();
    expect(gap()).toEqual(['join_doctor', 'make_call']);
    server.hear('cancel_call', { user: 'dr4', from: 'pt1', jitsi: false });
    // His other phones fall silent, too.
    expect(server.take()).toEqual(['end_call']);
    expect(gap()).toEqual(['join_doctor']);
  });

  it('tells a patient once it can that the call was given up without a connection', async () => {
    calls.call(amal);
    // Kept before the break, because the late message must name the connection that rang. Of the
    // three arrivals below only Amal's first sends it: Karim's is not meant, and her second must
    // not repeat it.
    const ring = server.id;
    server.breakOff();
    await calls.end();
    server.connect();
    server.take();
    for (const user of [karim, amal, amal]) server.hear('user-changed', { event: 'patient joined', user });
    expect(server.sent).toEqual([['end_call_jitsi', { user: 'pt1', SenderSocket: ring, jitsi: true }]]);
  });

  it.each([
    [50_000, 'ringing'],
    [70_000, undefined],
  ])('goes on with a call during which the app was closed, if that was %i ms ago: %s', async (ago, after) => {
    // A call left 50 seconds ago is taken up again, one left 70 seconds ago is not, so the limit
    // lies in between. Even a recent one waits until the doctor selects the waiting room.
    await TestBed.inject(DeviceStore).set('live-call', { id: amal.id, since: Date.now() - ago });
    await restart();
    for (const user of [karim, amal]) server.hear('user-changed', { event: 'patient joined', user });
    await settled();
    // A message has led him elsewhere, and he comes to the waiting room by himself.
    expect(stage()[1]).toBeUndefined();
    TestBed.inject(Dashboard).select(panes.waitingRoom);
    await settled();
    expect([stage()[1], server.take()]).toEqual([after, after ? ['make_call'] : []]);
  });

  it.each([
    ['is still open', [{ id: 1, duree: 3 }], true],
    ['can’t be read', null, true],
    ['was closed by a colleague', [{ id: 1, duree: 4 }], false],
  ])('asks once more what was left to ask when the app was closed, if the consultation %s', async (_, list, asks) => {
    // The stored duree of '3' is compared with the server's: an equal 3 means that nobody has
    // closed it since, a 4 that a colleague has. If the list can't be read, the question is asked
    // all the same. The minutes offered come from talked instead: 130,000 ms are 2 full minutes.
    const talk = { patient: { id_patient: '1', id_login: 'login1', name: 'Amal' }, duree: '3', talked: 130_000 };
    const held = [
      { ...talk, id: '2', asks: false },
      { ...talk, id: '1', asks: true },
    ];
    await TestBed.inject(DeviceStore).set('held-consultations', held);
    await restart();
    expect(asked()).toBeUndefined();
    app.requests('Teleconsult/')[0]!.flush(list ?? '', list ? undefined : broken);
    await settled();
    expect(app.panels.splice(0)).toEqual(asks ? [{ id: '1', duree: '2', patient: talk.patient }] : []);
    // A further start must neither ask again nor read the list: the first one has settled what was
    // held.
    await restart();
    expect({ read: app.requests('Teleconsult/').length, asked: asked() }).toEqual({ read: 0, asked: undefined });
  });

  it('rings on while the patient is away, and rings her once she is back: only the doctor gives up', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    server.hear('user-changed', { event: 'patient joined', user: amal });
    calls.call(amal);
    server.hear('user-changed', { event: 'patient left', user: amal });
    // Twice the 30 seconds after which the page reports no answer: the ringing outlasts that, and
    // no request to the inbox goes out.
    vi.advanceTimersByTime(60_000);
    vi.useRealTimers();
    await settled();
    server.take();
    server.hear('user-changed', { event: 'patient joined', user: amal });
    expect({ stage: stage(), said: server.take(), messages: app.requests('inbox/').length }).toEqual({
      stage: ['1', 'ringing'],
      said: ['make_call'],
      messages: 0,
    });
  });

  it('goes into the room of the patient whom it rings, and of nobody else', async () => {
    calls.call(amal);
    await calls.end();
    calls.call(karim);
    // Both events name Amal, whose call was given up, so Karim's must stay at 'ringing' and no
    // room may open.
    server.hear('user_will_join_call', { data: amal });
    accept(amal);
    expect({ rooms, stage: stage() }).toEqual({ rooms: [], stage: ['2', 'ringing'] });
    // His own record is not there yet.
    expect(TestBed.inject(DoctorAccount).medecinData()).toBeNull();
    // The answer comes twice, yet the room may be opened just once.
    accept(karim);
    accept(karim);
    expect({ rooms, stage: stage() }).toEqual({ rooms: ['room2'], stage: ['2', 'room'] });
  });

  // Columns: the stage before, who ends the call, the event's data and the stage after, undefined
  // when the call is gone. With jitsi false the event can end a ringing call, with true one that
  // is joining or in the room. A from that names somebody else rules it out, and so does a foreign
  // SenderSocket; in the room an event with neither is accepted.
  it.each([
    ['ringing', 'another patient', { from: 'pt1', jitsi: false }, 'ringing'],
    ['ringing', 'somebody who leaves a room', { jitsi: true }, 'ringing'],
    // He answers in the room where an earlier call has left him.
    ['ringing', 'this patient, who leaves a room', { from: 'pt2', jitsi: true }, 'ringing'],
    ['ringing', 'this patient', { from: 'pt2', jitsi: false }, undefined],
    ['joining', 'his other phone', { from: 'pt2', jitsi: false }, 'joining'],
    ['joining', 'this patient', { from: 'pt2', jitsi: true }, undefined],
    ['room', 'his other phone', { from: 'pt2', jitsi: false }, 'room'],
    ['room', 'an app that doesn’t say whose', { jitsi: true }, undefined],
    ['room', 'a colleague’s patient, whose app names no more than her phone', { SenderSocket: 'another', jitsi: true }, 'room'],
  ])('%s, it hears the end of a call from %s', (before, _, end, after) => {
    calls.call(karim);
    if (before !== 'ringing') server.hear('user_will_join_call', { data: karim, SenderSocket: server.id });
    if (before === 'room') accept(karim);
    expect(stage()[1]).toBe(before);
    server.hear('cancel_call', { user: 'dr4', ...end });
    expect(stage()[1]).toBe(after);
  });

  it('silences the patient’s other phones once one was answered, and gives way to a colleague who was quicker', () => {
    const told = vi.spyOn(TestBed.inject(PopUps), 'toast').mockResolvedValue();
    calls.call(amal);
    server.take();
    server.hear('user_will_join_call', { data: amal, SenderSocket: server.id });
    // The end_call goes out as soon as one phone has answered, before any room opens.
    expect({ stage: stage()[1], said: server.take() }).toEqual({ stage: 'joining', said: ['end_call'] });
    calls.stopRinging();
    calls.call(amal);
    // Same patient, but the answer belongs to a colleague's ring: this call is dropped with a
    // message and no room opens.
    server.hear('user_will_join_call', { data: amal, SenderSocket: 'another' });
    accept(amal, 'another');
    expect({ call: calls.current(), rooms, told: told.mock.calls }).toEqual({
      call: null,
      rooms: [],
      told: [['Ce patient est déjà en consultation']],
    });
  });

  it.each([
    ['nobody', undefined],
    ['the patient alone', { data: amal }],
  ])('takes a signal that names %s for the current call, until it hears whose it was', (_, signal) => {
    // The first signal doesn't say whose ring was answered, so the call moves to 'joining' on
    // trial. The accept then decides: another patient puts it back to 'ringing', the same patient
    // on a colleague's ring ends it, and a match opens the room.
    const answer = (data: TeleconsultRecord, ring = server.id) => {
      server.hear('user_will_join_call', signal);
      const [, joining] = stage();
      accept(data, ring);
      return [joining, stage()[1]];
    };
    calls.call(amal);
    expect(answer(karim, 'another')).toEqual(['joining', 'ringing']);
    expect(answer(amal, 'another')).toEqual(['joining', undefined]);
    calls.call(amal);
    expect(answer(amal)).toEqual(['joining', 'room']);
    expect(rooms).toEqual(['room1']);
  });

  it('rings a patient who comes back while the doctor waits in the room', () => {
    calls.call(amal);
    accept(amal);
    server.take();
    // While she is in the room her arrival event needs no ring; after she has left it, the same
    // event must ring her again.
    for (const there of [true, false]) {
      participant(there);
      server.hear('user-changed', { event: 'patient joined', user: amal });
      expect(server.take()).toEqual(there ? [] : ['make_call']);
    }
    accept(amal);
    expect(rooms).toEqual(['room1']);
  });

  it.each([
    ['cancel_call', { user: 'dr4', from: 'pt1', jitsi: true }],
    ['close_jitsi', undefined],
  ])('leaves the doctor on his page when the patient hangs up, told by %s', async (event, signal) => {
    calls.call(amal);
    accept(amal);
    await settled();
    // Counted after the page of the call was opened, so only a navigation caused by the hang-up
    // would change it.
    const { length } = app.opened;
    server.hear(event, signal);
    await settled();
    expect({ opened: app.opened.length, asked: asked() }).toEqual({ opened: length, asked: expect.objectContaining({ id: '1' }) });
  });

  it.each([
    ['nobody', undefined],
    ['the next one', karim],
  ])('does not leave a patient alone who answers a call that was given up, while %s is called', async (_, next) => {
    calls.call(amal);
    await calls.end();
    if (next) calls.call(next);
    server.take();
    // Another phone of the practice may have called him too.
    for (const SenderSocket of ['another', server.id]) server.hear('user_accept_call', { data: amal, SenderSocket });
    // Two answers came in, but just the one to this connection's ring is turned away; the other
    // belongs to a colleague. The next patient's call doesn't change that.
    expect({ rooms, sent: server.sent }).toEqual({
      rooms: [],
      sent: [['end_call_jitsi', { user: 'pt1', SenderSocket: server.id, jitsi: true }]],
    });
  });

  it('asks first about the patient to whom the doctor has just talked', async () => {
    // An older talk that is still to be asked about. It must come second, although it was stored
    // first.
    const earlier = { id: karim.id, patient: { id_patient: '2', name: 'Karim' }, talked: 60_000, asks: true };
    await TestBed.inject(DeviceStore).set('held-consultations', [earlier]);
    calls.call(amal);
    accept(amal);
    tellRoom('onConferenceJoined');
    server.hear('cancel_call', { user: 'dr4', from: 'pt1', jitsi: true });
    await settled();
    expect(app.panels.splice(0)).toMatchObject([{ patient: { name: 'Amal' } }, { patient: { name: 'Karim' } }]);
  });

  it('adds up what was talked before an interruption and after it, but not the time when the app was closed', async () => {
    vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
    const talk = (time: number) => {
      calls.call(amal);
      accept(amal);
      tellRoom('onConferenceJoined');
      vi.advanceTimersByTime(time);
    };
    // Milliseconds are added up, not rounded minutes: 130,000 make 2 minutes, and with 115,000
    // more the total of 245,000 makes 4, where 2 and 1 would give 3.
    for (const [time, duree] of [
      [130_000, '2'],
      [115_000, '4'],
    ] as const) {
      talk(time);
      server.hear('cancel_call', { user: 'dr4', from: 'pt1', jitsi: true });
      await settled();
      expect(asked()).toEqual({ id: '1', duree, patient: { id_patient: '1', id_login: 'login1', name: 'Amal' } });
      expect(calls.current()).toBeNull();
    }
    talk(60_000);
    await settled();
    // The earlier instance still lives in this process; without its timers it can't count the hour
    // that follows. The room never reported an end, so the last minute must have been stored
    // during the talk: 305,000 ms in all give 5.
    vi.clearAllTimers();
    vi.advanceTimersByTime(3_600_000);
    await restart();
    app.requests('Teleconsult/')[0]!.flush([]);
    await settled();
    expect(asked()).toMatchObject({ duree: '5' });
  });

  it('opens the room that the patient names, as the doctor has set it, and counts the minutes spent there', async () => {
    TestBed.inject(DoctorAccount).medecinData.set({ lastname: 'Ben Salah', firstname: 'Leila' });
    calls.call(amal);
    calls.video.set(false);
    accept({ ...amal, jitsi: 'a#b?c' });
    // The room name is encoded, since a bare # or ? would cut the path short and lead to a
    // different room.
    expect(room.url).toMatch(/\/a%23b%3Fc$/);
    expect(room).toMatchObject({ Subject: 'Amal', userName: 'Ben Salah Leila', AudioMuted: false, VideoMuted: true });
    vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
    tellRoom('onConferenceJoined');
    expect(calls.in_call()).toBe(true);
    vi.advanceTimersByTime(65_000);
    // The room has lost its connection, and is back.
    tellRoom('onConferenceJoined');
    vi.advanceTimersByTime(60_000);
    server.take();
    // 65 seconds before the second join and 60 after it are 125, so 2 minutes. Had that join
    // restarted the count, it would be 1.
    tellRoom('onConferenceLeft');
    vi.useRealTimers();
    await settled();
    expect(server.sent).toEqual([['end_call_jitsi', { user: 'pt1', SenderSocket: server.id, jitsi: true }]]);
    expect({ asked: asked(), inCall: calls.in_call() }).toEqual({ asked: expect.objectContaining({ duree: '2' }), inCall: false });
    // An older phone names none.
    calls.call(amal);
    accept({ ...amal, jitsi: undefined, key: 'abcdefghij' });
    expect(rooms.at(-1)).toBe('abcdefghij');
  });

  it('leads back into the room where somebody still is, whoever was tapped', () => {
    calls.call(amal);
    accept(amal);
    participant(true);
    server.take();
    // Amal is still in the room, so tapping Karim rings nobody and opens nothing: it brings the
    // open room back to full size.
    calls.call(karim);
    const { makeWhole } = TestBed.inject(Conference);
    expect({ rooms, said: server.take(), back: vi.mocked(makeWhole).mock.calls.length }).toEqual({ rooms: ['room1'], said: [], back: 1 });
  });
});
