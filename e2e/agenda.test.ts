/*
 * Drives the patient's list of appointments, and the page that a text message links to, against
 * the sandbox. The tests read the sandbox's world directly: it tells them which appointment to
 * look for and, at the end, whether the server's side has changed. Faults and held answers put the
 * screen into the moments when its own state and the server's differ. A wait for an answer is set
 * up before the tap that causes it, or a quick answer would be missed.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { appointmentLink } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { hold, open, start, startAs } from './steps.ts';

const agenda = (page: Page) => page.locator('app-user-agenda');
const cards = (page: Page) => agenda(page).locator('ion-content article');

/** The agenda of a patient who has appointments. */
async function openAgenda(page: Page, sandbox: Sandbox, path = '/user-agenda'): Promise<void> {
  // The home must have drawn its tiles before another address is opened, so that the agenda opens
  // above a finished page.
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').getByText('Rendez-vous').waitFor();
  await open(page, path);
  await expect(cards(page).first()).toBeVisible();
}

/** What the patient has still to come with a doctor, as the sandbox knows it. */
function coming(sandbox: Sandbox, status: 'requested' | 'confirmed', video: boolean) {
  // Takes the first match in the world's order, which need not be the next in time. `!!one.video`
  // makes an appointment without that field count as one at the practice. The sandbox's data must
  // hold a match, or the caller fails on `undefined`.
  const { world } = sandbox;
  const patient = world.patientBy('patient@vantu.tn');
  return world.appointments.find(
    (one) => one.patient === patient?.id && one.status === status && !!one.video === video && one.start.getTime() > Date.now(),
  )!;
}

test('a patient opens an appointment, writes to the doctor and reads the history', async ({ page, sandbox }) => {
  await openAgenda(page, sandbox);
  // The first card is a paid video appointment: it offers the waiting room and can't be cancelled.
  // The phone numbers and the chat open above the agenda, so each is closed again before the next
  // tap on the card.
  const paid = cards(page).first();
  await paid.getByRole('button').click();
  await expect(paid.getByRole('button', { name: "rejoindre la salle d'attente" })).toBeVisible();
  await expect(paid.getByRole('button', { name: 'Annuler rendez-vous' })).toHaveCount(0);
  await paid.getByRole('button', { name: 'Appeler' }).click();
  await expect(page.locator('app-user-doctor-tel ion-content ion-button').first()).toBeVisible();
  await page.locator('app-user-doctor-tel').getByRole('button', { name: 'Retour' }).click();
  await paid.getByRole('button', { name: 'Envoyer un message' }).click();
  const chat = page.locator('app-user-chat');
  await expect(chat.getByRole('log')).toBeVisible();
  await chat.getByRole('button', { name: 'Retour' }).click();

  await agenda(page).getByRole('button', { name: 'Historique' }).click();
  const history = page.locator('app-history-sheet');
  await expect(history.locator('article')).toHaveCount(5);
  await expect(history).toContainText('Effectué');
});

test('an appointment that opens at the foot of the screen is whole at once, so that nothing moves under the next tap', async ({
  page,
  sandbox,
}) => {
  await openAgenda(page, sandbox);
  // Picks the lowest card that is at least partly in view: in a window 640 high, one that begins
  // at 600 but not one at 700. It is measured in the very frame in which its content appears. An
  // `expect` from outside would try again until it fits and so miss a late jump.
  const whole = await agenda(page).evaluate(async (host) => {
    const card = [...host.querySelectorAll('article')].findLast((one) => one.getBoundingClientRect().top < innerHeight)!;
    card.querySelector('button')!.click();
    while (!card.querySelector('app-open-rdv')) await new Promise(requestAnimationFrame);
    return card.getBoundingClientRect().bottom <= innerHeight;
  });
  expect(whole).toBe(true);
});

