import type { PatientRdvRecord } from '../../records/patient-rdv';
import { isOwed, isSettled } from '../../teleconsultation/waiting-time';

/** Appointments in the order of their time; equal times keep the server's order. */
export function byTime(appointments: readonly PatientRdvRecord[], order: 'earliest' | 'latest'): PatientRdvRecord[] {
  const sign = order === 'earliest' ? 1 : -1;
  return [...appointments].sort((one, other) => sign * one.date_time.localeCompare(other.date_time));
}

export interface RdvActions {
  join: boolean;
  pay: boolean;
  cancel: boolean;
}

/** An appointment that the patient or the practice has cancelled or deleted. */
export const isRdvCancelled = ({ status_id }: Pick<PatientRdvRecord, 'status_id'>): boolean => status_id === 3 || status_id === 4;

/** The appointment once it has been called off. */
export const asCancelled = (rdv: PatientRdvRecord): PatientRdvRecord => ({ ...rdv, status_id: 4 });

/** What a patient may do with an appointment. */
export function actionsOf(rdv: Pick<PatientRdvRecord, 'status_id' | 'payed'>): RdvActions {
  const { status_id } = rdv;
  return {
    join: status_id === 1 && isSettled(rdv),
    pay: status_id === 1 && isOwed(rdv),
    cancel: !isSettled(rdv) && !isRdvCancelled(rdv),
  };
}

export const isTeleconsultation = (rdv: PatientRdvRecord): boolean => rdv.key !== undefined;
