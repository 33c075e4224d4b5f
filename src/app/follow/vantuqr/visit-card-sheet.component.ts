/*
 * Shows either one doctor with a button for his profile, or a list of doctors to pick from. Which
 * of the two depends on `doctor` alone: if it is given, `historiques` isn't looked at. The sheet
 * stores and opens nothing itself; each button closes the pop-up with the id of its doctor, and
 * VantuqrPage, which opened it, goes on to the profile.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { calendarOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import type { VisitCardEntry } from '../../records/doctor-details';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The doctor of the card that was just read, or all those before. Closes with the one whose profile is wanted. */
@Component({
  selector: 'app-visit-card-sheet',
  imports: [FallbackPictureDirective, IonButton, IonIcon],
  template: `
    @if (doctor(); as doctor) {
      <div class="one">
        <img appFallbackPicture="assets/telemed/noimg.svg" [src]="doctor.img || noPhoto" alt="" width="80" height="80" />
        <h2>{{ local(doctor, 'name') }}</h2>
        <p class="soft">{{ local(doctor, 'speciality') }}</p>
        <ion-button expand="block" (click)="popUp.close(doctor.id)"><ion-icon slot="start" [icon]="icon" />{{ texts().rdv }}</ion-button>
      </div>
    } @else {
      <h2>{{ texts().historique }}</h2>
      <ul>
        @for (entry of historiques(); track entry.id) {
          <li>
            <button type="button" class="plain row" (click)="popUp.close(entry.id)">
              <img
                appFallbackPicture="assets/telemed/noimg.svg"
                [src]="entry.img || noPhoto"
                alt=""
                width="50"
                height="50"
                loading="lazy"
              />
              <span class="grow"
                ><strong>{{ local(entry, 'name') }}</strong
                ><span class="soft">{{ local(entry, 'speciality') }}</span></span
              >
            </button>
          </li>
        }
      </ul>
    }
  `,
  styles: `
    :host {
      display: block;
      max-block-size: 80vh;
      padding: var(--space-5) var(--space-4) calc(var(--space-4) + env(safe-area-inset-bottom));
      overflow-y: auto;
    }
    img {
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    .one {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-2);
      text-align: center;
    }
    ion-button {
      inline-size: 100%;
      margin-block-start: var(--space-3);
    }
    ul {
      margin: var(--space-3) 0 0;
      padding: 0;
      list-style: none;
    }
    li + li {
      border-block-start: 1px solid var(--vantu-line);
    }
    li button {
      inline-size: 100%;
      padding-block: var(--space-3);
    }
    strong,
    .soft {
      display: block;
    }
  `,
})
export class VisitCardSheetComponent {
  readonly popUp = inject<PopUp<VisitCardEntry['id']>>(PopUp);
  /**
   * Left out for the history, which sends the template into its second branch.
   */
  readonly doctor = input<VisitCardEntry>();
  /**
   * Empty by default, so the opener may give `doctor` alone. Entries are tracked by `id`, which
   * should therefore occur only once in the list.
   */
  readonly historiques = input<readonly VisitCardEntry[]>([]);
  protected readonly texts = texts('qr');
  /**
   * Held as a bare function for the template to call. It must not count on the service being its
   * `this`, which is the component here.
   */
  protected readonly local = inject(LanguageService).local;
  protected readonly icon = calendarOutline;
  /**
   * Taken where an entry has no picture or an empty one. The template names the same drawing as
   * the fallback for a picture that fails to load, so both cases look alike.
   */
  protected readonly noPhoto = 'assets/telemed/noimg.svg';
}
