/*
 * Draws one teleconsultation as a card with its day, doctor, speciality, time, state and payment.
 * It changes nothing itself: a tap on the card emits `open`, one on the camera button emits
 * `join`, and the parent acts on them. The two buttons are siblings, so a tap on one does not also
 * trigger the other.
 */
import { Component, computed, input, output } from '@angular/core';
import { videocam } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import type { TeleconsultListItem } from '../../records/teleconsult';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { isClosed, isSettled } from '../waiting-time';

/** A teleconsultation in the patient's list; while its waiting room is open, a button leads there. */
@Component({
  selector: 'app-rdv-row',
  imports: [HighlightDirective, IonIcon],
  template: `
    <article class="card" [class.joinable]="joinable()" [style.border-color]="rdv().color">
      <button type="button" class="plain row" (click)="open.emit()">
        <span class="day"
          ><strong>{{ rdv().day }}</strong
          >{{ rdv().month }}</span
        >
        <span class="grow">
          <strong dir="auto" appTextHighlight [content]="rdv().dr" [searchTerm]="searchTerm()"></strong>
          <span class="soft" dir="auto" appTextHighlight [content]="rdv().specialite" [searchTerm]="searchTerm()"></span>
          <span class="pills">
            <span
              ><span aria-hidden="true">🕒 </span><bdi dir="ltr">{{ rdv().time }}</bdi></span
            >
            @if (isClosed(rdv()) ? texts().Effectue : rdv().etat; as state) {
              <span dir="auto" [style.--ink]="rdv().color" [style.background]="rdv().bg">{{ state }}</span>
            }
            <span [style.--ink]="rdv().colorPay" [style.background]="rdv().bgPay">{{ paid() ? texts().Paye : texts().Impaye }}</span>
          </span>
        </span>
      </button>
      @if (joinable()) {
        <button type="button" class="plain join" (click)="join.emit()"
          ><ion-icon [icon]="videocam" /><span class="unseen">{{ texts().rejoindre }}</span></button
        >
      }
    </article>
  `,
  styleUrl: './rdv-row.component.css',
})
export class RdvRowComponent {
  /**
   * Needs a new object to show a change: a member written into the same object does not notify the
   * signals that read this input.
   */
  readonly rdv = input.required<TeleconsultListItem>();
  /**
   * Marked in both the doctor's name and the speciality, the two members that `withText` searches.
   */
  readonly searchTerm = input('');
  /**
   * Decided by the parent; the row only shows or hides the button and sets the card's class.
   */
  readonly joinable = input(false);
  readonly open = output();
  readonly join = output();
  protected readonly texts = texts('user-agenda');
  protected readonly videocam = videocam;
  /**
   * Held as a member because the template can reach only what the class offers. A closed
   * teleconsultation shows `Effectue` in place of its `etat`.
   */
  protected readonly isClosed = isClosed;
  /**
   * Follows `isSettled` rather than `payed === 1`, so a `payed` of 2 also reads as paid.
   */
  protected readonly paid = computed(() => isSettled(this.rdv()));
}
