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

/** Puts what was meant in the place of what was typed. Whoever corrects it in its middle goes on there. */
export function rewrite(box: HTMLInputElement, text: string): void {
  // The same text written again would disturb the keyboard.
  if (text === box.value) return;
  const after = box.value.length - (box.selectionEnd ?? 0);
  box.value = text;
  const place = box.value.length - after;
  // A field for e-mail addresses has no such place.
  if (box.selectionEnd !== null) box.setSelectionRange(place, place);
}

/** Not the boxes of a code: each of them passes its digit on at once. */
const numbers = '[type=tel], [inputmode=decimal], app-text-field [inputmode=numeric]';
const isNumber = (field: EventTarget | null): field is HTMLInputElement => field instanceof HTMLInputElement && field.matches(numbers);

/**
 * What is dictated grows as one text. Fields for numbers correct what they get, and whoever dictates would have the corrected beginning
 * over and over: they get the whole one, once it stands.
 */
export function dictateNumbersWhole(): void {
  addEventListener(
    'input',
    (event) => (event as InputEvent).isComposing && isNumber(event.target) && event.stopImmediatePropagation(),
    true,
  );
  addEventListener('compositionend', ({ target }) => isNumber(target) && target.dispatchEvent(new Event('input', { bubbles: true })), true);
}
