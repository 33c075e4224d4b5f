import { defineConfig } from '@playwright/test';
import { browserPath } from './scripts/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // The second try only tells a fault that comes and goes from one that stays; both fail the run.
  retries: 1,
  failOnFlakyTests: true,
  workers: Number(process.env['WORKERS'] ?? 5),
  // Enough for a machine that has other work to do.
  timeout: 90_000,
  expect: { timeout: 20_000 },
  reporter: [['line'], ['json', { outputFile: '.cache/reports/e2e.json' }]],
  use: {
    viewport: { width: 390, height: 844 },
    locale: 'fr-FR',
    contextOptions: { reducedMotion: 'reduce' },
    timezoneId: 'Africa/Tunis',
    hasTouch: true,
    // A trace doubles the work of a test.
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: browserPath(),
      args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
