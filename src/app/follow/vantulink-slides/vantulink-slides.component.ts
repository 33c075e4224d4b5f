import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { SwiperOptions } from 'swiper/types';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import type { FollowRecord } from '../../records/follow';
import { SwiperComponent } from '../../ui/pictures/swiper/swiper.component';
import { FavorisSlideComponent } from '../favoris-slide/favoris-slide.component';

/** The slides that have a picture of their own, instead of the doctor's card. */
const pictures: Readonly<Record<number, string>> = { 5: 'vantulink-qs', 6: 'vantulink-mag', 7: 'vantulink-notif' };

/** Introduces the follow service around the card of one doctor, whose buttons light up in turn. */
@Component({
  selector: 'app-vantulink-slides',
  imports: [FavorisSlideComponent, SwiperComponent],
  templateUrl: './vantulink-slides.component.html',
  styleUrl: './vantulink-slides.component.css',
})
export class VantulinkSlidesComponent {
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  readonly popUp = inject<PopUp<{ doctor: FollowRecord }>>(PopUp);
  private readonly carousel = viewChild.required(SwiperComponent);

  readonly followedDoctor = input.required<FollowRecord>();

  protected readonly direction = inject(LanguageService).direction;
  /** A doctor who looks at the slides may go on to the profile. */
  protected readonly isDoctor = !!inject(Session).isAuthenticatedMedecin();
  private readonly entries = texts('vantulink-slides');
  protected readonly buttons = texts('vantulink-slides-buttons');
  protected readonly slides = computed(() => {
    // The fourth button of the card leads to the practice or into a video call.
    const other = this.followedDoctor().has_telemed === 1 ? 4 : 5;
    return this.entries()
      .filter((_, index) => index !== other)
      .map((text, index) => ({ ...text, picture: pictures[index] }));
  });
  protected readonly active = signal(0);
  protected readonly last = computed(() => this.active() === this.slides().length - 1);
  protected readonly cardShown = computed(() => this.active() < 5);
  protected readonly highlight = computed(() => (this.active() > 0 ? this.active() - 1 : null));
  /** A finger moves the slides. */
  protected readonly Transition = signal(false);
  protected readonly options: SwiperOptions = {
    parallax: true,
    observer: true,
    followFinger: true,
    pagination: { el: '.swiper-pagination' },
  };

  protected async next(): Promise<void> {
    if (!this.last()) this.carousel().swiperRef()?.slideNext(500);
    else if (this.isDoctor) await this.popUp.close({ doctor: this.followedDoctor() });
    else await this.leave();
  }

  /** Leads home, whatever lay beneath. The phone's back key only closes the slides, and so does a swipe past the end. */
  protected async leave(): Promise<void> {
    await this.navigation.navigateRoot('/user-dashbord');
    await this.popUps.closeAll();
  }
}
