/*
 * Drives the dashboard of doctors and secretaries: the lock, the bell, tabs, menus, panels and the
 * way back out of them. Notifications are posted to the sandbox as if they had been tapped on the
 * phone, and the Escape key stands in for the phone's back key. Several tests depend on the order
 * of what was opened, because each step back must uncover the page beneath. The last tests look at
 * focus, at page titles and at the memory that closed panels leave behind.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { slashDayTime } from '../sandbox/world/dates.ts';
import { expect, test } from './sandbox.ts';
import { openMenu, startAs, stored } from './steps.ts';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const bar = (page: Page, name: string) => page.locator('app-bar').getByRole('button', { name });
/**
 * The fields in more are spread last, so they add a detail or replace the defaults.
 */
const push = (page: Page, type: string, more: object = {}) =>
  page.request.post('/sandbox/phone/push', { data: { type, tapped: true, ...more } });

/** When the newest request that still waits wants to come, as the bell's list tells it. */
function request({ world }: Sandbox): string {
  const login = world.loginOf('docteur@vantu.tn')?.id;
  // Newest first, because the search below takes the first match.
  const told = world.notifications
    .where((one) => one.login === login && one.kind === 'rdv')
    .sort((one, other) => other.created.getTime() - one.created.getTime());
  // Follows each notification to its appointment and passes over those that have been answered
  // since, so a newer but settled request does not count. If none is left, the next line throws.
  const asked = told.map(({ about }) => world.appointments.get(about)).find((one) => one?.status === 'requested');
  // Only the first space is replaced, the one between day and time, so a text like "22/05 10:00"
  // becomes "22/05 à 10:00".
  return slashDayTime(asked!.start).replace(' ', ' à ');
}

test('a doctor opens his lock, accepts a request from the bell, and finds every part of his dashboard', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn', { code: [1, 2, 3, 4] });
  const lock = page.locator('app-security-code');
  await expect(lock).toBeVisible();
  // Sent while the lock is closed: the list of notifications may open only after the right code.
  await push(page, '/notifications');
  for (const digit of '4321') await lock.getByRole('button', { name: digit }).click();
  await expect(lock.getByText('Code incorrect')).toBeVisible();
  // The pages may already exist behind the lock, so only visible ones are counted.
  await expect(page.locator('app-notification, app-doctor-dash .bar').filter({ visible: true })).toHaveCount(0);
  for (const digit of '1234') await lock.getByRole('button', { name: digit }).click();

  const asked = page.locator('app-notification ion-item', { hasText: request(sandbox) }).first();
  await expect(asked).toBeVisible();
  await expect(lock).toHaveCount(0);
  const waiting = page.locator('app-dashboard-tabs i');
  // Read once before anything is confirmed, as the number to compare with: if it says 5, it has to
  // say 4 afterwards.
  const before = Number(await waiting.innerText());
  const gets: string[] = [];
  // Listens from before the tap, so that no request for the agenda is missed. Those with a start
  // and no end are collected, and confirming may cause exactly one.
  page.on('request', (request) => {
    const form = request.postData() ?? '';
    // Without a start or with an end it asks for the one appointment, as it is now.
    if (request.url().endsWith('/appointments/') && form.includes('name="start"') && !form.includes('name="end"')) gets.push(form);
  });
  await asked.click();
  await page.locator('app-event-majr').getByRole('button', { name: 'Confirmer Rdv' }).click();
  await expect(waiting).toHaveText(String(before - 1));
  expect(gets).toHaveLength(1);
  expect(page.url()).not.toContain('data');
  // The doctor has seen all notifications.
  await expect(page.getByRole('button', { name: 'Notifications', exact: true })).toBeVisible();

  for (const [name, pane] of [
    ['Messages', 'app-inbox'],
    ['Questions', 'app-questions'],
    ['Statistiques', 'app-statistique'],
    ['Paramètres', 'app-parametre'],
  ] as const) {
    await tab(page, name).click();
    await expect(page.locator(pane)).toBeVisible();
    // The agenda has to be hidden behind the chosen part, but it may stay in the page.
    await expect(page.locator('app-agenda')).toBeHidden();
  }
  // The phone's back key comes back from another page to the same part, and then to the agenda.
  await openMenu(page);
  await page.locator('app-role-menu').getByRole('button', { name: 'Pharmacies' }).click();
  await expect(page.locator('app-pharmacie')).toBeVisible();
  // A menu that is still closing takes the key.
  await expect(page.locator('ion-menu.show-menu')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.locator('app-pharmacie')).toHaveCount(0);
  await expect(page.locator('app-parametre')).toBeVisible();
  // The first Escape closed the pharmacies and uncovered the settings; this one leaves the
  // settings for the agenda.
  await page.keyboard.press('Escape');
  await expect(page.locator('app-agenda')).toBeVisible();
  await expect(page.locator('app-parametre')).toHaveCount(0);
});

