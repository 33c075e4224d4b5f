/*
 * Builds what a practice sees of its patients and its agenda. `rdvRecord` embeds
 * `practicePatientRecord` and hands it the details given for that appointment; without them, the
 * details are taken from the patient himself.
 */
import { givenBy, patientFile } from '../appointments.ts';
import { dayStart } from '../clock.ts';
import { dayTime, dayTimeSeconds, isoDay, slashDayTime } from '../dates.ts';
import type { Appointment, Patient } from '../entities.ts';
import { publicId } from '../happenings.ts';
import type { World } from '../world.ts';
import { statusWords } from './appointment.ts';
import { payed } from './teleconsult.ts';

/** A patient as a practice knows him, or as he was given for one appointment. */
export function practicePatientRecord(world: World, doctor: number, patient: Patient, given = givenBy(patient)) {
  // `given` covers only the contact details. The place comes from the patient's own delegation,
  // null if it is not found, and `code` from the file this doctor keeps on him.
  return {
    id: String(patient.id),
    name: given.name,
    phone: given.phone,
    email: given.email,
    country: given.country.toLowerCase(),
    location: world.locations.get(patient.delegation)?.name.fr ?? null,
    code: patientFile(world, doctor, patient.id).code,
    naiss: given.birthDate,
  };
}

/** An appointment as the practice's agenda shows it. */
export function rdvRecord(world: World, appointment: Appointment) {
  const { video, reminder, deleted, start } = appointment;
  // The reminder's day is counted back from the appointment: with `days` 1, a visit on 10 May is
  // announced on 9 May. The hour is not padded, so 9 gives '9:00'. For the language a video's
  // choice beats the reminder's: 'fr' there and 'ar' here give 0. `motif` holds the motive's id as
  // text, or the free text when there is no id. Price keys exist only with a video, and `remove`
  // only after a deletion.
  return {
    id_appointment: publicId(appointment),
    date_time: dayTime(start),
    duration: String(appointment.lengths),
    status: statusWords(world, appointment).fr,
    telemed: video ? 1 : 0,
    paid: payed(world, appointment),
    online: appointment.bookedBy === 'patient',
    date_notified: reminder && isoDay(dayStart(start, -reminder.days)),
    time_notified: reminder && `${reminder.hour}:00`,
    rappelsmslang: (video ?? reminder)?.language === 'ar' ? 1 : 0,
    date_insert: dayTimeSeconds(appointment.created),
    telekey: video?.key ?? '',
    infos: appointment.info,
    instructions: appointment.instructions,
    motif: appointment.motive === null ? appointment.motiveText : String(appointment.motive),
    google: appointment.calendarId ? 1 : null,
    googleid: appointment.calendarId,
    ...(video && { teleprice: video.feeTnd, teleprice_euro: video.feeEur, telecurrency: video.currency === 'EUR' ? '978' : '788' }),
    ...(deleted && { remove: { by: deleted.by, date: slashDayTime(deleted.at) } }),
    patient: practicePatientRecord(world, appointment.doctor, world.patients.at(appointment.patient), appointment.given),
  };
}
