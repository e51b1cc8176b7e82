import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { settings } from '@kovani/platform/settings';
import {
  control,
  createTimelinePlayer,
  onBoard,
  onCanvas,
  rawEvent,
  receiveAll,
  stroke,
} from '@kovani/sample/testTimeline';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { TimelineKind } from './controlEvents';
import { PreProcessor } from './PreProcessor';
import { readEventFile } from './readEventFile';

const addSlide = (time: number, i: number, uid: string, u = '') =>
  onBoard(time, { e: EVENTS.ADD_SLIDE, i, uid, u });
const showSlide = (time: number, s: number) => onBoard(time, { e: EVENTS.SLIDE_CHANGE, s });
const ping = (time: number, ct: number) => ({ ...control(time, { data: { e: EVENTS.CLASS_PING } }), ct });
const sync = (time: number, v?: number) => control(time, { e: EVENTS.SYNC_TIME, v });

async function recording(events: readonly unknown[], timeline = new PreProcessor()) {
  await timeline.replace(events);
  return timeline;
}

async function playerOf(events: readonly unknown[], kind: TimelineKind = 'replay') {
  const player = createTimelinePlayer(kind);
  await player.timeline.replace(events);
  const playTo = (seconds: number) => {
    player.clock.report(seconds);
    player.run(true);
    vi.advanceTimersByTime(34);
  };
  return { player, playTo, state: player.store.getState };
}

beforeEach(() => void vi.useFakeTimers());

