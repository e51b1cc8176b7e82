/*
 * Takes a learner through voice sessions with a mentor and a counsellor, on a room whose clock the
 * journey moves itself. Whether the learner can be heard is read from the service's side: it
 * counts the packets received from each microphone, and separately those with sound. Comparing the
 * two counts tells a silent microphone from a lost connection.
 */
import { readNumber, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { classroomOf } from '../../sample/service/classroom/Classroom';
import { runClassCommand } from '../../sample/service/classroom/commands';
import { openApp } from '../openApp';

/**
 * The given fields are spread last, so they can replace the defaults. The room must be held before
 * the clock is advanced, or the mentor's arrival would not be up to the journey.
 */
async function joinSession(session: UnknownRecord) {
  const details = encodeURIComponent(JSON.stringify({ uid: 'MENTOR1', contentType: 40, ...session }));
  const app = await openApp({ url: `/live-mentoring?lm_event_data={}&session=${details}` });
  const { world } = app.service;
  const room = classroomOf(world, 'MENTOR1');
  // The mentor joins when the journey advances the room's clock.
  room.hold();
  // Asks the service anew at each call, as a stored answer would never change in a poll.
  const audience = () =>
    JSON.parse(runClassCommand(world, { command: 'audience', class: 'MENTOR1' }).text).result;
  return {
    ...app,
    room,
    microphones: () => readRecords(audience().microphones),
  };
}

it('waits for the mentor, talks, is silent under another page, stays muted across a reconnect and ends the session', async () => {
  const { learner, room, microphones, hostSends } = await joinSession({});
  await learner.see('Waiting for your mentor to join');
  await learner.see(/^19:\d\d$/);
  room.advance(10_000);
  await expect.poll(() => microphones()[0]?.soundPackets, { timeout: 20_000 }).toBeGreaterThan(0);

  const packets = () => readNumber(microphones()[0]?.packets);
  await hostSends('onUrlChange', { url: `${settings.webSite}/notifications` });
  await learner.see('Notifications');
  const before = packets();
  // Lets 50 more packets pass before the sound count is taken, so that sound still on its way when
  // the page changed is already counted.
  await expect.poll(packets, { timeout: 10_000 }).toBeGreaterThan(before + 50);
  const { soundPackets } = microphones()[0] ?? {};
  // If before was 200, the sound count is taken above 250 and compared above 350. In between
  // packets keep arriving, but none of them may carry sound.
  await expect.poll(packets, { timeout: 10_000 }).toBeGreaterThan(before + 150);
  expect(microphones()).toMatchObject([{ soundPackets }]);
  await learner.back();
  await expect.poll(() => microphones()[0]?.soundPackets, { timeout: 10_000 }).not.toBe(soundPackets);

  await learner.tap('Mute');
  room.cut(1000);
  await learner.find('RECONNECTING').waitFor();
  await expect.poll(() => microphones()[0]?.packets, { timeout: 30_000 }).toBeGreaterThan(50);
  // The sound count was above 0 before the cut. A 0 here therefore belongs to a count that began
  // anew, on which the mute has held from the first packet.
  expect(microphones()).toMatchObject([{ soundPackets: 0 }]);

  await learner.back();
  await learner.tap('End session');
  await learner.see('Your session has ended');
  await expect.poll(microphones).toEqual([]);
});

it('asks for feedback after a call with a counsellor', async () => {
  // This field is the only difference from the session of the journey above.
  const { learner, room, service } = await joinSession({ verticalType: 1 });
  room.advance(10_000);
  await learner.find('Connected').waitFor({ timeout: 20_000 });
  await learner.tap('Leave session');
  await learner.tap('End session');
  await learner.tap('Not helpful');
  await learner.tap('It felt rushed');
  await learner.tap('Submit');
  await learner.see('Thanks for telling us');
  expect(service.requests.find(({ url }) => /COUNSELLING\/answer/.test(url))?.body).toMatchObject({
    object_id: 'MENTOR1',
  });
});
