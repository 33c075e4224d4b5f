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
  const missing = 5000 - world.appointments.where((one) => one.doctor === doctor.id).length;
  const now = new Date();
  for (let added = 0, day = 1; added < missing; day++) {
    if (new Date(now.getFullYear(), now.getMonth(), day).getDay() === 0) continue;
    for (const patient of Array.from({ length: 40 }, (_, place) => patients.at((added + place) % patients.length))) {
      if (patient) addAppointment(world, doctor, patient, {
        start: new Date(now.getFullYear(), now.getMonth(), day, 8, 15 * (added % 40)), status: added % 3 ? 'confirmed' : 'requested', bookedBy: added % 2 ? 'patient' : 'practice',
        video: added % 5 ? undefined : {},
      });
      added++;
    }
  }
}

interface TraceEvent { name: string; ph: string; pid: number; tid: number; tdur?: number; args: { name?: string } }

/** The longest that a page's main thread worked in one piece, in milliseconds of its own time: other programs on this machine don't count. */
function longestWork(trace: Buffer): number {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] };
  const mains = new Set(traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain').map(({ pid, tid }) => `${pid} ${tid}`));
  return Math.max(...traceEvents.filter(({ name, ph, pid, tid }) => ph === 'X' && name.endsWith('RunTask') && mains.has(`${pid} ${tid}`)).map(({ tdur = 0 }) => tdur)) / 1000;
}

/** Five slides on, five back, and so on. */
async function slide(page: Page, run: number): Promise<void> {
  const title = page.locator('app-agenda-title .date');
  const before = await title.innerText();
  await page.locator('app-agenda-title').getByRole('button', { name: Math.floor(run / 5) % 2 ? 'Précédent' : 'Suivant' }).click();
  // Four weeks of a month have one title.
  await page.waitForFunction((text) => document.querySelector<HTMLElement>('app-agenda-title .date')?.innerText !== text, before, { timeout: 300 }).catch(() => null);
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
export async function measureAgenda(browser: Browser, sandbox: Sandbox, slides = 100): Promise<Figure[]> {
  fill(sandbox);
  const body = new FormData();
  for (const [name, value] of Object.entries({ email: 'docteur@vantu.tn', password: 'vantu123', api_key: 'sandbox' })) body.append(name, value);
  const { response } = (await (await fetch(`${sandbox.url}/api/login/`, { method: 'POST', body })).json()) as { response: { jwt: string } };
  const figures: Figure[] = [];
  for (const [mode, name] of [['Mois', 'month'], ['Semaines', 'week'], ['Jour', 'day']] as const) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'fr-FR', hasTouch: true });
    await context.addInitScript(([token, view]) => {
      for (const [key, value] of Object.entries({ lang: 'fr', pays: 'tn', access_token: token, AgendaSelectedMode: view })) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
      new MutationObserver((_, observer) => {
        if (!document.querySelector('app-calendar .Confirme')) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => performance.mark('drawn')));
      }).observe(document, { childList: true, subtree: true });
    }, [response.jwt, mode] as const);
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.goto(sandbox.url);
    const drawn = await page.waitForFunction(() => performance.getEntriesByName('drawn')[0]?.startTime);
    const answered = await page.evaluate(() => Math.max(...(performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter((one) => /\/(?:appointments|doctorInfos)\/$/.test(one.name)).map((one) => one.responseEnd)));
    figures.push({ what: `5,000 appointments: from the answer to the drawn ${name}`, value: (Number(await drawn.jsonValue()) - answered) / 1000, goal: 0.3, unit: 's' });

    await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    for (let run = 0; run < 10; run++) await slide(page, run);
    const before = await held(context, page);
    const work: number[] = [];
    for (let run = 0; run < slides; run++) {
      await browser.startTracing(page, { categories: ['toplevel'] });
      await slide(page, run);
      work.push(longestWork(await browser.stopTracing()) * 4);
    }
    work.sort((a, b) => a - b);
    figures.push({ what: `longest frame of a slide to the next ${name} (19 of 20)`, value: work[Math.ceil(slides * 0.95) - 1] ?? NaN, goal: 50, unit: 'ms' });
    figures.push({ what: `memory gained by ${slides} slides in the ${name} view`, value: (await held(context, page)) - before, goal: 1, unit: 'MB' });
    await context.close();
  }
  return figures;
}
