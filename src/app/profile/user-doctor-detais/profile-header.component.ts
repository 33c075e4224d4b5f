/*
 * Draws the toolbar over a doctor's profile from its inputs and turns each tap into an output, so
 * moving, sharing and marking as favourite are left to the listener. Two inputs steer the look:
 * `compact` adds the doctor's picture and name to the back arrow, and `open` lets the share and
 * star buttons appear. Apart from inputs, it reads the session, since the badge for a followed
 * doctor is for patients, and the language service for names.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack, shareSocialOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { StarButtonComponent } from '../../ui/fields/star-button/star-button.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The toolbar: the way back, beside it the doctor once his card is out of view, and what can be done with his page. */
@Component({
  selector: 'app-profile-header',
  imports: [FallbackPictureDirective, IonButton, IonButtons, IonHeader, IonIcon, IonToolbar, StarButtonComponent],
  template: `
    <ion-header>
      @if (compact() && doctor(); as doctor) {
        <h1 class="unseen">{{ local(doctor, 'name') }}</h1>
      }
      <ion-toolbar>
        <button
          type="button"
          class="plain row"
          slot="start"
          [attr.aria-label]="(controls().retour || 'Retour') + (compact() && doctor() ? ' ' + local(doctor(), 'name') : '')"
          (click)="back.emit()"
        >
          <ion-icon class="mirror arrow" [icon]="icons.arrowBack" />
          @if (compact() && doctor(); as doctor) {
            <img appFallbackPicture="assets/telemed/noimg.svg" animate.enter="fadeInOut" [src]="picture()" alt="" width="36" height="36" />
            <strong animate.enter="fadeInOut">{{ local(doctor, 'name') }}</strong>
          }
        </button>
        @if (open()) {
          @if (!compact() && followed() && patient()) {
            <span class="follows"><img src="assets/svgIcon/vantulink.svg" alt="" width="18" height="18" />{{ texts().Abonne }}</span>
          }
          <ion-buttons slot="end">
            <ion-button [attr.aria-label]="controls().partager" (click)="share.emit()"
              ><ion-icon slot="icon-only" [icon]="icons.shareSocialOutline"
            /></ion-button>
            <app-star-button [on]="favoris()" (toggle)="favorite.emit()" />
          </ion-buttons>
        }
      </ion-toolbar>
    </ion-header>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-header {
      box-shadow: none;
    }
    .row {
      flex: none;
      min-inline-size: var(--touch);
      max-inline-size: calc(100vw - 96px);
      gap: var(--space-2);
      padding-inline: var(--space-4) 0;
    }
    .row img {
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    .arrow {
      flex: none;
      font-size: 24px;
    }
    strong {
      overflow: hidden;
      font-weight: 600;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .follows {
      display: flex;
      align-items: center;
      gap: 6px;
      inline-size: fit-content;
      margin-inline: auto;
      padding: 4px 6px;
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-size: 0.8125rem;
      font-weight: 600;
    }
  `,
})
export class ProfileHeaderComponent {
  private readonly auth = inject(Session);
  /**
   * May be null or undefined while the record is awaited. The template asks for `compact() &&
   * doctor()`, so a missing doctor leaves the bare arrow even when `compact` is true.
   */
  readonly doctor = input<DoctorDetailsRecord | null>();
  /** The doctor's own card is out of view. */
  readonly compact = input(false);
  /** The profile may be shown. */
  readonly open = input(false);
  /**
   * The badge needs more than this: `open` and `patient` must be true and `compact` false.
   */
  readonly followed = input(false);
  /**
   * Shown by the star as it is given. A tap emits `favorite` and changes nothing here, so the
   * listener has to pass the new value down.
   */
  readonly favoris = input(false);
  /**
   * Carries no target: whoever listens decides whether to change the tab, close or navigate.
   */
  readonly back = output();
  readonly share = output();
  readonly favorite = output();

  protected readonly texts = texts('doc-detais');
  protected readonly controls = texts('controls');
  protected readonly icons = { arrowBack, shareSocialOutline };
  /**
   * Taken off the service as a bare function and called from the template, so it must work without
   * the service as its `this`.
   */
  protected readonly local = inject(LanguageService).local;
  /**
   * Someone whom the session doesn't count as a patient sees no badge, even if `followed` is true.
   */
  protected readonly patient = computed(() => this.auth.isAuthenticatedPatient());
  /**
   * Computed lazily: the template reads it just inside the branch that has a doctor, and the `?.`
   * covers a read without one.
   */
  protected readonly picture = computed(() => doctorPicture(this.doctor()?.img));
}
