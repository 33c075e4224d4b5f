import { afterNextRender, afterRenderEffect, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/**
 * A row of slides as wide as itself, each at its place from the row's start. The browser moves them, so a busy page never holds
 * up the finger. The host keeps only those near the one in view.
 */
@Directive({ selector: '[appSlideTrack]' })
export class SlideTrackDirective {
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The slide in view. */
  readonly appSlideTrack = input.required<number>();
  /** Another slide fills most of the row. */
  readonly moved = output<number>();

  private width = 0;
  /** The slide that fills most of the row: reading it off the page would have that laid out at once. */
  private standing = NaN;
  /** Where taps on the arrows lead while the slides still move. */
  private heading: number | null = null;

  constructor() {
    const listeners = new AbortController();
    const resized = new ResizeObserver(() => this.stand());
    afterRenderEffect(() => {
      if (this.appSlideTrack() !== this.standing) this.stand();
    });
    afterNextRender(() => {
      // Not in the template, where each event would redraw the page.
      const options = { passive: true, signal: listeners.signal };
      this.track.addEventListener('scroll', () => this.follow(), options);
      for (const end of ['scrollend', 'touchstart', 'wheel']) this.track.addEventListener(end, () => (this.heading = null), options);
      resized.observe(this.track);
    });
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      resized.disconnect();
    });
  }

  /** Slides on or back, as a finger would. Who taps on meanwhile is there at once: further slides than the next aren't drawn yet. */
  slide(by: 1 | -1): void {
    const meanwhile = this.heading !== null;
    this.heading = (this.heading ?? this.appSlideTrack()) + by;
    if (meanwhile && this.heading !== this.appSlideTrack()) return this.moved.emit(this.heading);
    this.scroll(this.heading, matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth');
  }

  private stand(): void {
    this.heading = null;
    this.width = this.track.getBoundingClientRect().width;
    this.standing = this.appSlideTrack();
    this.scroll(this.standing, 'instant');
  }

  private scroll(place: number, behavior: ScrollBehavior): void {
    const forward = getComputedStyle(this.track).direction === 'rtl' ? -1 : 1;
    this.track.scrollTo({ left: forward * place * this.width, behavior });
  }

  private follow(): void {
    // A new width moves everything, and a hidden page has none: that is no slide.
    if (this.track.getBoundingClientRect().width !== this.width || !this.width) return;
    const nearest = Math.round(Math.abs(this.track.scrollLeft) / this.width);
    if (nearest === this.standing) return;
    this.standing = nearest;
    this.moved.emit(nearest);
  }
}
