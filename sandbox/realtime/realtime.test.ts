/*
 * Drives the real-time server through real socket.io clients, each test against a sandbox of its
 * own. A test emits what the app would send and then takes the answers one by one out of a
 * client's log, which holds only what has not been read yet. Waiting for an event therefore also
 * puts the steps in order, and a log that is empty at the end proves that nothing unexpected came.
 * The scenarios cover waiting rooms, phone lines, broken connections and senders who are not who
 * they claim to be.
 */
import type { Socket } from 'socket.io-client';
import { io } from 'socket.io-client';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Sandbox } from '../server.ts';
import { startSandbox } from '../server.ts';
import { waitingRecord } from '../world/views/teleconsult.ts';

type Payload = Record<string, unknown>;

let sandbox: Sandbox;
/**
 * Filled by `client` and closed after each test, before the sandbox, so that no client goes on
 * trying to reconnect.
 */
let sockets: Socket[] = [];
beforeEach(async () => {
  sandbox = await startSandbox();
});
afterEach(async () => {
  for (const socket of sockets) socket.close();
  sockets = [];
  await sandbox.close();
});

/** A client as the app has it, with everything that it heard. */
function client() {
  // `forceNew` gives each client its own connection; otherwise those to the same address could
  // share one. The short delay brings a broken client back well within the server's 4000 ms of
  // patience.
  const socket = io(sandbox.url, { transports: ['polling'], forceNew: true, reconnectionDelay: 100 });
  const heard: [string, unknown][] = [];
  socket.onAny((event: string, payload: unknown) => heard.push([event, payload]));
  sockets.push(socket);
  // Waits up to three seconds for an event of this name, then removes the oldest one and returns
  // its payload. A second call thus waits for the next event, and events of other names stay in
  // the log.
  const next = async (event: string): Promise<Payload> => {
    await expect.poll(() => heard.some(([name]) => name === event), { timeout: 3000, message: `no ${event}` }).toBe(true);
    return heard.splice(
      heard.findIndex(([name]) => name === event),
      1,
    )[0]![1] as Payload;
  };
  // What nobody has read yet, in order of arrival.
  const names = () => heard.map(([event]) => event);
  return { socket, heard, next, names };
}

/**
 * What the app holds after a login: the world opens a session for the address and gives its
 * identity. The address must exist in the sandbox's data.
 */
const identity = (email: string) => {
  const { world } = sandbox;
  return world.identity(world.openSession(world.loginOf(email)!));
};

const amirasRecord = (): Payload => waitingRecord(sandbox.world, sandbox.world.appointmentByKey('amira2paid')!);

// Follows one visit from the waiting room through a call and a chat message to the patient's
// departure.
test('a patient and a doctor meet, call and end, and no credentials travel', async () => {
  const record = amirasRecord();
  // The names of the two parties, "pt" or "dr" and the id, as the messages below use them.
  const [pt, dr] = [`pt${(record['patient'] as Payload)['id_patient'] as string}`, `dr${record['id_doctor'] as string}`];
  const patient = client();
  // One field is altered on purpose: the answer must carry the doctor of the stored record, not
  // the text sent.
  patient.socket.emit('join', { ...record, doctor: 'changed on the way' });
  expect(await patient.next('user-changed')).toMatchObject({ user: { jitsi: record['jitsi'], doctor: record['doctor'] } });
  // A patient who arrives first hears this although no doctor has been there yet.
  expect(await patient.next('doctor-changed')).toMatchObject({ event: 'doctor left' });

  const doctor = client();
  const doctorIdentity = identity('docteur@vantu.tn');
  doctor.socket.emit('join_doctor', doctorIdentity);
  // The doctor joins second and still learns who is waiting; `nb` is the number of patients.
  expect(await doctor.next('user-changed')).toMatchObject({ event: 'patient joined', nb: 1, user: { id: record['id'] } });
  expect(await patient.next('doctor-changed')).toMatchObject({ user: { id_doctor: record['id_doctor'] } });

  doctor.socket.emit('make_call', { from: doctorIdentity, to: record['patient'], ioSocket: 'doctor-socket' });
  expect(await patient.next('user-call')).toMatchObject({ ioSocket: 'doctor-socket' });
  // Names both ends of the call by socket, spelled as the protocol has it.
  const signal = { data: record, SenderSocket: 'doctor-socket', ReciverSocket: patient.socket.id };
  patient.socket.emit('call_on_join', signal);
  patient.socket.emit('call_will_join', signal);
  patient.socket.emit('accept_call', signal);
  // This event carries no payload, so the log holds undefined for it.
  expect(await doctor.next('user_will_join_call')).toBeUndefined();
  expect(await doctor.next('user_accept_call')).toMatchObject({ data: { jitsi: record['jitsi'] }, SenderSocket: 'doctor-socket' });
  doctor.socket.emit('send_msg', { user: pt, from: dr, msg: 'Bonjour' });
  // `toEqual` allows no further field; the time is added by the server and must be ISO text with
  // milliseconds.
  expect(await patient.next('receive_msg')).toEqual({
    from: dr,
    msg: 'Bonjour',
    created: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/) as string,
  });
  doctor.socket.emit('end_call_jitsi', { user: pt, SenderSocket: 'doctor-socket', jitsi: true });
  expect(await patient.next('cancel_call')).toMatchObject({ jitsi: true });

  // Closing is a deliberate leave. The news must come within the three seconds that `next` waits,
  // less than the patience for broken connections, so it cannot have waited for that.
  patient.socket.close();
  expect(await doctor.next('user-changed')).toMatchObject({ event: 'patient left', nb: 0, user: { id: record['id'] } });
  expect(JSON.stringify([...patient.heard, ...doctor.heard])).not.toContain(doctorIdentity.id_token);
});

