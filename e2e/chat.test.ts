/*
 * Plays conversations between doctors and patients in a real browser. A test signs in through
 * startAs, drives the page, and then checks what the page shows or what sandbox.world holds, which
 * is the same state that the server answers from. Messages reach the page in two ways: typed into
 * the chat, or put straight into the world by the test, with no second browser. Results that need
 * a round trip are polled, because the page shows its own side before the server has finished.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { sendMessage } from '../sandbox/world/happenings.ts';
import { expect, test } from './sandbox.ts';
import { hold, open, pressBrowser, startAs } from './steps.ts';

test.use({ anotherServer: true });

const chat = (page: Page) => page.locator('app-user-chat');
const log = (page: Page) => chat(page).getByRole('log');
/**
 * Leaves the file waiting in the chat and sends nothing; the caller presses Envoyer or checks what
 * becomes of a file that waits. The wait for the chooser has to begin before the click, because
 * the event fires during the click and would be missed afterwards. It is awaited only later, since
 * awaiting it first would block the click that causes it.
 */
async function attach(page: Page): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await chat(page).getByRole('button', { name: 'Joindre un fichier' }).click();
  await (await chooser).setFiles({ name: 'bilan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
}
/**
 * An address that the world does not know has no login, so reading its id throws here, before the
 * browser does anything.
 */
const loginOf = (sandbox: Sandbox, email: string) => sandbox.world.loginOf(email)!.id;

test('a patient reads what her doctor writes as it comes, and answers with a text and a file', async ({ page, sandbox }) => {
  const [doctor, patient] = [loginOf(sandbox, 'docteur@vantu.tn'), loginOf(sandbox, 'patient@vantu.tn')];
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.getByRole('button', { name: 'Messages' }).first().click();
  const card = page.locator('app-user-messages [app-conversation-card]').filter({ hasText: 'Ben Youssef' });
  // The card has to be unread at the start, or the check at the end that it is no longer so would
  // prove nothing.
  await expect(card).toHaveClass(/unread/);
  await card.click();
  await expect(log(page)).toContainText('Vous avez manqué un appel de Dr Salma Ben Youssef');
  // Opening the conversation marks the doctor's messages as read on the server a little later,
  // hence the poll until no unread one is left.
  await expect.poll(() => sandbox.world.messages.where((one) => one.from === doctor && one.to === patient && !one.read)).toEqual([]);

  // Written into the world while the chat is open and without a reload, so the text can only
  // appear if the page hears of it by itself. Being in the viewport also demands that the log
  // shows its end.
  sendMessage(sandbox.world, { from: doctor, to: patient, text: 'Vos résultats sont là.' });
  await expect(log(page).getByText('Vos résultats sont là.')).toBeInViewport();
  // A message that arrives in an open conversation counts as read too, without another tap.
  await expect.poll(() => sandbox.world.messages.where((one) => one.to === patient && one.from === doctor && !one.read)).toEqual([]);

  // The file and the text wait together and leave with one press of Envoyer.
  await attach(page);
  await chat(page).getByRole('textbox', { name: 'Message' }).fill('Merci docteur');
  await chat(page).getByRole('button', { name: 'Envoyer' }).click();
  await expect(log(page).getByText('Merci docteur')).toBeInViewport();
  // Older messages may carry the same label, so the last one is the file just sent.
  await expect(log(page).getByText('Télécharger document').last()).toBeInViewport();
  await expect(chat(page).getByRole('button', { name: 'Message vocal' })).toBeVisible();

  await chat(page).getByRole('button', { name: 'Retour' }).click();
  // A locator searches anew at each use, so card finds the row as it is after the return, now with
  // the attachment as its preview.
  await expect(card).toContainText('Pièce jointe');
  await expect(card).not.toHaveClass(/unread/);
});

test('a doctor opens a conversation from the inbox, and the appointment that it is about', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  // The login ends at this address; opening the inbox earlier would race with that navigation.
  await page.waitForURL('**/doctor-dash');
  await open(page, '/inbox');
  const inbox = page.locator('app-inbox');
  await inbox.locator('[app-conversation-card]').filter({ hasText: 'Amira Trabelsi' }).click();
  await expect(chat(page).locator('ion-header')).toContainText(/Rendez-vous le \d/);
  await log(page).getByRole('button', { name: 'Rendez-vous' }).first().click();
  // The same drawer shows the appointment first and the documents later, so the locator is reused
  // after the drawer has been closed and opened again.
  const drawer = chat(page).locator('app-chip-drawer');
  await expect(drawer).toContainText('Rendez-vous confirmé');
  await drawer.getByRole('button', { name: 'Gérer Rendez-vous' }).click();
  const editor = page.locator('app-event-majr');
  await expect(editor.getByRole('heading', { name: 'Amira Trabelsi' })).toBeVisible();
  await pressBrowser(page);
  // A count of zero asks for the editor to be gone from the page, not merely hidden.
  await expect(editor).toHaveCount(0);
  await log(page).getByRole('button', { name: '2 documents' }).click();
  await expect(drawer.getByRole('button', { name: /^Document/ })).toHaveCount(2);
  await pressBrowser(page);
  await expect(drawer).toHaveCount(0);
  await chat(page).getByRole('button', { name: 'Retour' }).click();
  await inbox.getByRole('button', { name: 'Ecrire votre message ici' }).click();
  await expect(chat(page)).toContainText('Hela Mansouri');
});

