/*
 * Draws the field for the doctor's answer, the button that sends it and the checkbox for
 * publishing. It keeps no draft of its own: text, publish and ready come in from the parent, while
 * typing, ticking and sending go out as events, so the parent has to feed the changed values back.
 * What kind of answer it is follows from the question through actionOf(), and this decides about
 * the placeholder, the chips above the field and the scrolling on focus.
 */
import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { informationCircleOutline, send } from 'ionicons/icons';
import { lettersDirection } from '../../core/letters';
import type { DoctorQuestionRecord } from '../../records/question';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { actionOf } from './answer-draft';

/** The foot of a question: the answer to write or to change, and who may read it. */
@Component({
  selector: 'app-answer-editor',
  imports: [IonButton, IonCheckbox, IonIcon],
  template: `
    <h2>Réponse</h2>
    @if (action() === 'editreply') {
      <p class="row">
        @if (question().replies?.[0]?.is_edited === 1) {
          <span class="chip"><ion-icon [icon]="icons.informationCircleOutline" />réponse modifiée</span>
        }
        @if (question().covid !== null && question().covid !== undefined) {
          <span class="chip">Coronavirus (COVID-19)</span>
        }
      </p>
    }
    <div class="row">
      <textarea
        #box
        rows="2"
        aria-label="Réponse"
        [placeholder]="action() === 'reply' ? 'Ecrire votre réponse ici' : ''"
        [dir]="letters(text())"
        [value]="text()"
        (input)="typed.emit(box.value)"
        (focus)="scrollto()"
      ></textarea>
      <ion-button aria-label="Envoyer" [disabled]="!ready()" (click)="send.emit()"
        ><ion-icon slot="icon-only" [icon]="icons.send"
      /></ion-button>
    </div>
    <ion-checkbox labelPlacement="end" justify="start" [checked]="publish()" (ionChange)="published.emit($event.detail.checked)"
      >Publier ma réponse sur Vantu</ion-checkbox
    >
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
    }
    .row {
      align-items: end;
    }
    .chip {
      display: inline-flex;
      align-items: center;
      gap: var(--space-1);
      padding: 2px var(--space-3);
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-size: 0.875rem;
    }
    /* Here a finger moves the cursor, not the question, which stays in view above a long answer. */
    textarea {
      flex: 1;
      min-inline-size: 0;
      box-sizing: border-box;
      min-block-size: 60px;
      max-block-size: min(9lh, 28dvh);
      padding: var(--space-3) var(--space-4);
      border: 1px solid #8698a5;
      border-radius: var(--radius-small);
      background: var(--vantu-card);
      color: inherit;
      font: inherit;
      font-size: 1.0625rem;
      resize: none;
      field-sizing: content;
      touch-action: pan-y;
    }
    ion-checkbox {
      min-block-size: var(--touch);
    }
  `,
})
export class AnswerEditorComponent {
  /**
   * The component's own element, which scrollto() moves into view as a whole, with the button and
   * the checkbox.
   */
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly question = input.required<DoctorQuestionRecord>();
  readonly text = input('');
  /**
   * Ticked unless the parent says otherwise, just as givenAnswer() takes a reply without the flag
   * as published.
   */
  readonly publish = input(true);
  /**
   * The button stays disabled until the parent sets this; the editor doesn't check the text
   * itself.
   */
  readonly ready = input(false);
  readonly typed = output<string>();
  readonly published = output<boolean>();
  readonly send = output();
  /**
   * A question in progress gives reply without replies and editreply with one; Published or
   * Pending gives editpublish, whatever the replies are. It is computed again when another record
   * comes in, not when a field of the same record is changed in place.
   */
  protected readonly action = computed(() => actionOf(this.question()));
  protected readonly letters = lettersDirection;
  protected readonly icons = { informationCircleOutline, send };

  /** A given answer comes into view whole, once the keyboard has opened. */
  protected scrollto(): void {
    // For a new answer nothing moves. Otherwise the half second leaves the keyboard time to open,
    // since scrolling earlier would measure against the taller screen; block end puts the foot's
    // lower edge at the bottom of the view.
    if (this.action() !== 'reply') setTimeout(() => this.host.scrollIntoView({ behavior: 'smooth', block: 'end' }), 500);
  }
}