test('a doctor begins an absence, looks at what was deleted, and leaves the next one a dashboard of his own', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  const plus = page.getByRole('button', { name: 'Ajouter', exact: true });
  await plus.click();
  // A tap beside the buttons closes the menu. The position counts from the upper left corner of
  // the veil, and the next tap on plus must open the menu again.
  await page.locator('app-action-button .veil').click({ position: { x: 40, y: 300 } });
  await plus.click();
  await page.locator('app-action-button').getByRole('button', { name: 'Absent' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Retour' }).click();
  await bar(page, 'Portefeuille').click();
  await expect(page.locator('app-agenda')).toBeHidden();

  const options = page.getByRole('button', { name: 'Options' });
  await options.click();
  const menu = page.locator('app-agenda-param');
  await menu.getByText('Synch automatique').click();
  // The setting is stored some time after the tap, so the storage is polled.
  await expect.poll(() => stored(page, 'googleAutoSynch')).toBe(true);
  await menu.getByRole('button', { name: 'Corbeille' }).click();
  await expect(page.locator('app-listrdv')).toBeVisible();
  // An open menu would take the back key.
  expect(await menu.count()).toBe(0);
  await expect(plus).toHaveCount(0);
  // A look at a list ends with the back key.
  await page.keyboard.press('Escape');
  await expect(plus).toBeVisible();

  await options.click();
  await menu.getByRole('button', { name: 'Déconnexion' }).click();
  await page.waitForURL('**/new-login');
});

test('a tap on the views counts from the first moment on, when their menu is still on its way', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  // Calls click inside the page instead of through Playwright, which would first wait until the
  // button is ready. The tap thus comes as early as possible, and it must not be lost while the
  // menu loads.
  await page.getByRole('button', { name: 'Affichage' }).evaluate((button: HTMLElement) => button.click());
  await expect(page.getByRole('navigation', { name: 'Affichage' })).toBeVisible();
});

test('two messages that are tapped while the app is locked both lead somewhere; the handle of the views stays beside the calendar', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'docteur@vantu.tn', { code: [1, 2, 3, 4] });
  const lock = page.locator('app-security-code');
  await expect(lock).toBeVisible();
  // The order matters: the agenda is asked for first and the inbox second. After the code the
  // inbox lies on top, and Escape then shows the agenda at the day of the first message, 22 May.
  await push(page, '/agenda', { detail: { id: '1', date: '22-05-2026 10:00' } });
  await push(page, '/inbox');
  for (const digit of '1234') await lock.getByRole('button', { name: digit }).click();
  await expect(page.locator('app-inbox')).toBeVisible();
  await expect(lock).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.locator('app-agenda-title')).toContainText('22 Mai');

  const handle = page.getByRole('button', { name: 'Affichage' });
  const { x, y } = (await handle.boundingBox())!;
  await page.mouse.move(x + 5, y + 30);
  await page.mouse.down();
  // Drags the handle far above its limit. With y at 200 the mouse is pressed at 230 and goes over
  // 215 to 5, which would lift the top to -25 if nothing held it.
  for (const to of [y + 15, 5]) await page.mouse.move(x + 5, to);
  await page.mouse.up();
  const [top, requests] = await Promise.all([handle, page.getByRole('button', { name: 'RDV en attente' })].map((one) => one.boundingBox()));
  // The handle has to stop at or below the lower edge of the button for waiting requests, so that
  // it does not cover it.
  expect(top!.y).toBeGreaterThanOrEqual(requests!.y + requests!.height);
});

