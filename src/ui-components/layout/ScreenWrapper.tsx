import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { createContext, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { AnalyticsComponent, KvView, type ThemedProps, withKvTheme } from '../primitives/KvPrimitives';

/** True inside a tab navigator whose bar is laid out below its screens instead of overlapping them. */
export const TabBarInFlow = createContext(false);

/** Props that describe the bars around a screen. Unused: the wrapper fills whatever space is left. */
interface SurroundingBars {
  readonly toolbarHeight?: number;
  readonly hideToolbar?: boolean;
  readonly includeStatusBarHeight?: boolean;
  readonly headerProps?: object;
}

interface Props extends ThemedProps, SurroundingBars {
  /** Reserves bottom space for a bar that floats over the screen. */
  readonly bottombar?: boolean;
  readonly statusBarColor?: string;
  readonly style?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

class ScreenWrapperView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'screen_wrapper', 'Component Name': 'ScreenWrapper' };
  }

  override render() {
    const { theme, bottombar, statusBarColor = theme.colors.darkBg, style, children } = this.props;
    return (
      <TabBarInFlow.Consumer>
        {(hasTabBar) => (
          <KvView
            // Flattened, the background would cover a child with a negative `zIndex`.
            collapsable={false}
            style={[
              { flex: 1, backgroundColor: theme.colors.bgV1 },
              bottombar && !hasTabBar && { paddingBottom: scaledSize(54) },
              style,
            ]}
          >
            <DeviceStatusBar color={statusBarColor} />
            {children}
          </KvView>
        )}
      </TabBarInFlow.Consumer>
    );
  }
}

/** A screen's root view: background and status bar. */
export const ScreenWrapper = withKvTheme(ScreenWrapperView);
