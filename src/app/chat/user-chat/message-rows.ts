import { clockTime, dayLabel, isoDate } from '../../core/dates';
import type { InboxMessageRecord } from '../../records/inbox';

/** A message as the conversation shows it. */
export interface MessageRow {
  message: InboxMessageRecord;
  /** The user's own. */
  own: boolean;
  /** "mer. 23", on the first message of a day. */
  date: string;
  time: string;
}

/** The last messages of a conversation, ready to be drawn. Only these: writing a thousand dates takes a slow phone too long. */
export function rowsOf(messages: readonly InboxMessageRecord[], count: number, partner: string): MessageRow[] {
  const first = Math.max(0, messages.length - count);
  // After a February of 28 days "mar. 23" comes twice.
  let day = isoDate(messages[first - 1]?.date_time);
  return messages.slice(first).map((message) => {
    const [before, today] = [day, isoDate(message.date_time)];
    day = today;
    // Ids come as texts and as numbers.
    return {
      message,
      own: String(message.from_i_login) !== String(partner),
      date: today === before ? '' : dayLabel(message.date_time),
      time: clockTime(message.date_time),
    };
  });
}
