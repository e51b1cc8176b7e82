import type { Page } from 'playwright-core';

/** The script's heap in MiB, once the page has settled and its garbage is collected. */
export async function heapSize(page: Page): Promise<number> {
  await page.waitForTimeout(2000);
  // The stand-in host remembers every call.
  await page.evaluate('window.sampleHost.calls.length = 0');
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  await devTools.detach();
  return usedSize / 2 ** 20;
}
