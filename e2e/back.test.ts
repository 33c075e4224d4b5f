/*
 * Takes steps with the phone's back key and the browser's history, and checks where each one
 * lands. What lies over a page has to close before the page is left, and unsaved input must be
 * asked about first. The tests build up a history by opening pages, put a panel or a filled form
 * on top, and step from there. Presses on the phone go through the sandbox, steps of the browser
 * through Playwright or the page's own history object, and both have to end at the same places.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { hold, open, openMenu, pressBrowser, start, startAs } from './steps.ts';

/**
 * The request is answered by the sandbox, not by the page, so what the press does has to be waited
 * for with an expect.
 */
const pressPhone = (page: Page) => page.request.post('/sandbox/phone/back', { data: {} });

test('what lies over the page closes first: by the phone’s back key, and by the browser’s', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').getByText('Rendez-vous').waitFor();
  await open(page, '/user-agenda');
  const agenda = page.locator('app-user-agenda');
  const card = agenda.locator('ion-content article').first();
  await card.getByRole('button').first().click();
  // Both ways of going back run through the same two panels. After each step the panel is gone but
  // the agenda and its address stay, so a step takes one layer and no more.
  for (const back of [() => pressPhone(page), () => pressBrowser(page)]) {
    await agenda.getByRole('button', { name: 'Historique' }).click();
    await expect(page.locator('app-history-sheet article').first()).toBeVisible();
    await back();
    await expect(page.locator('app-history-sheet')).toHaveCount(0);
    await card.getByRole('button', { name: 'Appeler' }).click();
    await expect(page.locator('app-user-doctor-tel')).toBeVisible();
    await back();
    await expect(page.locator('app-user-doctor-tel')).toHaveCount(0);
    await expect(page).toHaveURL(/user-agenda/);
    await expect(agenda).toBeVisible();
  }
  // With no panel left, the same step leaves the page itself.
  await page.goBack();
  await expect(page).toHaveURL(/user-dashbord/);
  await expect(agenda).toBeHidden();

  // Another step leads to where the browser has started. That is the home, too, for the arrow of the next page.
  await page.goBack();
  await page.locator('app-shortcut-tiles').getByText('Messages').click();
  const messages = page.locator('app-user-messages');
  await messages.getByRole('button', { name: 'Retour' }).click();
  await expect(messages).toHaveCount(0);
  await expect(page).toHaveURL(/user-dashbord/);
});

test('after a page whose arrow leads to a certain other one, the back key leads on from there', async ({ page }) => {
  await start(page);
  // Exact, so that a longer label which contains the name isn't taken for the tile.
  const tile = (name: string) => page.locator('app-shortcut-tiles').getByText(name, { exact: true });
  await tile('Médecins').click();
  await page.locator('app-user-speciality').getByRole('button', { name: 'Dentiste' }).click();
  await page.locator('app-user-gouv').getByRole('button', { name: 'Tunis', exact: true }).click();
  const doctors = page.locator('app-user-doctor');
  await doctors.locator('.place').click();
  await page.locator('app-user-gouv').getByRole('button', { name: 'Retour' }).click();
  await expect(page.getByRole('heading', { name: 'Les plus recherchées' })).toBeVisible();
  // The arrow has led to the doctors' search, although other pages were opened on the way. One
  // press from there reaches the home; the pages already passed don't come up again.
  await pressPhone(page);
  await expect(page).toHaveURL(/user-dashbord/);

  await tile('Questions').click();
  await page.getByRole('button', { name: "S'identifier pour poser une question" }).click();
  await page.locator('app-new-login').getByRole('button', { name: 'Retour' }).click();
  await expect(page).toHaveURL(/user-question/);
  await expect(page.locator('app-new-login')).toHaveCount(0);
  // The log-in was left by its arrow, so the key must lead home from the questions and not back
  // into the log-in.
  await pressPhone(page);
  await expect(page).toHaveURL(/user-dashbord/);
});

test('the browser’s forward, and an address that opens meanwhile, lead to their pages from under a panel', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, '/pharmacie');
  await page.locator('app-pharmacie').waitFor();
  // Going back leaves the page in the browser's history as the one ahead, which the first case
  // below needs.
  await page.goBack();
  const panel = page.locator('app-user-article');
  // The step forward has to come first: opening an address drops whatever lies ahead in the
  // history.
  for (const [go, screen] of [
    [() => page.goForward(), 'app-pharmacie'],
    [() => open(page, '/user-magasin'), 'app-user-magasin'],
    [() => open(page, '/user-agenda'), 'app-user-agenda'],
  ] as const) {
    // The tapped message opens the article as a panel over the current page. It must be there
    // before the step, or the step would be tested without a panel.
    await page.request.post('/sandbox/phone/push', { data: { type: '/magazine', detail: { id: '1' }, tapped: true } });
    await panel.waitFor();
    await go();
    await expect(page.locator(screen)).toBeVisible();
    await expect(panel).toHaveCount(0);
  }
});

