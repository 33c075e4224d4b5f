/*
 * Follows a visitor from the specialities, or from the search by name, to a list of doctors, and
 * checks paging, filters, places, distances, retries and the Arabic texts. Most tests begin with
 * `openSpecialities` and then choose a speciality and a place. Two of them also record the
 * requests that leave the page, because a list can look right although it was asked for twice or
 * with the wrong fields.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { open, start } from './steps.ts';

test.use({ anotherServer: true });

/** A visitor who has chosen his language and country, on the grid of specialities. */
async function openSpecialities(page: Page, lang = 'fr'): Promise<void> {
  await start(page, { lang, pays: 'tn' });
  await page.waitForURL('**/user-dashbord');
  await open(page, '/user-speciality');
  // The home offers specialities too.
  await expect(page.locator('app-user-dashbord')).toBeHidden();
}

/** The fields of the requests for doctors, as they leave. */
function doctorRequests(page: Page): string[] {
  // The array is returned at once and filled later by the listener, so callers keep the reference
  // and must call this before the clicks they want to see.
  const sent: string[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('/api/doctors/')) return;
    // Picks the listed fields out of the multipart body, where a name is followed by an empty line
    // and its value. Other fields are ignored, and a request without a body gives an empty string.
    const fields = [...(request.postData() ?? '').matchAll(/name="(spe|gov|del|page|latlng|homevisit|keyword)"\r\n\r\n([^\r]*)/g)];
    // One request becomes one line in the order of its body, such as `page=0 spe=29 gov=1`. The
    // patterns in the tests rely on that order.
    sent.push(fields.map(([, name, value]) => `${name}=${value}`).join(' '));
  });
  return sent;
}

const list = (page: Page) => page.locator('app-user-doctor');
const cards = (page: Page) => list(page).locator('app-doctor-card');

test('a visitor finds a dentist in Tunis, pages on and filters', async ({ page }) => {
  const sent = doctorRequests(page);
  await openSpecialities(page);
  await page.getByRole('button', { name: 'Dentiste' }).click();
  await page.getByRole('button', { name: 'Tunis', exact: true }).click();
  await expect(cards(page)).toHaveCount(10);
  await expect(cards(page).first()).toContainText('Tunis,');

  // Reaching the end of the list is what asks for the next page, which brings the count from 10 to
  // 20.
  await cards(page).last().scrollIntoViewIfNeeded();
  await expect(cards(page)).toHaveCount(20);
  const names = await cards(page).locator('strong').allTextContents();
  // If the second page repeated the first, there would be at most 10 different names. The limit is
  // below 20 because two doctors may share a name.
  expect(new Set(names).size).toBeGreaterThan(15);

  await list(page).getByRole('button', { name: 'La Marsa', exact: true }).click();
  await expect(cards(page).first()).toContainText('Tunis, La Marsa');
  // An empty list would pass this too, which is why a card from La Marsa is awaited first.
  await expect(cards(page).filter({ hasNotText: 'La Marsa' })).toHaveCount(0);

  await list(page).getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('checkbox', { name: 'Visite à domicile' }).click();
  // The filter has to start again at page 0 and keep both the governorate and the delegation. The
  // pattern is anchored, so an extra recorded field would fail it. The poll waits for the request
  // to leave.
  await expect.poll(() => sent.at(-1)).toMatch(/^page=0 spe=29 gov=\d+ del=\d+ homevisit=1$/);

  // The last place is remembered: the next speciality goes straight to its doctors.
  await page.keyboard.press('Escape');
  await list(page).getByRole('button', { name: 'Spécialités' }).click();
  await page.getByRole('button', { name: 'Généraliste' }).click();
  await expect(cards(page).first()).toContainText('Généraliste');
});

test('a further page that failed is asked for again, and another place leads no further from the specialities', async ({
  page,
  errors,
}) => {
  await openSpecialities(page);
  await page.getByRole('button', { name: 'Dentiste' }).click();
  await page.getByRole('button', { name: 'Tunis', exact: true }).click();
  await expect(cards(page)).toHaveCount(10);
  // Set after the first ten have arrived, so that it hits the second page and not the first.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'doctors', status: 500 } });
  await cards(page).last().scrollIntoViewIfNeeded();
  await list(page).getByRole('button', { name: 'Réessayer' }).click();
  // Twenty cards mean that the retry added the missing page and kept the ten already shown.
  await expect(cards(page)).toHaveCount(20);
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);

  // A new query is shown from its first row.
  await cards(page).last().scrollIntoViewIfNeeded();
  await list(page).getByRole('button', { name: 'La Marsa', exact: true }).click();
  await expect(cards(page).filter({ hasNotText: 'La Marsa' })).toHaveCount(0);
  // The list was scrolled to its end before the place changed. `ratio: 1` wants the whole first
  // card in view, so a kept scroll position would fail.
  await expect(cards(page).first()).toBeInViewport({ ratio: 1 });

  await list(page).locator('.place').click();
  await page.locator('app-user-gouv').getByRole('button', { name: 'Ariana', exact: true }).click();
  await expect(cards(page).first()).toContainText('Ariana');
  // Two further places were chosen since the first list, yet a single step back has to reach the
  // specialities and not an earlier place.
  await page.request.post('/sandbox/phone/back');
  await expect(page.getByRole('heading', { name: 'Les plus recherchées' })).toBeVisible();
});

