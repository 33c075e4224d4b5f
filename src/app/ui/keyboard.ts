/** Whoever closes the phone's keyboard has done with his field: what makes way for somebody who types comes back. */
export function leaveFieldWithKeyboard(): void {
  if (!matchMedia('(pointer: coarse)').matches) return;
  // Asked for at the start, the height alone would have the page laid out.
  let height = Infinity;
  addEventListener('resize', () => {
    if (innerHeight > height + 120 && document.activeElement instanceof HTMLElement) document.activeElement.blur();
    height = innerHeight;
  });
}