test('two steps forward in the browser are two pages for the phone’s back key, however quickly they follow each other', async ({
  page,
  sandbox,
}) => {
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  // The page that was left may still be there when the same one is opened anew.
  const arrive = (screen: string) => expect(page.locator(screen).last()).toBeVisible();
  // The address comes from the name of the screen: app-user-agenda becomes /user-agenda.
  // Afterwards the history holds the home, the agenda and the messages, in this order.
  for (const screen of ['app-user-agenda', 'app-user-messages']) {
    await page.request.post('/sandbox/phone/push', { data: { type: screen.replace('app-', '/'), tapped: true } });
    await arrive(screen);
  }
  // Both steps are taken inside the page, because two calls from the test would add their own
  // delay to the gap. The call returns before the second step is due, so the arrivals below wait
  // for it.
  const twice = (way: 'back' | 'forward', apart: number) =>
    page.evaluate(
      ([way, apart]) => {
        history[way]();
        setTimeout(() => history[way](), apart);
      },
      [way, apart] as const,
    );
  // The gaps run from a second step right behind the first to one that comes when the first should
  // long be done. Each round goes home, forward to the messages, back to the agenda by the key and
  // forward again, and so ends where it began.
  for (const apart of [0, 5, 10, 15, 20, 25, 200]) {
    await twice('back', apart);
    await expect(page.locator('app-user-messages')).toHaveCount(0);
    await arrive('app-user-dashbord');
    await twice('forward', apart);
    await arrive('app-user-messages');
    await pressPhone(page);
    await expect(page.locator('app-user-messages')).toHaveCount(0);
    await arrive('app-user-agenda');
    await page.goForward();
    await arrive('app-user-messages');
  }
});

test('the browser’s forward asks before what was written in a panel is lost, as its back does', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-doctor-dash').waitFor();
  await open(page, '/parametre');
  await page.locator('app-parametre').waitFor();
  await open(page, '/pharmacie');
  await page.locator('app-pharmacie').waitFor();
  // Leaves a page ahead, so that the browser's forward has somewhere to go while the panel is
  // open.
  await page.goBack();
  await page.getByRole('button', { name: 'Configurer profil' }).click();
  const name = page.locator('app-new-profil').getByLabel('Nom', { exact: true });
  await name.fill('Ben Salah');
  // The first round stays and the second leaves. The check at the start of the second proves that
  // staying has kept the text.
  for (const answer of ['Continuer ici', 'Quitter']) {
    await expect(name).toHaveValue('Ben Salah');
    await pressBrowser(page, 'goForward');
    await page.getByRole('button', { name: answer }).click();
    // A question that is still closing takes the next step.
    await expect(page.locator('app-dialog')).toHaveCount(0);
  }
  await expect(name).toHaveCount(0);
  // Leaving closes only the panel. The page ahead is still there and takes a step of its own.
  await expect(page).toHaveURL(/parametre/);
  await page.goForward();
  await expect(page.locator('app-pharmacie')).toBeVisible();
});

test('the browser’s back asks before what was written on a page is lost, as its arrow does', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-doctor-dash').waitFor();
  await open(page, '/parametre');
  const beneath = page.locator('app-parametre');
  await beneath.waitFor();
  // Path, label of the field to fill, and the two answers. Each round ends on the settings again,
  // so the next one starts from the same place.
  for (const [path, label, stay, leave] of [
    ['/doctor-telemed-setting', 'Durée (Minutes)', 'Continuer ici', 'Quitter'],
    ['/new-profil', 'Nom', 'Continuer ici', 'Quitter'],
    ['/staff-technique', 'Description', 'Continuer ici', 'Quitter'],
  ] as const) {
    await open(page, path);
    // Until then nobody sees the page that comes.
    await expect(beneath).toBeHidden();
    const field = page.getByLabel(label, { exact: true });
    // A value that a number field and a text field both accept.
    await field.fill('25');
    // A screen takes in what was typed before its next picture: nobody leaves sooner.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
    await pressBrowser(page);
    await page.getByRole('button', { name: stay, exact: true }).click();
    await expect(page.locator('app-dialog')).toHaveCount(0);
    await expect(field).toHaveValue('25');
    // The browser had already stepped back when the question came up; after staying, the address
    // must be that of the form again.
    await expect(page).toHaveURL(new RegExp(path));
    await pressBrowser(page);
    await page.getByRole('button', { name: leave, exact: true }).click();
    await expect(field).toHaveCount(0);
    await expect(page).toHaveURL(/parametre/);
  }
});

test('the back key does not reach the form beneath while a report is on its way', async ({ page }) => {
  await start(page);
  await openMenu(page);
  await page.locator('app-role-menu').getByRole('button', { name: 'Assistance technique' }).click();
  const form = page.locator('app-staff-technique');
  await form.getByLabel('Description').fill('La carte est vide');
  // Keeps the report on its way, so that the overlay is still up when the key is pressed.
  const letGo = await hold(page, { endpoint: 'support' });
  await form.getByRole('button', { name: 'Envoyer' }).click();
  // Pressed before the overlay is there, the key would act on the form and the test would prove
  // nothing.
  await expect(page.locator('app-loading-overlay .backdrop')).toBeVisible();
  await pressPhone(page);
  await expect(form).toBeVisible();
  await expect(page).toHaveURL(/staff-technique/);
  await letGo();
  await expect(page.getByText('Vous aurez une réponse')).toBeVisible();
  // The app goes home by itself once the answer has come; the key pressed before must not have
  // added a step.
  await expect(page).toHaveURL(/user-dashbord/);
});
