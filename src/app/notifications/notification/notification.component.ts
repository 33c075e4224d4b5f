/*
 * Lists the appointment requests that a doctor's notifications carry, and lets him open or delete
 * one. The list isn't copied: the opener hands over its writable signal, `cards` draws from it,
 * and a deletion writes back to it, so both sides show the same state. Opening a request closes
 * this pop-up first and then passes the appointment's id to the agenda.
 */
import { Component, computed, inject, input, signal, WritableSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { notificationsOutline } from 'ionicons/icons';
import { Agenda } from '../../agenda/agenda.service';
import { practiceTime, readDate, timeAgo } from '../../core/dates';
import { PopUp } from '../../core/pop-ups.service';
import { titleCase } from '../../core/title-case';
import { underWay } from '../../core/under-way';
import { visitDate } from '../../doctors/visit-time';
import type { DoctorNotificationRecord } from '../../records/notification';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';

/** The appointments that patients have asked for, in the practice's language. */
@Component({
  selector: 'app-notification',
  imports: [
    EmptyStateComponent,
    IonContent,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    PageHeaderComponent,
    PagedListComponent,
  ],
  templateUrl: './notification.component.html',
  styleUrl: './notification.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class NotificationComponent {
  private readonly agenda = inject(Agenda);
  readonly popUp = inject<PopUp<undefined>>(PopUp);
  /** The opener's own list, the newest first: what is deleted here is gone there too. */
  readonly data = input.required<WritableSignal<readonly DoctorNotificationRecord[]>>();

  protected readonly icon = notificationsOutline;
  protected readonly titleCase = titleCase;
  protected readonly visitDate = visitDate;
  /**
   * Reads the input inside a computed because a required input throws when it is read before it is
   * set, and field initialisers run before that. The first call gives the opener's signal and the
   * second its list, so a change of either is drawn.
   */
  protected readonly cards = new DrawnList(
    computed(() => this.data()()),
    signal(null),
    10,
  );
  protected readonly leading = underWay();

  /** "il y a 2 heures", whatever the language of the app. */
  protected dateFormat(date: string | null): string {
    // Where readDate yields nothing, timeAgo receives undefined in place of a date. The locale is
    // set on this one date, to agree with the host's lang "fr".
    return timeAgo(readDate(date)?.locale('fr'), practiceTime());
  }

  /** Leads to the appointment. */
  protected async SetRouter({ calendar }: DoctorNotificationRecord): Promise<void> {
    // Both steps run within `leading`, so it covers the closing as well as the opening of the
    // appointment.
    await this.leading.run(async () => {
      // Awaited, so that the agenda opens the appointment only once the pop-up is gone; if closing
      // fails, the appointment isn't opened.
      await this.popUp.close();
      await this.agenda.openAppointment(String(calendar.id_app));
    });
  }

  /**
   * Changes the shared list alone; no request goes to the server from here.
   */
  protected detelenotif(notification: DoctorNotificationRecord): void {
    // Compares by identity, so the argument must be the very object from the list: a copy with
    // equal content would remove nothing. filter returns a new array, which is what makes the
    // signal notify its readers.
    this.data().update((list) => list.filter((one) => one !== notification));
  }
}
