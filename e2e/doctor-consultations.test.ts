/*
 * Plays the doctor's side of video consultations against the sandbox: answering requests, filling
 * in a patient's file and sending documents, with failures and reloads in between. Most steps act
 * on the screen and then compare with `world`, which holds what the server really stored. The
 * tests that need something to go wrong register a fault or hold an answer first, and then make
 * the request that meets it. Several tests work on the appointment with the key `amira2paid`.
 */
import { barriers } from './accessibility.ts';
import { expect, test } from './sandbox.ts';
import { hold, open, start, startAs, stored, tokenOf } from './steps.ts';

test.use({ anotherServer: true });

test('a doctor accepts a request, sends a link, and fills in a patient’s file', async ({ page, sandbox }) => {
  const { world } = sandbox;
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.waitForURL('**/doctor-dash');
  await open(page, '/doctor-telemedcine');
  await page.getByRole('button', { name: 'Mes rendez-vous' }).click();

  const agenda = page.locator('app-doctor-telemed-agenda');
  const requests = agenda.locator('app-request-card');
  await expect(requests.first()).toBeVisible();
  expect(await barriers(page)).toEqual([]);
  // The baseline for the two acceptances below: with 5 requests, 4 must be left after the first
  // and 3 after the second. At least three are needed, because the focus check afterwards wants
  // one more to land on.
  const before = await requests.count();
  await requests.getByRole('button', { name: 'Accepter' }).last().click();
  await expect(page.getByText('Rendez-vous accepté...')).toBeVisible();
  await expect(requests).toHaveCount(before - 1);
  // Done by keyboard on purpose: the focused button disappears with its card, and focus has to
  // move to the next request instead of being lost.
  await requests.getByRole('button', { name: 'Accepter' }).first().press('Enter');
  await expect(requests).toHaveCount(before - 2);
  await expect(requests.getByRole('button', { name: 'Accepter' }).first()).toBeFocused();

  const card = agenda.locator('app-consultation-card').filter({ hasText: 'Amira Trabelsi' }).first();
  await card.getByRole('button', { name: 'Envoyer un SMS' }).click();
  await page.getByRole('button', { name: 'Envoyer', exact: true }).click();
  await expect(page.getByText('Message envoyé')).toBeVisible();
  // Counts messages that carry this appointment's code, so a second sending would fail here as
  // well as a missing one.
  expect(world.outbox.where(({ text }) => text.includes('Code amira2paid'))).toHaveLength(1);

  await card.getByRole('button', { name: /Amira Trabelsi/ }).click();
  const file = page.locator('app-telemed-fiche-patient');
  await file.getByLabel('Remarques').fill('Revoir le traitement');
  expect(await barriers(page)).toEqual([]);
  await file.getByRole('button', { name: 'Modifier' }).click();
  await expect(page.getByText('Modification avec succèss')).toBeVisible();
  await file.getByRole('tab', { name: 'Notes' }).click();
  await file.getByLabel('Notes privées').fill('Anxieuse');
  await file.getByRole('button', { name: 'Enregistrer la note' }).click();
  await expect(page.getByText("C'est noté")).toBeVisible();

  await file.getByRole('tab', { name: 'Documents' }).click();
  await file.getByRole('button', { name: 'Ajouter un document' }).click();
  const sending = page.locator('app-doctor-send-ordonnance');
  // The first one doesn't get through, and the second one's success doesn't hide it.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'uploadfile', body: { error: 'x' } } });
  // The first pass meets the fault set above and the second one uploads normally, so the order of
  // the two kinds decides which document is marked as not sent.
  for (const kind of ['Ordonnance', 'Echography']) {
    await sending.locator('ion-select').click();
    // The choice can open as a list of radio buttons or as an action sheet, and either is
    // accepted.
    await page
      .getByRole('radio', { name: kind })
      .or(page.locator('ion-action-sheet').getByRole('button', { name: kind, exact: true }))
      .click();
    // The wait starts before the click and is awaited after it. Started later, it could miss the
    // event and hang until the timeout.
    const chooser = page.waitForEvent('filechooser');
    await sending.getByRole('button', { name: 'Choisir un fichier' }).click();
    await (await chooser).setFiles({ name: `${kind}.PDF`, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
    await expect(sending.getByRole('button', { name: kind, exact: true })).toBeVisible();
    // The upload must be over before the next pass, or the two would overlap and the fault could
    // hit the other document.
    await expect(sending.getByLabel('Envoi du fichier')).toHaveCount(0);
  }
  // The check needs exactly one matching figure, so it fails if the second document is marked too.
  await expect(sending.locator('figure', { hasText: 'Non envoyé' })).toHaveText(/^Ordonnance/);
  await expect(page.locator('app-status-dialog app-cnx')).toBeVisible();
  expect(await barriers(page)).toEqual([]);
  await sending.getByRole('button', { name: 'Passer' }).click();
  await page.getByRole('button', { name: 'Continuer' }).click();
  await sending.getByRole('button', { name: 'Envoyer' }).click();
  await expect(page.getByText('Document(s) envoyé(s) avec succèss')).toBeVisible();
  await expect(file.getByRole('button', { name: 'Ordonnance' })).toBeVisible();

  const appointment = world.appointmentByKey('amira2paid')!;
  // `toMatchObject` ignores further fields of an object but compares arrays by length and order: a
  // third file, or the two swapped, would fail.
  expect(appointment.video).toMatchObject({
    remarks: 'Revoir le traitement',
    privateNote: 'Anxieuse',
    doctorFiles: [{ label: 'Ordonnance' }, { label: 'Echography' }],
  });
  // Polled, as this notice may come after the screen has reported success. The chat message on the
  // next line is expected to be there by then.
  await expect.poll(() => world.outbox.where(({ text }) => text.includes('vous a envoyé un ficher médical'))).toHaveLength(1);
  expect(world.messages.where(({ text }) => text === `ordonnance#${appointment.id}`)).toHaveLength(1);
});

test('documents are sent once, and told as sent when the patient knows of them, also when the app is closed in between', async ({
  page,
  sandbox,
  errors,
}) => {
  const { world } = sandbox;
  // The object is kept and read again on each call of `sent`, so the counts follow what the server
  // does to it later.
  const appointment = world.appointmentByKey('amira2paid')!;
  /** What has reached the patient: documents, messages and pushes. */
  const sent = () => [
    appointment.video!.doctorFiles.length,
    world.messages.where(({ text }) => text === `ordonnance#${appointment.id}`).length,
    world.outbox.where(({ text }) => text.includes('vous a envoyé un ficher médical')).length,
  ];
  const done = page.getByText('Document(s) envoyé(s) avec succèss');
  const failure = page.locator('app-status-dialog app-cnx');
  const panel = page.locator('app-doctor-send-ordonnance');
  const send = panel.getByRole('button', { name: 'Envoyer' });
  const fail = (fault: object) => page.request.post('/sandbox/faults', { data: fault });
  // Starts from the bar, so it works from the home screen after a fresh load. It ends with the
  // click that sends, so faults and holds have to be set before it is called.
  const choose = async () => {
    await page.locator('app-bar').getByRole('button', { name: 'Téléconsultations' }).click();
    const card = page.locator('app-consultation-card').filter({ hasText: 'Amira Trabelsi' }).first();
    await card.getByRole('button', { name: /Amira Trabelsi/ }).click();
    await page.locator('app-telemed-fiche-patient').getByRole('tab', { name: 'Documents' }).click();
    await page.getByRole('button', { name: 'Ajouter un document' }).click();
    const chooser = page.waitForEvent('filechooser');
    await panel.getByRole('button', { name: 'Choisir un fichier' }).click();
    await (await chooser).setFiles({ name: 'a.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
    await send.click();
  };

  await startAs(page, sandbox, 'docteur@vantu.tn');
  // Two failures are lined up. The first stores the documents but loses the answer; the second
  // refuses the message to the patient. Each is met by a different attempt below.
  await fail({ endpoint: 'teleconsult', action: 'docs', lost: true });
  await fail({ endpoint: 'inbox', action: 'send', status: 500 });
  await choose();
  // The documents are there, and nobody has said so; then the patient can't be told.
  for (const _ of ['docs', 'message']) {
    // The names in the loop only label the passes. Both times the failure shows and the counts
    // stay at 1, 0, 0: sending again after the lost answer must not store the document twice. The
    // third attempt then brings 1, 1, 1.
    await expect(failure).toBeVisible();
    expect(sent()).toEqual([1, 0, 0]);
    await expect(done).toHaveCount(0);
    await send.click();
  }
  await expect(done).toBeVisible();
  await expect(panel).toHaveCount(0);
  await expect.poll(sent).toEqual([1, 1, 1]);

  // The app is closed once the documents have arrived, and once the message has, before it hears of that.
  for (const [endpoint, action, arrived, all] of [
    ['teleconsult', 'docs', [2, 1, 1], [2, 2, 2]],
    ['inbox', 'send', [3, 3, 2], [3, 3, 3]],
  ] as const) {
    await page.goto('/');
    // Holds back the answer, not the request, so the server has already acted while the app still
    // waits. In the first round the counts go from 1, 1, 1 to 2, 1, 1 here, and to 2, 2, 2 after
    // the reload.
    const letGo = await hold(page, { endpoint, action });
    await choose();
    await expect.poll(sent).toEqual(arrived);
    // Reloading while the answer is held drops the page that was waiting for it. Nothing is
    // clicked afterwards, so the restarted app has to finish the sending from what it stored.
    await page.reload();
    await letGo();
    await expect(done).toBeVisible();
    await expect.poll(sent).toEqual(all);
  }
  await page.reload();
  await page.locator('app-telemed-bar').waitFor();
  // Nothing may be left to finish, otherwise a later start could send again.
  expect(await stored(page, 'sent-documents')).toEqual([]);
  // Takes the errors out of the shared array and accepts those that mention 500 or 502, which the
  // faults and the cut connections bring about. Any other error fails the test.
  expect(errors.splice(0).filter((error) => !/50[02]/.test(error))).toEqual([]);
});

test('requests are found by name or number, and a refused one leaves the list', async ({ page, sandbox }) => {
  // The stored language is Arabic, yet the buttons and notices below are expected in French.
  await start(page, { lang: 'ar', pays: 'tn', access_token: await tokenOf(sandbox, 'secretaire@vantu.tn') });
  await page.waitForURL('**/doctor-dash');
  await open(page, '/doctor-telemed-histo');
  const screen = page.locator('app-doctor-telemed-histo');
  const requests = screen.locator('app-request-card');
  await expect(requests.first()).toBeVisible();
  // A booking that comes in takes nobody away from them.
  await page.request.post('/sandbox/phone/push', { data: { type: '/agenda', title: 'Vantu', body: 'Nouveau rendez-vous' } });
  await expect(page.getByText('Nouveau rendez-vous')).toBeVisible();
  // Counted after the push has been shown, so the comparison at the end starts from the list as
  // the push left it.
  const [before, name] = [await requests.count(), await requests.last().locator('h3').innerText()];
  // Typed in lower case to show that the search ignores case. The name has to belong to one
  // request, as the next line expects a single hit.
  await screen.getByRole('searchbox').fill(name.toLowerCase());
  await expect(requests).toHaveCount(1);
  expect(await barriers(page)).toEqual([]);
  await requests.getByRole('button', { name: 'Refuser' }).click();
  await expect(page.getByText('Rendez-vous refusé')).toBeVisible();
  // The search is still filled in, so refusing its one hit leaves no result. Clearing it brings
  // back the others, one fewer than before.
  await expect(screen.getByText('Aucun résultat')).toBeVisible();
  await screen.getByRole('searchbox').fill('');
  await expect(requests).toHaveCount(before - 1);
});

test('a patient and his doctor write the same file, and neither loses a word', async ({ page: doctor, other: patient, sandbox }) => {
  await startAs(doctor, sandbox, 'docteur@vantu.tn');
  await startAs(patient, sandbox, 'patient@vantu.tn');
  await doctor.locator('app-bar').getByRole('button', { name: 'Téléconsultations' }).click();
  await doctor
    .locator('app-consultation-card')
    .filter({ hasText: 'Amira Trabelsi' })
    .first()
    .getByRole('button', { name: /Amira Trabelsi/ })
    .click();
  const file = doctor.locator('app-telemed-fiche-patient');
  // The doctor opens the file before the patient changes it, so his screen holds the old history
  // when he saves. The test depends on this order.
  await expect(file.getByLabel('Antécédents médicaux')).toHaveValue('Hypertension');

  await patient.locator('app-shortcut-tiles').waitFor();
  await open(patient, '/user-telemed-menu');
  await patient.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
  await patient.locator('app-rdv-row').filter({ hasText: '18:20' }).getByRole('button').first().click();
  const own = patient.locator('app-user-telemed-detail-rdv');
  await own.getByLabel('Antécédents médicaux').fill('Hypertension, ALLERGIE À LA PÉNICILLINE');
  await own.getByRole('button', { name: 'Enregistrer' }).click();
  // The patient's form closes after saving, and the doctor goes on only then, which makes his save
  // the later of the two.
  await expect(own).toHaveCount(0);

  // He changes the remarks alone. If his save wrote back the whole form, the old `Hypertension`
  // would replace the patient's longer text.
  await file.getByLabel('Remarques').fill('Revoir le traitement');
  await file.getByRole('button', { name: 'Modifier' }).click();
  // After his own save the doctor's field must show the patient's addition too, so the screen
  // takes over the merged file.
  await expect(file.getByLabel('Antécédents médicaux')).toHaveValue(/PÉNICILLINE/);
  await expect
    .poll(() => sandbox.world.appointmentByKey('amira2paid')?.video)
    .toMatchObject({ history: 'Hypertension, ALLERGIE À LA PÉNICILLINE', remarks: 'Revoir le traitement' });
});
