/*
 * Draws one chart on a canvas and lays the touched count over it as HTML text. An effect that runs
 * after rendering creates the Chart.js object when the first data is there, and from then on just
 * exchanges its data. Chart.js reports touches to `touch`, which sets `touched`, and the template
 * places the text from that. Charts of the kind "lines" don't report touches, so `touched` stays
 * null for them.
 */
import { afterRenderEffect, Component, DestroyRef, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { Chart } from 'chart.js';
import { ChartKind, drawn, DrawnChart, settingsOf, Touch } from './chart-settings';
import { ChartData, inWords } from './statistics';

/** One of the doctor's charts. A touched bar, point or slice says its count. */
@Component({
  selector: 'app-stat-chart',
  template: `
    @if (data(); as data) {
      <canvas #canvas tabindex="0" role="img" [attr.aria-label]="inWords(data) || 'Aucune donnée'"></canvas>
    }
    @if (touched(); as point) {
      <p
        aria-hidden="true"
        [class.centre]="kind() === 'donut'"
        [style.inset-inline-start.px]="point.x"
        [style.inset-block-start.px]="point.y"
      >
        <span>{{ point.label }}</span>
        <span
          ><small>{{ counted() }}</small
          ><strong>{{ point.count }}</strong></span
        >
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      block-size: 350px;
    }
    p {
      position: absolute;
      display: flex;
      flex-direction: column;
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      pointer-events: none;
      translate: -50% calc(-100% - 12px);
      white-space: nowrap;
    }
    small {
      color: var(--vantu-ink-soft);
    }
    strong {
      font-size: 1.25rem;
    }
    .centre {
      align-items: center;
      padding: 0;
      background: none;
      translate: -50% -50%;
    }
    .centre strong {
      font-size: 1.75rem;
      font-weight: 600;
    }
  `,
})
export class StatChartComponent {
  /**
   * The type of the chart is fixed when the chart is created, so the kind should stay the same for
   * the component's life.
   */
  readonly kind = input.required<ChartKind>();
  /** Null until an answer has come: axes alone would look like zero. */
  readonly data = input.required<ChartData | null>();
  /** The words before each count, such as "Nombre de tentatives : ". */
  readonly counted = input('');
  /**
   * Undefined as long as `data` is null, because the template has no canvas until then.
   */
  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: DrawnChart;

  protected readonly inWords = inWords;
  protected readonly touched = signal<{ x: number; y: number; label: string; count: string } | null>(null);

  constructor() {
    // Chart.js measures the canvas, which therefore has to be in the page first. Reading both
    // signals makes the effect run again when either changes.
    afterRenderEffect(() => {
      const [canvas, data] = [this.canvas(), this.data()];
      if (!canvas || !data) return;
      // Created once and then kept, so that new data changes the existing chart. The settings come
      // without data; the two steps below fill it on the first run as well.
      this.chart ??= new Chart(
        canvas.nativeElement,
        settingsOf(this.kind(), (at) => this.touch(at)),
      );
      this.chart.data = drawn(this.kind(), data);
      this.chart.update();
    });
    // Frees the canvas and the library's listeners. There may be no chart yet if the component
    // goes before its data has come.
    inject(DestroyRef).onDestroy(() => this.chart?.destroy());
  }

  /**
   * Chart.js also calls this when its tooltip fades, with an opacity of 0; the text is then taken
   * away. Of several points under the finger the first one counts.
   */
  private touch({ chart: { chartArea, width }, tooltip: { opacity, dataPoints, caretX, caretY } }: Touch): void {
    const point = opacity ? dataPoints[0] : undefined;
    if (!point) return this.touched.set(null);
    // The middle of a donut is taken from `chartArea`, since the legend below shifts the ring up
    // from the middle of the canvas. Elsewhere the place is limited: at a width of 350, a caret at
    // 30 moves to 120 and one at 330 to 230, and the height is at least 70, because the text
    // stands above its point.
    const { left, right, top, bottom } = chartArea;
    // The text stays inside its card.
    const [x, y] =
      this.kind() === 'donut'
        ? [(left + right) / 2, (top + bottom) / 2]
        : [Math.min(Math.max(caretX, 120), width - 120), Math.max(caretY, 70)];
    this.touched.set({ x, y, label: point.label, count: String(point.raw) });
  }
}
