/*
 * Draws a title bubble with a triangle that lines up with one tab of a neighbouring row. The tab's
 * place is worked out in percent, so nothing has to be measured. `isPointingUpwards` sets both the
 * side of the bubble where the triangle is laid out and its direction; left out, it points down
 * from below.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H2 } from '../primitives/texts';

interface Props {
  readonly title: string;
  /** Places the bubble below the tabs instead of above them. */
  readonly isPointingUpwards?: boolean;
  readonly tabsCount: number;
  /** Index of the tab that it points at. */
  readonly trianglePosition: number;
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** A tooltip that points at one of a row of equal-width tabs. The parent controls its visibility. */
export const TooltipBubble = memo(function TooltipBubble(props: Props) {
  const { title, isPointingUpwards, tabsCount, trianglePosition, containerStyle } = props;
  const tab = 100 / tabsCount;
  // With 4 tabs and position 2, the strip is 25% wide and starts at 50%, with the triangle centred
  // in it. An index outside the row leaves the bubble alone; with no tabs, this check also keeps
  // the infinite `tab` out of the styles.
  const pointer = trianglePosition >= 0 && trianglePosition < tabsCount && (
    <KvView style={[STYLES.tab, { width: `${tab}%`, marginLeft: `${trianglePosition * tab}%` }]}>
      <Triangle isDown={!isPointingUpwards} />
    </KvView>
  );
  return (
    <KvView style={[STYLES.container, containerStyle]}>
      {isPointingUpwards && pointer}
      <KvView style={STYLES.bubble}>
        <H2 isTitle={false} text={title} style={STYLES.title} />
      </KvView>
      {!isPointingUpwards && pointer}
    </KvView>
  );
});

function Triangle({ isDown }: { readonly isDown: boolean }) {
  return (
    <Svg width={scaledSize(24)} height={scaledSize(10)} viewBox="0 0 24 10">
      <Path
        d={isDown ? 'M0 0L10.6 9.1q1.4 1.2 2.8 0L24 0z' : 'M0 10L10.6 0.9q1.4 -1.2 2.8 0L24 10z'}
        fill={BACKGROUND}
      />
    </Svg>
  );
}

/** Dark enough for white text. */
const BACKGROUND = T.COLOR_BLUE_V1;

/**
 * Reads `BACKGROUND` while the module loads, so it has to stay below that constant. In `tab`,
 * `alignSelf` overrides the container's centring, so that the margin counts from the left.
 */
const STYLES = {
  container: {
    alignItems: 'center',
    width: T.SCREEN_WIDTH - 2 * T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
  bubble: { padding: T.SPACING_SMALL, borderRadius: T.SPACING_TINY, backgroundColor: BACKGROUND },
  title: { color: T.COLOR_WHITE, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  tab: { alignSelf: 'flex-start', alignItems: 'center' },
} as const;
