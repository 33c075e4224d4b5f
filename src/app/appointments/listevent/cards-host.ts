import type { AgendaEvent, PatientRecord } from '../../records/agenda';

/** What the page around a list of cards does for the cards. Where it can't do something, the cards have no button for it. */
export interface CardsHost {
  /** Opens the editor. */
  presentModal?(event: AgendaEvent): unknown;
  Confirmer?(event: AgendaEvent): unknown;
  CallNumber?(patient: PatientRecord): unknown;
}
