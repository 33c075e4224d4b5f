import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { DomController } from '@ionic/angular/dom-controller';
import { elementOf, onScroll, ScrollArea } from '../bars/scroll-area';

export interface ScrollHide {
  /** The style that moves the element, such as `margin-top`. */
  cssProperty: string;
  /** How far it moves, in px; its own height at the first scroll when absent. */
  maxValue?: number;
}

/** Moves its element out by as many px as the content scrolls down, and back by as many as it scrolls up. */
@Directive({ selector: '[appHideHeader]' })
export class HideHeaderDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly dom = inject(DomController);
  private scrolling: HTMLElement | null = null;
  private lastScrollPosition = 0;
  private lastValue = 0;

  readonly scrollHide = input<ScrollHide>();
  readonly scrollContent = input<ScrollArea>();

  constructor() {
    effect((onCleanup) => {
      const [hide, area] = [this.scrollHide(), this.scrollContent()];
      if (!hide || !area) return;
      Object.assign(elementOf(area), { scrollEvents: true });
      const releases = [
        onScroll(area, 'ionScrollStart', () => void this.start(hide, area)),
        onScroll(area, 'ionScroll', () => this.adjustElementOnScroll(hide)),
        onScroll(area, 'ionScrollEnd', () => this.adjustElementOnScroll(hide)),
      ];
      onCleanup(() => releases.forEach((release) => release()));
    });
  }

  private async start(hide: ScrollHide, area: ScrollArea): Promise<void> {
    this.scrolling = 'getScrollElement' in area ? await area.getScrollElement() : area;
    hide.maxValue ??= this.element.offsetHeight;
    this.lastScrollPosition = this.scrolling.scrollTop;
  }

  private adjustElementOnScroll(hide: ScrollHide): void {
    this.dom.write(() => {
      if (!this.scrolling) return;
      const position = Math.max(this.scrolling.scrollTop, 0);
      this.lastValue = Math.min(Math.max(this.lastValue + position - this.lastScrollPosition, 0), hide.maxValue ?? 0);
      this.lastScrollPosition = position;
      Object.assign(this.element.style, { [hide.cssProperty]: `${-this.lastValue}px` });
    });
  }
}
