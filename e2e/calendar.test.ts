/*
 * Drives the agenda in a browser through its month, week and day views, against a sandbox server
 * whose appointments two tests rewrite directly in memory. openCalendar signs somebody in with a
 * view already chosen; after that the tests act by taps and swipes and judge by the title and by
 * the one slide that isn't inert. Locators are looked up afresh at each use, so the same helper
 * reads whichever view is on show at that moment. What is rewritten on the server reaches the page
 * only when the page reads again.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { drag, tap } from './fingers.ts';
import { expect, motion, test } from './sandbox.ts';
import { hold, startAs, stored } from './steps.ts';

test.use(motion);

/** The month, week or day in view: its neighbours wait beside it. */
const calendar = (page: Page) => page.locator('app-calendar .slide:not([inert])');
const title = (page: Page) => page.locator('app-agenda-title .date');

/** Chooses a month once the picker has opened to its end. */
async function choose(page: Page, month: string): Promise<void> {
  await expect(page.locator('app-month-picker')).toBeInViewport({ ratio: 1 });
  // A click needs exactly one match. The slides beside the one in view hold months too, so the
  // search keeps to the slide that isn't inert.
  await page.locator('app-month-picker .slide:not([inert])').getByRole('button', { name: month }).click();
}

async function openCalendar(page: Page, sandbox: Sandbox, AgendaSelectedMode: string, email = 'docteur@vantu.tn'): Promise<void> {
  await startAs(page, sandbox, email, { AgendaSelectedMode, receive_call: false });
  await expect(calendar(page)).toBeVisible();
}

/** A finger moves across the calendar. */
const swipe = (page: Page, by: number) => drag(page, page.locator('app-calendar'), { x: by, y: 0 });

test('the tapped day opens, and every other view keeps it', async ({ page, sandbox }) => {
  const show = async (view: string, date: string) => {
    await page.getByRole('button', { name: 'Affichage' }).click();
    await page.locator('app-agenda-menu').getByText(view, { exact: true }).click();
    await expect(calendar(page).getByRole('button').first()).toBeInViewport();
    // A plain string has to equal the whole title, not a part of it. After 'Semaines' the expected
    // 'Mai' therefore fails on 'Mar. 26 Mai 2026', and the check waits until the week has set its
    // own title.
    await expect(title(page)).toHaveText(date);
  };
  await openCalendar(page, sandbox, 'Mois');
  // The second round starts from the month reached by way of the week and the day, so a choice
  // that stuck at the 26th would show. The 14th comes last, and the steps after the loop count on
  // it.
  for (const [day, date] of [
    ['26', 'Mar. 26 Mai 2026'],
    ['14', 'Jeu. 14 Mai 2026'],
  ] as const) {
    // The name has to begin with the day: a bare '14' could also match a number further on in a
    // button's name.
    await calendar(page)
      .getByRole('button', { name: new RegExp(`^${day}`) })
      .click();
    await expect(title(page)).toHaveText(date);
    await show('Semaines', 'Mai');
    await expect(calendar(page).locator('.heads')).toContainText(day);
    await show('Jour', date);
    await show('Mois', 'Mai 2026');
  }
  await show('Jour', 'Jeu. 14 Mai 2026');
  // A negative distance moves the finger to the left, which brings the next day: from the 14th to
  // the 15th.
  await swipe(page, -250);
  await expect(title(page)).toHaveText('Ven. 15 Mai 2026');
});

test('the title follows arrows and fingers, and the month picker stays in the year on show', async ({ page, sandbox }) => {
  await openCalendar(page, sandbox, 'Mois');
  const now = await title(page).innerText();
  // The month on show follows the clock, so later titles are reckoned from this year. A title
  // without a year would give NaN here and fail at the December check.
  const year = Number(/\d{4}/.exec(now)?.[0]);
  await swipe(page, -250);
  await expect(title(page)).not.toHaveText(now);
  await swipe(page, 250);
  await expect(title(page)).toHaveText(now);

  await title(page).click();
  // From December a single step forward crosses into the next year, which shows that the arrow
  // carries the year along.
  await choose(page, 'Déc');
  await expect(title(page)).toHaveText(`Décembre ${year}`);
  await page.getByRole('button', { name: 'Suivant' }).click();
  await expect(title(page)).toHaveText(`Janvier ${year + 1}`);
  // Taps that come while the months still slide count too.
  await tap(page.getByRole('button', { name: 'Suivant' }), 70, 70, 70);
  // The numbers given to tap are the pauses between taps, so three of them make four taps: January
  // and four months is May. One tap lost during the slide would end in April.
  await expect(title(page)).toHaveText(`Mai ${year + 1}`);
  // The slide has to come to rest before the title is tapped again.
  await expect(calendar(page)).toBeInViewport({ ratio: 0.99 });
  await title(page).click();
  await choose(page, 'Févr');
  // A picker that opened at the current year would lead to February of `year`; only one that kept
  // to the year on show gives the next.
  await expect(title(page)).toHaveText(`Février ${year + 1}`);
});

