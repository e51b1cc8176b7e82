/*
 * Measures the blackboard on a slowed-down page in three situations: joining while the history
 * loads, watching live strokes, and seeking in a recording. Each lets the page load at full speed
 * and calls slowDown only just before it measures. join collects a trace and a timer's gaps, the
 * strokes are judged by frame time, and seek times itself inside the page; each result is printed
 * against a quieter case of the same kind.
 */
import { settings } from '@kovani/platform/settings';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { openLiveClass } from '../../journeys/openLiveClass';
import { fixtures } from '../../sample/service';
import { LESSON_SECONDS } from '../../sample/service/classroom/lesson/outline';
import { printRatio } from '../compare';
import { frameTime } from './frameTime';
import { slowDown } from './slowDown';
import { traceTasks } from './traceTasks';

const DRAWING = '[data-testid="class-drawing"]';

/** Seconds into the lesson: the educator is filling the blackboard, and has filled it. */
const [WRITING, FULL_BOARD] = [337, 405];

/**
 * A path with an empty box, such as a level line, doesn't count as visible in Playwright, so being
 * attached is enough.
 */
const waitForDrawing = (page: Page) =>
  page.locator(`${DRAWING} path`).first().waitFor({ state: 'attached', timeout: 240_000 });

/** From the history's first page to the board: the longest task, and a timer's longest wait behind several. */
async function join(elapsed: number) {
  // A Promise runs its executor at once, so the real resolve has replaced this empty function
  // before anyone can call it.
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const { learner, seeMovingVideo } = await openLiveClass({
    elapsed,
    isPaused: true,
    // The history waits until the screen has settled, so that only its own work is measured.
    beforeJoining: (_, page) => page.route(/\/history\b/, (route) => released.then(() => route.continue())),
  });
  const { page } = learner;
  await seeMovingVideo();
  await page.waitForTimeout(4000);
  await slowDown(page);
  const stopTracing = await traceTasks(page);
  // Tracing is on by now, so the tasks that the history sets off are in the trace from the first
  // one.
  release();
  const wait = await page.evaluate(
    (drawing) =>
      new Promise<number>((resolve) => {
        // The interval below has no delay, so it ticks as often as the browser lets it; a gap of
        // 300 ms means that other work held the thread for about that long.
        let [last, longest] = [performance.now(), 0];
        const timer = setInterval(() => {
          // The gap is noted before the check for the board, so the wait that ends with the first
          // path counts too.
          longest = Math.max(longest, performance.now() - last);
          last = performance.now();
          if (!document.querySelector(`${drawing} path`)) return;
          clearInterval(timer);
          resolve(longest);
        });
      }),
    DRAWING,
  );
  const task = Math.max(...(await stopTracing()));
  await page.close();
  return { task, wait };
}

it('joins a long class', async () => {
  const baseline = await join(70);
  const run = await join(3 * 3600 + 70);
  const during = "while a three-hour class's history loads on a slow phone, against a minute's";
  printRatio(`the longest task ${during}`, [{ run: run.task, baseline: baseline.task }]);
  printRatio(`a timer's longest wait ${during}`, [{ run: run.wait, baseline: baseline.wait }]);
});

it('draws live strokes', async () => {
  const { learner, classroom } = await openLiveClass({ elapsed: WRITING + 2, isPaused: true });
  const { page } = learner;
  await waitForDrawing(page);
  await page.waitForTimeout(3000);
  await slowDown(page);
  const baseline = await frameTime(page);
  const strokes = () => page.locator(`${DRAWING} path`).count();
  const before = await strokes();
  // At twice the educator's pace, some 60 events a second.
  const writing = setInterval(() => classroom.advance(32), 16);
  // The interval is cleared even if the measuring fails, or it would go on sending strokes.
  const run = await frameTime(page).finally(() => clearInterval(writing));
  // At least six new paths must have appeared, or the frames would be those of a nearly still
  // board.
  expect(await strokes()).toBeGreaterThan(before + 5);
  printRatio('a frame while the educator writes on a slow phone, against a still board', [{ run, baseline }]);
});

it('seeks in a recording', async () => {
  const { learner, hostSends } = await openApp();
  const { page } = learner;
  await learner.see('Schedule');
  await page.setViewportSize({ width: 780, height: 360 });
  const url = `${settings.webSite}/class/${fixtures.watchedClass.uid}?liveClassMetaData={}`;
  await hostSends('onUrlChange', { url });
  await waitForDrawing(page);
  await page.getByTestId('class-area').click();
  // Playing on would change the drawing and could set off the observer in seek before the new
  // board is there.
  await learner.tap('Pause');
  const bar = page.getByTestId('seek_bar');
  const { width = 0, height = 0 } = (await bar.boundingBox()) ?? {};
  await slowDown(page);

  /** From lifting the finger until the new board is painted. */
  async function seek(seconds: number): Promise<number> {
    // Not awaited yet, because the listener and the observer have to be in place before the click
    // that they time.
    const time = page.evaluate(
      (drawing) =>
        new Promise<number>((resolve) => {
          let since = 0;
          // An event's timeStamp and performance.now() share one clock, so they can be subtracted.
          // Capturing on the window hears the event before handlers further down can stop it.
          addEventListener(
            'mouseup',
            ({ timeStamp }) => {
              since = timeStamp;
            },
            { capture: true, once: true },
          );
          const observer = new MutationObserver(() => {
            observer.disconnect();
            // A frame callback runs before the paint and the timeout set in it runs later, so that
            // the painting is included.
            requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - since)));
          });
          observer.observe(document.querySelector(drawing) ?? document, { childList: true, subtree: true });
        }),
      DRAWING,
    );
    // The place on the bar is in proportion to the time: half of LESSON_SECONDS is half the width.
    await bar.click({ position: { x: (width * seconds) / LESSON_SECONDS, y: height / 2 } });
    const taken = await time;
    await page.waitForTimeout(1000);
    return taken;
  }

  const rounds = [];
  // The two places alternate, so each seek has another board to replace; one to the place already
  // shown might change nothing and leave the observer waiting.
  for (let round = 0; round < 5; round++)
    rounds.push({ run: await seek(FULL_BOARD), baseline: await seek(440) });
  printRatio('a seek to a full blackboard on a slow phone, against one to an almost clean slide', rounds);
});
