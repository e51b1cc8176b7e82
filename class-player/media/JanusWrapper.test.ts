/*
 * Runs the wrapper against a simulated classroom and stubbed WebRTC, on fake time. The helpers
 * build a wrapper, optionally start it, and record the ids of the numbered events it delivers.
 * Most cases disturb the class, move the clock far enough for the recovery, and then check that
 * the record holds the whole class in order. Comparing the peers from before and after tells a
 * repair on the same connection from a reconnect.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { startSession } from '@kovani/class-player/requests/startSession';
import { readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { fixtures } from '@kovani/sample/service';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { broadcastOf, FAULTS } from '@kovani/sample/service/classroom/gateway/broadcast';
import { audienceOf } from '@kovani/sample/service/classroom/gateway/plugins';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { sampleClassProps, startSampleClass } from '@kovani/sample/testClass';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { JanusWrapper } from './JanusWrapper';
import { readJanusData } from './janusData';

const advanceTime = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

/**
 * The elapsed time is in seconds and may be negative for a class that hasn't begun. The changes
 * are laid over the stream data before it is parsed. The wrapper isn't started, so that a test can
 * first plan faults or open a call instead.
 */
async function createWrapper(changes: UnknownRecord = {}, elapsed = 70) {
  vi.useFakeTimers();
  const service = startSampleClass();
  const rtc = stubWebRtc();
  startSession(sampleClassProps());
  const { uid } = fixtures.liveClass;
  const classroom = classroomOf(service.world, uid);
  classroom.setElapsed(elapsed * 1000);
  const data = readRecord(await (await PlayerFetchClient.fetch(getUrl('STREAM_DATA_URL', uid))).json());
  const wrapper = new JanusWrapper(readJanusData({ ...data, ...changes }), { sendEvent() {} }, () => null);
  const broadcast = broadcastOf(classroom);
  let ids: number[] = [];
  // A reset means that the events come again from the first, so the record must begin anew or the
  // repeated ids would look like duplicates.
  wrapper.addResetListener(() => {
    ids = [];
  });
  // Events without a sequence number are skipped, since they have no place in the expected run of
  // ids.
  wrapper.addDataListener(({ id }) => id && ids.push(readNumber(id)));
  onTestFinished(() => wrapper.dispose());

  async function expectEachEventOnce() {
    // Holds the classroom and gives deliveries under way a moment to arrive, so that the count and
    // the record can be compared.
    classroom.hold();
    await advanceTime(0.1);
    // Guards against a pass on a nearly empty class.
    expect(broadcast.count).toBeGreaterThan(20);
    // The ids must be exactly 1, 2, 3 and so on up to the count, so a lost, repeated or misplaced
    // event fails here.
    expect(ids).toEqual(Array.from({ length: broadcast.count }, (_, index) => index + 1));
    expect(wrapper.state).toBe('CONNECTED');
  }
  return {
    wrapper,
    service,
    classroom,
    broadcast,
    rtc,
    // A function, because a reset replaces the array and a copied reference would go stale.
    received: () => ids,
    audience: audienceOf(classroom),
    expectEachEventOnce,
  };
}

async function joinClass(changes?: UnknownRecord, elapsed?: number) {
  const joined = await createWrapper(changes, elapsed);
  joined.wrapper.start();
  await advanceTime(3);
  return joined;
}

type Joined = Awaited<ReturnType<typeof joinClass>>;

