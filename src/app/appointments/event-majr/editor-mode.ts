import type { AgendaEvent } from '../../records/agenda';
import type { ConsultKind, EditorData, EditorOpening, FreeTime, ShownEvent } from './editor-opening';

/** A new appointment, another one beside an existing one, a follow-up for the same patient, or an existing one. */
export type EditorMode = 'new' | 'add' | 'replan' | 'manage';

export const isFreeTime = (data: EditorData): data is FreeTime => 'disabled' in data && data.disabled !== undefined;
export const isShownEvent = (data: EditorData): data is ShownEvent => 'event' in data;
export const isEvent = (data: EditorData): data is AgendaEvent => 'id_appointment' in data;

/** A free time tells by itself that it is one: the calendar's + for a whole day sets `btaction` too. */
export function editorMode({ data, btaction, type }: Pick<EditorOpening, 'data' | 'btaction' | 'type'>): EditorMode {
  if (isFreeTime(data)) return 'new';
  if (btaction) return 'add';
  return type === 'planifier' ? 'replan' : 'manage';
}

export function editorTitle(mode: EditorMode, kind: ConsultKind, pane: number, editsPatient: boolean): string {
  if (pane === 1) return editsPatient ? 'Modifier Patient' : 'Nouveau Patient';
  const video = kind === 'video';
  const noun = video ? 'téleconsultation' : 'rendez-vous';
  if (mode === 'new') return `${video ? 'Nouvelle' : 'Nouveau'} ${noun}`;
  return `${mode === 'replan' ? 'Planifier' : 'Gérez'} ${video ? 'une' : 'un'} ${noun}`;
}
