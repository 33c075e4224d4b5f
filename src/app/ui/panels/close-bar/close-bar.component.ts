/*
 * Draws a header with a cross at its end and passes the tap to the `PopUp` that it is given. Where
 * that has a `cross` function, this is called in place of `close`, so whether the panel goes is
 * then up to that function.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { closeOutline } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { IonIcon } from '../../pictures/ion-icon';

/** The top of a panel that has no title: a cross closes it. */
@Component({
  selector: 'app-close-bar',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonToolbar],
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="end">
          <ion-button [attr.aria-label]="texts().fermer" (click)="popUp.cross ? popUp.cross() : popUp.close()"
            ><ion-icon slot="icon-only" [icon]="icon"
          /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
  `,
  styles: ':host { display: contents }',
})
export class CloseBarComponent {
  /**
   * Injected without a fallback: the bar can only be created where a `PopUp` is provided,
   * otherwise Angular throws.
   */
  protected readonly popUp = inject(PopUp);
  protected readonly texts = texts('controls');
  protected readonly icon = closeOutline;
}
