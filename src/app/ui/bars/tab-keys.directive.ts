import { Directive, ElementRef, inject } from '@angular/core';

/** The arrow keys go from tab to tab in a row of tabs, as screen readers announce it. */
@Directive({ selector: '[appTabKeys]', host: { role: 'tablist', '(keydown)': 'move($event)' } })
export class TabKeysDirective {
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected move(event: KeyboardEvent): void {
    const rightwards = getComputedStyle(this.row).direction === 'rtl' ? -1 : 1;
    const step = { ArrowRight: rightwards, ArrowLeft: -rightwards }[event.key];
    if (!step) return;
    event.preventDefault();
    const tabs = [...this.row.querySelectorAll<HTMLElement>('[role=tab]')];
    const chosen = tabs.findIndex((tab) => tab.ariaSelected === 'true');
    const next = tabs.at((chosen + step) % tabs.length);
    next?.click();
    next?.focus({ preventScroll: true });
  }
}
