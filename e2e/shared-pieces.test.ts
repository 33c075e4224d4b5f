/*
 * Drives the app in a browser through smaller pieces of its screens: the rating prompt, the
 * country picker, page titles, a floating button, and the focus and window title that tell a
 * listener where he is. A test seeds the phone's storage and loads the app through start or
 * startAs, then moves on with open, which changes the address without a reload, so whatever was
 * set on the document stays. Results are read from the page, from storage, or straight from the
 * sandbox's world.
 */
import { expect, test } from './sandbox.ts';
import { hold, open, openMenu, start, startAs, stored } from './steps.ts';

test('a visitor rates the app from the menu and leaves a remark', async ({ page, sandbox }) => {
  await start(page);
  await page.waitForURL('**/user-dashbord');
  await openMenu(page);
  await page.getByRole('button', { name: 'Évaluer' }).click();
  const prompt = page.locator('app-app-review');
  // Both sections have a button named Envoyer, so each is looked up inside its own section.
  const [rating, remark] = [prompt.locator('section').first(), prompt.locator('section').last()];
  await expect(rating.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  await prompt.getByRole('button', { name: '2 / 5' }).click();
  await rating.getByRole('button', { name: 'Envoyer' }).click();
  await remark.getByRole('textbox').fill('Les textes sont petits');
  await remark.getByRole('button', { name: 'Envoyer' }).click();
  await expect(page.getByText('Merci pour votre interaction')).toBeVisible();
  await expect(prompt).not.toBeAttached();
  // Read once, without retrying, so it has to follow the waits on the page above.
  expect(sandbox.world.appReviews.all().at(-1)).toMatchObject({ stars: 2, comment: 'Les textes sont petits' });
  expect([await stored(page, 'rate'), await stored(page, 'visite')]).toEqual([2, -1]);
});

test('a phone number takes the rules of the country that was chosen', async ({ page }) => {
  await start(page, { lang: 'ar', pays: 'tn' });
  await page.waitForURL('**/user-dashbord');
  await open(page, '/staff-technique');
  const form = page.locator('app-staff-technique');
  await form.locator('button', { has: page.locator('img[src*="flag"]') }).click();
  const picker = page.locator('app-countries');
  await expect(picker.getByRole('radio', { name: 'تونس' })).toBeChecked();
  // Searching by dialling code must narrow the list to one country, which the next tap then picks
  // by name.
  await picker.getByRole('searchbox').fill('+212');
  await expect(picker.getByRole('radio')).toHaveCount(1);
  await picker.getByRole('radio', { name: 'المغرب' }).click();
  await expect(picker).not.toBeAttached();
  await expect(form.locator('img[src*="flag/ma"]')).toBeVisible();
});

test('large letters on a small phone leave titles whole and both tabs in view', async ({ page, sandbox }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.waitForURL('**/user-dashbord');
  // With a browser default of 16 px, 1rem becomes 24 px. It holds for all three screens because
  // open never reloads the document.
  await page.evaluate(() => {
    document.documentElement.style.fontSize = '150%';
  });
  for (const [way, screen] of [
    ['/pharmacie', 'app-pharmacie'],
    ['/user-medicament', 'app-user-medicament'],
    ['/user-question', 'app-user-question'],
  ] as const) {
    await open(page, way);
    const title = page.locator(`${screen} app-page-header h1`);
    // The measure below is taken once, so the title must be on show first. With a line height of
    // 24 px, one line gives 24 / 24 = 1 and passes; two give 48 / 24 = 2 and fail.
    await expect(title).toBeVisible();
    // One word: a second line would be its broken end.
    expect(await title.evaluate((element) => element.clientHeight / parseFloat(getComputedStyle(element).lineHeight)), way).toBeLessThan(
      1.5,
    );
  }
  // Relies on /user-question being the last screen of the loop above, since its footer must still
  // be open.
  for (const tab of await page.locator('app-user-question ion-footer').getByRole('tab').all())
    await expect(tab).toBeInViewport({ ratio: 1 });
});

test('a floating button draws back to its sign while somebody reads down the page, and keeps its name', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await start(page);
  await page.waitForURL('**/user-dashbord');
  await open(page, '/user-speciality');
  const button = page.getByRole('button', { name: 'Toutes les spécialités' });
  const width = async () => (await button.boundingBox())!.width;
  const whole = await width();
  const scroll = (by: number) =>
    page
      .locator('app-user-speciality ion-content')
      .evaluate(
        (content, way) =>
          (content as unknown as { scrollByPoint: (x: number, y: number, time: number) => Promise<void> }).scrollByPoint(0, way, 0),
        by,
      );
  await scroll(200);
  await expect.poll(width).toBeLessThan(60);
  // 200 px down and 50 back ends at 150, so the button has to widen on the turn upwards, before
  // the top is reached. It is found by its name each time, so losing the name while narrow would
  // fail too.
  await scroll(-50);
  await expect.poll(width).toBe(whole);
});

test('whoever listens hears where he is: a page whose record comes late, one behind a tap, and back from the menu', async ({ page }) => {
  await start(page);
  const menu = page.getByRole('button', { name: 'Menu' });
  await menu.click();
  await expect(page.locator('app-role-menu').getByRole('button', { name: 'Accueil' })).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(menu).toBeFocused();
  // Must come before the page is opened, as it catches the next matching reply.
  const letGo = await hold(page, { endpoint: 'doctorDetails' });
  await open(page, '/user-doctor-detais?data={"id":"1001"}');
  await expect(page.locator('app-user-doctor-detais')).toBeVisible();
  await letGo();
  await expect(page).toHaveTitle('Salma Ben Youssef – Vantu');
  await expect(page.getByRole('heading', { name: 'Salma Ben Youssef' })).toBeFocused();
  await page.getByRole('button', { name: 'Message' }).click();
  await expect(page.getByRole('heading', { name: 'Vous avez déjà utilisé vantu' })).toBeFocused();
});
