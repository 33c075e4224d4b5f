import type { ConversationRecord } from '../../records/inbox';

/** The conversations of several pages, each once: what slipped to the next page meanwhile came twice. */
export function latestFirst(pages: readonly ConversationRecord[]): ConversationRecord[] {
  const newest = new Map(pages.map((conversation) => [conversation.id, conversation]));
  const time = ({ message }: ConversationRecord) => message[0]?.date_time ?? '';
  return [...newest.values()].sort((one, other) => (time(one) === time(other) ? 0 : time(one) < time(other) ? 1 : -1));
}
