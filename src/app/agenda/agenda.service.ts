import { computed, inject, linkedSignal, Service } from '@angular/core';
import { AgendaWorkerService } from '../appointments/agenda-worker.service';
import { Dashboard, panes } from '../core/dashboard.service';
import { readDate } from '../core/dates';
import { Loading } from '../core/loading.service';
import { personal } from '../core/personal';
import { AgendaDisplay } from './agenda/agenda-display';
import { AgendaTaps } from './agenda/agenda-taps';
import { DoctorNotifications } from './doctor-notifications.service';

/** What a message says of an appointment; it comes from outside. */
export interface AppointmentNews {
  id?: unknown;
  /** "DD-MM-YYYY HH:mm" */
  date?: unknown;
  /** The message leads to the appointment itself, not to its day. */
  open?: unknown;
}

/** The ways into the agenda from anywhere: a push, a notification, a banner. */
@Service()
export class Agenda {
  private readonly dashboard = inject(Dashboard);
  private readonly display = inject(AgendaDisplay);
  private readonly loading = inject(Loading);
  private readonly doctorNotifications = inject(DoctorNotifications);
  private readonly taps = inject(AgendaTaps);
  private readonly worker = inject(AgendaWorkerService);

  private readonly news = personal<{ id: string; details: string } | null>(() => null);
  private readonly waits = computed(() => this.worker.EventsDataEnCours().some(({ id_appointment }) => id_appointment === this.news()?.id));
  /** The new appointment was among the requests that wait for an answer, and isn't any more. */
  private readonly answered = linkedSignal<{ news: unknown; waits: boolean }, boolean>({
    source: () => ({ news: this.news(), waits: this.waits() }),
    computation: ({ news, waits }, before) => !!before && news === before.source.news && !waits && (before.source.waits || before.value),
  });
  /** The banner that tells of a new appointment, until it is tapped, another one comes, or the request has been answered. */
  readonly NotifConfig = computed(() => (this.answered() ? null : this.news()));

  /** An appointment in its editor; one that is gone opens nothing. */
  async openAppointment(id: string): Promise<void> {
    if (await this.dashboard.open(panes.agenda)) await this.edit(id);
  }

  /** A patient has asked for an appointment. If the doctor has tapped the message, it leads to that day, or into the appointment itself. */
  async announce({ id = '', date, open }: AppointmentNews, tapped: boolean): Promise<void> {
    const day = readDate(String(date));
    // A visit by queue has no hour.
    const when = String(date).replace(/ 00:00$/, '');
    this.news.set({ id: String(id), details: day ? `Nouveau rendez-vous pour le ${when}` : 'Nouveau rendez-vous' });
    this.refresh();
    if (tapped && !open && day) this.display.showDay(day.toDate());
    const there = await this.dashboard.open(panes.agenda);
    // The caller waits until the agenda is there, not until the editor has closed.
    if (there && tapped && open) void this.edit(String(id));
  }

  /** A colleague or a patient has changed something in the agenda. */
  refresh(): void {
    void this.worker.getAllEventInit();
    void this.doctorNotifications.load();
  }

  async RedirectNotification(): Promise<void> {
    const notice = this.NotifConfig();
    this.news.set(null);
    if (notice) await this.openAppointment(notice.id);
  }

  private async edit(id: string): Promise<void> {
    const event = await this.loading.during(() => this.worker.find(id));
    if (event) await this.taps.presentModal(event);
  }
}
