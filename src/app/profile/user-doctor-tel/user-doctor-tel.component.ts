/*
 * Shows a doctor's phone numbers in a pop-up and passes a tapped one to the dialer. The list is
 * filtered from `tel`, and a booking card follows it when the viewer may book and the doctor takes
 * bookings. That card closes the pop-up with a result, so the opener has to act on it. Opening the
 * pop-up is itself reported as a call click, before a number is chosen.
 */
import { Component, computed, inject, input, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { calendarOutline, call } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Dialer } from '../../device/dialer';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { takesBookings } from '../user-doctor-detais/profile';

/** A doctor's phone numbers, each a button that dials it. The result `{call: true}` asks for the doctor's free times instead. */
@Component({
  selector: 'app-user-doctor-tel',
  imports: [FallbackPictureDirective, IonButton, IonContent, IonIcon, PageHeaderComponent],
  template: `
    <app-page-header [title]="controls().appeler" />
    <ion-content>
      <div class="column">
        <div class="row">
          <img appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" width="65" height="65" />
          <div class="grow">
            <h2>{{ local(doctor(), 'name') }}</h2>
            <p class="soft">{{ local(doctor(), 'speciality') }}</p>
          </div>
        </div>
        <p>{{ texts().youcan }}</p>
        @for (number of phones(); track $index) {
          <ion-button expand="block" size="large" (click)="dialer.call(number)"
            ><ion-icon slot="start" [icon]="icons.call" /><span dir="ltr">{{ number }}</span></ion-button
          >
        }
        @if (bookable()) {
          <div class="card">
            <p>{{ texts().appointement }}</p>
            <ion-button fill="outline" (click)="popUp.close({ call: true })"
              ><ion-icon slot="start" [icon]="icons.calendarOutline" />{{ controls().reserver }}</ion-button
            >
          </div>
        }
      </div>
    </ion-content>
  `,
  styles: `
    img {
      border-radius: var(--radius);
      object-fit: cover;
    }
    .card {
      margin-block-start: var(--space-4);
      text-align: center;
    }
    .card ion-button {
      margin-block-start: var(--space-3);
    }
  `,
})
export class UserDoctorTelComponent implements OnInit {
  protected readonly dialer = inject(Dialer);
  private readonly profiles = inject(DoctorProfiles);
  /**
   * The type argument fixes the result that the opener may receive: `{ call: true }` or, when
   * closed without booking, none.
   */
  readonly popUp = inject<PopUp<{ call: true }>>(PopUp);

  readonly doctor = input.required<DoctorDetailsRecord>();
  /**
   * An array is required, since it is filtered without a null check; an empty one just gives no
   * number buttons.
   */
  readonly tel = input.required<string[]>();
  /** False for doctors and secretaries, who book elsewhere. */
  readonly isNotDoctor = input(false);

  protected readonly texts = texts('doc-tel');
  protected readonly controls = texts('controls');
  protected readonly icons = { calendarOutline, call };
  protected readonly local = inject(LanguageService).local;
  /**
   * Reads `imgx2`, where the profile's toolbar reads `img`.
   */
  protected readonly picture = computed(() => doctorPicture(this.doctor().imgx2));
  /**
   * Counts characters, not digits: '+216 71234567' has 13 and is kept, '1234567' has 7 and is left
   * out. The text stays as it came, so what is shown is also what is dialled.
   */
  protected readonly phones = computed(() => this.tel().filter((number) => number.length >= 8));
  /**
   * Both sides must agree: a viewer who isn't a doctor, and a record with hours and its three
   * flags at exactly 1. With `is_online_app` at 0 the card is missing, while the numbers remain.
   */
  protected readonly bookable = computed(() => this.isNotDoctor() && takesBookings(this.doctor()));

  ngOnInit(): void {
    // Has to wait for this hook: `doctor` is a required input, and reading it in the constructor
    // would throw. It runs once for each opening, however many numbers are tapped.
    this.profiles.detectclick(this.doctor().id, 'call');
  }
}
