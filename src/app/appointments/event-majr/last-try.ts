import type { Fields } from '../../core/form';
import { alike } from '../../core/meanwhile';
import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import { isSurelySame } from '../decisions.service';
import type { AppointmentValues } from './appointment-values';
import type { ConsultKind } from './editor-opening';

/** All that a new appointment is made from. */
export interface Draft {
  patient: PatientRecord | null;
  date: Date | null;
  terms: { kind: ConsultKind; price: Fields };
  values: AppointmentValues;
}

/** What has come to a day since the agenda was `seen`. */
export function arrivals(day: readonly AgendaEvent[], seen: readonly AgendaEvent[]): AgendaEvent[] {
  return day.filter(
    ({ id_appointment: id, startTime }) =>
      !seen.some((one) => one.id_appointment === id && one.startTime.getTime() === startTime.getTime()),
  );
}

/** Of what has arrived, the appointments that hold just what the last try has sent: it has made them, though it seemed to fail. */
export function madeBy({ patient, date, terms, values }: Draft, arrived: readonly AgendaEvent[]): AgendaEvent[] {
  const video = terms.kind === 'video';
  // An instruction that was left empty goes out too, and may come back.
  const written = (...texts: string[]) => texts.filter((text) => text.trim());
  return arrived.filter(
    (event) =>
      event.type === 'Confirmé'
      && event.telemed === video
      && (event.allDay || event.startTime.getTime() === date?.getTime())
      && !!patient
      && isSurelySame(event.patient, patient)
      && event.duration === values.duration
      // A teleconsultation takes no texts.
      && (video || alike(written(event.infos ?? '', ...event.instructions), written(values.info, ...values.instructions))),
  );
}
