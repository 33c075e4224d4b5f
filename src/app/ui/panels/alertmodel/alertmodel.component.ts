/*
 * Shows a picture, a title, a text and one button, all given by the host. The button only reports
 * the tap through the function in `closeAlert`; nothing here closes the panel, so it stays until
 * that function or its host acts.
 */
import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { refreshOutline } from 'ionicons/icons';
import { IonIcon } from '../../pictures/ion-icon';

/** A full-screen alert. Its host decides when it closes: open it as a blocker. */
@Component({
  selector: 'app-alertmodel',
  imports: [IonButton, IonContent, IonIcon],
  template: `
    <ion-content>
      <div class="column">
        <img [src]="img()" alt="logo" />
        <h1>{{ title() }}</h1>
        <p class="soft">{{ description() }}</p>
        <ion-button expand="block" color="warning" (click)="Callback()">
          <ion-icon slot="start" [icon]="refresh" />{{ button() }}
        </ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--vantu-card);
    }
    .column {
      box-sizing: border-box;
      justify-content: center;
      min-block-size: 100%;
      padding: var(--space-5);
      text-align: center;
    }
    img {
      inline-size: min(60vw, 240px);
      margin-inline: auto;
    }
    ion-button {
      block-size: 50px;
      margin-block-start: var(--space-4);
    }
  `,
})
export class AlertmodelComponent {
  readonly img = input('');
  readonly title = input('');
  readonly description = input('');
  readonly button = input('');
  /**
   * A function passed in as a value, not an output. Left out, it does nothing, so a tap then has
   * no effect.
   */
  readonly closeAlert = input<(from: 'alert') => void>(() => undefined);
  protected readonly refresh = refreshOutline;

  protected Callback(): void {
    // The first call reads the input, the second runs the function found there. It is read at each
    // tap, so a function replaced later is the one that runs.
    this.closeAlert()('alert');
  }
}
