import './icon-element';
import { Component, CUSTOM_ELEMENTS_SCHEMA, input } from '@angular/core';

/** An icon: decoration, unless it has a label of its own. */
@Component({
  selector: 'ion-icon',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: '',
  host: { '[icon]': 'icon()', '[attr.aria-label]': 'label()', '[attr.aria-hidden]': '!label()', '[attr.role]': "label() ? 'img' : null" },
})
export class IonIcon {
  readonly icon = input.required<string>();
  readonly label = input<string>();
}
