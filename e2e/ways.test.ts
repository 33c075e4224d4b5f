import { readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { appointmentLink, followLink, joinLink } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, openMenu, start, tokenOf } from './steps.ts';
import { accounts, addresses, homes, links, logInPage, menus, messages, outside, settings, stays, unfolds, type Role, type Way } from './ways.ts';

/** What is on top: a page, a part of the dashboard, or what lies over them. */
const onTop = (page: Page) => page.evaluate(() => {
  const screens = [...document.querySelectorAll('ion-router-outlet > .ion-page, app-doctor-dash .parts > .ion-page:not([inert]), app-pane > .ion-page, ion-modal > .ion-page, ion-popover > .ion-page, dialog[open]')];
  const top = screens.filter((one) => one.checkVisibility()).at(-1);
  return { screen: top instanceof HTMLDialogElement ? top.ariaLabel : top?.localName, over: !!top?.closest('ion-modal, ion-popover, dialog') };
});

const soon = expect.configure({ soft: true });
const arrives = (page: Page, screen: string, message: string) => soon.poll(async () => (await onTop(page)).screen, { message, intervals: [50] }).toBe(screen);
const pressBack = (page: Page) => page.request.post('/sandbox/phone/back', { data: {} });

/** Goes one way after the other, and looks where each leads. What lies over the page closes by the phone's back key. */
async function walk(page: Page, role: Role, ways: Way[], go: (what: string) => Promise<unknown>): Promise<void> {
  let refused: string | undefined;
  for (const [what, screen, elsewhere] of ways) {
    let at = (await onTop(page)).screen!;
    // Nothing came of the last one meanwhile.
    if (refused) soon(at, `before ${what}`).toBe(refused);
    const target = elsewhere?.[role] ?? screen;
    // Whoever is there already wouldn't see whether it leads there.
    if (at === target) {
      at = 'app-vantuqr';
      await open(page, '/vantuqr');
      await arrives(page, at, `before ${what}`);
    }
    await go(what);
    refused = target === stays ? at : undefined;
    await arrives(page, refused ?? target, what);
    if (!(await onTop(page)).over) continue;
    await pressBack(page);
    await soon.poll(async () => (await onTop(page)).over, { message: `back from ${what}`, intervals: [50] }).toBe(false);
  }
}

/** Presses each button of a place, and comes back to it by the phone's back key. A new button must be entered in its table. */
async function press(page: Page, place: Locator, ways: Way[], show: () => Promise<unknown> = () => Promise.resolve()): Promise<void> {
  await show();
  const from = (await onTop(page)).screen!;
  const buttons = place.locator('ion-content button:not(form *)');
  const names = ways.map(([name]) => name);
  await expect(buttons).toHaveCount(names.length);
  for (const [index, name] of names.entries()) await expect(buttons.nth(index)).toHaveAccessibleName(new RegExp(name));
  for (const [index, [name, target]] of ways.entries()) {
    const button = buttons.nth(index);
    if (index) await show();
    await button.click();
    if (target === unfolds) {
      await soon(button, name).toHaveAttribute('aria-expanded', 'true');
      // The languages, which are not in the table.
      if ((await buttons.count()) > names.length) await button.click();
    } else if (target.startsWith('app-') || target === outside) await arrives(page, target, name);
    else await soon(page.getByText(target), name).toBeVisible();
    if ((await onTop(page)).screen === from || target === logInPage) continue;
    // A menu that is still closing would take the press.
    await expect(page.locator('ion-menu.show-menu')).toHaveCount(0);
    await pressBack(page);
    await arrives(page, from, `back from ${name}`);
  }
}

const table = [...readFileSync('src/app/shell/app.routes.ts', 'utf8').matchAll(/path: '(.+?)'/g)].map(([, path]) => path!);

for (const role of Object.keys(accounts) as Role[]) {
  const email = accounts[role];
  const begin = async (page: Page, sandbox: Sandbox) => {
    // The app asks for no rating meanwhile.
    await start(page, { lang: 'fr', pays: 'tn', visite: -1, ...(email && { access_token: await tokenOf(sandbox, email) }) });
    await arrives(page, homes[role], 'start');
  };

  test(`every address, message and link leads a ${role} to its screen`, async ({ page, sandbox }) => {
    test.slow();
    const { world } = sandbox;
    const question = String(world.answers.find(({ published }) => published)?.id);
    const [visit, video] = (['visit', 'video'] as const).map((kind) => world.appointments.find((one) => one.kind === kind && one.status === 'confirmed' && one.start > new Date())!);
    const named: Record<string, string> = { APPOINTMENT: appointmentLink(world, visit!), TELECONSULTATION: joinLink(world, video!.video!.key), FOLLOW: followLink(world, 1004, 'qr') };
    expect(addresses.map(([address]) => address.slice(1).replace(/\?.*/, '')).sort()).toEqual([...table].sort());
    await begin(page, sandbox);
    await walk(page, role, addresses, (address) => open(page, address));
    await walk(page, role, messages, (message) => {
      const [type, detail = ''] = message.replace('QUESTION', question).split(/ (.*)/);
      return page.request.post('/sandbox/phone/push', { data: { type, detail, tapped: true } });
    });
    await walk(page, role, links, (link) => page.request.post('/sandbox/phone/link', { data: { url: named[link] ?? `${sandbox.url}${link.replace('QUESTION', question)}` } }));
    // The last page stands still before it is looked at for barriers.
    await expect(page.locator('app-pharmacy-card').first()).toBeVisible();
  });

  test(`each button of a ${role}'s menu and settings leads to its screen`, async ({ page, sandbox }) => {
    test.slow();
    await begin(page, sandbox);
    if (role !== 'visitor') {
      const { at, way, buttons } = settings[role];
      if (way.startsWith('/')) await open(page, way);
      else await page.getByRole('button', { name: way }).click();
      await arrives(page, at, way);
      await press(page, page.locator(at), buttons);
    }
    if (role === 'secretary') return;
    if (email) await logIn(page, email, 'vantu123');
    await arrives(page, homes[role], 'log-in');
    await press(page, page.locator('app-role-menu'), menus[role], () => openMenu(page));
  });
}
