/*
 * Shows one fixed notice under a header whose title comes from the route, so several routes can
 * share this page and differ only in their data.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { timeOutline } from 'ionicons/icons';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { texts } from '../../core/language.service';

/** Stands at the address of a screen that is still being built. */
@Component({
  selector: 'app-coming-soon',
  imports: [IonContent, IonIcon, PageHeaderComponent],
  template: `
    <app-page-header [title]="title" />
    <ion-content>
      <div class="column">
        <ion-icon [icon]="icon" aria-hidden="true" />
        <h1>{{ texts().bientot }}</h1>
      </div>
    </ion-content>
  `,
  styles: `
    .column { align-items: center; padding-block-start: 20vh }
    ion-icon { color: var(--vantu-accent); font-size: 56px }
  `,
})
export class ComingSoonPage {
  protected readonly texts = texts('controls');
  /**
   * Route data is untyped and may lack a title: without one this gives '' rather than the text
   * "undefined". The snapshot is read once, when the page is created.
   */
  protected readonly title = String(inject(ActivatedRoute).snapshot.data['title'] ?? '');
  protected readonly icon = timeOutline;
}
