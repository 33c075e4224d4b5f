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
      const heading = target.querySelector('h1');
      document.title = heading?.innerText ? `${heading.innerText} – Vantu` : 'Vantu';
      heading?.setAttribute('tabindex', '-1');
      const place = places.get(target);
      // The first page was opened by nobody.
      if (moved && document.activeElement === document.body) (place?.isConnected ? place : heading)?.focus({ preventScroll: true });
    }));
  }, { capture: true });
}
