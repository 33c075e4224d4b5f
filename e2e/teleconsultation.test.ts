/*
 * Plays a patient and a doctor on two pages against one sandbox, whose world the tests also read
 * directly. The first two tests take a teleconsultation from booking to payment, and from the
 * waiting room through the call to the prescription; the third asks for a payout on the doctor's
 * page alone. What one side does is then looked for on the other side's screen or in the world.
 * Within a test the order is fixed, since a step works on what the one before it has brought
 * about.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { dayTime } from '../sandbox/world/dates.ts';
import { barriers } from './accessibility.ts';
import { expect, test } from './sandbox.ts';
import { open, startAs } from './steps.ts';

// Camera and microphone are granted beforehand: the browser's own permission prompt lies outside
// the page, where no locator could answer it.
test.use({ anotherServer: true, permissions: ['camera', 'microphone'] });

const dentist = ({ world }: Sandbox) => world.doctorBy('docteur3@vantu.tn')!;

/** A patient's own list of teleconsultations, and the one that begins then. */
async function consultationAt(patient: Page, start: Date) {
  await open(patient, '/user-telemed-menu');
  await patient.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
  // The row is found by its time and the number of its day. A day that ends in `05` gives `5`,
  // which is found in a row that writes `5 juin` as well as in one that writes `05`.
  const [day, time] = dayTime(start).split(' ');
  return patient
    .locator('app-rdv-row')
    .filter({ hasText: time })
    .filter({ hasText: String(Number(day?.slice(-2))) });
}

test('a teleconsultation is booked, accepted and paid, and the money stands in the doctor’s wallet', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  const { world } = sandbox;
  const hela = dentist(sandbox);
  await startAs(patient, sandbox, 'patient@vantu.tn');
  await startAs(doctor, sandbox, 'docteur3@vantu.tn');
  await patient.locator('app-user-dashbord').waitFor();
  await open(patient, `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: hela.id }))}&index=1&type=1`);
  const [times, next] = [patient.locator('app-user-calander .times button'), patient.locator('app-user-calander ion-button')];
  // Either a time is on offer or the button that leads on to one. `or` waits for whichever comes,
  // and `first` is needed because both may match, which strict mode refuses.
  await times.or(next).first().waitFor();
  // `isVisible` answers at once without waiting, so this can only stand after the wait above.
  if (await next.isVisible()) await next.click();
  await times.first().click();
  const form = patient.locator('app-user-rdv-infodv-patient');
  // The patient's own name has come.
  await expect(form.getByLabel('Nom et prénom')).toHaveValue(/Amira/);
  // Filled only after the form has put in its own value, which might otherwise come late and
  // overwrite this one. The added word makes the booking easy to find again, in the world and on
  // the doctor's cards.
  await form.getByLabel('Nom et prénom').fill('Amira Trabelsi, toux');
  await form.getByRole('button', { name: 'Soumettre' }).click();
  await expect(patient.locator('app-user-rdv-sucess').getByText('Contactez votre médecin')).toBeVisible();
  const rdv = world.appointments.find((one) => one.given.name === 'Amira Trabelsi, toux')!;

  // The doctor accepts, and the patient pays.
  await doctor.locator('app-bar').getByRole('button', { name: 'Téléconsultations' }).click();
  const request = doctor.locator('app-request-card').filter({ hasText: 'Amira Trabelsi, toux' });
  await request.getByRole('button', { name: 'Accepter' }).click();
  // The card's going shows that the doctor's answer has been taken, before the patient sets out to
  // pay.
  await expect(request).toHaveCount(0);
  await patient.locator('app-user-rdv-sucess').getByRole('button', { name: 'Passer' }).click();
  // A panel that is still closing takes the way back for its own.
  await expect(patient.locator('app-user-rdv-sucess')).toHaveCount(0);
  const row = await consultationAt(patient, rdv.start);
  await row.getByRole('button').first().click();
  const detail = patient.locator('app-user-telemed-detail-rdv');
  await detail.getByRole('button', { name: 'Payer les honoraires' }).click();
  // A locator is looked up at each use, so the same one serves again after the bank's dialog has
  // been closed.
  const pay = patient.getByRole('button', { name: 'Effectuer un paiement' });
  await pay.click();
  // Who leaves the bank's page is back where he can pay.
  await patient.locator('dialog iframe').waitFor();
  await patient.keyboard.press('Escape');
  await pay.click();
  // Locators of the page don't look into an iframe; the bank's button has to be asked for through
  // the frame. `exact` keeps out longer names that merely contain the word.
  await patient.frameLocator('dialog iframe').getByRole('button', { name: 'Payer', exact: true }).click();
  const payment = patient.locator('app-user-telemed-payment');
  await expect(payment.getByText('RDV valide')).toBeVisible();

  await doctor.locator('app-bar').getByRole('button', { name: 'Portefeuille' }).click();
  await expect(doctor.getByText(/Payement réalisé par/).filter({ hasText: 'Amira Trabelsi, toux' })).toBeVisible();
});

