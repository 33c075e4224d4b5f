import { randomBytes } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { fillWorld } from '../data/fill.ts';
import type { Appointment, Doctor, Login, Message, OutboxItem, Patient, PhoneCall, Secretary, Session } from './entities.ts';
import { fullName, titledFr } from './names.ts';
import { hashPassword } from './passwords.ts';
import { Tables } from './tables.ts';

/** What other services listen to. Listeners stay when the data is made afresh. */
interface WorldEvents {
  /** A text message, an e-mail or a push went out. */
  outbox: [OutboxItem];
  /** A message was stored: its recipient's chat channel announces its id. */
  message: [Message];
  /** A patient rings a doctor's phone line. */
  ring: [PhoneCall];
  /** All connections to the real-time server break. */
  breakdown: [];
  reset: [];
}

/** Who a session belongs to, as its token says: texts, "" where the role has none. */
export interface Identity {
  id_login: string;
  id_token: string;
  id_doctor: string;
  id_patient: string;
  id_secretary: string;
}

/** The one world behind every service: what one changes, the others show. */
export class World extends Tables {
  readonly events = new EventEmitter<WorldEvents>();
  /** The address under which the app reached the platform last: pictures and links lead there. */
  site = 'http://localhost';

  constructor() {
    super();
    fillWorld(this);
  }

  /** Back to the demo data; every session ends. */
  reset(): void {
    Object.assign(this, new Tables());
    fillWorld(this);
    this.events.emit('reset');
  }

  /** The platform's web host: pictures, files and pages. */
  get web(): string {
    return `${this.site}/web`;
  }

  openSession(login: Login): Session {
    const idToken = randomBytes(16).toString('hex');
    const session = this.sessions.add({ login: login.id, idToken, token: '', ip: null, device: null, ended: false });
    const part = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url');
    // The whole text is looked up, so nothing has to verify the last part.
    session.token = `${part({ typ: 'JWT', alg: 'HS256' })}.${part({ data: this.identity(session) })}.${randomBytes(32).toString('base64url')}`;
    return session;
  }

  /** A new password signs out every other phone, also that of somebody who had learnt the old password. */
  setPassword(login: Login, password: string, current?: Session): void {
    login.password = hashPassword(password);
    for (const session of this.sessions.where((one) => one.login === login.id && one !== current)) session.ended = true;
  }

  /** The live session of a whole token text. */
  session(token: string | null | undefined): Session | undefined {
    return token ? this.sessions.find((session) => session.token === token && !session.ended) : undefined;
  }

  /** The live session of an `id_token`. */
  sessionById(idToken: unknown): Session | undefined {
    return idToken ? this.sessions.find((session) => session.idToken === idToken && !session.ended) : undefined;
  }

  identity(session: Session): Identity {
    const text = (id: number | undefined): string => (id === undefined ? '' : String(id));
    return {
      id_login: String(session.login),
      id_token: session.idToken,
      id_doctor: text(this.doctorOf(session.login)?.id),
      id_patient: text(this.patientOf(session.login)?.id),
      id_secretary: text(this.secretaryOf(session.login)?.id),
    };
  }

  loginOf(email: string): Login | undefined {
    return this.logins.find((login) => login.email === email);
  }

  /** The doctor who signs in with this address. */
  doctorBy(email: string): Doctor | undefined {
    return this.doctorOf(this.loginOf(email)?.id ?? 0);
  }

  patientBy(email: string): Patient | undefined {
    return this.patientOf(this.loginOf(email)?.id ?? 0);
  }

  patientOf(login: number): Patient | undefined {
    return this.patients.find((patient) => patient.login === login);
  }

  secretaryOf(login: number): Secretary | undefined {
    return this.secretaries.find((secretary) => secretary.login === login);
  }

  /** The doctor behind a login, or the doctor of the secretary behind it. */
  doctorOf(login: number): Doctor | undefined {
    return this.doctors.find((doctor) => doctor.login === login) ?? this.doctors.get(this.secretaryOf(login)?.doctor);
  }

  /** The doctor's own login first, then his secretaries'. */
  practiceLogins(doctor: Doctor): number[] {
    return [doctor.login, ...this.secretaries.where((secretary) => secretary.doctor === doctor.id).map((secretary) => secretary.login)];
  }

  /** The display name of the person behind a login. */
  nameOf(login: number): string {
    const patient = this.patientOf(login);
    if (patient) return fullName(patient);
    const secretary = this.secretaryOf(login);
    if (secretary) return secretary.name;
    const doctor = this.doctorOf(login);
    return doctor ? titledFr(doctor) : '';
  }

  appointmentByKey(key: string | null | undefined): Appointment | undefined {
    return key ? this.appointments.find((appointment) => appointment.video?.key === key && appointment.status !== 'deleted') : undefined;
  }

  sendText(phone: string, text: string, login: number | null = null): void {
    this.send({ way: 'sms', to: phone, login, devices: [], title: '', text, push: null });
  }

  sendEmail(address: string, title: string, text: string, login: number | null = null): void {
    this.send({ way: 'email', to: address, login, devices: [], title, text, push: null });
  }

  /** A push to every phone of a login; `type` and `detail` tell the app where it leads. */
  sendPush(login: number, title: string, text: string, type: string, detail: unknown): void {
    const devices = this.pushDevices.where((device) => device.login === login).map((device) => device.token);
    this.send({ way: 'push', to: this.nameOf(login), login, devices, title, text, push: { type, detail } });
  }

  private send(item: Omit<OutboxItem, 'id' | 'at'>): void {
    this.events.emit('outbox', this.outbox.add({ ...item, at: new Date() }));
  }
}
