/*
 * Shows an appointment that is waiting for an answer and lets the doctor's side settle it in one
 * of two ways. "Gérer" closes the pop-up with { manage: true } and leaves the rest to whoever
 * opened it. "confirmer" sends the confirmation from here, renews the agenda and then closes with
 * { confirm: 1 }. The sending state ties the two together: it disables both buttons while a
 * confirmation is under way.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { callOutline, timeOutline } from 'ionicons/icons';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { AppointmentActions } from '../../appointments/appointment-actions.service';
import { clockTime, readDate, slashDate } from '../../core/dates';
import { PopUp } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { AnsweringAppointmentRecord } from '../repondeur/answering-calls';

/** An appointment that came with a call, to be confirmed, or changed in its editor. */
@Component({
  selector: 'app-vantucl-rdv',
  imports: [IonButton, IonIcon],
  template: `
    <h2>RDV en attente</h2>
    <div class="card row">
      <img src="assets/telemed/icon-user.svg" alt="" width="44" height="44" />
      <span class="grow"
        ><strong dir="auto">{{ appointment().appname }}</strong
        ><br /><span class="phone"><ion-icon [icon]="icons.callOutline" />{{ phone() }}</span></span
      >
    </div>
    <div class="row date"
      ><span class="day"><small>Date RDV</small><br />{{ slashDate(appointment().date_time) }}</span
      ><ion-icon [icon]="icons.timeOutline" /><strong>{{ clockTime(appointment().date_time) }}</strong></div
    >
    <div class="row">
      <ion-button class="grow" fill="outline" [disabled]="sending()" (click)="popUp.close({ manage: true })">Gérer</ion-button>
      <ion-button class="grow" color="success" [disabled]="sending()" (click)="confirm()">confirmer</ion-button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      padding: var(--space-4);
    }
    h2 {
      text-align: center;
    }
    .date {
      flex-wrap: wrap;
      padding: var(--space-3) var(--space-4);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
    }
    .day {
      flex: 1 0 auto;
    }
    .date strong {
      font-size: 1.75rem;
    }
    .phone {
      display: flex;
      align-items: center;
      gap: var(--space-1);
    }
    ion-icon {
      flex: none;
      color: var(--vantu-accent);
      font-size: 20px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantuclRdvComponent {
  private readonly appointmentActions = inject(AppointmentActions);
  private readonly worker = inject(AgendaWorkerService);
  /**
   * The result tells the opener which way was taken: with confirm the work is already done, with
   * manage nothing has been sent yet.
   */
  readonly popUp = inject<PopUp<{ confirm: 1 } | { manage: true }>>(PopUp);
  readonly appointment = input.required<AnsweringAppointmentRecord>();
  /**
   * As the call gave it; phone adds the prefix for display. "12345678" is shown as "+216
   * 12345678", while a number that starts with "+" or "00" stays as it is.
   */
  readonly number = input.required<string>();
  protected readonly slashDate = slashDate;
  protected readonly clockTime = clockTime;
  protected readonly icons = { callOutline, timeOutline };
  /** The caller's number with its country code: Tunisia's where it has none. */
  protected readonly phone = computed(() => (/^(\+|00)/.test(this.number()) ? this.number() : `+216 ${this.number()}`));
  /**
   * Without it "Gérer" could close the pop-up in the middle of a confirmation, or a second tap
   * could send another one.
   */
  protected readonly sending = underWay({ cover: true });

  protected async confirm(): Promise<void> {
    // The steps run in order, and a rejected confirmation skips those after it: the agenda isn't
    // renewed, and the pop-up isn't closed with a success that didn't happen.
    await this.sending.run(async () => {
      const { id_appointment, date_time } = this.appointment();
      // readDate may give nothing for a text it can't read. An invalid Date then takes its place,
      // so startTime is a Date object in either case.
      const startTime = readDate(date_time)?.toDate() ?? new Date(NaN);
      // The caller's number isn't saved with the appointment: somebody else may have called for the patient.
      await this.appointmentActions.confirm(String(id_appointment), { type: 'En cours', startTime });
      // Comes after the awaited confirmation, so that the agenda is renewed with the appointment's
      // new state and not the one before.
      this.worker.renew();
      await this.popUp.close({ confirm: 1 });
    });
  }
}
