import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { sessionEvents } from '@kovani/class-player/analytics/names/sessionNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { shouldShowSlideViewOption } from '@kovani/class-player/controls/controlRules';
import { visibleParts } from '@kovani/class-player/layout/visibleParts';
import type { ClassProps } from '@kovani/class-player/session/classProps';
import { skipUpdate } from '@kovani/class-player/session/updateGate';
import { getState, resetForNewClass, saveState } from '@kovani/class-player/storage/persistentState';
import { setAppCovered } from '@kovani/platform/device/appState';
import { isScreenKeptOn } from '@kovani/platform/device/keepScreenOn';
import { liveClass } from '@kovani/platform/host';
import type { UnknownRecord } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { SLIDES, slideUid } from '@kovani/sample/service/classroom/lesson/outline';
import { recordingMeta } from '@kovani/sample/service/classroom/recording';
import { renderInClass, startSampleClass } from '@kovani/sample/testClass';
import { act } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { askForDoubtFeedback } from './doubtFeedback';
import { LocalWatchTime } from './LocalWatchTime';
import { RecordedSource } from './RecordedSource';
import { ReplayLoader } from './ReplayLoader';

const LAST = SLIDES.length - 1;
const startOf = (slide: number) => SLIDES[slide]?.at ?? 0;
const lowLatency = { lessonData: { isLlHLSEnabled: true } };

interface Options {
  readonly props?: ClassProps;
  readonly token?: UnknownRecord;
  /** The body with which the server refuses the token. */
  readonly refusal?: UnknownRecord;
  /** Where an earlier try failed. */
  readonly failedAt?: number;
  readonly faults?: readonly { readonly path?: string; readonly response: number }[];
  readonly service?: ReturnType<typeof startSampleClass>;
}

/** A replay on its real source, with the test in the place of the video view. */
async function openReplay({
  props,
  token,
  refusal,
  failedAt,
  faults = [],
  service = startSampleClass(),
}: Options = {}) {
  if (failedAt) saveState('VIDEO_PROGRESS', failedAt);
  let releaseFullFile = () => {};
  const fullFile = new Promise<void>((resolve) => {
    releaseFullFile = resolve;
  });
  const requested: string[] = [];
  const test = await renderInClass(null, {
    service,
    props: { replay: true, ...props },
    token: null,
    screen: { hasClassLoaded: false, isChatVisible: false },
    createSource(session) {
      for (const fault of faults) service.faults.add(fault);
      vi.stubGlobal('fetch', async (url: string, options?: RequestInit) => {
        requested.push(url.split('/').at(-1) ?? '');
        if (url.endsWith('/data.json')) await fullFile;
        const response = await service.handle(new Request(url, options));
        const isToken = url.includes('replay-token') && response.ok;
        if (isToken && refusal) return Response.json(refusal, { status: 403 });
        return isToken ? Response.json(Object.assign(await response.json(), token)) : response;
      });
      return new RecordedSource(session, (source) => new ReplayLoader(session, source));
    },
  });
  const { session } = test;
  const { video } = session.source;
  const seek = vi.fn();
  video.attach({ seek });
  const until = (state: object) =>
    vi.waitFor(() => expect(session.state).toMatchObject(state), { timeout: 4000 });
  const loadVideo = () => video.onLoad({ duration: 600, width: 480, height: 270 });
  return {
    ...test,
    video,
    seek,
    requested,
    until,
    loadVideo,
    releaseFullFile,
    uri: () => Object.assign({ uri: '' }, session.state.screen.videoSource).uri,
    progress: (currentTime: number) => video.onProgress({ currentTime, seekableDuration: 600 }),
    async play() {
      await vi.waitFor(() => expect(session.state.screen.videoSource).not.toBeNull());
      loadVideo();
      await until({ video: { isVideoPlaying: true }, screen: { errorStatus: null } });
    },
    async sendFullFile() {
      releaseFullFile();
      await until({ replay: { isReplayDataProcessed: true } });
    },
  };
}

it('starts with the first range of events, and completes a seek beyond it once the full file arrives, still paused', async () => {
  const { session, play, sendFullFile, seek, progress, requested } = await openReplay({
    token: { should_fetch_data_json_in_parallel: false },
  });
  await play();
  expect(requested).not.toContain('data.json');
  expect(session.state.replay.canSetupSocket).toBe(true);

  session.seek(startOf(LAST) + 1);
  progress(3);
  session.pauseVideo();
  expect(seek).not.toHaveBeenCalled();
  expect(session.state.screen.isAwaitingEvents).toBe(true);
  await sendFullFile();
  expect(seek).toHaveBeenCalledExactlyOnceWith(startOf(LAST) + 1);
  expect(session.player.slide?.uid).toBe(slideUid(LAST, 0));
  expect(session.state).toMatchObject({
    video: { isVideoPlaying: false, isVideoBuffering: false },
    screen: { isSeeking: false, isAwaitingEvents: false },
  });
  expect(requested.filter((name) => name === 'data.json')).toHaveLength(1);
});

