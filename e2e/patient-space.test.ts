/*
 * Drives the patient's side of the app in a browser and compares what the screen shows with what
 * the sandbox's world holds. A test starts with values laid into the app's storage, acts through
 * the labels a patient sees, and then reads the world's own objects, which are live: they show
 * what the server has stored and can be changed under the app's feet. A failing reply has to be
 * prepared before the step that should meet it, through the faults endpoint, a held request or a
 * route. Where a failure ends up in the shared errors array, the test empties that array itself.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { hold, logIn, open, start, stored, tokenOf } from './steps.ts';

test.use({ anotherServer: true });

const profile = (page: Page) => page.locator('app-user-profil');
const favourites = (page: Page) => page.locator('app-user-favoris');

/**
 * The session comes from a ready token instead of the login form. What is passed as known is
 * spread last, so it can override the language, the country or the token. The wait for the home
 * address lets callers look for its buttons straight away.
 */
async function signIn(page: Page, sandbox: Sandbox, known: object = {}): Promise<void> {
  // The country is Senegal here, and the test of the chosen language reads it back as « Pays
  // Sénégal »: change both together.
  await start(page, { lang: 'fr', pays: 'sn', access_token: await tokenOf(sandbox, 'patient@vantu.tn'), ...known });
  await page.waitForURL('**/user-dashbord');
}

/** The next reply of an endpoint. */
const answer = (page: Page, endpoint: string, how: object) => page.request.post('/sandbox/faults', { data: { endpoint, ...how } });

