import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** The framework decides which choice the keyboard reaches before the app has drawn any: then it would be none. */
@Directive({ selector: 'ion-radio' })
export class RadioKeyDirective {
  constructor() {
    const radio = inject<ElementRef<HTMLIonRadioElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const group = radio.closest('ion-radio-group');
      if (radio.value === group?.value || radio === group?.querySelector('ion-radio')) void radio.setButtonTabindex(0);
    });
  }
}