it('follows the video, ignores progress from before a seek, and continues after a seek back from the end', async () => {
  const { session, video, play, sendFullFile, progress, goBack } = await openReplay();
  await sendFullFile();
  await play();
  session.seek(599);
  video.onEnd();
  session.seek(startOf(1) - 0.5);
  progress(599.9);
  expect(session.player.slide?.uid).toBe(slideUid(0, 0));
  session.playVideo();
  progress(startOf(1) + 0.5);
  await vi.waitFor(() => expect(session.player.slide?.uid).toBe(slideUid(1, 0)));
  session.close();
  expect(goBack.mock.lastCall?.[0]).toMatchObject({ isLiveClassEnded: true, isPromotionalClass: false });
});

it.each<[string, Options, number, boolean]>([
  ['an early watch time', { token: { watch_time: 89 } }, 89, true],
  ['a later watch time', { token: { watch_time: 90 } }, 90, false],
  ['a watch time near the end', { token: { watch_time: 570 } }, 0, false],
  ['the place where the last try failed', { token: { watch_time: 50 }, failedAt: 300 }, 300, false],
  ['that place in the last minute, too', { token: { watch_time: 50 }, failedAt: 570 }, 570, false],
  ["a note's place", { token: { watch_time: 200 }, props: { jumpToSyncEventId: 59 } }, 580, false],
  ["a doubt's slide", { props: { seekToSolutionOfDoubt: slideUid(2, 0) } }, startOf(2), false],
  [
    'a slide that the class lacks',
    { token: { watch_time: 200 }, props: { seekToSolutionOfDoubt: 'gone' } },
    200,
    false,
  ],
])('starts from %s', async (_, options, position, usesFirstRange) => {
  const { session, play, sendFullFile, requested } = await openReplay(options);
  await sendFullFile();
  await play();
  expect([session.clock.position, requested.includes('first.json')]).toEqual([position, usesFirstRange]);
});

it.each(['the background', 'a phone call'])('resumes after %s only if it was playing', async (cause) => {
  const { session, video, play } = await openReplay();
  await play();
  const goAwayAndReturn = () =>
    [true, false].map((isAway) => {
      if (cause === 'the background') setAppCovered(isAway);
      else video.onAudioFocusChange?.(!isAway);
      return session.state.video.isVideoPlaying;
    });
  expect(goAwayAndReturn()).toEqual([false, true]);
  session.pauseVideo();
  expect(goAwayAndReturn()).toEqual([false, false]);
});

it('starts playing only when the learner is back, whatever asked for it', async () => {
  const { session, play } = await openReplay();
  await play();
  session.pauseVideo();
  setAppCovered(true);
  session.playVideo();
  expect(session.state.video.isVideoPlaying).toBe(false);
  setAppCovered(false);
  expect(session.state.video.isVideoPlaying).toBe(true);
});

it('pauses while offline and resumes when online', async () => {
  const { session, play } = await openReplay();
  await play();
  session.showVideoControls();
  session.update({ hasInternet: false });
  expect(session.state).toMatchObject({
    video: { isVideoPlaying: false },
    screen: { errorStatus: 'NO_INTERNET', showVideoControls: false },
  });
  expect(isScreenKeptOn()).toBe(true);
  session.update({ hasInternet: true });
  expect(session.state).toMatchObject({ video: { isVideoPlaying: true }, screen: { errorStatus: null } });
  session.pauseVideo();
  session.update({ hasInternet: false });
  expect(isScreenKeptOn()).toBe(false);
});

const meta = recordingMeta('L1');

it.each<[string, Options, RegExp]>([
  ['HLS', {}, /master\.m3u8$/],
  ['a preferred quality', { token: { resolution_type: '360P' } }, /360p\.m3u8$/],
  ['a quality that isn’t a valid pattern', { token: { resolution_type: '(' } }, /master\.m3u8$/],
  ['MP4', { token: { zrn_hls_enabled: false, resolution_type: '240p' } }, /output-240p\.mp4$/],
  [
    'WebM',
    {
      token: {
        zrn_hls_enabled: false,
        is_mp4_disabled_globally: 1,
        meta_json: { ...meta, webm_video_file: { file: 'a.webm' } },
      },
    },
    /a\.webm$/,
  ],
  [
    'the usual file of a low-latency class',
    { props: lowLatency, token: { meta_json: { ...meta, hls_location: null, supported_formats: [] } } },
    /output\.mp4$/,
  ],
  [
    'a download',
    { props: { isDownloaded: true, basePath: '/class', isWebM: true } },
    /^\/class\/output\.webm$/,
  ],
])('plays %s', async (_, options, expected) => {
  const { uri } = await openReplay(options);
  await vi.waitFor(() => expect(uri()).toMatch(expected));
});

