import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { start, tokenOf } from './steps.ts';

/** The month, week or day in view: its neighbours wait beside it. */
const calendar = (page: Page) => page.locator('app-calendar .slide:not([inert])');
const title = (page: Page) => page.locator('app-agenda-title .date');
const month = (page: Page, name: string) => page.locator('app-month-picker .slide:not([inert])').getByRole('button', { name });

async function openCalendar(page: Page, sandbox: Sandbox, AgendaSelectedMode: string): Promise<void> {
  await start(page, { lang: 'fr', pays: 'tn', AgendaSelectedMode, access_token: await tokenOf(sandbox, 'docteur@vantu.tn') });
  await expect(calendar(page)).toBeVisible();
}

/** A finger that moves across the calendar. */
async function swipe(page: Page, from: number, to: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) => session.send('Input.dispatchTouchEvent', { type, touchPoints: places.map((x) => ({ x, y: 500 })) });
  await touch('touchStart', from);
  for (let step = 1; step <= 10; step++) await touch('touchMove', from + ((to - from) * step) / 10);
  await touch('touchEnd');
}

test('the title follows arrows and fingers, and the month picker stays in the year on show', async ({ page, sandbox }) => {
  await openCalendar(page, sandbox, 'Mois');
  const now = await title(page).innerText();
  const year = Number(/\d{4}/.exec(now)?.[0]);
  await swipe(page, 330, 60);
  await expect(title(page)).not.toHaveText(now);
  await swipe(page, 60, 330);
  await expect(title(page)).toHaveText(now);

  await title(page).click();
  await month(page, 'Déc').click();
  await expect(title(page)).toHaveText(`Décembre ${year}`);
  await page.getByRole('button', { name: 'Suivant' }).click();
  await expect(title(page)).toHaveText(`Janvier ${year + 1}`);
  // Taps that come while the months still slide count too.
  await page.getByRole('button', { name: 'Suivant' }).evaluate((arrow: HTMLElement) => { for (const wait of [0, 70, 140, 210]) setTimeout(() => arrow.click(), wait); });
  await expect(title(page)).toHaveText(`Mai ${year + 1}`);
  await title(page).click();
  await month(page, 'Févr').click();
  await expect(title(page)).toHaveText(`Février ${year + 1}`);
});

test('a time of the week with more than two appointments lists all of them', async ({ page, sandbox }) => {
  const { world } = sandbox;
  const doctor = world.doctors.find((one) => one.login === world.logins.find(({ email }) => email === 'docteur@vantu.tn')?.id);
  const [first, ...others] = world.appointments.where((one) => one.doctor === doctor?.id && one.status === 'confirmed' && one.start.getTime() > Date.now()).slice(0, 4);
  for (const one of others) one.start = first!.start;
  await openCalendar(page, sandbox, 'Semaines');
  await calendar(page).getByRole('button', { name: /^\+ \d/ }).first().click();
  const pane = page.locator('app-multi-event');
  await expect(pane.locator('article')).toHaveCount(3);
  await pane.getByRole('button', { name: 'Gérer' }).first().click();
  await expect(page.locator('app-event-majr')).toBeVisible();
  await expect(pane).toHaveCount(0);
});
