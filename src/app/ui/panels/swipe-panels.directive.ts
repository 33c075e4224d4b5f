import { afterRenderEffect, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** Panels side by side, one in view: a swipe or the host's choice brings another. */
@Directive({
  selector: '[appSwipePanels]',
  host: {
    style: 'scroll-behavior: smooth',
    '(scroll)': 'scrolled()',
    '(scrollend)': 'settled()',
    '(pointerdown)': 'taken()',
    '(wheel)': 'taken()',
  },
})
export class SwipePanelsDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The panel in view. */
  readonly appSwipePanels = input.required<number>();
  readonly count = input.required<number>();
  readonly swiped = output<number>();
  private before = 0;
  /** The panels are on their way to the host's choice: what lies in between was not swiped to. */
  private guided = false;
  private rest?: ReturnType<typeof setTimeout>;

  constructor() {
    afterRenderEffect(() => {
      const [index, count] = [this.appSwipePanels(), this.count()];
      // A panel that has come or gone must not seem to push the others aside.
      this.show(index, count === this.before);
      this.before = count;
    });
    // A pop-up has no width until it comes in, and a phone that is turned has another.
    const size = typeof ResizeObserver === 'undefined' ? null : new ResizeObserver(() => this.show(this.appSwipePanels(), false));
    size?.observe(this.element);
    inject(DestroyRef).onDestroy(() => {
      size?.disconnect();
      clearTimeout(this.rest);
    });
  }

  private show(index: number, animated: boolean): void {
    const panel = this.element.children[index];
    if (!(panel instanceof HTMLElement)) return;
    this.guided = Math.abs(this.element.scrollLeft - panel.offsetLeft) > 1;
    this.element.scrollTo?.({ left: panel.offsetLeft, behavior: animated ? 'auto' : 'instant' });
  }

  protected taken(): void {
    this.guided = false;
  }

  /** Older web views don't tell when a scroll has ended. */
  protected scrolled(): void {
    if ('onscrollend' in this.element) return;
    clearTimeout(this.rest);
    this.rest = setTimeout(() => this.settled(), 150);
  }

  protected settled(): void {
    // In Arabic the offset runs below zero.
    const index = Math.round(Math.abs(this.element.scrollLeft) / this.element.clientWidth);
    if (index === this.appSwipePanels()) this.guided = false;
    else if (this.guided) this.show(this.appSwipePanels(), false);
    else this.swiped.emit(index);
  }
}
