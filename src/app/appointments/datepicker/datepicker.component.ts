/*
 * Lets a person pick a day and time in the embedded picker and answers the parent with JSON text
 * through `SetSelectedate`. A completed value comes in through `Onchange` and is reported at once.
 * Taps also arrive in `OnViewchange`, which keeps the latest in `last`; on "Confirmer",
 * `ConfirmEditDate` asks `isAnswer` whether that tap will do, and raises `error` instead of
 * reporting if not. The doctor's settings and the practice's hours decide how deep the picker goes
 * and which cells are selectable or marked.
 */
import { Component, computed, inject, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { warningOutline } from 'ionicons/icons';
import { isoDateTime, readDate } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { byQueue, visitTime } from '../../doctors/visit-time';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { AgendaWorkerService } from '../agenda-worker.service';
import { Activated, ComponentsDateTimePickerComponent } from '../components-date-time-picker/components-date-time-picker.component';
import type { Cell, ViewName } from '../components-date-time-picker/view-model';
import { PracticeHours } from '../practice-hours.service';
import { isBooked, isOff, isSelectable } from './slot-rules';

/** Chooses the day and time of an appointment; taken times are red, and those at which the doctor doesn't work are hatched. */
@Component({
  selector: 'app-datepiker',
  imports: [ComponentsDateTimePickerComponent, IonButton, IonIcon, IonSpinner],
  template: `
    @if (error()) {
      <p class="stikyClassHeader" role="alert"><ion-icon [icon]="icon" />Veuillez choisir l'heure de la visite</p>
    }
    @if (ready()) {
      <app-components-date-time-picker
        [value]="dateValue()"
        (valueChange)="Onchange($event)"
        [minView]="minView()"
        [minuteStep]="ConsultationDur()"
        [dayStartHour]="practice.hours().startHour"
        [selectFilter]="selectFilter()"
        [marked]="marked()"
        [now]="now"
        (OnViewChange)="OnViewchange($event)"
      />
      <p class="noteInfo_"><span class="cercle_"></span>Date avec rendez-vous</p>
      <footer>
        <ion-button fill="clear" color="annuler" (click)="Close()">Annuler</ion-button>
        <ion-button color="planifier" (click)="ConfirmEditDate()">Confirmer</ion-button>
      </footer>
    } @else {
      <div class="waiting"><ion-spinner aria-label="Chargement" /></div>
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--vantu-card);
    }
    .stikyClassHeader {
      position: sticky;
      inset-block-start: 0;
      z-index: var(--layer-above);
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-2);
      padding: var(--space-2);
      background: var(--vantu-expire);
      color: #fff;
      font-size: 0.875rem;
    }
    .waiting {
      display: grid;
      place-items: center;
      block-size: 100px;
    }
    .noteInfo_ {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-2) var(--space-3);
      border-block: 1px solid var(--vantu-line);
      font-size: 0.8125rem;
    }
    .cercle_ {
      inline-size: 10px;
      block-size: 10px;
      border-radius: 50%;
      background: var(--vantu-danger);
    }
    footer {
      display: flex;
      gap: var(--space-3);
      padding-block-start: var(--space-2);
    }
    footer ion-button {
      --padding-start: var(--space-2);
      --padding-end: var(--space-2);
      flex: 1;
    }
  `,
})
export class DatepikerComponent {
  private readonly doctor = inject(DoctorAccount).medecinData;
  protected readonly practice = inject(PracticeHours);
  private readonly worker = inject(AgendaWorkerService);
  private readonly picker = viewChild(ComponentsDateTimePickerComponent);

  /** The picker is drawn once it is first shown. */
  readonly show = input(false);
  /** The time is for a teleconsultation, which has its hour in every practice. */
  readonly video = input(false);
  /** The appointment's time now. */
  readonly date = input<Date | string | null>();
  /** A JSON text: `{"CloseWithData": true, "data": time}` with a time, or with null; false for "Annuler". */
  readonly SetSelectedate = output<string>();

  protected readonly icon = warningOutline;
  /**
   * A latch: once `show` has been true, the previous value keeps this true, so the picker isn't
   * destroyed when `show` turns false. `before` is undefined on the first run, which follows
   * `show` alone.
   */
  protected readonly ready = linkedSignal<boolean, boolean>({ source: this.show, computation: (show, before) => show || !!before?.value });
  /**
   * Writable, yet tied to the input: a new `date` overwrites what `Onchange` has set.
   */
  protected readonly dateValue = linkedSignal(() => readDate(this.date())?.toDate() ?? null);
  /**
   * The text '30' gives 30; a missing doctor or an unreadable duration gives NaN, which becomes 0.
   */
  protected readonly ConsultationDur = computed(() => Number.parseInt(String(this.doctor()?.duration), 10) || 0);
  protected readonly minView = computed<ViewName>(() => (byQueue(this.doctor(), this.video()) ? 'day' : 'minute'));
  protected readonly error = signal(false);
  protected readonly now = () => this.worker.now().getTime();
  /** The last cell that was tapped. */
  private last: Activated | null = null;

  /**
   * Gives a new function when the hours change. The clock is read at each test of a cell, not when
   * the function is made, so the limit moves on while the picker stays open.
   */
  protected readonly selectFilter = computed(() => {
    const hours = this.practice.hours();
    return ({ value }: Cell, view: ViewName) => isSelectable(value, view, this.now(), hours);
  });
  protected readonly marked = computed(() => {
    const days = this.worker.eventBydateInit();
    // Teleconsultations have hours of their own.
    const hours = this.video() ? null : this.practice.hours();
    // Booked outranks off: a taken time outside the working hours is red, not hatched. For a
    // teleconsultation `hours` is null, so nothing is marked off.
    return (cell: Cell, view: ViewName) => (isBooked(cell, view, days) ? 'booked' : hours && isOff(cell.value, view, hours) ? 'off' : null);
  });

  protected Onchange(value: Date | null): void {
    this.dateValue.set(value);
    this.report(value);
  }

  protected OnViewchange(cell: Activated): void {
    this.last = cell;
    const view = this.picker()?.view();
    // The warning goes once the picker stands on minutes and has some to offer; without rows it
    // stays.
    if (view?.viewName === 'minute' && view.rows.length) this.error.set(false);
  }

  /** Reports the last tap, unless it was none on a time (or, without times, on a day), or the picker has left it since. Untouched, the date must have its time already. */
  protected ConfirmEditDate(): void {
    const { last } = this;
    const date = this.dateValue();
    // After a tap, that tap decides. Without one, a date at hand must carry its hour: 20 May at
    // 00:00 raises the error, at 09:00 it passes. With no date there is no error either, and null
    // is reported.
    this.error.set(last ? !this.isAnswer(last) : !!date && this.minView() !== 'day' && !visitTime(isoDateTime(date)));
    if (!this.error()) this.report(last?.date ?? null);
  }

  private isAnswer({ viewName, date }: Activated): boolean {
    if (this.minView() === 'day') return viewName === 'day';
    const view = this.picker()?.view();
    if (!view || view.viewName === 'hour' || (viewName !== 'hour' && viewName !== 'minute')) return false;
    // On minutes the tap must lie in the range on screen, whose end is excluded: with bounds 10:00
    // and 11:00 a tapped 10:00 passes, with 11:00 and 12:00 it fails.
    return (
      view.viewName !== 'minute'
      || (view.rows.length > 0 && date.getTime() >= view.upButton.value && date.getTime() < view.rightButton.value)
    );
  }

  protected Close(): void {
    this.SetSelectedate.emit(JSON.stringify({ CloseWithData: false }));
  }

  private report(data: Date | null): void {
    // `JSON.stringify` writes a Date as ISO text in UTC: 10:30 in a zone two hours ahead leaves as
    // 08:30Z, and the receiver has to turn it back into local time.
    this.SetSelectedate.emit(JSON.stringify({ CloseWithData: true, data }));
  }
}
