/*
 * Checks how the app starts and recovers when something is late, lost or changed elsewhere:
 * settings, script chunks, a session ended in another window, a slow reply. Routes, holds and the
 * watch on button places are set up before the start or tap they are meant for, because they act
 * only on what comes after them. Tests that provoke failures empty the shared error list at their
 * end. The last ones hold a reply back, look at the page in between, then let it go and look
 * again.
 */
import type { Page } from '@playwright/test';
import { followLink } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { hold, logIn, start, startAs, tokenOf } from './steps.ts';

test('without its settings the app says so, and starts by itself once the connection is back', async ({ page, context, errors }) => {
  await page.route('**/phone/config/**', (route) => route.abort());
  await start(page);
  await expect(page.getByRole('button', { name: 'Réessayer' })).toBeVisible();
  // The block must be lifted before the connection returns, or the app's own new attempt would be
  // aborted as well.
  await page.unrouteAll();
  // Going offline and back makes the browser announce the connection. Nobody taps Réessayer, so
  // that event has to be what starts the app.
  await context.setOffline(true);
  await context.setOffline(false);
  await page.waitForURL('**/user-dashbord');
  await expect(page.locator('#start')).toBeHidden();
  expect(errors.splice(0)).not.toHaveLength(0);
});

test('parts that were lost with the connection come back with it, and take away nothing that somebody writes', async ({
  page,
  context,
  errors,
}) => {
  // Once true it stays true, and the route below reads it at each request: chunks asked for before
  // the articles pass, later ones are aborted.
  let lost = false;
  // The home asks for its articles before its later parts and the menus are loaded.
  page.on('request', (request) => (lost ||= request.url().endsWith('/api/magazine/')));
  await page.route('**/chunk-*.js', (route) => (lost ? route.abort() : route.continue()));
  await start(page);
  // Two parts of the home, the menus, and what floats over every screen.
  await expect.poll(() => errors.filter((error) => error.includes('NG0750')).length).toBe(4);
  // The chunks can be fetched again, but that alone brings nothing back: the menu is still absent.
  await page.unrouteAll();
  await expect(page.locator('app-role-menu')).not.toBeAttached();
  // Stands for somebody who is writing: a focused field that exists only in this document.
  await page.evaluate(() => document.body.appendChild(document.createElement('textarea')).focus());
  // Not awaited yet, since it settles only after the event that follows. The timeout puts its end
  // behind the app's own listeners for the same event.
  const told = page.evaluate(() => new Promise((heard) => addEventListener('online', () => setTimeout(heard))));
  await context.setOffline(true);
  await context.setOffline(false);
  await told;
  // A reload during the first round would have taken the textarea away, and this step would fail.
  // With the focus gone, the second round may bring the parts back.
  await page.locator('textarea').blur();
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(page.locator('app-role-menu nav')).toBeAttached();
  errors.splice(0);
});

test('a screen that can’t be fetched says so, and opens at the next try', async ({ page, errors }) => {
  await start(page);
  // The menu's chunks must have arrived before chunks start to fail, so that the failure falls on
  // the tapped screen.
  await page.locator('app-role-menu nav').waitFor({ state: 'attached' });
  await page.route('**/chunk-*.js', (route) => route.fulfill({ status: 404 }));
  const tile = page.getByRole('button', { name: 'Pharmacies' }).first();
  await tile.click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await page.unrouteAll();
  // The same tile on the same page, without a restart: the failed fetch must not be remembered as
  // final.
  await tile.click();
  await page.waitForURL('**/pharmacie');
  expect(errors.splice(0)).not.toHaveLength(0);
});

