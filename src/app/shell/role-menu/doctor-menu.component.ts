/*
 * Lists the fixed entries of appPages and sends each tap to MenuActions. The header with picture
 * and name depends on the doctor's record, whereas the entries and the log-out button do not, so
 * they can be used before the record is there. The host sets its own direction and language, so
 * the menu stays left-to-right French inside a right-to-left page.
 */
import { Component, computed, inject } from '@angular/core';
import { DoctorAccount } from '../../core/doctor-account.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { MenuActions } from '../menu-actions.service';
import { appPages } from './menu-entries';

/** The menu of doctors and their secretaries: always in French. */
@Component({
  selector: 'app-doctor-menu',
  imports: [FallbackPictureDirective, MenuRowComponent],
  template: `
    @if (doctor(); as doctor) {
      <button type="button" class="plain header" (click)="menuActions.goEdit()">
        <span class="picture">
          <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="doctor.image" alt="" />
          <i [class.online]="socket.doctorDispo()"></i>
        </span>
        <span class="grow">
          <span class="soft">Bienvenu</span>
          <strong>{{ doctor.type }}. {{ doctor.lastname }} {{ doctor.firstname }}</strong>
        </span>
      </button>
    }
    <nav>
      @for (page of appPages; track page.url) {
        <button app-menu-row (click)="menuActions.SetRooting(page.url)">{{ page.title }}</button>
      }
      <button app-menu-row class="leave" (click)="menuActions.LogOut()">Se déconnecter</button>
    </nav>
  `,
  styleUrl: './menu-body.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorMenuComponent {
  private readonly record = inject(DoctorAccount).medecinData;
  protected readonly menuActions = inject(MenuActions);
  protected readonly socket = inject(SocketGlobalService);
  protected readonly appPages = appPages;

  /**
   * Null hides the header. The loose comparison catches a missing record as well as an image that
   * is null or undefined; an image of '' passes, and the header is shown.
   */
  protected readonly doctor = computed(() => (this.record()?.image == null ? null : this.record()));
}
