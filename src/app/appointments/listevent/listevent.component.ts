import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { calendarOutline, callOutline, informationCircleOutline, timeOutline, videocamOutline } from 'ionicons/icons';
import { clockTime, slashDate } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { AgendaEvent } from '../../records/agenda';
import { ExpandableComponent } from '../../ui/lists/expandable/expandable.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { AgendaWorkerService } from '../agenda-worker.service';
import { chipLook, eventLook, LookKind } from '../event-look';
import { stateOf } from '../rdv-states';
import type { CardsHost } from './cards-host';

const pageSize = 3;

/** A few appointments as cards, in the order given: three, and three more at each "afficher plus". */
@Component({
  selector: 'app-listevent',
  imports: [ExpandableComponent, HighlightDirective, IonButton, IonIcon],
  templateUrl: './listevent.component.html',
  styleUrls: ['../event-look.css', './listevent.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class ListeventComponent {
  private readonly worker = inject(AgendaWorkerService);

  readonly parent = input<CardsHost>();
  readonly EventsData = input<readonly AgendaEvent[]>([]);
  /** The page to begin with, counted from 0. */
  readonly page = input(0);
  /** Marked in the names. */
  readonly searchTerm = input('');
  /** Set where the cards tell a patient's history: a tap opens their details, and nothing is changed from here. */
  readonly router = input('');

  protected readonly icons = { calendarOutline, callOutline, informationCircleOutline, timeOutline, videocamOutline };
  protected readonly doctor = inject(DoctorAccount).medecinData;
  /** How many cards are drawn. Appointments that are only read again keep theirs; others begin anew. */
  private readonly end = linkedSignal<readonly AgendaEvent[], number>({
    source: this.EventsData,
    computation: (events, before) => {
      const known = new Set(before?.source.map(({ id_appointment }) => id_appointment));
      return before && events.some(({ id_appointment }) => known.has(id_appointment)) ? before.value : (this.page() + 1) * pageSize;
    },
  });
  protected readonly FilterEventsData = computed(() => this.EventsData().slice(this.page() * pageSize, this.end()));
  protected readonly more = computed(() => this.EventsData().length > this.end());
  /** The cards whose details are open. */
  protected readonly expanded = signal<ReadonlySet<string>>(new Set());

  protected pageUpdate(): void {
    this.end.update((end) => end + pageSize);
    this.expanded.set(new Set());
  }

  protected open(event: AgendaEvent): void {
    if (!this.router()) this.parent()?.presentModal?.(event);
    else this.ExpandDetails(event);
  }

  private ExpandDetails({ id_appointment }: AgendaEvent): void {
    this.expanded.update(
      (open) => new Set(open.has(id_appointment) ? [...open].filter((one) => one !== id_appointment) : [...open, id_appointment]),
    );
  }

  protected look(event: AgendaEvent, kind: LookKind): string {
    return eventLook(event, kind, this.worker.loadedAt());
  }

  protected chip(event: AgendaEvent): { text: string; color: string; background: string } {
    const background = chipLook(event, this.worker.loadedAt());
    if (!event.telemed) {
      return { text: stateOf(event.type).text ?? event.type, color: this.look(event, 'icon'), background };
    }
    return event.payed === 0
      ? { text: 'Impayée', color: 'var(--agenda-annule-ink)', background }
      : { text: 'payé', color: 'var(--vantu-success)', background };
  }

  protected time({ type, allDay, startTime, endTime }: AgendaEvent): { day: string; hours: string } {
    return { day: type === 'En cours' ? slashDate(startTime) : '', hours: allDay ? '' : `${clockTime(startTime)} - ${clockTime(endTime)}` };
  }

  /** What a screen reader calls the card's button. */
  protected label(event: AgendaEvent): string {
    return [event.name, slashDate(event.startTime), !event.allDay && clockTime(event.startTime)].filter(Boolean).join(', ');
  }

  /** The reason's name; nothing when there is none, or while the doctor has no list of them. */
  protected getmotif(id: AgendaEvent['motif']): string | number | null {
    const motifs = this.doctor()?.motifs;
    if (id === null || String(id) === '0' || !motifs?.length) return null;
    return motifs.find((motif) => String(motif.id) === String(id))?.title ?? id;
  }
}
