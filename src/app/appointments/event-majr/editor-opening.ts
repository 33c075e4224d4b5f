import type { AgendaEvent, PatientRecord } from '../../records/agenda';

export type ConsultKind = 'video' | 'personne';

/** A time of the calendar, or none yet, for a new appointment. */
export interface FreeTime {
  /** On the day on which the patient comes. */
  selectedTime?: Date;
  events?: readonly AgendaEvent[];
  /** The app has chosen the time: nobody has looked who else comes then. */
  proposed?: boolean;
  /** Marks a free time: only whether it is there counts, not what it says. */
  disabled: boolean;
  type?: ConsultKind;
  patient?: PatientRecord;
}

/** An appointment of the calendar beside which another one is wanted, at the same time. */
export interface ShownEvent {
  event: AgendaEvent;
  patient?: PatientRecord;
}

/** What the editor works on; for an existing appointment the event itself. */
export type EditorData = FreeTime | ShownEvent | AgendaEvent;

export interface EditorNotice {
  type: 'success';
  title: string;
}

/** What the editor closes with. */
export interface EditorResult {
  /** Something was saved: the agenda is out of date. */
  action: boolean;
  /** The appointment's time: "YYYY-MM-DD HH:mm", or an ISO text in UTC once it was picked. `dayjs(currentDate)` reads both. */
  currentDate: string | undefined;
  data: EditorNotice | null;
}

/** The editor's inputs. */
export interface EditorOpening {
  data: EditorData;
  typeConsult?: ConsultKind;
  /** The calendar's + on an appointment (`ShownEvent`) opened it. */
  btaction?: boolean;
  /** "planifier": a follow-up for the same patient, opened by the editor itself. */
  type?: 'modal' | 'planifier';
  /** 0 search, 1 patient, 2 appointment. */
  superIndex?: number;
}
