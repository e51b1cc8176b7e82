import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { move, type NavigationStore } from '@kovani/app/navigation/createNavigation';
import { navigateTo } from '@kovani/app/navigation/navigateTo';
import type { Navigator } from '@kovani/app/navigation/types';
import { back } from '@kovani/app/router/actions';
import { debugHelper } from '@kovani/app/services/debugHelper';
import { EVENT_BUS_OFFLINE_ONLINE_SWITCH, eventBus } from '@kovani/app/services/eventBus';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { selectIsDarkModeOn } from '@kovani/app/store/slices/constants';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { me, selectUser } from '@kovani/app/store/slices/user';
import { selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import type { RootState } from '@kovani/app/store/store';
import { withReason } from '@kovani/app/store/storeHelpers';
import { darkTheme, lightTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { GlobalMessage } from '@kovani/app/ui-components/overlays/GlobalMessage';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { type FailureTexts, FailureView } from '@kovani/app/ui-components/status/FailureView';
import { leaveApp, setRootBackHandler } from '@kovani/platform/device/backKey';
import { hideSplash } from '@kovani/platform/device/splash';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { SafeArea } from '@kovani/platform/ui/SafeArea';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useEffect, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { EventsJsonModal } from './EventsJsonModal';
import { App } from './navigators/App';
import { OfflineNotice } from './OfflineNotice';
import { HomeBodySkeleton, HomeHeaderSkeleton, TabBarSkeleton } from './startUpSkeletons';
import { useIsBarVisible } from './visibleBars';

/** Presses within this time count as one. */
const BACK_PRESS_TIME = 10;

/** Long enough for the next screen to render, so that no blank page shows. */
const SPLASH_TIME = 80;

const routesWithNotice = new Set([
  'Explore',
  'MyLibrarySpotifyVariation',
  'Account',
  'Schedule',
  'ZelraUnsubscribedHome',
  'Updates',
  'PracticeTab',
  'SpecialClasses',
]);
const routesWithZelraDownloads = new Set(['Schedule', 'ZelraUnsubscribedHome', 'Updates', 'PracticeTab']);

/** The root view: the navigator and the app-wide overlays. */
export function AppNavigationRoot({ navigator }: { readonly navigator: Navigator }) {
  const theme = useSelector(selectIsDarkModeOn) ? darkTheme : lightTheme;
  useBackNavigation();
  const { canDraw, failure, fetchUserData } = useLearner();
  useSplash(canDraw);
  // Remount the screens when the user changes, so that none keeps the previous user's data.
  const learnerUid = useSelector(selectLearnerUid);
  return (
    <ThemeProvider value={theme}>
      <DeviceStatusBar color={theme.colors.darkBg} content="light" />
      <SafeArea statusBarColor={theme.colors.darkBg} color={theme.colors.bg}>
        {canDraw ? (
          <App key={learnerUid} navigator={navigator} />
        ) : (
          <Waiting failure={failure} onRetry={fetchUserData} />
        )}
        <MessageBelowHeader />
        <OfflineMode />
        {debugHelper.isVisible() && <EventsJsonModal />}
      </SafeArea>
    </ThemeProvider>
  );
}

const MessageBelowHeader = () => <GlobalMessage isBelowClock={useIsBarVisible('testClock')} />;

interface WaitingProps {
  readonly failure: FailureTexts | undefined;
  readonly onRetry: () => void;
}

function Waiting({ failure, onRetry }: WaitingProps) {
  if (failure)
    return (
      <FailureView heading="Seems your internet connection is slow" text={failure.text} onRetry={onRetry} />
    );
  return (
    <KvView style={styles.fill}>
      <HomeHeaderSkeleton />
      <HomeBodySkeleton />
      <TabBarSkeleton />
    </KvView>
  );
}

/** Keeps the native splash screen up during the first route, which renders nothing. */
function useSplash(canDraw: boolean) {
  const isAtStart = useSelector((state: RootState) => selectCurrentRoute(state) === 'Main');
  useTimeout(hideSplash, canDraw && isAtStart ? undefined : SPLASH_TIME);
}

/** Goes back on back key presses that no screen has handled. */
function useBackNavigation() {
  const store = useStore<RootState>() as NavigationStore;
  useEffect(() => {
    let pending: ReturnType<typeof setTimeout> | undefined;
    setRootBackHandler(() => {
      pending ??= setTimeout(() => {
        pending = undefined;
        const { routes, index } = store.getState().nav;
        const routeName = routes[index]?.routeName;
        if (routeName) analyticsSender.sendScreenClose(routeName, '');
        if (!move(store, back())) leaveApp();
      }, BACK_PRESS_TIME);
      return true;
    });
    return () => {
      clearTimeout(pending);
      setRootBackHandler(undefined);
    };
  }, [store]);
}

/** Loads the signed-in user. Nothing renders without one, unless the phone is offline. */
function useLearner() {
  const dispatch = useRootDispatch();
  const hasUser = useSelector((state: RootState) => selectUser(state) !== null);
  const [isOffline, setOffline] = useState(false);
  const [failure, setFailure] = useState<FailureTexts>();

  const fetchUserData = async () => {
    setFailure(undefined);
    const [profile, getReason] = withReason(() => dispatch(me()));
    if (!(await profile)) setFailure({ text: getReason() });
  };

  const followConnection = useEffectEvent((isConnected: boolean) => {
    setOffline(!isConnected);
    if (isConnected && !hasUser) fetchUserData();
  });
  useEffect(() => {
    const connection = onConnectivityChange((isConnected) => followConnection(isConnected));
    return () => connection.remove();
  }, []);

  return { canDraw: hasUser || isOffline, failure, fetchUserData };
}

const switchOffline = (isOffline: boolean) => () =>
  eventBus.publish(EVENT_BUS_OFFLINE_ONLINE_SWITCH, isOffline);

function OfflineMode() {
  const store = useStore<RootState>() as NavigationStore;
  const currentRoute = useSelector(selectCurrentRoute) ?? '';
  const isDrawerOpen = useSelector(({ nav }: RootState) => nav.routes[nav.index]?.isDrawerOpen);
  const hasTabBar = useIsBarVisible('tabBar');
  const hasOfflineCard = useIsBarVisible('offlineCard');

  function sendToDownloads() {
    const isZelra = routesWithZelraDownloads.has(currentRoute);
    const [routeName, key] = isZelra
      ? (['ZelraDownloads', 'ZelraDownloadsScreen'] as const)
      : (['Content', 'MyLibraryContentScreen'] as const);
    const params = { type: T.DOWNLOADS, showOnlyDownloads: true, showZelraOnlyDownloads: isZelra };
    move(store, navigateTo({ routeName, key, params }));
  }

  return (
    <OfflineNotice
      showSnackBar={routesWithNotice.has(currentRoute) && !isDrawerOpen}
      hasOfflineCard={hasOfflineCard}
      goOnline={switchOffline(false)}
      goOffLine={switchOffline(true)}
      undoOfflineMode={switchOffline(false)}
      sendToDownloads={sendToDownloads}
      style={{ marginBottom: hasTabBar ? scaledSize(52) : 0 }}
    />
  );
}

const styles = { fill: { flex: 1 } } as const;
