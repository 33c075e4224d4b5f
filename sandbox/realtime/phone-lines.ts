/*
 * Keeps the phone lines on which patients call doctors through socket.io. A socket first says who
 * it is with `jointocall`; the name that results, such as `dr7` or `pt2001`, decides its room and
 * what its later events may do. Calls wait in a map from ringing until they end, and each event
 * about a call is passed to the other party's room, so every device on that line hears it.
 * Presence tells the patients who watch a doctor whether he can be called, and ends the unanswered
 * calls of a patient who is gone.
 */
import type { Server, Socket } from 'socket.io';
import { fieldsOf } from '../world/fields.ts';
import { fullName } from '../world/names.ts';
import type { World } from '../world/world.ts';
import { peer, relayable } from './payloads.ts';
import { Presence } from './presence.ts';

/**
 * Both parties are stored as room names such as `pt2001`, ready for comparison with a socket's own
 * name.
 */
interface Call {
  patient: string;
  doctor: string;
  /**
   * Set by the doctor's side only, once; it decides whether his other devices still have to be
   * told.
   */
  answered: boolean;
}

/** Rooms of the phone lines, apart from those of the waiting rooms: one person can be in both. */
const line = (who: string): string => `line ${who}`;

/** A doctor's phone line: who takes his calls, which patients see that, and the calls between them. */
export class PhoneLines {
  readonly #io: Server;
  readonly #world: World;
  /**
   * The value kept for a person is his name, because that is all `#gone` receives.
   */
  readonly #present: Presence<string>;
  /** Patients who look at a doctor's profile, by doctor. */
  readonly #checks = new Map<string, Set<string>>();
  /**
   * By caller and number, as `#key` writes them: `pt2001 5`.
   */
  readonly #calls = new Map<string, Call>();

  constructor(io: Server, world: World, patience: number) {
    this.#io = io;
    this.#world = world;
    this.#present = new Presence<string>(patience, (who) => this.#gone(who));
    // A patient who is played from the sandbox's page has no socket.
    world.events.on('ring', (call) => {
      // The request is shaped like one that a patient's app sends, so that `#key` finds the same
      // call when the doctor's copy comes back.
      const [patient, doctor] = [world.patients.at(call.patient), peer('dr', call.doctor)];
      const request = {
        id: String(call.id),
        from: { id_patient: String(patient.id), name: fullName(patient), phone: patient.phone ?? '' },
      };
      this.#calls.set(this.#key(request), { patient: `pt${patient.id}`, doctor: doctor ?? '', answered: false });
      if (doctor) this.#io.to(line(doctor)).emit('call-doctor', request);
    });
  }

