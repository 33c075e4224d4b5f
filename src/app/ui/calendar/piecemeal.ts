import { effect, Signal, signal } from '@angular/core';

/**
 * How many pieces of a slide are drawn: one more in each frame, so that no frame takes long. `turn` says whether it may go on:
 * the slide in view comes first.
 */
export function piecemeal(turn: () => boolean, total: () => number): Signal<number> {
  const drawn = signal(0);
  effect((onCleanup) => {
    if (!turn() || drawn() >= total()) return;
    const frame = requestAnimationFrame(() => drawn.update((pieces) => pieces + 1));
    onCleanup(() => cancelAnimationFrame(frame));
  });
  return drawn;
}
