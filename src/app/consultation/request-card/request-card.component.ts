import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { callOutline, checkmark, mailOutline, trashOutline } from 'ionicons/icons';
import { clockTime, isoDate } from '../../core/dates';
import { Occupied } from '../../core/occupied.service';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { minuteClock } from '../../teleconsultation/minute-clock';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { Answer } from '../requests';

/** A patient's wish for a teleconsultation, with the doctor's two answers. A request for an earlier day can't be accepted any more. */
@Component({
  selector: 'app-request-card',
  imports: [IonButton, IonIcon],
  template: `
    <article class="card">
      <div class="row">
        <time>{{ clockTime(rdv().datetime) }}</time>
        <div class="grow">
          <h3 dir="auto">{{ rdv().patient.name }}</h3>
          @if (rdv().patient.phone; as phone) {
            <button type="button" class="plain line" (click)="call.emit(phone)"><ion-icon [icon]="icons.callOutline" />{{ phone }}</button>
          }
          @if (rdv().patient.email; as email) {
            <p class="line soft"
              ><ion-icon [icon]="icons.mailOutline" /><span>{{ email }}</span></p
            >
          }
        </div>
      </div>
      <div class="row">
        @if (past()) {
          <p class="grow soft">Date passée</p>
        } @else {
          <ion-button class="grow" color="success" [disabled]="busy()" (click)="answer.emit('confirm')"
            ><ion-icon slot="start" [icon]="icons.checkmark" />Accepter</ion-button
          >
        }
        <ion-button class="grow" color="danger" fill="outline" [disabled]="busy()" (click)="answer.emit('cancel')"
          ><ion-icon slot="start" [icon]="icons.trashOutline" />Refuser</ion-button
        >
      </div>
    </article>
  `,
  styles: `
    time {
      flex: none;
      display: grid;
      place-items: center;
      inline-size: 3.75rem;
      block-size: 3.75rem;
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-weight: 600;
    }
    h3 {
      overflow-wrap: anywhere;
      text-transform: uppercase;
    }
    .line {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      overflow-wrap: anywhere;
    }
    .line > * {
      min-inline-size: 0;
    }
    button {
      color: var(--vantu-accent);
      font-weight: 600;
    }
    ion-icon {
      flex: none;
      font-size: 20px;
    }
    .row + .row {
      flex-wrap: wrap;
      margin-block-start: var(--space-3);
    }
    /* In large letters one stands under the other. */
    .row + .row > * {
      flex-basis: 6.5rem;
      margin: 0;
    }
  `,
})
export class RequestCardComponent {
  readonly rdv = input.required<TeleconsultRecord>();
  private readonly now = minuteClock();
  protected readonly past = computed(() => isoDate(this.rdv().datetime) < isoDate(this.now()));
  /** The doctor's answer is under way. */
  readonly busy = input(false);
  readonly answer = output<Answer>();
  /** The doctor wants to call this phone number of the patient. */
  readonly call = output<string>();
  protected readonly icons = { callOutline, checkmark, mailOutline, trashOutline };
  protected readonly clockTime = clockTime;

  constructor() {
    inject(Occupied).byConsultation();
  }
}
