/*
 * Drives the patient's and phone-line connection through a fake server and checks what it sends,
 * hears and keeps. Before each test a new app and service are set up; a test then connects, plays
 * the server with `hear`, `breakOff` and `connect`, and compares signals, stored entries or the
 * event names that `take` returns. `take` also empties the list, so a bare call to it drops what
 * was sent up to then and the next one shows only what followed. The video room is replaced too:
 * its events come in as JSON through `tellRoom`.
 */
import { TestBed } from '@angular/core/testing';
import { FakeSocket } from '../../testing/fake-socket';
import { doctor, patient, settled, TestApp } from '../../testing/test-app';
import { isoDateTime, practiceTime } from '../core/dates';
import { Session } from '../core/session.service';
import { Conference } from '../device/conference';
import { Sounds } from '../device/sounds';
import { DeviceStore } from '../device/store';
import type { TeleconsultRecord } from '../records/teleconsult';
import { TelemedService } from './telemed.service';

/**
 * The patient is `pt7` on the socket and the doctor `dr` plus the given number, so `record('4')`
 * and `record('5')` are two waiting rooms of the same patient.
 */
const record = (id_doctor: string): TeleconsultRecord => ({
  id: '1',
  id_doctor,
  key: 'abcdefghij',
  datetime: '2026-12-22 10:00',
  status: 'confirm',
  payed: 1,
  doctor: 'Dr Ben Salah',
  patient: { id_patient: '7', name: 'Amal', phone: null },
});
const caller = { id_patient: '7', name: 'Amal Trabelsi', phone: '20123456' };
const line = (from: string, msg: string) => ({ from, msg, created: '2026-12-22T09:00:00.000Z' });

