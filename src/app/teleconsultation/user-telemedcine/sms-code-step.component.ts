/*
 * Lets the patient enter the code digit by digit and joins the visit with it, either as soon as
 * the boxes report `typed` or by submitting the form. Digits, completeness and countdown all
 * belong to the `sms` object of JoinVisit, so `join` needs no argument and this component only
 * displays and triggers.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { texts } from '../../core/language.service';
import { CodeBoxesComponent } from '../../ui/fields/code-boxes/code-boxes.component';
import { JoinVisit } from './join-visit';

/** The patient types the code of the text message himself. */
@Component({
  selector: 'app-sms-code-step',
  imports: [CodeBoxesComponent, IonButton, IonSpinner],
  template: `
    <form class="column card" novalidate (submit)="$event.preventDefault(); visit.join()">
      <h1>{{ texts().code_verif }}</h1>
      <p>{{ texts().code_verif_details }}</p>
      <app-code-boxes #boxes [label]="texts().code_verif" [(digits)]="sms.digits" (typed)="send(boxes)" />
      <ion-button type="submit" expand="block" [disabled]="!sms.complete()">
        @if (sms.CodeLister() && sms.timer$()) {
          <ion-spinner name="crescent" [attr.aria-label]="texts().attends" />&nbsp;{{ sms.timer$() }}
        } @else {
          {{ controls().valider }}
        }
      </ion-button>
      <button type="button" class="plain link" (click)="visit.noSMS()">{{ texts().no_texto }}</button>
    </form>
  `,
  styleUrl: './steps.css',
})
export class SmsCodeStepComponent {
  protected readonly visit = inject(JoinVisit);
  /**
   * The button shows spinner and seconds only while `CodeLister` is true and `timer$` is neither
   * null nor 0; at 0 its ordinary label returns.
   */
  protected readonly sms = this.visit.sms;
  protected readonly texts = texts('user-telemed');
  protected readonly controls = texts('controls');

  /** A patient whose code was refused types it anew from its first digit. */
  protected async send(boxes: CodeBoxesComponent): Promise<void> {
    // Awaited first, so the focus returns to the boxes only when the answer is there. The result
    // of `join` isn't looked at.
    await this.visit.join();
    boxes.focus();
  }
}
