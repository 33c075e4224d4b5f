import { expect, test } from './sandbox.ts';

test('the app starts and takes the place of its loader', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('ion-app')).toBeVisible();
  await expect(page.locator('#start')).toBeHidden();
});
