/** Puts the cursor into a field once its panel has come in, unless the user has begun to type elsewhere. Returns the way to call it off. */
export function focusLater(field: () => { focus(): void } | undefined, delay = 300): () => void {
  const before = document.activeElement;
  const timer = setTimeout(() => {
    const now = document.activeElement;
    if (now === before || !now?.matches('input, textarea')) field()?.focus();
  }, delay);
  return () => clearTimeout(timer);
}
