/*
 * Shows the doctor's name with a button that leads a visitor to the log-in page. The doctor, the
 * source and the appointment come in as inputs and leave again as query parameters, so they
 * outlast this pop-up. Nothing is followed here; the log-in page is only told whom it is about.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** Offers a visitor who opened a doctor's follow link to sign in; the doctor is followed after that. */
@Component({
  selector: 'app-vantulink-login',
  imports: [IonButton, IonContent, PageHeaderComponent],
  template: `
    <app-page-header [title]="texts().title" [ownBack]="true" (back)="popUp.close()" />
    <ion-content>
      <div class="column">
        <p class="soft">{{ texts().suivez }}</p>
        <h1>{{ name() }}</h1>
        <p>{{ texts().descp }}</p>
        <ion-button (click)="connect()">{{ texts().connect }}</ion-button>
      </div>
    </ion-content>
  `,
  styles: `.column { align-items: center; text-align: center }`,
})
export class VantulinkLoginComponent {
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  protected readonly popUp = inject(PopUp);
  protected readonly texts = texts('vantulink-login');
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** Where the link was found. */
  readonly src = input<string>();
  /** The link's appointment, which becomes the patient's. */
  readonly id = input<string>();
  /**
   * The doctor is read inside `computed` because a required input has no value yet while the
   * fields are being set; reading it directly here would throw.
   */
  protected readonly name = computed(() => this.language.local(this.doctor(), 'name'));

  protected async connect(): Promise<void> {
    // The pop-up is closed and waited for first, so that it doesn't lie over the log-in page when
    // that opens.
    await this.popUp.close();
    // `from` carries the same mark that VantuqrPage sends to this route, so the two must change
    // together.
    const queryParams = { from: 'deep-vantulink', route: 'user-dashbord', doctor: this.doctor().id, source: this.src(), appointment: this.id() };
    await this.navigation.navigateForward('/new-login', { queryParams });
  }
}
