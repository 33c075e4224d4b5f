/*
 * Books appointments through a doctor's calendar as a visitor or a patient, and compares the
 * screens with what the sandbox holds. The path is the same throughout: openTimes or showTimes
 * brings free times into view, a time opens the form, the form may lead to the code check, and the
 * success panel ends it. The first tests disturb this path with wrong codes, lost replies, double
 * taps and restarts. The later ones follow a visitor's booking into the list of the account it
 * belongs to, and make sure that it doesn't come into another's.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { appointmentLink } from '../sandbox/world/links.ts';
import { hasAccount } from '../sandbox/world/patients.ts';
import { expect, test } from './sandbox.ts';
import { hold, logIn, open, openMenu, start, startAs, stored, tokenOf } from './steps.ts';

test.use({ anotherServer: true });

/**
 * Text, as addresses and forms need it; the sandbox's own ids are numbers, hence the conversions
 * below.
 */
const SALMA = '1001';

/** The booking tab of a doctor, with free times in view, for a visitor unless the phone knows somebody. */
async function openTimes(page: Page, known: Record<string, unknown> = {}, doctor = SALMA): Promise<void> {
  await start(page, { lang: 'fr', pays: 'tn', ...known });
  await page.waitForURL('**/user-dashbord');
  await showTimes(page, doctor);
}

/** The doctor's next day with free times. */
async function showTimes(page: Page, doctor?: string): Promise<void> {
  // Without a doctor the profile that is already open is used.
  if (doctor) await openProfile(page, doctor);
  const next = page.locator('app-user-calander ion-button');
  // Either free times come up or a button that leads to the next day with some. Waiting for the
  // times alone would never end in the second case; first() is needed because a locator that
  // matches several elements is refused.
  await times(page).first().or(next).first().waitFor();
  if (await next.isVisible()) await next.click();
  await times(page).first().waitFor();
}

/**
 * The page takes the doctor as JSON in its address, so the braces and quotes have to be encoded:
 * {"id":"1001"} becomes %7B%22id%22%3A%221001%22%7D.
 */
const openProfile = (page: Page, id: string) =>
  open(page, `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id }))}&index=1`);
const times = (page: Page) => page.locator('app-user-calander .times button');
const form = (page: Page) => page.locator('app-user-rdv-infodv-patient');
const check = (page: Page) => page.locator('app-user-rdv-verif');
const success = (page: Page) => page.locator('app-user-rdv-sucess');
const boxes = (page: Page) => check(page).locator('app-code-boxes input');

/**
 * The code is the first four characters of the newest message to this address. It gives an empty
 * text if nothing was sent, so it must be called only once the code check is in view.
 */
const codeFor = (sandbox: Sandbox, to: string) =>
  sandbox.world.outbox
    .all()
    .filter((one) => one.to === to)
    .at(-1)
    ?.text.slice(0, 4) ?? '';
/**
 * Searches by the name given in the form, not by account. Where the name may have other
 * appointments already, the callers narrow the result by doctor, or by video and status.
 */
const bookedBy = (sandbox: Sandbox, name: string) => sandbox.world.appointments.where((one) => one.given.name === name);

/** Picks the first free time and asks for a code by e-mail, which no phone reads by itself. */
async function askByMail(page: Page, name: string, address: string): Promise<void> {
  await times(page).first().click();
  await form(page).getByLabel('Nom et prénom').fill(name);
  await form(page).getByText('Recevoir un e‑mail').click();
  await form(page).getByLabel('E-mail', { exact: true }).fill(address);
  // The double press must open only one code check: with two of them the address would be found
  // twice and the expectation would fail.
  await form(page).getByRole('button', { name: 'Soumettre' }).dblclick();
  await expect(check(page).getByText(address)).toBeVisible();
}

