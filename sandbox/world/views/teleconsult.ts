/*
 * Describes a video appointment for its different readers. `teleconsultRecord` builds the full
 * record, and the other three spread it and then add or replace keys, so a field added there
 * reaches all of them. The replacements must come after the spread, or the full values would win.
 */
import { isPaid } from '../appointments.ts';
import { dayTime, dayTimeSeconds } from '../dates.ts';
import type { Appointment } from '../entities.ts';
import { fileUrl, fileUrls } from '../files.ts';
import { joinLink, shortened } from '../links.ts';
import type { World } from '../world.ts';
import { doctorLabel } from './doctor.ts';

/**
 * Only the statuses with a word of their own are listed; the lookup falls back to 'confirm' for
 * the rest, such as 'confirmed'.
 */
const words: Partial<Record<Appointment['status'], string>> = { requested: 'pending', cancelled: 'Annulé', deleted: 'Supprimé' };

/** How a teleconsultation is paid: 0 owed, 1 settled, 2 free. */
export const payed = (world: World, appointment: Appointment): 0 | 1 | 2 =>
  appointment.video?.free ? 2 : isPaid(world, appointment) ? 1 : 0;

/** One teleconsultation, whoever asks for it. */
export function teleconsultRecord(world: World, appointment: Appointment) {
  const { video, given } = appointment;
  // Everything below relies on `video`. The waiting room, offer and detail records pass through
  // here too, so they also throw for an ordinary appointment.
  if (!video) throw new Error(`Appointment ${appointment.id} is no teleconsultation`);
  const doctor = world.doctors.at(appointment.doctor);
  const patient = world.patients.at(appointment.patient);
  // Contact details are those given for this visit, while the ids and logins come from the stored
  // patient. `duration` is the planned length, the doctor's ordinary one if he has none for video;
  // `duree` is taken from `held`.
  return {
    id: String(appointment.id),
    id_doctor: String(doctor.id),
    id_login_doctor: String(doctor.login),
    id_login_patient: String(patient.login),
    key: video.key,
    firebase: shortened(world, joinLink(world, video.key)),
    datetime: dayTime(appointment.start),
    status: words[appointment.status] ?? 'confirm',
    payed: payed(world, appointment),
    currency: video.currency === 'EUR' ? 978 : 788,
    price_telemed: video.feeTnd,
    price_telemed_euro: video.feeEur,
    type_paiement: video.free ? 'F' : 'P',
    ...doctorLabel(world, doctor),
    patient: {
      id_patient: String(patient.id),
      name: given.name,
      phone: given.phone,
      email: given.email,
      birthdate: given.birthDate ?? '',
      id_login: String(patient.login),
    },
    name_patient: given.name,
    phone_patient: given.phone,
    date_insert: dayTimeSeconds(appointment.created),
    duration: doctor.telemedMinutes ?? doctor.minutes,
    duree: video.held,
    antecedents: video.history,
    raison: video.reason,
    remarques: video.remarks,
    files: fileUrls(world, video.patientFiles) as unknown,
  };
}

/** A teleconsultation as the waiting room's events carry it: they alone name the video room. */
export const waitingRecord = (world: World, appointment: Appointment) => ({
  ...teleconsultRecord(world, appointment),
  jitsi: appointment.video?.room,
});

/** For somebody who has only the link: what the visit is, not who comes and why. */
export function teleconsultOffer(world: World, appointment: Appointment) {
  const record = teleconsultRecord(world, appointment);
  // Keeps every key of the real `patient`, so a reader finds the same shape with nothing in it.
  const nobody = { id_patient: '', name: '', phone: null, email: null, birthdate: '', id_login: '' };
  // Works by blanking: a personal field newly added to `teleconsultRecord` would be shown to the
  // holder of the link until it is emptied here as well.
  return {
    ...record,
    id_login_patient: '',
    patient: nobody,
    name_patient: '',
    phone_patient: null,
    antecedents: null,
    raison: null,
    remarques: null,
    files: [],
  };
}

/** A teleconsultation with both sides' documents; the private note goes to the doctor alone. */
export function teleconsultDetail(world: World, appointment: Appointment, forDoctor: boolean) {
  // A document whose file is not found is left out, since `flatMap` dissolves the empty array; the
  // others keep their order.
  const documents = (appointment.video?.doctorFiles ?? []).flatMap(({ label, file }) => {
    const stored = world.files.get(file);
    return stored ? [{ name: label, src: fileUrl(world, stored) }] : [];
  });
  // `files` changes from the plain list of the patient's files to an object with one list per
  // side. `report` is an empty string for the patient, whether or not a note exists.
  return {
    ...teleconsultRecord(world, appointment),
    files: { patient: fileUrls(world, appointment.video?.patientFiles ?? []), doctor: documents },
    report: forDoctor ? (appointment.video?.privateNote ?? '') : '',
  };
}
