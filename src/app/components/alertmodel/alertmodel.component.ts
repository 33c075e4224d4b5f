/*
 * Takes the picture, texts and closing callback of an alert; its template is empty, so it draws
 * nothing.
 */
import { Component, input } from '@angular/core';

@Component({ selector: 'app-alertmodel', template: '' })
export class AlertmodelComponent {
  readonly img = input('');
  readonly title = input('');
  readonly description = input('');
  readonly button = input('');
  readonly closeAlert = input<(from: 'alert') => void>(() => undefined);
}
