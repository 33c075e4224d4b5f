/*
 * Follows a doctor's changes from the editor to the page that patients see. Everything is edited
 * in one session over several tabs and saved once at the end, so a change must survive the move
 * from tab to tab. The outcome is checked three times: in the editor, in the sandbox's world, and
 * after signing out, on the public page. The doctor is the world's live object, so the values to
 * compare with are read before anything is changed.
 */
import { barriers } from './accessibility.ts';
import { expect, test } from './sandbox.ts';
import { open, openMenu, startAs } from './steps.ts';

test('a doctor changes his name, hours, an act and a photo, and patients see it', async ({ page, sandbox }) => {
  const { world } = sandbox;
  const doctor = world.doctorBy('docteur@vantu.tn')!;
  const photos = doctor.photos.length;
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-agenda').waitFor();
  await open(page, '/new-profil');
  const editor = page.locator('app-new-profil');
  const tab = (name: string) => editor.getByRole('tablist', { name: 'Profil' }).getByRole('tab', { name, exact: true });
  // The CSS selector also finds a panel that is hidden from the accessibility tree, which a search
  // by role would pass over. The name stands unquoted in it, so it must be a single word.
  const panel = (name: string) => editor.locator(`.panel[aria-label=${name}]`);

  await panel('Compte').getByLabel('Nom', { exact: true }).fill('Ben Salah');
  await tab('Actes').click();
  const act = panel('Actes').locator('ion-toggle').last();
  const before = doctor.acts.at(-1)!.active;
  await act.click();
  // It lies over the switches that it covers.
  await editor.getByRole('button', { name: 'Enregistrer', exact: true }).click({ trial: true });

  await tab('Horaires').click();
  const monday = panel('Horaires').getByRole('group', { name: 'Lundi' });
  // A double day has two spans; the one that ends at 18:00 is moved to 19:00 here and read again
  // on the public page.
  await monday.getByRole('radio', { name: 'Double' }).click();
  await monday.getByRole('button', { name: 'À 18:00' }).click();
  const clock = page.locator('app-date-choice');
  const hours = clock.locator('ion-picker-column').first();
  await hours.getByText('19', { exact: true }).click();
  // The wheel is still turning: it gives what stands in its middle.
  await expect(hours.locator('.option-active')).toHaveText('19');
  await clock.getByRole('button', { name: 'Confirmer' }).click();
  await expect(monday.getByRole('button', { name: 'À 19:00' })).toBeVisible();
  // The check runs while the hours are open, with the changed time already in place.
  expect(await barriers(page)).toEqual([]);

  await tab('Cabinet').click();
  // The wait for the file dialog has to exist before the click that opens it, and is therefore
  // awaited only afterwards.
  const chooser = page.waitForEvent('filechooser');
  await editor.getByRole('button', { name: 'Ajouter une photo' }).click();
  await (
    await chooser
  ).setFiles({
    name: 'salle.png',
    mimeType: 'image/png',
    buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64'),
  });
  // The photo shows in the editor before it is saved; the public page must have the same number
  // later.
  await expect(panel('Cabinet').getByRole('button', { name: /^Photo \d/ })).toHaveCount(photos + 1);
  await editor.getByRole('button', { name: 'Enregistrer', exact: true }).click();
  await expect(editor.getByText('Profil modifié avec succès...')).toBeVisible();
  await expect(editor.getByRole('heading', { name: /Ben Salah/ })).toBeVisible();
  expect(doctor.acts.at(-1)!.active).toBe(!before);

  await openMenu(page);
  await page.getByRole('button', { name: 'Se déconnecter' }).click();
  await page.waitForURL('**/new-login');
  // Nobody is signed in any more, and the address carries nothing but the doctor's id, so name,
  // hours and photos have to come from the server.
  await open(page, `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: String(doctor.id) }))}`);
  const profile = page.locator('app-user-doctor-detais');
  await expect(profile.getByRole('heading', { name: 'Salma Ben Salah' })).toBeVisible();
  await profile.getByRole('tab', { name: 'Présentation' }).click();
  // Attached is enough, because the hours may lie in a part of the page that is not showing.
  // Several days can have the same span, hence the first.
  await expect(profile.getByText('14:00 -> 19:00').first()).toBeAttached();
  await expect(profile.getByRole('button', { name: /photo/i })).toHaveCount(photos + 1);
});
