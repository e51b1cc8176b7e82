import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { sendStartUpMetrics } from '@kovani/class-player/canvas/canvasMetrics';
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { classFeatures } from '@kovani/class-player/layout/features';
import { startSession } from '@kovani/class-player/requests/startSession';
import { toClassData } from '@kovani/class-player/roots/classData';
import { configureClassStore } from '@kovani/class-player/roots/configureClassStore';
import type { ClassFeature } from '@kovani/class-player/session/ClassProvider';
import { ClassSession, type CreateSource } from '@kovani/class-player/session/ClassSession';
import { isReturningToRoom, isRewound } from '@kovani/class-player/session/classKind';
import { fetchDataFromAsyncStorage } from '@kovani/class-player/storage/playerStorage';
import { setIsAsyncStorageDataFetched } from '@kovani/class-player/store/commonActions';
import { setIsVideoEnabled } from '@kovani/class-player/store/slices/video';
import { handleControlWrapperEvent } from '@kovani/class-player/timeline/controlEvents';
import type { ClassEvent } from '@kovani/class-player/timeline/events';
import { setAppCovered } from '@kovani/platform/device/appState';
import { isScreenKeptOn } from '@kovani/platform/device/keepScreenOn';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { fixtures } from '@kovani/sample/service';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { runClassCommand } from '@kovani/sample/service/classroom/commands';
import { audienceOf } from '@kovani/sample/service/classroom/gateway/plugins';
import { HANDOUT } from '@kovani/sample/service/classroom/lesson/outline';
import { STREAM_DELAY_MS } from '@kovani/sample/service/classroom/livePlaylists';
import { countEventsUntil } from '@kovani/sample/service/classroom/script';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { openClass, sampleClassProps, startSampleClass } from '@kovani/sample/testClass';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { followClassEnd } from './checkForMissedEnd';
import { LiveSource } from './LiveSource';
import { LowLatencySource } from './LowLatencySource';
import { reportPlayback } from './reportPlayback';

const HLS = { fields: { hls_url: 'a.m3u8' } };

const advanceTime = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

interface Options {
  readonly elapsed?: number;
  readonly fields?: UnknownRecord;
  readonly failing?: string;
  readonly features?: readonly ClassFeature[];
}

/** A class session without its views. */
async function createSession(createSource: CreateSource) {
  const { theme: _, ...given } = sampleClassProps();
  const lessonData = readRecord(given.lessonData);
  startSession(given);
  await fetchDataFromAsyncStorage();
  const store = configureClassStore(toClassData(given, lessonData));
  store.dispatch(setIsAsyncStorageDataFetched());
  const derived = { janusData: {}, name: '', doubtQuestionImageUrl: '', doubtType: null, preprocessorKey: 1 };
  return new ClassSession(
    { ...given, ...derived, lessonData, onRetry() {}, goBack() {} },
    store,
    createSource,
  );
}

async function enter(
  createSource: CreateSource,
  { elapsed = 200, fields, failing, features = [] }: Options = {},
) {
  vi.useFakeTimers();
  const service = startSampleClass();
  const rtc = stubWebRtc();
  const command = (name: string, details = {}) =>
    runClassCommand(service.world, { command: name, ...details });
  command('setElapsed', { seconds: elapsed });
  command('streamData', { fields });
  if (failing) service.faults.add({ path: failing, response: 500 });
  const session = await createSession(createSource);
  const seek = vi.fn();
  session.source.video.attach({ seek });
  onTestFinished(() => session.dispose());
  for (const feature of features) feature(session);
  session.start();
  await advanceTime(3);
  const classroom = classroomOf(service.world, fixtures.liveClass.uid);
  return {
    session,
    service,
    rtc,
    command,
    classroom,
    seek,
    screen: () => session.state.screen,
    sending: () => [...audienceOf(classroom).listeners].map(({ sending }) => sending),
    load: () => session.source.video.onLoad({ duration: 0, width: 1, height: 1 }),
    progress: (currentTime: number, seekableDuration = 0) =>
      session.source.video.onProgress({ currentTime, seekableDuration }),
  };
}

function controlEvent({ classClock }: ClassSession, e: string, v: boolean): ClassEvent {
  const now = classClock.now();
  return { plugin: PLUGINS.Control, data: { e, v }, time: now, ct: now, recordingTime: 0 };
}

