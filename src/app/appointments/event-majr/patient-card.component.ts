/*
 * Draws the card with the patient's name, phone number and date, all read from the shared
 * EditorState, so a change made elsewhere in the editor shows here too. The card holds no state of
 * its own: editing sets the editor's superIndex, the date button opens the editor's popover, calls
 * go to the Dialer and the history opens as a modal. While the appointment is being made into a
 * teleconsultation, the name row and the phone number are inert, and so is the date unless the
 * event lasts all day. Once a form without a phone number is submitted, a red line leads to the
 * same edit as the pencil.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import {
  alertCircleOutline,
  calendarOutline,
  callOutline,
  createOutline,
  documentTextOutline,
  personOutline,
  timeOutline,
} from 'ionicons/icons';
import { clockTime, slashDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import { Dialer } from '../../device/dialer';
import type { PatientRecord } from '../../records/agenda';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { isToCome } from '../agenda-events';
import { AppointmentActions } from '../appointment-actions.service';
import { callNumber, countryOf, setPhonePrefix } from './call-number';
import { EditorState } from './editor-state';

/** Who comes, and when. */
@Component({
  selector: 'app-patient-card',
  imports: [IonButton, IonIcon],
  template: `
    @let patient = editor.patient();
    <section class="card">
      <div class="row" [inert]="editor.convetedTelemed()">
        <ion-icon class="person" [icon]="icons.personOutline" />
        <h2 class="grow" dir="auto">{{ patient?.name }}</h2>
        <span>
          @if (editor.mode() !== 'replan') {
            <ion-button fill="clear" aria-label="Modifier le patient" (click)="editPatient()"
              ><ion-icon slot="icon-only" [icon]="icons.createOutline"
            /></ion-button>
          }
          <ion-button fill="clear" aria-label="Historique du patient" (click)="presentModalHisPatient()"
            ><ion-icon slot="icon-only" [icon]="icons.documentTextOutline"
          /></ion-button>
        </span>
      </div>
      @if (patient?.phone && editor.countries()) {
        <button type="button" class="plain call" [inert]="editor.convetedTelemed()" (click)="Call(patient)"
          ><ion-icon [icon]="icons.callOutline" />{{ shownNumber() }}</button
        >
      }
      <button
        type="button"
        class="plain date"
        [inert]="editor.convetedTelemed() && !editor.event()?.allDay"
        [disabled]="!movable()"
        (click)="editor.presentPopover()"
      >
        <small
          >Date du rendez-vous
          @if (editor.eventForm.Date().invalid()) {
            <span class="needed">*</span>
          }
        </small>
        @if (editor.enteredDate(); as date) {
          <span><ion-icon [icon]="icons.calendarOutline" />{{ slashDate(date) }}</span>
          @if (!editor.allDayEvent() && !editor.hourless()) {
            <span><ion-icon [icon]="icons.timeOutline" />{{ clockTime(date) }}</span>
          }
        }
        @if (movable()) {
          <b>Gérer</b>
        }
      </button>
      @if (noPhone()) {
        <button type="button" class="plain missing" animate.enter="fadeInOut" (click)="editPatient()">
          <ion-icon [icon]="icons.alertCircleOutline" /><span
            >Le champ Numéro de téléphone est obligatoire !<br />cliquez ici pour l'ajouter</span
          >
        </button>
      }
    </section>
  `,
  styles: `
    section {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
    }
    section > * {
      transition: opacity 0.2s;
    }
    [inert] {
      opacity: 0.5;
    }
    /* Where large letters would break a name, the buttons come below it. */
    .row {
      flex-wrap: wrap;
      gap: var(--space-1);
    }
    h2 {
      flex-basis: 7em;
      padding-inline-start: var(--space-2);
      overflow-wrap: anywhere;
    }
    .row > span {
      margin-inline-start: auto;
    }
    .person {
      flex: none;
      color: var(--vantu-accent);
      font-size: 24px;
    }
    .call {
      align-self: start;
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding-inline: var(--space-4);
      border-radius: var(--radius-full);
      background: var(--vantu-yellow-soft);
      font-weight: 600;
    }
    .date {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--space-3);
      padding: var(--space-2) var(--space-4);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      font-weight: 600;
    }
    .date small {
      flex-basis: 100%;
      color: var(--vantu-ink-soft);
      font-weight: 400;
    }
    .date b {
      margin-inline-start: auto;
      color: var(--vantu-accent-strong);
    }
    .date:disabled {
      cursor: default;
    }
    .date ion-icon {
      margin-inline-end: var(--space-2);
      vertical-align: -2px;
    }
    .needed {
      color: var(--vantu-danger);
    }
    .missing {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-danger);
      color: #fff;
      font-size: 0.875rem;
    }
    .missing ion-icon {
      flex: none;
      font-size: 22px;
    }
  `,
})
export class PatientCardComponent {
  protected readonly editor = inject(EditorState);
  /**
   * Not called here, only handed to the history modal as its parent.
   */
  private readonly appointmentActions = inject(AppointmentActions);
  private readonly dialer = inject(Dialer);
  private readonly popUps = inject(PopUps);
  protected readonly icons = {
    alertCircleOutline,
    calendarOutline,
    callOutline,
    createOutline,
    documentTextOutline,
    personOutline,
    timeOutline,
  };
  /**
   * A template reaches only members of its class, so the imported functions have to stand here as
   * fields, like the icons above.
   */
  protected readonly slashDate = slashDate;
  protected readonly clockTime = clockTime;

