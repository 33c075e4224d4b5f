/*
 * Sends messages to the app as a phone would and checks where they lead a patient or a practice.
 * `push` hands them to the sandbox's phone endpoint: with `tapped: true` the user has chosen to
 * follow the message, without it the message merely arrives while the app is open. Several tests
 * also change the sandbox's world between two steps, so that a page showing what it had loaded
 * earlier would fail.
 */
import type { Page } from '@playwright/test';
import { notify } from '../sandbox/world/happenings.ts';
import { drag } from './fingers.ts';
import { expect, test } from './sandbox.ts';
import { hold, open, startAs } from './steps.ts';

test.use({ anotherServer: true });

/**
 * `type` is the path that the message names. `more` is spread last, so it adds `detail` and
 * `tapped`, and would also replace the title or the text.
 */
const push = (page: Page, type: string, more: object = {}) =>
  page.request.post('/sandbox/phone/push', { data: { type, title: 'Vantu', body: 'Regardez ceci', ...more } });

test('a patient reads his notifications, which empties the bell, and goes where they lead', async ({ page, sandbox, errors }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  const login = sandbox.world.loginOf('patient@vantu.tn')!.id;
  // Counts anew in the sandbox's own data at each call, which is why it can be polled.
  const unseen = () => sandbox.world.notifications.where((one) => one.login === login && !one.seen).length;
  const bell = page.locator('app-user-dashbord header').getByRole('button', { name: 'Notifications' });
  await expect(bell.locator('.dot')).toBeVisible();
  // Set only after the dot has shown, so that the failure strikes the list opened from the bell.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'getpatientnotif/', action: '', status: 500 } });
  await bell.click();
  const list = page.locator('app-user-notification');
  await list.getByRole('button', { name: 'Réessayer' }).waitFor();
  // The patient hasn't seen the notifications yet.
  await list.getByRole('button', { name: 'Retour' }).click();
  await expect(bell.locator('.dot')).toBeVisible();
  // The fault is used up by now, so the list loads. Only with the entries on the screen may the
  // number of unseen ones fall to 0.
  await push(page, '/user-notification', { tapped: true });
  await expect(list.getByRole('button', { name: /vous a envoyé un message/ })).toBeVisible();
  await expect.poll(unseen).toBe(0);
  await list.getByRole('button', { name: /a confirmé votre rendez-vous/ }).click();
  await expect(page).toHaveURL(/user-agenda\?id=/);
  await expect(page.getByRole('button', { name: 'Annuler rendez-vous' })).toBeVisible();
  await open(page, '/user-dashbord');
  await expect(bell.locator('.dot')).toHaveCount(0);
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('a doctor opens a request from his bell; what comes meanwhile lies over it, or waits, and takes away nothing', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.getByRole('button', { name: 'Notifications' }).click();
  const cards = page.locator('app-notification ion-item');
  // The text is kept to recognise the card: after the deletion another one must stand first.
  const first = await cards.first().innerText();
  // A drag of 150 pixels to the left uncovers the button that deletes the card.
  await drag(page, cards.first(), { x: -150, y: 0 });
  await page.getByText('Supprimer').first().click();
  await expect(cards.first()).not.toHaveText(first);

  const support = page.locator('app-notification-popup');
  const news = { detail: { title: 'Maintenance ce soir', text: 'Merci de votre patience' } };
  // Over the plain list this message opens its window by itself, without a tap.
  await push(page, '/assist-tech', news);
  await support.getByRole('button', { name: 'Fermer' }).click();
  await expect(support).toHaveCount(0);
  // This one opens no window and leaves the list where it is. Its text stays as a notice, which
  // has to be gone once a request is opened.
  await push(page, '/statistique');
  await expect(page.getByText('Regardez ceci')).toBeVisible();

  await cards.first().click();
  await expect(page.locator('app-notification')).toHaveCount(0);
  await expect(page.locator('app-event-majr')).toBeVisible();
  await expect(page.getByText('Regardez ceci')).toHaveCount(0);
  await page.locator('app-event-majr textarea').last().fill('À jeun');
  // The same message that opened its window by itself over the list now waits as a notice, so the
  // text being written isn't covered; the window comes with the tap.
  await push(page, '/assist-tech', news);
  await page.getByText('Regardez ceci').click();
  await expect(support).toBeVisible();
});

test('a tapped message says at once that it opens, and stays away from whoever has gone on', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  const tile = page.locator('app-shortcut-tiles').getByText('Rendez-vous');
  await tile.waitFor();
  // Holds back the answer of the magazine until `letGo` is called, which leaves time to go
  // elsewhere while the article is still on its way.
  const letGo = await hold(page, { endpoint: 'magazine' });
  // Matches the request whose multipart field `id` is exactly 1; the line break after the digit
  // keeps 10 or 12 out. The waiting starts before the push, and requests without a body count as
  // no match.
  const answered = page.waitForResponse((response) => response.request().postData()?.includes('name="id"\r\n\r\n1\r\n') ?? false);
  await push(page, '/magazine', { detail: { id: '1' }, tapped: true });
  const sign = page.getByText('Veuillez patienter');
  await expect(sign).toBeVisible();
  await tile.click();
  await expect(sign).toHaveCount(0);
  await letGo();
  // The late answer has to be in before the second message is sent. Had it still opened its
  // article, there would be two at the end and not one.
  await answered;
  await push(page, '/magazine', { detail: { id: '2' }, tapped: true });
  await expect(page.locator('app-user-article h1').last()).toBeVisible();
  await expect(page.locator('app-user-article')).toHaveCount(1);
});

