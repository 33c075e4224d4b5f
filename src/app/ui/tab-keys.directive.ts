/*
 * Moves focus and selection between the tabs of a tablist with the left and right arrows. A key
 * becomes a step of 1 or -1, turned round in right-to-left text, and the tab reached is focused
 * and clicked.
 */
import { Directive, ElementRef, inject } from '@angular/core';

/** The arrow keys go from tab to tab, as screen readers announce it. */
@Directive({ selector: '[role=tablist]', host: { '(keydown)': 'move($event)' } })
export class TabKeysDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected move(event: KeyboardEvent): void {
    const rightwards = getComputedStyle(this.list).direction === 'rtl' ? -1 : 1;
    const step = { ArrowRight: rightwards, ArrowLeft: -rightwards }[event.key];
    if (!step) return;
    const tabs = [...this.list.querySelectorAll<HTMLElement>('[role=tab]')];
    // Adding the length avoids a negative remainder: left from the first of 3 tabs gives (0 - 1 +
    // 3) % 3 = 2, the last.
    const next = tabs[(tabs.indexOf(event.target as HTMLElement) + step + tabs.length) % tabs.length];
    next?.focus();
    next?.click();
  }
}