test('a visitor books with the code that the phone reads, logs in and writes to the doctor', async ({ page, sandbox }) => {
  // The same number is typed below in another notation. It is what ties the booking to this
  // patient after the log-in.
  sandbox.world.patients.find(({ email }) => email === 'patient2@vantu.tn')!.phone = '20556677';
  await openTimes(page);
  // Noted before the booking, to find it in the agenda afterwards and to see that the calendar no
  // longer offers it.
  const time = await times(page).first().innerText();
  await times(page).first().dblclick();
  await form(page).getByLabel('Nom et prénom').fill('Leila Haddad');
  await form(page).getByLabel('Numéro de téléphone').fill('+216 20 556 677');
  await form(page).getByRole('button', { name: 'Motif de consultation' }).click();
  await page.getByRole('button', { name: 'Autre', exact: true }).click();
  await page.getByLabel('Autre motif').fill('Vertiges');
  await page.locator('app-motifs').getByRole('button', { name: 'Soumettre' }).click();
  await form(page).getByRole('button', { name: 'Soumettre' }).click();

  // No code is typed in this test: the simulated phone hands over the text message and the check
  // passes by itself.
  await expect(success(page).getByText('Votre RDV est en attente de confirmation')).toBeVisible();
  await expect(page).toHaveURL(/\/new-login$/);
  await expect(page.locator('ion-modal')).toHaveCount(1);
  // The number is kept without country code and spaces, so '+216 20 556 677' is stored as
  // '20556677'. The empty rest shows that the double tap on the time made no second appointment.
  const [visit, ...more] = bookedBy(sandbox, 'Leila Haddad');
  expect([visit?.given.phone, visit?.motiveText, visit?.video, more.length]).toEqual(['20556677', 'Vertiges', null, 0]);

  await success(page).getByLabel('E-mail ou numéro de téléphone').fill('patient2@vantu.tn');
  await success(page).getByLabel('Mot de passe', { exact: true }).fill('vantu123');
  await success(page).getByRole('button', { name: 'Se connecter' }).click();
  await success(page).getByLabel('Écrivez votre message ici...').fill('Merci docteur');
  await success(page).getByRole('button', { name: 'Envoyer un message' }).dblclick();
  await expect(success(page)).toHaveCount(0);
  expect(page.url()).toMatch(/user-dashbord$/);
  // Comparing the whole list catches both a message sent twice by the double press and one
  // attached to another appointment.
  expect(sandbox.world.messages.where((one) => one.text === 'Merci docteur').map((one) => one.appointment)).toEqual([visit?.id]);
  // The phone number tells that the appointment is this patient's.
  await open(page, '/user-agenda');
  await expect(page.locator(`[data-rdv="${visit?.id}"]`)).toContainText(time);

  await showTimes(page, SALMA);
  await expect(times(page).getByText(time)).toHaveCount(0);
});

test('a wrong code is corrected; a lost reply and a double tap make one appointment', async ({ page, sandbox, errors }) => {
  await openTimes(page, { pays: 'sn' });
  await askByMail(page, 'Awa Diop', 'awa@example.sn');
  const code = codeFor(sandbox, 'awa@example.sn');
  // Keys go to whatever has the focus, so typing too early would lose digits.
  await expect(boxes(page).first()).toBeFocused();
  // Chosen so that it can't be right by chance: '1111', unless that is the code, and then '2222'.
  await page.keyboard.type(code === '1111' ? '2222' : '1111', { delay: 30 });
  await expect(check(page).getByText('Code invalide, merci de vérifier votre SMS')).toBeVisible();

  // The server makes the appointment but its reply is lost, so the app has to try again without
  // knowing. The later double press sends the same booking once more, and still only one may
  // exist.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'patient/addRdv', action: 'rdv', lost: true } });
  // After a refusal the focus must be back in the first box, ready for the whole code.
  await expect(boxes(page).first()).toBeFocused();
  await page.keyboard.type(code, { delay: 30 });
  await expect(page.getByText('un problème a été détecté, veuillez réessayer plus tard.')).toBeVisible();
  // The browser itself notes the refusal, and the reply that it lost.
  expect(errors.splice(0)).toEqual([expect.stringContaining('403'), expect.stringContaining('502')]);
  await check(page).getByRole('button', { name: 'Vérifier' }).dblclick();
  await expect(success(page)).toBeVisible();
  expect(bookedBy(sandbox, 'Awa Diop')).toHaveLength(1);
});

test('a patient books a teleconsultation and finds it beneath', async ({ page, sandbox }) => {
  // Any active doctor will do who offers video in the same times as visits, other than the one
  // used elsewhere.
  const [doctor] = sandbox.world.doctors.where((one) => one.telemed && one.sharesSlots && one.active && String(one.id) !== SALMA);
  await openTimes(page, { access_token: await tokenOf(sandbox, 'patient2@vantu.tn') }, String(doctor?.id));
  await page.getByText('Vidéo', { exact: false }).first().click();
  await times(page).first().click();
  // The name is filled in from the account a little later; inputValue doesn't wait for that and
  // could read an empty field.
  await expect(form(page).getByLabel('Nom et prénom')).not.toHaveValue('');
  const name = await form(page).getByLabel('Nom et prénom').inputValue();
  await form(page).getByRole('button', { name: 'Soumettre' }).click();
  await expect(success(page).getByText('Contactez votre médecin')).toBeVisible();
  await expect(page).toHaveURL(/user-agenda$/);
  // The patient may have older appointments under this name, so only a requested video counts.
  expect(bookedBy(sandbox, name).filter((one) => one.video && one.status === 'requested')).toHaveLength(1);
});

