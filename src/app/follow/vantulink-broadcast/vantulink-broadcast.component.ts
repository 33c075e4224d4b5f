/*
 * Lists the notices already sent and sends a new one. The list is read when the screen is created
 * and again after each attempt to send, whatever its outcome. Title and body are signals that feed
 * `complete`, which guards sending, and they are emptied only after a success. `Followers` does
 * the requests, and `visit` goes with each notice.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { addOutline, calendarOutline, notificationsOutline, timeOutline } from 'ionicons/icons';
import { clockTime, slashDay } from '../../core/dates';
import { Reading } from '../../core/reading';
import { SuccessAlerts } from '../../core/success-alert.service';
import { underWay } from '../../core/under-way';
import type { BroadcastRecord } from '../../records/follower';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { AddPaneComponent } from '../../ui/panels/add-pane/add-pane.component';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Followers } from '../followers.service';

/** What the doctor has written to all who follow him, and the next notice. */
@Component({
  selector: 'app-vantulink-broadcast',
  imports: [
    AddPaneComponent,
    EmptyStateComponent,
    IonButton,
    IonContent,
    IonIcon,
    LoadFailedComponent,
    PageHeaderComponent,
    SkeletonListComponent,
    TextFieldComponent,
  ],
  templateUrl: './vantulink-broadcast.component.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './vantulink-broadcast.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantulinkBroadcastComponent {
  private readonly alerts = inject(SuccessAlerts);
  private readonly followers = inject(Followers);

  protected readonly icons = { addOutline, calendarOutline, notificationsOutline, timeOutline };
  protected readonly DrawerState = DrawerState;
  protected readonly slashDay = slashDay;
  protected readonly clockTime = clockTime;

  protected readonly notifications = new Reading<readonly BroadcastRecord[]>();
  protected readonly drawerState = signal(DrawerState.Docked);
  protected readonly title = signal('');
  protected readonly body = signal('');
  protected readonly complete = computed(() => !!this.title() && !!this.body());
  protected readonly sending = underWay();
  /**
   * Drawn once per opened screen and made part of the request's `wish`. The same words tried again
   * here keep the same wish, while on a newly opened screen they count as another notice.
   */
  private readonly visit = Math.random();

  constructor() {
    void this.getBroadcastNotification();
  }

  protected async getBroadcastNotification(): Promise<void> {
    await this.notifications.read(this.followers.broadcasts());
  }

  protected async sendBroadcastNotification(): Promise<void> {
    // An empty title or an empty body stops here, before any request.
    if (!this.complete()) return;
    // Taken once before the first wait, so that what is typed during sending does not change the
    // notice.
    const [title, body] = [this.title(), this.body()];
    await this.sending.run(async () => {
      // The list is read again even after a failure, and is not waited for. The error still passes
      // on, which skips the success alert and the clearing below, so the doctor's words stay for
      // another try.
      await this.followers.write(title, body, this.visit).finally(() => void this.getBroadcastNotification());
      await this.alerts.showSuccessAlert('added', 'Notification envoyée avec succès');
      // Emptying the fields makes `complete` false again, so the notice just sent cannot go out a
      // second time without new words.
      this.title.set('');
      this.body.set('');
    });
  }
}