test('a patient waits, is called and treated, and finds the prescription in his messages', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  // The same object is read again after the prescription was sent, so it has to be the world's own
  // record and no earlier copy.
  const rdv = sandbox.world.appointmentByKey('amira2paid')!;
  await startAs(patient, sandbox, 'patient@vantu.tn');
  await startAs(doctor, sandbox, 'docteur@vantu.tn');
  await patient.locator('app-user-dashbord').waitFor();
  await (await consultationAt(patient, rdv.start)).getByRole('button', { name: /salle d'attente/ }).click();
  await patient.locator('app-user-salle-attente').waitFor();
  // The patient walks off to the dashboard, and the doctor's list still has to show the patient as
  // connected.
  await open(patient, '/user-dashbord');
  await doctor.locator('app-bar').getByRole('button', { name: 'Patients en attente' }).click();
  const waits = doctor.locator('app-waiting-patients');
  await expect(waits.getByText('Patient connecté')).toBeVisible();
  // An empty list means that no barrier was found. It is asked for in three states: the waiting
  // list, the ringing call, and the question after the call.
  expect(await barriers(doctor)).toEqual([]);
  // A double tap, after which everything goes on as after a single one: were there two call
  // screens, the strict locators below would fail.
  await waits.getByRole('button', { name: 'Appel vidéo' }).dblclick();
  const call = doctor.locator('app-doctor-call');
  await expect(call.getByText('Appel en cours...')).toBeVisible();
  expect(await barriers(doctor)).toEqual([]);
  // A small phone with large letters still shows how to end it.
  const letters = (size: string) => doctor.evaluate((fontSize) => Object.assign(document.documentElement.style, { fontSize }), size);
  await doctor.setViewportSize({ width: 320, height: 568 });
  await letters('150%');
  // A ratio of 1 asks for the whole button; by default a sliver of it in view would do.
  await expect(call.getByRole('button', { name: 'Raccrocher' })).toBeInViewport({ ratio: 1 });
  await letters('');
  await doctor.setViewportSize({ width: 390, height: 844 });
  // The phone's back key doesn't end a call.
  await doctor.keyboard.press('Escape');
  // The patient has looked around meanwhile: the button back into the waiting room lies under the call, not over its answer.
  const answer = patient.getByRole('button', { name: 'Répondre' });
  await answer.waitFor();
  // Asks the browser what lies topmost at the middle of the button. For one at 300, 700 that is 60
  // wide and high, this is the point 330, 730. `false` means that something else covers it there.
  expect(
    await patient.locator('app-call-button button').evaluate((button) => {
      const { x, y, width, height } = button.getBoundingClientRect();
      return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    }),
  ).toBe(false);
  await answer.click();
  const room = doctor.locator('[data-conference] iframe').contentFrame();
  await expect(room.getByText('Amira Trabelsi').last()).toBeVisible();
  // The conference has its own frame, and joining it must put neither the patient's name nor a
  // token into the address of the doctor's page.
  expect(doctor.url()).not.toMatch(/Amira|id_token/);

  // The patient leaves, and the doctor's room closes, too.
  await expect(patient.locator('app-user-call-reserve')).toHaveCount(0);
  await patient.locator('[data-conference] iframe').contentFrame().getByRole('button', { name: 'Raccrocher' }).click();
  await expect(doctor.getByText('Vous avez terminé la consultation')).toBeVisible();
  await expect(doctor.locator('[data-conference]')).toHaveCount(0);
  expect(await barriers(doctor)).toEqual([]);
  await doctor.getByRole('button', { name: 'Oui' }).dblclick();

  // The doctor sends the prescription, and the patient finds it in his messages.
  const documents = doctor.locator('app-doctor-send-ordonnance');
  await documents.locator('ion-select').click();
  // The select's choices may be buttons or radios; either is taken.
  await doctor
    .getByRole('button', { name: 'Ordonnance' })
    .or(doctor.getByRole('radio', { name: 'Ordonnance' }))
    .click();
  // Listening starts before the click, and the promise is awaited only afterwards. The other way
  // round, the event could pass before anybody listens.
  const chooser = doctor.waitForEvent('filechooser');
  await documents.getByRole('button', { name: 'Choisir un fichier' }).click();
  await (await chooser).setFiles({ name: 'sirop.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await documents.getByRole('button', { name: 'Envoyer' }).dblclick();
  await expect(documents).toHaveCount(0);
  // One file, although the button was tapped twice.
  expect([rdv.status, rdv.video?.held, rdv.video?.doctorFiles.length]).toEqual(['done', 0, 1]);
  await open(patient, '/user-messages');
  await patient
    .locator('app-user-messages')
    .getByRole('button')
    .filter({ hasText: sandbox.world.doctors.at(rdv.doctor).last.fr })
    .first()
    .click();
  await patient
    .getByRole('button', { name: /vous a envoyé une ordonnance/ })
    .last()
    .click();
  await expect(patient.locator('app-user-telemed-detail-rdv').getByRole('button', { name: 'Ordonnance' })).toBeVisible();
});

test('a doctor has the money that she earned sent to her bank', async ({ page: doctor, sandbox }) => {
  await startAs(doctor, sandbox, 'docteur3@vantu.tn');
  await doctor.locator('app-bar').getByRole('button', { name: 'Portefeuille' }).click();
  await doctor.getByRole('button', { name: 'Demander un virement' }).click();
  await doctor.locator('app-list-transaction').getByRole('button', { name: 'Nouvelle demande' }).click();
  await doctor.getByRole('button', { name: 'OK', exact: true }).click();
  const payout = doctor.locator('app-transaction-request');
  await payout.getByLabel('Veuillez indiquer le montant').fill('100');
  await payout.getByRole('button', { name: 'Envoyer' }).dblclick();
  await payout.getByRole('button', { name: 'Suivant' }).click();
  const gallery = doctor.waitForEvent('filechooser');
  await payout.getByRole('button', { name: 'Sélectionnez un document' }).click();
  // The picture is handed over from memory, so nothing has to lie on the disk, and its name has an
  // accent in it.
  await (
    await gallery
  ).setFiles({
    name: 'signé.png',
    mimeType: 'image/png',
    buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64'),
  });
  await payout.getByRole('button', { name: 'Envoyer' }).dblclick();
  await expect(payout.getByRole('heading', { name: 'Vérification' })).toBeVisible();
  // One row for this doctor shows that the double taps on both steps made a single request. The
  // copy is reduced to whether there is one, which keeps its content out of the comparison.
  expect(
    sandbox.world.payouts
      .where((one) => one.doctor === dentist(sandbox).id)
      .map(({ amount, status, signedCopy }) => [amount, status, !!signedCopy]),
  ).toEqual([[100, 'PENDING', true]]);
  await payout.getByRole('button', { name: "d'accord" }).click();
  await expect(doctor.locator('app-list-transaction').getByText('Vous avez une demande en cours')).toBeVisible();
});
