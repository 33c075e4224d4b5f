import { inject, Service } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { AppointmentActions } from '../../appointments/appointment-actions.service';
import { AppointmentEditor } from '../../appointments/appointment-editor.service';
import type { EditorData } from '../../appointments/event-majr/editor-opening';
import type { PlanningHost } from '../../appointments/listrdv/listrdv.component';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { keepsTime } from '../../appointments/rdv-states';
import { midnight, readDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import { columnPieces, grownHours } from '../../ui/dates/calendar/hour-grid';
import { AgendaDisplay } from './agenda-display';

/** What the practice can begin anew from its agenda. */
export type NewEntry = 'Consultation' | 'Téleconsultation' | 'Rappel' | 'Absent';

/** What taps on the calendar and on its lists do. */
@Service()
export class AgendaTaps implements PlanningHost {
  private readonly appointmentActions = inject(AppointmentActions);
  private readonly display = inject(AgendaDisplay);
  private readonly appointmentEditor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  private readonly practice = inject(PracticeHours);
  private readonly worker = inject(AgendaWorkerService);

  /** Opens the editor; the calendar then shows the day of what was saved. `btaction`: another appointment is wanted beside this one. */
  async presentModal(data: EditorData, btaction = false): Promise<void> {
    const result = await this.appointmentEditor.open({
      data,
      btaction,
      typeConsult: 'disabled' in data ? data.type : undefined,
      superIndex: 'id_appointment' in data ? 2 : 0,
    });
    const date = result?.action && readDate(result.currentDate);
    if (date) this.display.currentDate.set(date.toDate());
  }

  /** A time of the calendar; a closed one opens nothing. */
  onTimeSelected({ selectedTime, disabled }: { selectedTime: Date; disabled: boolean }): void {
    if (!disabled) void this.presentModal({ selectedTime, events: [], disabled });
  }

  /** One more appointment at the time of this one. */
  DetailShow(event: AgendaEvent): void {
    void this.presentModal({ event }, true);
  }

  /** An appointment without a time. */
  DetailShowAllday(day: Date): void {
    void this.presentModal({ selectedTime: midnight(day), events: [], disabled: false });
  }

  /** A day of the month view; a closed one opens nothing. */
  do(day: Date): void {
    if (!this.practice.markDisabled(day)) this.display.showDay(day);
  }

  /**
   * Something new on the day on show, or today if that day is past. Absences and reminders begin with the working day, appointments at the first
   * free time; without one the editor asks for an hour.
   */
  create(type: NewEntry): Promise<void> {
    const [now, shown] = [this.worker.now(), this.display.currentDate()];
    const selectedTime = new Date(shown > now ? shown : now);
    selectedTime.setHours(Math.floor(this.practice.hours().startHour), 0, 0, 0);
    if (type === 'Absent') return this.presentHoliday(selectedTime);
    if (type === 'Rappel') return this.presentReminder(selectedTime);
    return this.presentModal({
      selectedTime: this.firstFree(selectedTime) ?? midnight(selectedTime),
      proposed: true,
      disabled: false,
      type: type === 'Téleconsultation' ? 'video' : undefined,
    });
  }

  /** The first time of a day, from now on, at which the calendar shows the practice open and nobody is expected. Where it receives by queue there is none. */
  private firstFree(date: Date): Date | undefined {
    if (this.practice.hours().allDay) return undefined;
    const now = this.worker.now();
    const entries = this.display.entriesOn(date).filter(({ item }) => keepsTime(item.type));
    const hours = grownHours(this.practice.hours(), entries);
    const pieces = columnPieces({ date, entries }, hours, this.practice.intervalDisabled);
    return pieces.find((piece) => piece.time >= now && !piece.disabled && !piece.entries.length)?.time;
  }

  Confirmer(event: AgendaEvent): Promise<void> {
    return this.appointmentActions.Confirmer(event);
  }

  CallNumber(patient: PatientRecord): Promise<void> {
    return this.appointmentActions.CallNumber(patient);
  }

  doRefreshDiv(): Promise<unknown> {
    return this.worker.getAllEventInit();
  }

  private async presentHoliday(selectedTime: Date): Promise<void> {
    await this.popUps.modal(() => import('../holiday/holiday.component').then((m) => m.HolidayComponent), {
      selectedTime,
      duree: this.practice.hours().slot,
      new: true,
    });
  }

  private async presentReminder(selectedTime: Date): Promise<void> {
    await this.popUps.modal(() => import('../event-reminder/event-reminder.component').then((m) => m.EventReminderComponent), {
      selectedTime,
    });
  }
}
