import { Component, inject, input, output } from '@angular/core';
import { IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar, NavController } from '@ionic/angular';
import { arrowBack } from 'ionicons/icons';

/** The top of a screen: the way back, the title, and whatever stands at its end. */
@Component({
  selector: 'app-page-header',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button (click)="leave()" aria-label="Retour"><ion-icon slot="icon-only" class="mirror" [icon]="arrow" /></ion-button>
        </ion-buttons>
        <ion-title>{{ title() }}</ion-title>
        <ion-buttons slot="end"><ng-content /></ion-buttons>
      </ion-toolbar>
      <ng-content select="[below]" />
    </ion-header>
  `,
  styles: `:host { display: contents }`,
})
export class PageHeaderComponent {
  private readonly navigation = inject(NavController);
  readonly title = input('');
  /** Take over the way back: `(back)="…"` together with `[ownBack]="true"`. */
  readonly ownBack = input(false);
  readonly back = output();
  protected readonly arrow = arrowBack;

  protected leave(): void {
    if (this.ownBack()) this.back.emit();
    else this.navigation.back();
  }
}
