/*
 * Hides or shows a header according to the direction of the last scroll event. Each event is
 * compared with the position before it, and the header's top margin is then set through Ionic's
 * DOM write queue. Ionic's content sends these events only with scrollEvents turned on.
 */
import { Directive, inject, input, OnInit } from '@angular/core';
import type { ScrollCustomEvent } from '@ionic/angular';
import { DomController } from '@ionic/angular/dom-controller';
import { type IonHeader } from '@ionic/angular/ion-header';
import { elementOf } from '../bars/scroll-area';

/** On a content area: slides the given header out when the content moves down, and in when it moves up. */
@Directive({ selector: '[appHide]', host: { '(ionScroll)': 'onContentScroll($event)' } })
export class HideDirective implements OnInit {
  private readonly dom = inject(DomController);
  private lastY = 0;

  readonly header = input.required<IonHeader | HTMLElement>();

  /**
   * A required input can't be read in the constructor yet, so the transition is set here.
   */
  ngOnInit(): void {
    const { style } = elementOf(this.header());
    this.dom.write(() => (style.transition = 'margin-top 700ms'));
  }

  protected onContentScroll(event: Event): void {
    const { scrollTop } = (event as ScrollCustomEvent).detail;
    const header = elementOf(this.header());
    const away = scrollTop > this.lastY;
    this.lastY = scrollTop;
    // From 100 to 140 a header 56 px high gets -56px; an unchanged position counts as upwards and
    // shows it.
    this.dom.write(() => (header.style.marginTop = away ? `${-header.clientHeight}px` : '0'));
  }
}
