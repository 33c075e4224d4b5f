/*
 * Opens a doctor's page in the app and checks what a visitor or patient can do there: read it,
 * choose a time, follow, write, or go elsewhere when the profile is withheld or fails to load.
 * Most tests pick a doctor from the sandbox's `world`, build his address and go there through
 * `visit`. Changes to a doctor and prepared failures come before the visit, so that the page
 * already meets them when it loads.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import type { Doctor } from '../sandbox/world/entities.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, start, stored, tokenOf } from './steps.ts';

/** Starts at an address inside the app, as a visitor unless a log-in is stored. */
async function visit(page: Page, path: string, known: Record<string, unknown> = {}): Promise<void> {
  // What the caller passes is spread last and wins over the defaults: `{ lang: 'ar' }` replaces
  // `fr` and keeps the country.
  await start(page, { lang: 'fr', pays: 'tn', ...known });
  // The app settles on its home first. Opening the path earlier could be undone by that first
  // navigation.
  await page.waitForURL('**/user-dashbord');
  await open(page, path);
}

const salmaIn = ({ world }: Sandbox) => world.doctors.find(({ first, last }) => `${first.fr} ${last.fr}` === 'Salma Ben Youssef')!;
/**
 * The id travels as a string inside encoded JSON: 7 becomes `data=%7B%22id%22%3A%227%22%7D`.
 * `more` is appended as it stands, so it has to bring its own `&`.
 */
const address = ({ id }: Doctor, more = '') => `/user-doctor-detais?data=${encodeURIComponent(JSON.stringify({ id: String(id) }))}${more}`;
const profile = (page: Page) => page.locator('app-user-doctor-detais');
const form = (page: Page) => page.locator('app-user-rdv-infodv-patient');

/** The phone's back button. */
const pressBack = (page: Page) => page.request.post('/sandbox/phone/back');

/** Chooses tomorrow, and the day that is offered instead when it has no free time. */
async function chooseFreeDay(page: Page): Promise<void> {
  await profile(page).locator('app-horizontal-calendar button').nth(4).click();
  // The pattern is anchored at both ends, so `09:30` matches but a button with further words
  // around a time does not.
  const time = profile(page)
    .getByRole('button', { name: /^\d\d:\d\d$/ })
    .first();
  const next = profile(page).getByRole('button', { name: /Prochain RDV/ });
  // Either outcome ends the wait. Without it, `isVisible` could answer no before the day has
  // loaded, and the offered day would never be taken.
  await expect(time.or(next)).toBeVisible();
  if (await next.isVisible()) await next.click();
  await expect(time).toBeVisible();
}

test('a visitor opens a doctor from the list, reads his page and comes to the booking form', async ({ page, sandbox }) => {
  const salma = salmaIn(sandbox);
  // The place is passed to the list as JSON in the address, with its id as a string and its name
  // in both languages, so no place has to be chosen on screen.
  const ville = JSON.stringify({ id_location: String(salma.governorate), name: 'Tunis', name_ar: 'تونس', parent: '0' });
  await visit(page, `/user-doctor?id=${salma.speciality}&name=Cardiologue&ville=${encodeURIComponent(ville)}`);
  await page.locator('app-doctor-card', { hasText: 'Salma Ben Youssef' }).locator('.who').click();

  await expect(profile(page).getByRole('heading', { name: 'Salma Ben Youssef' })).toBeVisible();
  for (const text of ['Diplômes et formations', 'Langues parlées', 'Espèces', "Horaires d'ouverture", 'Photos']) {
    // A section may be titled by a heading or by plain text. Being attached is enough, because
    // much of a long page lies outside the view.
    await expect(
      profile(page)
        .getByRole('heading', { name: text })
        .or(profile(page).getByText(text, { exact: true }))
        .first(),
    ).toBeAttached();
  }
  await expect(profile(page).locator('.leaflet-marker-icon')).toBeAttached();

  const tab = (name: string) => profile(page).getByRole('tab', { name });
  await tab('Questions').click();
  // Being in the viewport is the point here: the text could be in the page all along, and the tab
  // has to bring it into view.
  await expect(profile(page).getByText('Palpitations le soir').first()).toBeInViewport();
  await tab('Vidéos').click();
  await expect(
    profile(page)
      .getByRole('button', { name: /^Lire la vidéo/ })
      .first(),
  ).toBeInViewport();
  await tab('Article médical').click();
  await expect(profile(page).getByText('Cœur et vaisseaux').first()).toBeInViewport();

  await tab('Prenez rendez vous').click();
  await chooseFreeDay(page);
  // Takes the last time of the day, while `chooseFreeDay` has merely made sure that there is at
  // least one.
  await profile(page)
    .getByRole('button', { name: /^\d\d:\d\d$/ })
    .last()
    .click();
  await expect(form(page)).toBeVisible();

  // Back: out of the form, then to the first tab, then out of the page.
  await pressBack(page);
  await expect(form(page)).toHaveCount(0);
  await expect(tab('Prenez rendez vous')).toHaveAttribute('aria-selected', 'true');
  await pressBack(page);
  await expect(tab('Présentation')).toHaveAttribute('aria-selected', 'true');
  await pressBack(page);
  await expect(profile(page)).toHaveCount(0);
});

test('a doctor who receives by queue is booked for a day', async ({ page, sandbox }) => {
  await visit(
    page,
    address(
      sandbox.world.doctors.find(({ noTimes }) => noTimes)!,
      '&index=1',
    ),
  );
  // The first working day after today.
  await profile(page).locator('app-horizontal-calendar button[aria-disabled=false]').nth(1).click();
  await expect(profile(page).getByText('file d’attente')).toBeInViewport();
  await profile(page)
    .getByRole('button', { name: /^Prendre un RDV/ })
    .click();
  await expect(form(page)).toBeVisible();
});

