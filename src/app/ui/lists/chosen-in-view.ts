import { afterRenderEffect, DestroyRef, ElementRef, inject } from '@angular/core';

/** Keeps the chosen one in the middle of the component's row, which scrolls sideways; the row needs a `position`. */
export function chosenInView(chosen: () => number): void {
  const row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // The row alone: it may stand in a panel that is out of view, and must not bring that in.
  const show = () => {
    const one = row.children[chosen()];
    if (one instanceof HTMLElement) row.scrollTo?.({ left: one.offsetLeft - (row.clientWidth - one.offsetWidth) / 2, behavior: 'smooth' });
  };
  afterRenderEffect(show);
  // A pop-up has no width until it comes in.
  const size = typeof ResizeObserver === 'undefined' ? null : new ResizeObserver(show);
  size?.observe(row);
  inject(DestroyRef).onDestroy(() => size?.disconnect());
}
