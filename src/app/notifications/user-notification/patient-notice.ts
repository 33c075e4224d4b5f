import { shortDate } from '../../core/dates';
import { listOf, readJson, recordOf } from '../../core/form';
import { previewOf } from '../../core/message-kind';
import type { NoticeContent, PatientNotificationRecord } from '../../records/notification';

export interface PatientNotice {
  id_notification: string;
  type: string;
  unread: boolean;
  /** The id of what the notice is about. */
  id: string;
  sender: string;
  /** Null: a message without words. */
  content: string | null;
  /** A message that is a file. */
  file: boolean;
  /** A message or a broadcast: it doesn't go on behind the sender's name, as "a répondu à votre question" does. */
  ownWords: boolean;
  /** "mer. 23 déc. 2026" */
  date: string;
  img: string;
}

/** The cards of a reply, the newest first. An entry that can't be read is left out. */
export function patientNotices(reply: unknown): PatientNotice[] {
  return listOf<PatientNotificationRecord>(reply)
    .flatMap(({ id_notification, type, is_viewed, content: text }) => {
      const inner = recordOf<NoticeContent>(readJson(text));
      if (!inner) return [];
      const { id, sender, content, date, img } = inner;
      const wordless = content === 'null';
      return {
        id_notification,
        type,
        unread: String(is_viewed) === '0',
        id: String(id ?? ''),
        sender: sender ?? '',
        content: wordless ? null : (content ?? ''),
        file: type === 'inbox' && !wordless && !!content && previewOf({ message: content })?.text === undefined,
        ownWords: !wordless && !['rdv', 'quest'].includes(type),
        date: shortDate(date),
        img: img ?? '',
      };
    })
    .reverse();
}
