/*
 * Renders a tab bar and, beneath it, a padded box for whatever children the parent passes. `Tabs`
 * hands its props whole to `TabRow`, which picks each tab's colours and reports presses by index.
 * Up to three tabs share the width equally; with more, the bar scrolls sideways and
 * `useActiveInView` uses the measured tab positions to bring the active one into sight. A press
 * changes nothing by itself: the parent has to pass a new `active` and new children.
 */
import { type ComponentRef, type ReactNode, useEffect, useRef } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { P, Span } from '../primitives/texts';

interface Props {
  readonly tabs?: readonly string[];
  readonly active?: number;
  readonly onPress?: (index: number) => void;
  /** A small badge beside each label, one for each tab. */
  readonly subtexts?: readonly string[];
  readonly showTabs?: boolean;
  readonly showTabsContent?: boolean;
  readonly requireSidePaddingOnContent?: boolean;
  readonly removeTopPaddingOnContent?: boolean;
  /** When false, the active tab is green and the others use regular text. */
  readonly notGreenTabs?: boolean;
  readonly activeTabColor?: string;
  readonly inactiveTabTextColor?: string;
  readonly backgroundColor?: string;
  readonly borderRadius?: number;
  readonly elevation?: number;
  readonly tabHorizontalPadding?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly tabHeadStyle?: StyleProp<ViewStyle>;
  readonly activeHeadStyle?: StyleProp<ViewStyle>;
  readonly inactiveTabTextStyle?: StyleProp<TextStyle>;
  readonly contentStyle?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

/** A row of text tabs above the active tab's content. The parent controls which tab is active. */
export function Tabs(props: Props) {
  // `tabHorizontalPadding` is applied after `style`, so even its default of 0 replaces a
  // `paddingHorizontal` given there.
  const { showTabs = true, showTabsContent = true, tabHorizontalPadding = 0, style } = props;
  // Both flags add their styles after `contentStyle` and so win over the same properties in it.
  // Removing the top padding leaves the bottom half of the box's `paddingVertical` in place.
  const { requireSidePaddingOnContent = true, removeTopPaddingOnContent = false } = props;
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[style, { paddingHorizontal: tabHorizontalPadding }]}>
      {showTabs && <TabRow {...props} />}
      {showTabsContent && (
        <KvView
          style={[
            styles.content,
            props.contentStyle,
            requireSidePaddingOnContent && styles.contentSides,
            removeTopPaddingOnContent && styles.contentTop,
          ]}
        >
          {props.children}
        </KvView>
      )}
    </KvView>
  );
}

