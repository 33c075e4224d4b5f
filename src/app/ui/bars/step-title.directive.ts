import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** On the title of a step that takes the place of another: it comes into view, and a screen reader reads on from there. */
@Directive({ selector: '[appStepTitle]', host: { tabindex: '-1', '[style.outline]': '"none"' } })
export class StepTitleDirective {
  constructor() {
    const title = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      title.focus({ preventScroll: true });
      void title.closest('ion-content')?.scrollToTop();
    });
  }
}
