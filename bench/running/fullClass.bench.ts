/*
 * Measures how busy the page's script thread is while a crowd writes to a class with a full slide,
 * against the same class in silence. The order matters: the strokes must be drawn before the
 * baseline is taken, then the crowd starts, and the educator's writing joins in only for the last
 * figure. `stayOnBoard` has to change the broadcast before the learner joins, so that the strokes
 * of the whole class gather on one slide.
 */
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { parseJson, readRecord } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { openLiveClass } from '../../journeys/openLiveClass';
import type { Classroom } from '../../sample/service/classroom/Classroom';
import { broadcastOf } from '../../sample/service/classroom/gateway/broadcast';
import { printRatio } from '../compare';
import { busyShare } from './busyShare';

/** Seconds into the class: the educator, who stays on one slide, has made 2,000 strokes and goes on writing. */
const FULL_SLIDE = 2755;
const BOARD = 8;
/**
 * Milliseconds between two ticks of the crowd, so 50 ticks a second; every tenth raises a hand,
 * which makes 5.
 */
const PERIOD = 20;

function stayOnBoard(classroom: Classroom) {
  const broadcast = broadcastOf(classroom);
  // Kept before the method is replaced, or the replacement would call itself without end. It is
  // bound because it's called without its object.
  const textOf = broadcast.textOf.bind(broadcast);
  broadcast.textOf = (id) => {
    const event = readRecord(parseJson(textOf(id)));
    const d = { ...readRecord(event.d) };
    if (event.plugin === PLUGINS.CanvasWrapper) d.id = BOARD;
    if (d.e === EVENTS.SLIDE_CHANGE) d.s = BOARD;
    return JSON.stringify({ ...event, d });
  };
}

it('keeps up with a full class', async () => {
  const { learner, classroom, command } = await openLiveClass({
    elapsed: FULL_SLIDE,
    isPaused: true,
    beforeJoining: stayOnBoard,
  });
  const { page } = learner;
  const strokes = () => page.getByTestId('class-drawing').locator('path').count();
  await expect.poll(strokes, { timeout: 60_000 }).toBeGreaterThan(1800);
  await page.waitForTimeout(5000);
  const baseline = await busyShare(page);

  let count = 0;
  let isWriting = false;
  const crowd = setInterval(() => {
    count += 1;
    command('say', { text: `Message ${count}`, classmate: count });
    command('react', { classmate: count });
    if (count % 10 === 0) command('raiseHand');
    // Moves the class by as much as a tick lasts, so the educator writes at about the real speed.
    if (isWriting) classroom.advance(PERIOD);
  }, PERIOD);
  try {
    const conditions = 'with 2,000 strokes on the slide, 50 texts, 50 reactions and 5 raised hands a second';
    const against = 'against a silent class';
    const run = await busyShare(page);
    printRatio(`a busy script thread ${conditions}, ${against}`, [{ run, baseline }], '%');
    const before = await strokes();
    isWriting = true;
    const writing = await busyShare(page);
    // Shows that new strokes reached the page; without them this figure would only repeat the one
    // before.
    expect(await strokes()).toBeGreaterThan(before + 5);
    printRatio('the same while the educator writes', [{ run: writing, baseline }], '%');
  } finally {
    // Also runs after a failure, so that the timer doesn't go on sending.
    clearInterval(crowd);
  }
  // `count` stands still once the timer is cleared, so this waits for the last text that was sent.
  await page.getByText(`Message ${count}`).waitFor();
});
