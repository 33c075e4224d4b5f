/*
 * Leads through six steps, one at a time: four ratings, a yes-or-no question and a free text. A
 * step's note does two jobs: from 0 to 5 it is the number of stars, while the two negative
 * constants select another kind of answer. Answers are kept in signals, and moving on changes just
 * the place in the list. The questions are fixed French, hence the fixed language and direction on
 * the content, whatever the app is set to.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import {
  arrowForward,
  bulbOutline,
  callOutline,
  checkmark,
  close,
  happyOutline,
  medkitOutline,
  micOutline,
  star,
  starOutline,
  videocamOutline,
} from 'ionicons/icons';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The stars of a rating, or one of the two other kinds of question. */
const [callBack, freeText] = [-1, -2];

/** Asks the patient how his teleconsultation was, one question after the other. */
@Component({
  selector: 'app-user-telemed-evaluation',
  imports: [CloseBarComponent, IonButton, IonContent, IonIcon],
  template: `
    <app-close-bar />
    <ion-content dir="ltr" lang="fr">
      @for (step of shown(); track step.name) {
        <div class="column step-in">
          <ion-icon class="picture" [icon]="step.img" />
          <h1>{{ step.name }}</h1>
          @switch (step.note) {
            @case (callBack) {
              <div class="answers">
                <button type="button" class="plain yes" aria-label="Oui" (click)="call(true, step.index)"
                  ><ion-icon [icon]="icons.checkmark"
                /></button>
                <button type="button" class="plain no" aria-label="Non" (click)="call(false, step.index)"
                  ><ion-icon [icon]="icons.close"
                /></button>
              </div>
            }
            @case (freeText) {
              <textarea
                #box
                class="text-box"
                rows="10"
                dir="auto"
                placeholder="Vos remarques..."
                aria-label="Vos remarques"
                [value]="remarque()"
                (input)="remarque.set(box.value)"
              ></textarea>
              <ion-button expand="block" (click)="send()">Envoyer <ion-icon slot="end" [icon]="icons.arrowForward" /></ion-button>
            }
            @default {
              <div class="stars" role="group" aria-label="Note">
                @for (value of [1, 2, 3, 4, 5]; track value) {
                  <button
                    type="button"
                    class="plain"
                    [attr.aria-label]="value + ' / 5'"
                    [attr.aria-pressed]="step.note === value"
                    (click)="rate(value)"
                  >
                    <ion-icon [icon]="step.note >= value ? icons.star : icons.starOutline" />
                  </button>
                }
              </div>
              <ion-button expand="block" (click)="next(step.index)">Suivant <ion-icon slot="end" [icon]="icons.arrowForward" /></ion-button>
            }
          }
        </div>
      }
    </ion-content>
  `,
  styleUrl: './user-telemed-evaluation.component.css',
})
export class UserTelemedEvaluationComponent {
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  /**
   * The icons the template picks by name; those of the questions stand in the menu itself.
   */
  protected readonly icons = { arrowForward, checkmark, close, star, starOutline };
  /**
   * Held on the class because the template's cases can compare with members but not with constants
   * of the module.
   */
  protected readonly callBack = callBack;
  protected readonly freeText = freeText;

  /**
   * The index counts from 1 while places in the list count from 0, so each index is also the place
   * of the following step: the first question sits at 0 and its button calls next(1). A question
   * put in between means renumbering those after it. Names must differ, as the template tracks
   * steps by them and builds a new block when the name changes.
   */
  private readonly menu = signal([
    { index: 1, name: 'Êtes-vous satisfait du service ?', note: 0, img: happyOutline },
    { index: 2, name: 'Êtes-vous satisfait du médecin ?', note: 0, img: medkitOutline },
    { index: 3, name: "Qualité d'image ?", note: 0, img: videocamOutline },
    { index: 4, name: 'Qualité du son ?', note: 0, img: micOutline },
    { index: 5, name: 'Voulez-vous etes contacter par un agent VANTU ?', note: callBack, img: callOutline },
    { index: 6, name: 'Vos remarques et vos conseils pour améloirer nos service', note: freeText, img: bulbOutline },
  ]);
  /**
   * Place in the menu, from 0. Past the last step the slice below would be empty and no question
   * would show.
   */
  private readonly index = signal(0);
  /** The one step on show; each comes in anew. */
  protected readonly shown = computed(() => this.menu().slice(this.index(), this.index() + 1));
  protected readonly calling = signal(false);
  /**
   * Typing writes here and the text box shows it again, so the text is held outside the box.
   */
  protected readonly remarque = signal('');

  protected rate(note: number): void {
    // Builds a new list with a new object for the step on show, since changing the old one in
    // place would not notify the signal. With the second question on show, rate(4) sets its note
    // to 4 and fills stars 1 to 4; a later rate(2) replaces that. Steps without stars never call
    // this, so their negative notes stay.
    this.menu.update((menu) => menu.map((step, index) => (index === this.index() ? { ...step, note } : step)));
  }

  /** Shows the question at this place. A step names the one that follows it, so that a second tap skips none. */
  protected next(index: number): void {
    // A rating is no condition for going on: a skipped one keeps its note of 0.
    this.index.set(index);
  }

  protected call(wanted: boolean, index: number): void {
    // Yes and no both lead on. The fifth question passes 5, the place of the free text.
    this.calling.set(wanted);
    this.next(index);
  }

  protected async send(): Promise<void> {
    void this.popUps.toast('Merci pour vos réponses...');
    await this.popUp.close();
  }
}
