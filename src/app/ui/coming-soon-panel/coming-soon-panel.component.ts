/*
 * Shows a page header over an empty-state message inside a pop-up. The header's back event closes
 * the injected `PopUp` without handing over a value, and both texts from the opener are passed
 * straight on.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PopUp } from '../../core/pop-ups.service';
import { EmptyStateComponent } from '../empty-state/empty-state.component';
import { PageHeaderComponent } from '../page-header/page-header.component';
import { texts } from '../../core/language.service';

/** Stands in for a panel that is still being built. */
@Component({
  selector: 'app-coming-soon-panel',
  imports: [EmptyStateComponent, IonContent, PageHeaderComponent],
  template: `
    <app-page-header [title]="title()" [ownBack]="true" (back)="popUp.close()" />
    <ion-content><app-empty-state [title]="texts().bientot" [text]="text()" /></ion-content>
  `,
})
export class ComingSoonPanelComponent {
  protected readonly texts = texts('controls');
  protected readonly popUp = inject(PopUp);
  /**
   * Left unset, the header simply gets an empty title.
   */
  readonly title = input('');
  readonly text = input('');
}
