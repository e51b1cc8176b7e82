import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { ActionDialog } from '@kovani/class-player/open-house/dialogs/ActionDialog';
import type { RouteProps, ScreenProps, Screens } from '@kovani/class-player/open-house/navigation';
import { OpenHouseNavigator } from '@kovani/class-player/open-house/OpenHouseNavigator';
import { startSession } from '@kovani/class-player/requests/startSession';
import { fetchDataFromAsyncStorage } from '@kovani/class-player/storage/playerStorage';
import { setIsAsyncStorageDataFetched } from '@kovani/class-player/store/commonActions';
import { PlayerThemeProvider } from '@kovani/class-player/theme/ThemeContext';
import { DarkMode, LightMode, THEME } from '@kovani/class-player/theme/themes';
import { leaveApp } from '@kovani/platform/device/backKey';
import { onHostEvent } from '@kovani/platform/host';
import { isRecord, readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { ErrorBoundary } from '@kovani/platform/telemetry/ErrorBoundary';
import type { Subscription } from '@kovani/platform/types';
import { SafeArea } from '@kovani/platform/ui/SafeArea';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { Component, useCallback } from 'react';
import { Provider } from 'react-redux';
import { ClosedRoom } from './ClosedRoom';
import { startOpenHouseAnalytics } from './classAnalytics';
import { configureOpenHouseStore } from './configureOpenHouseStore';
import { readRecordOrJson } from './session';

function ClosedOpenHouse({ screenProps: { goBack, lessonData } }: RouteProps) {
  const leave = useCallback(() => {
    goBack({ hasSessionEnded: true });
    leaveApp();
  }, [goBack]);
  return (
    <ClosedRoom
      title="This open house can't be opened yet"
      lessonTitle={readText(readRecord(lessonData).title)}
      onLeave={leave}
    />
  );
}

/** The room and feedback screens aren't implemented yet. */
const SCREENS: Screens = {
  Home: ClosedOpenHouse,
  Feedback: ClosedOpenHouse,
  FeedbackSubmission: ClosedOpenHouse,
  ActionDialog,
};

/** The host app sends either a theme name or a dark mode flag. */
const isDark = ({ theme, is_dark_mode_on }: UnknownRecord) =>
  theme === THEME.DARK || readFlag(is_dark_mode_on);

const isCallback = (value: unknown): value is ScreenProps['goBack'] => typeof value === 'function';

interface State {
  readonly isDark: boolean;
  /** Changes on every retry to remount the screens. */
  readonly attempt: number;
}

/** Root component of the audio rooms, launched and closed by the host app. */
export default class MainOpenHouse extends Component<UnknownRecord, State> {
  override state: State = { isDark: isDark(this.props), attempt: 0 };

  readonly #store = configureOpenHouseStore();
  readonly #storedFlags = fetchDataFromAsyncStorage('OPEN_HOUSE');
  #themeEvent?: Subscription;

  readonly #screenProps: ScreenProps = {
    ...this.props,
    lessonData: readRecordOrJson(this.props.lessonData),
    user: readRecordOrJson(this.props.user),
    onRetry: () => this.setState(({ attempt }) => ({ attempt: attempt + 1 }), this.#announceStoredFlags),
    goBack: isCallback(this.props.goBack) ? this.props.goBack : () => {},
  };

  constructor(launch: UnknownRecord) {
    super(launch);
    // Must run before the room mounts: it sends its first requests and events straight away.
    startSession({
      apiHost: readText(launch.apiHost),
      userId: readText(readRecord(this.#screenProps.user).uid),
    });
    startOpenHouseAnalytics(this.#screenProps);
  }

  override componentDidMount() {
    this.#themeEvent = onHostEvent('UpdateTheme', (change) =>
      this.setState({ isDark: isDark(isRecord(change) ? change : { theme: change }) }),
    );
    this.#announceStoredFlags();
  }

  override componentWillUnmount() {
    this.#themeEvent?.remove();
    SegmentEventManager.cleanup();
  }

  /** A retry resets the store, so this has to be dispatched again. */
  readonly #announceStoredFlags = async () => {
    await this.#storedFlags;
    this.#store.dispatch(setIsAsyncStorageDataFetched());
  };

  override render() {
    const { isDark, attempt } = this.state;
    const theme = isDark ? DarkMode : LightMode;
    return (
      <Provider store={this.#store}>
        <PlayerThemeProvider value={theme}>
          <DeviceStatusBar color={theme.BG_MAIN} content={isDark ? 'light' : 'dark'} />
          <SafeArea statusBarColor={theme.BG_MAIN} color={theme.BG_MAIN}>
            <ErrorBoundary isDark={isDark}>
              <OpenHouseNavigator key={attempt} screens={SCREENS} screenProps={this.#screenProps} />
            </ErrorBoundary>
          </SafeArea>
        </PlayerThemeProvider>
      </Provider>
    );
  }
}
