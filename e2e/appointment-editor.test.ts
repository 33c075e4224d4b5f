/*
 * Drives the appointment editor as a doctor or a secretary, and checks the messages on the page,
 * the changes that are sent and the appointments the sandbox then holds. A test opens the agenda
 * first, then opens the editor from a card with manage or empty with begin, and sets the time with
 * pickTime; prepare joins these steps for a new appointment. The list from changes starts empty
 * and grows with each request, so it has to be asked for before the first save.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { hold, startAs } from './steps.ts';

/**
 * A follow-up opens over the editor of its appointment, so two can be there at once; the last one
 * is on top.
 */
const editor = (page: Page) => page.locator('app-event-majr').last();
/**
 * Looks in the footer of the top editor only. The same name can therefore mean another button once
 * a second editor has opened.
 */
const button = (page: Page, name: string) => editor(page).locator('app-editor-footer').getByRole('button', { name });

/**
 * Waits for the first day, because manage searches for its card within the day sections.
 */
async function openAgenda(page: Page, sandbox: Sandbox, email = 'docteur@vantu.tn'): Promise<void> {
  await startAs(page, sandbox, email, { AgendaSelectedMode: 'Planning' });
  await expect(page.locator('app-listrdv section.day').first()).toBeVisible();
}

/** Opens the first appointment with this status. */
async function manage(page: Page, status: string): Promise<string> {
  const card = page.locator('app-listrdv section.day article', { hasText: status }).first();
  // Read before the click, to prove that the editor shows this card's patient. Callers use it to
  // find the appointment again after it has moved.
  const name = await card.getByRole('heading').innerText();
  await card.getByRole('button', { name: 'Gérer' }).click();
  await expect(editor(page)).toContainText(name);
  return name;
}

/** Begins a new appointment from the calendar. */
async function begin(page: Page, kind: string): Promise<void> {
  await page.getByRole('button', { name: 'Aujourd’hui' }).click();
  await page.getByRole('button', { name: 'Ajouter', exact: true }).click();
  await page.locator('app-action-button').getByRole('button', { name: kind, exact: true }).click();
}

/** Tomorrow at eleven. */
async function pickTime(page: Page): Promise<void> {
  await editor(page).getByRole('button', { name: 'Date du rendez-vous' }).click();
  // Ionic may leave a closed sheet in the document with the class overlay-hidden; without the
  // filter the locator could match several.
  const pane = page.locator('ion-modal.sheet:not(.overlay-hidden)');
  const days = pane.locator('.drill-picker-day:not(.drill-picker-disabled)');
  // nth counts from zero and disabled days are left out, so this is the second day that can still
  // be chosen.
  await days.nth(1).click();
  // The picker asks twice, for the hour and then for the minutes within it, and both views have a
  // cell with 11:00. The second click works only once the first has changed the view.
  for (const view of ['hour', 'minute']) await pane.locator(`.drill-picker-${view}`, { hasText: '11:00' }).click();
  await expect(pane).toHaveCount(0);
}

/**
 * Hears requests from now on and gives back the live list, which is compared at the end of a test.
 */
const changes = (page: Page) => {
  const sent: string[] = [];
  page.on('request', (request) => {
    // The form is multipart: a field's value follows its name after an empty line. A body with
    // name="action", an empty line and set gives 'set'. Requests with 'get' only read and are left
    // out.
    const action = /name="action"\r\n\r\n(\w+)/.exec(request.postData() ?? '')?.[1];
    if (request.url().endsWith('/appointments/') && action && action !== 'get') sent.push(action);
  });
  return sent;
};

/** A secretary's new appointment for a patient on file, ready to be saved. Gives the changes that are sent. */
async function prepare(page: Page, sandbox: Sandbox): Promise<string[]> {
  await openAgenda(page, sandbox, 'secretaire@vantu.tn');
  const sent = changes(page);
  await begin(page, 'Consultation');
  await editor(page).locator('app-search-pane input').fill('amira');
  await editor(page).getByRole('button', { name: 'Amira Trabelsi' }).click();
  await pickTime(page);
  return sent;
}

test('a secretary books a patient on file, once however often she presses, and nothing closes the editor meanwhile', async ({
  page,
  sandbox,
}) => {
  const sent = await prepare(page, sandbox);

  // While the answer is held back, the keys could press the button again or close the editor. One
  // 'set' in the list at the end shows that none of them did.
  const letGo = await hold(page, { endpoint: 'appointments/', action: 'set' });
  await button(page, 'Enregistrer Rdv').click();
  for (const key of ['Enter', 'Escape', ' ']) await page.keyboard.press(key);
  await expect(editor(page)).toBeVisible();
  await letGo();
  await expect(page.getByText('Rendez-vous créé avec succès')).toBeVisible();
  await expect(page.locator('app-event-majr')).toHaveCount(0);
  expect(sent).toEqual(['set']);
});

