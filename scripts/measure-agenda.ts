/*
 * Measures the doctor's calendar in a browser against a sandbox filled up to 5,000 appointments,
 * and returns the figures with their goals. The sandbox is filled and the session's token fetched
 * once; then each view is started five times, and the last page stays open for the slides. Times
 * come from browser traces, cut down to the tasks of main threads, and memory from the heap after
 * a collection. The page itself sets the mark 'drawn', on which both the waiting and the reading
 * of the trace depend.
 */
import type { Browser, BrowserContext, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { addAppointment } from '../sandbox/world/appointments.ts';
import type { Figure } from './figure.ts';

/** A practice with 5,000 appointments from this month on, forty each working day. */
export function fill({ world }: Sandbox): void {
  const login = world.logins.find((one) => one.email === 'docteur@vantu.tn');
  const doctor = world.doctors.find((one) => one.login === login?.id);
  if (!doctor) throw new Error('The demo doctor is gone');
  const patients = world.patients.all();
  // Appointments that the doctor already has count towards the 5,000. Days are filled whole: with
  // 4,990 missing, 125 days of 40 add 5,000.
  const missing = 5000 - world.appointments.where((one) => one.doctor === doctor.id).length;
  const now = new Date();
  // The day runs on past the end of the month and Date carries it over: day 32 of January is 1
  // February. Sundays are passed over and add nothing.
  for (let added = 0, day = 1; added < missing; day++) {
    if (new Date(now.getFullYear(), now.getMonth(), day).getDay() === 0) continue;
    // The list is built in full before added moves on, so a day takes 40 patients in a row,
    // beginning again at the first when they run out.
    for (const patient of Array.from({ length: 40 }, (_, place) => patients.at((added + place) % patients.length))) {
      if (patient) addAppointment(world, doctor, patient, {
        start: new Date(now.getFullYear(), now.getMonth(), day, 8, 15 * (added % 40)), status: added % 3 ? 'confirmed' : 'requested', bookedBy: added % 2 ? 'patient' : 'practice',
        video: added % 5 ? undefined : {},
      });
      // Counts even without a patient, or an empty patient list would keep the loop going forever.
      // It also keeps added % 40 equal to the place in the day: place 0 starts at 8:00, place 39
      // is 585 minutes later, at 17:45.
      added++;
    }
  }
}

interface TraceEvent { name: string; ph: string; pid: number; tid: number; ts: number; dur?: number; tdur?: number; args: { name?: string; data?: { url?: string; requestId?: string } } }

/** The pieces in which a page's main thread worked, each with its length in milliseconds of the thread's own time: other programs on this machine don't count. */
function workOf(trace: Buffer) {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] };
  // A thread is known by process and thread id together, as the trace covers several processes.
  const mains = new Set(traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(({ pid, tid }) => `${pid} ${tid}`));
  const tasks = traceEvents.filter(({ name, ph, pid, tid }) => ph === 'X' && name === 'ThreadControllerImpl::RunTask' && mains.has(`${pid} ${tid}`));
  // The trace counts in microseconds. A task with ts 2000, dur 1000 and tdur 600 has its middle at
  // 2500, still in microseconds, and 0.6 ms of work.
  return { traceEvents, tasks: tasks.map(({ ts, dur = 0, tdur = 0 }) => ({ middle: ts + dur / 2, work: tdur / 1000 })) };
}

const longestWork = (trace: Buffer) => Math.max(...workOf(trace).tasks.map(({ work }) => work));

/** How long the page worked from the answer with the doctor's hours and that with his appointments until something of them was drawn. */
function drawingWork(trace: Buffer): number {
  const { traceEvents, tasks } = workOf(trace);
  const of = (event: string) => traceEvents.filter(({ name }) => name === event);
  const asked = (endpoint: string) => of('ResourceSendRequest').find(({ args }) => args.data?.url?.endsWith(endpoint))?.args.data?.requestId;
  const requests = [asked('/appointments/'), asked('/doctorInfos/')];
  // The finish events are matched by request id, and the later of the two answers is where the
  // counting begins.
  const answered = Math.max(...of('ResourceFinish').filter(({ args }) => requests.includes(args.data?.requestId)).map(({ ts }) => ts));
  const drawn = of('drawn')[0]?.ts ?? NaN;
  // A task counts whole or not at all, by where its middle lies, so one that straddles a border is
  // not cut.
  return tasks.reduce((sum, { middle, work }) => sum + (middle >= answered && middle < drawn ? work : 0), 0);
}

