/*
 * Goes through the search for medications and the finder for pharmacies, and checks that both
 * recover from a failed request. `enter` fixes the country along with the language, since the
 * finder behaves differently abroad. For the pharmacies the tests compare what the page shows with
 * what it asked for: `pharmacyRequests` records the fields of the requests as they leave, and has
 * to be called before the page is opened to catch the first of them.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { open, pressBrowser, start, stored } from './steps.ts';

async function enter(page: Page, path: string, pays = 'tn'): Promise<void> {
  await start(page, { lang: 'fr', pays });
  await page.waitForURL('**/user-dashbord');
  await open(page, path);
}

const fault = (page: Page, data: object) => page.request.post('/sandbox/faults', { data });

/** Chooses in one of the dialogs over the filter bar. */
async function choose(page: Page, cell: string, option: string): Promise<void> {
  // The cell is found by the text that it shows, and that follows the choice: once 'Tunis' is
  // chosen under 'Ville', the cell has to be asked for as 'Tunis'.
  await page.locator('app-pharmacie .filters').getByRole('button', { name: cell, exact: true }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await page.getByRole('button', { name: 'Valider' }).click();
}

/** The fields of the searches for pharmacies, as they leave. */
function pharmacyRequests(page: Page): string[] {
  // The array is handed out at once and filled later by the listener, so callers poll
  // `sent.at(-1)` for the newest request.
  const sent: string[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('/api/pharmacy/')) return;
    // In a multipart body the quoted name is followed by an empty line and the value, which ends
    // at the next carriage return. A body with `gov` 3, `del` 7 and `page` 1 becomes "gov=3 del=7
    // page=1", in the order of the body. Fields that the pattern doesn't list are dropped, and a
    // request without a body adds an empty string.
    sent.push(
      [...(request.postData() ?? '').matchAll(/name="(latlng|gov|del|type|page|id|action)"\r\n\r\n([^\r]*)/g)]
        .map(([, name, value]) => `${name}=${value}`)
        .join(' '),
    );
  });
  return sent;
}

test.describe('medications', () => {
  const cards = (page: Page) => page.locator('app-user-medicament app-medicine-card');
  const sheet = (page: Page) => page.locator('app-user-fiche-medicament').last();

  test('a class narrows the list, and the sheet narrows it again', async ({ page }) => {
    await enter(page, '/user-medicament');
    await page.locator('app-filter-more-med ion-select').first().click();
    await page.getByRole('radio', { name: 'NEUROLOGIE - PSYCHATRIE' }).click();
    await page.locator('app-filter-more-med ion-select').last().click();
    await page.getByRole('radio', { name: 'Neuroleptiques', exact: true }).click();
    await page.getByRole('button', { name: 'Chercher', exact: true }).click();
    await expect(cards(page)).toHaveCount(2);
    await expect(cards(page).first()).toContainText('Serenal');

    await cards(page).first().getByRole('button').click();
    const lab = sheet(page).locator('dl div', { hasText: 'Laboratoire' }).getByRole('button');
    // The name is read before the click, which leads away from this sheet; the sheet opened from
    // the new list has to contain it.
    const name = await lab.innerText();
    await lab.click();
    // Waits until the laboratory's list has replaced that of the class. Without this the next
    // click could open the same medication again.
    await expect(cards(page).first()).not.toContainText('Serenal');
    await cards(page).first().getByRole('button').click();
    await expect(sheet(page)).toContainText(name);
    await pressBrowser(page);

    // The search hands on what was tapped in the sheet that it opened.
    await page.getByRole('button', { name: 'Chercher un médicament' }).click();
    await page.getByRole('searchbox').fill('amoxi');
    await page.locator('app-searching').getByRole('button', { name: 'amoxibel 1 g' }).first().click();
    await sheet(page).getByRole('button', { name: 'Pénicillines' }).first().click();
    await expect(page.locator('app-searching')).toHaveCount(0);
    await expect(cards(page)).toHaveCount(4);
  });

  test('a medication opened from its own sheet takes its place', async ({ page }) => {
    await enter(page, '/user-medicament');
    await page.getByRole('button', { name: 'Chercher', exact: true }).click();
    await cards(page).first().getByRole('button').click();
    await sheet(page).getByRole('button', { name: 'Favori' }).click();
    await sheet(page).locator('app-medicine-card').first().getByRole('button').click();
    // A count of one shows that the sheet was replaced and not covered by another. The favourite
    // marked before the change must still show on it, and be stored once.
    await expect(page.locator('app-user-fiche-medicament')).toHaveCount(1);
    await expect(sheet(page).getByRole('button', { name: 'Favori' })).toHaveAttribute('aria-pressed', 'true');
    await expect.poll(async () => ((await stored(page, 'medFavoris')) as unknown[]).length).toBe(1);
  });
});

