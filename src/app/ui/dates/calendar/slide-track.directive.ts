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
  /** What the places are counted from: with another one, all slides are others. */
  readonly countedFrom = input<unknown>();
  /** A finger or an arrow has brought another slide to most of the row. */
  readonly moved = output<number>();

  private width = 0;
  /** The slide that fills most of the row. */
  private standing = NaN;
  private origin: unknown;
  /** A finger or an arrow moves the slides. The browser does too where they are exchanged: that counts for nothing. */
  private led = false;
  private looking = 0;
  /** Where taps on the arrows lead while the slides still move. */
  private heading: number | null = null;

  constructor() {
    const listeners = new AbortController();
    const resized = new ResizeObserver(() => this.measure() !== this.width && this.stand());
    afterRenderEffect(() => {
      if (this.appSlideTrack() !== this.standing || this.countedFrom() !== this.origin) this.stand();
      // It comes to rest only where a slide is: now there are further ones.
      else if (this.heading !== null) this.glide(this.heading);
    });
    afterNextRender(() => {
      // Not in the template, where each event would redraw the page.
      const options = { passive: true, signal: listeners.signal };
      // After the frame, when all is laid out: within it the question alone would have that done.
      this.track.addEventListener('scroll', () => (this.looking ||= window.setTimeout(() => this.follow())), options);
      for (const hand of ['touchstart', 'wheel', 'keydown']) this.track.addEventListener(hand, () => [this.heading, this.led] = [null, true], options);
      resized.observe(this.track);
    });
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      clearTimeout(this.looking);
      resized.disconnect();
    });
  }

  /** Slides on or back, as a finger would. */
  slide(by: 1 | -1): void {
    this.led = true;
    this.heading = (this.heading ?? this.standing) + by;
    this.glide(this.heading);
  }

  private glide(place: number): void {
    this.scroll(place, matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth');
  }

  private stand(): void {
    [this.heading, this.led] = [null, false];
    this.width = this.measure();
    [this.standing, this.origin] = [this.appSlideTrack(), this.countedFrom()];
    this.scroll(this.standing, 'instant');
  }

  /** A row without a height has nothing to scroll yet, and counts as one without a width. */
  private measure(): number {
    const { width, height } = this.track.getBoundingClientRect();
    return height && width;
  }

  private scroll(place: number, behavior: ScrollBehavior): void {
    const forward = getComputedStyle(this.track).direction === 'rtl' ? -1 : 1;
    this.track.scrollTo({ left: forward * place * this.width, behavior });
  }

  private follow(): void {
    this.looking = 0;
    // A hidden page has no width.
    if (!this.width) return;
    const nearest = Math.round(Math.abs(this.track.scrollLeft) / this.width);
    if (nearest === this.standing) return;
    if (!this.led) return this.stand();
    this.standing = nearest;
    if (nearest === this.heading) this.heading = null;
    this.moved.emit(nearest);
  }
}
