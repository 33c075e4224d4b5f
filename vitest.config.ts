import { defineConfig } from 'vitest/config';

// The tests of the sandbox and of the house's own rules; those of the app run through `ng test`.
export default defineConfig({
  test: { testTimeout: 20_000, include: ['{sandbox,scripts}/**/*.test.ts'], setupFiles: 'sandbox/test-clock.ts' },
});
