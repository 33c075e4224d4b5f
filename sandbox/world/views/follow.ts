/*
 * Builds the patient's view of a followed doctor and of a broadcast. The follow entry only links
 * patient and doctor, so names, speciality and coming appointments are looked up in the tables at
 * each call.
 */
import { dayTime, dayTimeSeconds } from '../dates.ts';
import type { Broadcast, Follow } from '../entities.ts';
import type { World } from '../world.ts';

/** A followed doctor, with the patient's next appointments there. */
export function followRecord(world: World, follow: Follow) {
  const doctor = world.doctors.at(follow.doctor);
  const speciality = world.specialities.at(doctor.speciality).name;
  // Only requested or confirmed visits that start strictly after this moment count, soonest first;
  // one that has just begun is already left out.
  const next = world.appointments
    .where(
      (one) =>
        one.patient === follow.patient
        && one.doctor === doctor.id
        && ['requested', 'confirmed'].includes(one.status)
        && one.start.getTime() > Date.now(),
    )
    .sort((one, other) => one.start.getTime() - other.start.getTime());
  // `photo` is the bare file name, not an address: the greedy pattern cuts up to the last slash,
  // so '/offices/a.png' gives 'a.png'.
  return {
    id_doctor: String(doctor.id),
    id_login: String(doctor.login),
    title: doctor.title,
    title_ar: 'د.',
    firstname: doctor.first.fr,
    lastname: doctor.last.fr,
    firstname_ar: doctor.first.ar,
    lastname_ar: doctor.last.ar,
    speciality: speciality.fr,
    speciality_ar: speciality.ar,
    id_speciality: String(doctor.speciality),
    photo: doctor.photo?.replace(/^.*\//, '') ?? '',
    gender: doctor.gender,
    phone: [...doctor.phones, ...doctor.mobiles].filter(Boolean).join('/'),
    is_featured: doctor.usesAgenda ? '1' : null,
    has_telemed: doctor.telemed ? 1 : 0,
    mute: follow.muted ? '1' : '0',
    appointments: next.map((one) => ({ date_time: dayTime(one.start) })),
  };
}

export const broadcastRecord = (broadcast: Broadcast) => ({
  title: broadcast.title,
  body: broadcast.text,
  date_create: dayTimeSeconds(broadcast.sent),
});
