import { defineConfig } from '@playwright/test';
import { browserPath } from './scripts/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Here each failure counts. Only where changes land, on a machine that may have other work to do, is there a second try: whoever needs it is named, and mended.
  retries: process.env['CI'] ? 1 : 0,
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
    isMobile: true,
    hasTouch: true,
    // A tap that finds no way says which one.
    actionTimeout: 30_000,
    // A trace doubles the work of a test.
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: browserPath(),
      args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
