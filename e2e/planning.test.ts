/*
 * Checks a doctor's agenda in its planning view: confirming requests, filtering by patient,
 * getting over failed loads and keeping the place on the screen. The tests open the agenda through
 * one helper and work on the days of the list. They measure something first, such as a count, a
 * name or a position, then act and compare. Replies that should fail are announced to the sandbox
 * beforehand.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { startAs } from './steps.ts';

test.use({ anotherServer: true });

const days = (page: Page) => page.locator('app-listrdv section.day');

/** The agenda of a doctor who is signed in. */
async function openAgenda(page: Page, sandbox: Sandbox, email = 'docteur@vantu.tn'): Promise<void> {
  // The stored mode makes the agenda open as the planning, which the locators of this suite rely
  // on.
  await startAs(page, sandbox, email, { AgendaSelectedMode: 'Planning' });
}

test('a doctor confirms a request, and the agenda follows', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  const waiting = page.locator('section', { has: page.getByRole('heading', { name: 'Rendez-vous en attente' }) });
  const first = waiting.locator('article').first();
  const name = await first.getByRole('heading').innerText();
  // A function, so that the world is counted afresh at each call. The name narrows the count to
  // one patient, who may have several requests: with two before, a refused confirmation leaves two
  // and an accepted one leaves one.
  const status = () => sandbox.world.appointments.where((one) => one.status === 'requested' && one.given.name === name).length;
  const before = status();
  await page.request.post('/sandbox/faults', { data: { endpoint: 'appointments/', action: 'confirm', body: { error: 'no' } } });
  await first.getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  expect(status()).toBe(before);
  // The second click is a new attempt, so the overlay of the first one has to be gone before it.
  await expect(page.locator('app-loading-overlay .backdrop')).toHaveCount(0);
  await first.getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.getByText('Rendez-vous Confirmé')).toBeVisible();
  expect(status()).toBe(before - 1);
});

test('a doctor looks for a patient and sees his appointments alone, then all again', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  await expect(days(page).first()).toBeVisible();
  const all = await days(page).count();
  const name = await days(page).first().getByRole('heading', { level: 3 }).first().innerText();
  await page.getByRole('button', { name: 'Rechercher un patient' }).click();
  const search = page.locator('app-searchpage');
  await expect(search).toContainText('aucun résultat pour cette recherche.');
  await search.getByRole('searchbox').fill(name);
  await search.locator('.patient').first().click();
  await expect(page.getByText('Liste filtrée')).toBeVisible();
  const names = await page.locator('app-listrdv article h3').allInnerTexts();
  // The set folds repeated names together: any number of appointments will do as long as they
  // belong to this one patient.
  expect(new Set(names)).toEqual(new Set([name]));
  await page.getByRole('button', { name: 'Tout afficher' }).click();
  await expect(days(page)).toHaveCount(all);

  const field = page.locator('app-listrdv').getByRole('searchbox');
  // The text is typed key by key with a blank at its end, and the list is filtered in the middle
  // of it. Neither the blank nor the field may get lost: « amira » with its blank and « tra » must
  // add up to « amira tra ».
  await field.pressSequentially('amira ');
  await expect(page.getByText('Liste filtrée')).toBeVisible();
  await field.pressSequentially('tra');
  await expect(field).toHaveValue('amira tra');
  await page.getByRole('button', { name: 'Tout afficher' }).click();
  await expect(field).toHaveValue('');
  await expect(days(page)).toHaveCount(all);
});

test('an agenda that could not be loaded comes with another try, and stays when a later load fails', async ({ page, sandbox, errors }) => {
  // No action is named here, so the fault meets the first load of the agenda. The later one names
  // « get »: the confirmation itself goes through, and only the reading after it fails.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'appointments/', status: 500 } });
  await openAgenda(page, sandbox);
  await page.getByRole('button', { name: 'Réessayer' }).click();
  await expect(days(page).first()).toBeVisible();
  await page.request.post('/sandbox/faults', { data: { endpoint: 'appointments/', action: 'get', status: 500 } });
  const failed = page.waitForResponse((response) => response.status() === 500);
  await page.locator('article').getByRole('button', { name: 'Confirmer' }).first().click();
  await failed;
  // The days that were already loaded must stay on the screen after the failed reading.
  await expect(days(page).first()).toBeVisible();
  expect(errors.splice(0)).toEqual([expect.stringContaining('500'), expect.stringContaining('500')]);
});

test('the planning stays where it is when it is read again', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  const confirm = page.getByRole('button', { name: 'Confirmer' });
  // The day is remembered by its title. A locator that asks for a « Confirmer » button would slip
  // to another day as soon as this one has lost its last request.
  const title = await days(page).filter({ has: confirm }).last().getByRole('heading', { level: 2 }).innerText();
  const day = days(page).filter({ hasText: title });
  await day.getByRole('button', { name: 'Confirmer' }).last().scrollIntoViewIfNeeded();
  // The position is relative to the viewport, so it moves both when the list scrolls and when
  // something above the day grows or shrinks.
  const place = async () => (await day.boundingBox())!.y;
  const [before, requests] = [await place(), await day.getByRole('button', { name: 'Confirmer' }).count()];
  // Makes sure that the page is really scrolled down; at the top there would be no place to lose.
  await expect(page.getByRole('heading', { name: 'Rendez-vous en attente' })).not.toBeInViewport();
  await day.getByRole('button', { name: 'Confirmer' }).last().click();
  await expect(day.getByRole('button', { name: 'Confirmer' })).toHaveCount(requests - 1);
  // A few pixels are allowed: from 180 to 177 passes, a jump by the height of a card does not.
  expect(Math.abs((await place()) - before)).toBeLessThan(5);
});
