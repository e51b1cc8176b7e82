/*
 * Reuses the app's Vite config from the folder above, but takes just `environment` and `server`
 * from its test settings.
 */
import { join } from 'node:path';
import { defineConfig } from 'vitest/config';
import app from '../vite.config.ts';

export default defineConfig({
  ...app,
  root: join(import.meta.dirname, '..'),
  test: { environment: app.test?.environment, server: app.test?.server },
});