test('an appointment is cancelled when the server says so, and only then', async ({ page, sandbox }) => {
  const { id } = coming(sandbox, 'confirmed', false);
  await openAgenda(page, sandbox, `/user-agenda?id=${id}`);
  const card = agenda(page).locator(`[data-rdv="${id}"]`);
  // Waits until the question is gone, because the second cancellation asks the same one and must
  // not find the old button.
  const cancel = async () => {
    await card.getByRole('button', { name: 'Annuler rendez-vous' }).click();
    await page.getByRole('button', { name: 'Oui' }).click();
    await expect(page.getByRole('button', { name: 'Oui' })).toHaveCount(0);
  };
  await page.request.post('/sandbox/faults', { data: { endpoint: 'patient/rdv/', action: 'cancel', body: { error: 'no' } } });
  // `newget` marks the request that loads the list. After the refusal the card is judged only when
  // the list has come anew, so `Confirmé` is the server's word and not a leftover.
  const reloaded = page.waitForResponse((response) => (response.request().postData() ?? '').includes('newget'));
  await cancel();
  await reloaded;
  await expect(card).toContainText('Confirmé');
  await expect(page.getByText('Le rendez-vous a été annulé...')).toHaveCount(0);
  let opened = 0;
  // Counts from here on, so the doctor's details loaded for the first opening stay out.
  // `Number(true)` adds 1 for each further load.
  page.on('request', (request) => (opened += Number(request.url().endsWith('/doctorDetails/'))));
  const again = page.waitForResponse((response) => (response.request().postData() ?? '').includes('newget'));
  await cancel();
  await expect(page.getByText('Le rendez-vous a été annulé...')).toBeVisible();
  await expect(card).toContainText('Annulé');
  await again;
  // The card for which the patient came has stayed open: it isn't opened anew.
  await expect(card.getByRole('button', { name: 'Envoyer un message' })).toBeVisible();
  expect(opened).toBe(0);
});

test('an appointment offers what it allows though its doctor could not be loaded, and him at another try', async ({
  page,
  sandbox,
  errors,
}) => {
  await openAgenda(page, sandbox);
  // Spoils one load of the doctor. Of the two taps below, the first closes the card and the second
  // opens it and asks again, this time with success.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'doctorDetails/', status: 500 } });
  const card = cards(page).first();
  await card.getByRole('button').click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await expect(card.getByRole('button', { name: 'rejoindre' })).toBeEnabled();
  for (let tap = 0; tap < 2; tap++) await card.getByRole('button').first().click();
  await expect(card.getByRole('button', { name: 'Envoyer un message' })).toBeEnabled();
  // Takes the expected error out of the list and checks that it was the only one.
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('the link of a text message shows the appointment to a visitor, who cancels it', async ({ page, sandbox }) => {
  const appointment = coming(sandbox, 'requested', false);
  const link = (launch: boolean) =>
    page.request.post('/sandbox/phone/link', { data: { url: appointmentLink(sandbox.world, appointment), launch } });
  // Handed over before the start, the link is what launches the app; the second one, with `launch`
  // false, reaches it while it runs.
  await link(true);
  await start(page);
  const preview = page.locator('app-rdv-preview');
  await expect(preview).toContainText("Il faut venir à l'heure");
  // Tapped once more, it takes the place of the first, which has a name once it has come in.
  await expect(page.getByRole('dialog', { name: 'Gérez mes RDV' })).toBeVisible();
  // Holds the element itself. The locator would find the second preview as soon as it is there,
  // and could not tell when the first has gone.
  const former = await preview.elementHandle();
  await link(false);
  await former!.waitForElementState('hidden');
  await expect(preview.getByRole('button', { name: 'Continuez avec Google' })).toBeVisible();
  await preview.getByRole('button', { name: 'Annuler rendez-vous' }).click();
  await page.getByRole('button', { name: 'Confirmer' }).click();
  await expect(page.getByText('Rendez-vous annulé avec succès')).toBeVisible();
  await expect(preview).toHaveCount(0);
  await expect(page).toHaveURL(/user-dashbord/);
  expect(appointment.status).toBe('cancelled');
});

test('a cancellation shows although its card was closed before the answer; a double tap answers no question', async ({ page, sandbox }) => {
  const { id } = coming(sandbox, 'confirmed', false);
  await openAgenda(page, sandbox, `/user-agenda?id=${id}`);
  const card = agenda(page).locator(`[data-rdv="${id}"]`);
  // The answer is held back until `letGo`, which leaves time to close the card in between. The
  // second tap of the double click must neither press `Oui` nor open a second question, hence no
  // dialog may remain after one answer.
  const letGo = await hold(page, { endpoint: 'patient/rdv/', action: 'cancel' });
  await card.getByRole('button', { name: 'Annuler rendez-vous' }).dblclick();
  await page.getByRole('button', { name: 'Oui' }).click();
  await expect(page.locator('app-dialog')).toHaveCount(0);
  await card.getByRole('button').first().click();
  await expect(card.getByRole('button', { name: 'Annuler rendez-vous' })).toHaveCount(0);
  await letGo();
  await expect(page.getByText('Le rendez-vous a été annulé...')).toBeVisible();
  await expect(card).toContainText('Annulé');
});
