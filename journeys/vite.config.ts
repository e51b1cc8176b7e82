import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  root: join(import.meta.dirname, '..'),
  cacheDir: 'node_modules/.vite/journeys',
  test: {
    include: ['journeys/**/*.journey.ts'],
    globalSetup: 'journeys/startOnce.ts',
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // As long as a page waits for an element.
    expect: { poll: { timeout: 30_000 } },
    maxWorkers: 4,
  },
});