test('leaving a slow booking for another time makes no second one', async ({ page, sandbox }) => {
  sandbox.world.doctors.at(Number(SALMA)).autoConfirm = true;
  await openTimes(page, { pays: 'sn' });
  await askByMail(page, 'Awa Diop', 'awa@example.sn');
  // Keeps the booking unanswered while the code check is closed and another time is tapped. Its
  // answer then arrives late and has to win: one success panel, one modal, one appointment.
  const letGo = await hold(page, { endpoint: 'patient/addRdv', action: 'rdv' });
  await boxes(page).first().click();
  await page.keyboard.type(codeFor(sandbox, 'awa@example.sn'), { delay: 30 });
  await check(page).getByRole('button', { name: 'Retour' }).click();
  await expect(check(page)).toHaveCount(0);
  await times(page).nth(1).click();
  await letGo();
  await expect(success(page)).toBeVisible();
  await expect(page).toHaveURL(/new-login$/);
  await expect(page.locator('ion-modal')).toHaveCount(1);
  expect(bookedBy(sandbox, 'Awa Diop')).toHaveLength(1);
});

test('a booking left at the code goes on after a restart', async ({ page, sandbox }) => {
  await openTimes(page, { pays: 'sn' });
  await askByMail(page, 'Modou Fall', 'modou@example.sn');
  // Leaves the booking unfinished. The app remembers it, and the code that was sent before the
  // restart is still accepted after it.
  await check(page).getByRole('button', { name: 'Retour' }).click();
  await expect(check(page)).toHaveCount(0);
  await page.goto('/');
  await page.waitForURL('**/user-dashbord');
  await page.getByRole('button', { name: "Attention, votre RDV n'est pas encore confirmé !" }).click();
  await page.getByRole('button', { name: 'Confirmer ce RDV' }).click();
  await boxes(page).first().click();
  await page.keyboard.type(codeFor(sandbox, 'modou@example.sn'), { delay: 30 });
  await expect(success(page)).toBeVisible();
  expect(bookedBy(sandbox, 'Modou Fall')).toHaveLength(1);
});

test('a time that somebody else has taken leads back to those that are left', async ({ page, sandbox }) => {
  await openTimes(page, { pays: 'sn' });
  // The first time will be lost to a rival, and the others are what the calendar must show in the
  // end.
  const [taken, ...left] = await times(page).allInnerTexts();
  await askByMail(page, 'Awa Diop', 'awa@example.sn');
  const code = codeFor(sandbox, 'awa@example.sn');
  // The app keeps the pending booking under this key; the rival needs its date to take the very
  // same time.
  const { date } = (await stored(page, 'RdvNonConfirm')) as { date: string };
  const faster = { api_key: 'sandbox', email: 'ali@example.sn', pays: 'sn' };
  // The rival goes to the server directly, in the same two steps as the app: a code has to be sent
  // before it can be used for the booking.
  await page.request.post('/api/patient/addRdv/', { multipart: { ...faster, action: 'code' } });
  await page.request.post('/api/patient/addRdv/', {
    multipart: {
      ...faster,
      action: 'rdv',
      code: codeFor(sandbox, 'ali@example.sn'),
      appname: 'Ali Ba',
      idd: SALMA,
      date,
      time: taken ?? '',
    },
  });
  await boxes(page).first().click();
  await page.keyboard.type(code, { delay: 30 });
  await expect(page.getByText("Cet horaire n'est plus disponible, veuillez en choisir un autre.")).toBeVisible();
  await expect(check(page)).toHaveCount(0);
  // Given a list, this compares number, order and text of all the times, so the taken one must be
  // gone and no other.
  await expect(times(page)).toHaveText(left);
  expect([bookedBy(sandbox, 'Awa Diop'), await stored(page, 'RdvNonConfirm')]).toEqual([[], null]);
});