describe('LiveSource', () => {
  const enterClass = (options?: Options) => enter((session) => new LiveSource(session), options);

  it.each<[string, Options, UnknownRecord]>([
    [
      'a running class',
      {},
      { errorStatus: null, hasClassLoaded: true, isSeekable: true, videoSource: { type: 'WEBRTC' } },
    ],
    ['a class to come', { elapsed: -60 }, { errorStatus: 'NOT_STARTED', classState: 0 }],
    ['an ended class', { fields: { state: 20 } }, { errorStatus: 'COMPLETED', connectionState: null }],
    ['a class over HLS', HLS, { errorStatus: null, videoSource: { uri: 'a.m3u8' } }],
    [
      'a streamed canvas',
      { fields: { use_canvas: true } },
      { errorStatus: null, canvasStreamUrl: expect.any(String) },
    ],
    [
      'a class without stream data',
      { failing: 'stream-data' },
      { showRetry: true, isSplashScreenActive: false },
    ],
    ['a class of unknown state', { fields: { state: null } }, { showRetry: true, errorStatus: null }],
    ['a class without a recording', { failing: 'm3u8' }, { errorStatus: null, isSeekable: false }],
  ])('enters %s', async (_, options, expected) => {
    expect((await enterClass(options)).screen()).toMatchObject(expected);
  });

  it.each<[string, boolean, Options, (entered: Awaited<ReturnType<typeof enterClass>>) => void]>([
    ['waits for the class', true, { elapsed: -600 }, () => {}],
    ['waits for the connection', true, {}, ({ classroom }) => classroom.cut(120_000)],
    ['waits for the educator', true, {}, ({ command }) => command('educatorAway')],
    ['has no network', true, HLS, ({ session }) => session.update({ hasInternet: false })],
    ['has used up the free minutes', false, {}, ({ session }) => session.onPlayPauseChange(false)],
    ['is on another page', false, {}, () => setAppCovered(true)],
    ['has paused the class', false, HLS, ({ session }) => session.pause()],
    ['has seen the end', false, {}, ({ command }) => command('end')],
    ['has to try again', false, { failing: 'stream-data' }, () => {}],
  ])('while the learner %s, keeps the screen on: %s', async (_, isOn, options, change) => {
    const entered = await enterClass(options);
    entered.load();
    change(entered);
    await advanceTime(60);
    const lit = [isScreenKeptOn()];
    entered.session.update({ hasInternet: false });
    expect([...lit, isScreenKeptOn()]).toEqual([isOn, isOn]);
    entered.session.dispose();
    expect(isScreenKeptOn()).toBe(false);
  });

  it('goes live when the educator starts', async () => {
    const { screen } = await enterClass({ elapsed: -10 });
    await advanceTime(20);
    expect(screen()).toMatchObject({ classState: 10, errorStatus: null, isSeekable: true });
  });

  it('excludes the wait for the educator from the start-up time', async () => {
    const metrics = vi.spyOn(EventSender, 'sendData');
    const { screen } = await enterClass({ elapsed: -40 });
    await advanceTime(39.5);
    await vi.waitUntil(() => screen().hasClassLoaded);
    sendStartUpMetrics({ isReplay: false, clickSource: '', imageUrl: null, activeSlide: 0 });
    await advanceTime(40);
    const sent = metrics.mock.calls.filter(([name]) => /^(CLASS_START|CLICK_TO_VIEW|UNKNOWN)/.test(name));
    expect(sent.map(([name]) => name)).toEqual(['CLASS_START_SUCCESS', 'CLICK_TO_VIEW_TIME']);
    expect(sent[1]?.[1]).toEqual({ timeTaken: expect.toSatisfy((time) => time < 3000) });
  });

  it('delivers each event once after a lost connection', async () => {
    const { session, classroom, screen } = await enterClass();
    classroom.cut(20_000);
    await advanceTime(10);
    expect(screen().errorStatus).toBe('connectionState');
    classroom.hold();
    await advanceTime(20);
    expect(screen().errorStatus).toBeNull();
    expect(session.player.playIndex).toBe(countEventsUntil(classroom.elapsed));
  });

  it('lists a handout that came and went during an outage, and opens no tab', async () => {
    const { session, classroom } = await enterClass({ elapsed: HANDOUT.at - 10, features: classFeatures });
    const isListed = () => session.state.handouts.handoutsList.map(({ presentedAt }) => !!presentedAt)[0];
    expect(isListed()).toBe(false);
    classroom.cut(80_000);
    await advanceTime(100);
    expect([isListed(), session.state.sidebar.sidebarActiveView]).toEqual([true, 'CHAT']);
  });

  it.each([
    ['was running', 200],
    ['had not begun', -20],
  ])('notices that a class which %s has ended during a second outage', async (_, elapsed) => {
    const features = [...classFeatures, followClassEnd];
    const { classroom, screen } = await enterClass({ elapsed, features });
    classroom.cut(10_000);
    await advanceTime(60);
    classroom.cut(40_000);
    await advanceTime(30);
    classroom.end();
    await advanceTime(60);
    expect(screen()).toMatchObject({ classState: 20, errorStatus: 'COMPLETED' });
  });

  it('tells who waits for a class that it was called off', async () => {
    const { command, screen } = await enterClass({ elapsed: -60, fields: { state: 0 } });
    command('educatorAway');
    await advanceTime(90);
    expect(screen().errorStatus).toBe('NOT_STARTED');
    command('streamData', { fields: { state: 50 } });
    await advanceTime(120);
    expect(screen().errorStatus).toBe('COMPLETED');
  });

  it('has its chat back with the video after a long outage', async () => {
    const { session, classroom, screen } = await enterClass({ features: classFeatures });
    classroom.cut(80_000);
    await advanceTime(79);
    expect(isReturningToRoom(session.state)).toBe(true);
    while (screen().errorStatus !== null) await advanceTime(1);
    await advanceTime(1);
    expect([isReturningToRoom(session.state), session.state.sidebar.isSocketSubscribed]).toEqual([
      false,
      true,
    ]);
  });

  it('asks again about a missing educator whose class the server ended late', async () => {
    const { classroom, command, screen } = await enterClass({ fields: { state: 10 } });
    classroom.cut(20_000);
    classroom.end();
    await advanceTime(60);
    expect(screen().connectionState).toBe('WAITING_FOR_EDUCATOR');
    command('streamData', {});
    await advanceTime(120);
    expect(screen().errorStatus).toBe('COMPLETED');
  });

  it('soon asks again about a missing educator if the server didn’t respond', async () => {
    const { classroom, service, screen } = await enterClass();
    classroom.cut(20_000);
    classroom.end();
    service.faults.add({ path: 'stream-data', response: 503, times: 1 });
    await advanceTime(45);
    expect(screen().errorStatus).toBe('COMPLETED');
  });

  it('reports to the host only what is watched', async () => {
    const { session, load, progress } = await enterClass({ features: [reportPlayback] });
    async function secondsReported() {
      const reports = () =>
        window.sampleHost.calls.filter(
          ({ name, args }) => name === 'LiveClass.sendWatchEvent' && readRecord(args[0]).type === 'watched',
        ).length;
      const before = reports();
      await advanceTime(10);
      return reports() - before;
    }
    const seconds = [await secondsReported()];
    setAppCovered(true);
    seconds.push(await secondsReported());
    setAppCovered(false);
    session.seek(20);
    load();
    for (const position of [20, 21]) progress(position);
    seconds.push(await secondsReported());
    session.pause();
    seconds.push(await secondsReported());
    session.goLive();
    seconds.push(await secondsReported());
    session.onPlayPauseChange(false);
    seconds.push(await secondsReported());
    expect(seconds.map((count) => Math.round(count / 10))).toEqual([1, 0, 1, 0, 1, 0]);
  });

  it.each<[string, Options, (entered: Awaited<ReturnType<typeof enterClass>>) => void]>([
    ['another page', {}, () => setAppCovered(true)],
    ['a handout', {}, ({ command }) => command('advance', { seconds: 30 })],
    ['a history that was missing', { failing: 'history' }, ({ service }) => service.faults.clear()],
    ['a recording that was missing', { failing: 'media/live' }, ({ service }) => service.faults.clear()],
  ])(
    'leaves a paused class at the moment that was heard and seen, despite %s',
    async (_, options, interrupt) => {
      const entered = await enterClass({ ...HLS, elapsed: HANDOUT.at - 30, ...options });
      const { session, classroom, screen, load, progress, seek } = entered;
      load();
      progress(50, 56);
      const heard = (classroom.elapsed - STREAM_DELAY_MS) / 1000 - 1;
      await advanceTime(5);
      progress(55, 56);
      session.pause();
      await advanceTime(20);
      interrupt(entered);
      await advanceTime(70);
      setAppCovered(false);
      load();
      const [position = 0] = seek.mock.lastCall ?? [];
      expect(Math.abs(position - heard)).toBeLessThan(3);
      expect([isRewound(session.state), session.state.video.isVideoPlaying]).toEqual([true, false]);
      expect(session.player.playIndex).toBe(countEventsUntil(position * 1000));

      session.goLive();
      expect([isRewound(session.state), screen().videoSource]).toEqual([
        false,
        expect.objectContaining({ uri: 'a.m3u8' }),
      ]);
    },
  );

  it.each<[string, (entered: Awaited<ReturnType<typeof enterClass>>) => void]>([
    [
      'a return to it, before its video is back',
      ({ session, load, progress }) => {
        session.seek(50);
        load();
        for (const position of [50, 51]) progress(position, 290);
        session.goLive();
      },
    ],
    [
      'the phone has slept',
      () => {
        setAppCovered(true);
        // The steady clock and the timers stand still meanwhile.
        vi.setSystemTime(Date.now() + 300_000);
        setAppCovered(false);
      },
    ],
  ])('pauses a class at its live edge, also right after %s', async (_, happens) => {
    const entered = await enterClass({ ...HLS, elapsed: 300 });
    const { session, classroom, load, progress } = entered;
    load();
    progress(200, 200);
    happens(entered);
    await advanceTime(0.5);
    const heard = (classroom.elapsed - STREAM_DELAY_MS) / 1000;
    session.pause();
    await advanceTime(1);
    expect(isRewound(session.state)).toBe(true);
    expect(Math.abs(session.clock.position - heard)).toBeLessThan(3);
  });

  it.each<[string, (end: number) => readonly [position: number, end: number]]>([
    ['is kept from its start', (end) => [end - 12, end]],
    ['has a moving window', () => [8, 20]],
    ['began a minute before its recording', (end) => [end + 48, end + 60]],
  ])('shows the board of the moment that is heard in a stream that %s', async (_, progressAt) => {
    const { session, classroom, load, progress } = await enterClass({ ...HLS, elapsed: 300 });
    load();
    const end = (classroom.elapsed - STREAM_DELAY_MS) / 1000;
    progress(...progressAt(end));
    await advanceTime(0.1);
    const shown = session.player.time - classroom.startedAt;
    expect(Math.abs(shown / 1000 - (end - 12))).toBeLessThan(2.5);
    expect(session.player.playIndex).toBe(countEventsUntil(shown));
  });

  it.each([
    ['at once', 0],
    ['late every other time', 3],
  ])(
    'moves the board as evenly as the voice, with a player that finds a window’s new segments %s',
    async (_, late) => {
      const { session, classroom, load, progress } = await enterClass({ ...HLS, elapsed: 300 });
      load();
      const shown: number[] = [];
      for (let second = 0; second < 36; second++) {
        const end = (classroom.elapsed - STREAM_DELAY_MS) / 1000;
        const isMissing = end % 12 < late;
        progress(18 + (end % 6) + (isMissing ? 6 : 0), 30);
        shown.push(session.player.time);
        await advanceTime(1);
      }
      const steps = shown.slice(12).map((time, index) => time - (shown[index + 11] ?? 0));
      expect(steps.filter((step) => Math.abs(step - 1000) > 100)).toEqual([]);
    },
  );

  it.each<[string, (entered: Awaited<ReturnType<typeof enterClass>>) => void]>([
    [
      'while it keeps failing',
      ({ session }) => {
        for (let count = 0; count < 2; count++) session.source.video.onError('');
      },
    ],
    [
      'right after two minutes in the background',
      async () => {
        setAppCovered(true);
        await advanceTime(120);
        setAppCovered(false);
      },
    ],
    [
      'right after two minutes without a network',
      async ({ session }) => {
        session.update({ hasInternet: false });
        session.pauseVideo();
        await advanceTime(120);
        session.update({ hasInternet: true });
      },
    ],
  ])('shows the board as it is drawn until a stream plays, and %s', async (_, happens) => {
    const entered = await enterClass(HLS);
    const { session, classroom, load, progress } = entered;
    const secondsLate = () => Math.round((classroom.now() - session.player.time) / 1000);
    const late = [secondsLate()];
    load();
    progress(186, 192);
    late.push(secondsLate());
    await happens(entered);
    expect([...late, secondsLate()]).toEqual([0, 17, 0]);
  });

  it('keeps a class that has no recording paused, and returns to its live edge', async () => {
    const { session, screen, load, progress } = await enterClass({
      ...HLS,
      failing: '/media/live',
    });
    load();
    progress(200);
    const { videoSource } = screen();
    session.pause();
    await advanceTime(20);
    setAppCovered(true);
    setAppCovered(false);
    for (const hasInternet of [false, true]) session.update({ hasInternet });
    expect(session.state.video.isVideoPlaying).toBe(false);
    session.playVideo();
    expect([isRewound(session.state), screen().videoSource === videoSource]).toEqual([false, false]);
  });

  it('asks whether a class has ended when its video first fails and when it is back, not at each try', async () => {
    const { session, service, load } = await enterClass(HLS);
    const requests = vi.spyOn(service, 'handle').mock.calls;
    for (let errors = 0; errors < 6; errors++) {
      session.source.video.onError('Broken');
      await advanceTime(5);
    }
    load();
    await advanceTime(1);
    expect(requests.filter(([{ url }]) => url.includes('stream-data'))).toHaveLength(2);
  });

  it('receives neither picture nor sound while the learner is away', async () => {
    const { session, classroom, sending } = await enterClass();
    setAppCovered(true);
    await advanceTime(60);
    expect(sending()).toEqual([{ audio: false, video: false }]);
    setAppCovered(false);
    await advanceTime(0.1);
    expect(sending()).toEqual([{ audio: true, video: true }]);
    expect(session.player.playIndex).toBe(countEventsUntil(classroom.elapsed));
  });

  it('unloads a class over HLS while the learner is away, but not for a glance at another app', async () => {
    const { session, screen, load } = await enterClass({ ...HLS, elapsed: 100 });
    const sourceWhileAway = async (seconds: number) => {
      load();
      setAppCovered(true);
      await advanceTime(seconds);
      const { videoSource } = screen();
      setAppCovered(false);
      return videoSource;
    };
    const { videoSource } = screen();
    expect([await sourceWhileAway(2), await sourceWhileAway(2)]).toEqual([videoSource, videoSource]);
    expect([screen().videoSource, session.state.video.isVideoPlaying]).toEqual([videoSource, true]);
    expect(await sourceWhileAway(6)).toBeNull();
    expect(screen().videoSource).toMatchObject({ uri: 'a.m3u8' });
    session.seek(20);
    expect(await sourceWhileAway(30)).toBe(screen().videoSource);
    expect(await sourceWhileAway(61)).toBeNull();
    expect(screen().videoSource).toMatchObject({ type: 'HLS' });
    expect(isRewound(session.state)).toBe(true);
  });

  it('tries again with a player that loads but never begins', async () => {
    const { session, screen, load } = await enterClass(HLS);
    const { videoSource } = screen();
    load();
    session.source.video.onBuffer(false);
    await advanceTime(8);
    expect(screen().videoSource).toBe(videoSource);
    await advanceTime(5);
    expect(screen().videoSource).not.toBe(videoSource);
  });

  it('leaves a learner who has rewound there when the connection is lost', async () => {
    const { session, classroom, screen } = await enterClass();
    session.seek(60);
    const { videoSource } = screen();
    classroom.cut();
    await advanceTime(10);
    expect([screen().videoSource, screen().errorStatus]).toEqual([videoSource, null]);
    session.goLive();
    expect(session.player.playIndex).toBe(countEventsUntil(classroom.elapsed));
  });

  it('keeps the educator’s picture off, except for a shared screen', async () => {
    const { session } = await enterClass();
    const isOnAfter = (e: string, v: boolean) => {
      session.player.receive(controlEvent(session, e, v));
      return session.state.video.isVideoEnabled;
    };
    session.toggleVideo();
    expect([isOnAfter(EVENTS.CAMERA_SWITCH, false), isOnAfter(EVENTS.CAMERA_SWITCH, true)]).toEqual([
      false,
      false,
    ]);
    expect([isOnAfter(EVENTS.SHARE_SCREEN, true), isOnAfter(EVENTS.SHARE_SCREEN, false)]).toEqual([
      true,
      false,
    ]);
  });

  it('shows a shared screen after a return to the live class, though the camera is off', async () => {
    const { session } = await enterClass();
    session.player.receive(controlEvent(session, EVENTS.CAMERA_SWITCH, false));
    session.player.receive(controlEvent(session, EVENTS.SHARE_SCREEN, true));
    session.seek(20);
    session.goLive();
    expect(session.state.video.isVideoEnabled).toBe(true);
  });

  it('shows the recorded picture of a learner who has the live one off, also after the camera was off', async () => {
    const { session } = await enterClass();
    session.toggleVideo();
    session.seek(60);
    for (const isOn of [false, true])
      handleControlWrapperEvent(session.player, controlEvent(session, EVENTS.CAMERA_SWITCH, isOn));
    expect(session.state.video.isVideoEnabled).toBe(true);
    session.goLive();
    expect(session.state.video.isVideoEnabled).toBe(false);
  });

  it('rewinds the board with the video, pauses the live media meanwhile, and returns', async () => {
    const { session, classroom, screen, seek, load, progress, sending } = await enterClass();
    session.seek(65.43219);
    load();
    progress(199);
    await advanceTime(0.1);
    expect(seek).toHaveBeenCalledExactlyOnceWith(65.432);
    expect(session.player.playIndex).toBe(countEventsUntil(65_432));
    expect(sending()).toEqual([{ audio: false, video: false }]);
    progress(66);
    progress(80);
    classroom.hold();
    await advanceTime(1);
    expect(session.player.playIndex).toBe(countEventsUntil(80_000));

    session.goLive();
    await advanceTime(0.1);
    expect(screen().videoSource?.type).toBe('WEBRTC');
    expect(session.player.playIndex).toBe(countEventsUntil(classroom.elapsed));
    expect(sending()).toEqual([{ audio: true, video: true }]);
  });

  it.each<[string, Options, (entered: Awaited<ReturnType<typeof enterClass>>) => void]>([
    ['a handout', {}, ({ command }) => command('advance', { seconds: 30 })],
    ['a new connection', {}, ({ classroom }) => classroom.cut(10_000)],
    [
      'the educator’s return',
      {},
      async ({ command }) => {
        command('educatorAway');
        await advanceTime(10);
        command('educatorAway', { away: false });
      },
    ],
    ['a history that was missing', { failing: 'history' }, ({ service }) => service.faults.clear()],
    [
      'another quality',
      HLS,
      ({ session }) =>
        session.streams.switchStream?.({ bitRate: 480_000, quality: '240p', displayName: '240p' }),
    ],
    [
      'another page',
      HLS,
      async () => {
        setAppCovered(true);
        await advanceTime(70);
        setAppCovered(false);
      },
    ],
  ])('leaves a learner who has gone back there, and playing, despite %s', async (_, options, interrupt) => {
    const entered = await enterClass({ elapsed: HANDOUT.at - 30, ...options });
    const { session, load, progress, screen, seek } = entered;
    await advanceTime(5);
    session.seek(20);
    load();
    for (const position of [20, 21]) progress(position, 262);
    await interrupt(entered);
    await advanceTime(70);
    load();
    progress(22, 262);
    await advanceTime(1);
    expect([isRewound(session.state), session.state.video.isVideoPlaying, screen().errorStatus]).toEqual([
      true,
      true,
      null,
    ]);
    expect(seek.mock.lastCall?.[0]).toBeLessThan(22);
    expect(session.player.playIndex).toBe(countEventsUntil(22_000));
  });

  it('takes nothing of a history for news if the learner goes live while it comes', async () => {
    const { session, service, classroom } = await enterClass({ elapsed: 300, failing: 'history' });
    await advanceTime(5);
    session.seek(20);
    const onNews = vi.fn();
    session.player.onNews(onNews);
    session.watch(
      ({ screen }) => screen.errorStatus,
      (status) => status === ERROR_STATUS.LOADING_SLIDES && setTimeout(session.goLive),
    );
    service.faults.clear();
    classroom.hold();
    await advanceTime(70);
    expect([isRewound(session.state), onNews.mock.calls]).toEqual([false, []]);
    expect(session.player.playIndex).toBe(countEventsUntil(classroom.elapsed));
  });

  it('returns to the live class for its end', async () => {
    const { session, command, screen } = await enterClass();
    session.seek(20);
    command('end');
    await advanceTime(1);
    expect([session.state.classData.isLiveDVR, screen().errorStatus]).toEqual([false, 'COMPLETED']);
  });

  it('resumes a rewound class at the same position after a video error', async () => {
    const { session, seek, load, progress } = await enterClass();
    session.seek(60);
    load();
    for (const position of [60, 80]) progress(position);
    session.source.video.onError('connection lost');
    await advanceTime(2);
    load();
    expect(seek.mock.calls).toEqual([[60], [80]]);
  });

  it.each([12, 120])(
    'shows the slides of the same moment after an interruption of the recording of %i seconds',
    async (away) => {
      const { session, classroom, command, load, progress } = await enterClass();
      command('educatorAway');
      await advanceTime(away);
      command('educatorAway', { away: false });
      await advanceTime(40);
      const { videoDuration } = session.state.video;
      expect(Math.abs(videoDuration - 243)).toBeLessThan(4);
      session.seek(225);
      load();
      progress(225);
      await advanceTime(1);
      const behind = session.player.time - classroom.startedAt - 225_000;
      expect(Math.abs(behind - 1000 * away)).toBeLessThan(4000);
      expect(session.player.playIndex).toBe(countEventsUntil(session.player.time - classroom.startedAt));
    },
  );

  it.each([10, 120])(
    'shows the board of the moment that is heard soon after a stream’s interruption of %s seconds',
    async (away) => {
      const { session, classroom, command, load, progress } = await enterClass(HLS);
      load();
      progress(186, 192);
      command('educatorAway');
      await advanceTime(away);
      command('educatorAway', { away: false });
      await advanceTime(16);
      load();
      const end = (classroom.elapsed - STREAM_DELAY_MS) / 1000 - away;
      for (let seconds = 0; seconds < 2; seconds++) {
        progress(end - 6 + seconds, end + seconds);
        await advanceTime(1);
      }
      expect(Math.abs(classroom.now() - session.player.time - 14_000)).toBeLessThan(4000);
    },
  );

  it('knows how long the recording is if the educator dropped out while the learner was back in it', async () => {
    const { session, classroom, command } = await enterClass();
    session.seek(20);
    command('educatorAway');
    await advanceTime(12);
    command('educatorAway', { away: false });
    await advanceTime(5);
    session.goLive();
    await advanceTime(30);
    const length = classroom.elapsed / 1000 - 12;
    expect(Math.abs(session.state.video.videoDuration - length)).toBeLessThan(4);
  });

  it('shows the video again when a seek leaves a part without camera', async () => {
    const { session } = await enterClass();
    session.seek(100);
    session.store.dispatch(setIsVideoEnabled(false));
    session.seek(20);
    expect(session.state.video.isVideoEnabled).toBe(true);
  });

  it('starts a class that opened in the background once the app is in front', async () => {
    const { session } = await enter((own) => {
      setAppCovered(true);
      return new LiveSource(own);
    });
    expect(session.state.video.isVideoPlaying).toBe(false);
    setAppCovered(false);
    expect(session.state.video.isVideoPlaying).toBe(true);
  });

  it.each<[string, (session: ClassSession, isInterrupted: boolean) => void]>([
    ['the background', ({ source }, isInterrupted) => source.setAway(isInterrupted)],
    [
      'an outage',
      ({ update, pauseVideo }, isInterrupted) => {
        update({ hasInternet: !isInterrupted });
        // As the offline card does.
        if (isInterrupted) pauseVideo();
      },
    ],
  ])('resumes a rewound video after %s only if it was playing', async (_, interrupt) => {
    const { session } = await enterClass();
    const isPlayingAfterwards = () => {
      interrupt(session, true);
      expect(session.state.video.isVideoPlaying).toBe(false);
      interrupt(session, false);
      return session.state.video.isVideoPlaying;
    };
    session.seek(20);
    expect(isPlayingAfterwards()).toBe(true);
    session.pause();
    expect(isPlayingAfterwards()).toBe(false);
  });

  it.each([
    [false, false],
    [null, true],
  ])('with disable_hardware_cancellation %s cancels echo in software: %s', async (value, isOn) => {
    await enterClass({ fields: { disable_hardware_cancellation: value } });
    const call = window.sampleHost.calls.find(({ name }) => name === 'LiveClass.setSoftwareEchoCancellation');
    expect(call?.args).toEqual([isOn]);
  });

  it('offers no rewind if the class ends before its first video frame', async () => {
    const { screen } = await enter((session) => {
      vi.spyOn(session.player, 'follow').mockImplementationOnce(() =>
        queueMicrotask(session.setClassEndState),
      );
      return new LiveSource(session);
    });
    expect(screen()).toMatchObject({ errorStatus: 'COMPLETED', isSeekable: false });
  });

  it('stops a rewound video when the class is opened elsewhere', async () => {
    const { session, command, screen } = await enterClass();
    session.seek(20);
    command('openInOtherTab');
    await advanceTime(1);
    expect(screen()).toMatchObject({ errorStatus: 'connectedInDifferentTab', videoSource: null });
  });

  it.each([
    [200, true],
    [-600, false],
  ])('asks for feedback three minutes after joining at %i seconds: %s', async (elapsed, isDue) => {
    const { session } = await enterClass({ elapsed });
    vi.setSystemTime(Date.now() + 180_000);
    expect(session.isFeedbackDue).toBe(isDue);
  });

  it('turns the video off on a connection that stays slow', async () => {
    const { command, screen, sending } = await enterClass();
    command('slowLink', { times: 56 });
    await advanceTime(1);
    expect(screen()).toMatchObject({ isPoorConnection: true, videoDisabledAuto: true });
    expect(sending()).toEqual([{ audio: true, video: false }]);
  });

  it('plays a class over HLS silently, and only at its live edge, during a call', async () => {
    const { session, screen, load } = await enterClass(HLS);
    load();
    session.seek(20);
    session.source.call?.start({ onLearnerConnect() {}, onEducatorDisconnect() {}, onFailure() {} });
    session.seek(20);
    load();
    const sound = () => [screen().videoSource, screen().isVideoMuted, session.state.classData.isLiveDVR];
    expect(sound()).toMatchObject([{ uri: 'a.m3u8' }, true, false]);
    session.source.call?.end();
    expect(sound()).toMatchObject([{ uri: 'a.m3u8' }, false, false]);
  });

  it('shows the board of the moment that is heard in a call, and in the stream afterwards', async () => {
    const { session, classroom, load, progress } = await enterClass(HLS);
    load();
    const secondsLate = () => {
      const end = (classroom.elapsed - STREAM_DELAY_MS) / 1000;
      progress(end - 6, end);
      return Math.round((classroom.now() - session.player.time) / 1000);
    };
    const late = [secondsLate()];
    session.source.call?.start({ onLearnerConnect() {}, onEducatorDisconnect() {}, onFailure() {} });
    late.push(secondsLate());
    session.source.call?.end();
    expect([...late, secondsLate()]).toEqual([14, 0, 14]);
  });

  it('keeps the chosen quality when a paused stream goes on in the recording', async () => {
    const { session, screen, load } = await enterClass(HLS);
    session.streams.switchStream?.({ bitRate: 480_000, quality: '240p', displayName: '240p' });
    load();
    session.pause();
    await advanceTime(1);
    expect([isRewound(session.state), screen().videoSource]).toEqual([
      true,
      expect.objectContaining({ maxBitRate: 480_000 }),
    ]);
  });

  it('mutes the broadcast during a call, and closes the microphone when the class ends', async () => {
    const { session, rtc, sending, command } = await enterClass();
    const callbacks = { onLearnerConnect() {}, onEducatorDisconnect() {}, onFailure() {} };
    session.source.call?.start(callbacks);
    await advanceTime(1);
    expect(rtc.openMicrophones().map(({ enabled }) => enabled)).toEqual([false]);
    expect(sending()).toEqual([
      { audio: false, video: true },
      { audio: true, video: false },
    ]);
    session.source.call?.end();
    await advanceTime(1);
    expect([sending(), rtc.openMicrophones()]).toEqual([[{ audio: true, video: true }], []]);

    session.source.call?.start(callbacks);
    await advanceTime(1);
    command('end');
    await advanceTime(1);
    expect([rtc.peers(), rtc.openMicrophones()]).toEqual([[], []]);
  });
});

