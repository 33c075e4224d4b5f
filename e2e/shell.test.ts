/*
 * Checks what surrounds the screens: the choice of language and country, the role menu, signing
 * out, an ended session, and notices that reach somebody on another screen. Each test starts the
 * app with chosen storage, then steers the sandbox over HTTP: a posted fault makes an endpoint
 * fail, a posted push plays a message on the phone. A fault has to be posted before the tap that
 * sends the request. Where refusals are provoked, the test takes the browser's errors out of the
 * shared list and counts them.
 */
import type { Page } from '@playwright/test';
import { io } from 'socket.io-client';
import { teleconsultRecord } from '../sandbox/world/views/teleconsult.ts';
import { expect, test } from './sandbox.ts';
import { openMenu, start, startAs, stored, tokenOf } from './steps.ts';

/** The phone's back button. */
const pressBack = (page: Page) => page.keyboard.press('Escape');

test('the first start asks for language and country, then opens the home', async ({ page }) => {
  // The empty object replaces the default French and Tunisia, so the app finds neither a language
  // nor a country.
  await start(page, {});
  const chooser = page.locator('app-select-pays');
  await chooser.getByRole('button', { name: 'العربية' }).click();
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  // The back button must not get rid of the chooser: the taps that follow still need it. Its
  // buttons go by their Arabic names from here on, before the choice is confirmed.
  await pressBack(page);
  await chooser.getByRole('button', { name: 'اختر بلدك' }).click();
  await chooser.getByRole('button', { name: 'المغرب' }).click();
  await chooser.getByRole('button', { name: 'يثبت' }).click();
  await page.waitForURL('**/user-dashbord');
  await expect(chooser).toBeHidden();
  expect([await stored(page, 'lang'), await stored(page, 'pays')]).toEqual(['ar', 'ma']);
  expect((await openMenu(page)).slice(0, 2)).toEqual(['الرئيسية', 'الأطباء']);
  await expect(page.locator('app-role-menu').getByText('المغرب')).toBeVisible();
});

test('a visitor changes the language from the menu; one whose texts are few keeps the French menu', async ({ page }) => {
  await start(page, { lang: 'en', pays: 'tn' });
  await page.waitForURL('**/user-dashbord');
  // Compares order and number as well as names. The language is English, yet the entries are
  // French, and the country's entry follows the stored pays.
  expect(await openMenu(page)).toEqual([
    'Accueil',
    'Médecins',
    'Pharmacies',
    'Médicaments',
    'Questions médicales',
    'Magazine',
    'Assistance technique',
    'Évaluer',
    'Langue',
    'Tunisie',
    'Authentification',
  ]);
  await page.getByRole('button', { name: 'Langue' }).click();
  const chooser = page.locator('app-select-pays');
  await chooser.getByRole('button', { name: 'العربية' }).click();
  await chooser.getByRole('button', { name: 'يثبت' }).first().click();
  await expect(chooser).toBeHidden();
  // The last entry stood as Authentification before; its Arabic text shows that the menu was
  // redrawn without a restart.
  expect((await openMenu(page)).at(-1)).toBe('انشاء حساب');
});

test('a patient signs out from his menu, and the way back leads to none of his screens', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient2@vantu.tn');
  await page.getByRole('button', { name: 'Menu' }).click();
  const menu = page.locator('app-role-menu');
  await expect(menu.getByText('Youssef Gharbi')).toBeVisible();
  await menu.getByRole('button', { name: 'Mes messages' }).click();
  await page.waitForURL('**/user-messages');
  // openMenu leaves the menu open after reading its entries, so the next tap can go straight to
  // one of them.
  expect(await openMenu(page)).toHaveLength(16);
  await menu.getByRole('button', { name: 'Se déconnecter' }).click();
  await page.waitForURL('**/new-login');
  // The outlet can keep earlier pages in the document beneath the current one. A count of one
  // shows that the patient's screens are gone, not just covered.
  await expect(page.locator('ion-router-outlet > .ion-page')).toHaveCount(1);
  await pressBack(page);
  await expect(page.getByText('Appuyez à nouveau pour quitter Vantu')).toBeVisible();
  await expect(page.getByText('Mes messages')).not.toBeInViewport();
});

