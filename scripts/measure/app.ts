import type { Browser, BrowserContext, Page } from '@playwright/test';
import { tokenOf } from '../../e2e/steps.ts';
import { accounts, type Role } from '../../e2e/ways.ts';
import type { Sandbox } from '../../sandbox/server.ts';

/** Something measured, and what it may be at most. */
export interface Figure {
  /** The screen, or whatever else it tells about. */ of: string;
  what: string;
  value: number;
  goal: number;
  /** "×": a time as a multiple of the start of a bare app, so that it means the same on any machine. */ unit: string;
}

/** The app on a phone of its own, about to start. `known` lies in the phone's store beside the session. */
export async function phoneOf(
  browser: Browser,
  sandbox: Sandbox,
  role: Role,
  known: Record<string, unknown> = {},
): Promise<{ context: BrowserContext; page: Page }> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'fr-FR', isMobile: true, hasTouch: true });
  const email = accounts[role];
  await context.addInitScript(
    (values) => {
      // Screens that slide make nothing slower, but every visit longer.
      sessionStorage.setItem('ionic-persist-config', '{"animated":false}');
      for (const [key, value] of Object.entries(values)) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
    },
    { lang: 'fr', pays: 'tn', visite: -1, receive_call: false, ...(email && { access_token: await tokenOf(sandbox, email) }), ...known },
  );
  return { context, page: await context.newPage() };
}

/** Marks the frame that has put something on the screen. Playwright's own waiting would cost a start a fifth of its time. */
export function markWhenShown({ selector, mark }: { selector: string; mark: string }): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      const shown = [...document.querySelectorAll(selector)].some((element) =>
        element.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
      );
      if (!shown) return afterFrame();
      performance.mark(mark);
      resolve();
    };
    // Right after it: within the frame the page may still change, and later other work stands between.
    const afterFrame = () => void requestAnimationFrame(() => void scheduler.postTask(look, { priority: 'user-blocking' }));
    afterFrame();
  });
}
