import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { getUrl } from '@kovani/class-player/requests/addresses';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { startSession } from '@kovani/class-player/requests/startSession';
import { readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { broadcastOf, FAULTS } from '@kovani/sample/service/classroom/gateway/broadcast';
import { audienceOf } from '@kovani/sample/service/classroom/gateway/plugins';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { sampleClassProps, startSampleClass } from '@kovani/sample/testClass';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { JanusWrapper } from './JanusWrapper';
import { readJanusData } from './janusData';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

async function createWrapper(changes: UnknownRecord = {}, elapsed = 70) {
  vi.useFakeTimers();
  const service = startSampleClass();
  const rtc = stubWebRtc();
  startSession(sampleClassProps());
  const { uid } = landmarks.liveClass;
  const classroom = classroomOf(service.world, uid);
  classroom.setElapsed(elapsed * 1000);
  const data = readRecord(await (await PlayerFetchClient.fetch(getUrl('STREAM_DATA_URL', uid))).json());
  const wrapper = new JanusWrapper(readJanusData({ ...data, ...changes }), { sendEvent() {} }, () => null);
  const broadcast = broadcastOf(classroom);
  let ids: number[] = [];
  wrapper.addResetListener(() => {
    ids = [];
  });
  wrapper.addDataListener(({ id }) => id && ids.push(readNumber(id)));
  onTestFinished(() => wrapper.dispose());

  async function expectEachEventOnce() {
    classroom.hold();
    await pass(0.1);
    expect(broadcast.count).toBeGreaterThan(20);
    expect(ids).toEqual(Array.from({ length: broadcast.count }, (_, index) => index + 1));
    expect(wrapper.state).toBe('CONNECTED');
  }
  return {
    wrapper,
    service,
    classroom,
    broadcast,
    rtc,
    received: () => ids,
    audience: audienceOf(classroom),
    expectEachEventOnce,
  };
}

async function joinClass(changes?: UnknownRecord, elapsed?: number) {
  const joined = await createWrapper(changes, elapsed);
  joined.wrapper.start();
  await pass(3);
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
    const { wrapper, expectEachEventOnce } = await joinClass({}, -10);
    expect(wrapper.state).toBe('WAITING_FOR_EDUCATOR');
    await pass(40);
    await expectEachEventOnce();
  });

  it.each(FAULTS)('needs no reconnect for an event that suffers "%s"', async (fault) => {
    const { broadcast, rtc, expectEachEventOnce } = await joinClass();
    const [peer] = rtc.peers();
    broadcast.plan(fault);
    await pass(25);
    await expectEachEventOnce();
    expect(rtc.peers()).toEqual([peer]);
  });

  it.each<[string, (joined: Joined) => unknown]>([
    ['a cut network', ({ classroom }) => classroom.cut(20_000)],
    ['a failed media path', ({ rtc }) => rtc.peers()[0]?.setIceState('failed')],
    ['a media path that stays disconnected', ({ rtc }) => rtc.peers()[0]?.setIceState('disconnected')],
    [
      'an absence of the educator',
      ({ broadcast }) => {
        broadcast.setEducatorAway(true);
        setTimeout(() => broadcast.setEducatorAway(false), 9000);
      },
    ],
  ])('connects anew after %s', async (_, disturb) => {
    const joined = await joinClass();
    const [peer] = joined.rtc.peers();
    disturb(joined);
    await pass(30);
    await joined.expectEachEventOnce();
    expect(joined.rtc.peers()).toHaveLength(1);
    expect(joined.rtc.peers()[0]).not.toBe(peer);
  });

  it('reconnects as soon after the fifth cut as after the first', async () => {
    const { wrapper, classroom } = await joinClass();
    for (let cuts = 0; cuts < 5; cuts++) {
      classroom.cut(500);
      await pass(4);
      expect(wrapper.state).toBe('CONNECTED');
    }
  });

  it.each([
    [2, true],
    [3, false],
  ])('goes on after %i failed history requests, and repairs itself', async (times, isWhole) => {
    const { wrapper, service, rtc, received, expectEachEventOnce } = await createWrapper();
    service.faults.add({ path: 'history', answer: 500, times });
    wrapper.start();
    await pass(20);
    expect([received().length > 0, received()[0] === 1]).toEqual([true, isWhole]);
    const [peer] = rtc.peers();
    await pass(60);
    await expectEachEventOnce();
    expect(rtc.peers()).toEqual([peer]);
  });

  it('stays away once the learner has connected elsewhere', async () => {
    const { wrapper, broadcast, rtc } = await joinClass();
    broadcast.onNotice.emit({ janus: 'event', plugindata: { data: { reason: 'kicked' } } });
    await pass(30);
    expect([wrapper.state, rtc.peers()]).toEqual(['KICKED', []]);
  });

  it('keeps what the learner switched off across a reconnect', async () => {
    const { wrapper, classroom, audience, rtc } = await joinClass();
    wrapper.changeAudioVideoState(false, true);
    wrapper.muteRemoteStream();
    classroom.cut();
    await pass(5);
    expect([...audience.listeners].map(({ sending }) => sending)).toEqual([{ audio: true, video: false }]);
    expect(rtc.peers()[0]?.sound.enabled).toBe(false);
  });
});

