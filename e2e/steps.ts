import { expect, type Locator, type Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { teleconsultRecord } from '../sandbox/world/views/teleconsult.ts';
import { drag } from './fingers.ts';

/** Starts the app on a phone that already knows these things. A practice without calls has been asked about them. */
export async function start(page: Page, known: Record<string, unknown> = { lang: 'fr', pays: 'tn' }): Promise<void> {
  await page.addInitScript((values) => {
    if (localStorage.length) return;
    for (const [key, value] of Object.entries({ receive_call: false, ...values }))
      localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
  }, known);
  await page.goto('/');
}

/** The token of a log-in, as the phone would have stored it. */
export async function tokenOf(sandbox: Sandbox, email: string): Promise<string> {
  const body = new FormData();
  for (const [name, value] of Object.entries({ email, password: 'vantu123', api_key: 'sandbox' })) body.append(name, value);
  const reply = (await (await fetch(`${sandbox.url}/api/login/`, { method: 'POST', body })).json()) as { response: { jwt: string } };
  return reply.response.jwt;
}

/** Starts it for somebody who has signed in before. */
export async function startAs(page: Page, sandbox: Sandbox, email: string, more: Record<string, unknown> = {}): Promise<void> {
  await start(page, { lang: 'fr', pays: 'tn', access_token: await tokenOf(sandbox, email), ...more });
}

/** Opens an address as a link inside the app would. */
export async function open(page: Page, path: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** Presses the browser's own back or forward button. Where the app keeps its page, nothing loads that could be waited for. */
export const pressBrowser = (page: Page, way: 'goBack' | 'goForward' = 'goBack') => page[way]({ timeout: 700 }).catch(() => undefined);

/** Keeps the next matching reply back until the test lets it go: what waits for it is still under way, however slow the machine. */
export async function hold(
  page: Page,
  reply: { endpoint: string; action?: string; status?: number; lost?: boolean },
): Promise<() => Promise<unknown>> {
  await page.request.post('/sandbox/faults', { data: { ...reply, held: true } });
  return () => page.request.delete('/sandbox/faults');
}

/** Amira waits for her doctor, and it is time. */
export async function waitAsAmira(page: Page, sandbox: Sandbox): Promise<void> {
  const { world } = sandbox;
  const rdv = world.appointmentByKey('amira2paid')!;
  rdv.start = new Date();
  const record = teleconsultRecord(world, rdv);
  await startAs(page, sandbox, 'patient@vantu.tn', {
    [`User_telemed@${record.id_login_patient}`]: { telekey: record.key, name: record.patient.name, data: JSON.stringify(record) },
  });
  await page.locator('app-user-dashbord').waitFor();
  await open(page, '/user-salle-attente');
  await page.locator('app-user-salle-attente').waitFor();
}

/** Amira names herself, and goes through what is asked of her before the devices are checked. */
export async function joinAsAmira(page: Page): Promise<Locator> {
  const wizard = page.locator('app-user-telemedcine');
  await wizard.getByRole('textbox', { name: 'Tapez votre nom et prénom' }).fill('Amira Trabelsi');
  await wizard.getByRole('button', { name: 'Valider' }).click();
  const goOn = wizard.getByRole('button', { name: "D'accord" });
  for (let tap = 0; tap < 7; tap++) await goOn.click();
  await wizard.getByRole('button', { name: 'Pas maintenant' }).click();
  return wizard;
}

/** What the phone keeps under a key, for whomever it is. */
export const stored = (page: Page, key: string) =>
  page.evaluate((name) => {
    const place = Object.keys(localStorage).find((one) => one.split('@')[0] === `CapacitorStorage.${name}`);
    return JSON.parse((place && localStorage.getItem(place)) ?? 'null') as unknown;
  }, key);

/** Draws the role menu in from the screen's edge. */
export async function openMenu(page: Page): Promise<string[]> {
  const menu = page.locator('app-role-menu ion-menu');
  await expect(menu.locator('nav')).toBeAttached();
  const rightToLeft = await page.evaluate(() => document.documentElement.dir === 'rtl');
  // A menu that is still closing doesn't open.
  await expect(async () => {
    await drag(page, { x: rightToLeft ? 386 : 4, y: 400 }, { x: rightToLeft ? -320 : 320, y: 0 });
    await expect(menu.locator('nav')).toBeInViewport({ ratio: 0.5, timeout: 1000 });
  }).toPass();
  return menu.locator('nav button').allInnerTexts();
}

/** Fills in the log-in screen, which must be on show. */
export async function logIn(page: Page, name: string, password: string): Promise<void> {
  const form = page.getByRole('tabpanel');
  await form.locator('input[autocomplete=username]').fill(name);
  await form.locator('input[autocomplete=current-password]').fill(password);
  await page.keyboard.press('Enter');
}

/** Signs in over the open page, once the session has ended. */
export async function signInAgain(page: Page, name: string): Promise<void> {
  const panel = page.locator('app-sign-in-again');
  await panel.locator('input[autocomplete=username]').fill(name);
  await panel.locator('input[autocomplete=current-password]').fill('vantu123');
  await page.keyboard.press('Enter');
  await expect(panel).toHaveCount(0);
}
