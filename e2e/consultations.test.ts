/*
 * Follows video consultations through the pages of a patient and of a visitor without a login. The
 * patient's test is one chain: the unpaid appointment is paid, its medical file is saved after a
 * refused attempt, and another appointment leads into the waiting room. Accessibility is checked
 * at several stops on the way, where an empty list means that no barrier was found. What was saved
 * is read back from sandbox.world rather than from the page.
 */
import { barriers } from './accessibility.ts';
import { expect, test } from './sandbox.ts';
import { open, start, startAs } from './steps.ts';

test.use({ anotherServer: true });

test('a patient pays later, adds to his medical file and enters the waiting room', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await expect(page.locator('app-user-dashbord')).toBeVisible();
  await open(page, '/user-telemed-menu');
  expect(await barriers(page)).toEqual([]);
  await page.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
  const list = page.locator('app-user-telemed-rdv');
  // Found by its unpaid label, so this locator serves only until the payment, after which the row
  // no longer fits it.
  const owed = list.locator('app-rdv-row').filter({ hasText: 'Impayé' });
  await expect(owed).toBeVisible();
  expect(await barriers(page)).toEqual([]);
  await owed.getByRole('button').click();

  const detail = page.locator('app-user-telemed-detail-rdv');
  await detail.getByRole('button', { name: 'Payer les honoraires' }).click();
  await page.getByRole('button', { name: 'Effectuer un paiement' }).click();
  // The payment form stands in a frame, which locators of the page itself do not look into.
  await page.frameLocator('dialog iframe').getByRole('button', { name: 'Payer', exact: true }).click();
  const payment = page.locator('app-user-telemed-payment');
  await expect(payment.getByText('RDV valide')).toBeVisible();
  await payment.getByRole('button', { name: 'Retour' }).click();
  // The detail page was open before the payment, so it has to take over the new state when the
  // patient comes back to it.
  await expect(detail.getByText('RDV valide')).toBeVisible();

  const chooser = page.waitForEvent('filechooser');
  await detail.getByRole('button', { name: 'Ajouter un fichier' }).click();
  // The ending in capitals is deliberate input: such a file has to be accepted like one in small
  // letters.
  await (await chooser).setFiles({ name: 'analyse.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await detail.getByLabel('Remarques').fill('Allergie à la pénicilline');
  expect(await barriers(page)).toEqual([]);
  const save = detail.getByRole('button', { name: 'Enregistrer' });
  // Makes the server answer the next save with an error. The second save below succeeds, so the
  // fault is spent by the first.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'teleconsult', action: 'edit', body: { error: 'x' } } });
  // Scrolls with a duration of 0, so no animation is still moving the button when its place is
  // measured.
  await detail.locator('ion-content').evaluate((content: HTMLIonContentElement) => content.scrollToBottom(0));
  await save.click();
  // What says that it has failed leaves the button in sight.
  const failure = page.locator('app-status-dialog app-cnx');
  // Compares the button's lower edge with the upper edge of the message: a button at 600 with a
  // height of 44 ends at 644 and passes if the message begins at 660. A box is null while its
  // element is not shown, which gives false and another try.
  await expect
    .poll(async () => {
      const [button, bar] = [await save.boundingBox(), await failure.boundingBox()];
      return !!button && !!bar && button.y + button.height < bar.y;
    })
    .toBe(true);
  await save.click();
  await expect(page.getByText('Vos informations ont bien été enregistrées')).toBeVisible();
  await expect(detail).toBeHidden();
  const video = sandbox.world.appointments.where(({ video }) => video?.key === 'amira3owed')[0]?.video;
  // The reason was never typed here, so finding it shows that saving the remarks left the other
  // fields alone. One number in patientFiles stands for the one file added.
  expect(video).toMatchObject({ remarks: 'Allergie à la pénicilline', reason: 'Contrôle', patientFiles: [expect.any(Number)] });

  await list
    .locator('app-rdv-row')
    .filter({ hasText: '18:40' })
    .getByRole('button', { name: /salle d'attente/ })
    .click();
  await expect(page.locator('app-user-salle-attente').getByText('Votre consultation vidéo commence')).toBeVisible();
  await expect(list).toBeHidden();
});

test('a visitor is invited to log in, and finds a doctor for a video', async ({ page }) => {
  await start(page);
  await expect(page.locator('app-user-dashbord')).toBeVisible();
  await open(page, '/user-telemed-menu');
  const hub = page.locator('app-user-telemed-menu');
  await hub.getByRole('button', { name: 'Trouver un médecin' }).click();
  await hub.getByRole('button', { name: 'Login' }).click();
  // The login address carries the page the visitor came from and what he wanted there, with an
  // empty room.
  await expect(page).toHaveURL(/new-login\?from=user-telemed-menu&room=&route=prendRdv/);
  await open(page, '/user-telemed-doctors');
  const doctors = page.locator('app-user-telemed-doctors');
  // Typed in small letters although the heading has capitals, so the search must not depend on
  // case.
  await doctors.getByPlaceholder('Trouver un médecin...').fill('salma ben youssef');
  const found = doctors.locator('app-telemed-doctor');
  await expect(found).toHaveCount(1);
  expect(await barriers(page)).toEqual([]);
  await found.click();
  await expect(
    page
      .locator('app-user-doctor-detais')
      .getByRole('heading', { name: /Salma Ben Youssef/ })
      .first(),
  ).toBeVisible();
  await expect(page).toHaveURL(/type=1/);
});
