import { inject, Service, signal } from '@angular/core';
import { readDate } from '../../core/dates';
import { readJson, recordOf } from '../../core/form';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import { AgendaWorkerService } from '../agenda-worker.service';
import { AgendaDisplay } from './agenda-display';
import { AgendaTaps } from './agenda-taps';

/** The banner that tells of a new appointment, until it is tapped or another one comes. */
@Service({ autoProvided: false })
export class AgendaNotice {
  private readonly display = inject(AgendaDisplay);
  private readonly notifications = inject(DoctorNotifications);
  private readonly taps = inject(AgendaTaps);
  private readonly worker = inject(AgendaWorkerService);

  readonly NotifConfig = signal<{ id: string; details: string } | null>(null);

  /** A push for this practice. Who tapped it among the phone's notices is led to the day, or into the appointment (`open`). */
  async NotificatiosListner({ mode, data }: { mode?: string | null; data?: string | null }): Promise<void> {
    const detail = recordOf<{ id?: unknown; date?: unknown; open?: unknown }>(readJson(data));
    if (!detail) return;
    const id = String(detail.id ?? '');
    const date = readDate(String(detail.date));
    this.NotifConfig.set({ id, details: date ? `Nouveau rendez-vous pour le ${String(detail.date)}` : 'Nouveau rendez-vous' });
    const tapped = mode === 'background';
    if (tapped && !detail.open && date) this.display.showDay(date.toDate());
    void this.notifications.load();
    await this.worker.getAllEventInit();
    if (tapped && detail.open) await this.open(id);
  }

  async RedirectNotification(): Promise<void> {
    const notice = this.NotifConfig();
    this.NotifConfig.set(null);
    if (notice) await this.open(notice.id);
  }

  private async open(id: string): Promise<void> {
    const event = id && (await this.worker.find(id));
    if (event) await this.taps.presentModal(event);
  }
}
