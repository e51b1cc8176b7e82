import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { LEARNER_TYPE } from '@kovani/class-player/constants/wire';
import MainOpenHouse from '@kovani/class-player/roots/MainOpenHouse';
import { isScreenKeptOn } from '@kovani/platform/device/keepScreenOn';
import { type HostEventName, type HostEvents, sendHostEvent } from '@kovani/platform/host';
import type { UnknownRecord } from '@kovani/platform/read';
import { startSampleHost } from '@kovani/sample/host';
import { fixtures, type SampleService } from '@kovani/sample/service';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import {
  EDUCATOR_FEED,
  LEARNER_FEED,
  streamDataChanges,
} from '@kovani/sample/service/classroom/gateway/mediaData';
import {
  OPEN_HOUSE_HOST,
  OPEN_HOUSES,
  recordingOf,
} from '@kovani/sample/service/classroom/open-house/openHouses';
import { stageOf } from '@kovani/sample/service/classroom/open-house/Stage';
import { roomOf } from '@kovani/sample/service/classroom/room/rooms';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { tap } from '@kovani/sample/tap';
import { startSampleClass } from '@kovani/sample/testClass';
import { advanceTime } from '@kovani/sample/testRoom';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { describe, expect, it, vi } from 'vitest';
import { AudioPermission } from './session/AudioPermission';
import { OPEN_HOUSE } from './texts';

interface Options {
  readonly launch?: UnknownRecord;
  readonly room?: string;
  readonly uid?: string;
  readonly microphone?: PermissionState;
  readonly isLocal?: boolean;
  prepare?(service: SampleService): void;
}

const HOST = { room: OPEN_HOUSES.hosted, uid: OPEN_HOUSE_HOST };

async function enter({
  launch: changes,
  room: roomUid = OPEN_HOUSES.scripted,
  uid,
  microphone = 'granted',
  isLocal,
  prepare,
}: Options = {}) {
  vi.useFakeTimers();
  const service = startSampleClass();
  const webRtc = stubWebRtc();
  const permission = { state: microphone };
  vi.spyOn(navigator.permissions, 'query').mockImplementation(async () => permission as PermissionStatus);
  AudioPermission.hasAskedForPermissionsOnce = false;
  const classroom = classroomOf(service.world, roomUid);
  classroom.hold();
  prepare?.(service);
  const launch = startSampleHost({ flowtype: 'openhouse', room: roomUid, uid, ...changes });
  const goBack = vi.fn();
  const { unmount } = render(<MainOpenHouse {...(isLocal ? { isLocal } : launch)} goBack={goBack} />);
  await advanceTime(3000);
  const room = roomOf(classroom);
  const sent = (name: string) =>
    room.received.filter(({ command }) => command === name).map(({ args }) => args);
  async function educator(control: string, details = {}) {
    act(() => void room.controls[control]?.(details));
    await advanceTime(1000);
  }
  async function getInvited() {
    await press('RAISE HAND');
    if (screen.queryByText('I agree')) await press('I agree');
    await educator('approveHand');
  }
  return {
    service,
    classroom,
    room,
    webRtc,
    permission,
    goBack,
    unmount,
    sent,
    educator,
    getInvited,
    stage: stageOf(classroom),
    requestsTo: (path: string) => service.requests.filter(({ url }) => url.includes(path)),
    /** Whether each open microphone is switched on. */
    microphones: () => webRtc.openMicrophones().map(({ enabled }) => enabled),
    async speak() {
      await getInvited();
      await press('Accept and speak');
      await press('MIC OFF');
    },
  };
}

async function press(text: string) {
  tap(screen.getByText(text));
  await advanceTime(1000);
}

async function hostSends<Name extends HostEventName>(name: Name, payload?: HostEvents[Name]) {
  act(() => sendHostEvent(name, payload));
  await advanceTime(1000);
}

const isShown = (text: string) => screen.queryAllByText(text).length > 0;

