import { Service } from '@angular/core';
import { personal } from '../../core/personal';
import type { ConversationRecord, SecretaryRecord } from '../../records/inbox';

/** The practice's inbox as it was left: the next visit begins with it. */
@Service()
export class LeftInbox {
  readonly shown = personal<{
    secretaries: SecretaryRecord[];
    /** The conversations with the secretaries. */
    theirs: ConversationRecord[];
    /** The latest of the others. */
    others: readonly ConversationRecord[];
  } | null>(() => null);
}