function TabRow(props: Props) {
  const { tabs = [], active = 0, onPress, subtexts, notGreenTabs = true } = props;
  const { backgroundColor, borderRadius = 0, elevation = 0 } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Three tabs or fewer get equal widths and labels of up to two lines. From four on, each tab is
  // as wide as its one-line label needs and grows only when the bar has room to spare.
  const scrolls = tabs.length > 3;
  // `bar` is attached only to the scroll view. In the fixed layout positions are still recorded,
  // but the ref stays null and the scroll calls do nothing.
  const { bar, keepPlace } = useActiveInView(active);

  const { dark, colors } = theme;
  // `activeTabColor` counts only while `notGreenTabs` is true; otherwise the theme's success
  // colour is used whatever the parent passed.
  const activeColor = notGreenTabs ? (props.activeTabColor ?? colors.heading) : colors.success;
  // `||` instead of `??`, because a false flag has to fall through to the theme colour just as a
  // missing override does.
  const inactiveColor = (notGreenTabs && props.inactiveTabTextColor) || colors.textSecondary;
  // Inactive tabs keep an underline of the same thickness as the active one, so the heads don't
  // change height when the selection moves. In the dark theme it takes the background colour.
  const line = dark ? colors.bg : colors.dividerLight;

  // Labels are the React keys, so they must be unique within a bar. A tab whose label changes is
  // mounted anew and measured again.
  const tabButtons = tabs.map((label, index) => {
    const isActive = index === active;
    const color = isActive ? activeColor : inactiveColor;
    // `subtexts` may be missing or shorter than `tabs`; a tab without a text gets no badge.
    const badge = subtexts?.[index];
    return (
      <KvTouchable
        key={label}
        accessibilityRole="tab"
        accessibilityState={{ selected: isActive }}
        onPress={() => onPress?.(index)}
        onLayout={({ nativeEvent }) => keepPlace(index, nativeEvent.layout.x)}
        style={scrolls ? styles.scrollingTab : styles.fixedTab}
        testId={`practice_question_response_${label}_tab`}
      >
        <KvView
          style={[
            styles.headBox,
            { borderBottomColor: isActive ? activeColor : line },
            props.tabHeadStyle,
            isActive && props.activeHeadStyle,
            { paddingHorizontal: scrolls ? T.SPACING_SMALL : 0 },
          ]}
        >
          <P
            text={label}
            numberOfLines={scrolls ? 1 : 2}
            bold={notGreenTabs}
            style={[styles.label, { color }, notGreenTabs && !isActive && props.inactiveTabTextStyle]}
          />
          {badge ? (
            <Span
              text={badge}
              style={
                notGreenTabs
                  ? [styles.badge, isActive && { backgroundColor: activeColor, color: colors.white }]
                  : [styles.plainBadge, { color }]
              }
            />
          ) : null}
        </KvView>
      </KvTouchable>
    );
  });

  const barStyle = [styles.bar, { backgroundColor, borderRadius, elevation }];
  return scrolls ? (
    <KvScrollView
      ref={bar}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={barStyle}
      contentContainerStyle={styles.scrollingBar}
    >
      {tabButtons}
    </KvScrollView>
  ) : (
    <KvView accessibilityRole="tablist" style={barStyle}>
      {tabButtons}
    </KvView>
  );
}

/** Scrolls the bar to the active tab, keeping the end of the previous tab visible. */
function useActiveInView(active: number) {
  const bar = useRef<ComponentRef<typeof KvScrollView>>(null);
  // The left edge of each tab by index, filled in as layouts arrive. It is a ref because recording
  // a position needs no new render.
  const places = useRef<number[]>([]);

  const show = (index: number, animated: boolean) => {
    // Undefined until the tab has been laid out. A request made before that is dropped here, and
    // `keepPlace` does the scroll once the position is known.
    const x = places.current[index];
    // Stops short of the tab by the margin that shows the previous one. The first tab sits at 0,
    // where the subtraction would go negative, so the result is held at 0.
    if (x !== undefined) bar.current?.scrollTo({ x: Math.max(0, x - T.SPACING_XLARGE), animated });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll only when the active tab changes
  useEffect(() => show(active, true), [active]);

  return {
    bar,
    keepPlace(index: number, x: number) {
      places.current[index] = x;
      // Places the active tab without animation when it is first measured, and again if a layout
      // change moves it. Other tabs only have their position stored.
      if (index === active) show(index, false);
    },
  };
}

/**
 * One set of styles serves both components: `Tabs` takes the content entries and `TabRow` the
 * rest.
 */
const sheets = themedSheets((colors) => ({
  bar: { flexDirection: 'row', flexGrow: 0, flexShrink: 0, minHeight: T.BUTTON_HEIGHT_DEFAULT },
  scrollingBar: { flexGrow: 1 },
  fixedTab: { flex: 1 },
  scrollingTab: { flexGrow: 1 },
  headBox: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: T.SPACING_DWARF,
  },
  label: { flexShrink: 1, paddingHorizontal: T.SPACING_MINIMUM, textAlign: 'center' },
  badge: {
    minWidth: T.SPAN_LINE_HEIGHT + 2 * T.SPACING_MINIMUM,
    marginLeft: T.SPACING_MINIMUM,
    padding: T.SPACING_MINIMUM,
    textAlign: 'center',
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    backgroundColor: colors.cardBgV1,
    color: colors.iconInactive,
  },
  plainBadge: { marginLeft: T.SPACING_MINIMUM },
  content: { paddingVertical: T.SPACING_SMALL, backgroundColor: colors.bg },
  contentSides: { paddingHorizontal: T.SPACING_SMALL },
  contentTop: { paddingTop: 0 },
}));