/** Whether the text shows at any time within ten seconds. */
async function appears(text: string) {
  let hasAppeared = false;
  for (let step = 0; step < 20; step++) {
    await advanceTime(500);
    hasAppeared ||= isShown(text);
  }
  return hasAppeared;
}

/** Without the network for so many seconds, in which something may happen in the room. */
async function loseNetwork(seconds: number, happens = () => {}) {
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  fireEvent(window, new Event('offline'));
  await advanceTime(seconds * 1000);
  happens();
  isOnline.mockReturnValue(true);
  fireEvent(window, new Event('online'));
  await advanceTime(3000);
}

type Room = Awaited<ReturnType<typeof enter>>;

it('has its buttons before the members, of whom a learner can press none', async () => {
  await enter();
  const [educator] = screen.getAllByText('Educator');
  const order = screen.getByText('LEAVE ROOM').compareDocumentPosition(educator ?? document);
  expect(order).toBe(Node.DOCUMENT_POSITION_FOLLOWING);
  expect(educator?.closest('[aria-disabled]')).toBeNull();
});

describe('a learner', () => {
  it('polls for the educator, one request at a time, and then connects', async () => {
    const { stage, webRtc, service, requestsTo } = await enter({ room: OPEN_HOUSES.hosted });
    expect([isShown('Waiting...'), webRtc.peers().length, isScreenKeptOn()]).toEqual([true, 0, true]);
    await advanceTime(40_000);
    expect(isShown('Something went wrong')).toBe(false);

    service.faults.add({ path: 'educator_status', delay: 10_000, times: 1 });
    const before = requestsTo('educator_status').length;
    stage.join(EDUCATOR_FEED, '{}', false, true);
    await advanceTime(9000);
    expect(requestsTo('educator_status')).toHaveLength(before + 1);
    await advanceTime(6000);
    expect([isShown('Educator'), webRtc.peers().length, isScreenKeptOn()]).toEqual([true, 1, false]);
  });

  it.each<[string, (room: Room) => Promise<unknown>]>([
    ['leaves the stage', () => press('LEAVE STAGE').then(() => press('Leave'))],
    ['is taken off by the host app', () => hostSends('LeaveStage')],
    ['has the request ended', ({ educator }) => educator('rejectHand')],
    ['is kicked from the bridge', ({ educator }) => educator('kickSpeaker', { feed: LEARNER_FEED })],
  ])('closes the microphone when the learner %s, and starts muted the next time', async (_, end) => {
    const room = await enter();
    await room.speak();
    expect([room.microphones(), room.stage.speakers.get(LEARNER_FEED)?.muted]).toEqual([[true], false]);

    await end(room);
    await advanceTime(10_000);
    expect([room.microphones(), room.webRtc.peers().length, room.stage.speakers.has(LEARNER_FEED)]).toEqual([
      [],
      1,
      false,
    ]);
    expect([...room.stage.ears].map(({ isOn }) => isOn)).toEqual([true]);

    await room.getInvited();
    await press('Accept and speak');
    expect([room.microphones(), isShown('MIC OFF')]).toEqual([[false], true]);
  });

  it.each<[string, (room: Room) => void, boolean]>([
    ['keeps the stage and the microphone', () => {}, true],
    ['is told that the educator ended the request', ({ room }) => room.controls.completeHand?.({}), false],
  ])('%s after a short cut of the chat alone', async (_, happens, isKept) => {
    const room = await enter();
    await room.speak();
    const microphone = room.webRtc.openMicrophones();
    act(() => [...room.room.members][0]?.close());
    happens(room);
    expect(await appears(OPEN_HOUSE.STAGE_LOST)).toBe(!isKept);
    expect([room.webRtc.openMicrophones(), room.stage.speakers.has(LEARNER_FEED)]).toEqual([
      isKept ? microphone : [],
      isKept,
    ]);
    expect(room.sent('COMPLETE_RAISED_HAND')).toEqual([]);
  });

  it('is invited back to the stage after losing it with the whole connection', async () => {
    const { speak, classroom, microphones, sent } = await enter();
    await speak();
    act(() => classroom.cut(2000));
    expect([await appears(OPEN_HOUSE.STAGE_LOST), microphones()]).toEqual([true, []]);
    await press('Accept and speak');
    await press('MIC OFF');
    expect([microphones(), sent('COMPLETE_RAISED_HAND')]).toEqual([[true], []]);
  });

  it('keeps a raised hand while the chat reconnects, unless the educator takes it down', async () => {
    const { room, sent, educator } = await enter();
    for (const text of ['RAISE HAND', 'I agree']) await press(text);
    const disconnect = () => act(() => [...room.members][0]?.close());
    disconnect();
    await advanceTime(8000);
    expect(isShown('LOWER HAND')).toBe(true);
    disconnect();
    room.controls.completeHand?.({});
    expect([await appears(OPEN_HOUSE.HAND_LOWERED), isShown('RAISE HAND')]).toEqual([true, true]);
    expect(sent('RAISE_HAND_REQUEST')).toHaveLength(1);
    await press('RAISE HAND');
    await educator('approveHand');
    expect(isShown('Accept and speak')).toBe(true);
  });

  it.each([true, false])('who was offline finds the hand as the educator left it: up is %s', async (isUp) => {
    const { room, sent } = await enter();
    for (const text of ['RAISE HAND', 'I agree']) await press(text);
    await loseNetwork(10, () => isUp || room.controls.completeHand?.({}));
    expect(['LOWER HAND', OPEN_HOUSE.HAND_LOWERED].map(isShown)).toEqual([isUp, !isUp]);
    expect(sent('RAISE_HAND_REQUEST')).toHaveLength(1);
  });

  it('who was offline before the room had confirmed the hand finds it raised again', async () => {
    const { room, sent } = await enter();
    const [member] = room.members;
    if (member) vi.spyOn(member, 'send').mockImplementation(() => {});
    for (const text of ['RAISE HAND', 'I agree']) await press(text);
    await loseNetwork(10, () => room.controls.completeHand?.({}));
    expect([isShown('LOWER HAND'), sent('RAISE_HAND_REQUEST').length]).toEqual([true, 2]);
  });

  it('is muted by the educator, and can unmute again', async () => {
    const { speak, educator, microphones, stage } = await enter();
    await speak();
    await educator('muteSpeaker', { feed: LEARNER_FEED });
    expect(microphones()).toEqual([false]);
    await press('MIC OFF');
    expect([microphones(), stage.speakers.get(LEARNER_FEED)?.muted]).toEqual([[true], false]);
  });

  it('returns to the audience when the microphone cannot be opened', async () => {
    const { getInvited, webRtc, sent } = await enter();
    await getInvited();
    webRtc.getUserMedia.mockRejectedValue(new Error('In use'));
    await press('Accept and speak');
    expect([isShown('RAISE HAND'), sent('COMPLETE_RAISED_HAND').length]).toEqual([true, 1]);
  });

  it.each<[string, number, (room: Room) => Promise<unknown>]>([
    ['declined', 1, () => press('Not now')],
    ['missed', 1, () => advanceTime(30_000)],
    ['withdrawn', 0, ({ educator }) => educator('rejectHand')],
  ])('closes an invitation that is %s', async (_, declines, end) => {
    const room = await enter();
    await room.getInvited();
    await end(room);
    expect([isShown('Accept and speak'), isShown('RAISE HAND')]).toEqual([false, true]);
    await advanceTime(30_000);
    // By the request's id, without which the room would go on holding the place.
    const declined = { request_id: expect.any(Number), state: 5 };
    expect(room.sent('COMPLETE_RAISED_HAND')).toEqual(Array(declines).fill(declined));
  });

  it('lowers a hand once its request has an id', async () => {
    const { room, sent } = await enter();
    const broadcast = vi.spyOn(room, 'broadcast').mockImplementationOnce(() => {});
    await press('RAISE HAND');
    await press('I agree');
    await press('LOWER HAND');
    const [[answer = { type: '' }] = []] = broadcast.mock.calls;
    room.broadcast(answer);
    await advanceTime(1000);
    expect([
      sent('RAISE_HAND_REQUEST').length,
      sent('LOWER_RAISED_HAND').length,
      isShown('RAISE HAND'),
    ]).toEqual([1, 1, true]);
  });

  it('raises a hand only with permission for the microphone, also if it is granted outside the dialog', async () => {
    const { sent, permission } = await enter({ microphone: 'denied' });
    for (const text of ['RAISE HAND', 'I agree', 'Cancel', 'RAISE HAND']) await press(text);
    expect(sent('RAISE_HAND_REQUEST')).toEqual([]);
    permission.state = 'granted';
    await press('Open settings');
    expect(sent('RAISE_HAND_REQUEST')).toHaveLength(1);
  });

  it('is offered a plan instead of raising a hand without one', async () => {
    const { sent } = await enter({ uid: fixtures.learners.new.uid });
    await press('RAISE HAND');
    expect(['Ask your question with Sorvex', 'Printed notes sent home'].map(isShown)).toEqual([true, true]);
    await press('Know more');
    expect(JSON.stringify(window.sampleHost.calls)).toContain('gotoOpenHouseComparePlanScreen');
    expect(sent('RAISE_HAND_REQUEST')).toEqual([]);
  });

  it.each([
    ['Sorvex', { user_allowed_for_rah: true, user_subscription_type: LEARNER_TYPE.FREE }],
    ['Zelra', { user_allowed_for_rah: false, user_subscription_type: LEARNER_TYPE.ZELRA }],
    ['Free', { user_allowed_for_rah: false, user_subscription_type: LEARNER_TYPE.SORVEX }],
  ])('is reported as %s when raising a hand with %o', async (type, fields) => {
    await enter({
      prepare({ world }) {
        streamDataChanges(classroomOf(world, OPEN_HOUSES.scripted)).fields = fields;
      },
    });
    const sendEvent = vi.spyOn(SegmentEventManager, 'sendEvent');
    await press('RAISE HAND');
    if (isShown('I agree')) await press('I agree');
    const [, properties] = sendEvent.mock.calls.find(([name]) => name.endsWith('HAND_RAISED')) ?? [];
    expect(properties).toMatchObject({ subscription_type: type });
  });

  it('sends at most one reaction in five seconds, and shows it on the tile and the button', async () => {
    const { sent } = await enter();
    await press('REACT');
    expect(screen.getAllByTestId('open_house_reaction')).toHaveLength(2);
    for (let presses = 1; presses < 7; presses++) await press('REACT');
    expect(sent('BROADCAST_TYPE')).toHaveLength(2);
  });

  it('stays silenced by the host app, also after returning from the stage', async () => {
    const { stage, speak } = await enter();
    const isHearing = () => [...stage.ears].map(({ isOn }) => isOn);
    await speak();
    await hostSends('MuteIncomingStream');
    await hostSends('LeaveStage');
    expect(isHearing()).toEqual([false]);
    await hostSends('UnmuteIncomingStream');
    expect(isHearing()).toEqual([true]);
  });

  it('keeps the feedback after a failure, and closes once it is sent', async () => {
    const { classroom, service, requestsTo, goBack } = await enter();
    classroom.end();
    await advanceTime(500);
    for (const text of ['Not good', 'I didn’t get a turn']) await press(text);
    fireEvent.change(screen.getByPlaceholderText('Tell us more (optional)'), {
      target: { value: 'Too short' },
    });
    service.faults.add({ path: '/answer/', response: 500, times: 1 });
    for (const text of ['Submit', 'Submit', 'Done', 'Done']) await press(text);
    const body = {
      choice_id: 610,
      object_id: classroom.uid,
      others: 'Too short',
      options: [{ id: 6101, value: 0 }],
    };
    expect(requestsTo('/answer/')).toMatchObject([
      { body, status: 500 },
      { body, status: 200 },
    ]);
    expect(goBack).toHaveBeenCalledExactlyOnceWith({ hasSessionEnded: true });
  });
});

