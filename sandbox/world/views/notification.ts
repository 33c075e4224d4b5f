/*
 * Gives a stored notification two forms, one for the patient's list and one for the practice. In
 * both, `kind` decides how `about` is read, so it must be checked before any lookup.
 */
import { dashDayTimeSeconds, dayTime, slashDayTime } from '../dates.ts';
import type { Notification } from '../entities.ts';
import { publicId } from '../happenings.ts';
import type { World } from '../world.ts';
import { photoUrl } from './doctor.ts';

/** What the patient's list shows; its inner record is JSON text. */
export function patientNotificationRecord(world: World, notification: Notification) {
  const { kind, about, sender, created, text } = notification;
  const appointment = kind === 'rdv' ? world.appointments.get(about) : undefined;
  // For 'rdv' `about` is an appointment's id, for 'inbox' it is a login. Other kinds have no
  // doctor and get the generic picture.
  const doctor = appointment ? world.doctors.get(appointment.doctor) : kind === 'inbox' ? world.doctorOf(about) : undefined;
  // `id` inside the JSON text is the public id if the appointment was found, otherwise the raw
  // `about`.
  return {
    id_notification: String(notification.id),
    i_login: String(notification.login),
    is_viewed: notification.seen ? '1' : '0',
    type: kind,
    content: JSON.stringify({
      id: appointment ? publicId(appointment) : String(about),
      sender,
      date: dashDayTimeSeconds(created),
      content: text,
      img: doctor ? photoUrl(world, doctor) : `${world.web}/img/img.png`,
    }),
  };
}

/** A patient's request, as the practice reads it; undefined for any other notice. */
export function doctorNotificationRecord(world: World, notification: Notification) {
  const appointment = notification.kind === 'rdv' ? world.appointments.get(notification.about) : undefined;
  // An appointment that is not found also gives undefined, so callers must drop such entries.
  return (
    appointment && {
      id: String(notification.id),
      date: slashDayTime(notification.created),
      calendar: { id_app: publicId(appointment), date: dayTime(appointment.start), patient: appointment.given.name },
    }
  );
}
