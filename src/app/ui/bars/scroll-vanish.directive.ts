import { Directive } from '@angular/core';
import { VanishOnScroll } from './vanish-on-scroll';

/** `[myScrollVanish]="content"` on a bar that takes no room while the user reads down the page; the content needs `[scrollEvents]="true"`. */
@Directive({ selector: '[myScrollVanish]' })
export class ScrollVanishDirective extends VanishOnScroll {
  protected readonly styles = {
    start: { transition: '0.2s ease-in-out', height: 'auto' },
    hidden: { minHeight: '0px', height: '0px', opacity: '0', padding: '0', display: 'none' },
    shown: { minHeight: '', height: 'auto', opacity: '', padding: '', display: '' },
  };
}
