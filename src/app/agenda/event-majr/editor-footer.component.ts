/*
 * Shows the reminder's settings and the buttons of the appointment editor. What is changed here
 * goes straight into `EditorState`, followed by a call of its `changed`. The buttons are computed
 * from that same state, and a tap hands the button's task to `EditorWrites`.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { PopUps } from '../../core/pop-ups.service';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';
import { FooterButton, footerButtons } from './footer-buttons';

/** The patient's reminder, and what can be done with the appointment now. */
@Component({
  selector: 'app-editor-footer',
  imports: [IonButton, IonFooter, IonSpinner, IonToggle],
  template: `
    <ion-footer>
      <div class="lines">
        @if (editor.typeConsult() !== 'video') {
          <p class="reminder">
            <ion-toggle aria-label="Rappel prévu" [disabled]="true" [checked]="!editor.getValidDate()" />
            <span>Programmez un sms de rappel pour le patient&ngsp;<button type="button" class="plain" (click)="openPicker()"><b>{{ editor.pikerValue() }}</b></button></span>
          </p>
        }
        <ion-toggle justify="space-between" [checked]="editor.langSMS() === 'ar'" (ionChange)="changeLang($event.detail.checked)">Texte de rappel en langue arabe</ion-toggle>
        @if (editor.Created()) {
          <ion-toggle justify="space-between" [checked]="editor.NotifPatient() === 1" (ionChange)="changeNotif($event.detail.checked)">Notifier le patient de la modification</ion-toggle>
        }
        <div class="buttons">
          @for (button of buttons(); track button.task) {
            <ion-button [class.half]="button.half" [color]="button.color" [disabled]="button.disabled" (click)="writes.run(button.task)">
              @if (spins(button)) { <ion-spinner color="light" aria-label="En cours" /> } @else { {{ button.label }} }
            </ion-button>
          }
        </div>
      </div>
    </ion-footer>
  `,
  styles: `
    ion-footer { background: var(--vantu-card); box-shadow: 0 -1px 0 var(--vantu-line) }
    .lines { max-inline-size: 640px; margin-inline: auto; padding: var(--space-2) var(--space-4) calc(var(--space-2) + env(safe-area-inset-bottom)); font-size: 0.875rem }
    .lines > ion-toggle { display: block; padding-block: 2px }
    ion-toggle { min-block-size: 36px }
    ion-toggle::part(label) { white-space: normal }
    .reminder { display: flex; align-items: center; gap: var(--space-3) }
    .reminder button { min-block-size: 36px; padding-inline: var(--space-3); border-radius: var(--radius-full); background: var(--vantu-accent-soft); color: var(--vantu-accent-strong) }
    .buttons { display: grid; grid-template-columns: 1fr 1fr; gap: 0 var(--space-2) }
    ion-button { grid-column: 1 / -1; margin-inline: 0; --padding-start: 8px; --padding-end: 8px }
    ion-button.half { grid-column: auto; white-space: normal }
  `,
})
export class EditorFooterComponent {
  protected readonly editor = inject(EditorState);
  protected readonly writes = inject(EditorWrites);
  private readonly popUps = inject(PopUps);

  /**
   * The members are taken off the editor before they are called, so they have to work without
   * `this`, as signals do; an ordinary method in their place would lose its object. Without an
   * event, status and start are undefined, and `footerButtons` has to cope with that.
   */
  protected readonly buttons = computed(() => {
    const { mode, event, date, DateChange, ChampChange, isConge, convetedTelemed } = this.editor;
    return footerButtons({
      mode, status: event?.type, start: event?.startTime, opened: date, moved: DateChange(), changed: ChampChange(), onLeave: isConge(), converting: convetedTelemed(),
    });
  });

  /**
   * The spinner takes the place of the label only while `loadData` holds and the last action is
   * among those that the button names in its `spins`. Other buttons keep their label meanwhile.
   */
  protected spins({ spins }: FooterButton): boolean {
    return this.writes.loadData() && spins.includes(this.writes.lastAction());
  }

  /**
   * The picker's code is loaded only when it is opened. Closed without a choice it gives nothing,
   * and then neither the reminder nor the editor's state is touched.
   */
  protected async openPicker(): Promise<void> {
    const reminder = await this.popUps.popover(() => import('./reminder-picker.component').then((m) => m.ReminderPickerComponent), {}, undefined, 'wide').closed;
    if (!reminder) return;
    this.editor.pikerValue.set(reminder);
    this.editor.changed();
  }

  /**
   * On stands for 'ar' and off for 'fr'. Unlike the other two settings, this one calls `changed`
   * with true.
   */
  protected changeLang(arabic: boolean): void {
    this.editor.langSMS.set(arabic ? 'ar' : 'fr');
    this.editor.changed(true);
  }

  /**
   * Kept as the number 1 or 0, not as a boolean: the template compares with 1, so a boolean true
   * would show the toggle off.
   */
  protected changeNotif(on: boolean): void {
    this.editor.NotifPatient.set(on ? 1 : 0);
    this.editor.changed();
  }
}
