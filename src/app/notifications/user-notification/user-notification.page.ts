/*
 * Lists the notices of a signed-in patient and opens what a notice is about. Entering the page
 * checks who is signed in: a patient gets the list, another signed-in user is sent to the home
 * screen, and a visitor to the log-in. Loading the list also tells the server that the notices
 * were seen, after which the unread count is read again. The type of a notice decides both its
 * look and where it leads.
 */
import { Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarClearOutline, chatbubbleOutline, helpOutline, notificationsOutline } from 'ionicons/icons';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { UnreadCounts } from '../../core/unread-counts.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LazyImageDirective } from '../../ui/pictures/lazy-image.directive';
import { PatientNotice, patientNotices } from './patient-notice';

const looks = new Map([
  ['rdv', { icon: calendarClearOutline, color: '#009EEB' }],
  ['inbox', { icon: chatbubbleOutline, color: '#F1416C' }],
  ['quest', { icon: helpOutline, color: '#fb27cc' }],
]);
const other = { icon: notificationsOutline, color: '#fb27cc' };

/** What the patient was told of appointments, messages and questions. */
@Component({
  selector: 'app-user-notification',
  imports: [EmptyStateComponent, IonContent, IonIcon, IonSpinner, LazyImageDirective, PageHeaderComponent, PagedListComponent],
  templateUrl: './user-notification.page.html',
  styleUrl: './user-notification.page.css',
})
export class UserNotificationPage implements ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly requests = inject(Requests);
  private readonly unread = inject(UnreadCounts);

  protected readonly texts = texts('user-notification');
  protected readonly messages = texts('msg');
  protected readonly profile = texts('user-profil');
  protected readonly bell = notificationsOutline;
  /**
   * The loader takes no page or offset and so asks for the whole list at once; the infinite page
   * size fits that.
   */
  protected readonly notices = new PagedList(() => this.getNotification(), { pageSize: Infinity });

  constructor() {
    // ionViewWillEnter leaves a list that already has a query alone, so this is what renews the
    // notices of a patient who returns to the page.
    this.firstScreen.whenShownAgain('/user-notification', () => this.notices.refresh());
  }

  ionViewWillEnter(): void {
    // The narrower check comes first: the other way round, a signed-in patient would be sent home
    // as well.
    if (this.auth.isAuthenticatedPatient()) {
      // Back from what a card opened, the cards still tell what was new.
      if (!this.notices.query()) void this.notices.restart();
    } else if (this.auth.isAuthenticated()) {
      void this.firstScreen.home();
    } else {
      void this.navigation.navigateRoot('/new-login');
    }
  }

  private async getNotification(): Promise<PatientNotice[]> {
    // Read once, before the wait, so that the list and the mark as seen carry the same id.
    const i_login = this.auth.medecin()?.data.id_login;
    const notices = await this.requests.list('getpatientnotif/', { i_login });
    // Started only once the list has come, so the marking can't change what this reply says is
    // new. It isn't awaited, so the cards needn't wait for it.
    void this.isViewed(i_login);
    return patientNotices(notices);
  }

  private async isViewed(i_login?: string): Promise<void> {
    const seen = await this.requests.write('getpatientnotif/', { i_login, action: 'setView' }, { quiet: true });
    // Without a truthy answer the count isn't read again, since the server may still hold the
    // notices as unseen.
    if (seen) await this.unread.getPatientNotifaction();
  }

  protected look(type: string): { icon: string; color: string } {
    // A type that isn't a key of `looks` gets the bell, so a new kind of notice from the server
    // still has an icon and a color.
    return looks.get(type) ?? other;
  }

  protected async goToChat({ type, id, sender, img }: PatientNotice): Promise<void> {
    // A message opens in a panel over this page, while the other two kinds leave it with the id as
    // a query parameter. Any other type does nothing here.
    if (type === 'inbox') await this.panels.chat({ id, nom: sender, specialite: '', img });
    else if (type === 'rdv') await this.navigation.navigateForward('/user-agenda', { queryParams: { id } });
    else if (type === 'quest') await this.navigation.navigateForward('/user-question', { queryParams: { id } });
  }
}
