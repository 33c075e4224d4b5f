import { expect, test } from './sandbox.ts';
import { open, openMenu, start, stored } from './steps.ts';

test('a visitor rates the app from the menu and leaves a remark', async ({ page, sandbox }) => {
  await start(page);
  await page.waitForURL('**/user-dashbord');
  await openMenu(page);
  await page.getByRole('button', { name: 'Évaluer' }).click();
  const prompt = page.locator('app-app-review');
  const [rating, remark] = [prompt.locator('section').first(), prompt.locator('section').last()];
  await expect(rating.getByRole('button', { name: 'Envoyer' })).toBeDisabled();
  await prompt.getByRole('button', { name: '2 / 5' }).click();
  await rating.getByRole('button', { name: 'Envoyer' }).click();
  await remark.getByRole('textbox').fill('Les textes sont petits');
  await remark.getByRole('button', { name: 'Envoyer' }).click();
  await expect(page.getByText('Merci pour votre interaction')).toBeVisible();
  await expect(prompt).not.toBeAttached();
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
  await picker.getByRole('searchbox').fill('+212');
  await expect(picker.getByRole('radio')).toHaveCount(1);
  await picker.getByRole('radio', { name: 'المغرب' }).click();
  await expect(picker).not.toBeAttached();
  await expect(form.locator('img[src*="flag/ma"]')).toBeVisible();
});
