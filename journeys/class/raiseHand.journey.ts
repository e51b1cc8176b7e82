/*
 * Follows a learner from a raised hand through a call to its end, and confirms each step in the
 * service's record of microphones and listeners.
 */
import { readRecords } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { openLiveClass } from '../openLiveClass';
import { raiseHand, startSpeaking } from '../raiseHand';

it('raises a hand, speaks to the class, mutes and ends the call', async () => {
  const { learner, command } = await openLiveClass();
  const microphones = () => readRecords(command('audience').microphones);

  await raiseHand(learner);
  await learner.tap('I have a question');
  await startSpeaking(learner, command);
  // Packets with sound show that the voice arrives, which an open microphone alone would not.
  await expect.poll(() => microphones()[0]?.soundPackets, { timeout: 15_000 }).toBeGreaterThan(0);

  await learner.tap('Mute');
  await learner.see('You are on mute');
  await learner.tap('End call');
  await learner.see('You ended the call');
  await expect.poll(microphones).toEqual([]);
  // After the call the learner is back among the listeners, and still receives audio.
  await expect.poll(() => readRecords(command('audience').listeners)).toMatchObject([{ audio: true }]);
});
