/*
 * Drives the waiting room as a server and a phone would: a test lets the fake server send socket
 * events, waits until things have settled, and checks which rooms were opened, how often a screen
 * closed and what was sent back. enter() builds the app with stubs for notices, sounds, pop-ups
 * and pushes, and enters the given records in turn. The pushes, the sound's off switch and the
 * notices are shared by the whole file, so a test that counts calls on them depends on what ran
 * before. The last table needs no app and checks a date rule alone.
 */
import { TestBed } from '@angular/core/testing';
import dayjs from 'dayjs';
import { NEVER, Subject } from 'rxjs';
import { formOf, settled, TestApp } from '../../../testing/test-app';
import { PopUps } from '../../core/pop-ups.service';
import { type Notice, Notices } from '../../device/notices';
import { Pushes } from '../../device/pushes';
import { Sounds } from '../../device/sounds';
import { TelemedService } from '../../live/telemed.service';
import type { PushMessage } from '../../records/push-message';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { WaitingRoomEntry } from '../waiting-room-entry.service';
import { isCancelled, isClosed, isFarAhead } from '../waiting-time';
import { WaitingRoom } from './waiting-room.service';

/**
 * Has no jitsi, so a call opens the room named by the key: record 1 rings in key1. Whatever is in
 * more replaces the defaults.
 */
const record = (id: string, more = {}): TeleconsultRecord => ({
  id,
  id_doctor: '4',
  key: `key${id}`,
  datetime: '2026-12-22 10:00',
  status: 'confirm',
  payed: 1,
  doctor: 'Dr Ben Salah',
  patient: { id_patient: '7', name: 'Amal', phone: null },
  ...more,
});
/**
 * Without an id_secretary the call counts as the doctor's own, and ioSocket is what SenderSocket
 * holds once the call is taken.
 */
const call = { from: {}, to: record('1').patient, ioSocket: 'doctor-socket' };

const news = new Subject<PushMessage>();
/**
 * What the stubbed loop() returns, so its calls tell how often a ringing sound was stopped.
 */
const silence = vi.fn();
const notices = { taps: NEVER, show: vi.fn((_notice: Notice) => Promise.resolve(true)), remove: vi.fn(() => Promise.resolve()) };

/** The waiting room with its call screens: the rooms that they would open, and how often one was closed. */
async function enter(...records: TeleconsultRecord[]) {
  const rooms: string[] = [];
  const close = vi.fn(() => Promise.resolve());
  // The waiting room uses the result in two ways: closed straight away, and close() once the
  // promise has resolved. So the stub is a promise that also carries closed, and closing resolves
  // that same closed, which lets the next ringing screen come up.
  const modal = (_: unknown, { room }: { room: string }) => {
    rooms.push(room);
    let end: () => void = () => undefined;
    const closed = new Promise<void>((resolve) => (end = resolve));
    return Object.assign(Promise.resolve({ closed, close: () => close().then(end) }), { closed });
  };
  const app = new TestApp(
    [],
    [
      { provide: Notices, useValue: notices },
      { provide: Sounds, useValue: { play: () => undefined, loop: () => silence } },
      { provide: PopUps, useValue: { modal } },
      { provide: Pushes, useValue: { of: () => news } },
    ],
  );
  const room = TestBed.inject(WaitingRoom);
  // Settling between two records lets the first one join before the next one is entered.
  for (const one of records) {
    room.enter(one);
    await settled();
  }
  // A later session may run on another socket; such a test takes it from app.sockets.
  return { app, server: app.sockets[0]!, rooms, close };
}

// The second record has the id of the first, so it only renews the running session; record 2 ends
// that session and joins afresh, possibly on another socket, which is why the sockets are searched
// together.
it('joins once for a teleconsultation, and anew for another one', async () => {
  const { app } = await enter(record('1'), record('1'), record('2'));
  expect(
    app.sockets
      .flatMap(({ sent }) => sent)
      .filter(([event]) => event === 'join')
      .map(([, user]) => (user as TeleconsultRecord).id),
  ).toEqual(['1', '2']);
});