test('phones of the protocol’s former generation are answered, too', async () => {
  // `EIO=3` asks for the older protocol, which the server refuses unless `allowEIO3` is set.
  expect((await fetch(`${sandbox.url}/socket.io/?EIO=3&transport=polling`)).status).toBe(200);
});

// Speaks the transport by hand with plain requests, since a client library would not poll after
// its own good-bye.
test('a question for news that comes after the good-bye is answered, one of an unknown connection is refused', async () => {
  // With a body it sends packets to the server, without one it asks for news.
  const ask = (id: string, said?: string) =>
    fetch(`${sandbox.url}/socket.io/?EIO=4&transport=polling&sid=${id}`, said ? { method: 'POST', body: said } : {});
  const greeting = await (await fetch(`${sandbox.url}/socket.io/?EIO=4&transport=polling`)).text();
  // The first character is the packet's type, the rest is JSON with the connection's id.
  const { sid } = JSON.parse(greeting.slice(1)) as { sid: string };
  // The packet "1" closes the connection, so the question that follows comes too late on purpose.
  await ask(sid, '1');
  expect((await ask(sid)).status).toBe(200);
  // An id that never belonged to a connection still gets the transport's own refusal.
  expect((await ask('unknown')).status).toBe(400);
});

test('the call of a doctor names him without the keys of his session', async () => {
  const patient = client();
  patient.socket.emit('join', amirasRecord());
  await patient.next('user-changed');
  const doctor = client();
  const from = identity('docteur@vantu.tn');
  doctor.socket.emit('join_doctor', from);
  await doctor.next('user-changed');
  doctor.socket.emit('make_call', { from, to: amirasRecord()['patient'], ioSocket: 'x' });
  // Compared exactly: a token or login left in `from` would fail here.
  expect(await patient.next('user-call')).toEqual({
    from: { id_doctor: from.id_doctor, id_patient: '', id_secretary: '' },
    to: amirasRecord()['patient'],
    ioSocket: 'x',
  });
});

// Breaks the transport below the socket, which the server must treat as an interruption and not as
// a leave.
test('a patient whose connection breaks and comes back is not announced as gone', async () => {
  const doctor = client();
  doctor.socket.emit('join_doctor', identity('docteur@vantu.tn'));
  const patient = client();
  // Runs at each connection, so the patient joins again by himself after the break.
  patient.socket.on('connect', () => patient.socket.emit('join', amirasRecord()));
  await doctor.next('user-changed');
  await patient.next('user-changed');
  patient.socket.io.engine.close();
  // The second answer to the patient shows that he has come back and joined.
  await patient.next('user-changed');
  // The oldest unread news must be the return; a departure announced in between would be read here
  // first and fail.
  expect(await doctor.next('user-changed')).toMatchObject({ event: 'patient joined' });
  // Serves as a marker: once the doctor has heard it, what was sent to him earlier has arrived
  // too, and the log can be checked for leftovers.
  patient.socket.emit('end_call', { user: `dr${amirasRecord()['id_doctor'] as string}`, jitsi: false });
  await doctor.next('cancel_call');
  expect(doctor.names()).toEqual([]);
});

