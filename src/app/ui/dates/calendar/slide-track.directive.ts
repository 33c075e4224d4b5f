import { afterNextRender, afterRenderEffect, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** How long a row that nobody touches keeps still before it counts as having come to rest, in milliseconds. */
const rest = 120;

/**
 * A row of slides as wide as itself, each at its place from the row's start. It follows the place that it is given, and tells
 * another one only where a finger has led. The browser moves the slides, so a busy page never holds up the finger. The host keeps
 * only those near the one in view.
 */
@Directive({ selector: '[appSlideTrack]' })
export class SlideTrackDirective {
  private readonly track = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The slide in view. */
  readonly appSlideTrack = input.required<number>();
  /** What the places are counted from: with another one, all slides are others. */
  readonly countedFrom = input<unknown>();
  /** A finger has brought another slide to most of the row. */
  readonly moved = output<number>();

  private width = 0;
  private standing = NaN;
  private origin: unknown;
  /** A finger moves the slides. The browser does too, on our way to a place or where slides are exchanged: that leads nowhere else. */
  private led = false;
  private looking = 0;

  constructor() {
    const listeners = new AbortController();
    const resized = new ResizeObserver(() => this.measure() !== this.width && this.stand());
    afterRenderEffect(() => {
      const [place, origin] = [this.appSlideTrack(), this.countedFrom()];
      if (place === this.standing && origin === this.origin) return;
      const step = place - this.standing;
      const near = origin === this.origin && Math.abs(step) === 1;
      this.stand(near && !matchMedia('(prefers-reduced-motion: reduce)').matches ? step : 0);
    });
    afterNextRender(() => {
      // Not in the template, where each event would redraw the page.
      const options = { passive: true, signal: listeners.signal };
      this.track.addEventListener('scroll', () => this.look(), options);
      // A finger that draws the side menu in leads nowhere, should the browser have moved the slides all the same.
      for (const hand of ['touchmove', 'wheel', 'keydown'])
        this.track.addEventListener(hand, () => (this.led = !this.track.matches('.menu-finger *')), options);
      resized.observe(this.track);
    });
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      clearTimeout(this.looking);
      resized.disconnect();
    });
  }

  /** Goes to its place: at once, or gliding there from the slide before or after it. */
  private stand(step = 0): void {
    this.led = false;
    this.width = this.measure();
    [this.standing, this.origin] = [this.appSlideTrack(), this.countedFrom()];
    // After quick steps it is still further away, where no slide is left.
    if (!step || Math.abs(this.position() - this.standing) > 1) this.scroll(this.standing - step, 'instant');
    if (step) this.scroll(this.standing, 'smooth');
  }

  /** A row without a height has nothing to scroll yet, and counts as one without a width. */
  private measure(): number {
    const { width, height } = this.track.getBoundingClientRect();
    return height && width;
  }

  private position(): number {
    return Math.abs(this.track.scrollLeft) / this.width;
  }

  private scroll(place: number, behavior: ScrollBehavior): void {
    const forward = getComputedStyle(this.track).direction === 'rtl' ? -1 : 1;
    this.track.scrollTo({ left: forward * place * this.width, behavior });
  }

  /** Looks where the row is: after the frame, when all is laid out, since within it the question alone would have that done. */
  private look(): void {
    if (this.led) return void (this.looking ||= window.setTimeout(() => this.follow()));
    clearTimeout(this.looking);
    this.looking = window.setTimeout(() => this.follow(), rest);
  }

  private follow(): void {
    this.looking = 0;
    // A hidden page has no width.
    if (!this.width) return;
    const nearest = Math.round(this.position());
    if (nearest === this.standing) return;
    if (!this.led) return this.stand();
    this.standing = nearest;
    this.moved.emit(nearest);
  }
}
