/*
 * Turns scroll events into two states, hidden and shown, and writes the matching styles to the
 * element. Subclasses supply the styles; an effect ties the listener to the current scroll area.
 */
import { Directive, effect, ElementRef, inject, input, OnInit } from '@angular/core';
import type { ScrollDetail } from '@ionic/angular';
import { DomController } from '@ionic/angular/dom-controller';
import { onScroll, ScrollArea } from './scroll-area';

type Styles = Readonly<Partial<Record<'transition' | 'height' | 'minHeight' | 'opacity' | 'padding' | 'display', string>>>;

/** Hides its element while the user reads down the page, and brings it back on the way up. */
@Directive()
export abstract class VanishOnScroll implements OnInit {
  protected abstract readonly styles: { start: Styles; hidden: Styles; shown: Styles };
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly dom = inject(DomController);
  private readonly triggerDistance = 20;
  private hidden = false;

  readonly scrollArea = input<ScrollArea | undefined>(undefined, { alias: 'myScrollVanish' });

  constructor() {
    // Cleanup removes the old listener when the area changes or the directive is destroyed.
    effect((onCleanup) => {
      const area = this.scrollArea();
      if (area) onCleanup(onScroll<ScrollDetail>(area, 'ionScroll', (detail) => this.scrolled(detail)));
    });
  }

  ngOnInit(): void {
    // Not in the constructor, which runs before a subclass has set `styles`.
    this.write(this.styles.start);
  }

  private scrolled({ scrollTop, deltaY }: ScrollDetail): void {
    // A shown bar hides at 21 px down, not at 20. A hidden one returns at 21 px up, or at position
    // 0 whatever the distance.
    const hide = this.hidden ? !(scrollTop === 0 || deltaY < -this.triggerDistance) : scrollTop !== 0 && deltaY > this.triggerDistance;
    // Without a change of state, nothing is written.
    if (hide === this.hidden) return;
    this.hidden = hide;
    this.write(hide ? this.styles.hidden : this.styles.shown);
  }

  private write(styles: Styles): void {
    this.dom.write(() => Object.assign(this.element.style, styles));
  }
}
