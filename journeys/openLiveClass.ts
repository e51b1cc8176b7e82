import { parseJson, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { createService } from '../sample/service';
import { type Classroom, classroomOf } from '../sample/service/classroom/Classroom';
import { runClassCommand } from '../sample/service/classroom/commands';
import type { Faults } from '../sample/service/faults';
import { fixtures } from '../sample/service/fixtures';
import { classControls } from './classControls';
import { openApp } from './openApp';
import { classLink } from './openReplay';

interface Options {
  readonly uid?: string;
  /** Seconds since the start of the class; negative before it. */
  readonly elapsed?: number;
  /** The educator is paused, except for `advance` and `passTime`. */
  readonly isPaused?: boolean;
  /** Its sound and picture come as a stream, 8 seconds behind, instead of over the gateway. */
  readonly isStreamed?: boolean;
  /** Replaces fields of the stream data. */
  readonly streamData?: UnknownRecord;
  readonly fault?: Parameters<Faults['add']>[0];
  readonly dark?: boolean;
  beforeJoining?(classroom: Classroom, page: Page): unknown;
}

/** Starts the app and follows a link to a running class, with the phone turned. */
export async function openLiveClass(options: Options = {}) {
  const { uid = fixtures.liveClass.uid, elapsed = 70, isPaused, streamData, dark = false } = options;
  let ahead = 0;
  const app = await openApp(
    { dark },
    createService(() => Date.now() + ahead),
  );
  const { learner, service, hostSends } = app;
  const { page } = learner;
  const classroom = classroomOf(service.world, uid);

  /** As `POST /__class`. */
  function command(name: string, details: UnknownRecord = {}): UnknownRecord {
    const { status, text } = runClassCommand(service.world, { ...details, command: name, class: uid });
    if (status !== 200) throw new Error(text);
    return readRecord(readRecord(parseJson(text)).result);
  }

  await learner.see('Schedule');
  if (isPaused) classroom.hold();
  classroom.setElapsed(elapsed * 1000);
  command('streamData', { fields: streamData });
  if (options.fault) service.faults.add(options.fault);
  if (options.isStreamed) command('stream');
  await options.beforeJoining?.(classroom, page);
  await page.setViewportSize({ width: 780, height: 360 });
  await hostSends('onUrlChange', { url: classLink(uid) });

  const shownFrames = () =>
    page.evaluate(() => document.querySelector('video')?.getVideoPlaybackQuality().totalVideoFrames ?? 0);
  return {
    ...app,
    ...classControls(page),
    classroom,
    command,
    /** Moves all clocks: the phone's, the service's and that of the class. */
    async passTime(seconds: number) {
      ahead += seconds * 1000;
      await page.clock.setSystemTime(Date.now() + ahead);
      if (isPaused) command('advance', { seconds });
      // The seek bar follows once a second.
      await page.waitForTimeout(1000);
    },
    async seeMovingVideo() {
      await expect.poll(shownFrames, { timeout: 20_000 }).toBeGreaterThan(0);
      const before = await shownFrames();
      await expect.poll(shownFrames, { timeout: 10_000 }).toBeGreaterThan(before + 5);
    },
  };
}
