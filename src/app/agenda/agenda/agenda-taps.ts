import { inject, Service } from '@angular/core';
import { midnight, readDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import { AppointmentActions } from '../appointment-actions.service';
import { AppointmentEditor } from '../appointment-editor.service';
import type { EditorData } from '../event-majr/editor-opening';
import type { CardsHost } from '../listevent/cards-host';
import { PracticeHours } from '../practice-hours.service';
import { AgendaDisplay } from './agenda-display';

/** What taps on the calendar and on its lists do. */
@Service({ autoProvided: false })
export class AgendaTaps implements CardsHost {
  private readonly actions = inject(AppointmentActions);
  private readonly display = inject(AgendaDisplay);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  private readonly practice = inject(PracticeHours);

  /** Opens the editor; the calendar then shows the day of what was saved. `btaction`: another appointment is wanted beside this one. */
  async presentModal(data: EditorData, btaction = false): Promise<void> {
    const result = await this.editor.open(
      { data, btaction, typeConsult: 'disabled' in data ? data.type : undefined, superIndex: 'id_appointment' in data ? 2 : 0 }, this.editor.workingDay(),
    );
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

  Confirmer(id: string): Promise<void> {
    return this.actions.Confirmer(id);
  }

  CallNumber(patient: PatientRecord): Promise<void> {
    return this.actions.CallNumber(patient);
  }

  async presentHoliday(selectedTime: Date): Promise<void> {
    await this.popUps.modal(() => import('../holiday/holiday.component').then((m) => m.HolidayComponent), { selectedTime, duree: this.practice.hours().slot, new: true });
  }

  async presentReminder(selectedTime: Date): Promise<void> {
    await this.popUps.modal(() => import('../event-reminder/event-reminder.component').then((m) => m.EventReminderComponent), { selectedTime });
  }
}