test('a long conversation opens at its end and goes back without a jump', async ({ page, sandbox }) => {
  const [doctor, patient] = [loginOf(sandbox, 'docteur2@vantu.tn'), loginOf(sandbox, 'patient@vantu.tn')];
  for (let number = 1; number <= 1000; number++) {
    // Two of three messages come from the doctor: 1 and 2 do, 3 is the patient's. They lie a
    // minute apart, number 1 being 999 minutes old and number 1000 sent now, so the order by time
    // is the order of the numbers.
    sandbox.world.messages.add({
      from: number % 3 ? doctor : patient,
      to: number % 3 ? patient : doctor,
      text: `Message ${number}`,
      sent: new Date(Date.now() - (1000 - number) * 60_000),
      read: true,
      question: null,
      appointment: null,
      files: [],
    });
  }
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, `/user-chat?id=${doctor}&nom=Dr%20Karim%20Jaziri`);
  await expect(log(page).getByText('Message 1000', { exact: true })).toBeInViewport();
  const rows = log(page).locator('app-message-row');
  // Only a part of the 1000 messages may stand in the page when it opens; the rest comes while
  // scrolling.
  expect(await rows.count()).toBeLessThan(200);
  for (let turn = 0; turn < 4; turn++) {
    const top = await rows.first().textContent();
    // The list counts its scroll position from its end: 0 is the newest message and older ones lie
    // at negative values. The full height as a negative number goes past the oldest loaded row,
    // and the browser stops at the limit.
    await log(page).evaluate((list) => list.scrollTo(0, -list.scrollHeight));
    // A new first row means that older messages were added above. Only then does it make sense to
    // look for the former top row.
    await expect.poll(() => rows.first().textContent()).not.toBe(top);
    // What was on top is still in view, or just above it.
    await expect(rows.filter({ hasText: top!.trim() }).first()).toBeInViewport();
  }
});

test('what a waiting patient writes is announced to his doctor once, stays marked until it is read, and his answer too', async ({
  page: doctor,
  other: patient,
  sandbox,
}) => {
  await startAs(patient, sandbox, 'patient@vantu.tn');
  await patient.locator('app-shortcut-tiles').waitFor();
  await open(patient, '/user-telemed-menu');
  await patient.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
  await patient
    .locator('app-rdv-row')
    .filter({ hasText: '18:20' })
    .getByRole('button', { name: /salle d'attente/ })
    .click();
  await patient.locator('app-user-salle-attente').waitFor();
  // The patient hears that the doctor comes: of a doctor who was there before her, nobody tells.
  await startAs(doctor, sandbox, 'docteur@vantu.tn');
  await doctor.locator('app-bar').getByRole('button', { name: 'Patients en attente' }).click();
  await patient.getByRole('button', { name: 'Écrire au médecin' }).click();
  const write = async (page: Page, text: string) => {
    await chat(page).getByRole('textbox', { name: 'Message' }).fill(text);
    await chat(page).getByRole('button', { name: 'Envoyer' }).click();
  };
  await write(patient, 'Je suis là');

  const [notice, marked] = [
    doctor.locator('app-new-message-card button'),
    doctor.getByRole('button', { name: 'Messagerie, nouveau message' }),
  ];
  // The card must be seen before its absence is checked, or the count of zero would already pass
  // before the message came. Nobody taps it here: it goes by itself and the mark on the button
  // stays.
  await expect(notice).toContainText('Je suis là');
  await expect(notice).toHaveCount(0);
  await expect(marked).toBeVisible();
  // The first card is gone, so a second message brings one that the doctor can tap. That opens the
  // conversation, and reading it takes the mark away.
  await write(patient, 'Vous me voyez ?');
  await notice.click();
  await expect(log(doctor).getByText('Vous me voyez ?')).toBeVisible();
  await expect(marked).toHaveCount(0);

  // The patient leaves both the chat and the waiting room, so the answer finds her outside the
  // conversation and has to be announced.
  await chat(patient).getByRole('button', { name: 'Retour' }).click();
  await patient.getByRole('button', { name: "Quitter la salle d'attente" }).click();
  await write(doctor, 'Un instant');
  // The channel and the push both tell of it.
  await expect.poll(() => sandbox.world.outbox.where(({ text }) => text === 'Un instant')).toHaveLength(1);
  // One outbox entry shows that the push went out; the text still stands only once on her screen.
  await expect(patient.getByText('Un instant')).toHaveCount(1);
});

test('who taps a message while a file waits to be sent is asked before that is lost', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, `/user-chat?id=${loginOf(sandbox, 'docteur@vantu.tn')}`);
  await attach(page);
  await expect(chat(page).locator('app-pending-files')).toBeVisible();
  // Plays a notification that the user has tapped and that leads to another page. The file must
  // already be waiting, or there would be nothing to ask about.
  await page.request.post('/sandbox/phone/push', { data: { type: '/user-agenda', detail: '{"id":"1"}', tapped: true } });
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await expect(chat(page).locator('app-pending-files')).toBeVisible();
});

test('who logs out while a file is still being sent is asked first, and it arrives if he stays', async ({ page, sandbox }) => {
  const before = sandbox.world.messages.size;
  // Set before the login so that the upload is caught whenever it starts. It stays unanswered
  // until letGo is called.
  const letGo = await hold(page, { endpoint: 'uploadfile' });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, `/user-chat?id=${loginOf(sandbox, 'docteur@vantu.tn')}`);
  await attach(page);
  await chat(page).getByRole('button', { name: 'Envoyer' }).click();
  // The upload is still held when the chat is left, so it has to outlive the page that began it.
  await chat(page).getByRole('button', { name: 'Retour' }).click();
  await open(page, '/user-profil');
  await page.locator('app-user-profil').getByRole('button', { name: 'Se déconnecter' }).click();
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await letGo();
  // The file went without a text to look for, so the number of messages tells of its arrival: one
  // more than before.
  await expect.poll(() => sandbox.world.messages.size).toBe(before + 1);
});
