import { effect, Signal, signal } from '@angular/core';

/**
 * How many pieces of something large are drawn: one more in each frame, so that no frame takes long and taps are answered
 * meanwhile. `turn` says whether it may go on: what is in view comes first.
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
