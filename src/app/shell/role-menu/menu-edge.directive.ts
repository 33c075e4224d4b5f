import { DestroyRef, Directive, inject } from '@angular/core';

/** How near to the edge a finger draws the menu in; the framework's own measure. */
const reach = 50;

/** A finger that is put down where the menu is drawn in moves nothing else: no row scrolls sideways until it is lifted, see `.menu-finger`. */
@Directive({ selector: 'ion-menu[menuId=principal]' })
export class MenuEdgeDirective {
  constructor() {
    const page = document.documentElement;
    const listeners = new AbortController();
    // Not as the host's listeners, which would redraw the page at each touch.
    const options = { capture: true, passive: true, signal: listeners.signal };
    const mark = ({ touches: [finger] }: TouchEvent) => {
      const fromEdge = finger && (page.dir === 'rtl' ? innerWidth - finger.clientX : finger.clientX);
      // Over a panel no menu is drawn in.
      page.classList.toggle('menu-finger', fromEdge !== undefined && fromEdge <= reach && !document.querySelector('ion-modal.show-modal'));
    };
    for (const moment of ['touchstart', 'touchend', 'touchcancel'] as const) document.addEventListener(moment, mark, options);
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      page.classList.remove('menu-finger');
    });
  }
}