test('a web view that can’t read the app is to be updated', async ({ page, errors }) => {
  // A syntax error keeps the whole script from running, as newer syntax would in an old web view.
  await page.route('**/main-*.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'let newer = ;' }));
  await page.goto('/');
  await expect(page.getByText('Veuillez mettre à jour')).toBeVisible();
  expect(errors.splice(0)).toHaveLength(1);
});

test('whoever signs out in one window has signed out in the others', async ({ page, context, sandbox }) => {
  await start(page, { lang: 'fr', access_token: await tokenOf(sandbox, 'docteur@vantu.tn') });
  await page.waitForURL('**/doctor-dash');
  // Pages of one context share localStorage, so the second window finds the token without being
  // seeded.
  const other = await context.newPage();
  await other.goto('/');
  await other.waitForURL('**/doctor-dash');
  // The browser reports a storage change to the other windows, not to the one that made it. So the
  // token is removed here and the effect awaited in the first window.
  await other.evaluate(() => localStorage.removeItem('CapacitorStorage.access_token'));
  await page.waitForURL('**/user-dashbord');
});

/** From the next start on, gives each button that changes its place after somebody could have seen it. */
async function watchPlaces(page: Page): Promise<() => Promise<string[]>> {
  await page.addInitScript(() => {
    const moved: string[] = [];
    // Holds the top of each button as it was at the previous look, not at the first.
    const places = new Map<Element, number>();
    const look = () => {
      for (const button of document.querySelectorAll<HTMLElement>('button')) {
        const { top, left, height } = button.getBoundingClientRect();
        // A month that is still beside the window has no layout yet.
        const seen = height > 0 && top < innerHeight && left < innerWidth && button.checkVisibility({ visibilityProperty: true });
        // A button without a known place counts as unmoved. One that goes from 300 to 348 is noted
        // with 48 px; up to 3 px either way is let pass.
        const by = Math.round(top - (places.get(button) ?? top));
        if (seen && Math.abs(by) > 3) moved.push(`${button.ariaLabel ?? button.innerText}: ${by} px`);
        // A hidden button is forgotten, so coming back somewhere else is no move.
        if (seen) places.set(button, top);
        else places.delete(button);
      }
      // After the drawing: what comes and goes within one frame is seen by nobody.
      requestAnimationFrame(() => setTimeout(look));
    };
    look();
    Object.assign(window, { moved });
  });
  return () => page.evaluate(() => (window as unknown as { moved: string[] }).moved);
}

const nobody = { doctors: false, answers: false, article: false };
// In each case, slow names the reply that is held back, first what must show without it, and last
// the button that must show once it has come.
for (const { who, email, known, slow, first, last } of [
  {
    who: 'a new patient',
    email: 'patient2@vantu.tn',
    known: {},
    slow: 'patientFollows',
    first: 'app-speciality-tiles',
    last: 'Ajouter un médecin',
  },
  {
    who: 'a patient who follows nobody',
    email: 'patient2@vantu.tn',
    known: { 'home-blocks': nobody },
    slow: 'patientFollows',
    first: 'app-speciality-tiles',
    last: 'Ajouter un médecin',
  },
  {
    who: 'a doctor whom requests await',
    email: 'docteur@vantu.tn',
    known: { 'agenda-requests': true },
    slow: 'appointments',
    first: 'app-agenda-title',
    last: 'RDV en attente',
  },
]) {
  test(`when the app starts for ${who}, nothing moves that can be tapped`, async ({ page, sandbox }) => {
    const moved = await watchPlaces(page);
    const letGo = await hold(page, { endpoint: slow });
    // Listening starts before the app does, so the reply can't slip past; it is awaited only after
    // being let go.
    const answered = page.waitForResponse((response) => response.url().endsWith(`/${slow}/`));
    await startAs(page, sandbox, email, known);
    await expect(page.locator(first)).toBeVisible();
    await letGo();
    await answered;
    await expect(page.getByRole('button', { name: last })).toBeVisible();
    // Either element will do, but exactly one: a locator that matches two fails this check.
    await expect(page.locator('app-speciality-tiles, app-telemed-bar')).toBeVisible();
    expect(await moved()).toEqual([]);
  });
}

test('a patient who signs in over a visitor’s home finds it whole: its specialities don’t jump', async ({ page }) => {
  const moved = await watchPlaces(page);
  await start(page);
  await page.locator('app-speciality-tiles').waitFor();
  await page.getByRole('button', { name: 'Se connecter' }).click();
  await logIn(page, 'patient2@vantu.tn', 'vantu123');
  await expect(page.getByRole('button', { name: 'Ajouter un médecin' })).toBeVisible();
  await expect(page.locator('app-speciality-tiles')).toBeVisible();
  expect(await moved()).toEqual([]);
});

for (const { status, ends } of [
  { status: undefined, ends: 'opens' },
  { status: 500, ends: 'leads home' },
])
  test(`the language chosen on the first start holds against a slow link, which ${ends} after the choice`, async ({
    page,
    sandbox,
    errors,
  }) => {
    // The link waits on the phone before the app starts, so its doctor is looked up while the
    // language is still being chosen.
    await page.request.post('/sandbox/phone/link', { data: { url: followLink(sandbox.world, 1004, 'qr'), launch: true } });
    const letGo = await hold(page, { endpoint: 'doctorDetails/', status });
    await start(page, {});
    const chooser = page.locator('app-select-pays');
    await chooser.getByRole('button', { name: 'العربية' }).click();
    await chooser.getByRole('button', { name: 'اختر بلدك' }).click();
    await chooser.getByRole('button', { name: 'يثبت' }).click();
    await page.waitForURL('**/user-dashbord');
    await expect(chooser).toHaveCount(0);
    await letGo();
    if (!status) await expect(page.locator('app-vantulink-login')).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('lang', 'ar');
    // The seeding script runs again on a reload but leaves filled storage alone, so Arabic can
    // only come from what the app stored.
    await page.reload();
    await expect(page.locator('app-user-dashbord')).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('lang', 'ar');
    expect(errors.splice(0)).toHaveLength(status ? 1 : 0);
  });
