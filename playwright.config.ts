import { defineConfig } from '@playwright/test';
import { browserPath } from './scripts/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  retries: process.env['CI'] ? 1 : 0,
  workers: Number(process.env['WORKERS'] ?? 5),
  timeout: 45_000,
  expect: { timeout: 10_000 },
  reporter: [['line'], ['json', { outputFile: '.cache/reports/e2e.json' }]],
  use: {
    viewport: { width: 390, height: 844 },
    locale: 'fr-FR',
    contextOptions: { reducedMotion: 'reduce' },
    timezoneId: 'Africa/Tunis',
    hasTouch: true,
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: browserPath(),
      args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
