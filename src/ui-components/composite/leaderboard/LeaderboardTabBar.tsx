/*
 * Draws the routes of a tab navigator as a segmented control. The bar keeps no state: a tap only
 * asks `navigation` to change the route, and the highlight moves when a new `index` arrives. The
 * single tab knows nothing of navigation, so it can also serve where a plain callback switches the
 * content.
 */
import { readOptionalText } from '@kovani/platform/read';
import type { TopTabBarProps } from '../../controls/TopTabs';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H3 } from '../../primitives/texts';

interface TabProps {
  readonly label: string;
  readonly active: boolean;
  readonly onPress: () => void;
}

export function LeaderboardTab({ label, active, onPress }: TabProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable
      role="tab"
      aria-selected={active}
      style={[styles.tab, active && styles.active]}
      onPress={onPress}
    >
      <H3 text={label} numberOfLines={1} style={!active && styles.inactive} />
    </KvTouchable>
  );
}

/** Tabs in the form of a segmented control, for `TopTabs`. */
export function LeaderboardTabBar({ navigationState: { routes, index }, navigation }: TopTabBarProps) {
  // `routeName` is the React key, the target of the tap and the label when a route has no title,
  // so it must be unique within the bar.
  return (
    <KvView style={sheets(useKvTheme()).bar}>
      {routes.map(({ routeName, params }, place) => (
        <LeaderboardTab
          key={routeName}
          label={readOptionalText(params.title) ?? routeName}
          active={place === index}
          onPress={() => navigation.navigate(routeName)}
        />
      ))}
    </KvView>
  );
}

/**
 * `flex: 1` on the tabs gives them equal widths whatever their labels, which are cut to one line.
 */
const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    margin: T.SPACING_SMALL,
    padding: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_HUGE,
    backgroundColor: colors.cardBgV1,
  },
  tab: { flex: 1, alignItems: 'center', padding: T.SPACING_TINY, borderRadius: T.BORDER_RADIUS_BIG },
  active: { backgroundColor: colors.white },
  inactive: { color: colors.textSecondaryV2 },
}));