  /**
   * `own` belongs to this one socket and is empty until it has joined; the handlers compare it
   * with the names that a payload claims.
   */
  connect(socket: Socket): void {
    let own = '';
    // A cut-off connection leaves its person present for the time of patience; a deliberate leave
    // counts at once if it was his last.
    const leave = (cutOff: boolean) => {
      if (own) void socket.leave(line(own));
      own = '';
      this.#present.leave(socket.id, cutOff);
    };

    socket.on('jointocall', (identity: unknown) => {
      const who = this.#who(identity);
      if (!who) return;
      // A socket stands for one person at a time: taking another name first gives up the former,
      // without any delay.
      if (own && own !== who) leave(false);
      own = who;
      void socket.join(line(who));
      if (this.#present.enter(who, socket.id, who)) this.#tell(who);
      // A patient who comes back hears the current state of the doctors he was watching, as it may
      // have changed while he was cut off.
      for (const [doctor, checkers] of this.#checks) if (checkers.has(who)) socket.emit('checked', this.#present.has(doctor));
    });
    socket.on('disconnect_from_call', () => leave(false));
    // This reason means that the client itself disconnected; with any other he may come back.
    socket.on('disconnect', (reason) => leave(reason !== 'client namespace disconnect'));

    socket.on('checkconnectivity', (check: unknown) => {
      const { to_check: doctor, checker } = fieldsOf(check);
      // Watching is possible only under one's own name, so nobody can sign up somebody else's
      // line.
      if (typeof doctor !== 'string' || typeof checker !== 'string' || checker !== own) return;
      this.#checks.set(doctor, (this.#checks.get(doctor) ?? new Set()).add(checker));
      socket.emit('checked', this.#present.has(doctor));
    });
    socket.on('closeChecker', (check: unknown) => {
      const { patient, doctor } = fieldsOf(check);
      if (patient === own) this.#checks.get(String(doctor))?.delete(own);
    });

    socket.on('patient_make_call', (call: unknown) => {
      // `to` only serves to find the doctor; he receives the rest of the request.
      const { to, ...request } = fieldsOf(call);
      const doctor = peer('dr', fieldsOf(to)['id']);
      // The caller named in `from` must be the person who joined on this socket.
      if (!doctor || !own || own !== this.#caller(call)) return;
      this.#calls.set(this.#key(call), { patient: own, doctor, answered: false });
      this.#io.to(line(doctor)).emit('call-doctor', relayable(request));
    });
    // The receiver's copy of a call has no `to`: its number and its caller tell which call it is.
    const party = (sent: unknown): { call: Call; other: string } | undefined => {
      const call = this.#calls.get(this.#key(sent));
      // Only the two parties can act on a call, even if somebody else knows its number and caller.
      if (!call || (own !== call.patient && own !== call.doctor)) return undefined;
      return { call, other: line(own === call.patient ? call.doctor : call.patient) };
    };
    socket.on('patient_call_will_join', (sent: unknown) => {
      const found = party(sent);
      if (!found) return;
      this.#io.to(found.other).emit('doctor_accept_call', relayable(sent));
      // The patient may send this event too, but only the first one from the doctor's side answers
      // the call.
      if (own !== found.call.doctor || found.call.answered) return;
      found.call.answered = true;
      // `socket.to` leaves out the sender: the doctor's other devices stop ringing, the one that
      // answered does not.
      socket.to(line(own)).emit('call_missed', relayable(sent));
    });
    const end = (event: string) => (sent: unknown) => {
      const found = party(sent);
      if (!found) return;
      // Removed before the news goes out, so a second ending of the same call finds nothing and is
      // ignored.
      this.#calls.delete(this.#key(sent));
      this.#io.to(found.other).emit(event, relayable(sent));
      // While nobody has answered, all the doctor's devices are ringing, so his refusal on one
      // must reach the others.
      if (!found.call.answered && own === found.call.doctor) socket.to(line(own)).emit(event, relayable(sent));
    };
    socket.on('patient_call_cancel', end('call_missed'));
    socket.on('patient_call_disconnect', end('close_jitsi'));
  }

  clear(): void {
    // Also cancels the waiting departures, so that none fires after the reset.
    this.#present.clear();
    this.#checks.clear();
    this.#calls.clear();
  }

  /** A receiver proves his session; a patient only gives a name, as the app has nothing else to send. */
  #who(sent: unknown): string {
    const identity = fieldsOf(sent);
    // The mere presence of `id_token` asks for a valid session: a wrong token gives no name at
    // all, not that of the patient it mentions.
    if (!('id_token' in identity)) return peer('pt', identity['id_patient']);
    const session = this.#world.sessionById(identity['id_token']);
    return session ? peer('dr', this.#world.doctorOf(session.login)?.id) || peer('pt', this.#world.patientOf(session.login)?.id) : '';
  }

  #caller(call: unknown): string {
    return peer('pt', fieldsOf(fieldsOf(call)['from'])['id_patient']);
  }

  #key(call: unknown): string {
    // The number becomes text, so 5 and "5" mean the same call; the caller is included because two
    // patients may use the same number.
    return `${this.#caller(call)} ${String(fieldsOf(call)['id'])}`;
  }

  /** Tells the patients who look at this doctor's profile whether somebody takes his calls. */
  #tell(doctor: string): void {
    for (const patient of this.#checks.get(doctor) ?? []) this.#io.to(line(patient)).emit('checked', this.#present.has(doctor));
  }

  #gone(who: string): void {
    // Presence has already dropped him, so the watchers hear false.
    this.#tell(who);
    for (const checkers of this.#checks.values()) checkers.delete(who);
    for (const [key, call] of this.#calls) {
      // An answered call outlives the caller's connection here; only one that still rings is
      // withdrawn.
      if (call.patient !== who || call.answered) continue;
      this.#calls.delete(key);
      // The payload is rebuilt from the key: `pt2001 5` gives the id "5" and the patient "2001".
      this.#io.to(line(call.doctor)).emit('call_missed', { id: key.split(' ')[1], from: { id_patient: who.slice(2) } });
    }
  }
}
