import { type Browser, type BrowserContext, expect, type Page, test as base } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { startSandbox } from '../sandbox/server.ts';
import { moveClock, startTestClock } from '../sandbox/world/clock.ts';
import { barriers } from './accessibility.ts';

async function prepare(context: BrowserContext): Promise<void> {
  await context.addInitScript(moveClock, startTestClock());
  // Screens come and go at once, unless a test wants to see them move: most of its time went into watching them slide.
  await context.addInitScript(() => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) sessionStorage.setItem('ionic-persist-config', '{"animated":false}');
  });
  await context.addInitScript(clickUnhurried);
}

/** A test clicks sooner than a person has looked: each click comes a second after the last one. Double clicks and fingers keep their own time. */
function clickUnhurried(): void {
  let later = 0;
  const time = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp')!;
  Object.defineProperty(Event.prototype, 'timeStamp', {
    get(this: Event) {
      return Number(time.get!.call(this)) + later;
    },
  });
  addEventListener(
    'mousedown',
    (event) => {
      const { firesTouchEvents } = (event as MouseEvent & { sourceCapabilities: { firesTouchEvents: boolean } }).sourceCapabilities;
      if (event.detail === 1 && !firesTouchEvents) later += 1000;
    },
    true,
  );
}

/** For `test.use`: what moves on a phone moves. */
export const motion = { contextOptions: { reducedMotion: 'no-preference' } } as const;

function watch(page: Page, errors: string[]): void {
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text());
  });
}

/** A phone of its own beside the test's first one. */
function phone() {
  return async ({ browser, errors }: { browser: Browser; errors: string[] }, use: (page: Page) => Promise<void>) => {
    const context = await browser.newContext();
    await prepare(context);
    const page = await context.newPage();
    watch(page, errors);
    await use(page);
    await context.close();
  };
}

/**
 * Every worker has a world of its own, fresh for each test and always on the same Tuesday at nine, which serves the built app too.
 * An uncaught or logged error fails the test, and so does a last screen that somebody can't use.
 */
export const test = base.extend<
  { errors: string[]; /** Other people's phones. */ other: Page; another: Page },
  { appFolder: string; anotherServer: boolean; sandbox: Sandbox }
>({
  appFolder: ['www', { scope: 'worker', option: true }],
  // Some files meet another server, always the same ones; `ANOTHER_SERVER=1` lets all of them.
  anotherServer: [!!process.env['ANOTHER_SERVER'], { scope: 'worker', option: true }],
  sandbox: [
    async ({ appFolder, anotherServer }, use) => {
      const sandbox = await startSandbox({ appFolder, anotherServer });
      await use(sandbox);
      await sandbox.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ sandbox }, use) => use(sandbox.url),
  context: async ({ context, sandbox }, use) => {
    await prepare(context);
    sandbox.world.reset();
    await use(context);
  },
  errors: [
    async ({ page }, use, info) => {
      const errors: string[] = [];
      watch(page, errors);
      await use(errors);
      expect(errors).toEqual([]);
      // What was just changing its colour is no barrier at a second look.
      if (info.status === 'passed' && (await barriers(page)).length) expect(await barriers(page)).toEqual([]);
    },
    { auto: true },
  ],
  other: phone(),
  another: phone(),
});
export { expect };
