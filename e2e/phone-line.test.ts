import { expect, test } from './sandbox.ts';
import { startAs } from './steps.ts';

test('a call comes in for the practice and is refused, another is taken; both stand in the journal', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-agenda').waitFor();
  const ringing = page.locator('app-user-call-doctor');
  const ring = () => page.request.post('/sandbox/ring');
  // Until the phone has joined the line, a call rings nowhere.
  await expect(async () => {
    await ring();
    await expect(ringing.first()).toBeVisible({ timeout: 2000 });
  }).toPass();
  await expect(ringing).toContainText('Amira Trabelsi');
  await page.keyboard.press('Escape');
  await ringing.getByRole('button', { name: 'Refuser' }).click();
  await expect(ringing).toHaveCount(0);

  // Of two calls one is taken; the other can be refused over it.
  await ring();
  await ring();
  await expect(ringing).toHaveCount(2);
  await ringing.last().getByRole('button', { name: 'Répondre' }).click();
  await page.locator('[data-conference]').waitFor();
  await ringing.getByRole('button', { name: 'Refuser' }).click();
  await expect(page.locator('app-user-call-doctor')).toHaveCount(0);
  const room = page.locator('[data-conference] iframe').contentFrame();
  await room.getByRole('button', { name: 'Raccrocher' }).click();
  await expect(page.locator('[data-conference]')).toHaveCount(0);
  await expect.poll(() => sandbox.world.phoneCalls.all().at(-1)?.outcome).toBe('held');

  await page.request.post('/sandbox/phone/push', { data: { type: '/vantu-phone', tapped: true } });
  const journal = page.locator('app-vantu-phone');
  const today = journal.getByRole('tabpanel', { name: 'Tous' }).locator('section').filter({ hasText: "Aujourd'hui" });
  await expect(today.getByRole('button', { name: /Amira Trabelsi/ }).nth(1)).toBeVisible();
  await journal.getByRole('tab', { name: 'Manqués' }).click();
  await journal
    .getByRole('tabpanel', { name: 'Manqués' })
    .getByRole('button', { name: /Amira Trabelsi/ })
    .first()
    .click();
  await expect(page.locator('app-caller-history')).toContainText('Appel manquant');
  await page.request.post('/sandbox/phone/back');
  await expect(page.locator('app-caller-history')).toHaveCount(0);
  await journal.getByRole('button', { name: 'Paramètres d’appels' }).click();
  const settings = page.locator('app-call-settings');
  await settings.getByRole('switch', { name: 'Hela Mansouri' }).click();
  await expect(settings.getByRole('switch', { name: 'Hela Mansouri' })).toBeChecked();
  await ring();
  await expect(ringing).toHaveCount(0);
});

test('a secretary sees who has called the practice, confirms what came with a call, and logs out', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'secretaire@vantu.tn');
  await page.getByRole('button', { name: 'Espace secrétaire' }).click();
  const space = page.locator('app-secretary-setting');
  await space.getByRole('button', { name: /appels?/ }).click();
  const calls = page.locator('app-repondeur');
  await calls.getByRole('button', { name: 'RDV en attente' }).first().click();
  const agenda = page.waitForRequest(
    (request) => request.url().endsWith('/api/appointments/') && !!request.postData()?.includes('\r\nget\r\n'),
  );
  await page.getByRole('button', { name: 'confirmer' }).click();
  await expect(calls.getByText('RDV confirmé').first()).toBeVisible();
  await agenda;
  await calls.getByRole('button', { expanded: false }).first().click();
  await expect(calls.getByText('Historique')).toBeVisible();
  await calls.getByRole('button', { name: 'Paramètres' }).click();
  const setting = page.locator('app-repondeur-setting');
  await setting.getByRole('switch').click();
  // The companion app answers.
  await expect(setting.getByRole('switch')).toBeChecked();
  await setting.getByRole('button', { name: 'Retour' }).click();
  await calls.getByRole('button', { name: 'Retour' }).click();
  await space.getByRole('button', { name: 'Déconnexion' }).click();
  await page.waitForURL('**/new-login');
});