describe('the pre-processor', () => {
  it("keeps no raw copy of a stroke's events", async () => {
    const { events, slidesList } = await recording(stroke(1000, 'a'));
    expect(events).toHaveLength(3);
    expect(events).toEqual(slidesList[0]?.events);
  });

  it.each([
    [11_000, 'first'],
    [12_000, 'second'],
    [13_020, 'second'],
    [13_060, 'first'],
    [20_000, 'inserted'],
  ])('at %i ms shows the slide "%s", despite a flick and a later insertion', async (time, uid) => {
    const timeline = await recording([
      ...['first', 'second', 'third'].map((name, index) => addSlide(0, index, name)),
      showSlide(12_000, 1),
      showSlide(13_000, 2),
      showSlide(13_060, 0),
      addSlide(20_000, 0, 'inserted'),
      showSlide(20_000, 0),
    ]);
    expect(timeline.slidesList[timeline.getSeekedActiveSlide(time)]?.uid).toBe(uid);
  });

  it('shows the state after all events before a seek’s target', async () => {
    const timeline = await recording([
      ping(1000, 1_001_000),
      control(2000, { e: EVENTS.CLASS_CONFIG, v: { VIDEO_MODE: 'ROUND_VIDEO', GREEN_CAM_RATIO: 0.5 } }),
      control(3000, { e: EVENTS.CAMERA_SWITCH, v: false }),
      rawEvent(4000, PLUGINS.Chat, { text: 'Pinned' }),
      sync(5000, 7),
      onBoard(50_000, { e: EVENTS.HANDOUT_ANNOUNCEMENT, bs: 1, du: 30 }),
      ping(60_000, 1_060_500),
      control(65_000, { e: EVENTS.GREEN_CAM_RATIO, v: 0.4 }),
      onBoard(100_000, { e: EVENTS.HANDOUT_ANNOUNCEMENT, bs: 2, du: 300 }),
      onBoard(160_000, { e: EVENTS.HANDOUT_ANNOUNCEMENT, bs: 0, du: 0 }),
    ]);
    expect(timeline.getSeekPosition(0)).toMatchObject({
      playIndex: 0,
      classStartTime: 1_000_000,
      chatOffsetTime: 0,
      educatorCamOff: false,
      pinnedMsgEvent: null,
      learnerNotesSyncEvent: { orderId: 7 },
    });
    expect(timeline.getSeekPosition(79_999)).toMatchObject({
      playIndex: 8,
      chatOffsetTime: 500,
      educatorCamOff: true,
      useRoundVideo: true,
      greenScreenCamRatio: 0.4,
      pinnedMsgEvent: { data: { text: 'Pinned' } },
      hdAnnouncementBanner: { bannerState: 1, duration: 30, startTime: 50_000 },
    });
    const banners = [80_000, 159_999, 160_000].map((time) => timeline.getSeekedHDAnnouncementBanner(time));
    expect(banners.map(({ bannerState }) => bannerState)).toEqual([0, 2, 0]);
  });

  it('collects polls, and keeps a given answer when the full file arrives', async () => {
    const events = [
      rawEvent(1, PLUGINS.Poll, { e: EVENTS.OPEN_POLL, data: { id: 4, a: 2, t: 30 } }),
      rawEvent(2, PLUGINS.Poll, { e: EVENTS.INCREMENT_TIMER, data: { id: 4, t: 10 } }),
      rawEvent(3, PLUGINS.Poll, { e: EVENTS.INCREMENT_TIMER, data: { id: 5, t: 10 } }),
      rawEvent(4, PLUGINS.Poll, { e: EVENTS.CLOSE_POLL, data: { id: 4, pid: 'P', data: [1] } }),
    ];
    const timeline = await recording(events);
    Object.assign(timeline.pollChangeEventsMap.get('4') ?? {}, { isAnswered: true });
    await timeline.replace(events);
    expect([...timeline.pollChangeEventsMap]).toEqual([
      ['4', { totalDuration: 40, answer: 2, pollId: 'P', pollChoices: [1], isAnswered: true }],
    ]);
  });

  it.each([
    [{}, 'https://elsewhere.example/a/b.png', `${settings.classServer}/images/a/b.png`],
    [{ isDownloaded: true }, 'https://x.example/a/b.png', '/data/lesson/b.png?offline_ref_uuid=L1'],
    [{ isDownloaded: true }, 'https://x.example/b.png?v=2', '/data/lesson/b.png?v=2&offline_ref_uuid=L1'],
  ])('with %o finds %s at %s', async (options, url, expected) => {
    const timeline = new PreProcessor({ lessonUid: 'L1', basePath: '/data', ...options });
    await recording([addSlide(0, 0, 'slide', url)], timeline);
    expect(timeline.slidesList[0]?.image).toBe(expected);
  });

  it('skips malformed events and reports a missing paste source once', async () => {
    const sendData = vi.spyOn(EventSender, 'sendData');
    const paste = onCanvas(5, { e: EVENTS.PASTE_DRAWING_OBJECTS_V2, path: { copyId: 'gone' } });
    const timeline = await recording([
      null,
      { plugin: PLUGINS.Control },
      rawEvent(1, PLUGINS.CanvasWrapper, {}),
      onCanvas(2, { e: EVENTS.MOVE }),
      onCanvas(3, { e: EVENTS.ERASE_ALL }, 9),
      onBoard(4, { e: EVENTS.SLIDE_CHANGE }),
      paste,
      paste,
    ]);
    expect(timeline.getSeekedActiveSlide(10)).toBe(0);
    expect(sendData.mock.calls.map(([name]) => name)).toEqual(['PREPROCESSOR_POOL_CACHE_MISS']);
  });

  it('loses nothing but the odd entries of an event file, whatever their times', async () => {
    const at = (time: number | null, slide: number) => ({
      ...showSlide(0, slide),
      p_time: time && time * 1000,
    });
    const slides = [0, 1, 2, 3, 4, 5].map((index) => addSlide(0, index, `${index}`));
    const file = [
      slides,
      null,
      [at(1000, 1), at(9e9, 2), at(9e9, 3)],
      {},
      [at(2000, 4), at(null, 0), at(3000, 5)],
      [control(0, {})],
    ];
    const timeline = await recording(await readEventFile(JSON.stringify(file)));
    expect([1500, 2500, 3500].map((time) => timeline.getSeekedActiveSlide(time))).toEqual([3, 0, 5]);
  });

  it.each([undefined, 2])('parses an event file minute by minute if it is indented by %s', async (indent) => {
    const note = { text: 'a}],[{"', lists: [[{ at: 1 }], [{ at: 2 }]] };
    const minutes = [[{ at: 0 }, { at: 1 }], [], [{ at: 2 }], [note, note], ...Array(50).fill([{ at: 3 }])];
    const text = JSON.stringify(minutes, null, indent);
    const parse = vi.spyOn(JSON, 'parse');
    expect(await readEventFile(text)).toEqual(minutes.flat());
    expect(Math.max(...parse.mock.calls.map(([part]) => part.length))).toBeLessThan(text.length / 2);
    expect(await readEventFile(text, { isDisposed: true })).toHaveLength(2);
  });

  it.each([
    '',
    '[[{}],[{"e":',
    '[[{}],[{}]',
    '[[{}],[{}]]]',
    '[[{}],{}],[{}]]',
    '[{}]',
    '{"events":[[{}],[{}]]}',
  ])('rejects the event file %j', async (text) => {
    await expect(readEventFile(text)).rejects.toThrow('The event file is not');
  });

  it('shows the old timeline while a long file is processed, and drops an outdated file', async () => {
    const timeline = await recording([showSlide(1, 0)]);
    let now = 0;
    vi.spyOn(Date, 'now').mockImplementation(() => (now += 5));
    const long = timeline.replace(Array.from({ length: 2000 }, (_, time) => sync(time)));
    expect(timeline.events).toHaveLength(1);
    const short = timeline.replace([sync(1), sync(2)]);
    await vi.runAllTimersAsync();
    await Promise.all([long, short]);
    expect(timeline.events).toHaveLength(2);
  });
});