it.each([
  ['the sound file', meta, /audio\.mp4$/],
  ['the video, if there is no sound file', { ...meta, mp4_audio_file: null }, /master\.m3u8$/],
])('continues with %s when the picture is turned off', async (_, meta_json, expected) => {
  const { session, play, progress, uri, loadVideo, seek } = await openReplay({ token: { meta_json } });
  await play();
  progress(1.5);
  session.toggleVideo();
  expect(uri()).toMatch(expected);
  if (!session.state.video.isVideoLoaded) {
    progress(0);
    loadVideo();
    expect(seek).toHaveBeenLastCalledWith(1.5);
  }
  expect(session.clock.position).toBe(1.5);
});

it.each([
  ['a class is archived', {}, { videoAccessDenied: true, showRetry: false }],
  ['a doubt clip offers a retry', { isDoubtMode: true }, { videoAccessDenied: false, showRetry: true }],
])('when the media server refuses the video, %s', async (_, props, screen) => {
  const { video, until } = await openReplay({ props });
  video.onError('Response code: 403');
  await until({ screen });
});

it('falls back to MP4 once in a low-latency replay, and resumes after a seek', async () => {
  const { session, video, play, uri } = await openReplay({ props: lowLatency });
  await play();
  session.pauseVideo();
  session.seek(400);
  expect(session.state.video).toMatchObject({ isVideoPlaying: true, videoMode: 'FULL_SCREEN' });
  video.onError('Source error');
  expect([uri().endsWith('.mp4'), session.state.screen.showRetry]).toEqual([true, false]);
  video.onError('Source error');
  expect(session.state.screen.showRetry).toBe(true);
});

it.each([
  ['replay-token', true],
  ['meta.json', true],
  ['first.json', false],
  ['/data.json', true],
])('offers a retry when %s fails: %s', async (path, showRetry) => {
  const { until, releaseFullFile } = await openReplay({ faults: [{ path, response: 500 }] });
  releaseFullFile();
  await until({ screen: { showRetry }, replay: { isReplayDataProcessed: !showRetry } });
});

it.each([
  ['a plan without the class, unless the app offers another', { error_code: 'NOT_IN_PLAN' }, 1],
  ['any other reason', { message: 'Your session has expired' }, 0],
])('offers a retry when the server refuses a class for %s', async (_, refusal, times) => {
  const onAccessRefused = vi.fn(async () => true);
  const { until } = await openReplay({ props: { onAccessRefused }, refusal });
  await until({ screen: { showRetry: true, isRefusalExplained: times > 0 } });
  expect(onAccessRefused).toHaveBeenCalledTimes(times);
});

it('resumes next time where the learner went while the class was paused', async () => {
  const { session, play, sendFullFile } = await openReplay();
  await sendFullFile();
  await play();
  session.pauseVideo();
  session.seek(300);
  session.close();
  const [event] = hostCalls.findLast(({ name }) => name === 'LiveClass.sendWatchEvent')?.args ?? [];
  expect(event).toMatchObject({ type: 'pause', played_till: 300_000 });
});

it('plays a download offline, and resumes at the last position', async () => {
  const props = { isDownloaded: true, basePath: '/class' };
  const first = await openReplay({ props, faults: [{ response: 500 }] });
  await first.play();
  first.session.seek(400);
  first.progress(401);
  first.session.update({ hasInternet: false });
  expect(first.session.state.video.isVideoPlaying).toBe(true);
  first.session.pauseVideo();
  first.session.seek(420);
  // The system can end the app at any moment.
  const { userId = '', lessonId } = first.session.state.classData;
  expect(await new LocalWatchTime(userId, lessonId ?? '').read()).toBe(420);
  await act(async () => first.session.close());
  expect(first.goBack).toHaveBeenCalledExactlyOnceWith(undefined);

  resetForNewClass();
  await (await openReplay({ props })).play();
  expect(getState('VIDEO_PROGRESS')).toBe(420);
});

it("accepts a download's late token without opening the sidebar, and pauses for a required update", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { session, service, play, until } = await openReplay({
    props: { isDownloaded: true, basePath: '/class' },
    token: { canvas_version_data: { update_available: true, supported: true, latest_canvas_version: 12 } },
    faults: [{ path: 'replay-token', response: 500 }],
  });
  await play();
  service.faults.clear();
  await vi.advanceTimersByTimeAsync(10_000);
  await until({
    screen: { isForceUpdateScreenVisible: true, isChatVisible: false },
    video: { isVideoPlaying: false },
  });
  skipUpdate(session);
  expect(session.state.video.isVideoPlaying).toBe(true);
});

