import type { Browser, Page } from '@playwright/test';
import type { Role } from '../../e2e/ways.ts';
import type { Sandbox } from '../../sandbox/server.ts';
import { type Figure, markWhenShown, phoneOf } from './app.ts';
import { Trace } from './trace.ts';

const menu = 'app-role-menu nav button';
const tabs = 'app-dashboard-tabs button';
const bar = 'app-telemed-bar app-bar-tab';
const header = 'app-dashboard-header button';

/** Each role's first screen, and the main ones that a tap opens from there: among which controls, the control's name, and the screen. */
type Road = [controls: string, name: string, screen: string];

const screens: Record<Role, { first: string; others: Road[] }> = {
  visitor: {
    first: 'app-user-dashbord',
    others: [
      [menu, 'Médecins', 'app-user-speciality'],
      [menu, 'Pharmacies', 'app-pharmacie'],
      [menu, 'Médicaments', 'app-user-medicament'],
      [menu, 'Questions médicales', 'app-user-question'],
      [menu, 'Magazine', 'app-user-magasin'],
      [menu, 'Authentification', 'app-new-login'],
    ],
  },
  patient: {
    first: 'app-user-dashbord',
    others: [
      [menu, 'Mon profil', 'app-user-profil'],
      [menu, 'Mon agenda', 'app-user-agenda'],
      [menu, 'Mes messages', 'app-user-messages'],
      [menu, 'Favoris', 'app-user-favoris'],
      ['app-user-dashbord .bar button', 'Notifications', 'app-user-notification'],
    ],
  },
  doctor: {
    first: 'app-agenda',
    others: [
      [tabs, 'Messages', 'app-inbox'],
      [tabs, 'Questions', 'app-questions'],
      [tabs, 'Statistiques', 'app-statistique'],
      [tabs, 'Paramètres', 'app-parametre'],
      [bar, 'Patients en attente', 'app-doctor-room'],
      [menu, 'Pharmacies', 'app-pharmacie'],
      [header, 'Notifications', 'app-notification'],
    ],
  },
  secretary: {
    first: 'app-agenda',
    others: [
      [bar, 'Patients en attente', 'app-doctor-room'],
      [header, 'Espace secrétaire', 'app-secretary-setting'],
      [header, 'Rechercher un patient', 'app-searchpage'],
    ],
  },
};

/** Taps the first control of this name, and marks the next frame: it shows that the tap was taken. */
function tap([controls, name]: Road): Promise<void> {
  // The framework's buttons keep their label inside.
  const nameOf = (one: HTMLElement) => one.ariaLabel ?? one.shadowRoot?.querySelector('[aria-label]')?.ariaLabel ?? one.textContent;
  const control = [...document.querySelectorAll<HTMLElement>(controls)].find((one) => nameOf(one).trim().startsWith(name));
  if (!control) throw new Error(`No «${name}» among ${controls}`);
  return new Promise((resolve) => {
    performance.mark('tapped');
    control.click();
    requestAnimationFrame(
      () =>
        void scheduler.postTask(
          () => {
            performance.mark('answered');
            resolve();
          },
          { priority: 'user-blocking' },
        ),
    );
  });
}

/** From an app's start to its first screen. */
export async function start(browser: Browser, sandbox: Sandbox, role: Role, selector: string): Promise<number> {
  const { context, page } = await phoneOf(browser, sandbox, role);
  await context.addInitScript(markWhenShown, { selector, mark: 'first' });
  await browser.startTracing(page, { categories: Trace.categories });
  await page.goto(sandbox.url, { waitUntil: 'commit' });
  await page.waitForTimeout(1500);
  const began = await page.waitForFunction(() => performance.getEntriesByName('first')[0]?.startTime);
  const trace = new Trace(await browser.stopTracing(), 'first');
  const first = trace.at('first');
  const time = trace.time(first - Number(await began.jsonValue()) * 1000, first) / 1000;
  await context.close();
  return time;
}

/** All nodes that the page holds, also those that are no longer shown. */
async function nodes(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  // What the framework still clears away after the last visit goes with a later collection.
  for (let run = 0; run < 4; run++) {
    await session.send('HeapProfiler.collectGarbage');
    await page.waitForTimeout(200);
  }
  const { nodes: count } = await session.send('Memory.getDOMCounters');
  await session.detach();
  return count;
}

