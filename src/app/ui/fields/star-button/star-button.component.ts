/*
 * Shows a filled or an outlined heart for the `on` it is given, and emits `toggle` when tapped. It
 * keeps no state of its own, so the heart changes once the host has set `on` anew. The label is
 * the same in both states; `aria-pressed` tells them apart.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { heart, heartOutline } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { IonIcon } from '../../pictures/ion-icon';

/** Keeps what is in view among the favourites, or takes it away; it stands in a header. */
@Component({
  selector: 'app-star-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button [class.on]="on()" [attr.aria-label]="texts().favori" [attr.aria-pressed]="on()" (click)="toggle.emit()">
      <ion-icon slot="icon-only" [icon]="on() ? icons.heart : icons.heartOutline" />
    </ion-button>
  `,
  styles: `
    .on {
      color: var(--vantu-danger);
    }
  `,
})
export class StarButtonComponent {
  readonly on = input.required<boolean>();
  readonly toggle = output();
  protected readonly icons = { heart, heartOutline };
  protected readonly texts = texts('doc-detais');
}
