// `npm run measure`: builds the app and measures it on a processor slowed four times, roughly a mid-range phone.
import { execFileSync } from 'node:child_process';
import { readFileSync, statSync } from 'node:fs';
import { chromium } from '@playwright/test';
import type { Page } from '@playwright/test';
import { startSandbox } from '../sandbox/server.ts';
import { browserPath } from './browser.ts';
import type { Figure } from './figure.ts';
import { measureAgenda } from './measure-agenda.ts';

execFileSync('ng', ['build'], { stdio: 'ignore' });

/** What the first screen loads at once: the files that the start page names, and what those import. */
function firstBundle(): number {
  const seen = new Set<string>();
  const follow = (file: string) => {
    if (seen.has(file)) return;
    seen.add(file);
    if (!file.endsWith('.js')) return;
    for (const [, next] of readFileSync(`www/${file}`, 'utf8').matchAll(/(?:from|import)\s*"\.\/([^"]+\.js)"/g)) follow(next as string);
  };
  for (const [, file] of readFileSync('www/index.html', 'utf8').matchAll(/(?:src|href)="([^":]+\.(?:js|css))"/g)) follow(file as string);
  return [...seen].reduce((sum, file) => sum + statSync(`www/${file}`).size, 0) / 1e6;
}

const sandbox = await startSandbox({ appFolder: 'www' });
const browser = await chromium.launch({ executablePath: browserPath() });

async function openHome(): Promise<Page> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'fr-FR', hasTouch: true });
  await context.addInitScript(() => {
    localStorage.setItem('CapacitorStorage.lang', '"fr"');
    localStorage.setItem('CapacitorStorage.pays', '"tn"');
  });
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  return page;
}

const home = 'app-user-dashbord ion-content';
const figures: Figure[] = [{ what: 'script and style of the first screen', value: firstBundle(), goal: 1.2, unit: 'MB' }];

const starts: number[] = [];
for (let run = 0; run < 5; run++) {
  const page = await openHome();
  const began = performance.now();
  await page.goto(sandbox.url, { waitUntil: 'commit' });
  await page.locator(home).waitFor();
  starts.push((performance.now() - began) / 1000);
  await page.context().close();
}
figures.push({ what: 'start to first screen (middle of 5)', value: starts.sort((a, b) => a - b)[2] ?? NaN, goal: 1.5, unit: 's' });

const page = await openHome();
await page.goto(sandbox.url);
await page.locator(home).waitFor();
const menu = page.locator('app-user-dashbord ion-header ion-button, app-user-dashbord ion-menu-button').first();
const taps: number[] = [];
for (let run = 0; run < 5; run++) {
  taps.push(await menu.evaluate((button: HTMLElement) => new Promise<number>((resolve) => {
    const began = performance.now();
    const changed = new MutationObserver(() => requestAnimationFrame(() => { changed.disconnect(); resolve((performance.now() - began) / 1000); }));
    changed.observe(document.body, { attributes: true, childList: true, subtree: true });
    button.click();
  })));
  // The menu closes once it is open.
  await page.waitForTimeout(600);
  await page.keyboard.press('Escape');
  await page.waitForTimeout(600);
}
figures.push({ what: 'tap to visible answer (slowest of 5)', value: Math.max(...taps), goal: 0.2, unit: 's' });

const nodes = () => page.evaluate(() => document.querySelectorAll('*').length);
async function visit(): Promise<void> {
  await page.evaluate(() => document.querySelector<HTMLElement>('[data-measure="visit"]')?.click());
  await page.locator('app-user-speciality ion-content').waitFor();
  await page.goBack();
  await page.locator('app-user-speciality').waitFor({ state: 'detached' });
}
if (await page.locator('[data-measure="visit"]').count()) {
  await visit();
  const before = await nodes();
  for (let run = 0; run < 30; run++) await visit();
  figures.push({ what: 'DOM nodes gained by 30 visits to a page', value: (await nodes()) - before, goal: 50, unit: '' });
}

figures.push(...await measureAgenda(browser, sandbox));

await browser.close();
await sandbox.close();
for (const { what, value, goal, unit } of figures) {
  console.log(`${value <= goal ? '✓' : '✗'} ${what}: ${value.toFixed(unit ? 2 : 0)} ${unit} (goal ${goal} ${unit})`);
}
process.exit(figures.every(({ value, goal }) => value <= goal) ? 0 : 1);
