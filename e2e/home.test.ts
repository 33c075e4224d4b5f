/*
 * Looks at the home as a visitor and as a patient sees it, and at how its blocks do when requests
 * fail, hang or come late. Faults, held requests and links are set up before the page starts,
 * since the home asks for its blocks while it loads. The tests then wait for single blocks, which
 * shows that one doesn't depend on another. Where failures are meant to happen, `errors` is
 * emptied and checked at the end.
 */
import { followLink } from '../sandbox/world/links.ts';
import { expect, test } from './sandbox.ts';
import { hold, pressBrowser, start, startAs } from './steps.ts';

const patient = 'patient@vantu.tn';

test('a visitor finds shortcuts, specialities, questions and articles', async ({ page }) => {
  const asked: string[] = [];
  // Listens before the page starts, so that no early request is missed. Addresses outside `/api/`
  // are noted as an empty text.
  page.on('request', (request) => asked.push(request.url().split('/api/')[1] ?? ''));
  await start(page);
  const home = page.locator('app-user-dashbord');
  await expect(home.locator('app-shortcut-tiles li')).toHaveCount(7);
  await expect(home.locator('app-speciality-tiles li')).toHaveCount(15);
  await expect(home.locator('app-question-card').first()).toContainText('a répondu à cette question');
  await expect(home.locator('app-magazine-block')).toContainText('Nutrition');
  await expect(home.getByText('Mes médecins')).toBeHidden();
  // A visitor follows nobody, so the home mustn't even ask. By now the other blocks have come, so
  // the request would have been noted.
  expect(asked).not.toContain('patientFollows/');

  await home.getByRole('button', { name: 'Laboratoire' }).click();
  await expect(page).toHaveURL(/user-gouv\?id=154&name=Laboratoire/);
  await page.goBack();
  await home.getByRole('button', { name: 'Se connecter' }).click();
  await expect(page).toHaveURL(/new-login/);
});

test('a patient leafs through followed doctors, puts another one first and stops following one', async ({ page, sandbox }) => {
  await startAs(page, sandbox, patient);
  const home = page.locator('app-user-dashbord');
  await expect(home.locator('app-shortcut-tiles li')).toHaveCount(10);
  await expect(home.locator('.account')).toHaveText('T');
  const cards = home.locator('app-favoris-slide h3');
  // `allTextContents` doesn't wait, so the names below can only be read once there are cards.
  await expect(cards).not.toHaveCount(0);
  await expect(home.locator('app-follow-answers app-question-card').first()).toBeVisible();
  await expect(home.locator('app-followed-article')).toContainText('à publié');

  const [first, second] = await cards.allTextContents();
  await home.getByRole('button', { name: 'Options' }).click();
  await page.locator('ion-popover').getByRole('button', { name: 'Voir tous' }).click();
  const list = page.locator('app-vantulink');
  await list.locator('app-favoris-slide').nth(1).getByRole('button', { name: 'Options' }).click();
  await page.getByRole('button', { name: 'ajouter en premier lieu' }).click();
  // The new order has to show in the list and also on the home that lies behind it.
  await expect(list.locator('h3').first()).toHaveText(second!);
  await expect(cards.first()).toHaveText(second!);

  // The two have changed places, so the second card is now the doctor who was first. That is why
  // `first` is the name that has to disappear.
  await list.locator('app-favoris-slide').nth(1).getByRole('button', { name: 'Options' }).click();
  await page.getByRole('button', { name: 'Ne plus suivre' }).click();
  await page.getByRole('button', { name: 'Je ne veux plus le suivre' }).click();
  await page.getByRole('button', { name: 'Confirmer' }).click();
  await expect(list.getByText(first!)).toHaveCount(0);
  await expect(home.locator('app-favoris-slide').getByText(first!)).toHaveCount(0);
});

