import { inject } from '@angular/core';
import { BackButton } from '../device/back-button';
import { PopUp, type Question } from './pop-ups.service';

/** Asked of whoever leaves one of the practice's screens, which are French, with something unsaved. */
export const unsaved: Question = {
  title: 'Attention !',
  text: 'Vos modifications ne sont pas enregistrées.',
  yes: 'Quitter sans enregistrer',
  no: 'Continuer',
  destroys: true,
  dir: 'ltr',
};

/** What the arrow of the screen that is being made does, where that is more than leaving it: the phone's back key does the same, on a page as on a panel. */
export function ownWayBack(run: () => void | Promise<void>, applies = () => true): void {
  const popUp = inject(PopUp, { optional: true });
  if (popUp) popUp.cross = () => (applies() ? run() : popUp.close());
  else inject(BackButton).onPage('step', run, applies);
}
