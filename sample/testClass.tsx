/*
 * Puts the class player on top of a sample service, at two depths. `openClass` mounts the whole
 * player and leaves loading to it, while `renderInClass` mounts one view and takes the loading
 * steps itself: session, stored data, token, then screen state. Both build their props with
 * `sampleClassProps` and by default start a new service, whose stubs for `fetch`, `XMLHttpRequest`
 * and `WebSocket` must be in place before anything is requested.
 */
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { startSession } from '@kovani/class-player/requests/startSession';
import { toClassData } from '@kovani/class-player/roots/classData';
import { configureClassStore } from '@kovani/class-player/roots/configureClassStore';
import Main from '@kovani/class-player/roots/Main';
import { normaliseLesson } from '@kovani/class-player/roots/session';
import { type ClassFeature, ClassProvider } from '@kovani/class-player/session/ClassProvider';
import type { ClassSession, CreateSource } from '@kovani/class-player/session/ClassSession';
import type { ClassProps, ClassScreenProps } from '@kovani/class-player/session/classProps';
import type { ClassSource } from '@kovani/class-player/session/classSource';
import { applyClassToken } from '@kovani/class-player/session/classToken';
import { fetchDataFromAsyncStorage } from '@kovani/class-player/storage/playerStorage';
import { setIsAsyncStorageDataFetched } from '@kovani/class-player/store/commonActions';
import { ClassStates, type ScreenState } from '@kovani/class-player/store/slices/screen';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { act, render } from '@testing-library/react';
import { createRef, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { vi } from 'vitest';
import { expectRequiredFields } from './expectRequiredFields';
import { startSampleHost } from './host';
import { RequestOverFetch } from './RequestOverFetch';
import { sampleWebSocket } from './sampleWebSocket';
import { createService, fixtures, type SampleService } from './service';

/** Starts the sample host and a service that `fetch` reaches. */
export function startSampleClass(): SampleService {
  startSampleHost({ uid: fixtures.learners.subscribed.uid });
  const service = createService();
  expectRequiredFields(service);
  vi.stubGlobal('fetch', (url: string, options?: RequestInit) => service.handle(new Request(url, options)));
  vi.stubGlobal('XMLHttpRequest', RequestOverFetch);
  vi.stubGlobal('WebSocket', sampleWebSocket(service));
  return service;
}

/** The props of today's live class or, with `replay`, of a watched one. */
export function sampleClassProps(props: ClassProps = {}): ClassProps {
  const { uid, name } = props.replay ? fixtures.watchedClass : fixtures.liveClass;
  const { educator } = fixtures;
  // Only the first two words of the name are used; a name of one word leaves `last_name`
  // undefined.
  const [first_name, last_name] = educator.name.split(' ');
  const author = { uid: educator.uid, username: educator.username, first_name, last_name };
  // The caller's props replace the defaults, but `lessonData` is merged once more at the end.
  // Passing only `{ name: 'Algebra' }` there changes the name and keeps the sample's uid and
  // author.
  return {
    lessonId: uid,
    chatId: uid,
    userId: fixtures.learners.subscribed.uid,
    educatorId: educator.uid,
    goalId: fixtures.goal.uid,
    ...props,
    lessonData: { uid, name, author, ...readRecord(props.lessonData) },
  };
}

/** Mounts the whole player with its real screens and sources. */
export async function openClass(props: ClassProps = {}, service = startSampleClass()) {
  const goBack = vi.fn();
  const player = createRef<Main>();
  const view = await act(async () =>
    render(<Main ref={player} goBack={goBack} {...sampleClassProps(props)} />),
  );
  // React clears the ref on unmounting, so `getStore` throws after that instead of returning an
  // old store. It also reads the state at each call and so follows a store that the player has
  // replaced.
  const current = () => {
    if (!player.current) throw new Error('The class is not mounted');
    return player.current;
  };
  return { service, goBack, unmount: view.unmount, player: current(), getStore: () => current().state.store };
}

/**
 * `satisfies` checks the object against `ClassSource` but keeps the mock types, so tests can
 * inspect calls without casts. The `video` handlers and `start` are plain functions and record
 * nothing.
 */
const createSpySource = () =>
  ({
    video: { attach() {}, onLoad() {}, onProgress() {}, onBuffer() {}, onEnd() {}, onError() {} },
    call: { start: vi.fn(), end: vi.fn(), setMuted: vi.fn() },
    isPausedByLearner: false,
    start: async () => {},
    seek: vi.fn(),
    goLive: vi.fn(),
    toggleVideo: vi.fn(),
    setAway: vi.fn(),
    exitResult: () => ({}),
    dispose: vi.fn(),
  }) satisfies ClassSource;

interface Preset {
  readonly props?: ClassProps;
  /** Fields that differ from the sample service's token; null for a class that has no token yet. */
  readonly token?: UnknownRecord | null;
  readonly screen?: Partial<ScreenState>;
  readonly features?: readonly ClassFeature[];
  /**
   * Has to be a service that the stubbed `fetch` already reaches, such as one from
   * `startSampleClass`; passing it here installs no stubs.
   */
  readonly service?: SampleService;
  /** A real source in place of the one that only records its calls. */
  readonly createSource?: CreateSource;
}

/** Renders a view inside a loaded class whose splash has gone. The source only records its calls. */
export async function renderInClass(view: ReactNode, preset: Preset = {}) {
  // The default runs only if the preset has no service, so a test that prepared its own keeps that
  // one and its stubs.
  const { service = startSampleClass() } = preset;
  const given = sampleClassProps(preset.props);
  const lessonData = normaliseLesson(given);
  const [goBack, onRetry] = [vi.fn(), vi.fn()];
  const props: ClassScreenProps = {
    ...given,
    lessonData,
    janusData: {},
    name: readText(lessonData.name),
    doubtQuestionImageUrl: readText(lessonData.doubtImage),
    doubtType: given.dbEventData,
    preprocessorKey: 1,
    onRetry,
    goBack,
  };
  startSession(given);
  await fetchDataFromAsyncStorage();
  // Follows the same `replay` prop that chose the lesson, so the token belongs to the class in
  // `lessonId`.
  const tokenUrl = getUrl(given.replay ? 'REPLAY_TOKEN_URL' : 'STREAM_DATA_URL', given.lessonId);
  const token = readRecord(await (await PlayerFetchClient.fetch(tokenUrl)).json());

  const store = configureClassStore(toClassData(given, lessonData));
  const source = createSpySource();
  const sessions: ClassSession[] = [];
  // Catches the session on its way to the source, as the provider doesn't hand it out otherwise.
  // With `preset.createSource`, the returned `source` is still the spy, but the class doesn't use
  // it.
  const createSource = (session: ClassSession) => {
    sessions.push(session);
    return preset.createSource?.(session) ?? source;
  };
  const { unmount } = render(
    <Provider store={store}>
      <ClassProvider props={props} createSource={createSource} features={preset.features}>
        {view}
      </ClassProvider>
    </Provider>,
  );
  const [session] = sessions;
  if (!session) throw new Error('The class did not mount');
  // The token goes in before the screen state, so that `preset.screen` has the last word on fields
  // that both may set. Within the update it also comes last: `{ isChatVisible: false }` overrides
  // the default.
  await act(async () => {
    store.dispatch(setIsAsyncStorageDataFetched());
    if (preset.token !== null) applyClassToken(session, { ...token, ...preset.token });
    session.update({
      classState: ClassStates.LIVE,
      hasClassLoaded: true,
      isSplashScreenActive: false,
      isChatVisible: true,
      ...preset.screen,
    });
    // A preset that keeps the splash screen active skips this, so a test can look at the class
    // before the splash goes.
    if (!session.state.screen.isSplashScreenActive) session.onSplashScreenExit();
  });
  return { session, store, service, source, goBack, onRetry, unmount };
}
