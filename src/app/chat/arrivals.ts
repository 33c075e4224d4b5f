import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import type { InboxMessageRecord } from '../records/inbox';
import { RealtimeChatService } from './realtime-chat.service';

/** The messages that come while the caller is there. */
export const arrivals = (): Observable<InboxMessageRecord> => inject(RealtimeChatService).chat.pipe(takeUntilDestroyed());