it('rings once, in the room that the server names, until the doctor gives up', async () => {
  const { server, rooms, close } = await enter(record('1'));
  server.hear('user-call', call);
  // A repeated call by the same caller restarts the countdown but opens no second screen.
  server.hear('user-call', call);
  await settled();
  server.hear('cancel_call', { user: 'pt7', from: 'dr4', jitsi: false });
  await settled();
  expect({ rooms, closed: close.mock.calls.length }).toEqual({ rooms: ['key1'], closed: 1 });
  server.hear('user-changed', { user: record('1', { jitsi: 'named' }) });
  // A change without a user is ignored, so the name given just before stays.
  server.hear('user-changed', { event: 'patient left' });
  server.hear('user-call', call);
  // That may be an earlier connection of his.
  server.hear('doctor-changed', { event: 'doctor left' });
  await settled();
  // The close count is still 1: the second ring goes on although a doctor has left.
  expect({ rooms, closed: close.mock.calls.length }).toEqual({ rooms: ['key1', 'named'], closed: 1 });
});

// The caller is told apart by id_secretary, not by socket. While the doctor's ring lasts, the
// secretary's call is dropped, but his call from another socket moves SenderSocket there without a
// new screen. After the cancel hers is a first ring again, which makes two screens in all.
it('of two who ring keeps to the first, on another phone of his too, until that ring has ended', async () => {
  const { server, rooms } = await enter(record('1'));
  const { SenderSocket } = TestBed.inject(TelemedService);
  const hers = { ...call, from: { id_secretary: '9' }, ioSocket: 'hers' };
  for (const ring of [call, hers, { ...call, ioSocket: 'his next' }]) server.hear('user-call', ring);
  await settled();
  expect(SenderSocket()).toBe('his next');
  server.hear('cancel_call', { jitsi: false });
  server.hear('user-call', hers);
  await settled();
  expect({ rings: rooms.length, caller: SenderSocket() }).toEqual({ rings: 2, caller: 'hers' });
});

it('tells a patient who looks at another app each time that her doctor rings, as long as he does, and shows it once she is back', async () => {
  const { server, rooms } = await enter(record('1'));
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  // Other tests stop rings too, and this one counts.
  silence.mockClear();
  const end = { user: 'pt7', from: 'dr4', jitsi: false };
  for (const [event, payload] of [
    ['user-call', call],
    ['cancel_call', end],
    ['user-call', call],
  ] as const) {
    server.hear(event, payload);
    await settled();
  }
  const [told, ...more] = notices.show.mock.calls.map(([notice]) => notice);
  // Two rings, two notices: the one in told and one more.
  expect([told!.title, more.length]).toEqual(['Dr Ben Salah', 1]);
  // Only the ring that was cancelled has fallen silent and lost its notice. No screen opens, as
  // showRinging waits until the page is in view.
  expect({ rooms, silent: silence.mock.calls.length, removed: notices.remove.mock.calls }).toEqual({
    rooms: [],
    silent: 1,
    removed: [[told!.id]],
  });
  // The spy has to go before the event, so that document.hidden no longer reads true when the page
  // is said to be back. Of the two rings that waited, the cancelled one finds itself closed and
  // opens nothing.
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  await settled();
  expect(rooms).toEqual(['key1']);
});

it('asks after a minute whether the doctor still rings, who may have broken down', async () => {
  const { server, rooms, close } = await enter(record('1'));
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  server.hear('user-call', call);
  // Drops the join of the entry, so that only the question to the doctor's phone is counted.
  server.take();
  // Counted from the first call: at 60 s the phone asks by joining again, and the answer at once
  // starts a new minute, so at 80 s the screen is still open. The second round asks at 120 s,
  // hears nothing for 10 s and stops ringing at 130 s, well before it ends at 160 s.
  const minute = async (rings: boolean) => {
    await vi.advanceTimersByTimeAsync(60_000);
    if (rings) server.hear('user-call', call);
    await vi.advanceTimersByTimeAsync(20_000);
    return [server.take(), close.mock.calls.length];
  };
  const [still, over] = [await minute(true), await minute(false)];
  // Comes before the expectation, so that a failure leaves no fake timers to later tests.
  vi.useRealTimers();
  expect({ rooms: rooms.length, still, over }).toEqual({ rooms: 1, still: [['join'], 0], over: [['join'], 1] });
});

