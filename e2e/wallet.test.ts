/*
 * Drives a doctor's wallet and a secretary's fee settings in the browser, against a sandbox server
 * of their own. Both tests enter through `openAs`, check what is displayed, and expect `barriers`
 * to report nothing. The second also reads the sandbox's `world`, so it sees what was stored as
 * well as what the page says.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { barriers } from './accessibility.ts';
import { expect, test } from './sandbox.ts';
import { open, startAs } from './steps.ts';

test.use({ anotherServer: true });

async function openAs(page: Page, sandbox: Sandbox, email: string, path: string): Promise<void> {
  await startAs(page, sandbox, email);
  await page.locator('app-agenda').waitFor();
  await open(page, path);
}

test('a doctor sees what patients paid, dinars apart from euros', async ({ page, sandbox }) => {
  await openAs(page, sandbox, 'docteur3@vantu.tn', '/doctor-telemed-wallet');
  const wallet = page.locator('app-doctor-telemed-wallet');
  // An array asks for exactly these two totals in this order, so a third currency or a swap fails.
  await expect(wallet.locator('.total')).toHaveText([/^\d+ TND$/, /^\d+ €$/]);
  expect(await barriers(page)).toEqual([]);
  const euros = wallet.getByRole('button').filter({ hasText: '€' });
  // Read before the click, to be compared with the detail afterwards.
  const payer = await euros.locator('b').first().innerText();
  await euros.click();
  const detail = page.locator('app-doctor-wallet-detail');
  await expect(detail).toContainText(/\d+ euro/);
  await expect(detail.getByText(payer, { exact: true })).toHaveCount(2);
  await detail.getByRole('button', { name: 'Retour' }).click();
  await expect(detail).toHaveCount(0);
});

test('a secretary changes the fee, and the bank account stays', async ({ page, sandbox }) => {
  await openAs(page, sandbox, 'secretaire@vantu.tn', '/doctor-telemed-setting');
  const { world } = sandbox;
  const doctor = world.doctorBy('docteur@vantu.tn')!;
  const account = doctor.bankAccount;
  await page.getByLabel('Honoraires (TND)').fill('45');
  // The sum follows the typed fee before anything is saved: 45 gives 43.650, which is 97 % of it.
  await expect(page.getByText('43.650 TND')).toBeVisible();
  expect(await barriers(page)).toEqual([]);
  await page.getByRole('button', { name: 'Retour' }).click();
  await page.getByRole('button', { name: 'Continuer' }).click();
  await page.getByRole('button', { name: 'Enregistrer', exact: true }).click();
  await expect(page.getByText('Modification a été effectuée avec succès')).toBeVisible();
  // `doctor` was fetched before the save, so this relies on the server changing that same object.
  expect([doctor.feeTnd, doctor.bankAccount]).toEqual([45, account]);
  await page.getByRole('button', { name: 'Retour' }).click();
  await expect(page.locator('app-doctor-telemed-setting')).toHaveCount(0);
});
