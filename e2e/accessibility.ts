import type { Page } from '@playwright/test';
import axe, { type AxeResults } from 'axe-core';

/** What keeps people from using the screen on show, by WCAG 2.1 AA: the broken rule and where. */
export async function barriers(page: Page): Promise<string[]> {
  // Colours are judged once they stand still.
  await page.evaluate(() =>
    Promise.allSettled(
      document
        .getAnimations()
        .filter((one) => one.effect?.getComputedTiming().endTime !== Infinity)
        .map((one) => one.finished),
    ),
  );
  // A calendar is, once it can be used; one under another page may still wait for its appointments.
  await page.waitForFunction(() =>
    [...document.querySelectorAll('app-calendar')].every((one) => !one.checkVisibility() || one.querySelector('.slide:not([inert])')),
  );
  await page.evaluate(axe.source);
  const { violations } = (await page.evaluate(() =>
    (window as unknown as { axe: typeof axe }).axe.run({
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
      resultTypes: ['violations'],
      iframes: false,
    }),
  )) as AxeResults;
  return violations.flatMap(({ id, nodes }) => nodes.map(({ target, html }) => `${id}: ${target.join(' ')} ${html.slice(0, 200)}`));
}
