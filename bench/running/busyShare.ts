import type { Page } from 'playwright-core';

/** How much of its time a page's script thread is busy, in percent of processor time. */
export async function busyShare(page: Page, milliseconds = 10_000): Promise<number> {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  async function readSeconds() {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ThreadTime')?.value ?? Number.NaN;
  }
  const before = await readSeconds();
  await page.waitForTimeout(milliseconds);
  const seconds = (await readSeconds()) - before;
  await devTools.detach();
  return (100 * 1000 * seconds) / milliseconds;
}