describe('LowLatencySource', () => {
  const enterClass = (options?: Options) => enter((session) => new LowLatencySource(session), options);

  it('polls until the class has started, then offers the qualities of its playlist', async () => {
    const { session, screen } = await enterClass({ elapsed: -7 });
    expect(screen()).toMatchObject({ errorStatus: 'NOT_STARTED', videoSource: null });
    await advanceTime(8);
    expect(screen().videoSource?.type).toBe('HLS');
    await advanceTime(STREAM_DELAY_MS / 1000 + 5);
    const streams = session.streams.getAvailableStreams();
    expect(streams.map(({ displayName }) => displayName)).toEqual(['Auto', '480p', '360p', '240p']);
    if (streams[2]) session.streams.setStream(streams[2]);
    expect(screen().selectedVideoHeight).toBe(360);
  });

  it.each([
    [85, true],
    [80, false],
  ])('at %i of 100 seconds is live: %s', async (currentTime, showLiveTag) => {
    const { session, screen, load, progress } = await enterClass();
    load();
    session.pause();
    progress(currentTime, 100);
    expect(screen()).toMatchObject({ showLiveTag, hasClassLoaded: true, errorStatus: null });
    expect([session.clock.position, session.state.video.isVideoPlaying]).toEqual([currentTime, false]);
  });

  it.each([
    ['back to its live edge', 95, []],
    ['on behind it, for a learner who was there', 40, [[40]]],
  ])('goes %s after an interruption', async (_, position, seeks) => {
    const { screen, load, progress, seek } = await enterClass();
    load();
    progress(position, 100);
    const { videoSource } = screen();
    setAppCovered(true);
    await advanceTime(75);
    setAppCovered(false);
    load();
    expect([screen().videoSource !== videoSource, seek.mock.calls]).toEqual([true, seeks]);
  });

  it('ends when a reload finds that the class has ended', async () => {
    const { session, screen, load, progress, command } = await enterClass();
    load();
    progress(95, 100);
    command('end');
    session.source.video.onError('Broken');
    await advanceTime(2);
    expect(screen()).toMatchObject({ errorStatus: 'COMPLETED', videoSource: null });
  });

  it('ends when the class has ended before its chat room is reached', async () => {
    vi.useFakeTimers();
    const service = startSampleClass();
    const { uid } = fixtures.liveSpecialClass;
    const { getStore } = await openClass(
      { lessonId: uid, lessonData: { uid, isLlHLSEnabled: true } },
      service,
    );
    await advanceTime(1);
    runClassCommand(service.world, { command: 'end', class: uid });
    await advanceTime(5);
    expect(getStore().getState().screen.errorStatus).toBe('COMPLETED');
  });

  it('doesn’t take a long drag of the seek bar for a stall', async () => {
    const { session, screen, load, progress } = await enterClass();
    load();
    progress(95, 100);
    const { videoSource } = screen();
    session.onSeekStart();
    await advanceTime(15);
    expect(screen().videoSource).toBe(videoSource);
  });

  it('reloads after each stall, and after errors with growing delays', async () => {
    const { session, screen, load, progress } = await enterClass();
    async function secondsUntilReload() {
      const { videoSource } = screen();
      let seconds = 0;
      for (; screen().videoSource === videoSource && seconds < 30; seconds++) await advanceTime(1);
      return seconds;
    }
    const waits = [];
    for (const position of [90, 95]) {
      load();
      progress(position, 100);
      waits.push(await secondsUntilReload());
    }
    for (let errors = 0; errors < 6; errors++) {
      session.source.video.onError('Broken');
      waits.push(await secondsUntilReload());
    }
    expect(waits).toEqual([11, 11, 1, 2, 3, 4, 5, 5]);
  });
});

it('leaves no timer, socket or peer connection behind after twenty classes', async () => {
  vi.useFakeTimers();
  const service = startSampleClass();
  const rtc = stubWebRtc();
  runClassCommand(service.world, { command: 'setElapsed', seconds: 20 });
  const sockets: WebSocket[] = [];
  vi.stubGlobal(
    'WebSocket',
    class extends WebSocket {
      constructor(url: string) {
        super(url);
        sockets.push(this);
      }
    },
  );
  for (let visit = 0; visit < 20; visit++) {
    const session = await createSession((own) => new LiveSource(own));
    for (const feature of classFeatures) feature(session);
    session.start();
    await advanceTime(visit * 0.2);
    session.dispose();
    EventSender.dispose();
  }
  await advanceTime(10);
  // More than one a visit: the chat's and the gateway's.
  expect(sockets.length).toBeGreaterThan(20);
  expect([sockets.filter(({ readyState }) => readyState !== 3), rtc.peers(), vi.getTimerCount()]).toEqual([
    [],
    [],
    0,
  ]);
});
