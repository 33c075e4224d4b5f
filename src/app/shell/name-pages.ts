/**
 * The window is called by the title of the page in view, and who listens reads on from there, or from where he was when he
 * comes back. The framework could do that too, but has the whole page laid out for it.
 */
export function namePages(): void {
  const places = new WeakMap<EventTarget, HTMLElement>();
  let started = false;

  document.addEventListener('ionViewWillLeave', ({ target }) => {
    const place = document.activeElement;
    if (target instanceof HTMLElement && place instanceof HTMLElement && target.contains(place)) places.set(target, place);
  }, { capture: true });

  document.addEventListener('ionViewDidEnter', ({ target }) => {
    if (!(target instanceof HTMLElement)) return;
    const heading = target.querySelector('h1');
    const title = heading?.textContent?.trim();
    document.title = title ? `${title} – Vantu` : 'Vantu';
    heading?.setAttribute('tabindex', '-1');
    // Once the page has been drawn; the first one was opened by nobody.
    if (started) requestAnimationFrame(() => setTimeout(() => {
      const place = places.get(target);
      if (document.activeElement === document.body) (place?.isConnected ? place : heading)?.focus({ preventScroll: true });
    }));
    started = true;
  }, { capture: true });
}