// The last column is the socket that the answer must name. The doctor's own call takes over even
// with others present. A secretary's call does so only if nobody else is in the room and the
// patient isn't on his way; with one other present, or while arriving, doctor-socket stays.
it.each<[string, string, { others?: number; arriving?: boolean }, string]>([
  ['the doctor comes back', '', { others: 1 }, 'new'],
  ['his secretary rings during the consultation', '9', { others: 1 }, 'doctor-socket'],
  ['she rings while the patient is on his way there', '9', { arriving: true }, 'doctor-socket'],
  ['she finds the patient alone there', '9', {}, 'new'],
])('in the video room nothing rings when %s, and the patient says whose he is', async (_, id_secretary, state, SenderSocket) => {
  const { server, rooms } = await enter(record('1'));
  const telemed = TestBed.inject(TelemedService);
  // Set directly and not by a call, so the remembered caller is still the empty one, the doctor.
  telemed.SenderSocket.set('doctor-socket');
  telemed.inRoom.set(true);
  telemed.others.set(state.others ?? 0);
  telemed.arriving.set(!!state.arriving);
  server.take();
  server.hear('user-call', { ...call, from: { id_secretary }, ioSocket: 'new' });
  await settled();
  const whose = expect.objectContaining({ SenderSocket });
  expect({ rooms, said: server.sent }).toEqual({
    rooms: [],
    said: [
      ['call_will_join', whose],
      ['accept_call', whose],
    ],
  });
});

// Leaving takes jitsi and either no SenderSocket or the one whose call was taken last, here
// doctor-socket. An end that names another phone leaves the patient where he is.
it.each([
  [{ jitsi: true }, true],
  [{ jitsi: true, SenderSocket: 'doctor-socket' }, true],
  [{ jitsi: true, SenderSocket: 'his first phone' }, false],
  [{ jitsi: false }, false],
])('the end of a call as %j leads out of the video room: %s', async (signal, leaves) => {
  const { server } = await enter(record('1'));
  server.hear('user-call', call);
  const left = vi.spyOn(TestBed.inject(TelemedService), 'leaveRoom');
  server.hear('cancel_call', signal);
  expect(left.mock.calls).toHaveLength(leaves ? 1 : 0);
});

it('ends with the consultation, but not for a patient who talks to a colleague, nor for one who is let in again', async () => {
  const { app, server } = await enter(record('1'));
  const { inRoom, others } = TestBed.inject(TelemedService);
  const room = TestBed.inject(WaitingRoom);
  // Tells of the end twice, as a server may: by the id in the signal and by the minutes in the
  // record. Only for id 1 do both concern this teleconsultation.
  const close = (closed: string) => {
    server.hear('cancel_call', { user: 'pt7', from: 'dr4', jitsi: false, closed });
    server.hear('user-changed', { user: record('1', { duree: closed === '1' ? '12' : null }) });
  };
  close('another');
  inRoom.set(true);
  others.set(1);
  // With one other person in the room neither message ends the session. The record is taken over,
  // but with its former duree, so that the same 12 minutes still count as news once he is alone.
  close('1');
  expect([server.connected, room.waits()]).toEqual([true, true]);
  // Left alone there, the patient is told, though only the record says so.
  others.set(0);
  server.hear('user-changed', { user: record('1', { duree: '12' }) });
  expect([server.connected, room.waits(), isClosed(room.record()!)]).toEqual([false, false, true]);

  // The page comes into view again after a look at the prescription.
  room.enter(record('1', { duree: '12' }));
  // The session is over, so entering the same teleconsultation finds nobody waiting and doesn't
  // connect again.
  expect(room.waits()).toBe(false);
  await TestBed.inject(WaitingRoomEntry).enter({ telekey: 'key1', name: 'Amal', data: '' });
  room.enter(record('1', { duree: '12' }));
  await settled();
  const again = app.sockets[1]!;
  // The minutes are compared as numbers: 12 equals the '12' he came in with and ends nothing,
  // while 20 below is a new closing.
  again.hear('user-changed', { user: record('1', { duree: 12 }) });
  expect([again.take(), room.waits()]).toEqual([['join'], true]);
  again.hear('user-changed', { user: record('1', { duree: 20 }) });
  expect(room.waits()).toBe(false);
});

