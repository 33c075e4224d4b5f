/*
 * Asks a yes-or-no question in a pop-up and closes it with the answer. The caller supplies the
 * texts, both button labels and the reading direction as inputs; each button passes its letter to
 * one method, which wraps it in the result that the pop-up returns.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { PopUp } from '../../core/pop-ups.service';

export interface DialogAlertRecord {
  /**
   * Shown in title case, which also lowers the letters after the first: "RDV" becomes "Rdv".
   */
  titre: string;
  text: string;
  /** A notice under the question. */
  alertplus?: string;
}

export interface DialogResult {
  /**
   * 'Y' comes from the button labelled btOui, 'N' from the one labelled btNon.
   */
  data: 'Y' | 'N';
  callback: true;
}

/** A question with two answers; closed in any other way it gives none. */
@Component({
  selector: 'app-dialog',
  imports: [IonButton, TitleCasePipe],
  template: `
    <section [dir]="dir()">
      <h2>{{ alert()?.titre | titlecase }}</h2>
      <p class="question">{{ alert()?.text }}</p>
      @if (alert()?.alertplus; as notice) { <p class="notice">{{ notice }}</p> }
    </section>
    <footer>
      <ion-button fill="clear" color="medium" (click)="dissmis('N')">{{ btNon() }}</ion-button>
      <ion-button (click)="dissmis('Y')">{{ btOui() }}</ion-button>
    </footer>
  `,
  styles: `
    :host { display: flex; flex-direction: column; gap: var(--space-4); padding: var(--space-5) var(--space-4) var(--space-3); background: var(--vantu-card) }
    section { display: flex; flex-direction: column; gap: var(--space-3) }
    .question { font-weight: 600 }
    .notice { padding: var(--space-2) var(--space-3); border-radius: var(--radius-small); background: var(--vantu-warning-soft); color: var(--vantu-warning); font-size: 0.875rem }
    footer { display: flex; justify-content: flex-end; gap: var(--space-2) }
  `,
})
export class DialogComponent {
  private readonly popUp = inject<PopUp<DialogResult>>(PopUp);

  /**
   * Applies to the question only; the footer with the buttons keeps the direction of its
   * surroundings.
   */
  readonly dir = input<'ltr' | 'rtl'>('ltr');
  readonly alert = input<DialogAlertRecord>();
  readonly btNon = input('');
  readonly btOui = input('');

  protected dissmis(data: 'Y' | 'N'): void {
    void this.popUp.close({ data, callback: true });
  }
}