test('the news of an answer opens the question with it, also where the questions were open already', async ({
  page,
  sandbox: { world },
  sandbox,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, '/user-question');
  await page.locator('app-own-question').first().waitFor();
  const { login, id: patient } = world.patientBy('patient@vantu.tn')!;
  // Takes the first question of this patient to which no answer refers; the world has to hold at
  // least one.
  const question = world.questions.find((one) => one.patient === patient && !world.answers.find((answer) => answer.question === one.id))!;
  // The list of questions on the page was loaded before this, so it doesn't hold the answer yet.
  // The notification then names the question by its id, which is how the tap finds it.
  world.answers.add({
    question: question.id,
    doctor: 1001,
    text: 'Reposez-vous bien.',
    published: false,
    edited: false,
    helpful: null,
    given: new Date(),
  });
  notify(world, login, 'quest', question.id, 'Dr Salma Ben Youssef', 'a répondu à votre question');
  await push(page, '/user-notification', { tapped: true });
  await page
    .getByRole('button', { name: /a répondu à votre question/ })
    .first()
    .click();
  await expect(page.locator('app-mesquestions').getByText('Reposez-vous bien.')).toBeVisible();
});

test('a tapped push uncovers the page that it names, also where that lay beneath two panels, and brings its news', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').getByText('Rendez-vous').click();
  const agenda = page.locator('app-user-agenda');
  await expect(agenda.getByText('En cours').first()).toBeVisible();
  // Builds up the layers: the article comes over the agenda, then the form for a question, and
  // over that the sheet with the categories.
  await push(page, '/magazine', { detail: { id: '1' }, tapped: true });
  await expect(page.locator('app-user-article h1').last()).toBeVisible();
  await push(page, '/poser-ma-question', { tapped: true });
  await page.locator('app-user-pose-question').getByRole('combobox', { name: 'Veuillez choisir une categorie' }).click();
  await expect(page.locator('ion-action-sheet')).toBeVisible();

  const patient = sandbox.world.patientBy('patient@vantu.tn')!.id;
  // The status changes in the world alone while the agenda lies covered. If the page were
  // uncovered without loading again, it would still say 'En cours'.
  for (const one of sandbox.world.appointments.where((each) => each.patient === patient && each.status === 'requested'))
    one.status = 'confirmed';
  await push(page, '/user-agenda', { tapped: true });
  await expect(page.locator('ion-modal, ion-action-sheet')).toHaveCount(0);
  // By its role: a screen reader finds it too.
  await expect(agenda.getByRole('button', { name: 'Historique' })).toBeVisible();
  await expect(agenda.getByText('En cours')).toHaveCount(0);
});

