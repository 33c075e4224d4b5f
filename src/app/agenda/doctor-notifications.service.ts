import { computed, inject, linkedSignal, Service } from '@angular/core';
import { readDate } from '../core/dates';
import { listOf, readJson } from '../core/form';
import { Panels } from '../core/panels';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { DeviceStore } from '../device/store';
import type { DoctorNotificationRecord } from '../records/notification';

/** When a record's notification arose, in milliseconds. */
const timeOf = (date: string | null | undefined) => readDate(date)?.valueOf() ?? 0;

/** The entries that name an appointment, the newest first. */
function readNotifications(reply: unknown): DoctorNotificationRecord[] {
  return listOf<DoctorNotificationRecord>(reply)
    .filter(({ calendar }) => !!calendar)
    .sort((one, other) => timeOf(other.date) - timeOf(one.date));
}

/** What patients have asked of the practice, for every screen of the doctor and of his secretary that has a bell. */
@Service()
export class DoctorNotifications {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly panels = inject(Panels);
  private readonly requests = inject(Requests);
  private readonly kept = this.device.live('Notifications');
  private readonly seen = this.device.live('last-vue-notification');

  readonly list = linkedSignal<readonly DoctorNotificationRecord[]>(() => readNotifications(readJson(this.kept())));
  /** Something has come since the list was last looked at. */
  readonly unseen = computed(() => {
    const [newest] = this.list();
    return !!newest && this.seen() !== undefined && timeOf(newest.date) > timeOf(this.seen());
  });

  /** Reads the list anew; the one from the last time shows meanwhile, and stays when nothing comes. */
  async load(): Promise<void> {
    const found = await this.requests.list('notification/', { id: this.auth.medecin()?.data.id_login, page: '0' }).catch(() => []);
    if (found.length) await this.device.set('Notifications', JSON.stringify(readNotifications(found)));
  }

  async open(): Promise<void> {
    const panel = await this.panels.notifications(this.list);
    await this.markSeen();
    await panel.closed;
    // More notifications may have come while the list was open.
    await this.markSeen();
  }

  private async markSeen(): Promise<void> {
    const newest = this.list()[0]?.date;
    if (newest && this.unseen()) await this.device.set('last-vue-notification', newest);
  }
}
