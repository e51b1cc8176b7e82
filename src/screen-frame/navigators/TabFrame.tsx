/*
 * Lays out a tab navigator: the scenes fill the space above a bar of buttons. The active tab, its
 * badge and whether the bar shows are all derived from the route level by route name. A press runs
 * the tab's own handler and then either dispatches a navigation, which returns here as a new
 * level, or reports that the page is unavailable.
 */
import { showPageUnavailable } from '@kovani/app/navigation/operations/opens';
import type { Navigator, Tab } from '@kovani/app/navigation/types';
import { navigate } from '@kovani/app/router/actions';
import type { RouteLevel, RouteRecord } from '@kovani/app/router/types';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { TabBarInFlow } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvStyleSheet,
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readOptionalText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, type ReactNode } from 'react';
import { useDispatch } from 'react-redux';
import { useBar } from '../visibleBars';

interface Props {
  readonly navigator: Navigator;
  readonly level: RouteLevel;
  readonly children: ReactNode;
}

/** The selected tab's screens and the tab bar. */
export function TabFrame({ navigator, level, children }: Props) {
  const { tabs = [], routes } = navigator;
  const theme = useKvTheme();
  // Tabs are matched by name, since `level.index` counts routes and not tabs.
  const active = level.routes[level.index]?.routeName;
  // The bar is shown unless the active tab sets `isBarVisible` to false. A route without a tab
  // entry also keeps it.
  const isBarVisible = tabs.find(({ routeName }) => routeName === active)?.isBarVisible ?? true;
  // Called on each render, outside the condition below, as hooks must be; hiding the bar is passed
  // on too.
  useBar('tabBar', isBarVisible);

  return (
    <KvView style={FILL}>
      <KvView style={FILL}>
        <TabBarInFlow value={isBarVisible}>{children}</TabBarInFlow>
      </KvView>
      {isBarVisible && (
        <KvView role="tablist" style={sheets(theme).bar}>
          {tabs.map((tab) => (
            <TabButton
              key={tab.routeName}
              tab={tab}
              isActive={tab.routeName === active}
              badge={badgeOf(level.routes.find(({ routeName }) => routeName === tab.routeName))}
              hasRoute={Object.hasOwn(routes, tab.routeName)}
            />
          ))}
        </KvView>
      )}
    </KvView>
  );
}

/** A tab's root screen sets the tab's badge with the `tabBarBadge` parameter. */
const badgeOf = (route: RouteRecord | undefined) => readOptionalText(route?.routes?.[0]?.params.tabBarBadge);

interface TabButtonProps {
  readonly tab: Tab;
  readonly isActive: boolean;
  /**
   * Text even if the screen set a number: a parameter of 3 is read out as "Schedule, 3 new".
   */
  readonly badge: string | undefined;
  /**
   * A tab can be listed without a registered route. Its button is still drawn, but a press only
   * shows a message.
   */
  readonly hasRoute: boolean;
}

/**
 * The badge arrives as text and not as the route record, so a change to another parameter of the
 * tab's screen leaves the button's props equal and the memo skips it.
 */
const TabButton = memo(function TabButton({ tab, isActive, badge, hasRoute }: TabButtonProps) {
  const { routeName, label, icon } = tab;
  const styles = sheets(useKvTheme());
  const dispatch = useDispatch();

  function choose() {
    // Runs before the route check, so a tab without a route still gets its handler called.
    tab.onPress?.();
    if (hasRoute) dispatch(navigate({ routeName }));
    else showPageUnavailable();
  }

  return (
    <KvTouchable
      accessibilityRole="tab"
      aria-selected={isActive}
      aria-label={badge ? `${label}, ${badge} new` : label}
      onPress={choose}
      style={styles.tab}
    >
      <Icon
        kvIcon
        name={icon}
        size="bottomBar"
        color={isActive ? 'heading' : 'inactive_v1'}
        style={{ marginBottom: -4, opacity: isActive ? 1 : T.TAB_OPACITY }}
      />
      <KvText numberOfLines={1} style={[styles.label, isActive && styles.activeLabel]}>
        {label}
      </KvText>
      {badge && (
        <KvView style={styles.badge}>
          <KvText style={styles.badgeText}>{badge}</KvText>
        </KvView>
      )}
    </KvTouchable>
  );
});

const FILL = { flex: 1 } as const;

/**
 * The badge hangs just right of the tab's centre: in a tab 80 wide, its left edge is at 40 + 6 =
 * 46. Equal `minWidth` and `height` of 16 with a radius of 8 make a circle for a single digit,
 * while longer text widens it into a pill.
 */
const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    height: scaledSize(52),
    backgroundColor: colors.bg,
    borderTopWidth: KvStyleSheet.hairlineWidth,
    borderTopColor: colors.divider,
  },
  tab: { flex: 1, minWidth: 44, alignItems: 'center', justifyContent: 'center' },
  label: {
    marginTop: 6,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.fontSize11,
    lineHeight: T.fontSize14,
    color: colors.inactiveColorV1,
  },
  activeLabel: { color: colors.heading },
  badge: {
    position: 'absolute',
    top: 4,
    left: '50%',
    marginLeft: 6,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.error,
  },
  badgeText: { fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: 10, lineHeight: 14, color: colors.whitePure },
}));
