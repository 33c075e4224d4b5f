/**
 * The window is called by the title of the page in view, and who listens reads on from there, or from where he was when he
 * comes back. The framework could do that too, but has the whole page laid out for it.
 */
export function namePages(): void {
  const places = new WeakMap<EventTarget, HTMLElement>();
  let moved = false;

  const name = (page: HTMLElement): boolean => {
    const heading = page.querySelector('h1');
    if (!heading?.innerText) return false;
    document.title = `${heading.innerText} – Vantu`;
    heading.setAttribute('tabindex', '-1');
    const place = places.get(page);
    const now = document.activeElement;
    // The first page was opened by nobody. A control of the page beneath may keep the focus for a moment.
    if (moved && (now === document.body || (!page.contains(now) && now?.closest('ion-router-outlet')))) (place?.isConnected ? place : heading).focus({ preventScroll: true });
    return true;
  };
  /** Waits for the heading of a page whose record is still on its way. */
  let late: MutationObserver | undefined;

  document.addEventListener('ionViewWillLeave', ({ target }) => {
    const place = document.activeElement;
    if (target instanceof HTMLElement && place instanceof HTMLElement && target.contains(place)) places.set(target, place);
    moved = true;
    late?.disconnect();
  }, { capture: true });

  document.addEventListener('ionViewDidEnter', ({ target }) => {
    if (!(target instanceof HTMLElement)) return;
    // Once the page has been drawn.
    requestAnimationFrame(() => setTimeout(() => {
      if (name(target)) return;
      document.title = 'Vantu';
      late = new MutationObserver(() => name(target) && late?.disconnect());
      late.observe(target, { childList: true, subtree: true });
    }));
  }, { capture: true });
}
