/*
 * Wraps the date field around a model that holds a Date. The date goes to the field as text, with
 * or without its time, and what is chosen there comes back as text through `set`, which turns it
 * into a Date again. The earliest day on offer is that of `worker.now()`.
 */
import { Component, inject, input, model } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { dashDate, dashDateTime, isoDate, isoDateTime, readDate } from '../../core/dates';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';

/** A date to choose, from today on for as long as plans reach. */
@Component({
  selector: 'app-date-line',
  imports: [DateFieldComponent],
  template: `
    <app-date-field
      [label]="label()"
      [value]="time() ? dashDateTime(value()) : dashDate(value())"
      [time]="time()"
      [start]="isoDateTime(value()).replace(' ', 'T')"
      [earliest]="isoDate(worker.now())"
      (chosen)="set($event)"
    />
  `,
})
export class DateLineComponent {
  protected readonly worker = inject(AgendaWorkerService);
  readonly label = input.required<string>();
  /** With its time of day. */
  readonly time = input(false);
  readonly value = model.required<Date>();

  protected readonly dashDate = dashDate;
  protected readonly dashDateTime = dashDateTime;
  protected readonly isoDate = isoDate;
  protected readonly isoDateTime = isoDateTime;

  protected set(chosen: string): void {
    // Text that can't be read as a date leaves the value as it was.
    const date = readDate(chosen);
    if (date) this.value.set(date.toDate());
  }
}
