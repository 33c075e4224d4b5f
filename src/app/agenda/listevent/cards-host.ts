import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import type { LookKind } from '../event-look';

/** What the page around a list of cards does for them. What it lacks has no button, and its looks are the agenda's. */
export interface CardsHost {
  /** Opens the editor. */
  presentModal?(event: AgendaEvent): unknown;
  Confirmer?(id: string): unknown;
  CallNumber?(patient: PatientRecord): unknown;
  ViewEvent?(event: AgendaEvent, kind: LookKind): string;
  /** A solid colour behind the status. */
  ViewChip?(event: AgendaEvent): string;
}