describe('the class broadcast', () => {
  it.each([
    ['a video room', {}, 70],
    ['a relayed stream', { use_kube: true }, 70],
    ['a class with several pages of history', {}, 3600],
  ])('delivers the history and then the live events of %s', async (_, changes, elapsed) => {
    await (await joinClass(changes, elapsed)).expectEachEventOnce();
  });

  it('waits for the educator', async () => {
    // The class begins ten seconds after the wrapper is created and joining takes three, so the
    // educator is still absent at the first check.
    const { wrapper, expectEachEventOnce } = await joinClass({}, -10);
    expect(wrapper.state).toBe('WAITING_FOR_EDUCATOR');
    await advanceTime(40);
    await expectEachEventOnce();
  });

  it.each(FAULTS)('recovers from the event fault "%s" without a reconnect', async (fault) => {
    const { broadcast, rtc, expectEachEventOnce } = await joinClass();
    const [peer] = rtc.peers();
    broadcast.plan(fault);
    // Leaves room for the one second before a repair and for the retries of its history request.
    await advanceTime(25);
    await expectEachEventOnce();
    // The same single peer shows that the gap was closed from the history, without a new
    // connection.
    expect(rtc.peers()).toEqual([peer]);
  });

  it.each<[string, (joined: Joined) => unknown]>([
    ['a lost network', ({ classroom }) => classroom.cut(20_000)],
    ['a failed media path', ({ rtc }) => rtc.peers()[0]?.setIceState('failed')],
    ['a media path that stays disconnected', ({ rtc }) => rtc.peers()[0]?.setIceState('disconnected')],
    [
      'the educator’s return',
      ({ broadcast }) => {
        broadcast.setEducatorAway(true);
        // Runs on the fake clock, so the educator is back nine seconds into the thirty that
        // follow.
        setTimeout(() => broadcast.setEducatorAway(false), 9000);
      },
    ],
  ])('opens a new connection after %s', async (_, disturb) => {
    const joined = await joinClass();
    const [peer] = joined.rtc.peers();
    disturb(joined);
    await advanceTime(30);
    await joined.expectEachEventOnce();
    // One peer means that the broken one was closed, and the identity check below that it was
    // replaced.
    expect(joined.rtc.peers()).toHaveLength(1);
    expect(joined.rtc.peers()[0]).not.toBe(peer);
  });

  it('reconnects as quickly after the fifth lost connection as after the first', async () => {
    const { wrapper, classroom } = await joinClass();
    for (let cuts = 0; cuts < 5; cuts++) {
      classroom.cut(500);
      // Four seconds suffice only if a success resets the backoff. With the tries still counted,
      // the fifth reconnect would wait 4 × 1000 + 500 = 4500 ms.
      await advanceTime(4);
      expect(wrapper.state).toBe('CONNECTED');
    }
  });

  it.each([
    [2, true],
    [3, false],
  ])(
    'continues after %i failed history requests, and loads the missing events later',
    async (times, isWhole) => {
      // Not started yet, so that the faults are in place before the first history request.
      const { wrapper, service, rtc, received, expectEachEventOnce } = await createWrapper();
      service.faults.add({ path: 'history', response: 500, times });
      wrapper.start();
      await advanceTime(20);
      // A history request gets three tries. After two failures the third brings the class from
      // event 1; after three, live events are delivered without what came before, so the first id
      // is a later one.
      expect([received().length > 0, received()[0] === 1]).toEqual([true, isWhole]);
      const [peer] = rtc.peers();
      // The history is asked for again 30 to 60 seconds after the last failed try. With the 20
      // seconds above, this passes the latest such moment.
      await advanceTime(60);
      await expectEachEventOnce();
      // The missing events came over the existing connection.
      expect(rtc.peers()).toEqual([peer]);
    },
  );

  it('doesn’t reconnect once the learner has joined on another device', async () => {
    const { wrapper, broadcast, rtc } = await joinClass();
    broadcast.onNotice.emit({ janus: 'event', plugindata: { data: { reason: 'kicked' } } });
    await advanceTime(30);
    expect([wrapper.state, rtc.peers()]).toEqual(['KICKED', []]);
  });

  it('keeps what the learner switched off across a reconnect', async () => {
    const { wrapper, classroom, audience, rtc } = await joinClass();
    wrapper.changeAudioVideoState(false, true);
    wrapper.muteRemoteStream();
    classroom.cut();
    await advanceTime(5);
    // Video is off at the gateway, while muting leaves the audio coming and silences it on the
    // learner's side, as the next check shows.
    expect([...audience.listeners].map(({ sending }) => sending)).toEqual([{ audio: true, video: false }]);
    expect(rtc.peers()[0]?.sound.enabled).toBe(false);
  });
});