describe('a call', () => {
  it('comes back muted after a cut, and leaves nothing behind', async () => {
    const { wrapper, classroom, audience, rtc } = await joinClass();
    const onLearnerConnect = vi.fn();
    wrapper.startMultiplePublisherSession(8001, { callbacks: { onLearnerConnect } });
    await pass(1);
    wrapper.setMicrophoneMuted(true);
    classroom.cut(4000);
    await pass(12);
    expect(onLearnerConnect).toHaveBeenCalledTimes(2);
    expect(rtc.openMicrophones()).toMatchObject([{ enabled: false }]);

    wrapper.dispose();
    await pass(0);
    expect([rtc.openMicrophones(), rtc.peers(), audience.microphones.size]).toEqual([[], [], 0]);
    expect(vi.getTimerCount()).toBe(0);
  });

  it.each(['offer', 'answer'])("starts again when the gateway's %s is lost", async (type) => {
    const { wrapper, service } = await createWrapper();
    const { openSocket } = service;
    let isLosing = true;
    vi.spyOn(service, 'openSocket').mockImplementation((url, { send, close }) =>
      openSocket(url, {
        close,
        send: (text) => (isLosing && text.includes(`"type":"${type}"`)) || send(text),
      }),
    );
    const onLearnerConnect = vi.fn();
    const call = { isPrimaryConnection: true, requestData: true, callbacks: { onLearnerConnect } };
    wrapper.startMultiplePublisherSession(8001, call);
    const isUp = () => wrapper.isConnected() && onLearnerConnect.mock.calls.length > 0;
    await pass(5);
    isLosing = false;
    expect(isUp()).toBe(false);
    await pass(30);
    expect(isUp()).toBe(true);
  });

  it('closes a microphone that opens after the call has ended', async () => {
    const { wrapper, rtc } = await joinClass();
    const open = rtc.getUserMedia.getMockImplementation();
    const opened = await open?.();
    rtc.getUserMedia.mockImplementation(
      () => new Promise((resolve) => setTimeout(() => opened && resolve(opened), 3000)),
    );
    wrapper.startMultiplePublisherSession(8001);
    await pass(1);
    wrapper.endMultiplePublisherSession();
    await pass(3);
    expect(rtc.openMicrophones()).toEqual([]);
  });

  it('reports a microphone that is refused', async () => {
    const { wrapper, rtc } = await joinClass();
    const sendData = vi.spyOn(EventSender, 'sendData');
    const onFailure = vi.fn();
    rtc.getUserMedia.mockRejectedValue(new Error('Denied'));
    wrapper.startMultiplePublisherSession(8001, { callbacks: { onFailure } });
    await pass(1);
    expect(onFailure).toHaveBeenCalledWith('could not get stream: Denied');
    expect(sendData).toHaveBeenCalledWith('STREAM_FAILURE');
  });

  it("takes the place of the learner's stale feed", async () => {
    const { wrapper, audience, rtc } = await joinClass();
    const kick = vi.fn(() => audience.microphones.delete(8001));
    audience.microphones.set(8001, { packets: 0, soundPackets: 0, kick });
    wrapper.startMultiplePublisherSession(8001);
    await pass(1);
    expect(kick).toHaveBeenCalledOnce();
    expect(rtc.openMicrophones()).toHaveLength(1);
  });

  it('creates its room if the gateway has none', async () => {
    const { wrapper, audience } = await joinClass({ use_kube: true, room: 555 });
    wrapper.startMultiplePublisherSession(8001);
    await pass(5);
    expect([...audience.microphones.keys()]).toEqual([8001]);
  });

  it('leaves the state of the class alone when its own status request fails', async () => {
    const { wrapper, service } = await joinClass();
    service.faults.add({ path: 'educator_status', answer: 500, times: 2 });
    wrapper.startMultiplePublisherSession(8001);
    await pass(1);
    expect(wrapper.state).toBe('CONNECTED');
  });

  it('stays up when its board misses an event that the history holds late', async () => {
    const { wrapper, service, broadcast, rtc, expectEachEventOnce } = await createWrapper();
    wrapper.startMultiplePublisherSession(8001, { isPrimaryConnection: true, requestData: true });
    await pass(3);
    const peers = rtc.peers();
    service.faults.add({ path: 'history', answer: 'nulls', times: 1 });
    broadcast.plan('lose');
    await pass(25);
    await expectEachEventOnce();
    expect(rtc.peers()).toEqual(peers);
  });

  it('carries the events as the primary connection, and is what a reconnect reopens', async () => {
    const { wrapper, rtc, expectEachEventOnce } = await createWrapper();
    wrapper.startMultiplePublisherSession(8001, { isPrimaryConnection: true, requestData: true });
    await pass(3);
    wrapper.reconnect('WRONG_ORDER');
    expect(wrapper.state).toBe('CONNECTING');
    await pass(4);
    await expectEachEventOnce();
    expect([rtc.openMicrophones().length, rtc.peers().length]).toEqual([1, 2]);
  });
});