it.each([
  [500, 3],
  [403, 1],
])('asks again for a download’s token after the status %i: %i times in all', async (response, times) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { service, play } = await openReplay({
    props: { isDownloaded: true, basePath: '/class' },
    faults: [{ path: 'replay-token', response }],
  });
  await play();
  await vi.advanceTimersByTimeAsync(25_000);
  expect(service.requests.filter(({ status }) => status === response)).toHaveLength(times);
});

it('plays the MP4 file after the stream has failed', async () => {
  const first = await openReplay();
  await first.play();
  first.video.onError('Source error');
  expect(first.session.state.screen.showRetry).toBe(true);
  first.unmount();
  const { uri } = await openReplay();
  await vi.waitFor(() => expect(uri()).toMatch(/output-\d+p\.mp4$/));
});

it('lets the host explain a damaged download, and offers another try', async () => {
  const service = startSampleClass();
  vi.spyOn(liveClass, 'getEventsData').mockResolvedValue(['[[{', '"x"']);
  const { session } = await openReplay({ service, props: { isDownloaded: true } });
  await vi.waitFor(() =>
    expect(window.sampleHost.calls.map(({ name }) => name)).toContain(
      'Activity.showDialogDownloadIfDecryptionFails',
    ),
  );
  expect(session.state.screen.showRetry).toBe(true);
});

it("plays a centre's class as slides with sound at low quality, and as its video at high", async () => {
  const { session, play, uri } = await openReplay({ token: { is_offline: true, offline_class_quality: 0 } });
  await play();
  expect([uri().endsWith('audio.mp4'), visibleParts(session.state).canvas]).toEqual([true, true]);
  session.toggleVideo();
  expect([uri().endsWith('.m3u8'), visibleParts(session.state).canvas]).toEqual([true, false]);
  expect(session.state.video.videoMode).toBe('FULL_SCREEN');
});

it('hides the picture while the stream carries sound only', async () => {
  const { session, video, play } = await openReplay();
  await play();
  const hidden = [0, 64_000, 400_000].map((bitrate) => {
    video.onProgress({ currentTime: 1, seekableDuration: 600, bitrate });
    return session.state.video.isVideoViewHidden;
  });
  expect(hidden).toEqual([false, true, false]);
});

it.each([
  [{}, 2],
  [{ negativeFeedbackSubmitted: false }, 1],
])('asks whether a solution helped before it leaves: %j', async (lessonData, closes) => {
  const { session, goBack } = await renderInClass(null, {
    props: { replay: true, isDoubtMode: true, isDoubtBrowse: true, lessonData },
    features: [askForDoubtFeedback],
  });
  vi.spyOn(Date, 'now').mockReturnValue(session.enteredAt + 60_000);
  for (let close = 0; close < closes; close++) {
    expect(goBack).not.toHaveBeenCalled();
    session.close();
  }
  expect([goBack.mock.calls.length, session.state.screen.isFeedbackFooterOpen]).toEqual([1, closes === 2]);
});

it('passes the video monitoring key to the host', async () => {
  const { play, uri } = await openReplay({ token: { liveclass_mux: 'key' } });
  await play();
  const call = window.sampleHost.calls.find(({ name }) => name === 'LiveClass.setUpMux');
  expect(call?.args).toMatchObject([{ muxConfigKey: 'key', muxConfigVideoUrl: uri() }]);
});

it('reports the source of the events even after the start-up profile has ended', async () => {
  const metrics = vi.spyOn(EventSender, 'sendData');
  const { sendFullFile, play } = await openReplay();
  await sendFullFile();
  EventSender.getOrCreateProfile('CLICK_TO_VIEW_PROFILE').reset();
  await play();
  const [, , measures] = metrics.mock.calls.find(([name]) => name === 'CLASS_READY') ?? [];
  expect(measures).toMatchObject({ device_cached: false, source: 'unknown' });
  expect(EventSender.getOrCreateProfile('EVENT_TIMELINE_PROFILE').isProfileComplete).toBe(true);
});

it('reports a lesson that is only a video as recorded content', async () => {
  const sources: string[] = [];
  vi.spyOn(SegmentEventManager, 'sendEvent').mockImplementation((name) => {
    if (name === sessionEvents.LESSON_VIEWED) sources.push(SegmentEventManager.sourceType);
  });
  const { play } = await openReplay({ token: { meta_json: { ...meta, class_type: 2 } } });
  await play();
  expect(sources).toEqual(['RECORDED_CONTENT']);
});

it('offers the slides of a low-latency recording', async () => {
  const { session, play } = await openReplay({ props: lowLatency });
  await play();
  expect(shouldShowSlideViewOption(session.state)).toBe(true);
});