describe('a call', () => {
  it('stays muted after a reconnect, and closes everything on disposal', async () => {
    const { wrapper, classroom, audience, rtc } = await joinClass();
    const onLearnerConnect = vi.fn();
    wrapper.startMultiplePublisherSession(8001, { callbacks: { onLearnerConnect } });
    await advanceTime(1);
    wrapper.setMicrophoneMuted(true);
    classroom.cut(4000);
    await advanceTime(12);
    // Once for the original call and once after the cut, so the microphone checked below belongs
    // to the reopened call.
    expect(onLearnerConnect).toHaveBeenCalledTimes(2);
    expect(rtc.openMicrophones()).toMatchObject([{ enabled: false }]);

    wrapper.dispose();
    // Moves no time, but lets work that is already due finish.
    await advanceTime(0);
    expect([rtc.openMicrophones(), rtc.peers(), audience.microphones.size]).toEqual([[], [], 0]);
    // A timer left behind would mean that a wait or poll outlived the wrapper.
    expect(vi.getTimerCount()).toBe(0);
  });

  it.each(['offer', 'answer'])("restarts when the gateway's %s is lost", async (type) => {
    const { wrapper, service } = await createWrapper();
    // Taken before the spy replaces it, so that the mock can pass calls on without calling itself.
    const { openSocket } = service;
    let isLosing = true;
    vi.spyOn(service, 'openSocket').mockImplementation((url, { send, close }) =>
      openSocket(url, {
        close,
        // A matching message is swallowed, because the left side is then true and send isn't
        // reached. Other messages, and everything once the loss is over, go through.
        send: (text) => (isLosing && text.includes(`"type":"${type}"`)) || send(text),
      }),
    );
    const onLearnerConnect = vi.fn();
    const call = { isPrimaryConnection: true, requestData: true, callbacks: { onLearnerConnect } };
    wrapper.startMultiplePublisherSession(8001, call);
    // The state alone isn't enough: the call itself must also have reported its learner as
    // connected.
    const isUp = () => wrapper.isConnected() && onLearnerConnect.mock.calls.length > 0;
    await advanceTime(5);
    isLosing = false;
    expect(isUp()).toBe(false);
    await advanceTime(30);
    expect(isUp()).toBe(true);
  });

  it('closes a microphone that opens after the call has ended', async () => {
    const { wrapper, rtc } = await joinClass();
    const open = rtc.getUserMedia.getMockImplementation();
    // Opened in advance, so that the mock below can hand over a real stub stream three seconds
    // after it is asked.
    const opened = await open?.();
    rtc.getUserMedia.mockImplementation(
      () => new Promise((resolve) => setTimeout(() => opened && resolve(opened), 3000)),
    );
    wrapper.startMultiplePublisherSession(8001);
    await advanceTime(1);
    wrapper.endMultiplePublisherSession();
    // The microphone arrives about two seconds after the call ended, within this wait, and must
    // not stay open.
    await advanceTime(3);
    expect(rtc.openMicrophones()).toEqual([]);
  });

  it('reports a denied microphone', async () => {
    const { wrapper, rtc } = await joinClass();
    const sendData = vi.spyOn(EventSender, 'sendData');
    const onFailure = vi.fn();
    rtc.getUserMedia.mockRejectedValue(new Error('Denied'));
    wrapper.startMultiplePublisherSession(8001, { callbacks: { onFailure } });
    await advanceTime(1);
    expect(onFailure).toHaveBeenCalledWith('could not get stream: Denied');
    expect(sendData).toHaveBeenCalledWith('STREAM_FAILURE');
  });

  it("replaces the learner's stale feed", async () => {
    const { wrapper, audience, rtc } = await joinClass();
    // Removes the old entry as a kick would, so that the learner's id becomes free for the new
    // call.
    const kick = vi.fn(() => audience.microphones.delete(8001));
    audience.microphones.set(8001, { packets: 0, soundPackets: 0, kick });
    wrapper.startMultiplePublisherSession(8001);
    await advanceTime(1);
    expect(kick).toHaveBeenCalledOnce();
    expect(rtc.openMicrophones()).toHaveLength(1);
  });

  it('creates its room if the gateway has none', async () => {
    const { wrapper, audience } = await joinClass({ use_kube: true, room: 555 });
    wrapper.startMultiplePublisherSession(8001);
    await advanceTime(5);
    expect([...audience.microphones.keys()]).toEqual([8001]);
  });

  it('keeps the class connected when the call’s status request fails', async () => {
    const { wrapper, service } = await joinClass();
    service.faults.add({ path: 'educator_status', response: 500, times: 2 });
    wrapper.startMultiplePublisherSession(8001);
    await advanceTime(1);
    expect(wrapper.state).toBe('CONNECTED');
  });

  it('stays connected when a lost board event reaches the history late', async () => {
    const { wrapper, service, broadcast, rtc, expectEachEventOnce } = await createWrapper();
    wrapper.startMultiplePublisherSession(8001, { isPrimaryConnection: true, requestData: true });
    await advanceTime(3);
    const peers = rtc.peers();
    // Makes the first history answer unusable, so that the repair can't close the gap with it.
    service.faults.add({ path: 'history', response: 'nulls', times: 1 });
    broadcast.plan('lose');
    await advanceTime(25);
    await expectEachEventOnce();
    // With a primary call, a gap that stays open starts the events over instead of reconnecting,
    // so the call keeps its peers.
    expect(rtc.peers()).toEqual(peers);
  });

  it('carries the board events as the primary connection, and is reopened by a reconnect', async () => {
    const { wrapper, rtc, expectEachEventOnce } = await createWrapper();
    wrapper.startMultiplePublisherSession(8001, { isPrimaryConnection: true, requestData: true });
    await advanceTime(3);
    wrapper.reconnect('WRONG_ORDER');
    // The state changes at once, while the call reopens half a second later.
    expect(wrapper.state).toBe('CONNECTING');
    await advanceTime(4);
    await expectEachEventOnce();
    // One microphone and two peers are what a single call holds, so nothing of the first one is
    // left.
    expect([rtc.openMicrophones().length, rtc.peers().length]).toEqual([1, 2]);
  });
});
