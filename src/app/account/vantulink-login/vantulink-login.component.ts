/*
 * Lets a visitor sign in from a doctor's follow link and then follows that doctor. On opening, the
 * panel sets the app's country from the doctor's record. When the social buttons report
 * `signedIn`, it follows the link and closes itself only if that worked. After a failure it stays
 * open, so the same buttons serve for another try.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CountryService } from '../../core/country.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import type { FollowLink } from '../../follow/follow-link';
import { VantuLinkService } from '../../follow/vantu-link.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';

/** Offers a visitor who opened a doctor's follow link to sign in; the doctor is followed after that. */
@Component({
  selector: 'app-vantulink-login',
  imports: [FallbackPictureDirective, IonContent, SocialButtonsComponent],
  template: `
    <ion-content>
      <div class="column">
        <img src="assets/img/icon.svg" alt="" width="40" height="40" />
        <h2>{{ texts().title }}</h2>
        <img
          class="photo"
          appFallbackPicture="assets/telemed/noimg.svg"
          [src]="doctor().img || 'assets/telemed/noimg.svg'"
          alt=""
          width="57"
          height="57"
        />
        <p class="soft">{{ texts().suivez }}</p>
        <h1>{{ name() }}</h1>
        <p>{{ texts().descp }}</p>
        <app-social-buttons [facebook]="texts().facebook" [google]="texts().google" (signedIn)="redirectVantulink()" />
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      align-items: center;
      justify-content: center;
      min-block-size: 100%;
      text-align: center;
    }
    .photo {
      border-radius: var(--radius);
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    h1 {
      font-size: 1.75rem;
    }
    app-social-buttons {
      inline-size: 100%;
      margin-block-start: var(--space-4);
    }
  `,
})
export class VantulinkLoginComponent implements OnInit {
  private readonly auth = inject(Session);
  private readonly countries = inject(CountryService);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly language = inject(LanguageService);
  private readonly popUp = inject(PopUp);
  /**
   * Wraps the whole follow, the change of language included, and hands back what the task returns.
   */
  private readonly following = underWay({ cover: true });

  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly link = input.required<FollowLink>();

  protected readonly texts = texts('vantulink-login');
  /**
   * Computed, so the required `doctor` input is read only once it is set, and the name changes
   * along with the record.
   */
  protected readonly name = computed(() => this.language.local(this.doctor(), 'name'));

  /** From here on the app looks for doctors in this one's country. */
  ngOnInit(): void {
    // Required inputs can't be read in the constructor yet, so this waits for ngOnInit. A record
    // without a country leaves the current one as it is, and the panel does not wait for the
    // change.
    const { pays_doc } = this.doctor();
    if (pays_doc) void this.countries.setPays(pays_doc);
  }

  /**
   * Runs each time the buttons emit `signedIn`, so it may run again after a failed follow. It must
   * not count on being the first attempt.
   */
  protected async redirectVantulink(): Promise<void> {
    const followed = await this.following.run(async () => {
      // The link has chosen the language, and a practice's screens are French.
      if (this.auth.isAuthenticatedMedecin()) await this.language.choose('fr');
      // Comes after the language has been chosen, so for a practice the follow starts with French
      // already set.
      return this.vantuLink.followLink(this.link());
    });
    // Closing on a false answer would take away the buttons, and with them the visitor's way to
    // try again.
    if (followed) await this.popUp.close();
  }
}
