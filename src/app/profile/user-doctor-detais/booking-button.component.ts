import { Component, computed, input, output } from '@angular/core';
import { calendar, paperPlane } from 'ionicons/icons';
import { IonIcon } from '../../ui/ion-icon';
import { texts } from '../../core/language.service';
import { visitDate } from '../../doctors/visit-time';
import type { OwnVisit } from './profile';

/** Floats over every tab: leads to the free times, or goes on with a booking that was left half-way. */
@Component({
  selector: 'app-booking-button',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain" [class.small]="small()" [class.known]="!resume() && visit()" [class.resume]="resume()" [attr.aria-label]="label()" (click)="act.emit()">
      <ion-icon [icon]="resume() ? icons.paperPlane : icons.calendar" />
      @if (!small()) { <span>{{ label() }}</span> }
    </button>
  `,
  styles: `
    :host { position: absolute; inset-inline: 0; inset-block-end: calc(var(--space-4) + env(safe-area-inset-bottom)); z-index: var(--layer-above); display: flex; justify-content: center; pointer-events: none }
    button {
      display: flex; align-items: center; gap: var(--space-2); min-block-size: 56px; margin-inline: var(--space-4); padding: var(--space-2) var(--space-5); border-radius: 28px;
      background: var(--vantu-yellow); box-shadow: var(--shadow-high); font-size: min(1rem, 20px); font-weight: 600; text-wrap: balance; pointer-events: auto;
    }
    button.small { justify-content: center; inline-size: 56px; margin-inline-start: auto; padding: 0 }
    button.known { background: #e3e9ee }
    button.resume { background: var(--vantu-accent); color: #fff }
    ion-icon { flex: none; font-size: 22px }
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
    return `${text.urRdv}\u2066${visitDate(visit.date_time)}\u2069`;
  });
}
