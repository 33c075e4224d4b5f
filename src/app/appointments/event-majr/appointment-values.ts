import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import { defaultReminder } from './reminder';

/** A patient's number with its country: "tn" only for one who has none. */
export function createItem(patient?: PatientRecord | null) {
  return { pays: patient ? patient.country?.toLowerCase() || 'tn' : '', phoneNum: patient?.phone ?? '' };
}

/** The rows of the instructions: there is always one to write into. */
export const SetInstruction = (texts: readonly string[] = []) => (texts.length ? texts : ['']).map((Instruction) => ({ Instruction }));

export const personOf = (patient: PatientRecord) => ({
  nom: patient.name ?? '',
  phones: [createItem(patient)],
  email: patient.email ?? '',
  Code: patient.code ?? '',
  naiss: patient.naiss ?? '',
});

/** What the editor can change of an appointment, but for its time and its price. */
export function valuesOf({ patient, instructions, infos, duration, remind, remindSmslang, motif }: AgendaEvent) {
  return {
    ...personOf(patient),
    instructions,
    info: infos ?? '',
    duration,
    reminder: remind || defaultReminder,
    language: remindSmslang === 1 ? ('ar' as const) : ('fr' as const),
    // "0" stands for none.
    motif: motif === null || String(motif) === '0' ? null : motif,
  };
}

export type AppointmentValues = ReturnType<typeof valuesOf>;
