/*
 * Plays video consultations between one to three browser pages, which stand for the phones of a
 * patient, a doctor and his secretary, all on one sandbox server. The usual path is fixed: the
 * patient has to be waiting before the doctor's list offers a call, the call rings until she
 * answers, and then both sit in a conference inside an iframe. The tests break that path by
 * restarts, lost networks, ended sessions and further phones. They judge the result by what the
 * pages show, by the minutes in the server's world, and by what each device has stored under
 * 'live-call' and 'held-consultations'.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { moveClock } from '../sandbox/world/clock.ts';
import { aim } from './fingers.ts';
import { useOlderServer } from './older-server.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, openMenu, signInAgain, startAs, stored, waitAsAmira } from './steps.ts';

// Granted beforehand, so that no browser prompt stands between answering and the picture.
test.use({ permissions: ['camera', 'microphone'] });

/** The practice's waiting room, on the doctor's phone or his secretary's. */
async function receive(page: Page, sandbox: Sandbox, email = 'docteur@vantu.tn'): Promise<void> {
  await startAs(page, sandbox, email);
  await page.locator('app-bar').getByRole('button', { name: 'Patients en attente' }).click();
}

/**
 * The click needs exactly one match, so this works only while the list shows a single patient who
 * can be called.
 */
const video = (practice: Page) => practice.locator('app-waiting-patients').getByRole('button', { name: 'Appel vidéo' });
const room = (page: Page) => page.locator('[data-conference]');
/**
 * The pictures and the button to hang up lie within the iframe; the status line and the buttons
 * that shrink or enlarge the call lie outside it, and are sought on `room` instead.
 */
const inRoom = (page: Page) => room(page).locator('iframe').contentFrame();
const hangUp = (page: Page) => inRoom(page).getByRole('button', { name: 'Raccrocher' }).click();

const answer = (patient: Page) => patient.getByRole('button', { name: 'Répondre' }).click();

/** Both see each other. */
async function expectTogether(...people: Page[]): Promise<void> {
  // There is one figure for each participant, oneself included, so a page that shows two sees the
  // other person as well. Each page is checked, because one side may be connected before the
  // other.
  for (const page of people) await expect(inRoom(page).locator('figure')).toHaveCount(2);
}

/** The patient waits, the doctor calls, and they see each other. */
async function meet(patient: Page, doctor: Page, sandbox: Sandbox): Promise<void> {
  await waitAsAmira(patient, sandbox);
  await receive(doctor, sandbox);
  await video(doctor).click();
  await answer(patient);
  await expectTogether(patient, doctor);
}

test('a patient who taps something while the app still starts is led back to her waiting room', async ({ page, sandbox }) => {
  await waitAsAmira(page, sandbox);
  // The way back depends on this entry, so the app may be left only once it has been written.
  await expect.poll(() => stored(page, 'live-call')).not.toBeNull();
  // The script runs before the app's own at the next load and looks for the tile over and over, so
  // the tap falls at the first moment it exists, earlier than a click made from the test would.
  await page.addInitScript(() => {
    const tap = setInterval(() => {
      const tiles = [...document.querySelectorAll<HTMLElement>('app-user-dashbord button')];
      const tile = tiles.find(({ innerText }) => innerText.includes('Pharmacies'));
      tile?.click();
      // Only the first appearance is tapped. Without this, a dashboard shown again later would be
      // tapped as well.
      if (tile) clearInterval(tap);
    });
  });
  await page.goto('/');
  await expect(page.locator('app-user-salle-attente')).toBeVisible();
});