test('a visitor who signs in over the home has all of it, also when the doctor could not be followed', async ({
  page,
  sandbox,
  errors,
}) => {
  // Only adding fails. Reading the followed doctors still works, which the home needs after the
  // login.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'patientFollows/', action: 'add', status: 500 } });
  // Given before the start, as a link that launches the app, so the login opens over the home.
  await page.request.post('/sandbox/phone/link', { data: { url: followLink(sandbox.world, 1004, 'qr'), launch: true } });
  await start(page);
  const logIn = page.locator('app-vantulink-login');
  await logIn.getByRole('button', { name: 'Google' }).click();
  await page.getByRole('button', { name: 'Amira Trabelsi' }).click();
  await expect(page.getByText('un problème a été détecté')).toBeVisible();
  await pressBrowser(page);
  await expect(logIn).toHaveCount(0);
  // Ten shortcuts are those of a patient; a visitor has seven.
  await expect(page.locator('app-user-dashbord app-shortcut-tiles li')).toHaveCount(10);
  // `splice(0)` takes all errors out while comparing them, so exactly one was reported, and none
  // is left over.
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('a block whose request fails leaves the others alone, and nothing moves when they come', async ({ page, sandbox, errors }) => {
  await page.request.post('/sandbox/faults', { data: { endpoint: 'publishing/', status: 500 } });
  // This answer is never let go, so the blocks expected below have to come without the followed
  // doctors.
  await hold(page, { endpoint: 'patientFollows/' });
  const letGo = await hold(page, { endpoint: 'magazine/', action: 'category' });
  // The observer is in place before the page's own scripts run, and `buffered` also hands over
  // shifts from before it began. They gather on the window, where the test adds them up.
  await page.addInitScript(() => {
    const shifts: number[] = [];
    Object.assign(window, { shifts });
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries() as (PerformanceEntry & { value: number })[]) shifts.push(entry.value);
    }).observe({ type: 'layout-shift', buffered: true });
  });
  // What the phone remembers of an earlier visit: these blocks were there.
  await startAs(page, sandbox, patient, { 'home-blocks': { doctors: true, answers: true, article: true } });
  const home = page.locator('app-user-dashbord');
  await expect(home.locator('app-shortcut-tiles')).toBeVisible();
  // Waits for the failure before the magazine is let go, so that one block fails and another
  // arrives later, on a page already drawn.
  await expect.poll(() => errors).toHaveLength(1);
  await letGo();
  await expect(home.locator('app-follow-answers app-question-card').first()).toBeVisible();
  await expect(home.locator('app-magazine-block app-article-tile').first()).toBeAttached();
  await expect(home.locator('app-questions-block app-question-card')).toHaveCount(0);
  // The sum counts, not the largest shift, so many small ones would fail the test too.
  const moved = await page.evaluate(() => (window as unknown as { shifts: number[] }).shifts.reduce((sum, value) => sum + value, 0));
  expect(moved).toBeLessThan(0.05);
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('what failed at the start comes with the connection: followed doctors, a block, and the dot of unread messages', async ({
  page,
  context,
  sandbox,
  errors,
}) => {
  const faults = `${sandbox.url}/sandbox/faults`;
  // Nine failures leave room for further tries before the connection is cut. The block of
  // `publishing/` fails once only, so nothing but a new request stands between it and its content.
  for (const [endpoint, times] of [
    ['patientFollows/', 9],
    ['publishing/', 1],
    ['getpatientnotif/', 9],
  ])
    await page.request.post(faults, { data: { endpoint, status: 500, times } });
  await startAs(page, sandbox, patient);
  const home = page.locator('app-user-dashbord');
  const dot = home.getByRole('button', { name: 'Messages' }).locator('.dot');
  await expect(home.locator('app-magazine-block app-article-tile').first()).toBeAttached();
  await expect(dot).toHaveCount(0);
  // Which doctors the patient follows isn't known.
  await expect(home.locator('app-followed-doctors').getByRole('button', { name: 'Réessayer' })).toBeVisible();
  // The list shares the failure: it has to say so, and not look like that of a patient who follows
  // nobody.
  await home.getByRole('button', { name: 'Mes médecins' }).click();
  const list = page.locator('app-vantulink');
  await expect(list).toContainText('Le chargement a échoué.');
  await context.setOffline(true);
  // The faults end while the page is offline, so nothing can load before the connection is back.
  await page.request.delete(faults);
  // A phone says that it is online a moment before it reaches anybody.
  await page.route(/publishing|getpatientnotif/, (route) => route.abort(), { times: 2 });
  // The two requests that are cut off are counted over both endpoints together, one of each for
  // instance. Asking just once on going online wouldn't be enough then.
  await context.setOffline(false);
  // Nobody pressed `Réessayer`: the list fills by itself.
  await expect(list.locator('app-favoris-slide')).not.toHaveCount(0);
  await list.getByRole('button', { name: 'Retour' }).click();
  await expect(dot).toBeVisible();
  await expect(home.locator('app-questions-block app-question-card').first()).toBeAttached();
  // Being offline and the cut requests can report errors too, so only those with a 500 are
  // counted, and no exact number is asked for.
  expect(errors.splice(0).filter((error) => error.includes('500')).length).toBeGreaterThan(1);
});
