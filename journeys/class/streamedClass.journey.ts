/*
 * Checks that a streamed class shows strokes and a clock that fit the second its video element is
 * playing. Both tests join at a chosen second and get `seeOneMoment`, which polls a list of
 * complaints until it is empty. The expected strokes are counted from the sample's own script,
 * while the shown ones, the clock and the voice are read from the page.
 */
import { EVENTS } from '@kovani/class-player/constants/wire';
import { readRecord } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { HANDOUT, SLIDES } from '../../sample/service/classroom/lesson/outline';
import { eventsBetween } from '../../sample/service/classroom/script';
import { openLiveClass } from '../openLiveClass';

/** How many strokes are on the slide of this moment. */
function strokesAt(seconds: number): number {
  const slide = SLIDES.findLastIndex(({ at }) => at <= seconds);
  // A stroke counts once, at its DOWN event, and only on the slide that is current at this second.
  // `SLIDES` must be in the order of `at` for that.
  return eventsBetween(0, -1, seconds * 1000).filter(
    ({ data }) => data.id === slide && readRecord(data.data).e === EVENTS.DOWN,
  ).length;
}

/** Joins a streamed class. Its educator writes nearly all the time between 337 and 397 seconds. */
async function join(elapsed: number) {
  const live = await openLiveClass({ elapsed, isStreamed: true });
  const { learner, classroom, withControls, seePlaying } = live;
  const { world, item, startedAt } = classroom;
  /** The clock counts from the start in the schedule. */
  const movedBy = item ? (startedAt - world.clock.at(item.begins)) / 1000 : 0;

  async function differences() {
    await withControls(async () => {});
    // One evaluation reads all three, since the voice would run on between separate calls.
    const { voice, strokes, clock } = await learner.page.evaluate(() => ({
      voice: document.querySelector('video')?.currentTime ?? 0,
      strokes: document.querySelectorAll('[data-testid="class-drawing"] path').length,
      clock: [...document.querySelectorAll('div')]
        .map(({ textContent }) => textContent ?? '')
        .find((text) => /^(\d+:)?\d+:\d\d$/.test(text)),
    }));
    // Each part is added to 60 times the sum so far, so 1:02:03 gives 3723 seconds.
    const shown = (clock ?? '').split(':').reduce((sum, part) => 60 * sum + Number(part), 0) - movedBy;
    // Each check gives false or a message, and only messages stay. With the voice at 350, the
    // board may hold what was written by 348.5 up to 350.5, and the clock may differ by 2 seconds.
    return [
      strokesAt(voice + 6) < strokesAt(voice) + 4 && 'too little is written to tell',
      strokes < strokesAt(voice - 1.5) && 'the board is behind',
      strokes > strokesAt(voice + 0.5) && 'the board is ahead',
      Math.abs(shown - voice) > 2 && `the clock is at ${shown}, the voice at ${voice}`,
    ].filter(Boolean);
  }
  async function seeOneMoment(timeout = 15_000) {
    await seePlaying();
    await expect.poll(differences, { timeout }).toEqual([]);
  }
  return { ...live, seeOneMoment };
}

it('shows a streamed class’s board and clock at the moment that is heard, also after a pause and a cut', async () => {
  const { learner, command, tapControl, seeOneMoment } = await join(350);
  await seeOneMoment();
  await tapControl('Pause');
  await learner.page.waitForTimeout(1000);
  await tapControl('Play');
  await seeOneMoment();

  await tapControl('Go live');
  command('cut', { seconds: 2 });
  await learner.see(/connecting/i);
  await learner.find(/connecting|loading slides/i).waitFor({ state: 'hidden', timeout: 20_000 });
  await seeOneMoment();
}, 120_000);

it('does so after a handout, which moves nobody', async () => {
  const { learner, position, seeOneMoment } = await join(HANDOUT.at - 20);
  await learner.find('Revise with me: Biology in 30 days').waitFor({ timeout: 40_000 });
  const heard = await position();
  await learner.tap('Close');
  expect((await position()) - heard).toBeLessThan(5);
  await seeOneMoment(70_000);
}, 120_000);
