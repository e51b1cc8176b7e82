import { join } from 'node:path';
import type { HostEventName, HostEvents } from '@kovani/platform/host';
import { type Browser, chromium } from 'playwright-core';
import { afterAll, afterEach, inject } from 'vitest';
import { serveService } from '../sample/page/serveService';
import { createService } from '../sample/service';
import { explainFailure } from '../sample/service/refusals';
import { Learner } from './learner';

interface LaunchOptions {
  /** The URL with which the host opens the app. */
  readonly url?: string;
  readonly width?: number;
  readonly dark?: boolean;
  readonly guest?: boolean;
  /** Any other launch property. */
  readonly [name: string]: string | number | boolean | undefined;
}

let browser: Browser | undefined;
const open: { readonly learner: Learner; readonly close: () => Promise<void> }[] = [];

/** Starts the app in its own browser context, with a fresh host. Pass a service to share it with another phone. */
export async function openApp(
  { width = 360, ...launch }: LaunchOptions = {},
  service = createService(),
  beforeLoading?: () => void,
) {
  browser ??= await chromium.connect(inject('browserUrl'));
  const served = await serveService(async () => service);
  const context = await browser.newContext({
    viewport: { width, height: 780 },
    hasTouch: true,
    permissions: ['microphone'],
  });
  // On a busy machine the app takes long to start.
  context.setDefaultTimeout(30_000);
  await context.addInitScript((url) => {
    window.sampleService = url;
    // The tests tab has introduced the practice, which would cover the page.
    localStorage.setItem('practiceOnboardingModalShown', 'true');
  }, served.url);
  if (beforeLoading) await context.addInitScript(beforeLoading);
  const learner = new Learner(await context.newPage());
  const start = (properties: LaunchOptions) => {
    const search = Object.entries(properties).map(([name, value]) => [name, String(value)]);
    return learner.page.goto(`${inject('pageUrl')}?${new URLSearchParams(search)}`);
  };
  open.push({
    learner,
    async close() {
      await context.close();
      served.close();
    },
  });
  await start(launch);
  return {
    learner,
    service,
    /** Ends the app's process without notice, as the system does, and opens the app anew. */
    async killAndOpen(url?: string) {
      const crashed = learner.page.waitForEvent('crash');
      learner.page.goto('chrome://crash').catch(() => {});
      await crashed;
      await learner.page.close();
      learner.page = await context.newPage();
      await start({ ...launch, url });
    },
    /** Sends a host event to the running app. */
    hostSends: (name: HostEventName, payload?: unknown) =>
      learner.page.evaluate(
        ([name, payload]) => window.sampleHost.send(name, payload as HostEvents[typeof name]),
        [name, payload] as const,
      ),
  };
}

afterEach(async ({ task }) => {
  explainFailure(task.result?.errors);
  for (const [index, { learner, close }] of open.splice(0).entries()) {
    if (task.result?.state === 'fail') {
      const name = `${task.name.replaceAll(/\W+/g, '-')}${index > 0 ? index + 1 : ''}.png`;
      await learner.page.screenshot({ path: join(import.meta.dirname, 'results', name) });
    }
    await close();
  }
});

afterAll(() => browser?.close());
