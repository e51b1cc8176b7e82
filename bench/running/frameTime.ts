/*
 * Records the gaps between animation frames in the page for five seconds, and returns one near the
 * slow end.
 */
import type { Page } from 'playwright-core';

/** The 95th percentile of the frame times. */
export const frameTime = (page: Page) =>
  page.evaluate(async () => {
    const frames: number[] = [];
    for (let last = performance.now(), end = last + 5000; last < end; ) {
      const now = await new Promise<number>(requestAnimationFrame);
      frames.push(now - last);
      last = now;
    }
    // Of 250 sorted times this takes index 237; without any frame the result is 0.
    return frames.sort((one, other) => one - other)[Math.floor(frames.length * 0.95)] ?? 0;
  });
