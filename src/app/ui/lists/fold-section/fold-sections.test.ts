import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { IonContent } from '@ionic/angular/ion-content';
import { FoldSections } from './fold-sections';

it('brings the page’s end into view, unless somebody is already writing there, and at once where nothing should move', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // One object answers each `matchMedia` call, so changing `matches` further down holds from the
  // next fold on.
  const motion = { matches: false };
  vi.stubGlobal('matchMedia', () => motion);
  const scrollToPoint = vi.fn();
  const content = { getScrollElement: () => Promise.resolve(document.body), scrollToPoint } as unknown as IonContent;
  const sections = TestBed.runInInjectionContext(() => new FoldSections<'data'>(signal(content)));
  const field = document.body.appendChild(document.createElement('input'));
  // The count runs on: the first fold scrolls once, and the second, with the cursor in a field,
  // must leave it at 1.
  for (const [begins, scrolls] of [
    [() => undefined, 1],
    [() => field.focus(), 1],
  ] as const) {
    sections.fold('data', document.body);
    begins();
    await vi.advanceTimersByTimeAsync(1000);
    expect(scrollToPoint).toHaveBeenCalledTimes(scrolls);
  }
  field.remove();

  motion.matches = true;
  sections.fold('data', document.body);
  // Without motion the delay is 0 instead of 200, so one millisecond is enough.
  await vi.advanceTimersByTimeAsync(1);
  expect(scrollToPoint).toHaveBeenLastCalledWith(0, expect.any(Number), 0);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});