/** Five slides on, five back, and so on. */
async function slide(page: Page, run: number): Promise<void> {
  const title = page.locator('app-agenda-title .date');
  const before = await title.innerText();
  await page.locator('app-agenda-title').getByRole('button', { name: Math.floor(run / 5) % 2 ? 'Précédent' : 'Suivant' }).click();
  // Four weeks of a month have one title.
  await page.waitForFunction((text) => document.querySelector<HTMLElement>('app-agenda-title .date')?.innerText !== text, before, { timeout: 300 }).catch(() => null);
  // Gives work that follows the new title time to land in the recording, which the caller stops
  // once this returns.
  await page.waitForTimeout(200);
}

/** What the page still holds when all that it can let go is gone. */
async function held(context: BrowserContext, page: Page): Promise<number> {
  const session = await context.newCDPSession(page);
  // Without a collection first, garbage that merely waits to be cleared would pass for memory
  // gained.
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 1e6;
}

/** The doctor's calendar with 5,000 appointments. */
export async function measureAgenda(browser: Browser, sandbox: Sandbox, slides = 100): Promise<Figure[]> {
  fill(sandbox);
  const body = new FormData();
  for (const [name, value] of Object.entries({ email: 'docteur@vantu.tn', password: 'vantu123', api_key: 'sandbox' })) body.append(name, value);
  const { response } = (await (await fetch(`${sandbox.url}/api/login/`, { method: 'POST', body })).json()) as { response: { jwt: string } };
  const figures: Figure[] = [];
  const open = async (mode: string) => {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'fr-FR', hasTouch: true });
    // Init scripts run before the page's own, so the app finds session, language and view in its
    // store when it starts.
    await context.addInitScript(([token, view]) => {
      for (const [key, value] of Object.entries({ lang: 'fr', pays: 'tn', access_token: token, AgendaSelectedMode: view })) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
      new MutationObserver((_, observer) => {
        if (!document.querySelector('app-calendar .Confirme')) return;
        observer.disconnect();
        // A timeout set within the frame callback normally runs after that frame's layout and
        // paint, so their work lies before the mark.
        requestAnimationFrame(() => setTimeout(() => performance.mark('drawn')));
      }).observe(document, { childList: true, subtree: true });
    }, [response.jwt, mode] as const);
    const page = await context.newPage();
    await browser.startTracing(page, { categories: ['toplevel', 'blink.user_timing', 'devtools.timeline'] });
    await page.goto(sandbox.url);
    await page.waitForFunction(() => performance.getEntriesByName('drawn')[0]);
    return { context, page, work: drawingWork(await browser.stopTracing()) * 4 };
  };
  for (const [mode, name] of [['Mois', 'month'], ['Semaines', 'week'], ['Jour', 'day']] as const) {
    const works: number[] = [];
    for (let run = 0; run < 4; run++) {
      const { context, work } = await open(mode);
      works.push(work);
      await context.close();
    }
    const { context, page, work } = await open(mode);
    figures.push({ what: `5,000 appointments: from the answer to the drawn ${name} (best of 5)`, value: Math.min(work, ...works) / 1000, goal: 0.3, unit: 's' });

    // Five slides on and five back end where they began. What the view keeps from its first slides
    // is thus already in the memory read next.
    for (let run = 0; run < 10; run++) await slide(page, run);
    const before = await held(context, page);
    const frames: number[] = [];
    for (let run = 0; run < slides; run++) {
      await browser.startTracing(page, { categories: ['toplevel'] });
      await slide(page, run);
      frames.push(longestWork(await browser.stopTracing()) * 4);
    }
    frames.sort((a, b) => a - b);
    // With 100 slides this takes index 94 of the sorted times: the five longest are left out.
    figures.push({ what: `longest frame of a slide to the next ${name} (19 of 20)`, value: frames[Math.ceil(slides * 0.95) - 1] ?? NaN, goal: 50, unit: 'ms' });
    figures.push({ what: `memory gained by ${slides} slides in the ${name} view`, value: (await held(context, page)) - before, goal: 1, unit: 'MB' });
    await context.close();
  }
  return figures;
}