describe('the timeline player', () => {
  it('applies due events once each, 500 a tick, and reports when they run out', async () => {
    const { player, playTo } = await playerOf(
      Array.from({ length: 400 }, (_, at) => stroke(at, `s${at}`)).flat(),
    );
    const onRunOut = vi.fn();
    player.hooks = { onRunOut };
    const counts = [1, 2, 3, 4].map(() => {
      playTo(1);
      return player.playIndex;
    });
    expect(counts).toEqual([500, 1000, 1200, 1200]);
    expect(onRunOut).toHaveBeenCalledOnce();
    player.dispose();
    expect(vi.getTimerCount()).toBe(0);
  });

  it('keeps its position when the full file arrives', async () => {
    const first = [addSlide(0, 0, 'a'), addSlide(0, 1, 'b'), showSlide(1000, 1)];
    const { player, playTo } = await playerOf(first);
    playTo(2);
    await player.timeline.replace([...first, addSlide(9000, 0, 'later')]);
    expect([player.slide?.uid, player.playIndex]).toEqual(['b', 3]);
  });

  it.each([
    ['replay', 'FULL_SCREEN', 'CHROMA'],
    ['doubt', 'RECTANGLE', 'RECTANGLE'],
  ] as const)('in a %s, playing and seeking leave the same video mode', async (kind, shared, after) => {
    const { player, playTo, state } = await playerOf(
      [
        control(1000, { e: EVENTS.CLASS_CONFIG, v: { VIDEO_MODE: 'GREEN_SCREEN' } }),
        control(2000, { e: EVENTS.SHARE_SCREEN, v: true }),
        control(3000, { e: EVENTS.SHARE_SCREEN, v: false }),
        control(3000, { data: { e: EVENTS.CAMERA_ONLY_CLASS, b: true } }),
      ],
      kind,
    );
    const modesAfter = (go: (seconds: number) => void) =>
      [2, 3].map((seconds) => {
        go(seconds);
        return state().video.videoMode;
      });
    expect(modesAfter(playTo)).toEqual([shared, after]);
    expect(modesAfter((seconds) => player.seek(seconds * 1000))).toEqual([shared, after]);
    expect(state().screen.isCanvasModeDisabled).toBe(true);
  });

  it('in a live class, buffers events while the history loads, and applies them in order', () => {
    const player = createTimelinePlayer('live');
    const onEvent = vi.fn();
    player.onEvent(onEvent);
    player.hold();
    receiveAll(player, [addSlide(5, 0, 'a'), addSlide(5, 1, 'b'), showSlide(500, 1)]);
    expect(player.store.getState().screen).toMatchObject({ activeSlide: 0, bulkUpdate: true });
    player.follow();
    expect(player.store.getState().screen).toMatchObject({ activeSlide: 1, bulkUpdate: false });
    expect(onEvent).not.toHaveBeenCalled();

    receiveAll(player, [control(600, { e: EVENTS.CAMERA_SWITCH, v: 0 })]);
    expect(player.store.getState().video.isVideoEnabled).toBe(false);
  });

  const HOUR = 3_600_000;
  const DAY = 24 * HOUR;
  /** Seven slides, shown ten seconds apart. `wrong` is how far the educator's clock was off, slide by slide. */
  const lessonWith = (startedAt: number, wrong: readonly number[]) => [
    ...wrong.map((_, index) => addSlide(startedAt, index, `${index}`)),
    ...wrong.map((error, index) => showSlide(startedAt + index * 10_000 + error, index)),
  ];

  it.each([
    ['set back by three minutes', [0, 0, 0, -180_000, -180_000, -180_000, -180_000]],
    ['wrong for one event', [0, 0, DAY, 0, 0, 0, 0]],
    ['wrong for one event, the other way', [0, 0, -DAY, 0, 0, 0, 0]],
    ['wrong for the first event', [DAY, 0, 0, 0, 0, 0, 0]],
  ])('draws every event in time, live, rewound and joined late, with a clock that was %s', (_, wrong) => {
    const startedAt = Date.now();
    const player = createTimelinePlayer('live');
    const slides = lessonWith(startedAt, wrong);
    receiveAll(player, slides.slice(0, wrong.length));
    const shown = slides.slice(wrong.length).map((event) => {
      receiveAll(player, [event]);
      const slide = player.slide?.uid;
      vi.advanceTimersByTime(10_000);
      return slide;
    });
    expect(shown).toEqual(['0', '1', '2', '3', '4', '5', '6']);
    player.clock.anchor(startedAt, 0);
    const rewound = shown.map((_, index) => {
      player.clock.report(index * 10 + 5);
      player.seek(player.clock.time);
      return player.slide?.uid;
    });
    expect(rewound).toEqual(shown);

    const late = createTimelinePlayer('live');
    late.hold();
    receiveAll(late, slides);
    late.follow();
    expect(late.slide?.uid).toBe('6');
  });

  it.each([
    // How long after the change the next slides were shown isn't known.
    ['set back by hours', [0, 0, -3 * HOUR, -3 * HOUR, -3 * HOUR], ['0', '4', '4', '4']],
    ['a day ahead for two events', [0, 0, DAY, DAY, 0], ['0', '3', '3', '4']],
    ['right through half an hour of silence', [0, 0, HOUR / 2, HOUR / 2, HOUR / 2], ['0', '1', '1', '1']],
    [
      'right, but told two events in the wrong order',
      [0, 0, HOUR / 2, HOUR / 2 - 10_020],
      ['0', '1', '1', '1'],
    ],
    ['right through silence before each slide', [0, 0, HOUR / 4, HOUR / 2], ['0', '1', '1', '1']],
  ])('rewinds what came before the learner, with a clock that was %s', (_, wrong, shown) => {
    const startedAt = Date.now();
    vi.advanceTimersByTime(HOUR);
    const player = createTimelinePlayer('live');
    player.hold();
    // The first event of all is odd, too.
    receiveAll(player, [control(startedAt + DAY, {}), ...lessonWith(startedAt, wrong)]);
    player.follow();
    const rewound = [5, 25, 35, 45].map((seconds) => {
      player.seek(startedAt + seconds * 1000);
      return player.slide?.uid;
    });
    expect(rewound).toEqual(shown);
  });

  it.each([
    ['right', 0],
    ['minutes ahead', 10 * 60_000],
    ['hours ahead', 5 * HOUR],
    ['minutes behind until the learner joined', -10 * 60_000],
  ])('rewinds what has come since, after an educator was silent, with a clock that was %s', (_, lead) => {
    const startedAt = Date.now();
    const player = createTimelinePlayer('live');
    const after = (minutes: number) => startedAt + minutes * 60_000;
    const later = Math.max(0, lead);
    vi.advanceTimersByTime(30 * 60_000);
    player.hold();
    receiveAll(
      player,
      [0, 1, 2].map((slide) => addSlide(startedAt + lead, slide, `${slide}`)),
    );
    receiveAll(player, [showSlide(after(1) + lead, 0)]);
    player.follow();
    vi.advanceTimersByTime(60_000);
    receiveAll(player, [showSlide(after(31) + later, 1)]);
    vi.advanceTimersByTime(60_000);
    receiveAll(player, [showSlide(after(32) + later, 2)]);
    const rewound = [30.9, 31.1, 31.9, 32.1].map((minutes) => {
      player.seek(after(minutes));
      return player.slide?.uid;
    });
    expect(rewound).toEqual(['0', '1', '1', '2']);
  });

  it('keeps the time of an event that ends a silence in which the phone slept', () => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now();
    receiveAll(player, [addSlide(startedAt, 0, 'a'), showSlide(startedAt, 0)]);
    // The steady clock stands still meanwhile.
    vi.setSystemTime(startedAt + HOUR);
    receiveAll(player, [showSlide(startedAt + HOUR, 0)]);
    expect(player.timeline.lastEventTime).toBe(startedAt + HOUR);
  });

  it.each([
    ['right', 0, '2'],
    ['minutes ahead', HOUR / 6, '3'],
    ['hours ahead', 5 * HOUR, '3'],
  ])('shows whoever joins a stream what it has reached, with a clock that is %s', (_, lead, shown) => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now();
    const slideAt = (seconds: number, index: number) => showSlide(startedAt + lead + seconds * 1000, index);
    vi.advanceTimersByTime(HOUR);
    player.hold();
    receiveAll(player, [
      ...['0', '1', '2', '3', '4'].map((uid, index) => addSlide(startedAt + lead, index, uid)),
      slideAt(60, 0),
      slideAt(3000, 1),
      slideAt(3500, 2),
      slideAt(3590, 3),
    ]);
    const playTo = (seconds: number) => {
      player.clock.report(seconds);
      vi.advanceTimersByTime(34);
      return player.slide?.uid;
    };
    player.follow();
    player.clock.anchor(startedAt, 0);
    player.clock.report(3600 - 17);
    player.followStream(true);
    expect([player.slide?.uid, playTo(3600 - 16)]).toEqual([shown, shown]);
    vi.advanceTimersByTime(2000);
    receiveAll(player, [slideAt(3602, 4)]);
    expect([playTo(3600), playTo(3603)]).toEqual(['3', '4']);
  });

  it('stays with the voice of a stream, with a clock that is a few seconds ahead', () => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now();
    vi.advanceTimersByTime(HOUR);
    player.hold();
    receiveAll(player, [
      ...['0', '1', '2'].map((uid, index) => addSlide(startedAt, index, uid)),
      ...[3580, 3597, 3598].map((seconds, index) => showSlide(startedAt + (seconds + 5) * 1000, index)),
    ]);
    player.clock.anchor(startedAt, 0);
    player.clock.report(3588);
    player.followStream(true);
    player.follow();
    expect(player.slide?.uid).toBe('0');
  });

  it('keeps the pace of an educator whose clock is a second ahead', () => {
    const player = createTimelinePlayer('live');
    const sentAt = Date.now() + 1000;
    receiveAll(player, [addSlide(sentAt, 0, 'a'), showSlide(sentAt + 100, 0)]);
    expect(player.timeline.lastEventTime).toBe(sentAt + 100);
  });

  it('takes the start of a class that its educator had prepared long before', () => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now() - HOUR / 2;
    player.hold();
    receiveAll(player, [
      addSlide(startedAt - HOUR / 2, 0, 'a'),
      { ...ping(startedAt, startedAt), p_time: undefined },
      showSlide(startedAt + 1, 0),
    ]);
    player.follow();
    expect(player.store.getState().screen.classStartTime).toBe(startedAt);
  });

  it.each([
    ['as the server says', true],
    ['at an unknown time', false],
  ])('takes a class whose educator’s clock is ahead to have begun %s', (_, isKnown) => {
    const startedAt = Date.now();
    const player = createTimelinePlayer('live', { started_at: isKnown ? startedAt / 1000 : null });
    vi.advanceTimersByTime(60_000);
    player.hold();
    receiveAll(player, [{ ...ping(0, startedAt + HOUR), p_time: 5_000_000 }, sync(startedAt + HOUR, 1)]);
    player.follow();
    const { classStartTime } = player.store.getState().screen;
    const noteTime = player.orderIdHelper.getTimeStampFromOrderId(1);
    expect([classStartTime, noteTime]).toEqual(isKnown ? [startedAt - 5000, startedAt] : [0, 0]);
  });

  it('while rewound, keeps the time of what ended a silence during an outage', () => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now();
    receiveAll(player, [addSlide(startedAt, 0, 'a'), addSlide(startedAt, 1, 'b'), showSlide(startedAt, 0)]);
    player.seek(startedAt);
    vi.advanceTimersByTime(HOUR);
    receiveAll(player, [
      showSlide(startedAt + 1000, 0),
      showSlide(startedAt + HOUR / 2, 1),
      showSlide(startedAt + HOUR / 2 + 1000, 1),
    ]);
    const shown = [HOUR / 4, HOUR / 2 + 2000].map((elapsed) => {
      player.seek(startedAt + elapsed);
      return player.slide?.uid;
    });
    expect(shown).toEqual(['a', 'b']);
  });

  it.each([
    ['right', 0, ['a', 'b']],
    ['hours ahead', 5 * HOUR, ['a', 'b']],
    ['hours behind', -5 * HOUR, ['b', 'b']],
  ])('shows a slide as a stream reaches it, 8 seconds late, with a clock that was %s', (_, lead, shown) => {
    const player = createTimelinePlayer('live');
    const startedAt = Date.now();
    const playFor = (seconds: number) => {
      vi.advanceTimersByTime(seconds * 1000);
      player.clock.report((Date.now() - startedAt) / 1000 - 8);
      vi.advanceTimersByTime(34);
      return player.slide?.uid;
    };
    player.clock.anchor(startedAt, 0);
    player.followStream(true);
    receiveAll(player, [addSlide(startedAt + lead, 0, 'a'), addSlide(startedAt + lead, 1, 'b')]);
    for (let seconds = 0; seconds < 20; seconds++) playFor(1);
    receiveAll(player, [showSlide(Date.now() + lead, 1)]);
    expect([playFor(7), playFor(2)]).toEqual(shown);
  });

  it('while rewound, stays on its slide when the educator inserts one before it', () => {
    const player = createTimelinePlayer('live');
    receiveAll(player, [addSlide(0, 0, 'a'), showSlide(0, 0)]);
    player.seek(1000);
    vi.advanceTimersByTime(9000);
    receiveAll(player, [addSlide(9000, 0, 'new'), showSlide(9000, 0)]);
    expect(player.slide?.uid).toBe('a');
  });

  it('finds the time of notes by sync points, also without a loop', async () => {
    const { player } = await playerOf([
      addSlide(0, 0, 'a'),
      sync(10_000, 5),
      showSlide(12_500, 0),
      sync(20_000, 9),
    ]);
    const { orderIdHelper: helper } = player;
    const onSync = vi.fn();
    const stop = PlayerEventBus.registerListener(onSync, 'TimeSyncEvent');
    for (const seconds of [11, 12, 21]) player.clock.report(seconds);
    stop();
    expect(onSync.mock.calls).toEqual([[{ latestOrderId: 5 }], [{ latestOrderId: 9 }]]);
    expect([0, 5, 7, 9, 10].map((id) => helper.getTimeStampFromOrderId(id))).toEqual([
      0, 10_000, 10_000, 20_000, -1,
    ]);
    expect(['a', 'unknown'].map((uid) => helper.getTimeStampFromSlideUid(uid))).toEqual([12.5, -1]);
  });
});
