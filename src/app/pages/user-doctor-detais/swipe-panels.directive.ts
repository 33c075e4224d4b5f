import { afterRenderEffect, Directive, ElementRef, inject, input, output } from '@angular/core';

/** Panels side by side, one in view: a swipe or the host's choice brings another. */
@Directive({ selector: '[appSwipePanels]', host: { '(scroll)': 'scrolled()' } })
export class SwipePanelsDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The panel in view. */
  readonly appSwipePanels = input.required<number>();
  readonly count = input.required<number>();
  readonly swiped = output<number>();
  private settled?: ReturnType<typeof setTimeout>;
  private before = 0;

  constructor() {
    afterRenderEffect(() => {
      const [index, count] = [this.appSwipePanels(), this.count()];
      // A panel that has come or gone must not seem to push the others aside.
      this.show(index, count === this.before);
      this.before = count;
    });
  }

  private show(index: number, animated: boolean): void {
    const panel = this.element.children[index];
    if (panel instanceof HTMLElement) this.element.scrollTo?.({ left: panel.offsetLeft, behavior: animated ? 'smooth' : 'instant' });
  }

  protected scrolled(): void {
    clearTimeout(this.settled);
    this.settled = setTimeout(() => {
      // In Arabic the offset runs below zero.
      const index = Math.round(Math.abs(this.element.scrollLeft) / this.element.clientWidth);
      if (index !== this.appSwipePanels()) this.swiped.emit(index);
    }, 100);
  }
}
