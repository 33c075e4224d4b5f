import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  TemplateRef,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import Swiper from 'swiper';
import { EffectCards, EffectCoverflow, EffectCreative, Navigation, Pagination, Parallax, Scrollbar } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';

/** A pull beyond the last slide by fewer px is a finger that hesitates. */
const deliberate = 15;

type TouchMoment = { swiper: Swiper; event: MouseEvent | TouchEvent | PointerEvent };

/** The carousel. Its slides come from the host's template, each with the class `swiper-slide`. */
@Component({
  selector: 'app-swiper',
  imports: [NgTemplateOutlet],
  template: `
    <div #container class="swiper" [class]="swiperClass()" [dir]="direcrion()">
      <div class="swiper-wrapper"><ng-container [ngTemplateOutlet]="SwiperTemplate()" /></div>
      <div class="swiper-pagination"></div>
    </div>
  `,
  styleUrl: './swiper.component.css',
  encapsulation: ViewEncapsulation.None,
})
export class SwiperComponent {
  readonly swiperClass = input('');
  /** Milliseconds before the carousel is created, so that the host's slides are in place; with 0 they never show in another position. */
  readonly swiperTimeout = input(200);
  readonly direcrion = input<'ltr' | 'rtl'>('ltr');
  readonly options = input<SwiperOptions>({});
  readonly SwiperTemplate = input.required<TemplateRef<unknown>>();

  readonly afterInitSwiper = output<{ swiper: Swiper }>();
  /** The finger moves over the carousel. */
  readonly slideChangeTransitionStart = output<TouchMoment>();
  /** The finger is lifted. */
  readonly slideChangeTransitionEnd = output<TouchMoment>();
  /** Another slide is the active one. */
  readonly beforeSlideChangeStart = output<{ swiper: Swiper }>();
  readonly observerUpdated = output<{ swiper: Swiper }>();
  /** A pull beyond the last slide has sprung back. */
  readonly pulledPastEnd = output();

  /** The carousel itself, once it exists. */
  readonly swiperRef = signal<Swiper | null>(null);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  constructor() {
    let timer: ReturnType<typeof setTimeout> | undefined;
    afterNextRender(() => {
      if (this.swiperTimeout()) timer = setTimeout(() => this.loadSwiper(), this.swiperTimeout());
      else this.loadSwiper();
    });
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(timer);
      this.swiperRef()?.destroy();
    });
    effect(() => this.swiperRef()?.changeLanguageDirection(this.direcrion()));
  }

  private loadSwiper(): void {
    const swiper = new Swiper(this.container().nativeElement, {
      modules: [EffectCards, EffectCoverflow, EffectCreative, Navigation, Pagination, Parallax, Scrollbar],
      // A slow finger need not cross half the screen.
      longSwipesRatio: 0.2,
      // Else no tap on a slide's button can be told from a second one.
      touchStartPreventDefault: false,
      ...this.options(),
      init: false,
    });
    // Of a stack only the card on top can be used.
    if (this.options().effect === 'creative') {
      swiper.on('afterInit observerUpdate slideChange', () =>
        swiper.slides.forEach((slide, index) => (slide.inert = index !== swiper.activeIndex)),
      );
    }
    swiper.on('afterInit', () => this.afterInitSwiper.emit({ swiper }));
    swiper.on('touchMove', (_, event) => this.slideChangeTransitionStart.emit({ swiper, event }));
    swiper.on('slideChange', () => this.beforeSlideChangeStart.emit({ swiper }));
    swiper.on('observerUpdate', () => this.observerUpdated.emit({ swiper }));
    let [before, pastEnd] = [swiper.activeIndex, false];
    swiper.on('touchStart', () => (before = swiper.activeIndex));
    swiper.on('touchEnd', (_, event) => {
      // A long pull may have reached the last slide only now.
      pastEnd = swiper.activeIndex === before && Math.abs(swiper.translate) - Math.abs(swiper.maxTranslate()) > deliberate;
      this.slideChangeTransitionEnd.emit({ swiper, event });
    });
    swiper.on('slideResetTransitionEnd', () => pastEnd && this.pulledPastEnd.emit());
    this.swiperRef.set(swiper);
    swiper.init();
  }
}