test('a consultation goes on after the doctor’s app was restarted, and after the patient’s', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  await waitAsAmira(patient, sandbox);
  // A phone may close an app that only waits.
  await expect.poll(() => stored(patient, 'live-call')).not.toBeNull();
  // Loading the address anew throws away everything the page held in memory, as a closed app
  // would; only what the device has stored remains.
  await patient.goto('/');
  await expect(patient.locator('app-user-salle-attente')).toBeVisible();
  // Who comes back by a message sees what it names, and waits all the same.
  await patient.request.post('/sandbox/phone/push', { data: { type: '/user-messages', tapped: true, launch: true } });
  // The app is opened at its root, yet has to land on the page named by the message that launched
  // it.
  await patient.goto('/');
  await expect(patient.locator('app-user-messages')).toBeVisible();
  await receive(doctor, sandbox);
  await video(doctor).click();
  await expect(patient.getByRole('button', { name: 'Répondre' })).toBeVisible();
  // The restart comes while the patient is still being rung: the doctor's call has to be back
  // before she answers.
  await doctor.goto('/');
  await expect(doctor.locator('app-doctor-call')).toBeVisible();
  await answer(patient);
  await expectTogether(patient, doctor);

  // A bare picture from the same address unloads the app without opening it again, so there is
  // time to see what the patient is told meanwhile.
  await doctor.goto('/assets/img/icon.svg');
  await expect(room(patient).getByRole('status')).toBeVisible();
  await doctor.goto('/');
  // The doctor is led back, and the patient is in the room already: nothing rings.
  await expectTogether(patient, doctor);
  await expect(room(patient).getByRole('status')).toBeHidden();

  // The other way round she has to answer again, since it is her app that lost the room; the
  // doctor stays in his.
  await patient.goto('/');
  await answer(patient);
  await expectTogether(patient, doctor);

  // Who leaves the waiting room leaves the consultation, too: nobody is filmed in a room of his own.
  await room(patient).getByRole('button', { name: 'Réduire l’appel' }).click();
  await patient.getByRole('button', { name: "Quitter la salle d'attente" }).click();
  await expect(over(doctor)).toBeVisible();
  await expect(room(patient)).toHaveCount(0);
});

const over = (doctor: Page) => doctor.getByText('Vous avez terminé la consultation');
/** The minutes with which the consultation was closed; null while it is open. */
const minutes = ({ world }: Sandbox) => world.appointmentByKey('amira2paid')!.video!.held;

test('the minutes of a call during which the doctor’s app was closed add up', async ({ page: patient, other: doctor, sandbox }) => {
  await meet(patient, doctor, sandbox);
  // They talk for more than a minute.
  const moved = await doctor.evaluate(() => Date.now() - Math.round(performance.timeOrigin + performance.now()));
  await doctor.evaluate(moveClock, moved + 70_000);
  // The pattern wants a seven and four more digits, such as 70,000 to 79,999 milliseconds: the 70
  // seconds added and a few that really passed. It must be stored before the reload, which ends
  // the running count.
  await expect.poll(async () => JSON.stringify(await stored(doctor, 'held-consultations'))).toMatch(/"talked":7\d{4}/);
  await doctor.reload();
  await expectTogether(patient, doctor);
  await hangUp(doctor);
  await doctor.getByRole('button', { name: 'Oui', exact: true }).click();
  // Some 70 seconds make one full minute. Were the time before the reload lost, the few seconds
  // after it would give 0.
  await expect.poll(() => minutes(sandbox)).toBe(1);
});

test('a doctor is asked until he has answered whether the consultation is over, however often the app is closed', async ({
  page: patient,
  other: doctor,
  sandbox,
  errors,
}) => {
  await meet(patient, doctor, sandbox);
  await hangUp(doctor);
  await expect(over(doctor)).toBeVisible();
  await doctor.reload();
  await expect(over(doctor)).toBeVisible();
  // The phone closes the app again while it asks, and a message opens it.
  await doctor.request.post('/sandbox/phone/push', { data: { type: '/user-chat', detail: '{"id":"1"}', tapped: true, launch: true } });
  await doctor.goto('/');
  // The message decides the page, and the question still has to appear on top of it.
  await doctor.waitForURL('**/user-chat?id=1');
  await expect(over(doctor)).toBeVisible();
  // The fault strikes one request to close: the first 'Oui' meets it, and the second goes through.
  await doctor.request.post('/sandbox/faults', { data: { endpoint: 'teleconsult', action: 'close', status: 500 } });
  const yes = doctor.getByRole('button', { name: 'Oui', exact: true });
  await yes.click();
  await expect(doctor.locator('app-status-dialog app-cnx')).toBeVisible();
  // A refused close must leave the consultation open on the server, and the question in place to
  // be answered again.
  expect(minutes(sandbox)).toBeNull();
  await yes.click();
  await expect(doctor.locator('app-doctor-send-ordonnance')).toBeVisible();
  expect(minutes(sandbox)).toBe(0);
  await doctor.reload();
  await doctor.locator('app-telemed-bar').waitFor();
  // A question that hasn't come yet also counts as absent. The test therefore waits for the bar
  // and for the stored answer before it looks for none.
  await expect.poll(async () => JSON.stringify(await stored(doctor, 'held-consultations'))).toContain('"asks":false');
  await expect(over(doctor)).toHaveCount(0);
  // splice empties the shared list and returns what it held. The failure ordered above is
  // expected; any error without '500' in it makes the test fail.
  expect(errors.splice(0).filter((error) => !error.includes('500'))).toEqual([]);
});

