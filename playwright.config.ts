import { defineConfig } from '@playwright/test';
import { browserPath } from './scripts/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // A test that would pass at its second try is a fault.
  retries: 0,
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
    launchOptions: {
      executablePath: browserPath(),
      args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
