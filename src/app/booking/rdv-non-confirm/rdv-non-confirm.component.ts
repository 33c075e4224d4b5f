import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { slashDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { appLogo, doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { byQueue } from '../../doctors/visit-time';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { BookingDrafts } from '../booking-draft.service';

/** Reminds a page's visitor of an unfinished booking: finish it or drop it. */
@Component({
  selector: 'app-rdv-non-confirm',
  imports: [FallbackPictureDirective, IonButton],
  template: `
    @if (drafts.current(); as draft) {
      <p
        ><strong>{{ texts().titre }}</strong
        ><br />{{ texts().detail }}</p
      >
      <div class="card">
        <div class="row">
          <button type="button" class="plain" [attr.aria-label]="draft.doctor.name" (click)="profiles.open(draft.doctor)">
            <img
              appFallbackPicture="assets/telemed/noimg.svg"
              class="avatar"
              [src]="doctorPicture(draft.doctor.img, { standIn: 'assets/img/icon.svg', none: appLogo })"
              alt=""
            />
          </button>
          <span class="grow">
            <strong>{{ local(draft.doctor, 'name') }}</strong><br />
            <span class="soft">{{ local(draft.doctor, 'speciality') }}</span>
          </span>
        </div>
        <div class="row">
          <span class="grow"
            ><span class="small soft">{{ labels().dateRdv }}</span
            ><br /><bdi dir="ltr">{{ slashDate(draft.date) }}</bdi></span
          >
          @if (!byQueue(draft.doctor, draft.telemed)) {
            <strong class="time">{{ draft.time }}</strong>
          }
        </div>
        <div class="row">
          <ion-button class="grow" color="success" (click)="drafts.resume()">{{ texts().confirm }}</ion-button>
          <ion-button class="grow" color="danger" (click)="drafts.clear()">{{ texts().annuler }}</ion-button>
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding-inline: max(0px, calc(50% - 320px));
      background: var(--vantu-danger-soft);
    }
    p {
      padding: var(--space-4);
    }
    .card {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      margin: 0 var(--space-4) var(--space-4);
      border: 1px solid var(--vantu-line);
    }
    .time {
      font-size: 1.75rem;
    }
    ion-button {
      margin: 0;
      font-size: 0.875rem;
      --padding-start: 8px;
      --padding-end: 8px;
    }
  `,
})
export class RdvNonConfirmComponent {
  protected readonly drafts = inject(BookingDrafts);
  protected readonly profiles = inject(DoctorProfiles);
  protected readonly texts = texts('rdv-non-confirme');
  protected readonly labels = texts('labels');
  protected readonly local = inject(LanguageService).local;
  protected readonly appLogo = appLogo;
  protected readonly byQueue = byQueue;
  protected readonly doctorPicture = doctorPicture;
  protected readonly slashDate = slashDate;
}
