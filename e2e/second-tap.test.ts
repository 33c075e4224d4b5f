/*
 * Checks that quick repeated taps do what the user meant and do not hit whatever moves under the
 * finger. The table `places` drives one group of tests: `way` brings the app to a control, the
 * loop taps it several times, and `once` verifies that just the first tap counted. The tests after
 * it cover a place that changes owner between aiming and tapping, and the opposite case, in which
 * deliberate taps in quick succession must all be heard. Results are read both from the screen and
 * from the sandbox world.
 */
import type { Locator, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { aim, tap } from './fingers.ts';
import { expect, motion, test } from './sandbox.ts';
import { hold, open, openMenu, startAs } from './steps.ts';

// Ionic's animations are otherwise switched off for tests that ask for reduced motion. What lies
// under a finger during a transition is the point here, so the screens have to move.
test.use(motion);

interface Place {
  what: string;
  who: string;
  /** What the phone knows already. */
  known?: Record<string, unknown>;
  /** The control that a hurried finger hits. */
  way(page: Page, sandbox: Sandbox): Promise<Locator>;
  /** Only the first tap has done something. */
  once(page: Page, sandbox: Sandbox): Promise<void>;
}

/**
 * Counts afresh on each call and includes visits and teleconsultations alike, so a tap that
 * answers either kind shows up as a difference.
 */
const requested = ({ world }: Sandbox, doctor: number) =>
  world.appointments.where((one) => one.doctor === doctor && one.status === 'requested').length;
const salma = 1001;
/**
 * Carries a count from `way` to `once` within one test. A `way` whose `once` compares with it must
 * set it before the first tap; otherwise the value of an earlier test would be used.
 */
let before = 0;

/** Where something else appears under the finger. */
const places: Place[] = [
  {
    what: 'a text is sent, and the microphone stays off',
    who: 'patient@vantu.tn',
    way: async (page) => {
      await open(page, '/user-chat?id=501&nom=Dr Salma Ben Youssef');
      await page.getByRole('textbox', { name: 'Message' }).fill('Merci docteur');
      return page.locator('app-user-chat').getByRole('button', { name: 'Envoyer' });
    },
    // A locator that matches two elements fails this check, so a message sent twice is caught too.
    // The voice button has to be back in its resting state, with the text field still there, which
    // shows that no recording began.
    once: async (page) => {
      await expect(page.getByRole('log').getByText('Merci docteur')).toBeVisible();
      await expect(page.getByRole('button', { name: 'Message vocal' })).toBeVisible();
      await expect(page.getByRole('textbox', { name: 'Message' })).toBeVisible();
    },
  },
  {
    what: 'one file is taken away, and the next one stays',
    who: 'patient@vantu.tn',
    way: async (page) => {
      await open(page, '/user-chat?id=501&nom=Dr Salma Ben Youssef');
      for (const name of ['un.pdf', 'deux.pdf', 'trois.pdf']) {
        // The listener is set up before the click and awaited after it; set up later, it could
        // miss the event.
        const chooser = page.waitForEvent('filechooser');
        await page.getByRole('button', { name: 'Joindre un fichier' }).click();
        await (await chooser).setFiles({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
      }
      // The first of three files is removed, so another one can move to where the finger still is.
      // Three less one leaves the two figures that `once` expects.
      return page.getByRole('button', { name: 'Supprimer un.pdf' });
    },
    once: (page) => expect(page.locator('app-pending-files figure')).toHaveCount(2),
  },
  {
    what: 'one request is confirmed, and the next patient waits',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Planning' },
    way: async (page, sandbox) => {
      before = requested(sandbox, salma);
      return page
        .locator('section', { has: page.getByRole('heading', { name: 'Rendez-vous en attente' }) })
        .getByRole('button', { name: 'Confirmer' })
        .first();
    },
    once: async (page, sandbox) => {
      await expect(page.getByText('Rendez-vous Confirmé')).toBeVisible();
      // One less and no more: with four requests before, three must remain, although the finger
      // came down several times.
      expect(requested(sandbox, salma)).toBe(before - 1);
    },
  },
  {
    what: 'one teleconsultation is refused, and the next patient waits',
    who: 'docteur@vantu.tn',
    way: async (page, sandbox) => {
      before = requested(sandbox, salma);
      await open(page, '/doctor-telemed-histo');
      return page.locator('app-request-card').getByRole('button', { name: 'Refuser' }).first();
    },
    once: async (page, sandbox) => {
      await expect(page.getByText('Rendez-vous refusé')).toBeVisible();
      expect(requested(sandbox, salma)).toBe(before - 1);
    },
  },
  {
    what: 'whether a reminder is deleted is asked, and not answered',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Jour' },
    way: async (page, { world }) => {
      before = world.reminders.all().length;
      await page.getByRole('button', { name: 'Ajouter', exact: true }).click();
      await page.locator('app-action-button').getByRole('button', { name: 'Rappel' }).click();
      await page.locator('app-event-reminder .veil').click({ position: { x: 190, y: 150 } });
      return page.locator('app-event-reminder').getByRole('button', { name: 'Supprimer le rappel' }).first();
    },
    // The question must still be open, and no reminder gone. A later tap that landed on either
    // answer would close the dialog.
    once: async (page, { world }) => {
      await expect(page.locator('app-dialog')).toBeVisible();
      expect(world.reminders.all()).toHaveLength(before);
    },
  },
  {
    what: 'a doctor is followed, and not called',
    who: 'patient@vantu.tn',
    way: async (page, { world }) => {
      // Looks for a visible doctor whom nobody follows, so that the profile offers `Suivre`. The
      // world must contain one, or the address would carry no usable id.
      const stranger = world.doctors.find(({ id, hidden }) => !hidden && !world.follows.where(({ doctor }) => doctor === id).length);
      await open(page, `/user-doctor-detais?data={"id":"${stranger?.id}"}`);
      return page.locator('app-action-bar').getByRole('button', { name: 'Suivre' });
    },
    once: async (page) => {
      await expect(page.locator('app-action-bar').getByRole('button', { name: 'Suivre' })).toHaveCount(0);
      await expect(page.locator('app-user-doctor-tel')).toHaveCount(0);
    },
  },
  {
    what: 'the + offers what to begin, and begins nothing',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Jour' },
    // There is nowhere to go first, as the button is on the agenda itself; `Promise.resolve` just
    // meets the type of `way`.
    way: (page) => Promise.resolve(page.getByRole('button', { name: 'Ajouter', exact: true })),
    once: async (page) => {
      await expect(page.locator('app-action-button').getByRole('button', { name: 'Consultation', exact: true })).toBeVisible();
      await expect(page.locator('app-event-majr')).toHaveCount(0);
    },
  },
  {
    what: 'a day of the month opens, and none of its appointments',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Mois' },
    way: (page) => Promise.resolve(page.locator('app-calendar .slide:not([inert]) [aria-current=date]')),
    once: async (page) => {
      // The world stands on a Tuesday, so a title that begins with `Mar` and a number shows that
      // the day view has opened.
      await expect(page.locator('app-agenda-title .date')).toHaveText(/^Mar. \d/);
      await expect(page.locator('app-event-majr')).toHaveCount(0);
    },
  },
  {
    what: 'a menu entry opens its list, and nothing of it',
    who: 'patient@vantu.tn',
    way: async (page) => {
      await openMenu(page);
      return page.locator('app-role-menu').getByRole('button', { name: 'Vantulink' });
    },
    once: async (page) => {
      await expect(page.locator('app-vantulink')).toBeVisible();
      // The list is itself a modal; a second one would mean that a later tap had opened an entry.
      await expect(page.locator('ion-modal')).toHaveCount(1);
    },
  },
  {
    what: 'the choices of a filter stay',
    who: 'patient@vantu.tn',
    way: async (page) => {
      await open(page, '/pharmacie');
      return page.locator('app-pharmacie .filters').getByRole('button', { name: 'Type', exact: true });
    },
    once: (page) => expect(page.getByRole('radio', { name: 'Pharmacie de garde' })).toBeVisible(),
  },
  {
    what: 'an arrow closes its panel, and not the one beneath',
    who: 'patient@vantu.tn',
    way: async (page) => {
      await open(page, '/user-magasin');
      const readers = page.locator('app-user-article');
      await page.locator('app-user-magasin button:has(img)').first().click();
      // Opens a second article from within the first, so that two readers lie on top of each other
      // and a second tap on the arrow could reach the lower one.
      await readers.locator('app-article-tile button').last().click();
      await expect(readers).toHaveCount(2);
      return readers.nth(1).getByRole('button', { name: 'Retour' });
    },
    once: (page) => expect(page.locator('app-user-article')).toHaveCount(1),
  },
];

for (const { what, who, known, way, once } of places) {
  test(`a hurried finger: ${what}`, async ({ page, sandbox }) => {
    await startAs(page, sandbox, who, known);
    await page.locator('app-user-dashbord, app-agenda').waitFor();
    // Each number stands for one more tap after a pause, so this makes four taps. The first should
    // act, and the others should come to nothing.
    await tap(await way(page, sandbox), 100, 350, 400);
    // What a later tap has begun would show by then.
    await page.waitForTimeout(700);
    await once(page, sandbox);
  });
}

test('an answered patient goes late, and the finger on its way to the next one hits no other', async ({ page, sandbox }) => {
  // A function, because the count is needed before and after the taps and has to be read from the
  // world each time.
  const refused = () => sandbox.world.appointments.where((one) => one.doctor === salma && one.status === 'cancelled').length;
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-agenda').waitFor();
  await open(page, '/doctor-telemed-histo');
  const cards = page.locator('app-request-card');
  const second = cards.nth(1).getByRole('button', { name: 'Refuser' });
  // At least three cards are needed: when the first goes, the third can move to where the second
  // was. The wait also comes before `count()`, which does not wait by itself.
  await expect(cards.nth(2)).toBeVisible();
  const [count, before] = [await cards.count(), refused()];

  // Keeps back the answer to the confirmation, so the first card is still in place while the
  // finger aims at the second.
  const answer = await hold(page, { endpoint: 'Teleconsult', action: 'confirm' });
  await tap(cards.first().getByRole('button', { name: 'Accepter' }));
  // Remembers the place on the screen, not the button. After the cards have moved up, that place
  // may belong to another patient.
  const tapThere = await aim(second);
  await answer();
  await expect(cards).toHaveCount(count - 1);
  await tapThere(350);
  // What the tap has begun would show by then.
  await page.waitForTimeout(1000);
  expect(refused()).toBe(before);
  // Whoever has looked means the one who lies there now.
  await tap(second);
  // The server records the refusal some time after the tap, hence the polling.
  await expect.poll(refused).toBe(before + 1);
});

// Each row gives the list, what the phone knows, the name of the button that accepts, and the
// endpoint that is slowed down.
for (const [list, known, name, endpoint] of [
  ['visits', { AgendaSelectedMode: 'Planning' }, 'Confirmer', 'appointments'],
  ['teleconsultations', {}, 'Accepter', 'Teleconsult'],
] as const)
  test(`whoever works down the requests for ${list} is heard at each tap`, async ({ page, sandbox }) => {
    await startAs(page, sandbox, 'docteur@vantu.tn', known);
    await page.locator('app-agenda').waitFor();
    if (list === 'teleconsultations') await open(page, '/doctor-telemed-histo');
    const all = requested(sandbox, salma);
    const next = page.getByRole('button', { name }).first();
    const left = [];
    for (let taps = 0; taps < 3; taps++) {
      // The delay is planted before each tap, so that every confirmation takes a while and the
      // list changes late.
      await page.request.post('/sandbox/faults', { data: { endpoint, action: 'confirm', delay: 300 } });
      // Holds on to this very button. The locator `next` would move on to the following request as
      // soon as this one has gone, and the wait below could then not tell that it had.
      const card = await next.elementHandle();
      await tap(next);
      await page.waitForFunction((button) => !button?.isConnected, card);
      left.push(requested(sandbox, salma));
      // So soon a practised hand is at the next one.
      await page.waitForTimeout(650);
    }
    // With five requests at the start, the counts after the three taps must be 4, 3 and 2. A tap
    // that was ignored would leave its card in place and stop the test at the wait above.
    expect(left).toEqual([1, 2, 3].map((answered) => all - answered));
  });

test('a booking that takes the doctor to his planning takes no tap along', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn', { AgendaSelectedMode: 'Planning' });
  // The planning is loaded once beforehand and must contain a visit, as an empty list would give
  // the late tap nothing to hit.
  await page.locator('app-listrdv article').first().waitFor();
  await open(page, '/doctor-telemedcine');
  const wanted = page.getByRole('button', { name: 'Demandes' });
  const tapThere = await aim(wanted);
  // Takes the status of every appointment in order, so a change to any of them shows, not just to
  // the one under the finger.
  const states = () => sandbox.world.appointments.all().map(({ status }) => status);
  const before = states();
  await page.request.post('/sandbox/phone/push', { data: { type: '/agenda', title: 'Vantu', body: 'Nouveau rendez-vous' } });
  // The old button must be gone and the planning visible before the tap, or the tap would land on
  // the screen it was aimed at.
  await expect(wanted).toHaveCount(0);
  await expect(page.locator('app-listrdv article').first()).toBeVisible();
  await tapThere(300);
  // What the tap has begun would show by then.
  await page.waitForTimeout(1000);
  await expect(page.locator('app-event-majr')).toHaveCount(0);
  expect(states()).toEqual(before);
});

test('keys are as quick as the finger', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-agenda').waitFor();
  await open(page, '/parametre');
  // A tap so soon before, where a key comes to lie, would be the first of two.
  await page.locator('app-parametre').getByRole('button', { name: 'Paramètres', exact: true }).press('Enter');
  await page.getByRole('button', { name: 'Code d’accés' }).press('Enter');
  const lock = page.locator('app-security-code');
  const key = (name: string) => lock.getByRole('button', { name, exact: true });
  // The first tap and two more after short pauses enter three digits, so repeated taps on a keypad
  // must each count.
  await tap(key('5'), 80, 80);
  await expect(lock.getByRole('img', { name: '3 / 4' })).toBeVisible();
  // Two taps take two digits away: 3 less 2 leaves 1 of 4.
  await tap(key('Effacer'), 80);
  await expect(lock.getByRole('img', { name: '1 / 4' })).toBeVisible();
});
