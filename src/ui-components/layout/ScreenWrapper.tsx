import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { DeviceStatusBar } from '@kovani/platform/ui/statusBar';
import { createContext, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { AnalyticsComponent, KvView, type ThemedProps, withKvTheme } from '../primitives/KvPrimitives';

/** True below a tab bar that stands under its screens and so takes no room of theirs. */
export const TabBarInFlow = createContext(false);

/** What a screen says of the bars around it. The frame fills the room that they leave, so it needs none of it. */
interface SurroundingBars {
  readonly toolbarHeight?: number;
  readonly hideToolbar?: boolean;
  readonly includeStatusBarHeight?: boolean;
  readonly headerProps?: object;
}

interface Props extends ThemedProps, SurroundingBars {
  /** Keeps the bottom clear for a bar that floats over the screen. */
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

/** The outer frame of a screen: its ground and the phone's status bar. */
export const ScreenWrapper = withKvTheme(ScreenWrapperView);
