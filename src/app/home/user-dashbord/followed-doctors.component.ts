import { afterRenderEffect, Component, computed, inject, model, untracked, viewChild } from '@angular/core';
import type { Swiper, SwiperOptions } from 'swiper/types';
import { LanguageService, texts } from '../../core/language.service';
import { OpenPopUp, PopUps } from '../../core/pop-ups.service';
import { FavorisSlideComponent } from '../../follow/favoris-slide/favoris-slide.component';
import { FollowedDoctors } from '../../follow/followed-doctors.service';
import type { FollowMenuHost } from '../../follow/menu-vantulink/menu-vantulink.component';
import type { FollowRecord } from '../../records/follow';
import { addOutline, ellipsisHorizontal, refreshOutline } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { SwiperComponent } from '../../ui/pictures/swiper/swiper.component';
import { HomeShortcuts } from '../home-shortcuts.service';
import { FollowsFeed } from './follows-feed';

/** The patient's own doctors, as a stack of cards to leaf through. */
@Component({
  selector: 'app-followed-doctors',
  imports: [FavorisSlideComponent, IonIcon, SwiperComponent],
  templateUrl: './followed-doctors.component.html',
  styleUrl: './followed-doctors.component.css',
})
export class FollowedDoctorsComponent implements FollowMenuHost {
  private readonly popUps = inject(PopUps);
  private readonly shortcuts = inject(HomeShortcuts);
  protected readonly feed = inject(FollowsFeed);
  private readonly followedDoctors = inject(FollowedDoctors);
  // By its name in the template: naming the class would load the carousel with the page.
  private readonly carousel = viewChild<{ readonly swiperRef: () => Swiper | null }>('carousel');
  private openMenu: OpenPopUp<unknown> | null = null;

  /** The page may be pulled down to refresh it: not while a finger leafs through the cards. */
  readonly Refresh = model(true);

  protected readonly specialities = texts('speciality');
  protected readonly controls = texts('controls');
  protected readonly dir = inject(LanguageService).direction;
  protected readonly menu = texts('menu_vantulink');
  protected readonly more = ellipsisHorizontal;
  protected readonly plus = addOutline;
  protected readonly refresh = refreshOutline;
  /** The cards have their place, also when there turn out to be none: the tiles below stay where they are. */
  protected readonly shown = computed(() => !this.hideVantulink && (this.favoris.length > 0 || this.feed.expected()?.doctors !== false));
  /** The patient follows nobody, as far as the phone knows. */
  protected readonly nobody = computed(() => !this.favoris.length && (this.feed.loaded() || this.feed.expected()?.doctors === false));
  protected readonly options: SwiperOptions = {
    // Beyond the last card the page scrolls on.
    touchReleaseOnEdges: true,
    // The cards are buttons nearly all over: a mouse may drag them too.
    focusableElements: 'input',
    direction: 'vertical',
    speed: 800,
    followFinger: true,
    longSwipesRatio: 0.2,
    resistanceRatio: 0,
    grabCursor: true,
    parallax: true,
    observer: true,
    observeParents: true,
    effect: 'creative',
    creativeEffect: {
      perspective: true,
      shadowPerProgress: true,
      limitProgress: 3,
      prev: { shadow: true, translate: [0, '-100%', 120], opacity: 0.4 },
      next: { shadow: true, translate: [0, '15%', -200] },
    },
  };

  constructor() {
    // When another doctor leads the list, that card comes into view.
    const first = computed(() => this.favoris[0]?.id_doctor);
    afterRenderEffect(() => {
      if (first()) untracked(() => this.ResetSwiperInitSlide());
    });
  }

  get favoris(): readonly FollowRecord[] {
    return this.feed.favoris();
  }

  get hideVantulink(): boolean {
    return this.feed.hideVantulink() === true;
  }

  goTo(name: 'vantulinkQR'): Promise<void> {
    return this.shortcuts.goTo(name);
  }

  protected async presentVantulinkPopover(event: Event): Promise<void> {
    this.openMenu = await this.popUps.popover(
      () => import('../../follow/menu-vantulink/menu-vantulink.component').then((m) => m.MenuVantulinkComponent),
      { parent: this },
      { event, cssClass: 'menu-vantulink' },
    );
    this.ResetSwiperInitSlide();
  }

  async presentVantulinkListing(): Promise<void> {
    const list = await this.followedDoctors.presentVantulinkListing();
    this.ResetSwiperInitSlide();
    void this.openMenu?.close();
    this.openMenu = null;
    if ((await list.closed)?.change) await this.feed.getFollowsArt();
  }

  /** Back to the first doctor. */
  ResetSwiperInitSlide(): void {
    const swiper = this.carousel()?.swiperRef();
    swiper?.update();
    if (swiper?.activeIndex) swiper.slideTo(0, 500, false);
  }
}
