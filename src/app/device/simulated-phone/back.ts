import { presses } from './services';

/** An account dialog or a web page that the simulated phone shows takes the press itself. */
function press(): void {
  const own = document.querySelector<HTMLDialogElement>('dialog[open]');
  if (own) own.close();
  else document.dispatchEvent(new Event('backbutton'));
}

/** Ionic closes the last overlay by itself when Escape is pressed, if it can be waved away. */
function takenByOverlay(): boolean {
  const overlays = document.querySelectorAll<HTMLElement & { backdropDismiss?: boolean }>(
    ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-toast):not(.overlay-hidden)',
  );
  return !!overlays[overlays.length - 1]?.backdropDismiss;
}

/** The sandbox and the Escape key press the simulated phone's back button. */
export function pressBackOnEscape(): void {
  presses.subscribe(press);
  document.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || event.defaultPrevented || document.querySelector('dialog[open]') || takenByOverlay()) return;
    press();
  });
}
