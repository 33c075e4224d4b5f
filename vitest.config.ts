import { defineConfig } from 'vitest/config';

// The sandbox's own tests; those of the app run through `ng test`.
export default defineConfig({ test: { testTimeout: 20_000, include: ['sandbox/**/*.test.ts'], setupFiles: 'sandbox/test-clock.ts' } });