test('the question that comes by itself takes no tap that was meant for what lay there before', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  await meet(patient, doctor, sandbox);
  await hangUp(doctor);
  const yes = doctor.getByRole('button', { name: 'Oui', exact: true });
  // The spot is taken before the reload, so that the later tap goes to a place on the screen and
  // isn't held up by a new search for the button.
  const tapThere = await aim(yes);
  await doctor.reload();
  // The tap follows as soon as the question is there, since a later one would be a proper answer.
  await yes.waitFor();
  await tapThere();
  // What the tap has begun would show by then.
  await doctor.waitForTimeout(1000);
  await expect(over(doctor)).toBeVisible();
  // The open question alone wouldn't prove it: the minutes show that no request to close got
  // through either.
  expect(minutes(sandbox)).toBeNull();
});

test('a patient whose consultation was closed after a bad line comes back by her list, and they talk on', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  await meet(patient, doctor, sandbox);
  await hangUp(doctor);
  await doctor.getByRole('button', { name: 'Oui', exact: true }).click();
  await doctor.locator('app-doctor-send-ordonnance').getByRole('button', { name: 'Passer' }).click();
  // They have talked for some minutes. Not every server tells the patient by itself that it was closed.
  sandbox.world.appointmentByKey('amira2paid')!.video!.held = 12;
  // The event makes her phone ask the server again, which is how it learns of the closing here.
  await patient.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(patient.getByText('Votre consultation est terminée')).toBeVisible();

  await open(patient, '/user-telemed-menu');
  await patient.getByRole('button', { name: 'Consulter Mes rendez-vous' }).click();
  const list = patient.locator('app-user-telemed-rdv');
  await list.getByRole('tab', { name: 'Historique' }).click();
  // The search stays within the panel of past appointments, so a button for the waiting room in
  // another panel can't be taken for it.
  await list
    .getByRole('tabpanel', { name: 'Historique' })
    .getByRole('button', { name: /salle d'attente/ })
    .click();
  await expect(patient.getByText('Merci de patienter')).toBeVisible();
  // The doctor has done nothing since 'Passer', so his list must take her up again by itself.
  await video(doctor).click();
  await answer(patient);
  await expectTogether(patient, doctor);
});

/** Somebody's session runs out, and his phone notices it as he comes back to the app. */
async function expire(page: Page, { world }: Sandbox, email: string): Promise<void> {
  const login = world.loginOf(email)!;
  // All sessions of the login end, on whatever phone they were opened, so a test with two phones
  // of one person would lose both.
  for (const session of world.sessions.where((one) => one.login === login.id)) session.ended = true;
  // The wait is set up before the event that causes the request; started afterwards, it could miss
  // a quick answer and hang.
  const refused = page.waitForResponse((response) => response.status() === 401);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await refused;
}

test('an expired session cuts off neither who waits nor who talks, and ends afterwards', async ({
  page: patient,
  other: doctor,
  sandbox,
  errors,
}) => {
  await waitAsAmira(patient, sandbox);
  await receive(doctor, sandbox);
  // Her session ends before she is rung, so both the ringing and the answering have to work
  // without a valid one.
  await expire(patient, sandbox, 'patient@vantu.tn');
  await video(doctor).click();
  await answer(patient);
  await expectTogether(patient, doctor);
  await expire(doctor, sandbox, 'docteur@vantu.tn');
  await expire(patient, sandbox, 'patient@vantu.tn');
  // Each phone has met its 401 by now, as expire waits for it, so the pictures still there
  // outlived the refusal and didn't merely precede it.
  await expectTogether(patient, doctor);

  await hangUp(doctor);
  // He signs in again over the question whether the consultation is over.
  await signInAgain(doctor, 'docteur@vantu.tn');
  await expect(over(doctor)).toBeVisible();
  await doctor.getByRole('button', { name: 'Oui', exact: true }).click();
  await expect(doctor.locator('app-doctor-send-ordonnance')).toBeVisible();
  // The refusals were brought about on purpose and are set aside; other errors still count.
  expect(errors.splice(0).filter((error) => !error.includes('401'))).toEqual([]);
});

test('a patient stays in the list while one phone after the other loses the network, and leaves it when he goes', async ({
  page: patient,
  other: doctor,
  sandbox,
  errors,
}) => {
  await waitAsAmira(patient, sandbox);
  await receive(doctor, sandbox);
  const card = doctor.locator('app-waiting-patients article');
  await expect(card).toHaveCount(1);
  for (const phone of [doctor, patient]) {
    const alert = phone.getByText('Problèmes de connexion internet');
    // Only this phone's browser context is cut off; the server and the other phone go on.
    await phone.context().setOffline(true);
    await expect(alert).toBeVisible();
    // A connection outlives a short gap, unless something was to be told meanwhile. Who is rung before he has joined again may count as gone.
    const joined = Promise.all(
      [doctor, patient].map((one) => one.waitForResponse((reply) => /\["join(_doctor)?"/.test(reply.request().postData() ?? ''))),
    );
    // The waits for both phones are listening already, because the one that kept its network may
    // join again while the other is still cut off.
    sandbox.world.events.emit('breakdown');
    await phone.context().setOffline(false);
    await expect(alert).toHaveCount(0);
    await joined;
    // Exactly one card: joining again must neither lose the patient nor enter her a second time.
    await expect(card).toHaveCount(1);
  }
  await video(doctor).click();
  await answer(patient);
  await expectTogether(patient, doctor);
  await hangUp(patient);
  // 'Non' leaves the consultation open, so the patient is back in the waiting room and her card
  // stays until she leaves by herself.
  await doctor.getByRole('button', { name: 'Non', exact: true }).click();
  await patient.getByRole('button', { name: "Quitter la salle d'attente" }).click();
  await expect(card).toHaveCount(0);
  // Each request without a network leaves one.
  errors.length = 0;
});

test('on a real-time server of the former generation a patient waits, is rung, and is called again after a refusal', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  // The server is switched before anybody opens the app, so that no phone has connected to the
  // newer one.
  await useOlderServer(sandbox, patient, doctor);
  await waitAsAmira(patient, sandbox);
  await receive(doctor, sandbox);
  await video(doctor).click();
  await patient.getByRole('button', { name: 'Refuser' }).click();
  // The refused call has to be gone from the doctor's screen before he can reach the list beneath
  // and ring again.
  await expect(doctor.locator('app-doctor-call')).toBeHidden();
  await video(doctor).click();
  await answer(patient);
  await expectTogether(patient, doctor);
  await hangUp(patient);
  await expect(room(doctor)).toHaveCount(0);
});

test('nobody rings a patient who is in a consultation', async ({ page: patient, other: doctor, another: secretary, sandbox }) => {
  await waitAsAmira(patient, sandbox);
  await receive(doctor, sandbox);
  await receive(secretary, sandbox, 'secretaire@vantu.tn');
  // Doctor and secretary ring the patient, and the doctor was quicker.
  await video(doctor).click();
  // Once the doctor's ring has arrived, the secretary's is certain to be the second.
  await expect(patient.getByRole('button', { name: 'Répondre' })).toBeVisible();
  await video(secretary).click();
  // Her call has to be under way when the patient answers, so that it is a ringing call that gets
  // turned away, not one not yet begun.
  await secretary.locator('app-doctor-call').waitFor();
  await answer(patient);
  await expect(secretary.getByText('Ce patient est déjà en consultation')).toBeVisible();
  await expectTogether(patient, doctor);
  const card = secretary.locator('app-waiting-patients article');
  await expect(card).toContainText('En consultation');
  // So it is for a secretary who opens the app later.
  await secretary.goto('/');
  await secretary.locator('app-bar').getByRole('button', { name: 'Patients en attente' }).click();
  await expect(card).toContainText('En consultation');
  // A booking that comes in takes nobody away from the waiting room.
  await secretary.request.post('/sandbox/phone/push', { data: { type: '/agenda', title: 'Vantu', body: 'Nouveau rendez-vous' } });
  await expect(secretary.getByText('Nouveau rendez-vous')).toBeVisible();
  // His own phone keeps her out.
  await video(secretary).click();
  await expect(secretary.getByText('Ce patient est déjà en consultation')).toBeVisible();
  await expectTogether(patient, doctor);
  // The conversation opened beside the call, which comes back over it.
  await inRoom(patient).getByRole('button', { name: 'Ouvrir la discussion' }).click();
  await expect(patient.locator('app-user-chat')).toBeVisible();
  await room(patient).getByRole('button', { name: 'Agrandir l’appel' }).click();
  await hangUp(patient);
  // The mark goes when the call ends, while the patient still has a card in the list.
  await expect(card).not.toContainText('En consultation');
});

test('of a patient’s two phones one is answered, and the other falls silent', async ({
  page: phone,
  other: tablet,
  another: doctor,
  sandbox,
}) => {
  await waitAsAmira(phone, sandbox);
  await waitAsAmira(tablet, sandbox);
  await receive(doctor, sandbox);
  await video(doctor).click();
  const ringing = tablet.getByRole('button', { name: 'Répondre' });
  // The tablet must be seen ringing first; otherwise its silence after the answer would prove
  // nothing.
  await expect(ringing).toBeVisible();
  await answer(phone);
  await expectTogether(phone, doctor);
  await expect(ringing).toBeHidden();
  // Refused on one, it rings on neither.
  await hangUp(phone);
  // With 'Non' the consultation stays open, and the patient can be rung a second time.
  await doctor.getByRole('button', { name: 'Non', exact: true }).click();
  await video(doctor).click();
  await tablet.getByRole('button', { name: 'Refuser' }).click();
  await expect(phone.getByRole('button', { name: 'Répondre' })).toBeHidden();
  await expect(doctor.locator('app-doctor-call')).toBeHidden();
});

test('a doctor goes on with another phone, and hangs up on the first one alone', async ({
  page: patient,
  other: phone,
  another: tablet,
  sandbox,
  anotherServer,
}) => {
  test.skip(anotherServer, 'Where the server does not say which phone has hung up, the call ends on both.');
  await waitAsAmira(patient, sandbox);
  await receive(phone, sandbox);
  await receive(tablet, sandbox);
  await video(phone).click();
  await answer(patient);
  await expectTogether(patient, phone);
  await video(tablet).click();
  // Patient, phone and tablet make three. She isn't asked to answer again: the tablet joins the
  // room she is in.
  await expect(inRoom(patient).locator('figure')).toHaveCount(3);
  await hangUp(phone);
  // Down from three to two: the first phone has left, and the call goes on without it.
  await expectTogether(patient, tablet);
  await hangUp(tablet);
  // With the doctor's last device gone, the room closes on her side too.
  await expect(room(patient)).toHaveCount(0);
});

test('back at home, a press leads to the call that was made small; signing out ends the call, and nothing leads there again', async ({
  page: patient,
  other: doctor,
  sandbox,
}) => {
  await meet(patient, doctor, sandbox);
  // This button exists only while the call is small, so whether it shows tells which size the call
  // has.
  const small = room(patient).getByRole('button', { name: 'Agrandir l’appel' });
  // The first press makes the call small rather than ending it or leaving the page.
  await patient.keyboard.press('Escape');
  await expect(small).toBeVisible();
  await open(patient, '/user-dashbord');
  await patient.locator('app-shortcut-tiles').waitFor();
  // On the dashboard there is no page further back, so the same key brings the call to full size.
  await patient.keyboard.press('Escape');
  await expect(small).toBeHidden();
  // Made small once more, the call no longer covers the menu.
  await patient.keyboard.press('Escape');
  await openMenu(patient);
  await patient.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).click();
  await expect(room(doctor)).toHaveCount(0);
  await logIn(patient, 'patient@vantu.tn', 'vantu123');
  await patient.waitForURL('**/user-dashbord');
  // Signing out has to clear the entry that leads back into a call; a leftover would take whoever
  // signs in next to the old waiting room.
  expect(await stored(patient, 'live-call')).toBeNull();
});
