import type { InboxMessageRecord } from '../records/inbox';
import { isPicture, isStoredAddress } from './uploads.service';

export type MessageKind =
  | { kind: 'none' | 'missed call' }
  | { kind: 'text'; text: string }
  | { kind: 'picture' | 'document' | 'voice note'; address: string }
  /** Documents were added to this teleconsultation. */
  | { kind: 'prescription'; teleconsultation: string };

/** What a message's text stands for. Only the platform's own files are files. */
export function messageKind(message: string | null): MessageKind {
  // A server may send a phone number that somebody has written as a number.
  const text = String(message ?? '');
  if (!text) return { kind: 'none' };
  if (isStoredAddress(text)) return { kind: isPicture(text) ? 'picture' : /\.wav$/i.test(text) ? 'voice note' : 'document', address: text };
  if (text === 'appel manqué') return { kind: 'missed call' };
  if (text.includes('ordonnance#')) return { kind: 'prescription', teleconsultation: text.split('#')[1] ?? '' };
  return { kind: 'text', text };
}

/** The kinds of the documents that the server keeps with a message. */
export const attachedKinds = ({ is_attach }: Pick<InboxMessageRecord, 'is_attach'>): string[] => (is_attach ? is_attach.split(',') : []);

/** A message in one line: its text, or none for a file. Null when it says nothing. */
export function previewOf(message: Pick<InboxMessageRecord, 'message' | 'is_attach'>): { text?: string } | null {
  const { kind } = messageKind(message.message);
  if (kind === 'text' || kind === 'missed call') return { text: String(message.message) };
  return kind === 'none' && !attachedKinds(message).length ? null : {};
}

/** The partner's latest message waits to be read. Ids come as texts and as numbers. */
export function isUnread(message: InboxMessageRecord | undefined, partner: string): boolean {
  return !!message && message.is_read == null && String(message.from_i_login) === String(partner);
}
