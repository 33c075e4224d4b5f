/*
 * Signs a doctor in, lets fake sockets play the server, and reads what the notices made of each
 * event. The first socket opens with the sign-in and carries `user-changed` and `receive_msg`; a
 * second one opens when a test calls `connectSocket`. What comes in ends up in the notice at the
 * call button, in the message notice or in the device store, and the tests look at all three.
 * `settled` stands between an event and the reading wherever the work goes on after the call.
 */
import { TestBed } from '@angular/core/testing';
import { FakeSocket } from '../../testing/fake-socket';
import { speakFrench } from '../../testing/screen';
import { doctor, settled, TestApp } from '../../testing/test-app';
import { Requests } from '../core/requests.service';
import { DeviceStore } from '../device/store';
import type { TeleconsultRecord } from '../records/teleconsult';
import { MessageNotices } from './message-notices.service';
import { SocketGlobalService } from './socket-global.service';
import { TelemedService } from './telemed.service';
import { WaitingRoomNotices } from './waiting-room-notices.service';

/**
 * The two ids serve different ends: 7 makes the sender's name `pt7`, while 31 becomes the id of
 * the message notice.
 */
const amal = { id: '1', id_login_patient: 31, patient: { id_patient: '7', name: 'Amal', phone: null } } as TeleconsultRecord;

describe('WaitingRoomNotices', () => {
  let app: TestApp;
  let notices: WaitingRoomNotices;
  let server: FakeSocket;
  let socket: SocketGlobalService;
  let store: DeviceStore;

  beforeEach(async () => {
    app = new TestApp();
    notices = TestBed.inject(WaitingRoomNotices);
    socket = TestBed.inject(SocketGlobalService);
    store = TestBed.inject(DeviceStore);
    // The notices subscribe before the sign-in, and the first socket can be picked up only after
    // it.
    notices.start();
    await app.signIn(doctor);
    await settled();
    server = app.sockets[0]!;
  });
  afterEach(() => vi.restoreAllMocks());

  it('keeps the lines of patients, and shows those of patients who wait', async () => {
    server.hear('user-changed', { event: 'join', user: amal });
    expect({ text: notices.msg(), fresh: notices.new_msg() }).toEqual({ text: "Amal rejoint votre salle d'attente", fresh: true });
    // Amal has joined, so `pt7` is found among those who wait and her line is shown and stored.
    // `pt8` has not, so his line is only stored, and the notice still names Amal though he wrote
    // last.
    server.hear('receive_msg', { from: 'pt7', msg: 'Bonjour', created: '' });
    server.hear('receive_msg', { from: 'pt8', msg: 'Docteur ?', created: '' });
    await settled();
    expect(TestBed.inject(MessageNotices).newMsg()).toEqual({ id: '31', name: 'Amal', txt: 'Bonjour' });
    expect(socket.users_connected()[0]?.has_msg).toBe(1);
    expect(await store.get('pt7')).toEqual([{ from: 'pt7', to: 'dr4', msg: 'Bonjour' }]);
    expect(await store.get('pt8')).toEqual([{ from: 'pt8', to: 'dr4', msg: 'Docteur ?' }]);
  });

  it('tells a patient when his doctor comes and goes', async () => {
    await speakFrench();
    TestBed.inject(TelemedService).connectSocket('join', { ...amal, id_doctor: '4' });
    await settled();
    const heard = [
      { event: 'doctor left' },
      { event: 'doctor joined', user: {} },
      { event: 'doctor joined', user: {} },
      { event: 'doctor left', nb: 1 },
    ].map((change) => {
      // Emptied before each change, so that an empty text afterwards means that this change showed
      // nothing.
      notices.msg.set('');
      app.sockets[1]!.hear('doctor-changed', change);
      return notices.msg();
    });
    // Nobody has gone who was never there, and the server may say twice that he is.
    expect(heard).toEqual(['', "dr rejoint votre salle d'attente", '', "dr quitte votre salle d'attente"]);
  });

  // `receive` uses the sender as the key in the store, so only `pt` followed by digits may pass:
  // `pt` has no digit, `pt7x` ends in a letter and `null` is no string. Comparing the whole
  // storage also finds a line written under another key.
  it.each(['access_token', 'lang', 'dr4', 'pt', 'pt7x', null])('stores nothing for a sender called %j', async (from) => {
    const before = JSON.stringify(localStorage);
    server.hear('receive_msg', { from, msg: 'x', created: '' });
    await settled();
    expect(JSON.stringify(localStorage)).toBe(before);
  });

  it('is silent once the server has ended the session', async () => {
    // The handler for calls throws, so that a ring after the end of the session cannot pass for
    // silence.
    TestBed.inject(TelemedService).connectSocket('jointocall', doctor, () => {
      throw new Error('rings');
    });
    await settled();
    const refused = TestBed.inject(Requests)
      .read('inbox/', {})
      .catch(() => undefined);
    // The 401 ends the session; the refused read is caught above because its failure is expected
    // here.
    app.requests('inbox/')[0]!.flush('', { status: 401, statusText: 'Unauthorized' });
    await refused;
    await settled();
    expect(app.sockets[1]?.take()).toContain('disconnect_from_call');
    app.sockets[1]?.hear('call-doctor', { id: 1, from: { id_patient: '7', name: 'Amal', phone: '' } });
    server.hear('receive_msg', { from: 'pt7', msg: 'Bonjour', created: '' });
    await settled();
    expect(TestBed.inject(MessageNotices).newMsg()).toBeNull();
    expect(await store.get('pt7')).toBeNull();
  });
});
