import { Component, CUSTOM_ELEMENTS_SCHEMA, input } from '@angular/core';
// @ts-expect-error: this file comes without types.
import { defineCustomElement } from '@ionic/core/components/ion-icon.js';

defineCustomElement();

/**
 * An icon: decoration, unless it has a label of its own. The framework's class for it would bring a second copy of the element,
 * and a screen reader would call each of them "image".
 */
@Component({
  selector: 'ion-icon',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: '',
  host: { '[icon]': 'icon()', '[attr.aria-label]': 'label()', '[attr.aria-hidden]': '!label()' },
})
export class IonIcon {
  readonly icon = input.required<string>();
  readonly label = input<string>();
}