test('a patient corrects the account, which counts as saved only when the server says so', async ({ page, sandbox }) => {
  await signIn(page, sandbox);
  await page.getByRole('button', { name: 'Mon profil' }).click();
  await profile(page).getByRole('button', { name: 'Données personnelles' }).click();
  // Without exact, Playwright matches a label as part of a longer one and ignores case, so « Nom »
  // would also fit a label like « Prénom ».
  await profile(page).getByLabel('Nom', { exact: true }).fill('Gharbi');
  await expect(profile(page).locator('.identity h1')).toHaveText('Gharbi Amira');
  await profile(page).getByLabel('Numéro de téléphone').fill('22 333 444');
  await profile(page).getByRole('button', { name: 'Date de naissance' }).click();
  // The date is confirmed as the picker offers it, without turning anything, and the age beside
  // the name has to follow at once: 0 years, still before any saving.
  await page.locator('app-date-choice').getByText('Confirmer').click();
  await expect(profile(page).locator('.identity')).toContainText('- 0 ans');

  const save = profile(page).locator('app-personal-data').getByRole('button', { name: 'Modifier' });
  // The first save gets a reply whose body carries an error. The patient must see the problem and
  // no word of success; the same button then works, because the fault covers one reply only.
  await answer(page, 'patientInfo/', { action: 'edit', body: { error: 'no' } });
  await save.click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await expect(page.getByText('Coordonnées modifiées avec succès')).toHaveCount(0);
  await save.click();
  await expect(page.getByText('Coordonnées modifiées avec succès')).toBeVisible();
  // Looking the patient up by the new name already proves that the name was stored. The phone was
  // typed as « 22 333 444 » and must be kept without its blanks, as 22333444.
  const saved = sandbox.world.patients.find(({ name }) => name === 'Gharbi')!;
  expect(saved).toMatchObject({ givenName: 'Amira', phone: '22333444' });

  // What is typed and not saved is not the account; what another phone has saved is.
  await profile(page).getByLabel('Nom', { exact: true }).fill('Personne');
  // This is the world's own object, so the assignment changes what the server tells next. The page
  // has to be gone before it is opened again, otherwise the old one could still satisfy the
  // checks.
  saved.phone = '55666777';
  await profile(page).getByRole('button', { name: 'Retour' }).click();
  await expect(profile(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Mon profil' }).click();
  await expect(profile(page).locator('.identity')).toContainText('Gharbi Amira');
  await expect(profile(page).locator('.identity')).toContainText('55666777');
});

test('a new password whose answer got lost opens the account as it was typed, also with a blank at its end', async ({
  page,
  sandbox,
  errors,
}) => {
  await signIn(page, sandbox);
  await page.getByRole('button', { name: 'Mon profil' }).click();
  await profile(page).getByRole('button', { name: 'Changer mot de passe' }).click();
  // The password fields are filled by position: the present password first, then the new one
  // twice.
  const fill = async (texts: string[]) => {
    for (const [nth, text] of texts.entries()) await profile(page).locator('input[type=password]').nth(nth).fill(text);
  };
  const save = profile(page).locator('app-password-change').getByRole('button', { name: 'Modifier' });
  await fill(['faux', 'secret12 ', 'secret12 ']);
  await save.click();
  await expect(page.getByText('Mot de passe incorrect')).toBeVisible();

  const sent: string[] = [];
  // Listening starts after the attempt with the wrong password, so that request is not in the
  // count. Only bodies that carry the new password are taken.
  page.on('request', (request) => {
    if (request.postData()?.includes('newpwd')) sent.push(request.url());
  });
  // The reply stays away until letGo is called, so the second click of the double click falls
  // while the first request is still under way. It must not send another one.
  const letGo = await hold(page, { endpoint: 'patientInfo/', action: 'edit', lost: true });
  await fill(['vantu123', 'secret12 ', 'secret12 ']);
  await save.dblclick();
  await letGo();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  // One request left and one error was logged. The splice also takes that error out of the shared
  // array.
  expect([sent.length, errors.splice(0).length]).toEqual([1, 1]);
  // The server has already taken the new password, so « vantu123 » in the first field is no longer
  // the right one. Saving again must still end in success instead of « Mot de passe incorrect ».
  await save.click();
  await expect(page.getByText('Mot de passe modifiées avec succès')).toBeVisible();
  await profile(page).getByRole('button', { name: 'Se déconnecter' }).click();
  await page.waitForURL('**/new-login');
  // The blank at the end belongs to the password: had it been trimmed on the way, this login would
  // fail.
  await logIn(page, 'patient@vantu.tn', 'secret12 ');
  await page.waitForURL('**/user-dashbord');
});

test('an account that did not come is asked for again; its page speaks the chosen language and names the country', async ({
  page,
  sandbox,
  errors,
}) => {
  // The route answers each request with 500 until it is removed, however often the app asks by
  // itself, so the page has to offer the button for another try. The route must go before that
  // button is clicked.
  await page.route('**/patientInfo/', (route) => route.fulfill({ status: 500 }));
  await signIn(page, sandbox);
  await page.getByRole('button', { name: 'Mon profil' }).click();
  await profile(page).getByRole('button', { name: 'Réessayer' }).waitFor();
  await page.unroute('**/patientInfo/');
  await profile(page).getByRole('button', { name: 'Réessayer' }).click();
  await profile(page).getByRole('button', { name: 'Paramètres' }).click();
  await expect(profile(page).getByRole('button', { name: 'Pays Sénégal' })).toBeVisible();
  await profile(page).getByRole('button', { name: 'Langue' }).click();
  await profile(page).getByRole('button', { name: 'عربي' }).click();
  await expect(profile(page).getByText('حسابي')).toBeVisible();
  // The country's name changes along with the label, so it is not a text fixed when the page was
  // opened.
  await expect(profile(page).getByRole('button', { name: 'البلد السنغال' })).toBeVisible();
  expect(await stored(page, 'lang')).toBe('ar');
  // How many requests failed is left open; only errors other than the 500s would break this.
  expect(errors.splice(0).every((error) => error.includes('500'))).toBe(true);
});

test('favourites open in their screens, and a tab that loses its last entry gives way', async ({ page, sandbox }) => {
  const { id } = sandbox.world.doctors.find(({ hidden }) => !hidden)!;
  // The doctors' list deliberately holds a null and an object without a name beside the real
  // favourite: the page has to open all the same.
  await start(page, {
    lang: 'fr',
    pays: 'tn',
    docFavoris: [{ id: String(id), name: 'Salma Ben Youssef', speciality: 'Dentiste', img: '' }, null, { response: 'x' }],
    medFavoris: [{ id: '1', name: 'Allergal 2 mg' }],
    magFavoris: [{ id_mag: '1', title: 'Bien dormir', lang: 'fr', category: '1', img: 'assets/img/image.svg' }],
  });
  await page.waitForURL('**/user-dashbord');
  await open(page, '/user-favoris');
  await expect(favourites(page).getByRole('tab')).toHaveText(['Médecins', 'Médicaments', 'Magazine']);
  await favourites(page).getByRole('tab', { name: 'Médicaments' }).click();
  await favourites(page).getByRole('button', { name: 'Allergal 2 mg' }).click();
  const sheet = page.locator('app-user-fiche-medicament');
  await sheet.getByRole('button', { name: 'Favori' }).click();
  await sheet.getByRole('button', { name: 'Retour' }).click();
  await expect(favourites(page).getByRole('tab')).toHaveText(['Médecins', 'Magazine']);
  await favourites(page).getByRole('tab', { name: 'Médecins' }).click();
  await favourites(page).getByRole('button', { name: 'Salma Ben Youssef' }).click();
  await page.locator('app-user-doctor-detais').getByRole('button', { name: 'Favori' }).click();
  // Taking the doctor out also drops the null, while the object without a name stays in storage.
  // The tab of the doctors must still give way below, so that leftover does not count as a
  // favourite.
  await expect.poll(() => stored(page, 'docFavoris')).toEqual([{ response: 'x' }]);
  await page.locator('app-user-doctor-detais').getByRole('button', { name: 'Retour' }).first().click();
  await expect(favourites(page).getByRole('tab')).toHaveText(['Magazine']);
  await expect(favourites(page).getByRole('button', { name: 'Bien dormir' })).toBeInViewport();
});

test('an appointment that waits for the doctor is cancelled on its page when the server says so', async ({ page, sandbox, errors }) => {
  const { world } = sandbox;
  const patient = world.patients.find(({ login }) => world.logins.at(login).email === 'patient@vantu.tn')!;
  // The chosen appointment is requested, not by video and still to come. The object is kept, and
  // its status is read again at the end of the test.
  const appointment = world.appointments.find(
    (one) => one.patient === patient.id && one.status === 'requested' && !one.video && one.start.getTime() > Date.now(),
  )!;
  await signIn(page, sandbox);
  // The address carries the appointment as JSON. Its date is a fixed text and not the start of the
  // appointment found above, which makes the page open with an outdated time.
  const rdv = {
    id_appointment: String(appointment.id),
    id_doctor: String(appointment.doctor),
    date_time: '2026-12-28 09:30',
    status: 'En cours',
    status_id: 0,
  };
  await open(page, `/user-rdv-info?rdv=${encodeURIComponent(JSON.stringify(rdv))}`);
  const cancel = async () => {
    await page.getByRole('button', { name: 'Annuler rendez-vous' }).click();
    await page.getByRole('button', { name: 'Oui' }).click();
  };
  // The practice has moved the appointment since that address was made: the patient didn't mean the new time.
  await cancel();
  await expect(page.locator('app-user-rdv-info dl')).not.toContainText('28 déc. 2026');
  await expect(page.getByText('Ce rendez-vous a été modifié entre-temps.')).toBeVisible();
  await expect(page.locator('app-dialog')).toHaveCount(0);
  // The page knows the new time by now, so this attempt reaches the server, which declines it. The
  // patient has to stay on the page of the appointment.
  await answer(page, 'patient/rdv/', { action: 'cancel', body: { error: 'no' } });
  await cancel();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await expect(page).toHaveURL(/user-rdv-info/);
  // Done is done, though its answer gets lost.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'patient/rdv', action: 'cancel', lost: true } });
  await cancel();
  await page.waitForURL('**/user-agenda');
  await expect(page.getByText('Le rendez-vous a été annulé...')).toBeVisible();
  await expect(page.getByText('un problème a été détecté')).toBeHidden();
  // The lost answer may leave errors behind; they are dropped without being counted.
  errors.length = 0;
  expect(appointment.status).toBe('cancelled');
  // Going back must lead to the home and not to the page of an appointment that is cancelled.
  await page.goBack();
  await expect(page).toHaveURL(/user-dashbord/);
});
