/*
 * Checks how a doctor who works without hours closes a visit, books a teleconsultation and enters
 * an absence. The tests change the sandbox world's objects directly, drive the app in the browser,
 * then read the same world to see what the server recorded. Changes to the world come before
 * `startAs`, so that the app's first load already contains them. Dates written out in the tests
 * rely on the sandbox clock, which stands on 12 May 2026.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { dayStart } from '../sandbox/world/clock.ts';
import { expect, test } from './sandbox.ts';
import { startAs } from './steps.ts';

// This option is worker-scoped, so it has to be set at the top level of the file and not inside a
// describe block.
test.use({ anotherServer: true });

// Dr Jaziri receives by queue: his visits have a day and no hour.
const email = 'docteur2@vantu.tn';
const editor = (page: Page) => page.locator('app-event-majr');
/**
 * A function, so that the date is read while a test runs, after the context fixture has started
 * the test clock.
 */
const today = () => dayStart(new Date());

const practice = ({ world }: Sandbox) => {
  const doctor = world.doctorBy(email)!;
  // The first test takes the first two matches, so the world must hold at least two coming visits
  // that are not video.
  return { doctor, visits: world.appointments.where((one) => one.doctor === doctor.id && !one.video && one.start > new Date()) };
};

async function begin(page: Page, kind: string): Promise<void> {
  await page.getByRole('button', { name: 'Ajouter', exact: true }).click();
  await page.locator('app-action-button').getByRole('button', { name: kind, exact: true }).click();
}

test("today's visit is closed today, and a request tells its day", async ({ page, sandbox }) => {
  const [visit, request] = practice(sandbox).visits;
  Object.assign(visit!, { start: today(), status: 'confirmed' });
  Object.assign(request!, { start: today(), status: 'requested' });
  await startAs(page, sandbox, email, { AgendaSelectedMode: 'Planning' });
  const list = page.locator('app-listrdv');
  await expect(
    list.locator('section', { hasText: 'en attente' }).locator('article', { hasText: request!.given.name }).first(),
  ).toContainText('12/05/2026');
  await list
    .locator('section.day', { hasText: 'Le 12/05/2026' })
    .locator('article', { hasText: visit!.given.name })
    .getByRole('button', { name: 'Gérer' })
    .click();
  await editor(page).getByRole('button', { name: 'Effectuer Rdv' }).click();
  await expect(editor(page)).toHaveCount(0);
  // `visit` is the world's own object, so the status that the server sets shows up without another
  // lookup.
  expect(visit!.status).toBe('done');
});

test('a teleconsultation gets its hour, and an absence takes the whole day', async ({ page, sandbox }) => {
  const { doctor } = practice(sandbox);
  Object.assign(doctor, { telemed: true, feeTnd: 50, telemedMinutes: 20 });
  await startAs(page, sandbox, email);
  await begin(page, 'Téleconsultation');
  await editor(page).locator('app-search-pane input').fill('Zohra Nouvelle');
  await editor(page).getByRole('button', { name: 'pour ajouter' }).click();
  await editor(page).getByRole('button', { name: 'Ajouter', exact: true }).click();
  const save = editor(page).getByRole('button', { name: 'Enregistrer Rdv' });
  await save.click();
  // Saving without an hour must be turned down first; the same `save` locator is used again once
  // the hour is chosen.
  await expect(page.getByText("Veuillez choisir l'heure de la visite")).toBeVisible();
  await editor(page).getByRole('button', { name: 'Date du rendez-vous' }).click();
  const pane = page.locator('ion-modal.sheet:not(.overlay-hidden)');
  // Index 1 is the second day that can be chosen: 13 May when today, the 12th, is the first.
  await pane.locator('.drill-picker-day:not(.drill-picker-disabled)').nth(1).click();
  for (const view of ['hour', 'minute']) await pane.locator(`.drill-picker-${view}`, { hasText: '18:00' }).click();
  await expect(pane).toHaveCount(0);
  await save.click();
  await expect(page.getByText('Partager le lien')).toBeVisible();
  expect(sandbox.world.appointments.find((one) => one.given.name === 'Zohra Nouvelle')?.start).toEqual(
    new Date('2026-05-13T18:00:00+01:00'),
  );
  await page.keyboard.press('Escape');

  // The calendar stands on that day.
  await begin(page, 'Absent');
  await page.locator('app-holiday').getByLabel('Titre').fill('Congrès');
  await page.locator('app-holiday').getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.locator('app-calendar .slide:not([inert]) [aria-current=date] + button')).toHaveAttribute('aria-disabled', 'true');
  const { start, end } = sandbox.world.leaves.find((one) => one.doctor === doctor.id && one.title === 'Congrès')!;
  // The end is the first moment after the leave: from 12 May, offsets 1 and 2 give the starts of
  // 13 and 14 May, one whole day.
  expect([start, end]).toEqual([1, 2].map((days) => dayStart(new Date(), days)));
});
