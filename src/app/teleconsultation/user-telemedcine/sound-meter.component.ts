/*
 * Draws the microphone level as a bar on a canvas, while the outline around it is pure CSS.
 * Measuring starts after the first render, when the canvas exists, and each level reported by
 * SoundLevel repaints the whole picture until the component is destroyed.
 */
import { afterNextRender, Component, DestroyRef, ElementRef, inject, viewChild } from '@angular/core';
import { SoundLevel } from '../../device/capture';

/** A microphone that fills as one speaks. */
@Component({
  selector: 'app-sound-meter',
  template: `<canvas #canvas width="150" height="300"></canvas><span></span>`,
  styles: `
    :host {
      position: relative;
      display: grid;
      justify-items: center;
      padding-block-end: 40px;
    }
    canvas {
      inline-size: 44px;
      block-size: 120px;
      border: 3px solid var(--vantu-ink);
      border-radius: 22px;
      background: #fff;
    }
    span {
      position: absolute;
      inset-block: 70px 18px;
      inline-size: 76px;
      border: 4px solid var(--vantu-ink);
      border-block-start: 0;
      border-radius: 0 0 40px 40px;
    }
    span::after {
      position: absolute;
      inset-block-start: 100%;
      inset-inline-start: calc(50% - 2px);
      inline-size: 4px;
      block-size: 20px;
      background: var(--vantu-ink);
      content: '';
    }
  `,
})
export class SoundMeterComponent {
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    // Injected here because `inject` no longer works inside the later render callback.
    const life = inject(DestroyRef);
    afterNextRender(() => {
      const drawing = this.canvas().nativeElement.getContext('2d');
      if (!drawing) return;
      drawing.fillStyle = '#0096D6';
      const sound = new SoundLevel((level) => {
        // Without clearing, the bar could rise but never fall, as the old taller one would still
        // show.
        drawing.clearRect(0, 0, 150, 300);
        // The y axis points down, so a higher level starts the bar further up: level 0 fills from
        // 200 to the bottom at 300, level 150 from 50. The part below the canvas is cut off.
        drawing.fillRect(0, 200 - level, 150, 300);
      });
      life.onDestroy(() => sound.stop());
    });
  }
}
