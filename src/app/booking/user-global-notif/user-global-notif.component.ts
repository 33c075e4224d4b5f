/*
 * Shows the booking that is still waiting to be finished, with its doctor, day and time, and
 * offers to go on with it or to drop it. The card appears only while BookingDrafts holds a draft,
 * so clearing the service also empties the card. The sheet around it passes its position in, which
 * decides between the short layout and the full one. Going on tells the parent through an output
 * and leaves the actual resuming to the service.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { dashDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { appLogo, doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { byQueue } from '../../doctors/visit-time';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { BookingDrafts } from '../booking-draft.service';

/** The card of an unfinished booking: go on with it, or drop it. */
@Component({
  selector: 'app-user-global-notif',
  imports: [FallbackPictureDirective, IonButton],
  template: `
    @if (drafts.current(); as draft) {
      <p
        ><strong>{{ texts().attention }}</strong
        >{{ texts().nnconf }}</p
      >
      @if (full()) {
        <p class="soft">{{ texts().detail }}</p>
      }
      <div [class.card]="full()">
        <button type="button" class="plain row" (click)="profiles.open(draft.doctor)">
          <img
            appFallbackPicture="assets/telemed/noimg.svg"
            class="avatar"
            [src]="doctorPicture(draft.doctor.img, { standIn: 'assets/img/icon.svg', none: appLogo })"
            alt=""
          />
          <span class="grow">
            <strong>{{ local(draft.doctor, 'name') }}</strong><br />
            <span class="soft small">{{ local(draft.doctor, 'speciality') }}</span>
          </span>
          @if (!full()) {
            <span class="when">{{ dashDate(draft.date) }}<br />{{ time() }}</span>
          }
        </button>
        @if (full()) {
          <p class="row">
            <span class="grow"
              ><span class="soft small">{{ labels().dateRdv }}</span
              ><br /><bdi dir="ltr">{{ dashDate(draft.date) }}</bdi></span
            >
            <strong>{{ time() }}</strong>
          </p>
        }
      </div>
      <div class="row">
        <ion-button class="grow" color="success" (click)="goToInfo()">{{ texts().confirm }}</ion-button>
        <ion-button class="grow" color="danger" fill="outline" (click)="drafts.clear()">{{ texts().annuler }}</ion-button>
      </div>
    }
  `,
  styles: `
    /* In large letters on a small phone too, names stay whole and the buttons in view. */
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      padding: 0 var(--space-4) var(--space-4);
      font-size: min(1rem, 5.2vw);
    }
    .small {
      font-size: 0.875em;
    }
    ion-button {
      font-size: 0.875rem;
      --padding-start: 8px;
      --padding-end: 8px;
    }
    .plain {
      inline-size: 100%;
    }
    .card p {
      margin-block-start: var(--space-3);
    }
    .when {
      flex: none;
      text-align: end;
      white-space: nowrap;
    }
  `,
})
export class UserGlobalNotifComponent {
  /**
   * The draft lives in this service and not in the card: the template reads it, Annuler clears it
   * and goToInfo() resumes it, so nothing here needs to be kept in step.
   */
  protected readonly drafts = inject(BookingDrafts);
  protected readonly profiles = inject(DoctorProfiles);

  /** The sheet's position: 2 is fully open. */
  readonly state = input(0);
  /** The booking goes on in a panel of its own. */
  readonly resumed = output();

  /**
   * Only position 2 counts as full. At 0 or 1 the day and time stand beside the doctor's name; at
   * 2 they move to a row of their own below him, and the explanatory sentence is added.
   */
  protected readonly full = computed(() => this.state() === 2);
  protected readonly texts = texts('rdv-non-confirme');
  protected readonly labels = texts('labels');
  /**
   * The template calls this without the service in front, so the function must not rely on `this`
   * being LanguageService.
   */
  protected readonly local = inject(LanguageService).local;
  /**
   * Empty when the doctor receives by queue for this kind of visit, since the stored time then
   * says nothing to the patient: a draft with 00:00 and no_app_time 1 shows its day alone. The
   * optional chaining covers the moment without a draft, when the computed must still not throw.
   */
  protected readonly time = computed(() => {
    const draft = this.drafts.current();
    return byQueue(draft?.doctor, draft?.telemed) ? '' : draft?.time;
  });
  /**
   * Templates reach only members of the class, so the imported constant and functions are repeated
   * as fields.
   */
  protected readonly appLogo = appLogo;
  protected readonly dashDate = dashDate;
  protected readonly doctorPicture = doctorPicture;

  protected goToInfo(): void {
    // The output comes first: its listeners run synchronously, so the parent has already reacted
    // when resume() starts. Nothing waits for resume() to end.
    this.resumed.emit();
    void this.drafts.resume();
  }
}