test('another speciality from the search replaces the list on show, once', async ({ page }) => {
  await openSpecialities(page);
  await page.getByRole('button', { name: 'Dentiste' }).click();
  await page.getByRole('button', { name: 'Tunis', exact: true }).click();
  await expect(cards(page).first()).toContainText('Dentiste');
  // Recording starts once the dentists are shown, so their first request is not among those
  // counted below.
  const sent = doctorRequests(page);
  await list(page).getByRole('button', { name: 'Recherche' }).click();
  await page.locator('app-searching').getByRole('button', { name: 'Dentiste' }).click();
  await page.getByRole('button', { name: 'Cardiologue' }).click();
  await expect(page.locator('app-searching')).toContainText('Électrocardiogramme');
  // Looked for inside the section, because the list behind has a button with the same name.
  await page.locator('app-searching section').getByRole('button', { name: 'Recherche' }).click();
  await expect(cards(page).first()).toContainText('Cardiologue');
  await expect(list(page).locator('ion-title')).toHaveText('Cardiologue');
  // Exactly one request for a first page may have left. Further pages are filtered out, as
  // scrolling can bring them at any time, and the end of the pattern allows no recorded field
  // after the governorate.
  expect(sent.filter((fields) => fields.startsWith('page=0'))).toEqual([expect.stringMatching(/^page=0 spe=13 gov=\d+$/)]);
});

test.describe('near me', () => {
  // Gives both tests a position, but only the first one grants the permission to read it. That
  // difference is what the second test is about.
  test.use({ geolocation: { latitude: 36.8, longitude: 10.18 } });

  test('doctors come in the order of their distance', async ({ page, context }) => {
    await context.grantPermissions(['geolocation']);
    await openSpecialities(page);
    await page.getByRole('button', { name: 'Généraliste' }).click();
    await page.getByRole('button', { name: 'Autour de moi' }).click();
    await expect(cards(page).first()).toContainText(/[\d.]+ km\s*\d+ min/);
    // `parseFloat` stops at the first character that is not part of a number, so `2.4 km 6 min`
    // gives 2.4.
    const distances = (await cards(page).locator('.way').allTextContents()).map(parseFloat);
    // `toSorted` returns a copy. Sorting in place would compare the array with itself and pass
    // whatever the order.
    expect(distances).toEqual(distances.toSorted((one, other) => one - other));
    await expect(list(page).locator('.place')).toHaveText('Tunis');
  });

  test('a refused position gives the doctors of the whole country', async ({ page }) => {
    await openSpecialities(page);
    await page.getByRole('button', { name: 'Généraliste' }).click();
    await page.getByRole('button', { name: 'Autour de moi' }).click();
    // Closes the explanation that the position can't be used, after which the search falls back to
    // the whole country.
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(cards(page)).toHaveCount(10);
    await expect(list(page).locator('.place')).toHaveText('Tunisie');
    await expect(list(page)).not.toContainText('Géolocalisation');

    // Directions explain it too, and leave the doctor's page usable.
    await cards(page).first().click();
    const itinerary = page.getByRole('button', { name: 'Itinéraire' });
    await itinerary.click();
    await page.getByRole('button', { name: 'OK' }).click();
    // A trial click checks that the button could be clicked, without clicking it. A dialog still
    // lying over the page would make it time out.
    await itinerary.click({ trial: true });
  });
});

test('a doctor is found by name, if need be at the second try, and remembered', async ({ page, errors }) => {
  await openSpecialities(page);
  await page.getByRole('button', { name: 'Trouver un médecin' }).click();
  // Set before the name is typed, because typing is enough to send the search.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'doctors', status: 500 } });
  await page.getByRole('searchbox').fill('ben youssef');
  await page.getByRole('button', { name: 'Réessayer' }).click();
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
  const hit = page.locator('app-doctor-hit', { hasText: 'Salma Ben Youssef' });
  // The name was typed in lower case and is marked as the doctor writes it, so the match ignores
  // case and the text keeps its own.
  await expect(hit.locator('mark')).toHaveText('Ben Youssef');
  await hit.getByRole('button').click();
  await expect(page.locator('app-user-doctor-detais')).toContainText('Salma Ben Youssef');
  await page.goBack();
  await page.getByRole('button', { name: 'Trouver un médecin' }).click();
  // The doctor opened a moment ago is what fills the recent searches. Deleting has to leave no hit
  // at all.
  await expect(page.locator('app-searching')).toContainText('Recherches récentes');
  await page.getByRole('button', { name: 'Supprimer' }).click();
  await expect(page.locator('app-searching app-doctor-hit')).toHaveCount(0);
});

test('the whole road in Arabic', async ({ page }) => {
  await openSpecialities(page, 'ar');
  await page.getByRole('button', { name: 'طبيب أسنان' }).click();
  await page.getByRole('button', { name: 'تونس', exact: true }).click();
  await expect(cards(page).first()).toContainText('طبيب أسنان');
  await expect(cards(page).first()).toContainText('موعد عبر الإنترنت');
  // With no smaller place chosen, the button for the whole governorate has to be the pressed one.
  await expect(list(page).getByRole('button', { name: 'الكل' })).toHaveAttribute('aria-pressed', 'true');
});
