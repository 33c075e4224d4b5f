/*
 * Walks through a doctor's settings, reviews and statistics with the accounts of two doctors. Each
 * test signs in through the same helper, goes straight to the page by its path and works with what
 * a user can perceive, including the accessible names of the charts, which spell out their
 * figures. Faults are set before the page or panel that will ask for the data is opened, and the
 * errors they cause are taken out of the shared array at the end.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { open, startAs, stored } from './steps.ts';

test.use({ anotherServer: true });

async function enter(page: Page, sandbox: Sandbox, who: string, path: string, known: Record<string, unknown> = {}): Promise<void> {
  await startAs(page, sandbox, who, known);
  // The app first goes to the doctor's home by itself. Opening the path before that has happened
  // could be undone by this navigation.
  await page.waitForURL('**/doctor-dash');
  await open(page, path);
}

test('a doctor opens what his settings lead to, leaves his Google account and reads his reviews', async ({ page, sandbox, errors }) => {
  await enter(page, sandbox, 'docteur@vantu.tn', '/parametre', { googleUser: 'salma@gmail.com' });
  const settings = page.locator('app-parametre');
  const button = (name: string) => settings.getByRole('button', { name, exact: true });
  await expect(settings.getByText('Dr.Salma Ben Youssef')).toBeVisible();

  // Each panel is opened and closed again, and no modal may be left before the next round, since
  // it would lie over the settings.
  for (const [name, panel] of [
    ['Questions', 'app-user-question'],
    ['Médecins', 'app-searching'],
    ['Magazine', 'app-user-magasin'],
    ['Vidéos', 'app-user-videos'],
    ['Aide et Assistance technique', 'app-staff-technique'],
  ] as const) {
    await button(name).click();
    await page.locator(panel).getByRole('button', { name: 'Retour' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }

  await button('Paramètres').click();
  // Switched off and on again, so the doctor ends up online as he began.
  await settings.getByRole('switch', { name: 'Statut en ligne' }).click();
  await expect(settings.getByRole('img', { name: 'Hors ligne' })).toBeAttached();
  await settings.getByRole('switch', { name: 'Statut en ligne' }).click();
  await expect(settings.getByRole('img', { name: 'En ligne' })).toBeAttached();
  await button('Synch avec google calendar').click();
  await button('Déconnecter le compte Google').click();
  await expect(settings.getByText('salma@gmail.com')).toHaveCount(0);
  expect(await stored(page, 'googleUser')).toBeNull();
  await button('Mentions légales et règlements').click();
  // The settings stay in the page and only move out of sight, so the check is about the viewport
  // and not about presence.
  await expect(settings.getByRole('switch', { name: 'Statut en ligne' })).not.toBeInViewport();

  await page.request.post('/sandbox/faults', { data: { endpoint: 'reviews', status: 500 } });
  await button('Avis patients').click();
  const reviews = page.locator('app-avis');
  await reviews.getByRole('button', { name: 'Réessayer' }).click();
  await expect(reviews.getByRole('button', { expanded: true })).toHaveCount(1);
  // The third of the folded reviews is opened. The count stays at one, so opening a review has to
  // fold the one that was open.
  await reviews.getByRole('button', { expanded: false }).nth(2).click();
  await expect(reviews.getByRole('button', { expanded: true })).toHaveCount(1);
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('a doctor without teleconsultations has no presence to switch', async ({ page, sandbox }) => {
  await enter(page, sandbox, 'docteur2@vantu.tn', '/parametre');
  await page.getByRole('button', { name: 'Paramètres', exact: true }).click();
  // The list has to be in view first; only then does the missing presence switch say something.
  await expect(page.getByRole('button', { name: 'Code d’accés' })).toBeInViewport();
  await expect(page.getByText('Statut en ligne')).toHaveCount(0);
});

test('a doctor reads his statistics; a chart that failed comes with the next pull', async ({ page, sandbox, errors }) => {
  // Only the action « call » fails, so one chart is missing while the others are drawn.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'stats', action: 'call', status: 500 } });
  await enter(page, sandbox, 'docteur@vantu.tn', '/statistique');
  // A card is found by its exact heading, and its chart is the image inside it; a card whose data
  // failed has no such image.
  const card = (title: string) => page.locator('app-statistique section', { has: page.getByRole('heading', { name: title, exact: true }) });
  const chart = (title: string) => card(title).getByRole('img');
  await expect(chart('Rendez-vous')).toHaveAccessibleName(/^En attente \d+, Confirmé \d+, Effectué \d+, Annulé \d+, Expiré \d+$/);
  await expect(chart('Activités')).toHaveAccessibleName(/^Rendez-vous : .+ ; Téléconsultations : /);
  await expect(chart("Tentatives d'appels")).toHaveCount(0);

  const profile = chart('Visualisations profil');
  // Nine pairs of a word and a number with a comma, then one without: ten entries in all.
  await expect(profile).toHaveAccessibleName(/^(\S+ \d+, ){9}\S+ \d+$/);
  await profile.click({ position: { x: 100, y: 150 } });
  await expect(card('Visualisations profil')).toContainText(/Nombre de visualisation : \d+/);

  // A pull to refresh by hand: pressed at 100, led down to 500 in ten small moves so that the
  // gesture can follow, then let go. The chart that failed must come with it.
  await page.mouse.move(200, 100);
  await page.mouse.down();
  await page.mouse.move(200, 500, { steps: 10 });
  await page.mouse.up();
  await expect(chart("Tentatives d'appels")).toHaveAccessibleName(/\d/);
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});