test('a message that nobody has tapped leads a patient away from a doctor’s page, but not from the free times on it', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  // With `index=1` the page opens at the free times, and the message may come only when the
  // calendar is really in view.
  await open(page, '/user-doctor-detais?data={"id":"1001"}&index=1');
  await expect(page.locator('app-user-calander')).toBeInViewport();
  await push(page, '/user-notification');
  await expect(page.getByText('Regardez ceci')).toBeVisible();
  // Checked once the notice is visible: before that, an unchanged address would only mean that the
  // message hadn't arrived.
  await expect(page).toHaveURL(/user-doctor-detais/);
  await page.getByRole('tab', { name: 'Présentation' }).click();
  // The same message, again without a tap, now does lead away, because the calendar is no longer
  // the open tab.
  await push(page, '/user-notification');
  await expect(page).toHaveURL(/user-notification/);
});

test('whoever taps a message in the middle of writing is asked before it leads him away', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await push(page, '/poser-ma-question', { tapped: true });
  const question = page.locator('app-user-pose-question').getByLabel('Question', { exact: true });
  await question.fill('J’ai mal au genou');
  await push(page, '/user-agenda', { tapped: true });
  await page.getByRole('button', { name: 'Continuer ici' }).click();
  await expect(page.locator('app-dialog')).toHaveCount(0);
  await expect(question).toHaveValue('J’ai mal au genou');
  // Staying once isn't remembered: the same message has to ask again, and only 'Quitter' gives up
  // the form with its text.
  await push(page, '/user-agenda', { tapped: true });
  await page.getByRole('button', { name: 'Quitter', exact: true }).click();
  await expect(page.locator('app-user-agenda').getByRole('button', { name: 'Historique' })).toBeVisible();
  await expect(question).toHaveCount(0);
});

test('a tapped message opens the appointment that it names, as it is now, also when its card was closed before', async ({
  page,
  sandbox: { world },
  sandbox,
}) => {
  const patient = world.patientBy('patient@vantu.tn')!.id;
  // Keeps the appointments that still lie ahead and are requested or confirmed, as the test needs
  // cards that the agenda shows as coming.
  const coming = world.appointments.where(
    (one) => one.patient === patient && one.start > new Date() && ['requested', 'confirmed'].includes(one.status),
  );
  // Messages and cards name a video consultation with 'TC' before its number: appointment 7 is "7"
  // as a visit and "TC7" with video.
  const [visit, video] = [coming.find((one) => !one.video && one.status === 'requested')!, coming.find((one) => one.video)!];
  const card = (id: string) => page.locator(`app-user-agenda article[data-rdv="${id}"]`);
  const opened = (id: string) => card(id).locator('app-open-rdv');
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await push(page, '/user-agenda', { detail: { id: `${visit.id}` }, tapped: true });
  await expect(opened(`${visit.id}`)).toBeVisible();
  await push(page, '/user-agenda', { detail: { id: `TC${video.id}` }, tapped: true });
  await expect(opened(`TC${video.id}`)).toBeVisible();
  // The card's first button closes it. The next message names the same card on the same page, so
  // it has to open it although nothing in the address need change.
  await card(`TC${video.id}`).getByRole('button').first().click();
  await expect(page.locator('app-open-rdv')).toHaveCount(0);
  await push(page, '/user-agenda', { detail: { id: `TC${video.id}` }, tapped: true });
  await expect(opened(`TC${video.id}`)).toBeVisible();
  // Changed while the agenda is open, so 'Confirmé' can show only if the message brings the
  // appointment as it is now.
  visit.status = 'confirmed';
  await push(page, '/user-agenda', { detail: { id: `${visit.id}` }, tapped: true });
  await expect(opened(`${visit.id}`)).toBeVisible();
  await expect(card(`${visit.id}`)).toContainText('Confirmé');
});

test('a practice is led into the teleconsultation that a tapped message names', async ({ page, sandbox: { world }, sandbox }) => {
  // The message needs a confirmed consultation with video that is still to come and belongs to
  // this doctor; the world has to hold one.
  const video = world.appointments.find(
    (one) => one.doctor === 1001 && !!one.video && one.start > new Date() && one.status === 'confirmed',
  )!;
  await startAs(page, sandbox, 'docteur@vantu.tn');
  // The bell shows that the practice's page is up before the message is sent.
  await page.getByRole('button', { name: 'Notifications' }).waitFor();
  await push(page, '/agenda', { detail: { id: `TC${video.id}`, open: true }, tapped: true });
  await expect(page.locator('app-event-majr').getByText(video.given.name).first()).toBeVisible();
});
