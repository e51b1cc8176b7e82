import type { Page } from 'playwright-core';
import { expect } from 'vitest';

/** The width of the seek bar's thumb. */
const THUMB = 12;

/** What a learner can see and do in any class. */
export function classControls(page: Page) {
  const position = () => page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
  const controls = page.getByTestId('video_controls');

  /** The controls hide by themselves, so an action on them may need a second try. */
  async function withControls(action: () => Promise<void>) {
    await expect
      .poll(
        async () => {
          if (!(await controls.isVisible())) await page.mouse.click(150, 100);
          return action().then(
            () => true,
            () => false,
          );
        },
        { timeout: 15_000 },
      )
      .toBe(true);
  }

  return {
    position,
    withControls,
    /** The outlines of all that is drawn on the board. */
    board: () =>
      page
        .getByTestId('class-drawing')
        .locator('path')
        .evaluateAll((paths) => paths.map((path) => path.getAttribute('d'))),
    tapControl: (label: string) =>
      withControls(() => controls.getByLabel(label, { exact: true }).click({ timeout: 1500 })),
    async hideControls() {
      if (await controls.isVisible()) await page.mouse.click(150, 100);
      await controls.waitFor({ state: 'hidden' });
    },
    /** Taps the seek bar, which is exact to about a second. */
    async seek(seconds: number) {
      const bar = page.getByLabel('Class position');
      await withControls(async () => {
        const { width = 0, height = 0 } = (await bar.boundingBox({ timeout: 1500 })) ?? {};
        // A live class's bar grows with the clock.
        const length = Number(await bar.getAttribute('aria-valuemax', { timeout: 1500 }));
        await bar.click({
          position: { x: THUMB / 2 + ((width - THUMB) * seconds) / length, y: height - 4 },
          timeout: 1500,
        });
      });
      await expect
        .poll(async () => Math.abs((await position()) - seconds), { timeout: 10_000 })
        .toBeLessThan(5);
    },
    async seePlaying() {
      await expect.poll(position, { timeout: 20_000 }).toBeGreaterThan(0);
      const before = await position();
      await expect.poll(position, { timeout: 10_000 }).toBeGreaterThan(before + 0.5);
    },
  };
}
