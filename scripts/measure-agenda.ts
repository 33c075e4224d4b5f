import type { Browser, CDPSession, Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { addAppointment } from '../sandbox/world/appointments.ts';
import type { Figure } from './figure.ts';

/** A practice with 5,000 appointments from this month on, some forty each working day. */
export function fill({ world }: Sandbox): void {
  const login = world.logins.find((one) => one.email === 'docteur@vantu.tn');
  const doctor = world.doctors.find((one) => one.login === login?.id)!;
  const patients = world.patients.all();
  const known = world.appointments.where((one) => one.doctor === doctor.id).length;
  const now = new Date();
  for (let added = 0, day = 1; added < 5000 - known; day++) {
    if (new Date(now.getFullYear(), now.getMonth(), day).getDay() === 0) continue;
    for (let place = 0; place < 40; place++, added++) {
      addAppointment(world, doctor, patients[added % patients.length]!, {
        start: new Date(now.getFullYear(), now.getMonth(), day, 8, 15 * place), status: added % 3 ? 'confirmed' : 'requested', bookedBy: added % 2 ? 'patient' : 'practice',
        video: added % 5 ? undefined : {},
      });
    }
  }
}

/** Slides on and back so many times; the longest pause between two frames of each slide, in milliseconds. */
async function slide(page: Page, times: number): Promise<number[]> {
  const pauses: number[] = [];
  for (let run = 0; run < times; run++) {
    pauses.push(await page.evaluate((name) => new Promise<number>((resolve) => {
      let [before, longest, frames] = [performance.now(), 0, 0];
      const frame = (now: number) => {
        longest = Math.max(longest, now - before);
        before = now;
        if (++frames < 60) requestAnimationFrame(frame);
        else resolve(longest);
      };
      requestAnimationFrame((now) => {
        before = now;
        document.querySelector<HTMLElement>(`app-agenda-title [aria-label="${name}"]`)!.click();
        requestAnimationFrame(frame);
      });
    }), Math.floor(run / 5) % 2 ? 'Précédent' : 'Suivant'));
  }
  return pauses;
}

/** Bytes that the page still holds, and its nodes. */
async function held(session: CDPSession): Promise<{ memory: number; nodes: number }> {
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  const { nodes } = await session.send('Memory.getDOMCounters');
  return { memory: usedSize / 1e6, nodes };
}

/** The doctor's calendar with 5,000 appointments. */
export async function measureAgenda(browser: Browser, sandbox: Sandbox): Promise<Figure[]> {
  fill(sandbox);
  const body = new FormData();
  for (const [name, value] of Object.entries({ email: 'docteur@vantu.tn', password: 'vantu123', api_key: 'sandbox' })) body.append(name, value);
  const { response } = (await (await fetch(`${sandbox.url}/api/login/`, { method: 'POST', body })).json()) as { response: { jwt: string } };
  const figures: Figure[] = [];
  for (const [mode, name] of [['Mois', 'month'], ['Semaines', 'week'], ['Jour', 'day']] as const) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'fr-FR', hasTouch: true });
    await context.addInitScript(([token, view]) => {
      for (const [key, value] of Object.entries({ lang: 'fr', pays: 'tn', access_token: token, AgendaSelectedMode: view })) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
      const drawn = new MutationObserver(() => {
        if (!document.querySelector('app-agenda-calendar app-calendar .Confirme')) return;
        drawn.disconnect();
        requestAnimationFrame(() => setTimeout(() => performance.mark('drawn')));
      });
      drawn.observe(document, { childList: true, subtree: true });
    }, [response.jwt, mode]);
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.goto(sandbox.url);
    await page.waitForFunction(() => performance.getEntriesByName('drawn').length);
    const seconds = await page.evaluate(() => {
      const answers = (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter((one) => /appointments\/|doctorInfos\//.test(one.name)).map((one) => one.responseEnd);
      return (performance.getEntriesByName('drawn')[0]!.startTime - Math.max(...answers)) / 1000;
    });
    figures.push({ what: `5,000 appointments: from the answer to the drawn ${name}`, value: seconds, goal: 0.3, unit: 's' });
    await page.waitForTimeout(1500);
    await slide(page, 10);
    const before = await held(session);
    const pauses = (await slide(page, 100)).sort((a, b) => a - b);
    const after = await held(session);
    console.log(mode, pauses.map(Math.round).join(' '), before, after);
    figures.push({ what: `longest frame of a slide to the next ${name} (95 of 100)`, value: pauses[94] ?? NaN, goal: 50, unit: 'ms' });
    figures.push({ what: `memory gained by 100 slides in the ${name} view`, value: after.memory - before.memory, goal: 1, unit: 'MB' });
    await context.close();
  }
  return figures;
}
