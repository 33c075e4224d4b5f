/*
 * Shows a doctor's picture beside the name and the speciality, with a camera badge when the
 * appointment is a teleconsultation. What depends on the appointment is derived from the `rdv`
 * input, so a new record redraws it, while a record changed in place goes unnoticed. It makes no
 * requests and emits nothing.
 */
import { Component, computed, inject, input } from '@angular/core';
import { videocam } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { isTeleconsultation } from './appointments';

/** Whom an appointment is with. */
@Component({
  selector: 'app-rdv-identity',
  imports: [FallbackPictureDirective, IonIcon],
  template: `
    <span class="picture">
      <img class="avatar" appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" loading="lazy" />
      @if (video()) {
        <ion-icon [icon]="videocam" [label]="labels().teleconsultation" />
      }
    </span>
    <span class="grow">
      <strong>{{ local(rdv(), 'doctor') }}</strong>
      <span class="soft">{{ local(rdv(), 'speciality') }}</span>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
    .picture {
      position: relative;
      flex: none;
      line-height: 0;
    }
    ion-icon {
      position: absolute;
      inset-block-end: -2px;
      inset-inline-end: -4px;
      padding: 4px;
      border-radius: 50%;
      background: var(--vantu-accent);
      color: #fff;
      font-size: 14px;
    }
    .grow {
      display: flex;
      flex-direction: column;
    }
    .soft {
      font-size: 0.9375rem;
    }
  `,
})
export class RdvIdentityComponent {
  /**
   * Angular throws when a required input is read before the parent has set it, so it is read in
   * computed signals and the template, not directly in a field.
   */
  readonly rdv = input.required<PatientRdvRecord>();
  protected readonly labels = texts('labels');
  /**
   * Taken off the service as a bare function: called from the template, its `this` is not the
   * service.
   */
  protected readonly local = inject(LanguageService).local;
  protected readonly picture = computed(() => doctorPicture(this.rdv().image));
  /**
   * Depends on `key` being there at all: a `key` of null still counts as a teleconsultation.
   */
  protected readonly video = computed(() => isTeleconsultation(this.rdv()));
  protected readonly videocam = videocam;
}
