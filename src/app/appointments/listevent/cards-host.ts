import type { AgendaEvent, PatientRecord } from '../../records/agenda';

/** What the page around a list of cards does for them. What it lacks has no button. */
export interface CardsHost {
  /** Opens the editor. */
  presentModal?(event: AgendaEvent): unknown;
  Confirmer?(event: AgendaEvent): unknown;
  CallNumber?(patient: PatientRecord): unknown;
}
