import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import type { BookingDraft } from '../../records/booking-draft';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { BookingDrafts } from '../booking-draft.service';
import { appLogo, doctorPicture } from '../../doctors/doctor-picture';
import { byQueue } from '../../doctors/visit-time';
import { slashDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';

/** The page that shows the card. */
export interface BookingCardHost {
  goToDetais(doctor: DoctorDetailsRecord, index: number, event: Event | null, from: 'page'): void;
}

/** Reminds a page's visitor of an unfinished booking: finish it or drop it. */
@Component({
  selector: 'app-rdv-non-confirm',
  imports: [FallbackPictureDirective, IonButton],
  template: `
    @if (draft(); as draft) {
      @if (texts().titre) {
        <p><strong>{{ texts().titre }}</strong><br />{{ texts().detail }}</p>
        <div class="card">
          <div class="row">
            <button type="button" class="plain" [attr.aria-label]="draft.doctor.name" (click)="parent().goToDetais(draft.doctor, 0, null, 'page')">
              <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="picture()" alt="" />
            </button>
            <span class="grow">
              <strong>{{ local(draft.doctor, 'name') }}</strong><br />
              <span class="soft">{{ local(draft.doctor, 'speciality') }}</span>
            </span>
          </div>
          <div class="row">
            <span class="grow"><span class="small soft">{{ texts().Date }}</span><br />{{ day() }}</span>
            @if (!byQueue()) { <strong class="time">{{ draft.time }}</strong> }
          </div>
          <div class="row">
            <ion-button class="grow" color="success" (click)="goToInfo()">{{ texts().confirm }}</ion-button>
            <ion-button class="grow" color="danger" (click)="vider()">{{ texts().annuler }}</ion-button>
          </div>
        </div>
      }
    }
  `,
  styles: `
    :host { display: block; background: var(--vantu-danger-soft) }
    p { padding: var(--space-4); text-wrap: pretty }
    .card { display: flex; flex-direction: column; gap: var(--space-3); margin: 0 var(--space-4) var(--space-4); border: 1px solid var(--vantu-line) }
    .time { font-size: 1.75rem }
    ion-button { margin: 0; font-size: 0.875rem; --padding-start: 8px; --padding-end: 8px }
  `,
})
export class RdvNonConfirmComponent {
  private readonly drafts = inject(BookingDrafts);

  readonly RdvNonConfirm = input.required<BookingDraft | null>();
  readonly parent = input.required<BookingCardHost>();
  /** The booking was dropped. */
  readonly Change = output<null>();

  protected readonly texts = texts('rdv-non-confirme');
  protected readonly draft = linkedSignal(() => this.RdvNonConfirm());
  protected readonly local = inject(LanguageService).local;
  protected readonly byQueue = computed(() => byQueue(this.draft()?.doctor, this.draft()?.telemed));
  protected readonly day = computed(() => slashDate(this.draft()?.date));
  protected readonly picture = computed(() => doctorPicture(this.draft()?.doctor.img, 'assets/img/icon.svg', appLogo));

  protected goToInfo(): void {
    const draft = this.draft();
    if (draft) void this.drafts.openForm(draft, this.parent());
  }

  protected vider(): void {
    void this.drafts.clear();
    this.draft.set(null);
    this.Change.emit(null);
  }
}
