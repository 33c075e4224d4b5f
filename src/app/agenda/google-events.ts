import dayjs from 'dayjs';
import { stateOf } from '../appointments/rdv-states';
import { midnight, zonedTime } from '../core/dates';
import { listOf, recordOf } from '../core/form';
import type { AgendaEvent, GoogleEventLink } from '../records/agenda';

/** Today's and later appointments of which the doctor's Google calendar has no copy. */
export function unsynced(events: readonly AgendaEvent[], now: Date): AgendaEvent[] {
  return events.filter(({ startTime, google }) => startTime >= midnight(now) && (!google || google === '0'));
}

/** The colour of an appointment in the doctor's Google calendar; undefined leaves the calendar's own. */
const getCalColorId = (status: string) => stateOf(status).google ?? undefined;

/** An appointment as the calendar-sync server wants it; it hands `event` on to Google. */
export function syncItem(appointment: AgendaEvent, minutes: number, logo: string, country?: string | null) {
  const { id_appointment, googleid, patient, instructions, infos, type } = appointment;
  const start = dayjs(appointment.startTime);
  return {
    id_appointment,
    googleid,
    event: {
      summary: `Vantu, Patient:${patient.name ?? ''}, Tel:${patient.phone ?? ''}`,
      description: `Instructions : ${JSON.stringify(instructions)} \n Information supplémentaire : ${infos ?? ''}`,
      start: { dateTime: zonedTime(start, country) },
      end: { dateTime: zonedTime(start.add(minutes, 'minute'), country) },
      gadget: { display: 'icon', iconLink: logo },
      extendedProperties: { private: { eventId: id_appointment } },
      colorId: getCalColorId(type),
    },
  };
}

/** The events that were made. Null when the reply is no list. */
export function readLinks(reply: unknown): GoogleEventLink[] | null {
  if (!Array.isArray(reply)) return null;
  return listOf<{ data?: unknown; errors?: unknown }>(reply).flatMap(({ data, errors }) => {
    const event = errors ? null : recordOf<{ id?: string; extendedProperties?: { private?: { eventId?: string } } }>(data);
    const id_appointment = event?.extendedProperties?.private?.eventId;
    return event?.id && id_appointment ? [{ id_appointment, id_google: event.id }] : [];
  });
}
