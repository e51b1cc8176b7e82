import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EventsName } from '@kovani/class-player/analytics/names/eventNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { CONSTANT_STR } from '@kovani/class-player/constants/wire';
import { setValidDomains } from '@kovani/class-player/requests/serverUrls';
import { startSession } from '@kovani/class-player/requests/startSession';
import type {
  ClassProps,
  ClassResult,
  ClassScreenHandle,
  CloseOptions,
} from '@kovani/class-player/session/classProps';
import { getState, resetForNewClass } from '@kovani/class-player/storage/persistentState';
import { fetchDataFromAsyncStorage } from '@kovani/class-player/storage/playerStorage';
import type { ClassStore } from '@kovani/class-player/store/classState';
import { setIsAsyncStorageDataFetched } from '@kovani/class-player/store/commonActions';
import { PlayerThemeProvider } from '@kovani/class-player/theme/ThemeContext';
import { DarkMode, LightMode, THEME } from '@kovani/class-player/theme/themes';
import { KeyboardHeightListener } from '@kovani/platform/device/keyboardHeightListener';
import { readText } from '@kovani/platform/read';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { Component, createRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { carryOverTexts } from './carryOverTexts';
import { startClassAnalytics } from './classAnalytics';
import { toClassData } from './classData';
import { classScreens } from './classScreens';
import { configureClassStore } from './configureClassStore';
import { chooseScreen, normaliseLesson, readRecordOrJson, toExitResult } from './session';

interface State {
  readonly store: ClassStore;
  /** Changes on every retry to remount whatever is keyed by it. */
  readonly key: number;
  /** The download has failed, so the class is streamed. */
  readonly isStreamed?: boolean;
}

/** Root component of a class. Only one may be mounted at a time. */
export default class Main extends Component<ClassProps, State> {
  readonly #lesson = normaliseLesson(this.props);
  readonly #janusData = { ...readRecordOrJson(this.props.janusData), role: CONSTANT_STR.TYPE_LEARNER };
  readonly #screen = createRef<ClassScreenHandle>();
  #storedFlags?: Promise<void>;
  #hasLeft = false;

  constructor(props: ClassProps) {
    super(props);
    // Must run before the child screen mounts: it sends requests and reads this state straight away.
    resetForNewClass();
    startSession(props);
    this.state = { store: this.#createStore(), key: Date.now() };
  }

  override componentDidMount() {
    this.#findServers();
    KeyboardHeightListener.init();
    startClassAnalytics(this.props, this.#lesson);
    this.#storedFlags = fetchDataFromAsyncStorage();
    this.#announceStoredFlags();
  }

  override componentWillUnmount() {
    KeyboardHeightListener.cleanup();
    SegmentEventManager.cleanup();
    EventSender.dispose();
  }

  #createStore(isStreamed = false) {
    const isDownloaded = this.props.isDownloaded && !isStreamed;
    return configureClassStore(toClassData({ ...this.props, isDownloaded }, this.#lesson));
  }

  #findServers() {
    if (!this.props.isLocal) setValidDomains();
  }

  async #announceStoredFlags() {
    await this.#storedFlags;
    this.state.store.dispatch(setIsAsyncStorageDataFetched());
  }

  readonly #retry = () => {
    EventSender.sendData(EventsName.RETRY);
    this.#findServers();
    EventSender.dispose();
    const { hasInternet } = this.state.store.getState().screen;
    const isStreamed = hasInternet && getState('HAS_DOWNLOAD_FAILED') === true;
    const next = {
      isStreamed,
      store: this.#createStore(isStreamed),
      key: Math.max(Date.now(), this.state.key + 1),
    };
    next.store.dispatch(carryOverTexts(this.state.store.getState()));
    this.setState(next, () => this.#announceStoredFlags());
  };

  readonly #goBack = (result: ClassResult = {}) => {
    if (this.#hasLeft) return;
    this.#hasLeft = true;
    this.props.goBack?.(toExitResult(this.props, result));
  };

  /** Same as the learner leaving. The screen may ask for confirmation, so the class may stay open. */
  close(options?: CloseOptions) {
    this.#screen.current?.close(options);
  }

  get hasEnded(): boolean {
    return this.#screen.current?.hasEnded ?? false;
  }

  /** Called when the learner reaches today's free watch limit. */
  pauseClassToShowWatchLimitBanner() {
    this.#screen.current?.startGreenScreenAnimation?.(false);
    this.#screen.current?.onPlayPauseChange?.(false);
  }

  override render() {
    const { store, key, isStreamed } = this.state;
    const { theme, ...session } = this.props;
    const { replay, isLiveMentoring, liveClassClickSource = 'unknown', goToScreen = () => {} } = session;
    const lesson = this.#lesson;
    const Screen = classScreens[chooseScreen(session, lesson)];
    return (
      <Provider store={store}>
        <PlayerThemeProvider value={theme === THEME.DARK && !isLiveMentoring ? DarkMode : LightMode}>
          <DeviceStatusBar hidden />
          <View style={STYLES.room}>
            <Screen
              {...session}
              isDownloaded={session.isDownloaded && !isStreamed}
              key={key}
              ref={this.#screen}
              preprocessorKey={key}
              lessonData={lesson}
              janusData={this.#janusData}
              name={readText(lesson.name)}
              chatId={replay ? session.chatId : readText(lesson.uid)}
              doubtQuestionImageUrl={readText(lesson.doubtImage)}
              doubtType={session.dbEventData}
              liveClassClickSource={liveClassClickSource}
              goToScreen={goToScreen}
              onRetry={this.#retry}
              goBack={this.#goBack}
            />
          </View>
        </PlayerThemeProvider>
      </Provider>
    );
  }
}

const STYLES = StyleSheet.create({ room: { flex: 1, flexDirection: 'row' } });