it('finds out by itself that it was closed, when the server says no more than that a call has ended', async () => {
  const { app, server } = await enter(record('1'));
  server.hear('cancel_call', { user: 'pt7', from: 'dr4', jitsi: false });
  // Neither a ring nor a video room ended and no closed id came, so the signal made the waiting
  // room ask for the record itself.
  app.requests('Teleconsult/')[0]!.flush([record('1', { duree: '12' })]);
  await settled();
  expect({ connected: server.connected, over: isClosed(TestBed.inject(WaitingRoom).record()!) }).toEqual({ connected: false, over: true });
});

it('follows what the practice changes meanwhile, with a push and without, and ends when it calls the consultation off', async () => {
  const { app, server } = await enter(record('1'));
  // Of what the patient has joined with, a server needn't repeat all.
  server.hear('user-changed', { user: { id: 1, jitsi: 'named', status: 'waiting' } });
  const room = TestBed.inject(WaitingRoom);
  // Insists on exactly one open request, made with the kept key, before it replies.
  const answer = async (reply: object) => {
    const [asked, ...more] = app.requests('Teleconsult/');
    expect([formOf(asked!)['telekey'], more]).toEqual(['key1', []]);
    asked!.flush([reply]);
    await settled();
  };
  news.next({ tapped: false, data: { type: '/user-agenda' } });
  // The empty patient must not replace the known one, while the new time must get through.
  await answer(record('1', { datetime: '2026-12-23 11:00', patient: { id_patient: '', name: '' } }));
  const { datetime, jitsi, patient } = room.record()!;
  expect([datetime, jitsi, patient.id_patient, server.connected]).toEqual(['2026-12-23 11:00', 'named', '7', true]);
  // The doctor sees it in the list of those who wait.
  expect(server.sent.filter(([event]) => event === 'join').map(([, user]) => (user as TeleconsultRecord).datetime)).toEqual([
    '2026-12-22 10:00',
    '2026-12-23 11:00',
  ]);
  server.take();
  // The key may end with the hour of the appointment, for which the doctor is late, and a server may find nothing for a moment.
  for (const [found, called] of [
    [record('1', { datetime: '2026-12-23 11:00:00' }), false],
    [{ response: 'No Record Find!' }, false],
    [record('1', { status: 'Annulé' }), true],
  ] as const) {
    document.dispatchEvent(new Event('visibilitychange'));
    // The request by key finds nothing, which leads to the second one at teleconsult/, written in
    // lower case.
    await answer({ response: 'No Record Find!' });
    app.requests('teleconsult/')[0]!.flush([found]);
    await settled();
    expect([isCancelled(room.record()!), server.connected]).toEqual([called, !called]);
    expect(server.take()).not.toContain('join');
  }
});

// From ten, 2 h 59 min isn't far ahead and 3 h 1 min is; an hour that has passed never counts as
// ahead.
it.each([
  ['2026-12-22 12:59', false],
  ['2026-12-22 13:01', true],
  ['2026-12-22 09:00', false],
])('at ten, an appointment at %s: far ahead %s', (datetime, far) => {
  expect(isFarAhead(datetime, dayjs('2026-12-22 10:00'))).toBe(far);
});
