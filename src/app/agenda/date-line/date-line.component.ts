import { Component, inject, input, model } from '@angular/core';
import { calendarOutline } from 'ionicons/icons';
import dayjs from 'dayjs';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { dashDate, dashDateTime, isoDate, isoDateTime, readDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';

/** A date to choose, from today on for as long as plans reach. It stays as it is until another one is confirmed. */
@Component({
  selector: 'app-date-line',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain field" (click)="choose()">
      <span class="inside"><span>{{ label() }}</span>{{ time() ? shownTime(value()) : shownDate(value()) }}</span>
      <ion-icon [icon]="icon" />
    </button>
  `,
  styleUrl: '../../ui/fields/phone-field/field.css',
  styles: `
    .field { align-items: center }
    ion-icon { flex: none; margin-inline-end: var(--space-4); color: var(--vantu-ink-soft); font-size: 22px }
  `,
})
export class DateLineComponent {
  private readonly popUps = inject(PopUps);
  private readonly worker = inject(AgendaWorkerService);
  readonly label = input.required<string>();
  /** With its time of day. */
  readonly time = input(false);
  readonly value = model.required<Date>();

  protected readonly icon = calendarOutline;
  protected readonly shownDate = dashDate;
  protected readonly shownTime = dashDateTime;

  protected async choose(): Promise<void> {
    const now = dayjs(this.worker.now());
    const start = this.time() ? isoDateTime(this.value()).replace(' ', 'T') : isoDate(this.value());
    const chosen = await this.popUps.popover(
      () => import('../../ui/dates/date-choice/date-choice.component').then((m) => m.DateChoiceComponent),
      { start, time: this.time(), earliest: isoDate(now), latest: isoDate(now.add(1000, 'day')), labels: { annuler: 'Annuler', valider: 'Confirmer' } }, undefined, 'wide',
    ).closed;
    const date = readDate(chosen);
    if (date) this.value.set(date.toDate());
  }
}
