/*
 * Reads the magazine as a visitor, a patient and a doctor, from the lists of cards through
 * articles and questions to the videos. The locators at the top are shared by the tests; one
 * article can lie over another in the document, so `reader` takes the last one. `enter` starts the
 * app without a login and goes to a path, while the tests with a login start by `startAs`. The
 * exact numbers of cards come from the sandbox's content and change with it.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { open, start, startAs, stored } from './steps.ts';

const magazine = (page: Page) => page.locator('app-user-magasin');
const cards = (page: Page) => magazine(page).locator('app-article-card');
const reader = (page: Page) => page.locator('app-user-article').last();

async function enter(page: Page, path: string): Promise<void> {
  await start(page);
  // The start ends with a navigation to the dashboard; a path opened before that could be
  // overtaken by it.
  await page.waitForURL('**/user-dashbord');
  await open(page, path);
}

test('a visitor reads on from article to article and comes to the author', async ({ page }) => {
  await enter(page, '/user-magasin');
  await expect(cards(page).first()).toBeVisible();
  await magazine(page).getByRole('button', { name: 'Beauté', exact: true }).click();
  // The count is retried until the filtered list is there, so the click that follows can't hit a
  // card of the list before it.
  await expect(cards(page)).toHaveCount(4);
  await cards(page).filter({ hasText: 'peau sensible' }).first().click();
  await expect(reader(page).locator('.category').first()).toHaveText('Beauté');
  await expect(reader(page).getByRole('heading', { name: 'À retenir' })).toBeVisible();
  await reader(page).getByRole('button', { name: 'Favori' }).click();
  // The favourite may reach the storage after the tap, hence the polling. Until then `stored` can
  // give null, and the optional chaining turns that into undefined, which isn't 1 yet.
  await expect.poll(async () => ((await stored(page, 'magFavoris')) as { title: string }[] | null)?.length).toBe(1);

  await reader(page).locator('app-similar-content app-article-tile').first().click();
  // The similar article lies over the first one, so two are in the document and `reader` now means
  // the second. Going on to the doctor has to clear both away.
  await expect(page.locator('app-user-article')).toHaveCount(2);
  await reader(page).locator('button.card.row').click();
  await page.waitForURL('**/user-doctor-detais?*');
  await expect(page.locator('app-user-article')).toHaveCount(0);
  await expect(page.locator('app-user-doctor-detais h1').first()).toBeInViewport();
});

test('a search gives way to a category, and to all articles', async ({ page }) => {
  await enter(page, '/user-magasin');
  await magazine(page).getByRole('searchbox').fill('peau');
  await expect(cards(page)).toHaveCount(2);
  await magazine(page).getByRole('button', { name: 'Tous', exact: true }).click();
  // Ten cards after the two of the search show that 'Tous' drops the search text as well. Ten is
  // just the beginning of the list: the next test scrolls on to 38.
  await expect(cards(page)).toHaveCount(10);
  await magazine(page).getByRole('button', { name: 'Couverture', exact: true }).click();
  await expect(cards(page)).toHaveCount(2);
  await magazine(page).getByRole('searchbox').fill('vaccination');
  await expect(cards(page).first()).toContainText('Grippe');
  // A ratio of 1 asks for the whole button, so one partly pushed out of sight by scrolling would
  // fail.
  await expect(magazine(page).getByRole('button', { name: 'Tous', exact: true })).toBeInViewport({ ratio: 1 });
});

test('a page that failed is asked for again, and nothing is missing', async ({ page, errors }) => {
  await enter(page, '/user-magasin');
  await expect(cards(page).first()).toBeVisible();
  // The fault is set once the first cards are there, so that it hits the loading of further ones
  // and not the opening of the page.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'magazine', status: 500 } });
  await cards(page).last().scrollIntoViewIfNeeded();
  await magazine(page).getByRole('button', { name: 'Réessayer' }).click();
  // One scroll doesn't bring all the cards, so scrolling and counting are repeated together until
  // there are 38. Cards lost with the failed request would leave the number short.
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded();
    expect(await cards(page).count()).toBe(38);
  }).toPass();
  errors.length = 0;
});

test('a similar question leads to its answer, and to the form to ask', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.waitForURL('**/user-dashbord');
  await open(page, `/user-magasin?data=${encodeURIComponent('{"id":"28"}')}`);
  await cards(page).first().click();
  const similar = reader(page).locator('app-similar-content');
  await similar.getByRole('button', { name: 'Voir la réponse' }).first().click();
  const question = page.locator('app-user-detais-question');
  await expect(question.locator('app-answering-doctor').first()).toBeVisible();
  await question.getByRole('button', { name: 'Posez votre question gratuitement' }).click();
  await expect(page.locator('app-user-pose-question')).toBeVisible();
});

test('a doctor finds his own videos, and everybody’s', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.waitForURL('**/doctor-dash**');
  await open(page, '/user-videos');
  const videos = page.locator('app-user-videos');
  await expect(videos.locator('app-video-cards button')).toHaveCount(2);
  await videos.getByRole('tab', { name: 'Vidéos', exact: true }).click();
  // `count()` reads the number at once without waiting, so it is polled until the list of
  // everybody's videos has replaced the doctor's own two.
  await expect.poll(() => videos.locator('app-video-cards button').count()).toBeGreaterThan(8);
});
