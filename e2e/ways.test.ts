/*
 * Checks, role by role, that addresses, pushed messages, links and buttons lead to the screens
 * entered for them in the tables of `ways.ts`. `walk` follows ways that can be opened from
 * anywhere, `press` goes through the buttons of one place, and both ask `onTop` where they ended
 * up. `sender` turns table entries into pushes and links of the sandbox's phone. The last test
 * sends the same messages and links at a locked app, and expects their screens only after the
 * right code.
 */
import { readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { appointmentLink, followLink, joinLink, shortened } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, openMenu, start, startAs, tokenOf } from './steps.ts';
import {
  accounts,
  addresses,
  homes,
  links,
  logInPage,
  menus,
  messages,
  outside,
  type Role,
  settings,
  stays,
  unfolds,
  type Way,
} from './ways.ts';

/** What is on top: a page, a part of the dashboard, or what lies over them. */
const onTop = (page: Page) =>
  page.evaluate(() => {
    // The selector yields document order whatever the order of its parts, so the last visible
    // match counts as the top one. A dialog is told by its label, the others by their tag name.
    const screens = [
      ...document.querySelectorAll(
        'ion-router-outlet > .ion-page, app-doctor-dash .parts > .ion-page:not([inert]), app-pane > .ion-page, ion-modal > .ion-page, ion-popover > .ion-page, dialog[open]',
      ),
    ];
    const top = screens.filter((one) => one.checkVisibility()).at(-1);
    return {
      screen: top instanceof HTMLDialogElement ? top.ariaLabel : top?.localName,
      over: !!top?.closest('ion-modal, ion-popover, dialog'),
    };
  });

/**
 * A soft failure is recorded and the test goes on, so one run reports all the ways that lead wrong
 * instead of stopping at the first.
 */
const soon = expect.configure({ soft: true });
const arrives = (page: Page, screen: string, message: string) =>
  soon.poll(async () => (await onTop(page)).screen, { message, intervals: [50] }).toBe(screen);
const pressBack = (page: Page) => page.request.post('/sandbox/phone/back', { data: {} });

