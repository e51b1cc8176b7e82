import { expect, it } from 'vitest';
import { openLiveClass } from '../../journeys/openLiveClass';
import { classLink } from '../../journeys/openReplay';
import { fixtures } from '../../sample/service';
import { LESSON_SECONDS } from '../../sample/service/classroom/lesson/outline';
import { roomOf } from '../../sample/service/classroom/room/rooms';
import { printRatio } from '../compare';
import { heapSize } from './heapSize';

type LiveClass = Awaited<ReturnType<typeof openLiveClass>>;

const HOUR = 3600;
/** The class runs 40 times as fast as a real one. */
const STEP = { seconds: 5, takesMs: 125 };
const MESSAGES_PER_STEP = 10;

/** The lesson brings slides, strokes, a handout and a poll; this adds a crowd that chats, reacts and asks. */
async function teach({ learner, classroom, command }: LiveClass, seconds: number) {
  const { page } = learner;
  for (let taught = 0; taught < seconds; taught += STEP.seconds) {
    classroom.advance(STEP.seconds * 1000);
    const now = classroom.elapsed / 1000;
    for (let count = 0; count < MESSAGES_PER_STEP; count++) {
      command('say', { text: `Message ${count} at ${now}`, classmate: now + count });
    }
    command('react', { classmate: now });
    roomOf(classroom).broadcast({
      type: 'PARTICIPANTS',
      action: 'PARTICIPANT_JOINED',
      payload: { uid: `GUEST${now}`, name: `Guest ${now}`, joined_at: classroom.now() },
    });
    if (taught % 60 === 0) command('askDoubt', { text: `Why does this happen at ${now}?` });
    if (taught % 120 === 0) command('solveDoubt');
    await page.waitForTimeout(STEP.takesMs);
  }
  // Shows that the class was still being followed.
  const last = `That was all until ${classroom.elapsed}`;
  command('say', { text: last, educator: true });
  await page.getByText(last).waitFor({ timeout: 60_000 });
  expect(await page.getByTestId('class-drawing').locator('path').count()).toBeGreaterThan(0);
}

async function leave({ learner }: LiveClass) {
  await learner.back();
  await learner.page.getByTestId('class-area').waitFor({ state: 'detached' });
}

it("doesn’t leak memory during an hour's class", async () => {
  const live = await openLiveClass({
    isPaused: true,
    beforeJoining(classroom) {
      // Makes the class long enough, then goes back to its start.
      classroom.setElapsed(2 * HOUR * 1000);
      classroom.advance(-(2 * HOUR - 70) * 1000);
    },
  });
  const { page } = live.learner;
  await live.seeMovingVideo();
  // After one round of the lesson the code is compiled and the chat is long.
  await teach(live, LESSON_SECONDS);
  const baseline = await heapSize(page);
  // What grows is the hour's drawing, which a learner may rewind to.
  await teach(live, HOUR);
  const run = await heapSize(page);
  printRatio("memory after an hour's live class, against that before it", [{ run, baseline }], 'MiB');
  await leave(live);
  const left = await heapSize(page);
  printRatio('memory after leaving that class, against the same', [{ run: left, baseline }], 'MiB');
});

it('frees the memory of closed classes', async () => {
  const live = await openLiveClass({ elapsed: 1270, isPaused: true });
  const { page } = live.learner;
  await live.seeMovingVideo();
  await leave(live);

  async function visit(times: number) {
    for (let count = 0; count < times; count++) {
      for (const { uid } of [fixtures.liveClass, fixtures.watchedClass]) {
        await live.hostSends('onUrlChange', { url: classLink(uid) });
        await live.seeMovingVideo();
        await page.locator('[data-testid="class-drawing"] path').first().waitFor({ state: 'attached' });
        await leave(live);
      }
    }
    return heapSize(page);
  }

  const baseline = await visit(5);
  const run = await visit(5);
  printRatio(
    'memory after five live and five recorded classes, against that before',
    [{ run, baseline }],
    'MiB',
  );
});
