import { afterNextRender, DestroyRef, type ElementRef, inject } from '@angular/core';
import { GestureController } from '@ionic/angular/gesture-controller';
import type { GestureConfig } from '@ionic/core/components';

/** Before a sheet's own, which follows every finger. */
const gesturePriority = 41;

/** Follows a finger that moves sideways over an element, for as long as its component is there. */
export function sideways(element: () => ElementRef<HTMLElement>, follow: Pick<GestureConfig, 'onMove' | 'onEnd'>): void {
  const gestures = inject(GestureController);
  const life = inject(DestroyRef);
  afterNextRender(() => {
    const gesture = gestures.create({ el: element().nativeElement, gestureName: 'sideways', gesturePriority, direction: 'x', ...follow });
    gesture.enable();
    life.onDestroy(() => gesture.destroy());
  });
}
