/*
 * Draws one appointment of the day view as a button with its name and its marks: new, booked
 * online, teleconsultation with its payment, and hours. All of it is computed from the
 * appointment, the time of the last load and the practice's hours, so the card follows when one of
 * them changes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { bookedOn, eventLook } from '../../appointments/event-look';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { clockTime } from '../../core/dates';
import type { AgendaEvent } from '../../records/agenda';
import { eventDetails } from './event-label';

/** An appointment of the day view. */
@Component({
  selector: 'button[appEventCard]',
  template: `
    @let event = appEventCard();
    <strong dir="auto">{{ event.name }}</strong>
    <span class="unseen">, {{ details() }}</span>
    <span class="marks">
      @if (isTodaybetween()) {
        <span class="new">Nouveau</span>
      }
      @if (event.online) {
        <i class="logo"></i>
      }
      @if (event.telemed) {
        <i class="camera"></i>
        @if (event.payed === 0) {
          <span class="impayed">Impayée</span>
        } @else {
          <span class="payed">{{ event.payed === 2 ? 'Gratuite' : 'Payé' }}</span>
        }
      }
      @if (timed()) {
        <span class="timeduration">{{ clockTime(event.startTime) }} - {{ clockTime(event.endTime) }}</span>
      }
    </span>
  `,
  styleUrls: ['../../appointments/event-look.css', './marks.css', './event-card.component.css'],
  host: { type: 'button', '[class]': 'look()' },
})
export class EventCardComponent {
  private readonly practice = inject(PracticeHours);
  private readonly worker = inject(AgendaWorkerService);
  readonly appEventCard = input.required<AgendaEvent>();
  protected readonly clockTime = clockTime;
  protected readonly look = computed(() => eventLook(this.appEventCard(), null, this.worker.loadedAt()));
  /** The time and status that colours and places show, for a screen reader. */
  protected readonly details = computed(() => eventDetails(this.appEventCard()));

  /** Booked today. */
  protected readonly isTodaybetween = computed(() => bookedOn(this.appEventCard(), this.worker.loadedAt()));
  /** The card names its hours: it is longer than one consultation, or a teleconsultation in a practice that receives by queue. */
  protected readonly timed = computed(() => {
    const { startTime, endTime, allDay } = this.appEventCard();
    const hours = this.practice.hours();
    // Times are in milliseconds, so 60_000 turns the difference into minutes. With a slot of 30,
    // an appointment from 9:00 to 9:30 gives 30 > 30 and shows no hours, while one until 9:45
    // gives 45 and does. Under `allDay` hours a timed entry shows them whatever its length.
    return !allDay && (hours.allDay || (endTime.getTime() - startTime.getTime()) / 60_000 > hours.slot);
  });
}
