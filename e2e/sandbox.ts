import { test as base, expect } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';
import type { Sandbox } from '../sandbox/server.ts';

/** Every worker has a world of its own, fresh for each test, which serves the built app too; an uncaught or logged error fails the test. */
export const test = base.extend<{ errors: string[] }, { sandbox: Sandbox }>({
  sandbox: [async ({ browserName: _ }, use) => {
    const sandbox = await startSandbox({ appFolder: 'www' });
    await use(sandbox);
    await sandbox.close();
  }, { scope: 'worker' }],
  baseURL: ({ sandbox }, use) => use(sandbox.url),
  errors: [async ({ page, sandbox }, use) => {
    sandbox.world.reset();
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(String(error)));
    page.on('console', (message) => { if (message.type() === 'error') errors.push(message.text()); });
    await use(errors);
    expect(errors).toEqual([]);
  }, { auto: true }],
});
export { expect };