test('a secretary has no tabs, and comes back to the agenda from everywhere', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'secretaire@vantu.tn');
  await expect(page.getByRole('button', { name: 'Espace secrétaire' })).toBeVisible();
  // A count of zero passes on a page that is still empty, so the button of the secretary's own
  // area is awaited first.
  await expect(page.getByRole('tab')).toHaveCount(0);
  await push(page, '/inbox');
  await expect(page.locator('app-inbox')).toBeVisible();
  // The name has a typographic apostrophe, and a straight one would not match.
  await page.getByRole('button', { name: 'Retour à l’agenda' }).click();
  await expect(page.locator('app-inbox')).toHaveCount(0);
  await page.getByRole('button', { name: 'Espace secrétaire' }).click();
  await page.locator('app-secretary-setting').getByRole('button', { name: 'Déconnexion' }).click();
  await page.waitForURL('**/new-login');
});

test('by keyboard a doctor reads his day in the order of its hours, and comes back to where he was from menus and panels', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'docteur@vantu.tn', { AgendaSelectedMode: 'Jour' });
  // Lists the buttons in document order, which is the order in which Tab reaches them. Slides
  // marked inert are left out, since the keyboard cannot enter them.
  const names = () =>
    page
      .locator('app-calendar .slide:not([inert]) button')
      .evaluateAll((buttons) => buttons.map((one) => one.getAttribute('aria-label') ?? one.textContent));
  // Waits for at least three free slots, so that there is an order to check.
  await expect.poll(async () => (await names()).filter((name) => name.startsWith('Libre')).length).toBeGreaterThan(2);
  // Every button listed must have a time in its name; one without it throws here.
  const hours = (await names()).map((name) => /\d\d:\d\d/.exec(name)![0]);
  // Sorts a copy, because sort works in place and hours would otherwise be compared with itself.
  // Times with two digits sort correctly as text: "08:30" comes before "10:00".
  expect(hours).toEqual([...hours].sort());

  const views = page.getByRole('button', { name: 'Affichage' });
  await views.press('Enter');
  // Focus goes to the navigation itself, and one Tab then leads to the chosen view. Escape has to
  // give the focus back to the button that opened it.
  await expect(page.getByRole('navigation', { name: 'Affichage' })).toBeFocused();
  await expect(page.getByRole('radio', { name: 'Jour' })).toBeInViewport();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('radio', { name: 'Jour' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(views).toBeFocused();

  const plus = page.getByRole('button', { name: 'Ajouter', exact: true });
  await plus.press('Enter');
  await expect(page.locator('app-action-button').getByRole('button', { name: 'Consultation', exact: true })).toBeFocused();
  // Enter goes to whatever has the focus, so this works only because the first action received it
  // when the menu opened.
  await page.keyboard.press('Enter');
  await expect(page).toHaveTitle('Nouveau rendez-vous – Vantu');
  await page.keyboard.press('Escape');
  await expect(plus).toBeFocused();
  await expect(page).toHaveTitle('Tableau de bord – Vantu');
});

test('a panel in which somebody has typed leaves the memory when it closes', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  // Speaks the DevTools protocol, which only Chromium offers.
  const client = await page.context().newCDPSession(page);
  const nodes = async () => {
    // Collects garbage before counting, so only nodes that something still holds are counted.
    await client.send('HeapProfiler.collectGarbage');
    return (await client.send('Memory.getDOMCounters')).nodes;
  };
  const remind = async () => {
    await page.getByRole('button', { name: 'Ajouter', exact: true }).click();
    await page.locator('app-action-button').getByRole('button', { name: 'Rappel' }).click();
    const panel = page.locator('ion-modal');
    // Types a name and clears it again, so the field has been used but is empty when the panel
    // closes.
    for (const text of ['Ali', '']) await panel.getByLabel('Nom complet').fill(text);
    await panel.getByRole('button', { name: 'Retour' }).first().click();
    await expect(panel).toHaveCount(0);
  };
  // Two visits before the first count let everything that is loaded once and then kept settle in.
  for (let visit = 0; visit < 2; visit++) await remind();
  const before = await nodes();
  for (let visit = 0; visit < 5; visit++) await remind();
  // Five visits may leave fewer than 300 nodes together, which is under 60 for each. A panel that
  // stayed in memory would add its nodes at every visit. The poll allows for nodes that are
  // released late.
  await expect.poll(nodes).toBeLessThan(before + 300);
});