describe('TelemedService', () => {
  let app: TestApp;
  let telemed: TelemedService;
  // Does nothing until a room is joined; from then on it is the callback that the app handed to
  // the conference.
  let tellRoom: (json: string) => void = () => undefined;

  beforeEach(() => {
    app = new TestApp(
      [],
      [
        { provide: Sounds, useValue: { play: () => undefined } },
        {
          provide: Conference,
          useValue: {
            join: (_: unknown, tell: typeof tellRoom) => (tellRoom = tell),
            // Closing a room has to report `onConferenceLeft` by itself, because the service does
            // its cleaning up and calls `callback` in that handler, not where it closes the room.
            destroy: () => Promise.resolve(tellRoom('{"eventName":"onConferenceLeft"}')),
          },
        },
      ],
    );
    // The constructor subscribes to the session here, so a sign-in or sign-out later in a test
    // reaches the service.
    telemed = TestBed.inject(TelemedService);
  });

  // Waits for pending work first, since the socket isn't there right after `connectSocket`. It
  // gives the first connection; one opened after a disconnect is `app.sockets[1]`.
  async function socket(): Promise<FakeSocket> {
    await settled();
    return app.sockets[0]!;
  }

  it('rings once and joins once, however often a screen connects', async () => {
    const ring = vi.fn();
    telemed.connectSocket('jointocall', doctor, ring);
    telemed.connectSocket('jointocall', doctor, ring);
    const server = await socket();
    server.hear('call-doctor', { id: '5', from: caller });
    expect(ring).toHaveBeenCalledExactlyOnceWith({ data: { id: '5', from: caller }, telemed, user: doctor });
    expect(server.take()).toEqual(['jointocall']);
    // Some servers keep an entry for each time that it is said.
    telemed.connectSocket('jointocall', { ...doctor }, ring);
    // A copy counts as the same user, because the service compares the JSON text and not the
    // object.
    expect(server.take()).toEqual([]);
    telemed.connectSocket('join', record('4'));
    server.breakOff();
    server.take();
    server.connect();
    // After a gap `online` repeats what is still held, the waiting room before the phone line.
    // Once `disconnect_from_call` has cleared the line, only `join` is left.
    expect(server.take()).toEqual(['join', 'jointocall']);
    telemed.disconnect_from_call();
    server.breakOff();
    server.take();
    server.connect();
    expect(server.take()).toEqual(['join']);
  });

  // The first number is how early the patient comes, the last how far ahead `since` lies. At -10
  // the difference is negative and is raised to 0; 90 is kept as it is; 600 is beyond the limit of
  // three hours (180), so the note is removed, unless the patient is in the room.
  it.each([
    [-10, 'waits', 0],
    [90, 'waits', 90],
    [600, 'looks in', undefined],
    [600, 'is called', 0],
  ])('a patient who comes %i minutes before his time and %s is looked for from %s minutes later on', async (early, does, later) => {
    telemed.connectSocket('join', { ...record('4'), datetime: isoDateTime(practiceTime().add(early, 'minutes')) });
    // `loadJitsiMeet` sets `inRoom` before it calls `remember`, so even a patient ten hours early
    // gets a note, with the present moment as `since`.
    if (does === 'is called')
      telemed.loadJitsiMeet(
        { room: 'abcdefghij', doctor: '', pipmode: false, audio: true, video: true },
        { toChat: vi.fn(), showForm: vi.fn() },
      );
    await settled();
    const kept = await TestBed.inject(DeviceStore).get('live-call');
    // Rounds down to tens of minutes. The extra minute makes up for the time that passes during
    // the test: 89.9 minutes left become 90.9 and give 90, where 89.9 alone would give 80.
    expect(kept ? Math.floor((kept.since + 60_000 - Date.now()) / 600_000) * 10 : undefined).toBe(later);
  });

  it('is on the line with his new session once he has signed in again', async () => {
    // The callback matters here: on a sign-in the service joins the line again only when one was
    // given.
    telemed.connectSocket('jointocall', doctor, vi.fn());
    const server = await socket();
    server.sent = [];
    await app.signIn({ ...doctor, id_token: 'new-secret' });
    server.breakOff();
    server.connect();
    // The first entry comes from the sign-in, as the new token makes the user's JSON differ from
    // the one held; the second comes from `online` after the gap.
    expect(server.sent.map(([event, user]) => [event, (user as typeof doctor).id_token])).toEqual([
      ['jointocall', 'new-secret'],
      ['jointocall', 'new-secret'],
    ]);
  });

  it('does not ring for the call that the patient himself makes', async () => {
    const ring = vi.fn();
    telemed.connectSocket('jointocall', caller, ring);
    // Caller and receiver both have `id_patient` 7, which is what `receiveCall` compares.
    (await socket()).hear('call-doctor', { id: '5', from: caller });
    expect(ring).not.toHaveBeenCalled();
  });

  it('keeps the waiting room while its patient looks at the doctor’s profile', async () => {
    telemed.connectSocket('join', record('4'));
    telemed.connectSocket('jointocall', caller);
    const server = await socket();
    server.hear('receive_msg', line('dr4', 'Bonjour'));
    server.hear('receive_msg', line('dr4', 'J’arrive'));
    // The waiting room belongs to `dr4`, so `concerns` turns this line away before it is shown or
    // stored.
    server.hear('receive_msg', line('dr9', 'Trop tard'));
    expect(telemed.msgs()).toEqual([
      { user: 'pt7', msg: 'Bonjour' },
      { user: 'pt7', msg: 'J’arrive' },
    ]);
    // The chat is stored under the sender's name, and both lines are there in order though the
    // second came without waiting for the first to be saved.
    expect(await TestBed.inject(DeviceStore).get('dr4')).toEqual([
      { from: 'dr4', to: 'pt7', msg: 'Bonjour' },
      { from: 'dr4', to: 'pt7', msg: 'J’arrive' },
    ]);
    expect(localStorage.getItem('CapacitorStorage.dr9')).toBeNull();
  });

  it('knows nothing of the next doctor’s presence before he is announced', async () => {
    telemed.connectSocket('join', record('4'));
    // An empty `user` object is enough: the doctor counts as there when `user` is present and the
    // event isn't `doctor left`.
    (await socket()).hear('doctor-changed', { event: 'join', user: {} });
    expect(telemed.connected()).toBe(true);
    telemed.disconnectSocket();
    telemed.connectSocket('join', record('5'));
    // Undefined, not false: nothing has been said yet about the second doctor.
    expect(telemed.connected()).toBeUndefined();
  });

  it.each([
    ['user-call', { from: {}, to: record('4').patient, ioSocket: 's1' }],
    ['receive_msg', line('dr4', 'Bonjour')],
  ])('knows by %s that the doctor is there, of whom nobody has told', async (event, payload) => {
    telemed.connectSocket('join', record('4'));
    (await socket()).hear(event, payload);
    expect(telemed.connected()).toBe(true);
  });

  it('tells a phone that the practice turns on during the consultation', async () => {
    telemed.connectSocket('join', record('4'));
    const server = await socket();
    const said = (user?: object) => {
      server.take();
      server.hear('doctor-changed', { user });
      return server.take();
    };
    expect(said({})).toEqual([]);
    telemed.inRoom.set(true);
    // The doctor was already present, so his presence doesn't change here, yet `accept_call` goes
    // out each time he is announced. Without a `user` he counts as gone and nothing is sent.
    expect([said({}), said()]).toEqual([['accept_call'], []]);
  });

  it('ends a ringing call only for the doctor who rings', async () => {
    telemed.connectSocket('join', record('4'));
    const server = await socket();
    const ended = vi.fn();
    telemed.on('cancel_call', ended);
    // `jitsi: false` makes the sender count; with `jitsi: true` the signal would pass whoever sent
    // it.
    const end = { user: 'pt7', from: 'dr4', jitsi: false };
    for (const signal of [{ ...end, from: 'dr9' }, end]) server.hear('cancel_call', signal);
    expect(ended).toHaveBeenCalledExactlyOnceWith(end);
  });

  it('tells the doctor which room the patient is in, though it has another name by now', async () => {
    telemed.connectSocket('join', record('4'));
    telemed.teleconsut.set(record('4'));
    const server = await socket();
    telemed.loadJitsiMeet(
      { room: 'abcdefghij', doctor: '', pipmode: false, audio: true, video: true },
      { toChat: vi.fn(), showForm: vi.fn() },
    );
    telemed.teleconsut.set({ ...record('4'), jitsi: 'named' });
    telemed.meetAgain();
    // `meetAgain` sends `call_will_join` first, so the last entry is `accept_call`. Its `jitsi` is
    // the room entered, put over the record's `named`.
    expect(server.sent.at(-1)).toMatchObject(['accept_call', { data: { id: '1', jitsi: 'abcdefghij' } }]);
  });

  it('follows the presence of one doctor at a time, also after a gap', async () => {
    telemed.connectSocket('jointocall', caller);
    telemed.checkConnectivity('dr4', 'pt7');
    const server = await socket();
    expect(server.take()).toEqual(['jointocall', 'checkconnectivity']);
    server.hear('checked', true);
    expect(telemed.isOnline()).toBe(true);
    telemed.checkConnectivity('dr5', 'pt7');
    // The answer about `dr4` is dropped as soon as `dr5` is asked about, so it can't pass for his.
    expect(telemed.isOnline()).toBeUndefined();
  });

  it('drops what is said without a connection: it could go out under the next user', async () => {
    telemed.connectSocket('join', record('4'));
    const server = await socket();
    server.breakOff();
    server.take();
    telemed.emit('end_call', { user: 'dr4', from: 'pt7', jitsi: false });
    server.connect();
    // Only `join` appears, which `online` sends from the held record; the `end_call` isn't made up
    // for.
    expect(server.take()).toEqual(['join']);
  });

  it('hangs up after its last words have arrived, and hears nothing more; the next waiting room has a connection of its own', async () => {
    telemed.connectSocket('join', record('4'));
    const server = await socket();
    // A packet still in the engine's write buffer keeps the old connection open until `arrive`.
    server.io.engine.writeBuffer.push('the end of the consultation');
    telemed.disconnectSocket();
    telemed.connectSocket('join', record('5'));
    await settled();
    server.hear('doctor-changed', { event: 'join', user: {} });
    // The old connection is still up, but the presence heard on it doesn't reach the new room,
    // which has joined through the second socket.
    expect([server.connected, telemed.connected(), app.sockets[1]?.take()]).toEqual([true, undefined, ['join']]);
    server.arrive();
    expect(server.connected).toBe(false);
  });

  // Without a number the two events differ: `call_missed` is ignored, while `close_jitsi` falls
  // back to the open call's own number and so ends it. A missed call sends no
  // `patient_call_disconnect`, since that would cut off the colleague who took it.
  it.each([
    ['call_missed', 'a colleague has taken', '5', { missed: true, said: [] }],
    ['call_missed', 'is another one', '6', { missed: undefined, said: [] }],
    ['call_missed', 'some server doesn’t name', undefined, { missed: undefined, said: [] }],
    ['close_jitsi', 'the caller has ended', '5', { missed: false, said: ['patient_call_disconnect'] }],
    ['close_jitsi', 'a colleague has ended', '6', { missed: undefined, said: [] }],
    ['close_jitsi', 'some server doesn’t name', undefined, { missed: false, said: ['patient_call_disconnect'] }],
  ])('at %s of a call that %s ends this one, and nobody else’s', async (event, _, id, { missed, said }) => {
    telemed.connectSocket('jointocall', doctor);
    const server = await socket();
    server.take();
    const ended = vi.fn();
    // The call has no `to`, which marks the receiving side; a caller's own call would ignore
    // `call_missed`.
    telemed.loadCall({ room: '47', name: '', pipmode: false, audio: true, video: false }, { id: '5', from: caller }, ended);
    server.hear(event, { id, from: caller });
    await settled();
    // The second argument of the callback is `missed`; undefined means that the callback was never
    // called and the room is still open.
    expect([ended.mock.lastCall?.[1], server.take()]).toEqual([missed, said]);
  });

  it('says again after a gap that a call on the phone line was answered, as long as its room is open', async () => {
    telemed.connectSocket('jointocall', doctor);
    const server = await socket();
    telemed.loadCall({ room: '47', name: '', pipmode: false, audio: true, video: false }, { id: '5', from: caller }, () => undefined);
    server.breakOff();
    // The room is joined during the gap, so the call is held in `phoneCall` and announced by
    // `online` at the next connect.
    tellRoom('{"eventName":"onConferenceJoined"}');
    server.take();
    const back = () => {
      server.breakOff();
      server.connect();
      return server.take();
    };
    expect(back()).toEqual(['jointocall', 'patient_call_will_join']);
    tellRoom('{"eventName":"onConferenceLeft"}');
    // Drops the `patient_call_disconnect` sent on leaving, so that the last check sees only the
    // reconnect.
    server.take();
    expect(back()).toEqual(['jointocall']);
  });

  it('a colleague’s call on the phone line ends no consultation', async () => {
    telemed.connectSocket('jointocall', doctor);
    const server = await socket();
    const left = vi.spyOn(TestBed.inject(Conference), 'destroy');
    // `inRoom` is false, as no consultation room was entered, and so `leaveRoom` closes nothing.
    server.hear('close_jitsi', { id: '5', from: caller });
    expect(left).not.toHaveBeenCalled();
  });

  it('leaves with the patient who signs out', async () => {
    const auth = TestBed.inject(Session);
    await app.signIn(patient);
    telemed.connectSocket('join', record('4'));
    const server = await socket();
    await auth.logout();
    expect(server.connected).toBe(false);
    expect(telemed.current_user()).toBeNull();
  });

  it('leaves the phone line with the doctor who signs out, and rings no more', async () => {
    const auth = TestBed.inject(Session);
    const ring = vi.fn();
    await app.signIn(doctor);
    telemed.connectSocket('jointocall', doctor, ring);
    const server = await socket();
    await auth.logout();
    // The farewell to the phone line has to come before the connection closes, or it would be
    // lost.
    expect(server.take()).toEqual(['jointocall', 'disconnect_from_call']);
    expect(server.connected).toBe(false);
    server.hear('call-doctor', { id: '5', from: caller });
    expect(ring).not.toHaveBeenCalled();
  });
});
