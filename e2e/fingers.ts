import type { Locator, Page } from '@playwright/test';

interface Point {
  x: number;
  y: number;
}

async function touch(
  page: Page,
): Promise<(type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', ...touchPoints: Point[]) => Promise<unknown>> {
  const session = await page.context().newCDPSession(page);
  return (type, ...touchPoints) => session.send('Input.dispatchTouchEvent', { type, touchPoints });
}

const wait = (time: number) => new Promise((passed) => setTimeout(passed, time));

/** The middle of a control that stands still and can be hit. */
async function middle(control: Locator): Promise<Point> {
  await control.click({ trial: true });
  const { x, y, width, height } = (await control.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** A finger taps on a control, and again at the same place after each pause, whatever lies there then. */
export async function tap(control: Locator, ...pauses: number[]): Promise<void> {
  const [send, place] = await Promise.all([touch(control.page()), middle(control)]);
  const taken: Promise<unknown>[] = [];
  let next = Date.now();
  for (const pause of [0, ...pauses]) {
    next += pause;
    await wait(Math.max(next - Date.now(), 0));
    // It doesn't wait for a page that lags behind.
    taken.push(send('touchStart', place), send('touchEnd'));
  }
  await Promise.all(taken);
}

/** How a finger moves: pushed on with some force, drawn slowly, or lifted again where it came from. */
export type Pace = 'quick' | 'slow' | 'broken off';

/** A finger is put on something, or somewhere, and drawn from there by so much. */
export async function drag(page: Page, on: Locator | Point, by: Point, pace: Pace = 'quick'): Promise<void> {
  const [send, from] = await Promise.all([touch(page), 'x' in on ? on : middle(on)]);
  const steps = pace === 'quick' ? 6 : 24;
  const way = Array.from({ length: steps }, (_, step) => (step + 1) / steps);
  await send('touchStart', from);
  // Broken off, it turns round half-way.
  for (const part of pace === 'broken off' ? way.map((at) => Math.min(at, 1 - at)) : way) {
    await send('touchMove', { x: from.x + by.x * part, y: from.y + by.y * part });
    await wait(16);
  }
  // A finger that stops before it is lifted pushes nothing on.
  if (pace !== 'quick') await wait(100);
  await send('touchEnd');
}
