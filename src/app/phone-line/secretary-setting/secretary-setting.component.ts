import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { chatbubblesOutline, headsetOutline, logOutOutline, notificationsOutline } from 'ionicons/icons';
import { EndpointService } from '../../core/endpoint.service';
import { FirstScreen } from '../../core/first-screen.service';
import { LogOut } from '../../core/log-out.service';
import { Panels } from '../../core/panels.service';
import { PopUp } from '../../core/pop-ups.service';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import { FallbackPictureDirective } from '../../ui/fallback-picture.directive';
import { MenuRowComponent } from '../../ui/menu-row/menu-row.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** A secretary's own page: whom she works for, what has come in, and the way out. */
@Component({
  selector: 'app-secretary-setting',
  imports: [FallbackPictureDirective, IonContent, MenuRowComponent, PageHeaderComponent],
  template: `
    <app-page-header title="Espace secrétaire" />
    <ion-content>
      <div class="column">
        @if (doctor(); as doctor) {
          <div class="card row">
            <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="doctor.image" alt="" />
            <strong class="grow" dir="auto">{{ doctor.type }}. {{ doctor.lastname }} {{ doctor.firstname }}</strong>
          </div>
        }
        <div class="card">
          <button app-menu-row [sign]="icons.chatbubblesOutline" (click)="openMessages()">Messages</button>
          <button app-menu-row [sign]="icons.notificationsOutline" (click)="notifications.open()">Notifications</button>
          <button app-menu-row [sign]="icons.headsetOutline" (click)="panels.technicalHelp()">Assistance technique</button>
          <button app-menu-row class="leave" [sign]="icons.logOutOutline" (click)="LogOut()">Déconnexion</button>
        </div>
      </div>
    </ion-content>
  `,
  styles: `.leave { --row-sign: var(--vantu-danger); color: var(--vantu-danger); font-weight: 600 }`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class SecretarySettingComponent {
  private readonly firstScreen = inject(FirstScreen);
  private readonly leaving = inject(LogOut);
  readonly popUp = inject<PopUp<undefined>>(PopUp);
  protected readonly doctor = inject(EndpointService).medecinData;
  protected readonly notifications = inject(DoctorNotifications);
  protected readonly panels = inject(Panels);
  protected readonly icons = { chatbubblesOutline, headsetOutline, logOutOutline, notificationsOutline };

  protected async openMessages(): Promise<void> {
    await this.popUp.close();
    await this.firstScreen.openDashboard('/inbox');
  }

  protected async LogOut(): Promise<void> {
    await this.popUp.close();
    await this.leaving.run();
  }
}
