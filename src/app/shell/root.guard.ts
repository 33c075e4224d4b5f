import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';

/** The loading page is for the start: later nothing would lead on from it. */
export const RootGuard: CanActivateFn = () => !inject(Router).navigated;
