/*
 * Checks by touch that things follow a finger that goes through with its movement and return from
 * one that turns back. Each entry of `things` brings its page into position, says where the finger
 * goes, and tells whether the thing has moved; one loop makes a test of each. `drag` and `tap`
 * send the touches themselves. The last group starts near the edge, where the menu and the
 * calendar could both answer the same finger, and only the menu may.
 */
import type { Locator, Page } from '@playwright/test';
import { drag, tap } from './fingers.ts';
import { expect, motion, test } from './sandbox.ts';
import { open, startAs } from './steps.ts';

test.use(motion);

/**
 * One row of the table below. `ready` runs once, and its answer serves both drags, so a thing that
 * came back must lie where it lay before. `moved` is asked after each of them and must not change
 * anything.
 */
interface Thing {
  what: string;
  who: string;
  known?: Record<string, unknown>;
  /** Brings it to where it can be moved: what the finger is put on, and which way it is drawn. */
  ready(page: Page): Promise<[on: Locator | { x: number; y: number }, by: { x: number; y: number }]>;
  /** The thing has followed the finger. */
  moved(page: Page): Promise<boolean>;
}

/** What a finger moves: it follows one that goes through with it, and comes back from one that doesn't. */
const things: Thing[] = [
  {
    what: 'the calendar',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Jour' },
    // Slides that are out of view are inert, so this waits for the day on show. Drawn 280 px to
    // the left, Tuesday 12 May gives way to Wednesday 13 May.
    ready: async (page) => {
      await expect(page.locator('app-calendar .slide:not([inert])')).toBeVisible();
      return [page.locator('app-calendar'), { x: -280, y: 0 }];
    },
    moved: async (page) => (await page.locator('app-agenda-title .date').innerText()) === 'Mer. 13 Mai 2026',
  },
  {
    what: 'the months of an appointment’s date',
    who: 'docteur@vantu.tn',
    known: { AgendaSelectedMode: 'Planning' },
    ready: async (page) => {
      await page.locator('app-listrdv section.day article', { hasText: 'Confirmé' }).first().getByRole('button', { name: 'Gérer' }).click();
      await page.getByRole('button', { name: 'Date du rendez-vous' }).click();
      // The picker has to be in view down to its foot before a finger aims at it: a tap goes to a
      // place measured once, not to the button.
      await expect(page.locator('app-datepiker footer')).toBeInViewport({ ratio: 1 });
      const months = page.locator('app-datepiker .drill-picker-up-button');
      // Quick taps on an arrow count, each of them.
      const before = (await months.textContent())!;
      // Two pauses make three taps, at about 0, 120 and 240 ms. Three months on and three back
      // must end at the first month; one lost tap would show.
      await tap(page.locator('app-datepiker').getByRole('button', { name: 'Suivant' }), 120, 120);
      await tap(page.locator('app-datepiker').getByRole('button', { name: 'Précédent' }), 120, 120);
      await expect(months).toHaveText(before);
      // So does a tap right after a swipe.
      await drag(page, page.locator('app-datepiker [role=grid]'), { x: -250, y: 0 });
      // The swipe went one month on, so this single tap has to lead back to the month noted at
      // first.
      await tap(page.locator('app-datepiker').getByRole('button', { name: 'Précédent' }));
      await expect(months).toHaveText(before);
      // `moved` only gets the page, so the month to compare with is kept on its window.
      await page.evaluate((text) => Object.assign(window, { before: text }), before);
      return [page.locator('app-datepiker [role=grid]'), { x: -250, y: 0 }];
    },
    moved: (page) =>
      page.evaluate(
        () =>
          document.querySelector('app-datepiker .drill-picker-up-button')?.textContent.trim()
          !== (window as unknown as { before: string }).before.trim(),
      ),
  },
  {
    what: 'the menu',
    who: 'patient@vantu.tn',
    // A closed menu is in the document but not in view, so being attached is all that can be
    // asked. The finger starts 4 px from the left edge, on no control in particular.
    ready: async (page) => {
      await expect(page.locator('app-role-menu nav')).toBeAttached();
      return [
        { x: 4, y: 400 },
        { x: 300, y: 0 },
      ];
    },
    moved: (page) => page.locator('app-role-menu nav').getByText('Mon profil').isVisible(),
  },
  {
    what: 'a sheet at the foot of the page',
    who: 'patient@vantu.tn',
    ready: async (page) => {
      await open(page, '/user-agenda');
      const sheet = page.locator('app-history-sheet');
      await page.getByRole('button', { name: 'Historique' }).click();
      await expect(sheet.locator('article').first()).toBeVisible();
      // The sheet is drawn down by its handle, and has moved when it's no longer in the document.
      return [sheet.getByRole('button', { name: 'Agrandir' }), { x: 0, y: 250 }];
    },
    moved: async (page) => !(await page.locator('app-history-sheet').count()),
  },
  {
    what: 'a pane over a page',
    who: 'patient@vantu.tn',
    ready: async (page) => {
      await open(page, '/user-doctor?id=5&name=Cardiologue&ville={"id_location":"1","name":"Tunis"}');
      await page.locator('app-user-doctor').getByRole('button', { name: 'Filter' }).click();
      const pane = page.locator('ion-modal.sheet');
      await expect(pane.locator('app-filter-pane')).toBeInViewport();
      // Here too the pane is drawn down to close it, by 350 px from its handle.
      return [pane.locator('.modal-handle'), { x: 0, y: 350 }];
    },
    moved: async (page) => !(await page.locator('ion-modal.sheet').count()),
  },
  {
    what: 'the parts of a page',
    who: 'docteur@vantu.tn',
    ready: async (page) => {
      await open(page, '/new-profil');
      const panel = page.locator('app-new-profil [role=tabpanel]:not([inert])');
      await expect(panel.locator('ion-input, input').first()).toBeVisible();
      // The other parts are drawn one after the other.
      await expect(page.locator('app-new-profil app-telemed-tab')).toBeAttached();
      // A bare point on the panel, from which the finger goes left from 340 to 60 px and brings up
      // the next tab, `Cabinet`.
      return [
        { x: 340, y: 500 },
        { x: -280, y: 0 },
      ];
    },
    moved: async (page) =>
      (await page.getByRole('tablist', { name: 'Profil', exact: true }).getByRole('tab', { selected: true }).innerText()) === 'Cabinet',
  },
];

