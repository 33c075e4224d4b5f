/*
 * Shows the buttons that suit the appointment's present situation and hands a click on to the
 * writes service. The situation is drawn from the shared editor state, and `footerButtons` turns
 * it into labels, colours and tasks, so the rules themselves stay out of the component. While a
 * write is running, the buttons that belong to it show a spinner in place of their label.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { isToCome } from '../agenda-events';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';
import { FooterButton, footerButtons } from './footer-buttons';

/** What can be done with the appointment now. */
@Component({
  selector: 'app-editor-footer',
  imports: [IonButton, IonFooter, IonSpinner],
  template: `
    <ion-footer>
      <div>
        @for (button of buttons(); track button.task) {
          <ion-button [class.half]="button.half" [color]="button.color" [disabled]="button.disabled" (click)="writes.run(button.task)">
            @if (spins(button)) {
              <ion-spinner color="light" aria-label="En cours" />
            } @else {
              {{ button.label }}
            }
          </ion-button>
        }
      </div>
    </ion-footer>
  `,
  styles: `
    ion-footer {
      background: var(--vantu-card);
      box-shadow: 0 -1px 0 var(--vantu-line);
    }
    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 0 var(--space-2);
      max-inline-size: 640px;
      margin-inline: auto;
      padding: var(--space-2) var(--space-4) calc(var(--space-2) + env(safe-area-inset-bottom));
    }
    ion-button {
      grid-column: 1 / -1;
      margin-inline: 0;
      --padding-start: 8px;
      --padding-end: 8px;
    }
    ion-button.half {
      grid-column: auto;
      white-space: normal;
    }
  `,
})
export class EditorFooterComponent {
  protected readonly editor = inject(EditorState);
  protected readonly writes = inject(EditorWrites);

  /**
   * Recomputed when a signal read here changes. `date` is no signal but the moment the editor was
   * opened, so time passing while it stays open doesn't change the buttons.
   */
  protected readonly buttons = computed(() => {
    const { mode, date, DateChange, ChampChange, isConge, convetedTelemed } = this.editor;
    const event = this.editor.event();
    // `begun` and `toCome` aren't opposites: an appointment that has a day but no time can be
    // both, and then gets the buttons of both. Without an event both are false.
    return footerButtons({
      mode: mode(),
      status: event?.type,
      begun: !!event && event.startTime <= date,
      toCome: !!event && isToCome(event, date),
      moved: DateChange(),
      changed: ChampChange(),
      onLeave: isConge(),
      converting: convetedTelemed(),
    });
  });

  /**
   * A button can stand for several actions, so its list is searched for the last one started. That
   * action outlasts its write, which is why `loadData` must hold as well.
   */
  protected spins({ spins }: FooterButton): boolean {
    return this.writes.loadData() && spins.includes(this.writes.lastAction());
  }
}
