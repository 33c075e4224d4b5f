/** A control shows that it was tapped, whatever comes of it and however late. The browser's own pressed state is gone before a quick tap is drawn. */
export function answerTaps(): void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  addEventListener(
    'click',
    ({ target }) => {
      if (target instanceof Element) target.closest('button, a')?.animate([{ opacity: 0.5 }, {}], 250);
    },
    true,
  );
}
