import type { Locator, Page } from 'playwright-core';
import { slowDown } from './slowDown';
import { createSpeedProbe } from './speedProbe';

/** Slows down a loaded page and prepares it for `comparePlainRows`. */
export async function startMeasuring(page: Page) {
  await page.evaluate(createSpeedProbe, '');
  await slowDown(page);
}

/** Pairs a measured time with the time that the same page takes to draw plain rows. */
export async function comparePlainRows(page: Page, run: number, rows = 200) {
  return { run, baseline: await page.evaluate((count) => window.speedProbe.drawPlainRows(count), rows) };
}

/** From a tap until the first painted frame, or the first that shows `text`. */
export const timeToPaint = (target: Locator, text?: string) =>
  target.evaluate(async (element: HTMLElement, wanted) => {
    const since = performance.now();
    element.click();
    do await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    while (wanted && !document.body.textContent?.includes(wanted));
    return performance.now() - since;
  }, text);
