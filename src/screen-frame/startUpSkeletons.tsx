import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

/** Skeleton of the home header. */
export function HomeHeaderSkeleton() {
  const { colors } = useKvTheme();
  const shimmerPosition = useShimmerPosition();
  // Both halves are hidden from screen readers; the body skeleton is the one that announces
  // loading.
  return (
    <KvView style={[STYLES.header, { backgroundColor: colors.bg }]}>
      <KvView aria-hidden style={STYLES.headerLeft}>
        <Icon kvIcon name="menu" color="disabled" style={STYLES.headerIcon} />
        <Shimmer shimmerPosition={shimmerPosition} style={STYLES.heading} />
      </KvView>
      <KvView aria-hidden style={STYLES.headerRight}>
        <Icon kvIcon name="search" color="disabled" size="bottomBar" style={STYLES.headerIcon} />
        <Shimmer shimmerPosition={shimmerPosition} style={STYLES.avatar} />
      </KvView>
    </KvView>
  );
}

/** Skeleton of the menu tiles and the "continue watching" row. */
export function HomeBodySkeleton() {
  const { colors } = useKvTheme();
  const shimmerPosition = useShimmerPosition();
  // `accessible` makes the whole body a single element for screen readers, read as "Loading"
  // instead of block by block. The tiles form three rows of two.
  return (
    <KvView
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel="Loading"
      style={[STYLES.body, { backgroundColor: colors.bg }]}
    >
      <KvView style={STYLES.tiles}>
        {[1, 2, 3].map((row) => (
          <KvView key={row} style={STYLES.row}>
            <Shimmer shimmerPosition={shimmerPosition} style={STYLES.tile} />
            <Shimmer shimmerPosition={shimmerPosition} style={STYLES.tile} />
          </KvView>
        ))}
      </KvView>
      <KvView style={STYLES.cards}>
        <KvView style={STYLES.title}>
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.titleText} />
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.seeAll} />
        </KvView>
        <KvView style={STYLES.row}>
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.card} />
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.nextCard} />
        </KvView>
      </KvView>
    </KvView>
  );
}

/** Skeleton of the tab bar. */
export function TabBarSkeleton() {
  const { colors } = useKvTheme();
  const shimmerPosition = useShimmerPosition();
  // Pinned to the bottom by its style, so it takes no room in the layout and lies over whatever is
  // there.
  return (
    <KvView style={[STYLES.tabBar, { backgroundColor: colors.bg, borderTopColor: colors.divider }]}>
      {[1, 2, 3, 4, 5].map((tab) => (
        <KvView key={tab} style={STYLES.tab}>
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.tabIcon} />
          <Shimmer shimmerPosition={shimmerPosition} style={STYLES.tabText} />
        </KvView>
      ))}
    </KvView>
  );
}

/**
 * Declared above `STYLES`, which spreads it while the module is being evaluated; a later `const`
 * would throw.
 */
const ROUNDED = { borderRadius: T.BORDER_RADIUS };
/**
 * Halved for the radius below, which makes a circle: a size of 22 gets a radius of 11.
 */
const AVATAR_SIZE = T.ICON_SIZE_SMALL_ORIGINAL - 2;

/**
 * The flex values 3 and 1 split the header, giving 300 and 100 on a width of 400. In the heading's
 * height only the 18 is scaled, while the 10 stays fixed. The first card fills its row, so the
 * next one starts past the row's end, in the side margin, and the body's `overflow` cuts off the
 * rest. With a margin of 16 and a gap of 4, a strip of 12 would peek in, hinting at a row that
 * scrolls.
 */
const STYLES = {
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: T.SPACING_XXLARGE,
    paddingVertical: T.SPACING_SMALL_ORIGINAL,
  },
  headerLeft: { flex: 3, flexDirection: 'row', alignItems: 'center' },
  headerRight: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  headerIcon: { padding: T.SPACING_SMALL_ORIGINAL },
  heading: { ...ROUNDED, width: scaledSize(98), height: scaledSize(18) + 10 },
  avatar: { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: AVATAR_SIZE / 2, marginRight: 22 },

  body: { flex: 1, overflow: 'hidden', paddingVertical: T.SPACING_MID },
  tiles: { gap: T.SPACING_TINY, marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_XXLARGE },
  tile: { ...ROUNDED, flex: 1, height: T.ICON_SIZE_SMALL + 2 * T.SPACING_SMALL },
  row: { flexDirection: 'row', gap: T.SPACING_TINY },
  cards: { gap: T.SPACING_TINY, marginHorizontal: T.SPACING_SMALL },
  title: { flexDirection: 'row', justifyContent: 'space-between' },
  titleText: { ...ROUNDED, width: scaledSize(150), height: scaledSize(16) },
  seeAll: { ...ROUNDED, width: scaledSize(40), height: scaledSize(16) },
  card: { ...ROUNDED, width: '100%', height: scaledSize(240) },
  nextCard: { ...ROUNDED, width: T.SPACING_SMALL, height: scaledSize(240) },

  tabBar: {
    position: 'absolute',
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    height: T.SPACING_XXLARGE_ORIGINAL,
    paddingHorizontal: T.SPACING_MINIMUM,
    elevation: T.SHADOW_ELEVATION,
    borderTopWidth: KvStyleSheet.hairlineWidth,
  },
  tab: { flex: 1, alignItems: 'center' },
  tabIcon: {
    ...ROUNDED,
    width: T.ICON_SIZE_SMALL_ORIGINAL,
    height: T.ICON_SIZE_SMALL_ORIGINAL,
    marginBottom: T.SPACING_DWARF_ORIGINAL,
  },
  tabText: { ...ROUNDED, width: T.LOADING_TAB_TEXT_WIDTH, height: T.LOADING_TAB_TEXT_HEIGHT },
} as const;
