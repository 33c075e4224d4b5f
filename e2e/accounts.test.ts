/*
 * Drives log-in, sign-up and the forgotten password through the browser, against a sandbox server
 * that runs beside the test. Codes are read from the sandbox's outbox, as a person would read them
 * from the mail. A planted fault spoils one answer of the named endpoint, so the same button
 * pressed again shows that the screen recovers. What the app keeps on the device is checked with
 * `stored`. The texts looked for are French, the language in which `visit` starts unless told
 * otherwise.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, start, stored } from './steps.ts';

/** A visitor on the log-in screen. */
async function visit(page: Page, path = '/new-login', lang = 'fr'): Promise<void> {
  // The start ends on the home, so its navigation has to be over before `path` is opened on top of
  // it.
  await start(page, { lang, pays: 'tn' });
  await page.waitForURL('**/user-dashbord');
  await open(page, path);
}

/** The digits in the last message that went out to this address. */
const codeFor = (sandbox: Sandbox, to: string) =>
  sandbox.world.outbox
    .all()
    .filter((one) => one.to === to)
    .at(-1)
    ?.text.match(/\d{5}/)?.[0] ?? '';

// Enter on the empty form marks both fields and puts the cursor in the first, which is why the
// address can be typed without a click. Enter again leads to the password, the next one missing.
// The blanks around the address and before the password must not count.
test('a patient logs in and finds the home', async ({ page }) => {
  await visit(page);
  await page.getByLabel('E-mail ou numéro de téléphone').press('Enter');
  await expect(page.getByLabel('E-mail ou numéro de téléphone')).toBeFocused();
  await expect(page.getByText('Ce champ est obligatoire')).toHaveCount(2);
  await page.keyboard.type('patient@vantu.tn');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('tabpanel').getByLabel('Mot de passe', { exact: true })).toBeFocused();
  await logIn(page, ' patient@vantu.tn ', ' vantu123');
  await page.waitForURL('**/user-dashbord');
  expect(await stored(page, 'Auth')).toBe(true);
});

// Arabic is checked first, by `rtl`: without that, `ltr` after the log-in would prove nothing. The
// stored language has to change as well, or the next start would be in Arabic again.
test('a doctor lands on the dashboard, in French from then on', async ({ page }) => {
  await visit(page, '/new-login', 'ar');
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  await logIn(page, 'docteur@vantu.tn', 'vantu123');
  await page.waitForURL('**/doctor-dash');
  await expect(page.locator('html')).toHaveAttribute('dir', 'ltr');
  expect(await stored(page, 'lang')).toBe('fr');
});

// She comes to the same address as the doctor, so the change to French hangs on the role and not
// on the page.
test('a secretary lands on the dashboard and keeps her language', async ({ page }) => {
  await visit(page, '/new-login', 'ar');
  await logIn(page, 'secretaire@vantu.tn', 'vantu123');
  await page.waitForURL('**/doctor-dash');
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
});

test('after the log-in a patient is back at the doctor whom he wanted to write to', async ({ page }) => {
  // The doctor's card travels through the log-in as JSON in `room`. It has quotes, braces and
  // blanks, so it must be encoded to stay one parameter of the address.
  const card = JSON.stringify({ id: '1', nom: 'Salma Ben Youssef' });
  await visit(page, `/new-login?from=user-doctor-detais&route=user-doctor-detais&room=${encodeURIComponent(card)}`);
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  await page.waitForURL(/user-doctor-detais\?data=/);
});

test('an answer without a session leaves the visitor where he is, free to try again', async ({ page, sandbox }) => {
  await visit(page);
  // The server answers with success but sends no token. The app must store nothing of it, and the
  // second tap works with what is still in the fields, because the fault is used up.
  await fetch(`${sandbox.url}/sandbox/faults`, { method: 'POST', body: JSON.stringify({ endpoint: 'login', body: { response: 'ok' } }) });
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  await expect(page.getByText('un problème a été détecté, veuillez réessayer plus tard.')).toBeVisible();
  expect(await stored(page, 'access_token')).toBeNull();
  await page.getByRole('tabpanel').getByRole('button', { name: 'Se connecter' }).click();
  await page.waitForURL('**/user-dashbord');
});

test('a Google account opens the session of the patient it belongs to', async ({ page }) => {
  await visit(page);
  await page.getByRole('button', { name: 'Continuez avec Google' }).click();
  await page.getByRole('button', { name: /^Amira Trabelsi/ }).click();
  await page.waitForURL('**/user-dashbord');
  // Google's account is matched to the patient by e-mail, and that address is what the app
  // remembers.
  expect(await stored(page, 'googleUser')).toBe('patient@vantu.tn');
});

