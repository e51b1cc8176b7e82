/*
 * Plays classes against a simulated classroom whose clock and faults are driven by commands. The
 * tests compare what the learner sees with what the classroom reports: the strokes on the board,
 * the playing position and the audience's listeners. With a paused class, time passes only when a
 * test asks for it, so boards can be compared exactly.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openLiveClass } from './openLiveClass';
import { openReplay } from './openReplay';

/**
 * For what has to load or reconnect first; the default limit of expect.poll is much shorter.
 */
const patiently = { timeout: 20_000 };

it('joins a live class, chats, recovers from a lost network and leaves after the end', async () => {
  const { learner, board, command, seeMovingVideo } = await openLiveClass({ elapsed: 90, isPaused: true });
  const strokes = async () => (await board()).length;
  await seeMovingVideo();
  await expect.poll(strokes, patiently).toBeGreaterThan(0);
  const atJoining = await strokes();
  command('advance', { seconds: 15 });
  await expect.poll(strokes).toBeGreaterThan(atJoining);

  await learner.tap('Type a message');
  await learner.tap('I agree');
  // The first tap brings up the terms instead of the field, so they must be gone before the
  // message is typed.
  await learner.seeNo('I agree');
  await learner.tap('Type a message');
  await learner.page.getByPlaceholder('Type a message').fill('Hello from Patna');
  await learner.tap('Send');
  await learner.see(/Hello from Patna/);

  const drawn = await board();
  command('cut', { seconds: 3 });
  await learner.see(/connecting/i);
  await learner.find(/connecting|loading slides/i).waitFor({ state: 'hidden', ...patiently });
  // Strokes that are missing or drawn twice after reconnecting would both make the boards differ.
  await expect.poll(board, patiently).toEqual(drawn);
  await seeMovingVideo();
  expect(await learner.page.getByText('Hello from Patna').count()).toBe(1);

  command('end');
  await learner.see(/This class has ended/);
  await learner.back();
  await learner.see('Schedule');
  // Leaving the class must also end the connection to it.
  expect(command('audience').listeners).toEqual([]);
});

it('shows the same board live, rewound and replayed', async () => {
  const live = await openLiveClass({ elapsed: 25, isPaused: true });
  await live.seeMovingVideo();
  await live.learner.seeNo(/loading slides/i);
  // Disturbs the live events in four ways. The board must still come out the same as in the
  // replay.
  for (const fault of ['loseEvent', 'doubleEvent', 'delayEvent', 'garbleEvent']) live.command(fault);
  // The educator has finished the second slide by now, and turns to the next at 80 seconds.
  await live.passTime(50);
  await expect.poll(async () => (await live.board()).length, patiently).toBeGreaterThan(40);
  // Gives the last strokes time to arrive, as more than 40 may not yet be the whole slide.
  await live.learner.page.waitForTimeout(500);
  const finished = await live.board();

  // From 25 seconds, 50 and now 45 more lead to 120. Seeking to 72 then returns to the finished
  // slide, before the turn at 80.
  await live.passTime(45);
  await expect.poll(live.board).not.toEqual(finished);
  await live.seek(72);
  await expect.poll(live.board, patiently).toEqual(finished);
  await live.seePlaying();
  await live.tapControl('Go live');
  await expect.poll(() => live.command('audience').listeners).toEqual([{ audio: true, video: true }]);
  await expect.poll(live.board).not.toEqual(finished);
  await live.seeMovingVideo();

  const replay = await openReplay();
  await replay.seePlaying();
  await replay.seek(72);
  await expect.poll(replay.board, patiently).toEqual(finished);
}, 120_000);

it('waits in the waiting room until the educator starts', async () => {
  const { learner, command, seeMovingVideo } = await openLiveClass({
    uid: fixtures.upcomingClass.uid,
    elapsed: -300,
  });
  await learner.see(/class starts in/i);
  // The class starts 300 seconds from now, so 320 seconds lead to 20 seconds after its start.
  command('advance', { seconds: 320 });
  await seeMovingVideo();
  await learner.seeNo(/class starts in/i);
});

it('offers a retry when the stream data fails', async () => {
  // The fault happens once, so the retry gets a proper answer.
  const { learner, seeMovingVideo } = await openLiveClass({
    fault: { path: 'stream-data', response: 500, times: 1 },
  });
  await learner.tap('Try again');
  await seeMovingVideo();
});

it('plays a low-latency class, seeks back and returns to the live edge', async () => {
  const { position, seek, seePlaying, tapControl, command } = await openLiveClass({
    uid: fixtures.liveSpecialClass.uid,
    elapsed: 600,
  });
  await seePlaying();
  // At 600 seconds into the class, this allows 20 seconds behind the live edge.
  expect(await position()).toBeGreaterThan(580);
  await seek(100);
  await tapControl('Go live');
  await expect.poll(position, patiently).toBeGreaterThan(580);
  // This class plays without joining the audience, even at the live edge.
  expect(command('audience').listeners).toEqual([]);
});
