import { Component, computed, input, output } from '@angular/core';
import { calendar, paperPlane } from 'ionicons/icons';
import { translatedDateAtTime } from '../../core/dates';
import { texts } from '../../core/language.service';
import { visitDate } from '../../doctors/visit-time';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import type { OwnVisit } from './profile';

/** Floats over every tab: leads to the free times, or goes on with a booking that was left half-way. */
@Component({
  selector: 'app-booking-button',
  imports: [FloatingButtonComponent],
  template: `
    <app-floating-button
      [small]="small()"
      [class.known]="!resume() && visit()"
      [class.resumes]="resume()"
      [on]="resume()"
      [icon]="resume() ? icons.paperPlane : icons.calendar"
      [label]="label()"
      (click)="act.emit()"
    />
  `,
  styles: `
    app-floating-button {
      position: absolute;
      z-index: var(--layer-above);
      --ground: var(--vantu-yellow);
      --ink: var(--vantu-ink);
    }
    .known {
      --ground: #e3e9ee;
    }
    /* The form of a booking that has just begun covers this button at once: only somebody who comes back sees it. */
    .resumes {
      animation: come 0.2s 0.6s backwards;
    }
    @keyframes come {
      from {
        opacity: 0;
      }
    }
  `,
})
export class BookingButtonComponent {
  /** Shows its symbol alone, in the corner. */
  readonly small = input(false);
  readonly resume = input(false);
  /** The patient's next visit, which the label announces. */
  readonly visit = input<OwnVisit | null>(null);
  readonly act = output();

  private readonly texts = texts('doc-detais');
  protected readonly icons = { calendar, paperPlane };
  protected readonly label = computed(() => {
    const [text, visit] = [this.texts(), this.visit()];
    if (this.resume()) return text.compt;
    if (!visit) return text.Prenez;
    if (visit.status === 'En cours') return text.RDVAttente;
    // Set apart, so that an Arabic sentence leaves the date in its order.
    return `${text.urRdv}\u2066${visitDate(visit.date_time, translatedDateAtTime)}\u2069`;
  });
}