test('an appointment whose answer got lost is changed by the next try, not made again, and its patient gets no second text of it', async ({
  page,
  sandbox,
  errors,
}) => {
  const sent = await prepare(page, sandbox);
  const texts = () => sandbox.world.outbox.where(({ way }) => way === 'sms').length;
  // slice copies the list, so the appointment made later isn't in it and can be told apart below
  // by identity.
  const before = { texts: texts(), appointments: sandbox.world.appointments.all().slice() };

  // The first fault loses the answer to the saving; the second makes the reads fail too, so the
  // editor can't look up what became of it. Both stay until the faults are deleted, before the
  // second try.
  for (const fault of [
    { action: 'set', lost: true },
    { action: 'get', status: 503, times: 100 },
  ])
    await page.request.post('/sandbox/faults', { data: { endpoint: 'appointments/', ...fault } });
  await button(page, 'Enregistrer Rdv').click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await editor(page).getByLabel('Informations supplémentaires').fill('Apporter la radio');
  await page.request.delete('/sandbox/faults');
  await button(page, 'Enregistrer Rdv').click();
  await expect(page.locator('app-event-majr')).toHaveCount(0);
  // Exactly one new appointment carrying the note of the second try proves that 'edit' reached the
  // one made by the lost 'set'. A second 'set' would give two entries and perhaps two texts.
  const made = sandbox.world.appointments.where((one) => !before.appointments.includes(one));
  expect({ sent, notes: made.map(({ info }) => info), texts: texts() - before.texts }).toEqual({
    sent: ['set', 'edit'],
    notes: ['Apporter la radio'],
    texts: 1,
  });
  // Takes the errors out of the list while checking them: 502 comes from the lost answer, 503 from
  // the failed reads.
  expect(errors.splice(0).every((error) => /50[23]/.test(error))).toBe(true);
});

test('a doctor moves an appointment, then cancels it', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  const sent = changes(page);
  const name = await manage(page, 'Confirmé');
  // As long as nothing has been changed there is nothing to save.
  await expect(button(page, 'Enregistrer Rdv')).toBeDisabled();
  await pickTime(page);
  // A message that is tapped meanwhile doesn't take the new time away unasked.
  await page.request.post('/sandbox/phone/push', { data: { type: '/statistique', title: 'Vantu', body: 'Vos chiffres', tapped: true } });
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await button(page, 'Enregistrer Rdv').click();
  await expect(page.getByText('Rendez-vous reporté avec succès')).toBeVisible();
  await page.getByRole('tab', { name: /^Agenda/ }).click();
  // A locator searches anew at each use, so this one still finds the card after the cancelling,
  // when its status has changed. The name alone might match other appointments of the same
  // patient.
  const moved = page.locator('app-listrdv article', { hasText: name }).filter({ hasText: '11:00' }).first();
  await moved.getByRole('button', { name: 'Gérer' }).click();
  await button(page, 'Annuler Rdv').click();
  await page.locator('app-dialog').getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.getByText('Rendez-vous annulé avec succès')).toBeVisible();
  await expect(moved).toContainText('Annulé');
  // A new time goes out as 'change', not as the 'edit' that a new note causes.
  expect(sent).toEqual(['change', 'cancel']);
});

test('a follow-up closes with its appointment once it is saved, and alone by its arrow', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  await page.locator('app-listrdv ion-select').click();
  await page.getByRole('radio', { name: 'Effectué' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Confirmer' }).click();
  // The list was narrowed to finished appointments above, since the follow-up starts from one of
  // those.
  await manage(page, 'Effectué');
  await button(page, 'Replanifier Rdv').click();
  await expect(editor(page)).toContainText('Planifier un rendez-vous');
  // The arrow takes away the follow-up only: one editor, that of the appointment, is left.
  await editor(page).getByRole('button', { name: 'Retour' }).click();
  await expect(page.locator('app-event-majr')).toHaveCount(1);
  await button(page, 'Replanifier Rdv').click();
  await expect(page.locator('app-event-majr')).toHaveCount(2);
  // The same button name, but now in the follow-up on top: the press tries to save and is refused
  // because no time is chosen. Choosing one clears the message.
  await button(page, 'Replanifier Rdv').click();
  await expect(page.getByText('les champs obligatoires sont indiqués')).toBeVisible();
  await pickTime(page);
  await expect(page.getByText('les champs obligatoires sont indiqués')).toBeHidden();
  await button(page, 'Replanifier Rdv').click();
  await expect(page.getByText('Rendez-vous créé avec succès')).toBeVisible();
  // Saving closes both editors, unlike the arrow before.
  await expect(page.locator('app-event-majr')).toHaveCount(0);
});

test('an unknown patient gets a teleconsultation at another price, and its link is offered', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  await begin(page, 'Téleconsultation');
  await editor(page).locator('app-search-pane input').fill('Zohra Nouvelle');
  // At once, before the bar has reported the name.
  await editor(page).getByRole('button', { name: 'pour ajouter' }).click();
  await editor(page).getByLabel('E-mail').fill('zohra@vantu.tn');
  await editor(page).getByRole('button', { name: 'Retour' }).click();
  await page.getByRole('button', { name: 'Continuer' }).click();
  await editor(page).getByRole('button', { name: 'Ajouter', exact: true }).click();
  await editor(page).getByRole('button', { name: 'Modifier le prix' }).click();
  const keys = page.locator('ion-modal.sheet:not(.overlay-hidden) app-telemed-price');
  // The 57 expected at the end shows that this key takes off one digit: a 5 is left, and the 7
  // goes behind it.
  await keys.getByRole('button', { name: 'Effacer' }).click();
  await keys.getByRole('button', { name: '7', exact: true }).click();
  await keys.getByRole('button', { name: 'Modifier prix' }).click();
  await expect(keys).toHaveCount(0);
  await pickTime(page);
  await button(page, 'Enregistrer Rdv').click();
  await expect(page.getByText('Partager le lien')).toBeVisible();
  // Read from the sandbox itself, since the page could show a price that was never saved.
  const made = sandbox.world.appointments.find((one) => one.given.name === 'Zohra Nouvelle');
  expect([made?.video?.feeTnd, made?.status]).toEqual([57, 'confirmed']);
});
