import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingDrafts } from '../booking-draft.service';
import { appLogo, doctorPicture } from '../../doctors/doctor-picture';
import { byQueue } from '../../doctors/visit-time';
import { dashDate } from '../../core/dates';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { LanguageService, Section } from '../../core/language.service';

/** The card of an unfinished booking: go on with it, or drop it. */
@Component({
  selector: 'app-user-global-notif',
  imports: [FallbackPictureDirective, IonButton],
  template: `
    @if (RdvNonConfirm(); as draft) {
      <p><strong>{{ dashborad().attention }}</strong>{{ dashborad().nnconf }}</p>
      @if (full()) { <p class="soft">{{ dashborad().detail }}</p> }
      <div [class.card]="full()">
        <button type="button" class="plain row" (click)="goDoc()">
          <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="picture()" alt="" />
          <span class="grow">
            <strong>{{ local(draft.doctor, 'name') }}</strong><br />
            <span class="soft small">{{ local(draft.doctor, 'speciality') }}</span>
          </span>
          @if (!full()) { <span class="when">{{ date() }}<br />{{ time() }}</span> }
        </button>
        @if (full()) {
          <p class="row">
            <span class="grow"><span class="soft small">{{ dashborad().Date }}</span><br />{{ date() }}</span>
            <strong>{{ time() }}</strong>
          </p>
        }
      </div>
      <div class="row">
        <ion-button class="grow" color="success" (click)="goToInfo()">{{ dashborad().confirm }}</ion-button>
        <ion-button class="grow" color="danger" fill="outline" (click)="vider()">{{ dashborad().annuler }}</ion-button>
      </div>
    }
  `,
  styles: `
    /* In large letters on a small phone too, names stay whole and the buttons in view. */
    :host { display: flex; flex-direction: column; gap: var(--space-2); padding: 0 var(--space-4) var(--space-4); font-size: min(1rem, 5.2vw) }
    .small { font-size: 0.875em }
    ion-button { font-size: 0.875rem; --padding-start: 8px; --padding-end: 8px }
    .plain { inline-size: 100% }
    .card p { margin-block-start: var(--space-3) }
    .when { text-align: end }
  `,
})
export class UserGlobalNotifComponent {
  private readonly drafts = inject(BookingDrafts);
  private readonly profiles = inject(DoctorProfiles);

  readonly dashborad = input.required<Section<'rdv-non-confirme'>>();
  readonly RdvNonConfirm = input.required<BookingDraft | null>();
  /** The sheet's position: 2 is fully open. */
  readonly state = input(0);
  /** The booking was dropped. */
  readonly Change = output<null>();
  /** The booking goes on in a panel of its own. */
  readonly resumed = output();

  protected readonly full = computed(() => this.state() === 2);
  protected readonly local = inject(LanguageService).local;
  protected readonly date = computed(() => dashDate(this.RdvNonConfirm()?.date));

  protected readonly time = computed(() => {
    const draft = this.RdvNonConfirm();
    return byQueue(draft?.doctor, draft?.telemed) ? '' : draft?.time;
  });

  protected readonly picture = computed(() => doctorPicture(this.RdvNonConfirm()?.doctor.img, 'assets/img/icon.svg', appLogo));

  protected goToInfo(): void {
    this.resumed.emit();
    void this.drafts.resume(this);
  }

  protected goDoc(): void {
    const draft = this.RdvNonConfirm();
    if (draft) void this.profiles.open(draft.doctor.id);
  }

  protected async vider(): Promise<void> {
    await this.drafts.clear();
    this.Change.emit(null);
  }
}
