/** Whoever closes the phone's keyboard has done with his field: what makes way for somebody who types comes back. */
export function leaveFieldWithKeyboard(): void {
  if (!matchMedia('(pointer: coarse)').matches) return;
  let height = innerHeight;
  addEventListener('resize', () => {
    if (innerHeight > height + 120 && document.activeElement instanceof HTMLElement) document.activeElement.blur();
    height = innerHeight;
  });
}
