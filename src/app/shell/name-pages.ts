/** A page, a panel over it, a panel over that. */
const inView = 'ion-router-outlet > .ion-page:not(.ion-page-hidden), :is(ion-modal, ion-popover):not(.overlay-hidden)';

/** The window is called by the title of what lies on top and has one. */
function nameWindow(): void {
  const titles = [...document.querySelectorAll(inView)].map((view) => view.querySelector('h1')?.innerText).filter(Boolean);
  document.title = [...titles.slice(-1), 'Vantu'].join(' – ');
}

/**
 * The window is called by the title of the page in view, and who listens reads on from there, or from where he was when he
 * comes back. The framework could do that too, but has the whole page laid out for it.
 */
export function namePages(): void {
  const places = new WeakMap<EventTarget, HTMLElement>();
  let moved = false;

  document.addEventListener('ionViewWillLeave', ({ target }) => {
    const place = document.activeElement;
    if (target instanceof HTMLElement && place instanceof HTMLElement && target.contains(place)) places.set(target, place);
    moved = true;
  }, { capture: true });

  document.addEventListener('ionViewDidEnter', ({ target }) => {
    if (!(target instanceof HTMLElement)) return;
    // Once the page has been drawn.
    requestAnimationFrame(() => setTimeout(() => {
      nameWindow();
      const heading = target.querySelector('h1');
      heading?.setAttribute('tabindex', '-1');
      const place = places.get(target);
      // The first page was opened by nobody.
      if (moved && document.activeElement === document.body) (place?.isConnected ? place : heading)?.focus({ preventScroll: true });
    }));
  }, { capture: true });

  // A panel has gone, and nobody enters the page beneath.
  for (const gone of ['ionModalDidDismiss', 'ionPopoverDidDismiss']) addEventListener(gone, () => setTimeout(nameWindow));
}
