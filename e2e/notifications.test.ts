import type { Page } from '@playwright/test';
import { drag } from './fingers.ts';
import { expect, test } from './sandbox.ts';
import { startAs } from './steps.ts';

const push = (page: Page, type: string, more: object = {}) =>
  page.request.post('/sandbox/phone/push', { data: { type, title: 'Vantu', body: 'Regardez ceci', ...more } });

test('a patient reads his notifications, which empties the bell, and goes where they lead', async ({ page, sandbox, errors }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  const login = sandbox.world.logins.find(({ email }) => email === 'patient@vantu.tn')!.id;
  const unseen = () => sandbox.world.notifications.where((one) => one.login === login && !one.seen).length;
  await page.locator('app-shortcut-tiles').getByText('Rendez-vous').waitFor();
  expect(unseen()).toBeGreaterThan(0);
  await page.request.post('/sandbox/faults', { data: { endpoint: 'getpatientnotif/', action: '', status: 500 } });
  await push(page, '/user-notification', { tapped: true });
  const list = page.locator('app-user-notification');
  await list.getByRole('button', { name: 'Réessayer' }).click();
  await expect(list.getByRole('button', { name: /vous a envoyé un message/ })).toBeVisible();
  await expect.poll(unseen).toBe(0);
  await list.getByRole('button', { name: /a confirmé votre rendez-vous/ }).click();
  await expect(page).toHaveURL(/user-agenda\?id=/);
  await expect(page.getByRole('button', { name: 'Annuler rendez-vous' })).toBeVisible();
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('a doctor opens a request from his bell, and a push that comes meanwhile interrupts nothing', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.getByRole('button', { name: 'Notifications' }).click();
  const cards = page.locator('app-notification ion-item');
  const first = await cards.first().innerText();
  await drag(page, cards.first(), { x: -150, y: 0 });
  await page.getByText('Supprimer').first().click();
  await expect(cards.first()).not.toHaveText(first);

  await push(page, '/assist-tech', { detail: { title: 'Maintenance ce soir', text: 'Merci de votre patience' } });
  await expect(page.getByText('Regardez ceci')).toBeVisible();
  await expect(page.locator('app-notification-popup')).toHaveCount(0);
  await page.getByText('Regardez ceci').click();
  await page.locator('app-notification-popup').getByRole('button', { name: 'Fermer' }).click();
  await expect(page.locator('app-notification-popup')).toHaveCount(0);

  await cards.first().click();
  await expect(page.locator('app-notification')).toHaveCount(0);
  await expect(page.locator('app-event-majr')).toBeVisible();
});

test('a tapped push uncovers the page that it names, also where that lay beneath two panels, and brings its news', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').getByText('Rendez-vous').click();
  const agenda = page.locator('app-user-agenda');
  await expect(agenda.getByText('En cours').first()).toBeVisible();
  await push(page, '/magazine', { detail: { id: '1' }, tapped: true });
  await expect(page.locator('app-user-article h1').last()).toBeVisible();
  await push(page, '/poser-ma-question', { tapped: true });
  await page.locator('app-user-pose-question').getByRole('button', { name: 'Veuillez choisir une categorie' }).click();
  await expect(page.locator('ion-action-sheet')).toBeVisible();

  const login = sandbox.world.logins.find(({ email }) => email === 'patient@vantu.tn')!.id;
  const patient = sandbox.world.patients.find((one) => one.login === login)!.id;
  for (const one of sandbox.world.appointments.where((each) => each.patient === patient && each.status === 'requested')) one.status = 'confirmed';
  await push(page, '/user-agenda', { tapped: true });
  await expect(page.locator('ion-modal, ion-action-sheet')).toHaveCount(0);
  // By its role: a screen reader finds it too.
  await expect(agenda.getByRole('button', { name: 'Historique' })).toBeVisible();
  await expect(agenda.getByText('En cours')).toHaveCount(0);
});
