import { defineConfig } from 'vitest/config';
import root from '../../vite.config.ts';

const { projects: _, setupFiles: __, ...test } = root.test ?? {};

/** The sample runs as in a browser; the app runs from its Android bundle. */
export default defineConfig({
  ...root,
  cacheDir: 'node_modules/.vite/phone',
  test: { ...test, include: ['journeys/phone/*.phone.ts'], testTimeout: 60_000, maxWorkers: 4 },
});