test.describe('pharmacies', () => {
  const cards = (page: Page) => page.locator('app-pharmacie app-pharmacy-card');

  test.describe('around the phone', () => {
    // The position alone isn't enough: the browser gives it to the page only with the permission.
    test.use({ geolocation: { latitude: 36.8, longitude: 10.18 }, permissions: ['geolocation'] });

    test('those on duty come in the order of the roads, and further ones with scrolling', async ({ page }) => {
      const sent = pharmacyRequests(page);
      await enter(page, '/pharmacie');
      await expect(cards(page).first()).toContainText(/[\d.]+ KM\s*\d+ Min/);
      await choose(page, 'Type', 'Pharmacie de garde');
      await choose(page, 'Autour de moi', 'Autour de moi');
      // The pattern is anchored at both ends, so a `gov` or `del` in the request would fail it.
      // The page may be any single digit, because the list may already have asked for a further
      // one.
      await expect.poll(() => sent.at(-1)).toMatch(/^latlng=36.8,10.18 type=G page=\d$/);
      await expect(cards(page).filter({ hasNotText: 'Pharmacie de garde' })).toHaveCount(0);
      await cards(page).last().scrollIntoViewIfNeeded();
      await expect.poll(() => cards(page).count()).toBeGreaterThan(10);
      // `parseFloat` reads the number and drops the unit after it: "1.2 KM" gives 1.2. The index
      // that `map` passes along is ignored.
      const distances = (await cards(page).locator('.way:first-child').allTextContents()).slice(0, 10).map(parseFloat);
      // `toSorted` returns a copy. With `sort` the array would be ordered in place and compared
      // with itself, which proves nothing.
      expect(distances).toEqual(distances.toSorted((one, other) => one - other));
    });
  });

  test('without a position there are those of the country, a town, and the way to each', async ({ page, context }) => {
    const sent = pharmacyRequests(page);
    await enter(page, '/pharmacie');
    await expect(cards(page).first()).toBeVisible();
    await choose(page, 'Ville', 'Tunis');
    await page.getByRole('button', { name: 'La Marsa', exact: true }).click();
    await expect(cards(page)).toHaveCount(2);
    // A town is asked for by the numbers of its governorate and delegation, without `latlng`, and
    // the new choice starts at page 1.
    await expect.poll(() => sent.at(-1)).toMatch(/^gov=\d+ del=\d+ page=1$/);

    // Marks how many requests have left so far. The slice from here on must be empty after the
    // tap: the way is shown without asking for pharmacies again.
    const before = sent.length;
    // An empty answer takes the place of the map, so the test needs nothing from outside. The
    // route is set on the context because the map opens in a new page, which a route on `page`
    // wouldn't reach.
    await context.route('https://www.google.com/**', (route) => route.fulfill({ body: '' }));
    // The waiting begins before the click, as the new page could otherwise open before anybody
    // listens for it.
    const [map] = await Promise.all([
      context.waitForEvent('page'),
      cards(page)
        .first()
        .getByRole('button', { name: /^Itinéraire/ })
        .click(),
    ]);
    expect(new URL(map.url()).searchParams.get('destination')).toMatch(/^36\.\d+,10\.\d+$/);
    expect(sent.slice(before)).toEqual([]);
    await map.close();
    await cards(page)
      .getByRole('button', { name: /^Appeler/ })
      .first()
      .click();
    // Other than the way, a call is reported to the server, with the number of the pharmacy and
    // the action `view`.
    await expect.poll(() => sent.at(-1)).toMatch(/^id=\d+ action=view$/);

    // A second choice of the governorate leads back from the delegation.
    await page.getByRole('button', { name: 'Raccrocher' }).click();
    await choose(page, 'Tunis', 'Tunis');
    await expect.poll(() => cards(page).count()).toBeGreaterThan(2);
  });

  test('abroad the finder waits for a choice', async ({ page }) => {
    await enter(page, '/pharmacie', 'ma');
    await expect(page.locator('app-pharmacie')).toContainText('Sélectionnez votre choix');
    await expect(cards(page)).toHaveCount(0);
  });
});

test.describe('after a failure', () => {
  for (const [path, endpoint, found] of [
    ['/pharmacie', 'pharmacy', 'app-pharmacy-card'],
    ['/user-medicament', 'pharmaceuticals', 'ion-select'],
  ] as const) {
    test(`${path} asks again`, async ({ page, errors }) => {
      await start(page);
      await page.waitForURL('**/user-dashbord');
      // Spreading `false` adds nothing, so the fault for the pharmacies names no action, while
      // that for the medications strikes `sousclasse` alone.
      await fault(page, { endpoint, status: 500, ...(endpoint === 'pharmaceuticals' && { action: 'sousclasse' }) });
      await open(page, path);
      await page.getByRole('button', { name: 'Réessayer' }).click();
      await expect(page.locator(found).first()).toBeVisible();
      // Exactly one error, with 500, is expected: the repeated request went through and nothing
      // else broke.
      expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
    });
  }
});
