import { parseJson, readNumber, readPath, readRecords } from '@kovani/platform/read';
import type { Page } from 'playwright-core';

/** Starts a trace. The returned function ends it, and resolves with the processor time of each main-thread task in milliseconds. */
export async function traceTasks(page: Page): Promise<() => Promise<number[]>> {
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser');
  await browser.startTracing(page, { categories: ['toplevel'] });
  return async () => {
    const events = readRecords(readPath(parseJson(String(await browser.stopTracing())), 'traceEvents'));
    const mainThreads = events.filter((event) => readPath(event, 'args.name') === 'CrRendererMain');
    return events
      .filter(({ name }) => name === 'ThreadControllerImpl::RunTask')
      .filter(({ pid, tid }) => mainThreads.some((thread) => thread.pid === pid && thread.tid === tid))
      .map(({ tdur }) => readNumber(tdur) / 1000);
  };
}
