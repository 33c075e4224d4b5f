/*
 * Carries the live side of a teleconsultation over Socket.IO: patients enter a waiting room, their
 * doctor learns who is there, and call signals and chat lines pass between the two. A connection
 * takes on an address by joining a Socket.IO room, a patient through 'join' and a doctor through
 * 'join_doctor'. Two presences shared by the connections remember who waits and which doctors are
 * there. Call signals and chat lines go out only once a waiting entry is found that pairs both
 * ends, so joining must come first.
 */
import type { Server, Socket } from 'socket.io';
import { type Fields, fieldsOf } from '../world/fields.ts';
import { readId } from '../world/table.ts';
import { waitingRecord } from '../world/views/teleconsult.ts';
import type { World } from '../world/world.ts';
import { peer, relayable } from './payloads.ts';
import { Presence } from './presence.ts';

interface Waiting {
  patient: string;
  doctor: string;
  record: Fields;
}

/** Where patients wait for their doctor, are called by him and exchange lines with him. */
export class WaitingRooms {
  readonly #io: Server;
  readonly #world: World;
  readonly #terse: boolean;
  readonly #waiting: Presence<Waiting>;
  readonly #doctors: Presence<string>;

  /** `terse`: the end of a call says only what every server says, and a patient who comes later isn't told that his doctor is there. */
  constructor(io: Server, world: World, patience: number, terse: boolean) {
    this.#io = io;
    this.#world = world;
    this.#terse = terse;
    this.#waiting = new Presence<Waiting>(patience, ({ doctor, record }) => {
      io.to(doctor).emit('user-changed', { event: 'patient left', user: record, nb: this.#waitingFor(doctor).length });
    });
    this.#doctors = new Presence<string>(patience, (doctor) => this.#announce(doctor));
  }

  connect(socket: Socket): void {
    // Both belong to this one connection and stay unset until 'join_doctor' succeeds. An empty
    // doctor matches no waiting entry, because 'join' refuses entries without a doctor.
    let doctor = '';
    let caller: unknown;

    socket.on('join', (sent: unknown) => {
      const record = this.#record(fieldsOf(sent));
      const waiting = record && {
        record,
        patient: peer('pt', fieldsOf(record['patient'])['id_patient']),
        doctor: peer('dr', record['id_doctor']),
      };
      if (!waiting?.patient || !waiting.doctor) return;
      void socket.join(waiting.patient);
      // The key holds the record's id too, so a patient with two consultations has two entries.
      // Entering comes before the count below, so that nb can include the newcomer.
      this.#waiting.enter(`${waiting.patient} ${String(record?.['id'])}`, socket.id, waiting);
      const joined = { event: 'patient joined', user: record, nb: this.#waitingFor(waiting.doctor).length };
      this.#io.to(waiting.doctor).emit('user-changed', joined);
      socket.emit('user-changed', joined);
      if (!this.#terse) socket.emit('doctor-changed', this.#presenceOf(waiting.doctor));
    });

    socket.on('join_doctor', (identity: unknown) => {
      // The doctor's address comes from the session behind the token, not from an id in the
      // message.
      const session = this.#world.sessionById(fieldsOf(identity)['id_token']);
      const own = session && this.#world.doctorOf(session.login);
      if (!own) return;
      doctor = peer('dr', own.id);
      caller = relayable(this.#world.identity(session));
      void socket.join(doctor);
      this.#doctors.enter(doctor, socket.id, doctor);
      this.#announce(doctor);
      // Replays those already waiting to this socket alone, with nb rising 1, 2, 3 as if they had
      // just come in one after another.
      this.#waitingFor(doctor).forEach(({ record }, index) =>
        socket.emit('user-changed', { event: 'patient joined', user: record, nb: index + 1 }),
      );
    });

    // Only a doctor and a patient who meet in a waiting room reach each other, each under his own name.
    const partner = (to: unknown, from?: unknown): string => {
      const met = this.#waiting
        .all()
        .find(
          (waiting) =>
            (to === waiting.patient && doctor === waiting.doctor && (from ?? doctor) === doctor)
            || (to === waiting.doctor && socket.rooms.has(waiting.patient) && (from ?? waiting.patient) === waiting.patient),
        );
      return met ? String(to) : '';
    };
    const relay = (event: string, to: string, ...payload: unknown[]): void => {
      if (to) this.#io.to(to).emit(event, ...payload.map((one) => relayable(one)));
    };

    socket.on('make_call', (call: unknown) => {
      const { to, ioSocket } = fieldsOf(call);
      const patient = partner(peer('pt', fieldsOf(to)['id_patient']));
      // The caller's identity is the one kept at 'join_doctor'; a 'from' in the message is
      // ignored.
      relay('user-call', patient, { from: caller, to, ioSocket });
    });
    const doctorOf = (signal: unknown) => partner(peer('dr', fieldsOf(fieldsOf(signal)['data'])['id_doctor']));
    // The doctor hears no more than that somebody is on his way.
    socket.on('call_will_join', (signal: unknown) => relay('user_will_join_call', doctorOf(signal)));
    socket.on('accept_call', (signal: unknown) => relay('user_accept_call', doctorOf(signal), signal));
    const endCall = (signal: unknown) => {
      const { user, from, jitsi } = fieldsOf(signal);
      relay('cancel_call', partner(user, from), this.#terse ? { jitsi } : signal);
    };
    socket.on('end_call', endCall);
    socket.on('end_call_jitsi', endCall);
    socket.on('send_msg', (line: unknown) => {
      const { user, from, msg } = fieldsOf(line);
      if (typeof from === 'string' && typeof msg === 'string') {
        relay('receive_msg', partner(user, from), { from, msg, created: new Date().toISOString() });
      }
    });

    socket.on('disconnect', (reason) => {
      // This reason means that the client itself called disconnect. Any other, such as a lost
      // transport, counts as cut off.
      const cutOff = reason !== 'client namespace disconnect';
      this.#waiting.leave(socket.id, cutOff);
      this.#doctors.leave(socket.id, cutOff);
    });
  }

  clear(): void {
    this.#waiting.clear();
    this.#doctors.clear();
  }

  /** The platform's own record of a teleconsultation that it knows, if the key fits; an unknown one as it came, so that a test can play a patient whom nobody knows. */
  #record(sent: Fields): Fields | undefined {
    const known = this.#world.appointments.get(readId(sent['id']));
    // An unknown appointment is refused if it names a patient on file, so a made-up id can't be
    // used to pose as him.
    if (!known) return this.#world.patients.get(readId(fieldsOf(sent['patient'])['id_patient'])) ? undefined : fieldsOf(relayable(sent));
    return known.video && known.video.key === sent['key'] ? waitingRecord(this.#world, known) : undefined;
  }

  #waitingFor(doctor: string): Waiting[] {
    return this.#waiting.all().filter((waiting) => waiting.doctor === doctor);
  }

  #presenceOf(doctor: string): Fields {
    const nb = this.#waitingFor(doctor).length;
    return this.#doctors.has(doctor) ? { event: 'doctor joined', user: { id_doctor: doctor.slice(2) }, nb } : { event: 'doctor left', nb };
  }

  #announce(doctor: string): void {
    const patients = this.#waitingFor(doctor).map(({ patient }) => patient);
    // The check matters: given an empty list of rooms, Socket.IO would emit to every client.
    if (patients.length) this.#io.to(patients).emit('doctor-changed', this.#presenceOf(doctor));
  }
}