test('a patient follows a doctor and keeps him among his favourites', async ({ page, sandbox }) => {
  // Takes the sixth doctor who offers video and is not hidden, so the sandbox needs at least six
  // of them.
  const doctor = sandbox.world.doctors.where(({ telemed, hidden }) => telemed && !hidden)[5]!;
  await visit(page, address(doctor), { access_token: await tokenOf(sandbox, 'patient2@vantu.tn'), 'vantulink-activated': true });
  await profile(page).getByRole('button', { name: 'Favori' }).click();
  // The list may not be stored yet, in which case `stored` gives null and the poll goes on. The
  // ids are kept as strings, hence `String(doctor.id)`.
  await expect
    .poll(async () => ((await stored(page, 'docFavoris')) as { id: string }[] | null)?.map(({ id }) => id))
    .toEqual([String(doctor.id)]);
  await profile(page).getByRole('button', { name: 'Suivre' }).click();
  await expect(profile(page).getByText('Abonné(e)')).toBeVisible();
  await expect(profile(page).getByRole('button', { name: 'Suivre' })).toHaveCount(0);
  // The follow shows at once, before the server has it.
  await expect.poll(() => sandbox.world.follows.find((follow) => follow.doctor === doctor.id)).toBeDefined();
});

test('a visitor who wants to write to a doctor signs in first and comes back to the conversation', async ({ page, sandbox }) => {
  await visit(page, address(salmaIn(sandbox)));
  await profile(page).getByRole('button', { name: 'Message' }).click();
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  // Attached rather than visible, since the conversation opens in a modal over this page. Together
  // the three checks show that the visitor is back at the same doctor with the conversation in
  // front.
  await expect(profile(page).getByRole('heading', { name: 'Salma Ben Youssef' })).toBeAttached();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(page.locator('ion-modal').getByRole('log')).toBeVisible();
});

test('the page names who stands in for the doctor today', async ({ page, sandbox }) => {
  const doctor = sandbox.world.doctors.where(({ telemed, hidden }) => telemed && !hidden)[3]!;
  // The `en-CA` format gives a date such as 2030-01-31. The zone is fixed, so a machine running on
  // UTC agrees with Tunis near midnight: 23:30 there is already 00:30 of the next day in Tunis.
  const today = new Intl.DateTimeFormat('en-CA', { timeZone: 'Africa/Tunis' }).format(new Date());
  // The first and last day are the same, so this also checks that both ends of the period count.
  doctor.substitutes = [{ name: { fr: 'Leila Mrad', ar: 'ليلى مراد' }, firstDay: today, lastDay: today }];
  await visit(page, address(doctor));
  await expect(profile(page).locator('app-substitute-notice')).toContainText(
    `Le docteur Leila Mrad remplace le docteur ${doctor.first.fr} ${doctor.last.fr}`,
  );
});

test('a withheld profile leads to the other doctors of the place', async ({ page, sandbox }) => {
  // The speciality has to be 29 because the texts below speak of a dentist. The doctor is hidden
  // in the sandbox before the visit.
  const doctor = sandbox.world.doctors.find(({ speciality, country, telemed }) => speciality === 29 && country === 'tn' && !telemed)!;
  doctor.hidden = true;
  await visit(page, address(doctor));
  await expect(profile(page).getByText(/^Trouvez un Dentiste à /)).toBeVisible();
  await expect(profile(page).getByRole('tab')).toHaveCount(0);
  await profile(page).getByRole('button', { name: 'Dentiste' }).click();
  // Whether other dentists are found depends on the place, so a list and an empty state are both
  // accepted.
  await expect(page.locator('app-user-doctor app-doctor-card').or(page.locator('app-user-doctor app-empty-state')).first()).toBeVisible();
});

test('a page that could not be loaded can be left or asked for again', async ({ page, sandbox, errors }) => {
  const doctor = sandbox.world.doctors.find(({ telemed }) => telemed)!;
  // Set before the visit, so it meets the first loading of the page. The retry then gets a normal
  // answer.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'doctorDetails', status: 500 } });
  await visit(page, address(doctor));
  await expect(profile(page).getByRole('button', { name: 'Retour' })).toBeVisible();
  await profile(page).getByRole('button', { name: 'Réessayer' }).click();
  await expect(profile(page).getByRole('heading', { name: doctor.last.fr })).toBeVisible();
  // Exactly one error is expected, the prepared one. `splice` also empties the shared array.
  expect(errors.splice(0)).toEqual([expect.stringContaining('500')]);
});

test('in Arabic the page runs from right to left', async ({ page, sandbox }) => {
  await visit(page, address(salmaIn(sandbox)), { lang: 'ar' });
  await expect(profile(page).getByRole('heading', { name: 'سلمى بن يوسف' })).toBeVisible();
  const tabs = profile(page).getByRole('tab');
  // `x` is measured from the left edge of the page, so in a right-to-left layout the first tab has
  // the larger value, for instance 300 against 200.
  const [first, second] = [await tabs.nth(0).boundingBox(), await tabs.nth(1).boundingBox()];
  expect(first!.x).toBeGreaterThan(second!.x);
  await tabs.nth(1).click();
  await expect(profile(page).getByText('في العيادة')).toBeInViewport();
  const days = profile(page).locator('app-horizontal-calendar button');
  // The calendar is compared from first to last day, so its order has to be mirrored as well as
  // that of the tabs.
  expect((await days.first().boundingBox())!.x).toBeGreaterThan((await days.last().boundingBox())!.x);
});