test('the same road in Arabic', async ({ page, sandbox }) => {
  await openTimes(page, { lang: 'ar' });
  await times(page).first().click();
  await form(page).getByLabel('الاسم واللقب').fill('سعاد التونسي');
  // Arabic digits are typed, and the number is stored as '20558899' in the usual ones.
  await form(page).getByLabel('رقم الهاتف').fill('٢٠٥٥٨٨٩٩');
  await form(page).getByRole('button', { name: 'إرسال' }).click();
  await expect(success(page).getByText('موعدك في انتظار التأكيد')).toBeVisible();
  expect(bookedBy(sandbox, 'سعاد التونسي').map((one) => one.given.phone)).toEqual(['20558899']);
});

test('from a followed doctor at the home to the appointment in both agendas', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-favoris-slide').first().getByRole('button', { name: 'Prendre rendez-vous' }).click();
  // The button has already opened the doctor's profile, so no id is given.
  await showTimes(page);
  const time = await times(page).first().innerText();
  await times(page).first().click();
  // Waits until the account's details are filled in; coming later, they could overwrite the name
  // typed next.
  await expect(form(page).getByLabel('Numéro de téléphone')).not.toHaveValue('');
  // A name of its own makes this booking easy to find, although the account is that of another
  // person.
  await form(page).getByLabel('Nom et prénom').fill('Amira, pour sa fille');
  await form(page).getByRole('button', { name: 'Soumettre' }).click();
  await expect(success(page)).toBeVisible();
  // Of the panels that led here only this one stays.
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await success(page).getByRole('button', { name: 'Passer' }).click();

  // Found by name here; its id then leads to the doctor's notification, of which there must be
  // exactly one.
  const [visit, ...more] = bookedBy(sandbox, 'Amira, pour sa fille');
  const doctor = sandbox.world.doctors.at(visit!.doctor);
  const card = page.locator('app-user-agenda article').filter({ hasText: doctor.last.fr }).filter({ hasText: time });
  await expect(card).toContainText('En cours');
  expect([more.length, sandbox.world.notifications.where((one) => one.login === doctor.login && one.about === visit!.id).length]).toEqual([
    0, 1,
  ]);
});

const logInPage = (page: Page) => page.locator('app-new-login');
/**
 * Some rows put TC before the id: appointment 17 may stand as '17' or as 'TC17', and both are
 * accepted.
 */
const listed = (page: Page, id: number) => page.locator(`app-user-agenda [data-rdv="${id}"], app-user-agenda [data-rdv="TC${id}"]`);

/** A doctor with whom nobody has an appointment yet, for visits and videos. */
const freeDoctor = ({ world }: Sandbox) =>
  String(world.doctors.find((one) => one.telemed && one.sharesSlots && one.active && !one.noTimes && one.id !== +SALMA)!.id);

/** A visitor books, with a code that the phone reads by itself; gives the appointment. */
async function bookAsVisitor(page: Page, sandbox: Sandbox, video = false) {
  await openTimes(page, {}, freeDoctor(sandbox));
  if (video) await page.getByText('Vidéo', { exact: false }).first().click();
  await times(page).first().click();
  await form(page).getByLabel('Nom et prénom').fill('Leila Haddad');
  await form(page).getByLabel('Numéro de téléphone').fill('20 556 677');
  await form(page).getByRole('button', { name: 'Soumettre' }).click();
  await expect(success(page)).toBeVisible();
  return bookedBy(sandbox, 'Leila Haddad')[0]!;
}

/** Closes the app and starts it again. */
async function restart(page: Page): Promise<void> {
  await page.goto('/');
  await page.waitForURL('**/user-dashbord');
}

async function logInAs(page: Page, email: string): Promise<void> {
  await open(page, '/new-login');
  await logIn(page, email, 'vantu123');
  await page.waitForURL('**/user-dashbord');
}

const patientOf = (sandbox: Sandbox, email: string) => sandbox.world.patients.find((one) => one.email === email)!;

/**
 * The title's ending, whether the booking is a video, and the steps that create the account. Each
 * starts from the success panel that bookAsVisitor leaves open.
 */
