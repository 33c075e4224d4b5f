/*
 * Measures the doctor's calendar with 5,000 appointments and gives its times as multiples of a
 * bare app's start, so that they compare across machines. The bare start is taken once, from the
 * second sandbox; then each view is started five times, and the fifth page goes on to the slides,
 * each with a recording of its own. Page and Trace must agree on the names of the marks 'drawn'
 * and 'slide'.
 */
import type { Browser, BrowserContext, Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server.ts';
import { addAppointment } from '../../sandbox/world/appointments.ts';
import { type Figure, markWhenShown, phoneOf } from './app.ts';
import { bareStart } from './screens.ts';
import { Trace } from './trace.ts';

/** A practice with 5,000 appointments from this month on, forty each working day. */
export function fill({ world }: Sandbox): void {
  const doctor = world.doctorBy('docteur@vantu.tn');
  if (!doctor) throw new Error('The demo doctor is gone');
  const patients = world.patients.all();
  const missing = 5000 - world.appointments.where((one) => one.doctor === doctor.id).length;
  const now = new Date();
  // Ends after the first full day that reaches the missing number, so up to 39 appointments more
  // may be added.
  for (let added = 0, day = 1; added < missing; day++) {
    if (new Date(now.getFullYear(), now.getMonth(), day).getDay() === 0) continue;
    // With 30 patients, the first day takes all of them and then the first ten again; the next day
    // goes on with the eleventh.
    for (const patient of Array.from({ length: 40 }, (_, place) => patients.at((added + place) % patients.length))) {
      if (patient)
        addAppointment(world, doctor, patient, {
          start: new Date(now.getFullYear(), now.getMonth(), day, 8, 15 * (added % 40)),
          status: added % 3 ? 'confirmed' : 'requested',
          bookedBy: added % 2 ? 'patient' : 'practice',
          video: added % 5 ? undefined : {},
        });
      // Stands outside the condition so that the loop also ends when there are no patients, and so
      // that added % 40 stays the quarter of an hour counted from 8:00.
      added++;
    }
  }
}

/** Five slides on, five back, and so on. */
async function slide(page: Page, run: number): Promise<void> {
  const title = page.locator('app-agenda-title .date');
  const before = await title.innerText();
  // Runs 0 to 4 click forward, 5 to 9 back, 10 to 14 forward again, so the calendar stays within
  // five slides of its start.
  await page
    .locator('app-agenda-title')
    .getByRole('button', { name: Math.floor(run / 5) % 2 ? 'Précédent' : 'Suivant' })
    .click();
  // Four weeks of a month have one title.
  await page
    .waitForFunction((text) => document.querySelector<HTMLElement>('app-agenda-title .date')?.innerText !== text, before, { timeout: 300 })
    .catch(() => null);
  await page.waitForTimeout(200);
}

/** What the page still holds when all that it can let go is gone. */
async function held(context: BrowserContext, page: Page): Promise<number> {
  const session = await context.newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 1e6;
}

/** The doctor's calendar with 5,000 appointments. */
export async function measureAgenda(browser: Browser, sandbox: Sandbox, bare: Sandbox, slides = 100): Promise<Figure[]> {
  fill(sandbox);
  const yardstick = await bareStart(browser, bare);
  const figures: Figure[] = [];
  const open = async (mode: string) => {
    const { context, page } = await phoneOf(browser, sandbox, 'doctor', { AgendaSelectedMode: mode });
    // Has to be added before the page is opened, since an init script takes effect with the next
    // navigation.
    await context.addInitScript(markWhenShown, { selector: 'app-calendar .Confirme', mark: 'drawn' });
    // Only this recording is asked when requests were answered; those of the slides do without the
    // additional category.
    await browser.startTracing(page, { categories: [...Trace.categories, 'devtools.timeline'] });
    await page.goto(sandbox.url);
    await page.waitForFunction(() => performance.getEntriesByName('drawn')[0]);
    const trace = new Trace(await browser.stopTracing(), 'drawn');
    // From the answers with the doctor's hours and with his appointments on.
    const answered = Math.max(trace.answered('/appointments/'), trace.answered('/doctorInfos/'));
    return { context, page, work: trace.work(answered, trace.at('drawn')) };
  };
  for (const [mode, name] of [
    ['Mois', 'month'],
    ['Semaines', 'week'],
    ['Jour', 'day'],
  ] as const) {
    const of = `agenda of 5,000: ${name}`;
    const works: number[] = [];
    for (let run = 0; run < 4; run++) {
      const { context, work } = await open(mode);
      works.push(work);
      await context.close();
    }
    const { context, page, work } = await open(mode);
    // The best of five starts, turned from milliseconds into seconds and then into bare starts:
    // 250 ms beside a bare start of 0.5 s give 0.5, which meets the goal.
    figures.push({ of, what: 'answer drawn', value: Math.min(work, ...works) / 1000 / yardstick, goal: 0.57, unit: '×' });

    for (let run = 0; run < 10; run++) await slide(page, run);
    // Read after the ten slides above, so that what the view loads once doesn't count as gained.
    const before = await held(context, page);
    const frames: number[] = [];
    for (let run = 0; run < slides; run++) {
      await browser.startTracing(page, { categories: Trace.categories });
      await page.evaluate(() => performance.mark('slide'));
      await slide(page, run);
      frames.push(new Trace(await browser.stopTracing(), 'slide').longestWork());
    }
    frames.sort((a, b) => a - b);
    // Of 100 sorted times this is index 94, so five slow slides are forgiven. Without slides it is
    // NaN, which meets no goal.
    const frame = (frames[Math.ceil(slides * 0.95) - 1] ?? NaN) / 1000;
    figures.push({ of, what: 'frame of a slide (19 of 20)', value: frame / yardstick, goal: 0.1, unit: '×' });
    figures.push({ of, what: `gained by ${slides} slides`, value: (await held(context, page)) - before, goal: 1, unit: 'MB' });
    await context.close();
  }
  return figures;
}
