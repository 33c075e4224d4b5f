/** Remembers which control has the focus. It gets it back unless something else has taken it, and the page stays where it is: it may have moved on meanwhile. */
export function focusBack(): () => void {
  // The framework's buttons can't take it themselves, only what they hold.
  const place = (document.activeElement?.shadowRoot?.activeElement ?? document.activeElement) as HTMLElement | null;
  return () => {
    if (document.activeElement === document.body) place?.focus({ preventScroll: true });
  };
}
