import { afterNextRender, DestroyRef, type ElementRef, inject } from '@angular/core';
import { GestureController } from '@ionic/angular/gesture-controller';
import type { GestureConfig } from '@ionic/core/components';

/** Before a sheet's own gesture, which follows every finger. */
const gesturePriority = 41;

/** Follows a finger that moves sideways over an element, for as long as its component is there. */
export function sideways(element: () => ElementRef<HTMLElement>, follow: Pick<GestureConfig, 'onMove' | 'onEnd'>): void {
  const gestures = inject(GestureController);
  const life = inject(DestroyRef);
  afterNextRender(() => {
    const el = element().nativeElement;
    keepFromBrowser(el);
    const gesture = gestures.create({ el, gestureName: 'sideways', gesturePriority, direction: 'x', ...follow });
    gesture.enable();
    life.onDestroy(() => gesture.destroy());
  });
}

/** A browser that takes the finger's push for a scroll of its own swallows the next tap: that would only stop it. */
function keepFromBrowser(element: HTMLElement): void {
  let from = { clientX: 0, clientY: 0 };
  element.addEventListener('touchstart', ({ touches: [finger] }) => finger && (from = finger), { passive: true });
  element.addEventListener(
    'touchmove',
    (event) => {
      const [finger] = event.touches;
      // What the page scrolls by already is its own.
      if (finger && event.cancelable && Math.abs(finger.clientX - from.clientX) > Math.abs(finger.clientY - from.clientY))
        event.preventDefault();
    },
    { passive: false },
  );
}
