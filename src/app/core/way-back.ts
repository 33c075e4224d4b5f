import { inject } from '@angular/core';
import { BackButton } from '../device/back-button';
import { PopUp } from './pop-ups.service';

/** What the arrow of the screen that is being made does, where that is more than leaving it: the phone's back key does the same, on a page as on a panel. */
export function ownWayBack(run: () => void | Promise<void>, applies = () => true): void {
  const popUp = inject(PopUp, { optional: true });
  if (popUp) popUp.cross = () => (applies() ? run() : popUp.close());
  else inject(BackButton).onPage('step', run, applies);
}
