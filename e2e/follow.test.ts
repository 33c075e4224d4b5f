/*
 * Follows one code from a doctor's screen to a patient's phone and a message back. The doctor's
 * page stays open throughout, while the patient gets a browser context of his own. The code is
 * read from the pixels of the drawing and then typed into the patient's scanner, so the second
 * half depends on what the first really drew. `followLink` and `shortened` give the links to type
 * in and to compare with.
 */
import type { Locator } from '@playwright/test';
import jsqr from 'jsqr';
import { moveClock, startTestClock } from '../sandbox/world/clock.ts';
import { followLink, shortened } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { open, startAs } from './steps.ts';

test.use({ anotherServer: true });

/** What a phone held over this part of the screen reads. */
async function readCode(drawing: Locator): Promise<string | undefined> {
  // The picture goes into the page as base64 because the browser there can decode a PNG and hand
  // out its pixels.
  const picture = (await drawing.screenshot()).toString('base64');
  const { width, height, pixels } = await drawing.page().evaluate(async (png) => {
    const bitmap = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob());
    const canvas = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!;
    canvas.drawImage(bitmap, 0, 0);
    // Four numbers for each pixel, so a drawing of 100 by 100 gives 40,000. They travel as a plain
    // array and become a `Uint8ClampedArray` again for `jsqr`.
    return { width: bitmap.width, height: bitmap.height, pixels: [...canvas.getImageData(0, 0, bitmap.width, bitmap.height).data] };
  }, picture);
  // Without a code in the picture the result is `undefined`, and the comparison in the test fails.
  return jsqr.default(Uint8ClampedArray.from(pixels), width, height)?.data;
}

test('a doctor turns the follow service on, a patient scans his code, and hears from him', async ({ page, browser, sandbox }) => {
  const { world } = sandbox;
  const doctor = world.doctors.at(1001);
  // Turned off in the world before the page starts, so that the doctor has to go through the
  // activation.
  doctor.followService = false;
  // Types the content in place of a camera, on the doctor's page unless another one is given.
  const scan = async (code: string, at = page) => {
    await at.getByLabel('Contenu du code').fill(code);
    await at.getByRole('button', { name: 'Scanner', exact: true }).click();
  };

  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.waitForURL('**/doctor-dash');
  await open(page, '/parametre');
  await page.getByRole('button', { name: 'Vantu link' }).click();
  await page.getByRole('button', { name: 'VantuLink QR' }).click();
  const panel = page.locator('app-vantulink-preview');
  await panel.getByText('dans votre PLV').click();
  // The code of doctor 1002 is turned down first. The scanner then has to be opened again for the
  // doctor's own, 1001.
  await scan(followLink(world, 1002, 'plv'));
  await expect(page.getByText("C'est n'est-ce pas votre code QR")).toBeVisible();
  await panel.getByText('dans votre PLV').click();
  await scan(followLink(world, 1001, 'plv'));
  await expect(panel.locator('.drawing img')).toBeVisible();
  const code = await readCode(panel.locator('.drawing'));
  // What was scanned is the `plv` link, but the drawing has to carry the `qr` one, in its short
  // form.
  expect(code).toBe(shortened(world, followLink(world, 1001, 'qr')));

  // A context of its own keeps the patient's storage apart from the doctor's, so both stay signed
  // in. The clock is set before the page is made, since an init script only reaches documents
  // loaded after it.
  const phone = await browser.newContext();
  await phone.addInitScript(moveClock, startTestClock());
  const patient = await phone.newPage();
  await startAs(patient, sandbox, 'patient2@vantu.tn', { 'vantulink-activated': true });
  await patient.locator('app-scan-card button').click();
  // This is the text read from the doctor's drawing, not a link made anew.
  await scan(code!, patient);
  await expect(patient.getByText('Médecin ajouté avec succès !')).toBeVisible();
  await expect(patient.locator('app-favoris-slide').getByText('Salma Ben Youssef')).toBeVisible();

  await panel.getByRole('button', { name: 'Notifications' }).click();
  const notices = page.locator('app-vantulink-broadcast');
  await notices.getByLabel('Titre de la notification').fill('Congés');
  await notices.getByLabel('Texte de notification').fill('Le cabinet est fermé lundi.');
  await notices.getByRole('button', { name: 'Envoyer' }).click();
  await expect(notices.locator('article').first()).toContainText('Le cabinet est fermé lundi.');
  await open(patient, '/user-notification');
  await expect(patient.getByText('Le cabinet est fermé lundi.')).toBeVisible();
  // The test made this context itself, so it also closes it.
  await phone.close();
});
