/*
 * Shows the followed doctor's name and speciality with a button for his profile. The direction
 * input decides the language of the whole panel: 'rtl' switches name, speciality and button to
 * Arabic. Both ways out go through the injected PopUp: the header's back closes it without a
 * value, the button closes it with the doctor.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton, IonContent } from '@ionic/angular';
import type { FollowRecord } from '../../records/bus';
import { texts } from '../../services/language.service';
import { PopUp } from '../../services/pop-ups.service';
import { PageHeaderComponent } from '../page-header/page-header.component';

/** Presents the doctor who is followed from now on; closes with him when the person asks for his profile. */
@Component({
  selector: 'app-vantulink-slides',
  imports: [IonButton, IonContent, PageHeaderComponent],
  template: `
    <app-page-header [title]="alert()['text_add'] ?? ''" [ownBack]="true" (back)="popUp.close()" />
    <ion-content [dir]="direction()">
      <div class="column">
        <div class="card">
          <h2>{{ name() }}</h2>
          <p class="soft">{{ arabic() ? followedDoctor().speciality_ar : followedDoctor().speciality }}</p>
        </div>
        <ion-button (click)="popUp.close({ doctor: followedDoctor() })">{{ arabic() ? 'الملف الشخصي' : 'Voir le profil' }}</ion-button>
      </div>
    </ion-content>
  `,
})
export class VantulinkSlidesComponent {
  /**
   * The type argument exists for the compiler alone: it makes close() accept a doctor, while the
   * injected token is the plain PopUp.
   */
  protected readonly popUp = inject<PopUp<{ doctor: FollowRecord }>>(PopUp);
  readonly followedDoctor = input.required<FollowRecord>();
  readonly direction = input<'ltr' | 'rtl'>('ltr');
  /** The person who looks at it is a doctor himself. */
  readonly isDoctor = input(false);
  protected readonly alert = texts('vantulink-alert');
  protected readonly arabic = computed(() => this.direction() === 'rtl');
  protected readonly name = computed(() => {
    const { firstname, lastname, firstname_ar, lastname_ar } = this.followedDoctor();
    // The Arabic first name decides for both parts: without it the other pair is shown even in
    // 'rtl'. Empty parts are dropped, so a lone last name gets no leading space.
    return (this.arabic() && firstname_ar ? [firstname_ar, lastname_ar] : [firstname, lastname]).filter(Boolean).join(' ');
  });
}
