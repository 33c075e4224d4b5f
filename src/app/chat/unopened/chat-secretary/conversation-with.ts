import { listOf } from '../../../core/form';
import type { InboxMessageRecord } from '../../../records/inbox';

/** The messages with one partner out of all conversations; the last conversation where none is his. */
export function conversationWith(login: string, conversations: Readonly<Record<string, unknown>>): InboxMessageRecord[] {
  const all = Object.values(conversations).map((messages) => listOf<InboxMessageRecord>(messages));
  return (
    all.find((messages) => messages.some(({ from_i_login, to_i_login }) => [from_i_login, to_i_login].map(String).includes(login)))
    ?? all.at(-1)
    ?? []
  );
}
