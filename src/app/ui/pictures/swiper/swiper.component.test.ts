/*
 * Creates the carousel in a small host with two slides and moves its timer by hand. Touches are
 * played by emitting Swiper's own events, with the offsets set directly, so the outcome doesn't
 * depend on a real layout.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SwiperComponent } from './swiper.component';

@Component({
  selector: 'app-host',
  imports: [SwiperComponent],
  template: `
    <ng-template #slides><div class="swiper-slide">1</div><div class="swiper-slide">2</div></ng-template>
    <app-swiper [SwiperTemplate]="slides" (pulledPastEnd)="ends = ends + 1" />
  `,
})
class HostComponent {
  readonly carousel = viewChild.required(SwiperComponent);
  ends = 0;
}

async function open() {
  // Only the timeouts are faked; promises still settle by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const fixture = TestBed.createComponent(HostComponent);
  fixture.detectChanges();
  await Promise.resolve();
  return fixture;
}

afterEach(() => vi.useRealTimers());

it('is there after its delay, and tells of a pull beyond its end, but not of one that only hesitates', async () => {
  const { componentInstance: host } = await open();
  expect(host.carousel().swiperRef()).toBeNull();
  vi.advanceTimersByTime(200);
  const swiper = host.carousel().swiperRef()!;
  // Puts the end of the last slide at -390, against which each pull is measured.
  vi.spyOn(swiper, 'maxTranslate').mockReturnValue(-390);
  const pull = (to: number) => {
    swiper.emit('touchStart', new PointerEvent('pointerdown'));
    swiper.translate = to;
    swiper.emit('touchEnd', new PointerEvent('pointerup'));
    swiper.emit('slideResetTransitionEnd');
    return host.ends;
  };
  // The pulls end 350 px short of the end, 5 px beyond, 60 px beyond and exactly on it. Only 60
  // exceeds the limit of 15, and the last pull shows that an earlier one isn't counted again.
  expect([pull(-40), pull(-395), pull(-450), pull(-390)]).toEqual([0, 0, 1, 1]);
});

it('is not created for a screen that has gone', async () => {
  const fixture = await open();
  const carousel = fixture.componentInstance.carousel();
  fixture.destroy();
  vi.advanceTimersByTime(1000);
  expect(carousel.swiperRef()).toBeNull();
});
