/*
 * Starts an Angular app with Ionic's shell and one page, a list of fixed rows that needs no
 * request or stored session. The root component only holds the outlet, and the router puts the
 * list there for the empty path.
 */
import { Component, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import {
  IonApp,
  IonContent,
  IonHeader,
  IonItem,
  IonList,
  IonRouterOutlet,
  IonTitle,
  IonToolbar,
  provideIonicAngular,
} from '@ionic/angular';

/** One page with a list: less than this no app of the framework can do. */
@Component({
  imports: [IonContent, IonHeader, IonItem, IonList, IonTitle, IonToolbar],
  template: `
    <ion-header
      ><ion-toolbar><ion-title>Vantu</ion-title></ion-toolbar></ion-header
    >
    <ion-content>
      <ion-list>
        @for (row of rows; track row) {
          <ion-item>{{ row }}</ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
class ListPage {
  /**
   * The template tracks rows by their text, so the texts must differ: they run from 1 to 12.
   */
  protected readonly rows = Array.from({ length: 12 }, (_, row) => `Rendez-vous ${row + 1}`);
}

@Component({ selector: 'app-root', imports: [IonApp, IonRouterOutlet], template: '<ion-app><ion-router-outlet /></ion-app>' })
class BareApp {}

// Without zone.js, only signals, template events and the like make Angular draw again; the rows
// never change.
void bootstrapApplication(BareApp, {
  providers: [provideZonelessChangeDetection(), provideIonicAngular({ mode: 'md' }), provideRouter([{ path: '', component: ListPage }])],
});
