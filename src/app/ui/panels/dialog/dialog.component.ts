/*
 * Shows a question and closes its pop-up with the answer. The host's inputs decide the wording,
 * the buttons and the cross; `parts` brings the text into one form for the template, and `dissmis`
 * hands the chosen letter to `PopUp.close`. The cross closes with no result, so whoever opened the
 * dialog can tell it from a "no".
 */
import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { closeOutline } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { IonIcon } from '../../pictures/ion-icon';

/** A text in which some words may be bold: `['Annuler avec ', { bold: name }, ' ?']`. Never markup. */
export type Wording = string | readonly (string | { bold: string })[];

/**
 * What the question says; how it is answered comes in by the component's other inputs.
 */
export interface DialogAlertRecord {
  /**
   * Passed through `titlecase` unless `ownTitle` is set: "supprimer le PDF" would show as
   * "Supprimer Le Pdf".
   */
  titre: string;
  /**
   * A single piece is set in semi-bold as a whole; with two or more, only the bold ones stand out.
   */
  text: Wording;
  /** A notice under the question. */
  alertplus?: string;
}

/**
 * Given only when one of the two buttons was tapped, so it has to be checked for being there
 * before `data` is read.
 */
export interface DialogResult {
  data: 'Y' | 'N';
  callback: true;
}

/** A question with two answers; closed in any other way it gives none. `PopUps.ask` opens it. */
@Component({
  selector: 'app-dialog',
  imports: [IonButton, IonIcon, TitleCasePipe],
  template: `
    @if (cross()) {
      <ion-button class="cross" fill="clear" color="medium" [attr.aria-label]="texts().fermer" (click)="popUp.close()"
        ><ion-icon slot="icon-only" [icon]="sign"
      /></ion-button>
    }
    <section [dir]="dir()">
      <h2>{{ ownTitle() ? alert()?.titre : (alert()?.titre | titlecase) }}</h2>
      <p [class.question]="parts().length < 2">
        @for (part of parts(); track $index) {
          @if (part.bold) {
            <strong>{{ part.text }}</strong>
          } @else {
            <span>{{ part.text }}</span>
          }
        }
      </p>
      @if (alert()?.alertplus; as notice) {
        <p class="notice">{{ notice }}</p>
      }
    </section>
    <footer [dir]="dir()">
      @if (btNon()) {
        <ion-button color="soft" (click)="dissmis('N')">{{ btNon() }}</ion-button>
      }
      <ion-button [color]="destroys() ? 'danger' : 'primary'" (click)="dissmis('Y')">{{ btOui() }}</ion-button>
    </footer>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      padding: var(--space-5) var(--space-4) var(--space-3);
      background: var(--vantu-card);
    }
    .cross {
      position: absolute;
      inset-block-start: 0;
      inset-inline-end: 0;
    }
    section {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    p {
      white-space: pre-wrap;
    }
    .question {
      font-weight: 600;
    }
    .notice {
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-warning-soft);
      color: var(--vantu-warning);
      font-size: 0.875rem;
    }
    footer {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }
    footer ion-button {
      flex: 1 1 40%;
    }
  `,
})
export class DialogComponent {
  /**
   * Typed by hand: the token carries no result type, so the generic here is what makes `close`
   * accept only a `DialogResult`.
   */
  readonly popUp = inject<PopUp<DialogResult>>(PopUp);

  /**
   * Set on the text and on the buttons, so in `rtl` their order turns round too. The cross lies
   * outside both and follows the page's direction.
   */
  readonly dir = input<'ltr' | 'rtl'>('ltr');
  readonly alert = input<DialogAlertRecord>();
  /** Left out, there is one answer only. */
  readonly btNon = input('');
  /**
   * This button is drawn in every case, so a caller has to give it a text.
   */
  readonly btOui = input('');
  /** Neither answer leaves all as it is: a cross does. */
  readonly cross = input(false);
  /** The second answer destroys something. */
  readonly destroys = input(false);
  /** The title stands as it was written. */
  readonly ownTitle = input(false);

  protected readonly texts = texts('controls');
  protected readonly sign = closeOutline;
  /**
   * Each piece becomes a text with a flag. `['Annuler avec ', { bold: 'Ali' }, ' ?']` gives three,
   * the middle one bold. They are interpolated, so markup in a name shows as plain characters.
   */
  protected readonly parts = computed(() => {
    // Before there is an alert this makes one empty piece, so the template needs no case of its
    // own.
    const text = this.alert()?.text ?? '';
    return (typeof text === 'string' ? [text] : text).map((part) =>
      typeof part === 'string' ? { text: part, bold: false } : { text: part.bold, bold: true },
    );
  });

  /**
   * `Y` and `N` both close the dialog; acting on the answer is left to whoever opened it.
   */
  protected dissmis(data: 'Y' | 'N'): void {
    void this.popUp.close({ data, callback: true });
  }
}