test('a report stays in the form when it fails and when the session has ended; who leaves it leaves nothing behind', async ({
  page,
  sandbox,
  errors,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.waitForURL('**/user-dashbord');
  await openMenu(page);
  await page.locator('app-role-menu').getByRole('button', { name: 'Assistance technique' }).click();
  const form = page.locator('app-staff-technique');
  // Sent while still empty, so the form itself has to name the missing details.
  await form.getByRole('button', { name: 'Envoyer' }).click();
  await expect(page.getByText('Détails obligatoire')).toBeVisible();
  await form.getByLabel('Numéro téléphone').fill('20 123 4567');
  await expect(form.getByLabel('Numéro téléphone')).toHaveValue('20 123 4567');
  await form.getByLabel('Description').fill('La carte est vide');

  await page.request.post('/sandbox/faults', { data: { endpoint: 'support', status: 500 } });
  await form.getByRole('button', { name: 'Envoyer' }).click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  // Leaving with text in the form brings up a question first; staying must keep the text.
  await form.getByRole('button', { name: 'Retour' }).click();
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await expect(form.getByLabel('Description')).toHaveValue('La carte est vide');
  await expect(page.getByText('Vous aurez une réponse')).toBeHidden();

  const again = page.locator('app-sign-in-again');
  // Ends the session at the moment of sending. Each call posts a fresh 401, so it can be used
  // twice: once to sign in again, once to give up. It needs the form open with its send button
  // within reach.
  const end = async () => {
    await page.request.post('/sandbox/faults', { data: { endpoint: 'support', status: 401 } });
    await form.getByRole('button', { name: 'Envoyer' }).click();
    await expect(again.getByText('Session expirée')).toBeVisible();
  };
  await end();
  await again.getByLabel('E-mail').fill('patient@vantu.tn');
  await again.getByLabel('Mot de passe', { exact: true }).fill('vantu123');
  await again.getByRole('button', { name: 'Se connecter' }).click();
  await expect(again).toHaveCount(0);
  // The panel lay over the form, so signing in again must bring back the same form with its text.
  await expect(form.getByLabel('Description')).toHaveValue('La carte est vide');
  await end();
  // Closing the panel without signing in asks once more, and only Quitter then leads to the log-in
  // and drops the form.
  await again.getByRole('button', { name: 'Fermer' }).click();
  await page.getByRole('button', { name: 'Quitter', exact: true }).click();
  await page.waitForURL('**/new-login');
  await expect(form).not.toBeAttached();

  // Nothing lies under the log-in screen: a press of the back button only warns.
  await pressBack(page);
  await expect(page.getByText('Appuyez à nouveau pour quitter Vantu')).toBeVisible();
  expect(page.url()).toContain('/new-login');
  // The browser's own notes of the three refusals.
  expect(errors.splice(0)).toHaveLength(3);
});

test('a tapped message shows where it leads, and an ended session the log-in, whatever panel was open', async ({
  page,
  sandbox,
  errors,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  // A locator is looked up anew at each use, so the same one still serves after the way to the
  // agenda and back.
  const book = page.locator('app-favoris-slide').first().getByRole('button', { name: 'Prendre rendez-vous' });
  const panel = page.locator('ion-modal');
  await book.click();
  await expect(panel).toBeVisible();
  await page.request.post('/sandbox/phone/push', { data: { type: '/user-agenda', tapped: true } });
  await page.waitForURL('**/user-agenda');
  await expect(panel).not.toBeAttached();
  await page.goBack();
  // Posted only now, so that the first tap could open the panel normally. This time the tap on the
  // same button meets the 401.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'doctorDetails', status: 401 } });
  await book.click();
  await page.waitForURL('**/new-login');
  await expect(panel).not.toBeAttached();
  expect(errors.splice(0)).toHaveLength(1);
});

test('a doctor finds his menu, opens a part of his dashboard twice, and signs out', async ({ page, sandbox }) => {
  await start(page, { lang: 'fr', access_token: await tokenOf(sandbox, 'docteur@vantu.tn') });
  await page.waitForURL('**/doctor-dash');
  const menu = page.locator('app-role-menu');
  // The second round taps Mes messages while the inbox is already showing: the menu must close
  // even when there is no new screen to open.
  for (let time = 0; time < 2; time++) {
    expect(await openMenu(page)).toEqual([
      'Mon agenda',
      'Mes messages',
      'Questions médicales',
      'Pharmacies',
      'Statistiques',
      'Paramètres',
      'Assistance technique',
      'Se déconnecter',
    ]);
    await menu.getByRole('button', { name: 'Mes messages' }).click();
    await expect(page.locator('app-inbox')).toBeVisible();
    // The next round draws the menu in again, so this one has to be out of view first.
    await expect(menu.locator('nav')).not.toBeInViewport();
  }
  await openMenu(page);
  await menu.getByRole('button', { name: 'Se déconnecter' }).click();
  await page.waitForURL('**/new-login');
  await expect(page.locator('ion-router-outlet > .ion-page')).toHaveCount(1);
});

test('whoever works for a doctor hears of his waiting room on every screen, and goes there', async ({ page, sandbox }) => {
  await start(page, { lang: 'fr', access_token: await tokenOf(sandbox, 'secretaire@vantu.tn') });
  await page.waitForURL('**/doctor-dash');
  const { world } = sandbox;
  // Built from the sandbox's own world, so the ids and the name match what the server knows. The
  // appointment amira2paid must exist there.
  const amira = teleconsultRecord(world, world.appointmentByKey('amira2paid')!) as {
    id_doctor: string;
    patient: { id_patient: string; name: string };
  };
  // Plays the patient's phone from within the test, on a connection of its own. The client keeps
  // what is emitted before it is connected and sends it afterwards, so join needs no wait.
  const phone = io(sandbox.url, { transports: ['polling'], forceNew: true });
  try {
    phone.emit('join', amira);
    await expect(page.getByText(`${amira.patient.name} rejoint votre salle d'attente`)).toBeVisible();
    // Doctor and patient are addressed by prefix and id: an id of 7 would give dr7 or pt7. The
    // tags must appear as typed; if they were rendered as markup, the search for the literal text
    // would find nothing.
    phone.emit('send_msg', { user: `dr${amira.id_doctor}`, from: `pt${amira.patient.id_patient}`, msg: 'Bonjour <b>docteur</b>' });
    await expect(page.getByText('Bonjour <b>docteur</b>')).toBeVisible();
    await page.getByRole('button', { name: 'Salle d’attente' }).click();
    await expect(page.locator('app-doctor-room')).toBeVisible();
  } finally {
    // Runs after a failed check as well, so the connection doesn't outlive the test.
    phone.close();
  }
});