describe('an educator', () => {
  it('starts no recording without permission for the microphone', async () => {
    const { goBack, requestsTo } = await enter({ ...HOST, microphone: 'denied' });
    await advanceTime(40_000);
    expect(isShown('Something went wrong')).toBe(false);
    await press('Cancel');
    expect([requestsTo('start-recording').length, goBack.mock.calls.length]).toEqual([0, 1]);
  });

  it.each([2, 20])('is still heard after a cut of %i seconds', async (seconds) => {
    const { classroom, stage, microphones } = await enter(HOST);
    for (const text of ['MIC OFF', 'I agree']) await press(text);
    act(() => classroom.cut(seconds * 1000));
    expect(stage.speakers.size).toBe(0);
    await advanceTime(seconds * 1000 + 10_000);
    expect([microphones(), stage.speakers.get(EDUCATOR_FEED)?.muted, isShown('MIC ON')]).toEqual([
      [true],
      false,
      true,
    ]);
  });

  it('can mute the microphone while the room starts again', async () => {
    const { classroom, microphones } = await enter(HOST);
    for (const text of ['MIC OFF', 'I agree']) await press(text);
    act(() => classroom.cut(20_000));
    await advanceTime(15_000);
    await press('MIC ON');
    await advanceTime(15_000);
    expect([microphones(), isShown('MIC OFF')]).toEqual([[false], true]);
  });

  it.each([
    [10, true],
    [60, false],
  ])('who was offline for %i seconds comes back with an open microphone: %s', async (seconds, isOpen) => {
    const { microphones } = await enter(HOST);
    for (const text of ['MIC OFF', 'I agree']) await press(text);
    await loseNetwork(seconds);
    expect([microphones(), isShown(OPEN_HOUSE.MICROPHONE_TURNED_OFF)]).toEqual([[isOpen], !isOpen]);
  });

  it('is shown as muted when the bridge mutes the microphone', async () => {
    const { educator, microphones } = await enter(HOST);
    for (const text of ['MIC OFF', 'I agree']) await press(text);
    await educator('muteSpeaker', { feed: EDUCATOR_FEED });
    expect([microphones(), isShown('MIC OFF')]).toEqual([[false], true]);
  });

  it('gets a retry at once after losing the stage connection, and returns muted', async () => {
    const { educator, microphones, stage, room } = await enter(HOST);
    for (const text of ['MIC OFF', 'I agree']) await press(text);
    await educator('kickSpeaker', { feed: EDUCATOR_FEED });
    expect([microphones(), isShown('MIC ON'), room.members.size]).toEqual([[], false, 0]);
    await press('Try again');
    await advanceTime(2000);
    expect([microphones(), stage.speakers.get(EDUCATOR_FEED)?.muted]).toEqual([[false], true]);
  });

  it('ends the room after a reconnect if the chat had died unnoticed', async () => {
    const { room, classroom } = await enter(HOST);
    const deadConnection = vi.spyOn(room, 'run').mockImplementation(() => {});
    for (const text of ['END ROOM', 'End room']) await press(text);
    expect([classroom.state, isShown('How was the open house?')]).toEqual([10, false]);
    deadConnection.mockRestore();
    act(() => [...room.members][0]?.close());
    await advanceTime(8000);
    expect([classroom.state, isShown('How was the open house?')]).toEqual([20, true]);
  });

  it('is muted from the moment that the room is to end', async () => {
    const { service, microphones } = await enter(HOST);
    service.faults.add({ path: 'stop-recording', response: 'silent' });
    for (const text of ['MIC OFF', 'I agree', 'END ROOM', 'End room']) await press(text);
    expect(microphones()).toEqual([false]);
  });

  it('can try again when the recording does not start, and when it is not saved', async () => {
    const prepare = ({ faults }: SampleService) =>
      faults.add({ path: 'start-recording', response: 500, times: 3 });
    const { service, classroom, requestsTo } = await enter({ ...HOST, prepare });
    await press('Try again');
    await advanceTime(2000);
    service.faults.add({ path: 'submit-recording', response: 500, times: 3 });
    for (const text of ['END ROOM', 'End room']) await press(text);
    expect([isShown('The recording wasn’t saved'), classroom.state]).toEqual([true, 10]);
    await press('Try again');
    expect([
      requestsTo('stop-recording').length,
      recordingOf(classroom).isSubmitted,
      classroom.state,
    ]).toEqual([1, true, 20]);
  });
});

