import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';
import { browserOptions } from './browser';

declare module 'vitest' {
  interface ProvidedContext {
    pageUrl: string;
    browserUrl: string;
    /** Builds one script whose modules are evaluated on first use, like the Android bundle. */
    isOneScript?: boolean;
  }
}

const root = join(import.meta.dirname, '..');

/** One built page and one browser serve all journeys; each journey has its own sample service. */
export default async function startOnce(project: TestProject) {
  await rm(join(import.meta.dirname, 'results'), { recursive: true, force: true });
  // Several runs may build at once.
  const outDir = join(root, `node_modules/.cache/page-${process.pid}`);
  const config = {
    configFile: join(root, 'vite.config.ts'),
    root: join(root, 'sample/page'),
    logLevel: 'warn',
    build: {
      outDir,
      emptyOutDir: true,
      minify: false,
      chunkSizeWarningLimit: Number.POSITIVE_INFINITY,
      rolldownOptions: {
        input: join(root, 'sample/page/phone.html'),
        output: { codeSplitting: !project.getProvidedContext().isOneScript },
      },
    },
    preview: { host: '127.0.0.1', port: 0 },
  } as const;
  const [browser] = await Promise.all([
    browserOptions().then((options) => chromium.launchServer(options)),
    build(config),
  ]);
  const page = await preview(config);
  project.provide('pageUrl', `${page.resolvedUrls?.local[0]}phone.html`);
  project.provide('browserUrl', browser.wsEndpoint());
  return async () => {
    await browser.close();
    await page.close();
    await rm(outDir, { recursive: true, force: true });
  };
}