test('a new patient signs up and is signed in at once', async ({ page }) => {
  // A small phone, so that the check of the second step's heading means something: it must be
  // whole in view although the button that led there was further down.
  await page.setViewportSize({ width: 360, height: 640 });
  await visit(page);
  await page.getByRole('tab', { name: 'Inscription' }).click();
  const form = page.locator('app-new-inscription');
  await form.getByLabel('Nom', { exact: true }).fill('Ben Salah');
  await form.getByLabel('Prénom').fill('Mongi');
  // This address already has an account, so the server's refusal is met first. Typing another one
  // has to take the message away before the form is sent again.
  await form.getByLabel('E-mail').fill('patient@vantu.tn');
  // The blank at the end is left out here as at every later log-in.
  await form.getByLabel('Mot de passe', { exact: true }).fill('secret12 ');
  await form.getByRole('button', { name: 'Inscription' }).click();
  await expect(form.getByText('E-mail déjà existant')).toBeVisible();

  await form.getByLabel('E-mail').fill('mongi@example.tn');
  await expect(form.getByText('E-mail déjà existant')).toBeHidden();
  await form.getByRole('button', { name: 'Inscription' }).click();
  await expect(form.getByText('Informations personnelles')).toBeInViewport({ ratio: 1 });
  // Back at the first step, by the phone's key as by the arrow, everything is still there.
  for (const back of [
    () => page.request.post('/sandbox/phone/back', { data: {} }),
    () => page.getByRole('button', { name: 'Retour' }).click(),
  ]) {
    // Each way back is followed by a step forward, so every round begins and ends on the second
    // step, where the sex is asked.
    await back();
    await expect(form.getByLabel('Prénom')).toHaveValue('Mongi');
    await form.getByRole('button', { name: 'Inscription' }).click();
    await expect(form.getByLabel('Homme')).toBeVisible();
  }
  await form.getByLabel('Homme').check();
  await form.getByLabel('Téléphone').fill('0650123456');
  await form.locator('ion-select', { hasText: 'Ville' }).click();
  await page.locator('ion-action-sheet').getByText('Sfax').click();
  await form.getByLabel(/J'accepte/).check();
  await form.getByRole('button', { name: 'Inscription' }).click();
  await page.waitForURL('**/user-dashbord');
  expect(await stored(page, 'access_token')).toBeTruthy();

  // On another phone: emptied while the app isn't there to write.
  await page.goto('/sandbox/');
  await page.evaluate(() => localStorage.clear());
  await visit(page);
  // The phone number from the sign-up serves as user name here, so the account is found by it as
  // well as by the e-mail.
  await logIn(page, '0650123456', 'secret12 ');
  await page.waitForURL('**/user-dashbord');
});

test('a forgotten password is replaced with the code from the e-mail', async ({ page, sandbox }) => {
  await visit(page);
  await page.getByRole('button', { name: 'Mot de passe oublié ?' }).click();
  const panel = page.locator('app-reset-pwd');
  await panel.getByLabel('E-mail').fill('patient2@vantu.tn');
  await panel.getByRole('button', { name: 'Valider' }).click();
  await expect(panel.getByText('patient2@vantu.tn')).toBeVisible();
  const boxes = panel.getByRole('textbox');
  const code = codeFor(sandbox, 'patient2@vantu.tn');
  // Only the first digit is changed, and surely to another: 12345 becomes 22345, and 70412 becomes
  // 10412. Thus one box is enough to put the code right afterwards.
  const wrong = code.startsWith('1') ? '2' : '1';
  await expect(boxes.first()).toBeFocused();
  // No button is pressed here: the last digit starts the check by itself. The pause between keys
  // lets the cursor move on to the next box.
  await page.keyboard.type(wrong + code.slice(1), { delay: 30 });
  await expect(panel.getByText('Code invalide')).toBeVisible();
  await boxes.first().fill(code.slice(0, 1));
  await panel.getByRole('button', { name: 'Vérifier le code' }).click();

  await panel.getByLabel('Nouveau').fill('nouveau1');
  await panel.getByLabel('Confirmation').fill('nouveau1');
  await panel.getByRole('button', { name: 'Modifier' }).click();
  await expect(page.getByText('Mot de passe modifié avec succès')).toBeVisible();
  await expect(panel).toBeHidden();
  await logIn(page, 'patient2@vantu.tn', 'nouveau1');
  await page.waitForURL('**/user-dashbord');
});

test('whoever leaves the app to read the mail with the code types it after a new start; another account begins anew', async ({
  page,
  sandbox,
}) => {
  const panel = page.locator('app-reset-pwd');
  const forgotten = async () => {
    await visit(page);
    await page.getByRole('button', { name: 'Mot de passe oublié ?' }).click();
  };
  const ask = async () => {
    await panel.getByLabel('E-mail').fill('patient2@vantu.tn');
    await panel.getByRole('button', { name: 'Valider' }).click();
    await expect(panel.getByText('patient2@vantu.tn')).toBeVisible();
  };
  await forgotten();
  await ask();
  // A request is already under way, so this has to throw it away: `ask` finds the field for the
  // e-mail only if the panel is back at its first step.
  await panel.getByRole('button', { name: 'Se connecter à un autre compte' }).click();
  await page.getByRole('button', { name: 'Mot de passe oublié ?' }).click();
  await ask();
  // Counted after both requests. The same number after the reload shows that the panel took up the
  // old request and sent no new mail.
  const sent = sandbox.world.outbox.all().length;
  await page.reload();
  await forgotten();
  await expect(panel.getByText('patient2@vantu.tn')).toBeVisible();
  await expect(panel.getByRole('textbox').first()).toBeFocused();
  await page.keyboard.type(codeFor(sandbox, 'patient2@vantu.tn'), { delay: 30 });
  await expect(panel.getByLabel('Nouveau')).toBeVisible();
  expect(sandbox.world.outbox.all()).toHaveLength(sent);
  // Somebody else signs in on this phone.
  await page.reload();
  await visit(page);
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  await page.waitForURL('**/user-dashbord');
  // The open request lies under `reset-request` on the device. Whoever logs in next must not find
  // the address of the one before.
  expect(await stored(page, 'reset-request')).toBeNull();
});

test('the reset page changes the password only when the server does', async ({ page, sandbox }) => {
  await visit(page, '/resetpwd');
  await page.getByLabel('E-mail').fill('secretaire@vantu.tn');
  await page.getByRole('button', { name: 'Rechercher' }).click();
  await expect(page.getByLabel('Code de vérification 1/5')).toBeFocused();
  await page.keyboard.type(codeFor(sandbox, 'secretaire@vantu.tn'), { delay: 30 });

  await page.getByLabel('Nouveau').fill('nouveau1');
  await page.getByLabel('Confirmation').fill('nouveau1');
  // The first try is refused by this fault and the second reaches the server. That the success
  // message is absent is checked only once the refusal shows, since before the answer it would be
  // absent anyway.
  await fetch(`${sandbox.url}/sandbox/faults`, { method: 'POST', body: JSON.stringify({ endpoint: 'resetpwd', body: { error: 'x' } }) });
  await page.getByRole('button', { name: 'Modifier' }).click();
  await expect(page.getByText('Ce mot de passe a été refusé')).toBeVisible();
  await expect(page.getByText('Mot de passe modifié avec succès')).toBeHidden();
  await page.getByRole('button', { name: 'Modifier' }).click();
  await expect(page.getByText('Mot de passe modifié avec succès')).toBeVisible();
  await page.waitForURL('**/new-login');
  // A dialog left over from the reset would lie on top of the log-in form.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await logIn(page, 'secretaire@vantu.tn', 'nouveau1');
  await expect(page.locator('app-calendar .slide:not([inert])')).toBeVisible();
});

test('a hurried finger on "Se connecter" signs in once, also while the page is leaving', async ({ page }) => {
  const logIns: string[] = [];
  page.on('request', (request) => request.url().endsWith('/login/') && logIns.push(request.url()));
  await visit(page);
  const form = page.locator('app-new-login form').first();
  await form.locator('input[autocomplete=username]').fill('patient@vantu.tn');
  await form.locator('input[autocomplete=current-password]').fill('vantu123');
  await form.evaluate((one: HTMLFormElement) => {
    // The taps run inside the page, every 5 ms, and go on until the form is taken out of the
    // document. So they also fall into the time between the answer and the end of the page's
    // animation.
    const taps = setInterval(() => (one.isConnected ? one.requestSubmit() : clearInterval(taps)), 5);
  });
  await page.waitForURL('**/user-dashbord');
  // The count is read only when the page is gone, because until then a late tap could still send a
  // request.
  await expect(page.locator('app-new-login')).toHaveCount(0);
  expect(logIns).toHaveLength(1);
});