test('an appointment changes in place when it is read again; a week begins with its first one, whatever the day before it showed', async ({
  page,
  sandbox,
}) => {
  await openCalendar(page, sandbox, 'Jour');
  // The focus serves as a marker. It would be lost if the button were replaced by a new one, so
  // finding 'Noshow' under :focus proves that the same element was changed in place.
  await calendar(page)
    .getByRole('button', { name: /Confirmé/ })
    .first()
    .focus();
  for (const one of sandbox.world.appointments.where(({ status }) => status === 'confirmed')) one.status = 'missed';
  // The page isn't really hidden: the bare event is enough to make the app read its appointments
  // again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.locator(':focus')).toContainText('Noshow');

  await page.getByRole('button', { name: 'Précédent' }).click();
  const eight = calendar(page).getByText('08:00', { exact: true });
  // The day before has to be scrolled away from 08:00 first, or the week could merely have kept
  // its position and still pass.
  await expect(eight).not.toBeInViewport();
  await page.getByRole('button', { name: 'Affichage' }).click();
  await page.locator('app-agenda-menu').getByText('Semaines', { exact: true }).click();
  await expect(title(page)).toHaveText('Mai');
  await expect(eight).toBeInViewport({ ratio: 1 });
});

test('a time of the week with more than two appointments lists all of them', async ({ page, sandbox }) => {
  const { world } = sandbox;
  const doctor = world.doctorBy('docteur@vantu.tn');
  const [first, ...others] = world.appointments
    .where((one) => one.doctor === doctor?.id && one.status === 'confirmed' && one.start.getTime() > Date.now())
    .slice(0, 4);
  // The shared start is set before the page opens, so the first reading of the week already finds
  // these appointments at one time.
  for (const one of others) one.start = first!.start;
  await openCalendar(page, sandbox, 'Semaines');
  await calendar(page)
    .getByRole('button', { name: /^\+ \d/ })
    .first()
    .click();
  const pane = page.locator('app-multi-event');
  await expect(pane.locator('article')).toHaveCount(3);
  // The name is read while the pane is open, because the tap closes it and the heading goes with
  // it.
  const name = await pane.getByRole('heading', { level: 3 }).first().innerText();
  // The second of a double tap doesn't reach the week beneath.
  await tap(pane.getByRole('button', { name: 'Gérer' }).first(), 150);
  await expect(page.locator('app-event-majr')).toContainText(name);
  await expect(pane).toHaveCount(0);
});

test('the bar below marks the view on show, whatever led there', async ({ page, sandbox }) => {
  await openCalendar(page, sandbox, 'Mois', 'docteur2@vantu.tn');
  const marked = page.locator('app-mode-bar [aria-current=page]');
  await expect(marked).toHaveText('Mois');
  // Today's cell is found by its mark and not by a number, so the test holds on whatever day the
  // clock stands.
  await calendar(page).locator('[aria-current=date]').click();
  await expect(marked).toHaveText('Jour');
  await page.getByRole('button', { name: 'RDV en attente' }).click();
  await expect(marked).toHaveText('Planning');
});

test('each appointment goes into the Google calendar once, though the app is closed before the platform has noted it', async ({
  page,
  sandbox,
}) => {
  const sent: string[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('/event/insert')) return;
    const { events } = request.postDataJSON() as { events: { id_appointment: string }[] };
    // Ids are added for each insert request, repeats included; the test needs the repeats to be
    // able to notice them.
    sent.push(...events.map(({ id_appointment }) => id_appointment));
  });
  const copy = async () => {
    await page.getByRole('button', { name: 'Affichage' }).click();
    await page.getByRole('button', { name: 'Synchroniser avec calendar' }).click();
  };
  const noted = page.getByText('Rdvs synchronisés avec succès');
  await openCalendar(page, sandbox, 'Jour');
  // The platform's note of the copy is held back and will be answered with an error, while the
  // inserts into the Google calendar go through. This is the gap in which a second copy could
  // double them.
  const letGo = await hold(page, { endpoint: 'appointments/', action: 'import', status: 500 });
  await copy();
  await page.getByRole('button', { name: /^Salma/ }).click();
  // The reload must wait until the device has stored the inserted events, since the platform
  // hasn't recorded them and the next copy has nothing else to go by.
  await expect.poll(() => stored(page, 'google-events')).toHaveLength(sent.length);
  await page.reload();
  await letGo();
  await expect(calendar(page)).toBeVisible();
  await copy();
  await expect(noted).toBeVisible();
  // A Set drops repeats, so equal sizes mean that no id was sent twice. Two empty lists would be
  // equal as well, hence the first condition.
  expect([sent.length > 0, new Set(sent).size]).toEqual([true, sent.length]);
  await copy();
  await expect(page.getByText('Votre calendrier déja synchronisé')).toBeVisible();
});
