/*
 * Draws a centred row of page marks as dots, flat bars or story bars, and keeps no page number of
 * its own. With `exp` it returns early with one `StoryBar` per page, of which the one at
 * `activeDot` runs a timed fill. A completed fill calls `onNext`, and the owner must then raise
 * `activeDot` to start the next bar.
 */
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { memo, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { circle } from '../primitives/circle';
import { KvAnimated, KvEasing, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { SlidingFill } from '../status/SlidingFill';

interface Props {
  readonly noOfDots?: number;
  readonly activeDot?: number;
  /** Flat bars instead of dots. */
  readonly isBar?: boolean;
  readonly activeDotColor?: string;
  readonly inactiveDotColor?: string;
  /** Marks the current page by opacity. */
  readonly isPlanExp?: boolean;
  /** Story-style bars for dark or coloured backgrounds; the current one fills over a few seconds. */
  readonly exp?: boolean;
  /** Called when the current bar is full. Without it the bar doesn't animate. */
  readonly onNext?: () => void;
  /** Reduces the side margins of the story-style bars. */
  readonly defaultZelraExp?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** Page indicator. */
export const PagerDots = memo(function PagerDots(props: Props) {
  const { noOfDots = 0, activeDot = 0, isBar, isPlanExp, exp, onNext, style } = props;
  const { colors } = useKvTheme();
  const { activeDotColor = colors.heading, inactiveDotColor = colors.halfGrey } = props;
  // A negative `activeDot` hides the whole indicator, while one past the last page draws every
  // mark as inactive.
  const pages = Array.from({ length: activeDot < 0 ? 0 : noOfDots }, (_, page) => page);
  const screenWidth = deviceUtils.getScreenWidth();

  if (exp) {
    const edge = props.defaultZelraExp ? T.SPACING_SMALL : T.SPACING_LARGE;
    // The edges and the gaps between bars are taken off first: on a screen 400 wide with edges of
    // 20, gaps of 4 and 3 pages, each bar gets (400 - 40 - 8) / 3, about 117. Without pages the
    // division yields no usable width, but no bar is drawn either.
    const width = (screenWidth - 2 * edge - (noOfDots - 1) * T.SPACING_TINY) / noOfDots;
    return (
      <KvView style={[STYLES.row, style]}>
        {pages.map((page) => (
          <StoryBar key={page} width={width} isFilling={page === activeDot} onFull={onNext} />
        ))}
      </KvView>
    );
  }

  const shape = isBar
    ? [STYLES.bar, { width: screenWidth / noOfDots - 2 * T.SPACING_TINY }]
    : circle(Math.round(scaledSize(6)));
  return (
    <KvView style={[STYLES.row, style]}>
      {pages.map((page) => {
        const isActive = page === activeDot;
        const backgroundColor = isActive ? activeDotColor : inactiveDotColor;
        const opacity = isPlanExp && !isActive ? 0.2 : 1;
        return <KvView key={page} style={[shape, { backgroundColor, opacity }]} />;
      })}
    </KvView>
  );
});

interface StoryBarProps {
  readonly width: number;
  readonly isFilling: boolean;
  readonly onFull?: () => void;
}

function StoryBar({ width, isFilling, onFull }: StoryBarProps) {
  const [share] = useState(() => new KvAnimated.Value(0));
  // Calls the latest `onFull` without making it a dependency of the effect below, where an inline
  // callback would restart the fill on every render of the owner.
  const finish = useEffectEvent(() => onFull?.());
  const isRunning = isFilling && onFull !== undefined;
  useEffect(() => {
    // Rewinds before the check, so that a bar that becomes current again doesn't start from where
    // it was stopped.
    share.setValue(0);
    if (!isRunning) return undefined;
    const fill = KvAnimated.timing(share, {
      toValue: 1,
      duration: STORY_TIME,
      easing: KvEasing.bezier(0, 0, 0.58, 1),
      useNativeDriver: hasNativeDriver,
    });
    // Stopping the animation also ends it, but with `finished` false, so leaving a page early or
    // unmounting doesn't request the next one.
    fill.start(({ finished }) => finished && finish());
    return () => fill.stop();
  }, [share, isRunning]);
  return (
    <KvView style={[STYLES.story, { width }]}>
      {isFilling && <SlidingFill share={share} width={width} style={STYLES.storyFill} />}
    </KvView>
  );
}

/** How long a page of a story is shown, in milliseconds. */
const STORY_TIME = 6000;

/**
 * The row's `gap` is part of the width calculations in `PagerDots`, so change them together.
 */
const STYLES = {
  row: { flexDirection: 'row', justifyContent: 'center', gap: T.SPACING_TINY },
  bar: { height: scaledSize(4), borderRadius: scaledSize(21) },
  story: {
    height: scaledSize(2),
    borderRadius: T.BORDER_RADIUS_MINIMUM,
    overflow: 'hidden',
    backgroundColor: 'rgba(255, 255, 255, 0.2)',
  },
  storyFill: { borderRadius: T.BORDER_RADIUS_MINIMUM, backgroundColor: T.COLOR_WHITE },
} as const;
