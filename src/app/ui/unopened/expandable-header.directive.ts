import { Directive } from '@angular/core';
import { VanishOnScroll } from '../bars/vanish-on-scroll';

/** Folds a header of 55 px while the user reads down the page. */
@Directive({ selector: '[appExpandableHeader]' })
export class ExpandableHeaderDirective extends VanishOnScroll {
  protected readonly styles = {
    start: { transition: '0.3s linear' },
    hidden: { minHeight: '0px', height: '0px', opacity: '0', padding: '0' },
    shown: { minHeight: '', height: '55px', opacity: '', padding: '' },
  };
}