// Each refused attempt is followed by one that is accepted, and the doctor must hear only the
// accepted ones.
test('strangers are not heard: a wrong key, a foreign session, a borrowed name, a visit that nobody has booked for a known patient', async () => {
  const record = amirasRecord();
  const doctor = client();
  doctor.socket.emit('join_doctor', identity('docteur@vantu.tn'));
  const stranger = client();
  stranger.socket.emit('join', { ...record, key: 'guessed' });
  stranger.socket.emit('join_doctor', { id_doctor: record['id_doctor'], id_token: 'guessed' });
  stranger.socket.emit('send_msg', { user: `dr${record['id_doctor'] as string}`, from: 'pt1', msg: 'spam' });
  stranger.socket.emit('join', { id: 'test', id_doctor: record['id_doctor'], patient: record['patient'] });
  // A teleconsultation of a patient whom the platform does not know is taken as it comes.
  stranger.socket.emit('join', { id: 'test', id_doctor: record['id_doctor'], patient: { id_patient: '9', name: 'Test' } });
  // The first news is about the unknown patient, so none of the three joins before it was
  // announced.
  expect(await doctor.next('user-changed')).toMatchObject({ user: { id: 'test' } });
  // This socket has joined as `pt9`: a message in the name of `pt8` is dropped, the next one gets
  // through.
  stranger.socket.emit('send_msg', { user: `dr${record['id_doctor'] as string}`, from: 'pt8', msg: 'spam' });
  stranger.socket.emit('send_msg', { user: `dr${record['id_doctor'] as string}`, from: 'pt9', msg: 'hello' });
  expect(await doctor.next('receive_msg')).toMatchObject({ from: 'pt9', msg: 'hello' });
  expect(doctor.names()).toEqual([]);
});

// Doctor and secretary share one line, so the test follows what each device hears of the same
// call.
test('a phone line: presence is kept up to date, a call rings, is answered and ends', async () => {
  const { id_doctor: id } = identity('docteur@vantu.tn');
  const [patient, doctor, secretary] = [client(), client(), client()];
  const from = { id_patient: '2001', name: 'Amira Trabelsi', phone: '20000000' };
  patient.socket.emit('jointocall', from);
  patient.socket.emit('checkconnectivity', { to_check: `dr${id}`, checker: 'pt2001' });
  // Nobody has joined the doctor's line yet; the later true comes without asking again.
  expect(await patient.next('checked')).toBe(false);
  doctor.socket.emit('jointocall', identity('docteur@vantu.tn'));
  expect(await patient.next('checked')).toBe(true);
  secretary.socket.emit('jointocall', identity('secretaire@vantu.tn'));
  // Her session stands for the doctor's line, so she checks under his name. The reply proves that
  // her join was handled before the call rings.
  secretary.socket.emit('checkconnectivity', { to_check: `dr${id}`, checker: `dr${id}` });
  await secretary.next('checked');

  patient.socket.emit('patient_make_call', { id: '5', from, to: { id, name: 'Dr' }, ioSocket: patient.socket.id });
  const call = await doctor.next('call-doctor');
  // The receiver's copy lacks `to`.
  expect(call).toEqual({ id: '5', from, ioSocket: patient.socket.id });
  await secretary.next('call-doctor');
  // Answers with that copy: the caller and the number are enough to find the call.
  secretary.socket.emit('patient_call_will_join', call);
  await patient.next('doctor_accept_call');
  // The doctor's own device stops ringing because the secretary has answered.
  await doctor.next('call_missed');
  // The added `to` makes no difference, as it is not part of the call's key.
  patient.socket.emit('patient_call_disconnect', { ...call, to: { id } });
  await secretary.next('close_jitsi');

  secretary.socket.emit('disconnect_from_call');
  doctor.socket.emit('disconnect_from_call');
  // The line is free only when both devices have left; the first departure alone sends nothing.
  expect(await patient.next('checked')).toBe(false);
});
