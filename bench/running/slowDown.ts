import type { Page } from 'playwright-core';

/** CPU throttling factor that approximates a cheap phone. */
const SLOWDOWN = 6;

export async function slowDown(page: Page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}
