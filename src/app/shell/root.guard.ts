import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { StoreService } from '../core/store.service';

/** The loading page is shown at most once in a run. */
export const RootGuard: CanActivateFn = () => !inject(StoreService).firstLoadPage;