  /** What has begun can't be moved any more. */
  protected readonly movable = computed(() => {
    // A new appointment, or one whose event isn't there, counts as movable without any check of
    // the time. Otherwise isToCome decides. The result does two things in the template: it enables
    // the date button and shows "Gérer".
    const event = this.editor.event();
    return !this.editor.Created() || !event || isToCome(event, this.editor.date);
  });
  /**
   * Stays false until the form is submitted, so nobody is warned while still typing. A
   * teleconsultation needs no phone for this check. Only the first phone counts, and an empty list
   * is treated like an empty number, thanks to the `?.` after the index.
   */
  protected readonly noPhone = computed(
    () => this.editor.submitted() && this.editor.typeConsult() !== 'video' && !this.editor.eventForm.phones().value()[0]?.phoneNum,
  );
  /**
   * A number that begins with "+" already has its dial code and is shown as it is. For others the
   * country's dial code goes in front: a dial_code of "+33" gives "+33" followed by what
   * setPhonePrefix makes of the number. A country that isn't found adds nothing, where a plain
   * concatenation would print "undefined". Without a patient the result is null, because `+` binds
   * tighter than `&&`.
   */
  protected readonly shownNumber = computed(() => {
    const patient = this.editor.patient();
    if (patient?.phone?.startsWith('+')) return patient.phone;
    return patient && (countryOf(this.editor.countries(), patient)?.dial_code ?? '') + setPhonePrefix(patient.phone ?? '');
  });

  /**
   * The search pane sets the same value for a new patient, so both ways lead to one place and have
   * to change together.
   */
  protected editPatient(): void {
    this.editor.superIndex.set(1);
  }

  /**
   * The dialled number comes from callNumber and not from shownNumber, so a change to how numbers
   * are put together has to look at both. The template offers the button only for a patient with a
   * phone; the check here satisfies the nullable type.
   */
  protected Call(patient: PatientRecord | null): void {
    if (patient) this.dialer.call(callNumber(patient, this.editor.countries()));
  }

  protected presentModalHisPatient(): void {
    // The timeline's code is loaded only when it is asked for, which keeps it out of the editor's
    // own bundle. It gets the value that dataHisPatient has at the click, and nothing here waits
    // for the modal to close.
    void this.popUps.modal(() => import('../patient-timeline/patient-timeline.component').then((m) => m.PatientTimelineComponent), {
      dataHisPatient: this.editor.dataHisPatient(),
      parent: this.appointmentActions,
    });
  }
}
