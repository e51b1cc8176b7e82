/*
 * Times the start of a live and of a recorded class on a slowed page, against the same start at
 * full speed. `start` opens an app for each measurement and waits for the schedule before its
 * clock runs, so that only the class is timed.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { classLink } from '../../journeys/openReplay';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { slowDown } from './slowDown';

/** From following the link until the splash has gone, the slide is there and the video moves. */
async function start(uid: string, isSlow: boolean): Promise<number> {
  const { learner, hostSends } = await openApp();
  const { page } = learner;
  await learner.see('Schedule');
  await page.setViewportSize({ width: 780, height: 360 });
  if (isSlow) await slowDown(page);
  const since = performance.now();
  await hostSends('onUrlChange', { url: classLink(uid) });
  await page.waitForFunction(
    () => {
      // The point lies halfway down the page of 780 by 360. While something else covers it,
      // `closest` finds neither element and the wait goes on.
      const isUncovered = document
        .elementFromPoint(200, 180)
        ?.closest('[data-testid="class-area"], [data-testid="video_controls"]');
      const slide = document.querySelector('[data-testid="class-area"] img');
      return isUncovered && slide && (document.querySelector('video')?.currentTime ?? 0) > 0;
    },
    undefined,
    { polling: 50, timeout: 60_000 },
  );
  const taken = performance.now() - since;
  await page.close();
  return taken;
}

it.each([
  ['live', fixtures.liveClass.uid],
  ['recorded', fixtures.watchedClass.uid],
])('starts a %s class', async (kind, uid) => {
  // The second run begins once the first has closed its page, so they don't compete for the
  // processor.
  const round = { baseline: await start(uid, false), run: await start(uid, true) };
  printRatio(`a ${kind} class's first slide and moving video on a slow phone, against a desktop`, [round]);
});