const newAccounts: [string, boolean, (page: Page) => Promise<void>][] = [
  [
    'with a Google account',
    false,
    async (page) => {
      await success(page).getByRole('button', { name: 'Continuez avec Google' }).click();
      await page.getByRole('button', { name: /^Ines/ }).click();
    },
  ],
  [
    'with a Facebook account',
    true,
    async (page) => {
      await success(page).getByRole('button', { name: 'Continuez avec Facebook' }).click();
      await page.getByRole('button', { name: /^Rim/ }).click();
    },
  ],
  [
    'without a phone number',
    false,
    async (page) => {
      await success(page).getByRole('button', { name: 'Passer' }).click();
      await page.getByRole('tab', { name: 'Inscription' }).click();
      const signUp = page.locator('app-new-inscription');
      for (const [label, text] of Object.entries({
        Nom: 'Haddad',
        Prénom: 'Leila',
        'E-mail': 'leila@example.tn',
        'Mot de passe': 'secret12',
      }))
        await signUp.getByLabel(label, { exact: true }).fill(text);
      // The form has two parts: the first press leads to the questions below, and the second sends
      // it.
      await signUp.getByRole('button', { name: 'Inscription' }).click();
      await signUp.getByLabel('Femme').check();
      await signUp.getByLabel(/J'accepte/).check();
      await signUp.getByRole('button', { name: 'Inscription' }).click();
    },
  ],
];
for (const [how, video, signUp] of newAccounts)
  test(`a visitor who signs up after her booking, ${how}, finds it in her list`, async ({ page, sandbox }) => {
    const { id } = await bookAsVisitor(page, sandbox, video);
    await signUp(page);
    await expect(logInPage(page)).toHaveCount(0);
    // Depending on the way of signing up, the success panel may still be open here, and it would
    // cover the page. isVisible doesn't wait but tells how things stand now.
    if (await success(page).isVisible()) await success(page).getByRole('button', { name: 'Passer' }).click();
    await open(page, '/user-agenda');
    await expect(listed(page, id)).toBeVisible();
    if (!video) return;
    await open(page, '/user-telemed-menu');
    await page.getByRole('button', { name: 'Rendez-vous' }).first().click();
    // A video also has to appear in the list of teleconsultations, and only once.
    await expect(page.locator('app-user-telemed-rdv app-rdv-row')).toHaveCount(1);
  });

test('what a visitor has booked waits for her with the number of the code, though the app was closed, and no relative sees it', async ({
  page,
  sandbox,
}) => {
  // The number given in the booking now belongs to this patient, and not to the relative who logs
  // in first.
  patientOf(sandbox, 'patient2@vantu.tn').phone = '20556677';
  const { id } = await bookAsVisitor(page, sandbox);
  // A relative takes the phone while it still shows the log-in.
  await success(page).getByRole('button', { name: 'Passer' }).click();
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  await page.waitForURL('**/user-dashbord');
  // Looks twice, right after the log-in and after a restart, since the stored booking could come
  // up at either time.
  for (const look of [() => Promise.resolve(), () => restart(page)]) {
    await look();
    await expect(page.locator('app-unfinished-booking button')).toHaveCount(0);
    await open(page, '/user-agenda');
    // The list has to be there first: in an empty page the count below would be zero at once and
    // prove nothing.
    await expect(page.locator('app-user-agenda article').first()).toBeVisible();
    await expect(listed(page, id)).toHaveCount(0);
  }
  await openMenu(page);
  await page.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).click();
  await page.waitForURL('**/new-login');
  // The booking must outlive the relative's log-out and a restart before the right patient logs
  // in.
  await restart(page);
  await logInAs(page, 'patient2@vantu.tn');
  await open(page, '/user-agenda');
  await expect(listed(page, id)).toBeVisible();
  // Once it has found its owner, nothing may be left waiting for the next person; a missing entry
  // counts as empty.
  expect((await stored(page, 'visitor-appointments')) ?? []).toEqual([]);
});

test('a visitor’s booking comes into her list though the server fails at first', async ({ page, sandbox, errors }) => {
  patientOf(sandbox, 'patient2@vantu.tn').phone = '20556677';
  const { id } = await bookAsVisitor(page, sandbox);
  await restart(page);
  // An action left undefined drops out of the JSON, so the fault then names the endpoint alone.
  const fail = (endpoint: string, action?: string) => page.request.post('/sandbox/faults', { data: { endpoint, action, status: 500 } });
  await fail('patientInfo');
  await fail('patient/rdv', 'linkApp');
  await logInAs(page, 'patient2@vantu.tn');
  // Waits until a failure has really happened, so that the list is opened after it.
  await expect.poll(() => errors.length).toBeGreaterThan(0);
  await open(page, '/user-agenda');
  await expect(page.locator('app-user-agenda article').first()).toBeVisible();
  // She looks at another app.
  await expect(async () => {
    // Coming back into view is what makes the app try again. The event is sent anew in every
    // round, because one may come too early to help.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(listed(page, id)).toBeVisible({ timeout: 1000 });
  }).toPass();
  // Two errors and no more: each of the two faults has struck once, and the later tries went
  // through.
  expect(errors.splice(0)).toEqual([expect.stringContaining('500'), expect.stringContaining('500')]);
});

