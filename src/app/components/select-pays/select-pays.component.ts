/*
 * Accepts two inputs and draws nothing, as its template is empty.
 */
import { Component, input } from '@angular/core';

@Component({ selector: 'app-select-pays', template: '' })
export class SelectPaysComponent {
  readonly close = input(false);
  readonly activeTabIndex = input(0);
}
