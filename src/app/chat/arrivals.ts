import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, type Observable, skip } from 'rxjs';
import { StoreService } from '../core/store.service';
import type { InboxMessageRecord } from '../records/inbox';

/** The messages that come while the caller is there; what the bus holds already has come before. */
export const arrivals = (): Observable<InboxMessageRecord> => inject(StoreService).chat.pipe(skip(1), filter(Boolean), takeUntilDestroyed());
