/*
 * Configures the gateway tests, which run in a single worker because they share the same fixed
 * ports.
 */
import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  root: join(import.meta.dirname, '../..'),
  cacheDir: 'node_modules/.vite/journeys',
  test: {
    include: ['journeys/gateway/*.gateway.ts'],
    globalSetup: 'journeys/startOnce.ts',
    testTimeout: 120_000,
    hookTimeout: 60_000,
    maxWorkers: 1,
  },
});
