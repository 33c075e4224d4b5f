/*
 * Lets the doctor set when the reminder goes out, whether it is in Arabic, and whether the patient
 * hears of a modification. Each choice is written straight into the shared EditorState and then
 * reported through its changed(), in that order. The reminder's own toggle is disabled and merely
 * shows a state: it is off when getValidDate() is truthy. A teleconsultation has no reminder line,
 * and the notification is offered for existing appointments alone.
 */
import { Component, inject } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { PopUps } from '../../core/pop-ups.service';
import { EditorState } from './editor-state';

/** What the patient is told by text message, and when. */
@Component({
  selector: 'app-reminder-lines',
  imports: [IonToggle],
  template: `
    @if (editor.typeConsult() !== 'video') {
      <p class="reminder">
        <ion-toggle aria-label="Rappel prévu" [disabled]="true" [checked]="!editor.getValidDate()" />
        <span
          >Programmez un sms de rappel pour le patient&ngsp;<button type="button" class="plain" (click)="openPicker()"
            ><b>{{ editor.pikerValue() }}</b></button
          ></span
        >
      </p>
    }
    <ion-toggle justify="space-between" [checked]="editor.langSMS() === 'ar'" (ionChange)="changeLang($event.detail.checked)"
      >Texte de rappel en langue arabe</ion-toggle
    >
    @if (editor.Created()) {
      <ion-toggle justify="space-between" [checked]="editor.NotifPatient() === 1" (ionChange)="changeNotif($event.detail.checked)"
        >Notifier le patient de la modification</ion-toggle
      >
    }
  `,
  styles: `
    :host {
      display: block;
      font-size: 0.875rem;
    }
    ion-toggle {
      display: block;
      min-block-size: 36px;
      padding-block: 2px;
    }
    .reminder {
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
    .reminder ion-toggle {
      min-block-size: 0;
    }
    .reminder button {
      min-block-size: 36px;
      padding-inline: var(--space-3);
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
    }
  `,
})
export class ReminderLinesComponent {
  protected readonly editor = inject(EditorState);
  private readonly popUps = inject(PopUps);

  protected async openPicker(): Promise<void> {
    const reminder = await this.popUps.popover(
      () => import('./reminder-picker.component').then((m) => m.ReminderPickerComponent),
      {},
      { cssClass: 'wide' },
    ).closed;
    // "Annuler" closes the picker without a value, so the earlier reminder stays and nothing is
    // marked as changed.
    if (!reminder) return;
    this.editor.pikerValue.set(reminder);
    this.editor.changed(true);
  }

  protected changeLang(arabic: boolean): void {
    // The toggle is on for exactly 'ar', so any other value shows as off.
    this.editor.langSMS.set(arabic ? 'ar' : 'fr');
    this.editor.changed(true);
  }

  protected changeNotif(on: boolean): void {
    // A number and not a boolean: the template compares with 1, and the 'change' write sends this
    // value as notifyPatient.
    this.editor.NotifPatient.set(on ? 1 : 0);
    this.editor.changed();
  }
}