for (const { what, who, known, ready, moved } of things) {
  test(`a finger moves ${what}`, async ({ page, sandbox }) => {
    await startAs(page, sandbox, who, known);
    await page.locator('app-user-dashbord, app-agenda').waitFor();
    const [on, by] = await ready(page);
    // The finger that turns back comes first, because the other one changes the state for good.
    // For a way of -280 px it gets as far as -140 and is lifted at 0 again.
    await drag(page, on, by, 'broken off');
    // What would follow after all has done so by then.
    await page.waitForTimeout(600);
    expect(await moved(page)).toBe(false);
    await drag(page, on, by, 'slow');
    // `moved` looks once and doesn't wait, so it is asked again until the movement has come to its
    // end.
    await expect.poll(() => moved(page)).toBe(true);
  });
}

// In Arabic the menu comes from the right: in a window 390 px wide, 345 is 45 px from that edge,
// and the finger goes on to 95.
for (const [lang, edge, inwards] of [
  ['fr', 4, 1],
  ['fr', 45, 1],
  ['ar', 345, -1],
] as const) {
  test(`drawn in from ${edge} px, the menu leaves the calendar where it is (${lang})`, async ({ page, sandbox }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await startAs(page, sandbox, 'docteur@vantu.tn', { lang, AgendaSelectedMode: 'Jour' });
    // The scroll position tells of a calendar that shifted even a little, where the title would
    // only tell of another day.
    const place = () => page.locator('app-calendar .slide-track').evaluate(({ scrollLeft }) => scrollLeft);
    await expect(page.locator('app-role-menu nav')).toBeAttached();
    // The calendar has to have come to rest on its day before its place is noted; otherwise its
    // own movement would look like the finger's.
    await expect(page.locator('app-calendar .slide:not([inert])')).toBeInViewport({ ratio: 0.99 });
    const before = await place();
    await drag(page, { x: edge, y: 400 }, { x: inwards * 250, y: 0 }, 'slow');
    await expect(page.locator('app-role-menu nav')).toBeInViewport({ ratio: 0.5 });
    expect(await place()).toBe(before);
  });
}
