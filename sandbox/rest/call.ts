import { isPatientOf } from '../world/appointments.ts';
import type { Appointment, Doctor, Login, Patient, Session } from '../world/entities.ts';
import { readId } from '../world/table.ts';
import type { World } from '../world/world.ts';
import type { Form } from './form.ts';

/** Ends a call with an HTTP status. 401 logs the app out; 400 and 402 make it show a fixed text; 422 is for forms that the app should never send. */
export class Refusal extends Error {
  readonly status: 400 | 401 | 402 | 403 | 404 | 422;

  constructor(status: Refusal['status'], message: string) {
    super(message);
    this.status = status;
  }
}

/** One request to an endpoint: who asks, and what. */
export class Call {
  readonly world: World;
  readonly form: Form;
  private readonly bearer: string;

  constructor(world: World, form: Form, authorization: string) {
    this.world = world;
    this.form = form;
    this.bearer = authorization.replace(/^Bearer\s+/i, '').trim();
  }

  get action(): string {
    return this.form.text('action');
  }

  /** The caller's session, if any. A form that repeats token or id must name the same one. */
  maybeSession(): Session | undefined {
    const jwt = this.form.maybe('jwt');
    const session = this.world.session(this.bearer || jwt);
    const agrees = (!jwt || jwt === session?.token) && [session?.idToken, ''].includes(this.form.text('id_token'));
    return agrees ? session : undefined;
  }

  session(): Session {
    const session = this.maybeSession();
    if (!session) throw new Refusal(401, 'No live session');
    return session;
  }

  /** The signed-in login; an id in one of the named fields must be that of this login. */
  login(...fields: string[]): Login {
    const login = this.world.logins.at(this.session().login);
    this.own(login.id, fields);
    return login;
  }

  patient(...fields: string[]): Patient {
    const patient = this.world.patientOf(this.session().login);
    if (!patient) throw new Refusal(403, 'For patients only');
    this.own(patient.id, fields);
    return patient;
  }

  maybePatient(): Patient | undefined {
    const session = this.maybeSession();
    return session && this.world.patientOf(session.login);
  }

  /** The signed-in doctor, or the doctor of the signed-in secretary. */
  doctor(...fields: string[]): Doctor {
    const doctor = this.world.doctorOf(this.session().login);
    if (!doctor) throw new Refusal(403, 'For doctors and secretaries only');
    this.own(doctor.id, fields);
    return doctor;
  }

  /** A record named by its id must exist and belong to the caller. */
  owned<T>(record: T | undefined, belongs: (record: T) => boolean): T {
    if (!record) throw new Refusal(404, 'Unknown record');
    if (!belongs(record)) throw new Refusal(403, 'Somebody else’s record');
    return record;
  }

  /** Whether the caller is the appointment's patient, or belongs to its practice. */
  concerns(appointment: Appointment): boolean {
    const login = this.maybeSession()?.login;
    if (login === undefined) return false;
    const patient = this.world.patientOf(login);
    return appointment.doctor === this.world.doctorOf(login)?.id || (!!patient && isPatientOf(appointment, patient.id));
  }

  private own(id: number, fields: string[]): void {
    for (const field of fields) {
      const sent = this.form.text(field);
      if (sent && readId(sent) !== id) throw new Refusal(403, `Not your own ${field}`);
    }
  }
}

/** Answers a call with a JSON value; nothing becomes a plain success. */
export type Endpoint = (call: Call) => unknown;

/** One endpoint whose `action` field chooses what it does; "" is the call without one. */
export function byAction(actions: Record<string, Endpoint>): Endpoint {
  const table = new Map(Object.entries(actions));
  return (call) => {
    const handle = table.get(call.action);
    if (!handle) throw new Refusal(404, `Unknown action «${call.action}»`);
    return handle(call);
  };
}