async function open(page: Page, road: Road): Promise<void> {
  await page.evaluate(tap, road);
  await page.evaluate(markWhenShown, { selector: road[2], mark: 'opened' });
}

/** Opens a screen as a user does, and leaves it by the phone's back key. */
async function visit(page: Page, road: Road): Promise<void> {
  await open(page, road);
  await page.waitForTimeout(100);
  await page.keyboard.press('Escape');
  await page.waitForFunction((selector) => !document.querySelector(selector), road[2]);
}

/** The app with all that comes right after its first screen. */
async function openHome(page: Page, url: string): Promise<void> {
  await page.goto(url);
  await page.locator('app-loading-overlay').waitFor({ state: 'attached' });
  await page.waitForTimeout(1000);
}

/** Seconds from a tap, while the browser records, to its answer and to the screen that it opened. */
async function record(browser: Browser, page: Page, taps: () => Promise<void>): Promise<{ answered: number; opened: number }> {
  await browser.startTracing(page, { categories: Trace.categories });
  await taps();
  const trace = new Trace(await browser.stopTracing(), 'tapped');
  const tapped = trace.at('tapped');
  return { answered: trace.time(tapped, trace.at('answered')) / 1000, opened: trace.time(tapped, trace.at('opened')) / 1000 };
}

/** Other programs disturb: the best of some tries tells most about the app. */
async function best(tries: number, measure: () => Promise<number>): Promise<number> {
  const values: number[] = [];
  for (let run = 0; run < tries; run++) values.push(await measure());
  return Math.min(...values);
}

/** The start of a bare app. The others are measured right beside it, as machines change their pace. */
export const bareStart = (browser: Browser, bare: Sandbox) => best(7, () => start(browser, bare, 'visitor', 'app-root ion-content'));

/** Every main screen of a role: how soon it is there, how soon it answers, and what is left of it afterwards. */
export async function measureScreens(browser: Browser, sandbox: Sandbox, bare: Sandbox, role: Role): Promise<Figure[]> {
  let yardstick = Infinity;
  const first = await best(7, async () => {
    yardstick = Math.min(yardstick, await start(browser, bare, 'visitor', 'app-root ion-content'));
    return start(browser, sandbox, role, screens[role].first);
  });
  // A practice's bars, tabs and calendar are more to draw than a patient's home.
  const goal = screens[role].first === 'app-agenda' ? 1.65 : 1.5;
  const figures: Figure[] = [{ of: `${role}: start`, what: 'first screen', value: first / yardstick, goal, unit: '×' }];
  const { context, page } = await phoneOf(browser, sandbox, role);
  await openHome(page, sandbox.url);
  for (const road of screens[role].others) {
    const [, name, screen] = road;
    await visit(page, road);
    const times: Awaited<ReturnType<typeof record>>[] = [];
    for (let run = 0; run < 5; run++) times.push(await record(browser, page, () => visit(page, road)));
    const before = await nodes(page);
    for (let run = 0; run < 30; run++) await visit(page, road);
    const gained = (await nodes(page)) - before;
    const within = await best(3, async () => {
      await open(page, road);
      await page.waitForTimeout(500);
      // Some screens hold nothing to tap.
      const control: Road = [`${screen} :is(button, ion-button, ion-select)`, '', ''];
      const time = (await page.locator(control[0]).count()) ? (await record(browser, page, () => page.evaluate(tap, control))).answered : 0;
      await openHome(page, sandbox.url);
      return time;
    });
    const of = `${role}: ${name}`;
    figures.push(
      { of, what: 'tap to it', value: Math.min(...times.map(({ answered }) => answered)) / yardstick, goal: 0.2, unit: '×' },
      { of, what: 'open', value: Math.min(...times.map(({ opened }) => opened)) / yardstick, goal: 0.95, unit: '×' },
      { of, what: 'tap on it', value: within / yardstick, goal: 0.2, unit: '×' },
      { of, what: 'nodes after 30 visits', value: gained, goal: 50, unit: '' },
    );
  }
  await context.close();
  return figures;
}
