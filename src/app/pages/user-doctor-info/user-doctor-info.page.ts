/*
 * Shows a title bar above an empty content area; it holds no state and loads nothing.
 */
import { Component } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';

@Component({
  selector: 'app-user-doctor-info',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header><ion-toolbar><ion-title>user-doctor-info</ion-title></ion-toolbar></ion-header>
    <ion-content />
  `,
})
export class UserDoctorInfoPage {}