test('a booking that stands isn’t called unfinished, nor made twice, though the app was closed before the answer; one that never arrived is', async ({
  page,
  sandbox,
  errors,
}) => {
  const doctor = freeDoctor(sandbox);
  await openTimes(page, { access_token: await tokenOf(sandbox, 'patient2@vantu.tn') }, doctor);
  const reminder = page.getByRole('button', { name: "Attention, votre RDV n'est pas encore confirmé !" });
  const ask = async () => {
    await times(page).first().click();
    // The account's own name comes first; filled in too soon, the other one could be overwritten.
    await expect(form(page).getByLabel('Nom et prénom')).not.toHaveValue('');
    await form(page).getByLabel('Nom et prénom').fill('Youssef Gharbi');
    await form(page).getByRole('button', { name: 'Soumettre' }).click();
  };
  // This booking never reaches the sandbox's list, so after the restart the reminder has to be
  // there.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'patient/addRdv', action: 'rdv', status: 500 } });
  await ask();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
  await restart(page);
  await expect(reminder).toBeVisible();

  await showTimes(page, doctor);
  // The answer is never let go: the app closes while it still waits for it, although the
  // appointment is made.
  await hold(page, { endpoint: 'patient/addRdv', action: 'rdv' });
  await ask();
  // The page shows nothing yet, so the sandbox itself is asked. The name may have appointments
  // with others, hence the doctor.
  await expect.poll(() => bookedBy(sandbox, 'Youssef Gharbi').filter((one) => String(one.doctor) === doctor)).toHaveLength(1);
  // Listening starts before the restart, or the response could pass unheard. It is awaited before
  // the reminder is looked for, because until then its absence would tell nothing.
  const compared = page.waitForResponse((response) => response.url().endsWith('/patient/rdv/'));
  await restart(page);
  await compared;
  await expect(reminder).toHaveCount(0);
  // She takes it for failed, and chooses another time: first she is shown what stands.
  await showTimes(page, doctor);
  await times(page).first().click();
  // Choosing a time leads to the agenda instead of the form, so no second booking can begin.
  await page.waitForURL('**/user-agenda');
  await expect(listed(page, bookedBy(sandbox, 'Youssef Gharbi').find((one) => String(one.doctor) === doctor)!.id)).toBeVisible();
  await expect(page.getByText("votre RDV n'est pas encore confirmé")).toHaveCount(0);
  expect(await stored(page, 'RdvNonConfirm')).toBeNull();
});

for (const [who, stands] of [
  ['a visitor who signs in there', true],
  ['a patient, who may have opened a relative’s', false],
] as const)
  test(`the appointment of a text message’s link ${stands ? 'comes' : 'doesn’t come'} into the list of ${who}`, async ({
    page,
    sandbox,
  }) => {
    const { world } = sandbox;
    // It has to belong to somebody without an account, be confirmed, not be a video and still lie
    // ahead.
    const appointment = world.appointments.find(
      (one) =>
        !hasAccount(world, world.patients.at(one.patient)) && one.status === 'confirmed' && !one.video && one.start.getTime() > Date.now(),
    )!;
    // The two cases differ only in who opens the link: somebody who isn't logged in, or a patient
    // with an account of his own.
    await (who.startsWith('a visitor') ? start(page) : startAs(page, sandbox, 'patient2@vantu.tn'));
    await page.waitForURL('**/user-dashbord');
    await page.request.post('/sandbox/phone/link', { data: { url: appointmentLink(world, appointment) } });
    const preview = page.locator('app-rdv-preview');
    // The visitor signs in from within the preview and by that takes the appointment over. The
    // patient only goes on to his own list.
    if (who.startsWith('a visitor')) {
      await preview.getByRole('button', { name: 'Continuez avec Google' }).click();
      await page.getByRole('button', { name: /^Ines/ }).click();
    } else await preview.getByRole('button', { name: 'Gérer mes rendez-vous' }).click();
    await page.waitForURL('**/user-agenda');
    await expect(page.locator('app-user-agenda article').first()).toBeVisible();
    // Number turns true into 1 and false into 0, so one line checks both cases. The list was
    // waited for above, which gives the 0 its meaning.
    await expect(listed(page, appointment.id)).toHaveCount(Number(stands));
  });