describe('the session', () => {
  it.each([
    ['Audience', 'Local Educator', 'LEAVE ROOM', 'Leave'],
    ['Educator', 'Connecting...', 'END ROOM', 'Leave room'],
  ])('runs locally as %s without asking the main server', async (role, tile, button, confirmation) => {
    const { requestsTo, goBack, webRtc } = await enter({ isLocal: true });
    await press(role);
    expect([isShown('Hello world'), isShown(tile)]).toEqual([true, true]);
    expect(['config.json', 'open-house'].flatMap(requestsTo)).toEqual([]);
    await press(button);
    await press(confirmation);
    expect(goBack).toHaveBeenCalledExactlyOnceWith({ hasSessionEnded: false });
    expect(webRtc.openMicrophones()).toEqual([]);
  });

  it.each<[string, (room: Room) => Promise<unknown>]>([
    ['the leave button', () => press('LEAVE ROOM').then(() => press('Leave'))],
    ['the host app', () => hostSends('LeaveSession')],
    ['another login', () => hostSends('onPrivateUserUpdated', { user_me: '{"uid":"OTHER"}' })],
    ['unmounting', async ({ unmount }) => unmount()],
  ])('ends a call as completed and leaves nothing running after %s', async (_, leave) => {
    const room = await enter();
    await room.speak();
    await leave(room);
    await advanceTime(60_000);
    expect(room.sent('COMPLETE_RAISED_HAND')).toEqual([{ request_id: expect.any(Number), state: 4 }]);
    expect([room.microphones(), room.webRtc.peers(), room.room.members.size]).toEqual([[], [], 0]);
    expect(isShown('Something went wrong')).toBe(false);
    room.unmount();
    expect(vi.getTimerCount()).toBe(0);
  });

  it('ends if the room was closed while the chat was cut', async () => {
    const { room, classroom, service } = await enter();
    act(() => [...room.members][0]?.close());
    act(() => classroom.end());
    service.faults.add({ path: '/token/', response: 'lost', times: 3 });
    await advanceTime(20_000);
    expect(isShown('LEAVE ROOM')).toBe(false);
  });

  it('asks how it was if the room was closed while the phone was offline', async () => {
    const { classroom } = await enter();
    await loseNetwork(10, () => classroom.end());
    expect(isShown('How was the open house?')).toBe(true);
  });

  it('asks ever less often whether the room still runs, in one place, however often the chat was cut', async () => {
    const { room, service, requestsTo } = await enter();
    service.faults.add({ path: '/token/', response: 500 });
    for (let cut = 0; cut < 4; cut++) {
      act(() => [...room.members][0]?.close());
      await advanceTime(20_000);
    }
    const before = requestsTo('/token/').length;
    await advanceTime(180_000);
    expect(requestsTo('/token/').length - before).toBeLessThan(8);
  });

  it('takes down the hand of a learner who leaves', async () => {
    const { sent } = await enter();
    for (const text of ['RAISE HAND', 'I agree', 'LEAVE ROOM', 'Leave']) await press(text);
    expect(sent('LOWER_RAISED_HAND')).toHaveLength(1);
  });

  it('disconnects after five seconds without internet, and rejoins with it, invited back to the stage', async () => {
    const { room, speak } = await enter();
    await speak();
    await loseNetwork(40, () => {
      expect([screen.getAllByText('Try again').length, room.members.size]).toEqual([1, 0]);
      expect(isShown(OPEN_HOUSE.RECONNECTING)).toBe(false);
    });
    expect([isShown('Educator'), room.members.size, isShown(OPEN_HOUSE.STAGE_LOST)]).toEqual([true, 1, true]);
    expect(isShown('Accept and speak')).toBe(true);
  });

  it('counts the time of a room by the server’s clock', async () => {
    await enter({
      prepare: ({ world }) =>
        vi.spyOn(world.clock, 'now').mockImplementation(() => Date.now() + 3 * 3_600_000),
    });
    expect(screen.getByTestId('open_house_timer').textContent).toMatch(/^0?3:/);
  });

  it.each(['html', 'json', 500] as const)(
    'offers a retry when the start takes too long, and starts by itself after %s',
    async (response) => {
      const { service } = await enter({ prepare: ({ faults }) => faults.add({ path: '/token/', response }) });
      await advanceTime(28_000);
      expect(isShown('Try again')).toBe(true);
      service.faults.clear();
      await advanceTime(8000);
      expect([isShown('Educator'), isShown('Try again')]).toEqual([true, false]);
    },
  );

  it('goes on with the sound while the chat is refused, and says what is missing', async () => {
    const refuse = (service: SampleService) => {
      const { openSocket } = service;
      const isChat = (url: URL) => url.pathname !== '/janus';
      const stub = vi.spyOn(service, 'openSocket');
      stub.mockImplementation((url, peer) => (isChat(url) ? undefined : openSocket(url, peer)));
    };
    await enter({ prepare: refuse });
    await advanceTime(60_000);
    expect([OPEN_HOUSE.RECONNECTING, 'Educator', 'Try again'].map(isShown)).toEqual([true, true, false]);
    vi.restoreAllMocks();
    await advanceTime(130_000);
    expect([OPEN_HOUSE.RECONNECTING, 'RAISE HAND'].map(isShown)).toEqual([false, true]);
  });

  it('doesn’t say that the sound works while the whole connection is lost', async () => {
    const { classroom } = await enter();
    act(() => classroom.cut(20_000));
    await advanceTime(10_000);
    expect([OPEN_HOUSE.RECONNECTING, OPEN_HOUSE.ROOM_RECONNECTING].map(isShown)).toEqual([false, true]);
    await advanceTime(20_000);
    expect([OPEN_HOUSE.ROOM_RECONNECTING, 'Educator'].map(isShown)).toEqual([false, true]);
  });

  it.each([
    [OPEN_HOUSES.full, 'This room is full'],
    [OPEN_HOUSES.byInvitation, 'You can’t join this room'],
  ])('explains why %s refused the learner', async (room, title) => {
    const { goBack } = await enter({ room });
    expect(isShown(title)).toBe(true);
    await press('Got it');
    expect(goBack).toHaveBeenCalledExactlyOnceWith({ hasSessionEnded: false });
  });

  it.each([
    [{ lessonData: '{}' }, 'We don’t know which room to open'],
    [{ user: 'nobody' }, 'We don’t know who you are'],
    [{ apiHost: 'kovani' }, 'We can’t find the server'],
    [{ accessToken: 'expired' }, 'Please log in again'],
  ])('says what is wrong with the launch properties %o', async (launch, title) => {
    const { goBack, unmount } = await enter({ launch });
    expect([isShown(title), isScreenKeptOn()]).toEqual([true, false]);
    await advanceTime(40_000);
    expect(isShown('Something went wrong')).toBe(false);
    await press('Got it');
    expect(goBack).toHaveBeenCalledExactlyOnceWith({ hasSessionEnded: false });
    unmount();
    expect(vi.getTimerCount()).toBe(0);
  });

  it('says that a room is gone before it closes', async () => {
    const { goBack } = await enter({ room: 'GONE' });
    expect([isShown('This open house is no longer open'), goBack.mock.calls.length]).toEqual([true, 1]);
  });

  it('restarts the media only if the relays never worked', async () => {
    const { webRtc } = await enter();
    const [first] = webRtc.peers();
    act(() => first?.setIceState('disconnected'));
    await advanceTime(1000);
    const [second] = webRtc.peers();
    expect([second === first, webRtc.peers().length]).toEqual([false, 1]);
    for (const state of ['connected', 'disconnected']) act(() => second?.setIceState(state));
    await advanceTime(1000);
    expect(webRtc.peers()[0]).toBe(second);
  });
});
