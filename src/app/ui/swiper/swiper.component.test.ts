/*
 * Checks when the carousel comes to life and what it reports at the end of a swipe. A host
 * component supplies two slides and records the end flag of each event, while fake timers let the
 * tests step over the creation delay.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SwiperComponent } from './swiper.component';

@Component({
  selector: 'app-host',
  imports: [SwiperComponent],
  template: `
    <ng-template #slides><div class="swiper-slide">1</div><div class="swiper-slide">2</div></ng-template>
    <app-swiper [SwiperTemplate]="slides" (slideNextTransitionEnd)="ends.push($event.swiperReachEnd)" />
  `,
})
class HostComponent {
  readonly carousel = viewChild.required(SwiperComponent);
  readonly ends: boolean[] = [];
}

async function open() {
  // Only these two timers are faked; promises and the rest keep running for real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const fixture = TestBed.createComponent(HostComponent);
  fixture.detectChanges();
  // Gives work queued in microtasks its turn before a test moves the clock.
  await Promise.resolve();
  return fixture;
}

afterEach(() => vi.useRealTimers());

it('is there after its delay, and tells once that the end had been reached when a swipe springs back', async () => {
  const { componentInstance: host } = await open();
  expect(host.carousel().swiperRef()).toBeNull();
  vi.advanceTimersByTime(200);
  const swiper = host.carousel().swiperRef()!;
  swiper.emit('reachEnd');
  swiper.emit('slideResetTransitionEnd');
  swiper.emit('slideResetTransitionEnd');
  // One reachEnd is followed by two resets: the first reports true and uses the flag up, so the
  // second reports false.
  expect(host.ends).toEqual([true, false]);
});

it('is not created for a screen that has gone', async () => {
  const fixture = await open();
  const carousel = fixture.componentInstance.carousel();
  fixture.destroy();
  vi.advanceTimersByTime(1000);
  expect(carousel.swiperRef()).toBeNull();
});
