/*
 * Signs a doctor in over a fake connection, lets the server say things and checks the waiting
 * list, the doctor's presence, the notices and what was sent back. Each test starts with a fresh
 * app whose first socket has already joined. Fake timers are switched on only after that, since
 * signing in needs real ones to settle.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { FakeSocket } from '../../testing/fake-socket';
import { doctor, settled, TestApp } from '../../testing/test-app';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { Notices } from '../device/notices';
import type { TeleconsultRecord } from '../records/teleconsult';
import { SocketLibrary } from './live-socket';
import { SocketGlobalService } from './socket-global.service';

/**
 * One value serves as the record's id and the patient's, so "pt1" in a call event means the entry
 * with id 1.
 */
const waiting = (id: string, name: string) => ({ id, patient: { id_patient: id, name, phone: null } }) as TeleconsultRecord;

describe('SocketGlobalService', () => {
  let app: TestApp;
  let socket: SocketGlobalService;
  let server: FakeSocket;
  const notice = vi.fn((_said: { title: string; text: string }) => Promise.resolve(true));

  beforeEach(async () => {
    // The mock is shared by the whole suite, so calls from an earlier test would otherwise be
    // counted here.
    notice.mockClear();
    app = new TestApp([], [{ provide: Notices, useValue: { taps: EMPTY, show: notice } }]);
    socket = TestBed.inject(SocketGlobalService);
    await app.signIn(doctor);
    await settled();
    server = app.sockets[0]!;
  });

  it('is offline while the server can’t be reached, which is tried every five seconds, and comes back by itself', async () => {
    // The connection from the set-up has to go first: while a socket exists, opening reuses it and
    // never asks the library for another.
    await TestBed.inject(Session).logout();
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const tries = vi.spyOn(TestBed.inject(SocketLibrary), 'create').mockRejectedValue(new Error('No network'));
    await app.signIn(doctor);
    await vi.advanceTimersByTimeAsync(2000);
    const before = socket.doctorDispo();
    // He doesn't want to wait.
    socket.connectSocket(doctor);
    // Attempts fall at 0 s, at 2 s by hand, then at 7 s and 12 s, because the one by hand starts
    // the five-second pause anew: four by 16 s. The next is due at 17 s, within the last step, and
    // succeeds. The async form lets each rejection be handled, which sets the next timer.
    await vi.advanceTimersByTimeAsync(14_000);
    const tried = tries.mock.calls.length;
    tries.mockRestore();
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();
    expect([before, tried, socket.doctorDispo(), app.sockets[1]?.take()]).toEqual([false, 4, true, ['join_doctor']]);
  });

  it('joins once for a session, however often it is restored', async () => {
    server.hear('user-changed', { event: 'join', user: waiting('1', 'Amal') });
    await TestBed.inject(Session).checkToken();
    // A second join would show up here as a second entry, and a list begun afresh would have lost
    // Amal.
    expect(server.take()).toEqual(['join_doctor']);
    expect(socket.users_connected()).toHaveLength(1);
  });

  it('keeps the waiting list and tells of each change while the app is out of view', () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
    // A payload without an event must pass without touching the list or raising a notice.
    server.hear('user-changed', '');
    for (const name of ['Amal', 'Amal', 'Karim']) server.hear('user-changed', { event: 'join', user: waiting(name, name) });
    expect(socket.users_connected().map(({ id }) => id)).toEqual(['Amal', 'Karim']);
    // Of who leaves, a server may say no more than the number.
    server.hear('user-changed', { event: 'patient left', user: { id: 'Amal' } });
    // Karim is listed already, so neither this join nor the one ten seconds later may add an entry
    // or a notice.
    server.hear('user-changed', { event: 'join', user: waiting('Karim', 'Karim') });
    vi.advanceTimersByTime(10_000);
    // His phone has a new connection.
    server.hear('user-changed', { event: 'join', user: waiting('Karim', 'Karim') });
    vi.useRealTimers();
    expect(socket.users_connected().map(({ id }) => id)).toEqual(['Karim']);
    // Amal's name in the last notice comes from the list, as the leaving event carried only an id.
    // The texts are compared exactly, down to their different apostrophes.
    expect(notice.mock.calls.map(([said]) => `${said.title} ${said.text.trim()}`)).toEqual([
      'Amal a rejoint votre salle d’attente',
      'Karim a rejoint votre salle d’attente',
      "Amal a quitté la salle d'attente",
    ]);
  });

  it('is absent without a connection; once it is back the list stays, unread marks too, until the server has said who waits', () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    for (const name of ['Amal', 'Karim']) server.hear('user-changed', { event: 'join', user: waiting(name, name) });
    // Both entries get the same log-in, so one call of markChat marks them both.
    socket.users_connected.update((users) => users.map((user) => ({ ...user, id_login_patient: '31' })));
    socket.markChat('31', 1);
    server.breakOff();
    expect(socket.doctorDispo()).toBe(false);
    // Throws away what was sent before the gap, so that the join found next can only come from the
    // new connection.
    server.take();
    server.connect();
    expect([socket.doctorDispo(), server.take()]).toEqual([true, ['join_doctor']]);
    const listed = () => socket.users_connected().map(({ id, datetime, has_msg }) => [id, datetime, has_msg]);
    expect(listed()).toEqual([
      ['Amal', undefined, 1],
      ['Karim', undefined, 1],
    ]);
    // Only Karim is named again. The new datetime shows that his fresh record replaces the old
    // one, while his unread mark is carried over; Amal, unnamed for ten seconds, drops out.
    server.hear('user-changed', { event: 'join', user: { ...waiting('Karim', 'Karim'), datetime: '2026-12-23 11:00' } });
    vi.advanceTimersByTime(10_000);
    vi.useRealTimers();
    expect(listed()).toEqual([['Karim', '2026-12-23 11:00', 1]]);
  });

  it('shows who is in a consultation, whichever phone of the practice he talks to', () => {
    server.hear('user-changed', { event: 'join', user: waiting('1', 'Amal') });
    const marks = (event: string, payload: object) => {
      server.hear(event, payload);
      return socket.users_connected()[0]?.in_call;
    };
    // The accepting socket is another phone's, yet the mark is set; its name matters again below,
    // where it tells whose call has ended.
    expect(marks('user_accept_call', { data: waiting('1', 'Amal'), SenderSocket: 'another' })).toBe(1);
    // A ring that he didn't hear, and somebody else's end.
    expect(marks('cancel_call', { user: 'dr4', from: 'pt1', jitsi: false })).toBe(1);
    expect(marks('cancel_call', { user: 'dr4', from: 'pt2', jitsi: true })).toBe(1);
    expect(marks('cancel_call', { user: 'dr4', from: 'pt1', jitsi: true })).toBe(0);
    // Other apps don't say who leaves.
    for (const SenderSocket of ['another', undefined]) {
      // The call before has ended, so each turn marks Amal anew. A third socket's end leaves her
      // mark; the end from the socket that accepted, or from an unnamed one, removes it.
      marks('user_accept_call', { data: waiting('1', 'Amal'), SenderSocket: 'another' });
      expect(marks('cancel_call', { user: 'dr4', SenderSocket: 'a third', jitsi: true })).toBe(1);
      expect(marks('cancel_call', { user: 'dr4', SenderSocket, jitsi: true })).toBe(0);
    }
  });

  it('leaves when the server ends the session', async () => {
    TestBed.inject(Session);
    // The catch is attached before the answer is given, so the refusal neither goes unhandled nor
    // fails the test when it is awaited.
    const refused = TestBed.inject(Requests)
      .read('inbox/', {})
      .catch(() => undefined);
    app.requests('inbox/')[0]!.flush('', { status: 401, statusText: 'Unauthorized' });
    await refused;
    await settled();
    expect(server.connected).toBe(false);
    expect(socket.doctorDispo()).toBe(false);
  });
});
