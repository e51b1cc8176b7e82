/*
 * Runs live classes through a real Janus server, from the streaming plugin over WebSocket or long
 * polls, and from the video room. For the board, `boardAt` first records what the embedded gateway
 * shows at a given second, and the class over Janus must then reach the same drawing. The last
 * test follows sound from the learner's microphone to a second subscriber.
 */
import { expect, it } from 'vitest';
import { LEARNER_FEED } from '../../sample/service/classroom/gateway/mediaData';
import { openLiveClass } from '../openLiveClass';
import { raiseHand, startSpeaking } from '../raiseHand';
import { listenTo, publishClass, streamClass } from './educator';
import { PORTS, startJanus } from './janusServer';

const server = `127.0.0.1:${PORTS.socket}`;
const patiently = { timeout: 30_000 };

/** The board after this many seconds, as the embedded gateway's learner sees it. */
async function boardAt(elapsed: number) {
  // The class is opened paused, so its drawing stands still and can be compared exactly with one
  // taken later.
  const { board, learner } = await openLiveClass({ elapsed, isPaused: true });
  await expect.poll(board, patiently).not.toEqual([]);
  const drawn = await board();
  await learner.back();
  return drawn;
}

it.each([
  ['a WebSocket', server],
  ['long polls, where no WebSocket opens', `127.0.0.1:${PORTS.http}`],
])(
  'plays a relayed class over %s, and fills a gap in the events from the history',
  async (_, kube_domain) => {
    await startJanus();
    const expected = await boardAt(110);
    const { board, command, seeMovingVideo } = await openLiveClass({
      isPaused: true,
      streamData: { use_kube: true, kube_domain },
      beforeJoining: streamClass,
    });
    await seeMovingVideo();
    await expect.poll(board, patiently).not.toEqual([]);
    // The board has to differ first, or reaching the expected one would prove nothing.
    expect(await board()).not.toEqual(expected);
    // One event gets lost, and the 40 seconds lead to second 110, so the class opened at 70.
    command('loseEvent');
    command('advance', { seconds: 40 });
    await expect.poll(board, patiently).toEqual(expected);
  },
);

it('joins a video room, and restores the whole board after the gateway restarts', async () => {
  const janus = await startJanus();
  // Advancing twice by 20 seconds goes from 70 to 90 and then to 110, so these are the boards
  // before and after the restart.
  const [before, after] = [await boardAt(90), await boardAt(110)];
  const { learner, classroom, service, board, command, seeMovingVideo } = await openLiveClass({
    isPaused: true,
    streamData: { server },
    beforeJoining: publishClass,
  });
  await seeMovingVideo();
  await expect.poll(board, patiently).not.toEqual([]);
  command('advance', { seconds: 20 });
  await expect.poll(board, patiently).toEqual(before);
  // Those strokes came over the data channel.
  expect(service.requests.filter(({ url }) => url.includes('api/history'))).toHaveLength(1);

  await janus.stop();
  await learner.see(/connecting/i);
  command('advance', { seconds: 20 });
  await janus.start();
  // The educator's session ended with the old process, so the class must be published anew once
  // the server listens.
  await publishClass(classroom);
  await expect.poll(board, patiently).toEqual(after);
  await seeMovingVideo();
});

it('speaks in a video room, sends silence while muted, and leaves the room after the call', async () => {
  await startJanus();
  const { learner, classroom, command, seeMovingVideo } = await openLiveClass({
    streamData: { server, is_rah_context_enabled: false },
  });
  const { participants } = await publishClass(classroom);
  await seeMovingVideo();
  await raiseHand(learner);
  await startSpeaking(learner, command);

  // A feed can be subscribed to only once it is published, so this follows `startSpeaking`.
  const microphone = await listenTo(LEARNER_FEED);
  /** Chromium's fake microphone beeps twice a second. */
  async function isHeard() {
    // Growth within 1.5 seconds, about three beeps, counts as heard. A mute shows as a total that
    // stops growing.
    const before = microphone.soundPackets;
    await learner.page.waitForTimeout(1500);
    return microphone.soundPackets > before;
  }
  await expect.poll(isHeard, patiently).toBe(true);
  await learner.tap('Mute');
  await expect.poll(isHeard, patiently).toBe(false);
  await learner.tap('Unmute');
  await expect.poll(isHeard, patiently).toBe(true);

  // The two are the educator and the learner, and ending the call must leave the educator alone.
  expect(await participants()).toHaveLength(2);
  await learner.tap('End call');
  await expect.poll(participants, patiently).toHaveLength(1);
  await seeMovingVideo();
});
