import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';

/** Keeps what is in view among the favourites, or takes it away; it stands in a header. */
@Component({
  selector: 'app-star-button',
  imports: [IonButton],
  template: `
    <ion-button [class.on]="on()" [attr.aria-label]="texts().favori" [attr.aria-pressed]="on()" (click)="toggle.emit()">
      <img slot="icon-only" src="assets/accueil/favoris.svg" alt="" width="32" height="32" />
    </ion-button>
  `,
  styles: `
    img { filter: grayscale(1); opacity: 0.5; transition: opacity 0.2s, filter 0.2s }
    .on img { filter: none; opacity: 1 }
  `,
})
export class StarButtonComponent {
  readonly on = input.required<boolean>();
  readonly toggle = output();
  protected readonly texts = texts('doc-detais');
}
