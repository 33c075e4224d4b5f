/*
 * Drives two scroll-bound bars with made-up scroll events: a header that vanishes whole and a
 * footer that moves by pixels. Both listen to the same `main` element, which stands in for the
 * scrolling content.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomController } from '@ionic/angular';
import { HideHeaderDirective, ScrollHide } from '../unopened/hide-header.directive';
import { ScrollVanishDirective } from './scroll-vanish.directive';

@Component({
  selector: 'app-host',
  imports: [HideHeaderDirective, ScrollVanishDirective],
  template: `<header [myScrollVanish]="area"></header><footer appHideHeader [scrollHide]="move" [scrollContent]="area"></footer
    ><main #area></main>`,
})
class HostComponent {
  readonly move: ScrollHide = { cssProperty: 'marginTop', maxValue: 50 };
}

async function open() {
  // The fake controller runs each write at once, so styles can be read straight after an event.
  const fixture = TestBed.configureTestingModule({
    providers: [{ provide: DomController, useValue: { write: (task: () => void) => task() } }],
  }).createComponent(HostComponent);
  // The listeners are attached only once the inputs have been bound, so events sent earlier would
  // be lost.
  await fixture.whenStable();
  const find = (name: string) => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(name)!;
  const area = find('main');
  return {
    header: find('header'),
    footer: find('footer'),
    emit(event: string, scrollTop: number, deltaY = 0) {
      area.scrollTop = scrollTop;
      area.dispatchEvent(new CustomEvent(event, { detail: { scrollTop, deltaY } }));
    },
  };
}

// Each pair is the scroll position and the distance of that one event. Three events of 15 px make
// 45 px together and still hide nothing, because each is measured against the 20 px alone.
it.each([
  ['stays for 20 px', [[100, 20]], true],
  ['goes after 21 px', [[100, 21]], false],
  [
    'stays for several short scrolls',
    [
      [15, 15],
      [30, 15],
      [45, 15],
    ],
    true,
  ],
  [
    'stays away for 20 px upwards',
    [
      [100, 30],
      [80, -20],
    ],
    false,
  ],
  [
    'comes back after 21 px upwards',
    [
      [100, 30],
      [79, -21],
    ],
    true,
  ],
  [
    'comes back at the top, however near',
    [
      [25, 25],
      [0, -5],
    ],
    true,
  ],
])('a vanishing bar %s', async (_, scrolls, visible) => {
  const { header, emit } = await open();
  for (const [top = 0, moved = 0] of scrolls) emit('ionScroll', top, moved);
  expect(header.style.display !== 'none').toBe(visible);
});

it('a moving bar follows the content within its bounds', async () => {
  const { footer, emit } = await open();
  const at = (top: number) => {
    emit('ionScroll', top);
    return footer.style.marginTop;
  };
  emit('ionScrollStart', 0);
  await Promise.resolve();
  // The offset follows the change between positions and is held within 0 and 50: 200 stops at 50,
  // 20 px back up gives 30, and 10 px down gives 40. A position above the top, -40, still gives 0.
  expect([at(30), at(200), at(180), at(190), at(0), at(-40)]).toEqual(['-30px', '-50px', '-30px', '-40px', '0px', '0px']);
});
