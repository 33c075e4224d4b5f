import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { startAs } from './steps.ts';

/** The month, week or day in view: its neighbours wait beside it. */
const calendar = (page: Page) => page.locator('app-calendar .slide:not([inert])');
const editor = (page: Page) => page.locator('app-event-majr');

/** A request to Dr Ben Youssef, moved to tomorrow evening, when the doctor is long gone. */
function eveningRequest({ world }: Sandbox) {
  const doctor = world.doctorBy('docteur@vantu.tn');
  const request = world.appointments.find(
    (one) => one.doctor === doctor?.id && one.status === 'requested' && one.start.getTime() > Date.now(),
  )!;
  const tomorrow = new Date(Date.now() + 86_400_000);
  request.start = new Date(`${tomorrow.toISOString().slice(0, 10)}T20:20:00+01:00`);
  return request;
}

for (const email of ['docteur@vantu.tn', 'secretaire@vantu.tn']) {
  test(`${email} accepts an evening request from the calendar, and books beside it`, async ({ page, sandbox }) => {
    const request = eveningRequest(sandbox);
    await startAs(page, sandbox, email);
    const waiting = page.getByRole('button', { name: 'RDV en attente' });
    const count = Number(/\d+/.exec(await waiting.innerText())?.[0]);

    // A click that the cover takes is tried again by scrolling, which slides the calendar to another month.
    await expect(page.locator('app-loading-overlay .backdrop')).toHaveCount(0);
    await calendar(page).locator('[aria-current=date] + button').click();
    const card = calendar(page).getByRole('button', { name: request.given.name });
    await card.click();
    await editor(page).getByRole('button', { name: 'Confirmer Rdv' }).click();
    await expect(waiting).toContainText(String(count - 1));
    expect(request.status).toBe('confirmed');

    // The hint that there is more below goes at the day's end, and stays away.
    const heights = await calendar(page)
      .locator('app-calendar-hours')
      .evaluate(async (view) => {
        const seen: number[] = [];
        view.scrollTop = view.scrollHeight;
        for (let frame = 0; frame < 40; frame++) {
          await new Promise(requestAnimationFrame);
          seen.push(view.clientHeight);
        }
        return new Set(seen.slice(20)).size;
      });
    expect(heights).toBe(1);

    const free = calendar(page)
      .getByRole('button', { name: /^Libre, 1/ })
      .first();
    const time = /\d\d:\d\d/.exec(String(await free.getAttribute('aria-label')))![0];
    await free.click();
    await expect(editor(page)).toContainText('Nouveau rendez-vous');
    await editor(page).locator('app-search-pane input').fill('amira');
    await editor(page).getByRole('button', { name: 'Amira Trabelsi' }).click();
    await editor(page).getByRole('button', { name: 'Enregistrer Rdv' }).click();
    await expect(page.getByText('Rendez-vous créé avec succès')).toBeVisible();
    await expect(calendar(page).getByRole('button', { name: new RegExp(`Amira Trabelsi.*${time}`) })).toBeVisible();
  });
}