/** Goes one way after the other, and looks where each leads. What lies over the page closes by the phone's back key. */
async function walk(page: Page, role: Role, ways: Way[], go: (what: string) => Promise<unknown>): Promise<void> {
  // The screen that the previous way should have left in place, or undefined if that way led
  // somewhere. A way that stays passes `arrives` at once, because its screen is already there, so
  // a late change shows only when the next turn compares again.
  let refused: string | undefined;
  for (const [what, screen, elsewhere] of ways) {
    let at = (await onTop(page)).screen!;
    // Nothing came of the last one meanwhile.
    if (refused) soon(at, `before ${what}`).toBe(refused);
    // A role with an entry of its own in `elsewhere` is expected there, the others at the common
    // screen.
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
    // A full page can be left by the next way directly, but an overlay would still be on top and
    // be taken for the next result.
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
  // Not soft, unlike the checks below: buttons and table rows are paired by index, so one button
  // more or less would shift the pairs that follow.
  await expect(buttons).toHaveCount(names.length);
  for (const [index, name] of names.entries()) await expect(buttons.nth(index)).toHaveAccessibleName(new RegExp(name));
  for (const [index, [name, target]] of ways.entries()) {
    const button = buttons.nth(index);
    if (index) await show();
    await button.click();
    if (target === unfolds) {
      // Extra buttons would move the indexes of those after this one, so it is folded again before
      // the loop goes on.
      await soon(button, name).toHaveAttribute('aria-expanded', 'true');
      // The languages, which are not in the table.
      if ((await buttons.count()) > names.length) await button.click();
    } else if (target.startsWith('app-') || target === outside) await arrives(page, target, name);
    else await soon(page.getByText(target), name).toBeVisible();
    // Nothing to come back from if the screen is the same. The log-in page is not left either, so
    // without a `show` that finds the place again, a button leading there has to be the last of
    // its table.
    if ((await onTop(page)).screen === from || target === logInPage) continue;
    // A menu that is still closing would take the press.
    await expect(page.locator('ion-menu.show-menu')).toHaveCount(0);
    await pressBack(page);
    await arrives(page, from, `back from ${name}`);
  }
}

/** What is sent to somebody: the push of a message, or the address of a link. */
function sender(page: Page, { url, world }: Sandbox) {
  const question = String(world.answers.find(({ published }) => published)?.id);
  // The world must hold a confirmed appointment of both kinds that is still to come, since their
  // links are built right below.
  const [visit, video] = (['visit', 'video'] as const).map((kind) =>
    world.appointments.find((one) => one.kind === kind && one.status === 'confirmed' && one.start > new Date())!,
  );
  const named: Record<string, string> = {
    APPOINTMENT: appointmentLink(world, visit!),
    TELECONSULTATION: joinLink(world, video!.video!.key),
    FOLLOW: followLink(world, 1004, 'qr'),
  };
  return {
    message(message: string) {
      // Splits at the first space only: "TYPE a b" gives "TYPE" and "a b", and a message without a
      // space gets an empty detail.
      const [type, detail = ''] = message.replace('QUESTION', question).split(/ (.*)/);
      return page.request.post('/sandbox/phone/push', { data: { type, detail, tapped: true } });
    },
    link: (link: string) =>
      page.request.post('/sandbox/phone/link', {
        data: {
          url: named[link] ? shortened(world, named[link]) : URL.canParse(link) ? link : `${url}${link.replace('QUESTION', question)}`,
        },
      }),
  };
}

/**
 * Read from the source text of the routes, so that a route added there without an entry in
 * `addresses` fails the comparison below. The path is relative to the directory the tests are run
 * from.
 */
const table = [...readFileSync('src/app/shell/app.routes.ts', 'utf8').matchAll(/path: '(.*?)'/g)].map(([, path]) => path!);

for (const role of Object.keys(accounts) as Role[]) {
  const email = accounts[role];
  const begin = async (page: Page, sandbox: Sandbox) => {
    // The app asks for no rating meanwhile.
    await start(page, { lang: 'fr', pays: 'tn', visite: -1, ...(email && { access_token: await tokenOf(sandbox, email) }) });
    await arrives(page, homes[role], 'start');
  };

  test(`every address, message and link leads a ${role} to its screen`, async ({ page, sandbox }) => {
    test.slow();
    const send = sender(page, sandbox);
    // The leading slash and the query are cut off first: "/a?b=1" is compared as "a". Duplicates
    // count too, as both lists are compared whole.
    expect(addresses.map(([address]) => address.slice(1).replace(/\?.*/, '')).sort()).toEqual([...table].sort());
    await begin(page, sandbox);
    await walk(page, role, addresses, (address) => open(page, address));
    await walk(page, role, messages, send.message);
    await walk(page, role, links, send.link);
    // The last page stands still before it is looked at for barriers.
    await expect(page.locator('app-pharmacy-card').first()).toBeVisible();
  });

  test(`each button of a ${role}'s menu and settings leads to its screen`, async ({ page, sandbox }) => {
    test.slow();
    await begin(page, sandbox);
    if (role !== 'visitor') {
      const { at, way, buttons } = settings[role];
      // `way` is either an address or the name of a button on the home screen.
      if (way.startsWith('/')) await open(page, way);
      else await page.getByRole('button', { name: way }).click();
      await arrives(page, at, way);
      await press(page, page.locator(at), buttons);
    }
    if (role === 'secretary') return;
    // The settings may have ended on the log-in page, so the menu's turn begins with a fresh
    // log-in.
    if (email) await logIn(page, email, 'vantu123');
    await arrives(page, homes[role], 'log-in');
    // The menu is opened anew before each button.
    await press(page, page.locator('app-role-menu'), menus[role], () => openMenu(page));
  });
}

test('behind the lock nothing opens, is asked for or listens; with the code everything that was tapped leads where it belongs', async ({
  page,
  sandbox,
}) => {
  test.slow();
  const asked: string[] = [];
  // Listens before the app starts, so its very first requests are recorded too.
  page.on('request', (request) => asked.push(request.url()));
  await startAs(page, sandbox, accounts.doctor, { code: [1, 2, 3, 4], visite: -1 });
  const lock = page.locator('app-security-code');
  await expect(lock).toBeVisible();
  await page.evaluate(() => {
    // Collects names inside the page and never removes one, so a screen that appears only briefly
    // still counts.
    const seen: Record<string, true> = {};
    Object.assign(window, { seen });
    const look = () => {
      for (const { localName, ariaLabel } of document.querySelectorAll<HTMLElement>('app-pane > *, .ion-page, dialog[open]'))
        seen[localName === 'dialog' ? ariaLabel! : localName] = true;
      if (document.querySelector('[data-conference]')) seen['a call'] = true;
    };
    // The observer reports later changes only; what is already there needs this first look.
    look();
    new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
  });
  const seen = () => page.evaluate(() => Object.keys((window as unknown as { seen: object }).seen));
  // Of the dashboard's parts the last one stays, and a tour doesn't follow whoever is led on at once.
  const parts = ['app-inbox', 'app-questions', 'app-statistique', 'app-parametre', 'app-vantulink-slides', homes.doctor, stays];
  // What the doctor should get to see once unlocked. The call is added by hand, because its link
  // is sent separately below and comes from no table.
  const opened = [
    'a call',
    ...[...messages, ...links].map(([, screen, elsewhere]) => elsewhere?.doctor ?? screen).filter((screen) => !parts.includes(screen)),
  ];

  const send = sender(page, sandbox);
  for (const [message] of messages) await send.message(message);
  for (const [link] of links) await send.link(link);
  await send.link('http://meet.localhost/salle-1');
  const type = async (code: string) => {
    for (const digit of code) await lock.getByRole('button', { name: digit }).click();
  };
  await type('4321');
  await expect(lock.getByText('Code incorrect')).toBeVisible();
  // The agenda beneath comes meanwhile.
  const ofDashboard = /(doctorInfos|appointments|notification|fcmNotif|isversion)\/$/;
  // Requests to the API or the meeting server count, except those of the dashboard, whose
  // addresses must end in one of the names above.
  expect(asked.filter((url) => /\/(api|meet)\//.test(url) && !ofDashboard.test(url))).toEqual([]);
  expect((await seen()).filter((screen) => opened.includes(screen))).toEqual([]);

  await type('1234');
  // The screens may come in any order and replace one another, since `seen` keeps them all; the
  // wait ends when none is missing.
  await expect
    .poll(
      async () => {
        const there = await seen();
        return opened.filter((screen) => !there.includes(screen));
      },
      { timeout: 60_000 },
    )
    .toEqual([]);
});
