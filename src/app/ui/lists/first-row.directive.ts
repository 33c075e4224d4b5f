import { afterRenderEffect, Directive, ElementRef, inject, input } from '@angular/core';
import { toFirstRow } from '../bars/scroll-area';

/** On a list that is filtered on the phone: the answer to another query is shown from its first row. */
@Directive({ selector: '[appFirstRow]' })
export class FirstRowDirective {
  /** What the list answers: the text searched for, the chosen filter. */
  readonly appFirstRow = input.required<unknown>();

  constructor() {
    const list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let before: unknown;
    afterRenderEffect(() => {
      const query = this.appFirstRow();
      if (before !== undefined && query !== before) void toFirstRow(list);
      before = query;
    });
  }
}
