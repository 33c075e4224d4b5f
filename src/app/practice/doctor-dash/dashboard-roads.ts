/*
 * Reads `path`, `data` and `mode` from the address and leads to a pane, a pop-up or an
 * appointment. Paths with a pane of their own are dealt with in the switch and end there. Any
 * other path first brings up the agenda, and may then open the notifications, open one
 * appointment, or be sent over the bus for the agenda to handle. The JSON in `data` is read
 * through one helper, so that unreadable data can be told by an empty result.
 */
import { inject, Service } from '@angular/core';
import type { ParamMap } from '@angular/router';
import { readJson, recordOf } from '../../core/form';
import { StoreService } from '../../core/store.service';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import type { DoctorNotificationRecord } from '../../records/notification';
import { AgendaOperations } from './agenda-operations';
import { Dashboard, panes } from './dashboard';

/** Goes where a push, a link, a menu or another screen leads: it stands in the dashboard's address. */
@Service({ autoProvided: false })
export class DashboardRoads {
  private readonly agenda = inject(AgendaOperations);
  private readonly bus = inject(StoreService);
  private readonly dashboard = inject(Dashboard);
  private readonly notifications = inject(DoctorNotifications);

  follow(query: ParamMap): void {
    const [path, data] = [query.get('path'), query.get('data')];
    switch (path) {
      // An address without a `path` changes nothing: the pane on show stays.
      case null: return;
      case 'doctor-room': return this.dashboard.setTabsBar('tab1', panes.waitingRoom);
      case '/inbox': return this.dashboard.select(panes.inbox);
      case '/questions': return this.dashboard.select(panes.questions);
      case '/statistique': return this.dashboard.select(panes.statistics);
      case '/parametre': return this.openSettings(data);
      // The only branch that doesn't return, so the lines after the switch run just for paths not
      // listed above. With '/new-login' the agenda is shown and nothing more happens.
      default: this.dashboard.select(panes.agenda);
    }
    if (path === '/notifications') void this.notifications.open();
    else if (path === '/open_notification') this.openNotification(data);
    else if (path !== '/new-login') this.NotificatiosListner('/agenda', { path, data, mode: query.get('mode') });
  }

  /** Data that can't be read leads nowhere. */
  private openSettings(data: string | null): void {
    const detail = read<{ rooting?: unknown }>(data);
    // Missing data isn't a failure: with `null` the settings open without a section. With
    // {"rooting":"share"} they are given 'share'; a `rooting` that isn't a string is left out.
    if (data && !detail) return;
    const rooting = detail?.rooting;
    this.dashboard.select(panes.settings, typeof rooting === 'string' ? rooting : undefined);
  }

  private openNotification(data: string | null): void {
    // Each level may be missing. Without an id the agenda, already selected by `follow`, simply
    // stays on show.
    const id = read<Partial<DoctorNotificationRecord>>(data)?.calendar?.id_app;
    if (id) void this.agenda.openAppointment(id);
  }

  /** The agenda shows or opens the appointment that a push names. */
  private NotificatiosListner(from: string, params: { path: string; data: string | null; mode: string | null }): void {
    // The parsed result serves only as a test; the listener receives `data` as the original
    // string.
    if (read(params.data)) this.bus.DashDoctorReciver.next({ action: 'NotificatiosListner', from, params });
  }
}

/**
 * `T` is the caller's claim and isn't checked at run time, which is why callers test each field
 * they use.
 */
const read = <T extends object>(data: string | null) => recordOf<T>(readJson(data));
