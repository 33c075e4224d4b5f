/** A tap is answered before the next screen keeps the phone busy. Where nothing is drawn, as in the background, nobody waits for it. */
export const afterAnswer = () =>
  new Promise<true>((go) => {
    requestAnimationFrame(() => setTimeout(() => go(true)));
    setTimeout(() => go(true), 100);
  });
