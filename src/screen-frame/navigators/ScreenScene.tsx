/*
 * Draws one screen route: its header, and below it the lazily loaded screen, a placeholder while
 * loading, or a failure view with a retry. One navigation object is made per scene and handed to
 * the header, the screen and two contexts. Because that object never changes, new parameters reach
 * the header without touching the screen.
 */
import { createNavigation } from '@kovani/app/navigation/createNavigation';
import { PageContext } from '@kovani/app/navigation/pageGoal';
import type { ScreenComponent, ScreenProps, ScreenRoute } from '@kovani/app/navigation/types';
import type { RouteParams, RouteRecord } from '@kovani/app/router/types';
import type { NavRootState } from '@kovani/app/store/slices/nav';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { TabBarInFlow } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { lockToLandscape, lockToPortrait } from '@kovani/platform/device/orientation';
import { ErrorBoundary } from '@kovani/platform/telemetry/ErrorBoundary';
import { ScreenFocusContext } from '@kovani/platform/ui/ScreenFocus';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { useTimeout } from '@kovani/platform/useTimeout';
import { memo, useContext, useEffect, useMemo, useState } from 'react';
import { useStore } from 'react-redux';
import { StackHeader } from '../headers/StackHeader';
import { useScreen } from './useScreen';

interface Props {
  readonly entry: ScreenRoute<string>;
  readonly route: RouteRecord;
  readonly isShown: boolean;
  readonly opensAbove: boolean;
}

/** A screen and its header. Changing a parameter re-renders only the header. */
export function ScreenScene({ entry, route, isShown, opensAbove }: Props) {
  const theme = useKvTheme();
  // True for the first screen of a tab while the tab bar shows. A screen pushed over another has
  // `opensAbove` set and so doesn't count.
  const isTabRoot = useContext(TabBarInFlow) && !opensAbove;
  const store = useStore<NavRootState & UserRootState>();
  // Made once per mounted scene. A new object on each render would defeat the memoized element
  // below.
  const [navigation] = useState(() => createNavigation(store, route));
  const { Screen, hasFailed, retry } = useScreen(entry.load);
  // Must be the same component on each render, since React remounts an element whose type changes.
  const Placeholder = entry.getPlaceholder?.() ?? LateLoader;
  // React skips an element that is identical to the last one, so the screen isn't rendered again
  // with this component. Undefined until the module has loaded, which selects the fallback below.
  const screen = useMemo(() => Screen && <Screen navigation={navigation} />, [Screen, navigation]);
  // Turns false when the route is covered, so the cleanup restores portrait; on return the effect
  // locks to landscape again.
  const isLandscape = entry.isLandscape === true && isShown && Screen !== undefined;
  useEffect(() => {
    if (!isLandscape) return undefined;
    // Runs after the screen's own mount, which locks to portrait.
    lockToLandscape();
    return lockToPortrait;
  }, [isLandscape]);

  return (
    <PageContext value={navigation}>
      {/* Android flattens a plain view, and the header's `zIndex` would then lift it over drawers and sheets. */}
      <KvView collapsable={false} style={[FILL, !entry.isSheet && { backgroundColor: theme.colors.bg }]}>
        {entry.isFullScreen && isShown && <DeviceStatusBar hidden />}
        {!entry.isFullScreen && !entry.isSheet && (
          <RouteHeader
            navigation={navigation}
            entry={entry}
            Screen={Screen}
            params={route.params}
            isTabRoot={isTabRoot}
          />
        )}
        <ErrorBoundary isDark={theme.dark}>
          <ScreenFocusContext value={navigation}>
            {screen ??
              (hasFailed ? <FailureView text={CONNECTION_FAILURE} onRetry={retry} /> : <Placeholder />)}
          </ScreenFocusContext>
        </ErrorBoundary>
      </KvView>
    </PageContext>
  );
}

interface HeaderProps extends ScreenProps {
  readonly entry: ScreenRoute<string>;
  readonly Screen: ScreenComponent | undefined;
  /** Only triggers a re-render; the header reads the parameters through `navigation`. */
  readonly params: RouteParams;
  readonly isTabRoot: boolean;
}

/**
 * The screen's own options come before those of the entry. While the module loads, `Screen` is
 * undefined and only the entry's options can fill the header.
 */
const RouteHeader = memo(function RouteHeader({ navigation, entry, Screen, isTabRoot }: HeaderProps) {
  return (
    <StackHeader
      navigation={navigation}
      isTabRoot={isTabRoot}
      sources={[Screen?.navigationOptions, entry.navigationOptions]}
    />
  );
});

/** Most screens load so fast that a spinner would only flicker. */
const SPINNER_DELAY = 300;

/**
 * Draws nothing until the delay has passed. A screen that arrives sooner replaces it before a
 * spinner appears.
 */
function LateLoader() {
  const [isLate, setLate] = useState(false);
  useTimeout(() => setLate(true), SPINNER_DELAY);
  return isLate && <ScreenLoader />;
}

const FILL = { flex: 1 } as const;
