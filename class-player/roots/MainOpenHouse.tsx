import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { ActionDialog } from '@kovani/class-player/open-house/dialogs/ActionDialog';
import { OpenHouseFeedbackScreen } from '@kovani/class-player/open-house/feedback/OpenHouseFeedbackScreen';
import { OpenHouseFeedbackSubmittedScreen } from '@kovani/class-player/open-house/feedback/OpenHouseFeedbackSubmittedScreen';
import { openHouseInitialProps } from '@kovani/class-player/open-house/localMode';
import type { ScreenProps, Screens } from '@kovani/class-player/open-house/navigation';
import { OpenHouseNavigator } from '@kovani/class-player/open-house/OpenHouseNavigator';
import { OpenHouseRoomScreen } from '@kovani/class-player/open-house/room/OpenHouseRoomScreen';
import { isRoomExpected } from '@kovani/class-player/open-house/selectors';
import { startSession } from '@kovani/class-player/requests/startSession';
import { fetchDataFromAsyncStorage } from '@kovani/class-player/storage/playerStorage';
import { setIsAsyncStorageDataFetched } from '@kovani/class-player/store/commonActions';
import { PlayerThemeProvider } from '@kovani/class-player/theme/ThemeContext';
import { DarkMode, LightMode, THEME } from '@kovani/class-player/theme/themes';
import { keepScreenOn } from '@kovani/platform/device/keepScreenOn';
import { onHostEvent } from '@kovani/platform/host';
import { isRecord, readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { ErrorBoundary } from '@kovani/platform/telemetry/ErrorBoundary';
import type { Subscription } from '@kovani/platform/types';
import { SafeArea } from '@kovani/platform/ui/SafeArea';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { Component } from 'react';
import { Provider } from 'react-redux';
import { startOpenHouseAnalytics } from './classAnalytics';
import { configureOpenHouseStore } from './configureOpenHouseStore';
import { readRecordOrJson } from './session';

const SCREENS: Screens = {
  Home: OpenHouseRoomScreen,
  Feedback: OpenHouseFeedbackScreen,
  FeedbackSubmission: OpenHouseFeedbackSubmittedScreen,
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
  #stopWaiting?: () => void;

  readonly #launch = readFlag(this.props.isLocal)
    ? { ...openHouseInitialProps(), ...this.props }
    : this.props;

  readonly #screenProps: ScreenProps = {
    ...this.#launch,
    lessonData: readRecordOrJson(this.#launch.lessonData),
    user: readRecordOrJson(this.#launch.user),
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
    this.#keepScreenOn();
    this.#stopWaiting = this.#store.subscribe(this.#keepScreenOn);
  }

  override componentWillUnmount() {
    this.#themeEvent?.remove();
    this.#stopWaiting?.();
    keepScreenOn(this, false);
    SegmentEventManager.cleanup();
  }

  /** A room that sounds goes on when the phone is dark; one that has yet to begin might not. */
  readonly #keepScreenOn = () => keepScreenOn(this, isRoomExpected(this.#store.getState()));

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
