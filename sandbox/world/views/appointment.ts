/*
 * Turns a stored appointment into the record its patient receives, with the status worded in
 * French and Arabic. Expiry is never written back: it is worked out from the clock at each call,
 * so the same request can read differently later.
 */
import { dayTime } from '../dates.ts';
import type { Appointment } from '../entities.ts';
import { publicId } from '../happenings.ts';
import { dayOnly } from '../hours.ts';
import type { World } from '../world.ts';
import { doctorLabel } from './doctor.ts';
import { payed } from './teleconsult.ts';

interface StatusWords {
  id: number;
  fr: string;
  ar: string;
}

/**
 * Shares id 5 with `missed`, so the two differ by their words alone.
 */
const expired: StatusWords = { id: 5, fr: 'Expiré', ar: 'منتهي' };
const words: Record<Appointment['status'], StatusWords> = {
  requested: { id: 0, fr: 'En cours', ar: 'جاري' },
  confirmed: { id: 1, fr: 'Confirmé', ar: 'مؤكد' },
  done: { id: 2, fr: 'Effectué', ar: 'تم' },
  deleted: { id: 3, fr: 'Supprimé', ar: 'محذوف' },
  cancelled: { id: 4, fr: 'Annulé', ar: 'ملغى' },
  missed: { id: 5, fr: 'Noshow', ar: 'غائب' },
};

/** A request whose time has passed has expired; of a doctor without times, at the end of its day. */
export function statusWords(world: World, appointment: Appointment, now = Date.now()): StatusWords {
  // A day-only request lasts 24 hours from its start; any other lapses once its start has passed.
  const end = appointment.start.getTime() + (dayOnly(world.doctors.at(appointment.doctor), appointment) ? 86_400_000 : 0);
  // Only `requested` can expire: a confirmed appointment keeps its words after its time.
  return appointment.status === 'requested' && end < now ? expired : words[appointment.status];
}

/** An appointment as its patient sees it. Only a teleconsultation has a key. */
export function patientRdvRecord(world: World, appointment: Appointment) {
  // The patient reads "Expiré" for a missed appointment, never "Noshow".
  const status = appointment.status === 'missed' ? expired : statusWords(world, appointment);
  const { video, given } = appointment;
  // Without `video` the last spread adds nothing: key, payed and patient are then absent, not
  // null.
  return {
    id_appointment: publicId(appointment),
    id_doctor: String(appointment.doctor),
    ...doctorLabel(world, world.doctors.at(appointment.doctor)),
    date_time: dayTime(appointment.start),
    status_id: status.id,
    status: status.fr,
    status_ar: status.ar,
    ...(video && { key: video.key, payed: payed(world, appointment), patient: { name: given.name, phone: given.phone } }),
  };
}
