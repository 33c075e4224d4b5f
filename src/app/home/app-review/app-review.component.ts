import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { AppStore } from '../../device/app-store';
import { DeviceStore } from '../../device/store';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';
import { SwiperComponent } from '../../ui/pictures/swiper/swiper.component';

/** Asks for a rating of the app: a good one goes on to the store's own review, a lower one asks for a remark. */
@Component({
  selector: 'app-app-review',
  imports: [CloseBarComponent, IonButton, IonContent, SwiperComponent],
  templateUrl: './app-review.component.html',
  styleUrl: './app-review.component.css',
})
export class AppReviewComponent {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  private readonly device = inject(DeviceStore);
  private readonly appStore = inject(AppStore);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly carousel = viewChild(SwiperComponent);

  protected readonly texts = texts('evaluate');
  protected readonly controls = texts('controls');
  protected readonly dir = inject(LanguageService).direction;
  protected readonly slides = {
    slidesPerView: 'auto',
    centeredSlides: true,
    spaceBetween: 30,
    allowTouchMove: false,
    observer: true,
  } as const;
  protected readonly faces = [1, 2, 3, 4, 5];

  /** The chosen face; 0 for none. */
  protected readonly value = signal(0);
  protected readonly remarque = signal('');
  protected readonly sent = signal(false);
  /** Whoever isn't content is asked for a remark. */
  private readonly remarking = computed(() => this.sent() && this.value() <= 3);
  protected readonly busy = underWay();
  /** The server's id of the rating; null when it could not be stored. */
  private id: Promise<string | null> = Promise.resolve(null);

  constructor() {
    this.popUp.cross = () => this.late();
    void this.device.get('rate').then((rate) => this.value.update((chosen) => chosen || (rate ?? 0)));
    // The carousel may be there later than the finger.
    effect(() => this.remarking() && this.carousel()?.swiperRef()?.slideTo(1, 500));
  }

  protected rate(face: number): void {
    this.value.set(face);
  }

  protected async evaluate(): Promise<void> {
    if (this.sent()) return;
    this.sent.set(true);
    void this.device.set('visite', -1);
    this.id = this.save('').catch(() => null);
    void this.device.set('rate', this.value());
    if (this.remarking()) return;
    await this.popUp.close();
    await this.appStore.review().catch(() => undefined);
  }

  protected async comment(): Promise<void> {
    // After a failure the remark stays for another try.
    await this.busy.run(async () => {
      const id = await this.id;
      // A rating that was not stored goes again, together with its remark.
      if (id) await this.requests.write('appreview/', { action: 'update', id, comment: this.remarque() });
      else this.id = Promise.resolve(await this.save(this.remarque()));
      void this.popUps.toast(this.texts().sent);
      await this.popUp.close();
    });
  }

  protected late(): void {
    if (!this.value()) void this.device.set('visite', 1);
    void this.popUp.close();
  }

  private async save(comment: string): Promise<string> {
    const { id } = await this.requests.write<{ id: string | number }>('appreview/', {
      action: 'add',
      star: this.value(),
      comment,
      i_login: this.auth.isAuthenticated() ? this.auth.medecin()?.data.id_login : undefined,
    });
    return String(id);
  }
}
