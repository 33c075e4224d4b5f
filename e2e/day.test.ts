/*
 * Walks one appointment through three pages that share one sandbox: the patient books, the
 * secretary confirms, the patient follows the link from the text message, and the doctor replies
 * to the question asked at booking. Each step uses what the one before it left behind, so the
 * order can't change. Checks go through the screens, and through the sandbox's `world` where the
 * stored status or the outbox matters.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { open, start, tokenOf } from './steps.ts';

const doctorsTimes = (page: Page) => page.locator('app-user-calander .times button');

/** The next free time of a doctor, from his profile. */
async function chooseTime(page: Page, doctor: number, video = false): Promise<void> {
  await open(
    page,
    `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: String(doctor) }))}&index=1${video ? '&type=1' : ''}`,
  );
  const next = page.locator('app-user-calander ion-button');
  // Waits for whichever comes first, a time or the button that leads to one. `isVisible` below
  // answers at once without waiting, so asking it before the calendar has rendered would skip a
  // needed click.
  await doctorsTimes(page).first().or(next).first().waitFor();
  if (await next.isVisible()) await next.click();
  await doctorsTimes(page).first().click();
}

/** Reads the text message that confirms an appointment, and taps the link in it. */
async function readConfirmation(page: Page, { world }: Sandbox, phone: string, token?: string): Promise<void> {
  // Takes the newest message to exactly this number. With none, the empty string makes the
  // `expect` fail on readable text instead of throwing on `undefined`.
  const text =
    world.outbox
      .all()
      .filter(({ to }) => to === phone)
      .at(-1)?.text ?? '';
  expect(text).toContain('est confirmé');
  // The pattern takes the link up to the next white space, so words after it are left out.
  await page.request.post('/sandbox/phone/link', { data: { url: /https?:\S+/.exec(text)?.[0], token } });
}

test('a visitor books, the secretary confirms, and patient and doctor write to each other', async ({
  page: patient,
  other: doctor,
  another: secretary,
  sandbox,
}) => {
  const { world } = sandbox;
  const salma = world.doctorBy('docteur@vantu.tn')!;
  await start(doctor, { lang: 'fr', pays: 'tn', access_token: await tokenOf(sandbox, 'docteur@vantu.tn') });
  await start(secretary, { lang: 'fr', pays: 'tn', access_token: await tokenOf(sandbox, 'secretaire@vantu.tn') });
  const waiting = secretary.getByRole('button', { name: 'RDV en attente' });
  // Read before the booking, since the check further down is relative: if the button shows 4 now,
  // it must contain 5 once the visitor has booked.
  const count = Number(/\d+/.exec(await waiting.innerText())?.[0]);

  await start(patient);
  await patient.waitForURL('**/user-dashbord');
  await chooseTime(patient, salma.id);
  const form = patient.locator('app-user-rdv-infodv-patient');
  await form.getByLabel('Nom et prénom').fill('Zohra Belhassen');
  await form.getByLabel('Numéro de téléphone').fill('+216 20 556 677');
  await form.getByRole('button', { name: 'Soumettre' }).click();
  const booked = patient.locator('app-user-rdv-sucess');
  await booked.getByLabel('E-mail ou numéro de téléphone').fill('patient2@vantu.tn');
  await booked.getByLabel('Mot de passe', { exact: true }).fill('vantu123');
  await booked.getByRole('button', { name: 'Se connecter' }).click();
  await booked.getByLabel('Écrivez votre message ici...').fill('Dois-je venir à jeun ?');
  await booked.getByRole('button', { name: 'Envoyer un message' }).click();
  // The secretary's part starts once this screen has gone, after the patient has logged in and
  // sent the question from it.
  await expect(booked).toHaveCount(0);

  // The practice is told at once, and its secretary says yes.
  await expect(waiting).toContainText(String(count + 1));
  await waiting.click();
  await secretary.getByRole('searchbox').fill('Belhassen');
  await secretary
    .getByRole('article')
    .filter({ hasText: 'Zohra Belhassen' })
    .first()
    .getByRole('button', { name: 'Confirmer', exact: true })
    .click();
  // The click returns before the server has necessarily stored the answer, so the status is
  // polled. The text message is read after this, because it follows from the confirmation.
  await expect.poll(() => world.appointments.find(({ given }) => given.name === 'Zohra Belhassen')?.status).toBe('confirmed');

  // A text message says so, and its link shows the appointment.
  await readConfirmation(
    patient,
    sandbox,
    '20556677',
    world.pushDevices.find(({ login }) => login === world.loginOf('patient2@vantu.tn')!.id)?.token,
  );
  await expect(patient.locator('app-rdv-preview')).toContainText('Dr Salma Ben Youssef');
  await patient.locator('app-rdv-preview').getByRole('button', { name: 'Gérer mes rendez-vous' }).click();
  await patient.waitForURL('**/user-agenda');

  // The doctor answers what was asked.
  await doctor.getByRole('tab', { name: 'Messages' }).click();
  // The card is picked by the question the patient typed while booking, which ties this step to
  // that message.
  await doctor.locator('app-inbox [app-conversation-card]').filter({ hasText: 'Dois-je venir à jeun' }).click();
  await doctor.locator('app-user-chat').getByRole('textbox', { name: 'Message' }).fill('Non, un petit-déjeuner léger suffit.');
  await doctor.locator('app-user-chat').getByRole('button', { name: 'Envoyer' }).click();
  await open(patient, '/user-messages');
  await patient.locator('app-user-messages [app-conversation-card]').first().click();
  await expect(patient.getByRole('log')).toContainText('un petit-déjeuner léger');
});
