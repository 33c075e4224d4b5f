import { dashDayTime, slashDay, slashDayTime } from './dates.ts';
import type { Appointment, Doctor, Message, Notification, Patient, Payment, PhoneCall } from './entities.ts';
import { dayOnly } from './hours.ts';
import { appointmentLink, joinLink, shortened } from './links.ts';
import { titledAr, titledFr } from './names.ts';
import type { World } from './world.ts';

/** What one event sets off for others: notifications, messages, pushes and text messages. */

/** "TC57" for a teleconsultation, wherever visits and teleconsultations stand side by side. */
export const publicId = (appointment: Appointment): string => `${appointment.video ? 'TC' : ''}${appointment.id}`;

/** Visits and teleconsultations are counted apart: "57" names another one than "TC57". */
export function byPublicId(world: World, id: unknown): Appointment | undefined {
  const appointment = world.appointments.get(id);
  return appointment && publicId(appointment) === String(id) ? appointment : undefined;
}

/** A teleconsultation by its number, without the letters before it. */
export const teleconsultation = (world: World, id: string): Appointment | undefined => byPublicId(world, `TC${id}`);

export function notify(world: World, login: number, kind: Notification['kind'], about: number, sender: string, text: string): void {
  world.notifications.add({ login, kind, about, sender, text, created: new Date(), seen: false });
}

/** An appointment's day and hour; the day alone where the doctor receives by queue. */
const whenOf = (doctor: Doctor, appointment: Appointment): string =>
  (dayOnly(doctor, appointment) ? slashDay : slashDayTime)(appointment.start);

/** A patient has booked: the practice hears of it, the patient gets the appointment's link. */
export function tellOfBooking(world: World, appointment: Appointment): void {
  const doctor = world.doctors.at(appointment.doctor);
  const { name, phone, email } = appointment.given;
  const when = whenOf(doctor, appointment);
  for (const login of world.practiceLogins(doctor)) {
    notify(world, login, 'rdv', appointment.id, name, 'a demandé un rendez-vous');
    const detail = { id: publicId(appointment), date: dashDayTime(appointment.start) };
    world.sendPush(login, 'Nouveau rendez-vous', `${name} a demandé un rendez-vous le ${when}`, '/agenda', detail);
  }
  const text = `Votre demande de rendez-vous avec ${titledFr(doctor)} le ${when} est enregistrée. ${shortened(world, appointmentLink(world, appointment))}`;
  if (phone) world.sendText(phone, text);
  else if (email) world.sendEmail(email, 'Votre rendez-vous', text);
}

/** The practice has entered, confirmed, moved or cancelled an appointment: `what` tells which, as "est confirmé pour le". */
export function tellPatient(world: World, appointment: Appointment, what: string): void {
  const { login } = world.patients.at(appointment.patient);
  const { phone, email } = appointment.given;
  const doctor = world.doctors.at(appointment.doctor);
  const repaid = appointment.status === 'cancelled' && world.payments.find((one) => one.appointment === appointment.id && one.refunded);
  const text = `Votre rendez-vous avec ${titledFr(doctor)} ${what} ${whenOf(doctor, appointment)}.${repaid ? ' Votre paiement vous est remboursé.' : ''}`;
  notify(world, login, 'rdv', appointment.id, world.nameOf(doctor.login), text);
  world.sendPush(login, 'Rendez-vous', text, '/user-agenda', { id: publicId(appointment) });
  const link =
    appointment.video && appointment.status === 'confirmed'
      ? `Code ${appointment.video.key} : ${shortened(world, joinLink(world, appointment.video.key))}`
      : shortened(world, appointmentLink(world, appointment));
  if (phone) world.sendText(phone, `${text} ${link}`, login);
  else if (email) world.sendEmail(email, 'Votre rendez-vous', `${text} ${link}`, login);
}

/** Sends the reminders whose day has come. */
export function sendReminders(world: World, doctor: Doctor): void {
  for (const reminder of world.reminders.where((one) => one.doctor === doctor.id && !one.sent && one.day <= new Date())) {
    const { name, phone, language } = reminder;
    world.sendText(
      phone,
      language === 'ar'
        ? `${name}، يذكركم ${titledAr(doctor)} بأخذ موعدكم القادم.`
        : `${name}, le ${titledFr(doctor)} vous rappelle de prendre votre prochain rendez-vous.`,
    );
    reminder.sent = true;
  }
}

/** Stores a message; the recipient's chat channel announces it. */
export function sendMessage(world: World, fields: Pick<Message, 'from' | 'to' | 'text'> & Partial<Message>): Message {
  const message = world.messages.add({ sent: new Date(), read: false, question: null, appointment: null, files: [], ...fields });
  if (world.patientOf(message.to)) notify(world, message.to, 'inbox', message.from, world.nameOf(message.from), message.text ?? 'null');
  world.events.emit('message', message);
  return message;
}

/** A patient calls a doctor inside the app; missed until somebody has answered. */
export function ring(world: World, patient: Patient, doctor: Doctor): PhoneCall {
  const call = world.phoneCalls.add({ patient: patient.id, doctor: doctor.id, started: new Date(), outcome: 'missed', minutes: null });
  world.events.emit('ring', call);
  return call;
}

/** Settles the fee of a teleconsultation, once. */
export function pay(world: World, appointment: Appointment, currency: 'TND' | 'EUR'): Payment | undefined {
  const { video } = appointment;
  const known = world.payments.find((payment) => payment.appointment === appointment.id && !payment.refunded);
  if (!video || video.free || known) return known;
  video.currency = currency;
  const amount = (currency === 'EUR' ? video.feeEur : video.feeTnd) ?? 0;
  return world.payments.add({ appointment: appointment.id, amount, currency, paid: new Date(), refunded: false });
}

/** Gives back what was paid for a teleconsultation that will not take place. */
export function refund(world: World, appointment: Appointment): void {
  for (const payment of world.payments.where((one) => one.appointment === appointment.id)) payment.refunded = true;
}
