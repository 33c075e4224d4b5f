import { setTimeout } from 'node:timers/promises';
import type { Locator, Page } from '@playwright/test';

interface Point {
  x: number;
  y: number;
}

/** A finger with a clock of its own: the page hears when it moved, however far the machine lags behind. */
async function finger(page: Page) {
  const session = await page.context().newCDPSession(page);
  let time = performance.timeOrigin + performance.now();
  return {
    touch: (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
      session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: time / 1000 }),
    wait: (pause: number) => {
      time += pause;
      return setTimeout(pause);
    },
  };
}

/** The middle of a control that stands still and can be hit. */
async function middle(control: Locator): Promise<Point> {
  await control.click({ trial: true });
  const { x, y, width, height } = (await control.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** A finger sets out for a control. It taps there later, and again after each pause, whatever lies there then. */
export async function aim(control: Locator): Promise<(...pauses: number[]) => Promise<void>> {
  const place = await middle(control);
  const { touch, wait } = await finger(control.page());
  return async (...pauses) => {
    const taken: Promise<unknown>[] = [];
    for (const pause of [0, ...pauses]) {
      await wait(pause);
      // It doesn't wait for a page that lags behind.
      taken.push(touch('touchStart', place), touch('touchEnd'));
    }
    await Promise.all(taken);
  };
}

/** A finger taps on a control, and again at the same place after each pause, whatever lies there then. */
export const tap = async (control: Locator, ...pauses: number[]): Promise<void> => (await aim(control))(...pauses);

/** How a finger moves: pushed on with some force, drawn slowly, or lifted again where it came from. */
export type Pace = 'quick' | 'slow' | 'broken off';

/** A finger is put on something, or somewhere, and drawn from there by so much. */
export async function drag(page: Page, on: Locator | Point, by: Point, pace: Pace = 'quick'): Promise<void> {
  const from = 'x' in on ? on : await middle(on);
  const { touch, wait } = await finger(page);
  const steps = pace === 'quick' ? 6 : 24;
  const way = Array.from({ length: steps }, (_, step) => (step + 1) / steps);
  await touch('touchStart', from);
  // Broken off, it turns round half-way.
  for (const part of pace === 'broken off' ? way.map((at) => Math.min(at, 1 - at)) : way) {
    await touch('touchMove', { x: from.x + by.x * part, y: from.y + by.y * part });
    await wait(16);
  }
  // A finger that stops before it is lifted pushes nothing on.
  if (pace !== 'quick') await wait(100);
  await touch('touchEnd');
}
