/** A page, a panel over it, a panel over that. */
const inView = 'ion-router-outlet > .ion-page:not(.ion-page-hidden), :is(ion-modal, ion-popover):not(.overlay-hidden)';

/** The window is called by the title of what lies on top and has one. */
function nameWindow(): void {
  const titles = [...document.querySelectorAll(inView)]
    .map((view) => view.querySelector('h1:not([inert] *)')?.textContent.trim())
    .filter(Boolean);
  document.title = [...titles.slice(-1), 'Vantu'].join(' – ');
}

/**
 * The window is called by the title of the page in view, and a screen reader reads on from there, or from where
 * it was on the way back. The framework could do that too, but has the whole page laid out for it.
 */
export function namePages(): void {
  const places = new WeakMap<EventTarget, HTMLElement>();
  let moved = false;

  /** False as long as the page has no heading. */
  const enter = (page: HTMLElement): boolean => {
    const heading = page.querySelector('h1');
    if (!heading?.textContent) return false;
    nameWindow();
    heading.setAttribute('tabindex', '-1');
    const place = places.get(page);
    const now = document.activeElement;
    // The first page was opened by nobody. A control of the page beneath may keep the focus for a moment.
    if (moved && (now === document.body || (!page.contains(now) && now?.closest('ion-router-outlet'))))
      (place?.isConnected ? place : heading).focus({ preventScroll: true });
    return true;
  };
  /** Waits for the heading of a page whose record is still on its way. */
  let late: MutationObserver | undefined;

  document.addEventListener(
    'ionViewWillLeave',
    ({ target }) => {
      const place = document.activeElement;
      if (target instanceof HTMLElement && place instanceof HTMLElement && target.contains(place)) places.set(target, place);
      moved = true;
      late?.disconnect();
    },
    { capture: true },
  );

  document.addEventListener(
    'ionViewDidEnter',
    ({ target }) => {
      if (!(target instanceof HTMLElement)) return;
      // Once the page has been drawn.
      requestAnimationFrame(() =>
        setTimeout(() => {
          if (enter(target)) return;
          nameWindow();
          late = new MutationObserver(() => enter(target) && late?.disconnect());
          late.observe(target, { childList: true, subtree: true });
        }),
      );
    },
    { capture: true },
  );

  // A panel has gone, and nobody enters the page beneath.
  for (const gone of ['ionModalDidDismiss', 'ionPopoverDidDismiss']) addEventListener(gone, () => setTimeout(nameWindow));
}
