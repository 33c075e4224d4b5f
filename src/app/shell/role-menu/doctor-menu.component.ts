import { Component, computed, inject } from '@angular/core';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { Session } from '../../core/session.service';
import { MenuActions } from '../menu-actions.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { appPages } from './menu-entries';

/** The menu of doctors and their secretaries: always in French. */
@Component({
  selector: 'app-doctor-menu',
  imports: [FallbackPictureDirective, MenuRowComponent],
  template: `
    @if (account(); as doctor) {
      <button type="button" class="plain header" (click)="actions.goEdit()">
        <span class="picture">
          <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="doctor.image" alt="" />
          <i [class.online]="socket.doctorDispo.value"></i>
        </span>
        <span class="grow">
          <span class="soft">Bienvenu</span>
          <strong>{{ doctor.type }}. {{ doctor.lastname }} {{ doctor.firstname }}</strong>
        </span>
      </button>
    }
    <nav>
      @for (page of appPages; track page.url) {
        <button app-menu-row (click)="actions.SetRooting(page.url)">{{ page.title }}</button>
      }
      <button app-menu-row class="leave" (click)="actions.LogOut()">Se déconnecter</button>
    </nav>
  `,
  styleUrl: './menu-body.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorMenuComponent {
  private readonly auth = inject(Session);
  protected readonly actions = inject(MenuActions);
  protected readonly socket = inject(SocketGlobalService);
  protected readonly appPages = appPages;

  protected readonly account = computed(() => (this.auth.medecinData()?.image == null ? null : this.auth.medecinData()));
}
