/*
 * Draws a message bubble with a button and a triangular arrow that points at a target. The chosen
 * direction selects a shape, which decides whether bubble and arrow share a row or a column, which
 * of them is rendered first and how the arrow is drawn. The type selects the colours, and bubble
 * and arrow share one ground colour so that they look like a single piece. Nothing here hides the
 * tooltip: a press on the button calls onPress, and the parent has to stop rendering it.
 */
import {
  AnalyticsComponent,
  KvText,
  KvTheme,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';

type Direction = 'up' | 'down' | 'left' | 'right';

interface Props {
  readonly message: string;
  readonly type?: 'neutral' | 'light';
  readonly buttonText?: string;
  readonly onPress?: () => void;
  /** The bubble's position relative to its target. */
  readonly triangleDirection?: Direction;
  /** The arrow's offset from the bubble's left or top edge. */
  readonly tipOffset?: number;
  /** Positions the tooltip. */
  readonly style?: StyleProp<ViewStyle>;
}

/** A tooltip that stays until it is dismissed. */
export class ToolTip extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'tool_tip', 'Component Name': 'ToolTip', 'Action Name': 'ToolTip' };
  }

  override render() {
    const { triangleDirection = 'up', type = 'neutral', tipOffset = 0, style } = this.props;
    const { isRow, isTipFirst, tip } = SHAPES[triangleDirection];
    const look = LOOKS[type];
    // An omitted or small offset is raised to T.SPACING_TINY, so the arrow never sits flush with
    // the bubble's edge.
    const offset = Math.max(tipOffset, T.SPACING_TINY);
    // In a row the arrow lies on its side, so its box is swapped. With a breadth of 20 and a
    // length of 10, 'left' gets a box 10 wide and 20 high, which its path M0 0v20L10 10z fills
    // exactly.
    const [width, height] = isRow ? [BREADTH, LENGTH].reverse() : [BREADTH, LENGTH];
    const triangle = (
      <KvView style={isRow ? { marginTop: offset } : { marginLeft: offset }}>
        <Svg width={width} height={height} viewBox={`0 0 ${width} ${height}`}>
          <Path d={tip} fill={look.ground} />
        </Svg>
      </KvView>
    );
    return (
      <KvView style={[isRow && STYLES.row, style]}>
        {isTipFirst && triangle}
        <KvView style={[STYLES.bubble, isRow && STYLES.filling, { backgroundColor: look.ground }]}>
          <KvText numberOfLines={2} ellipsizeMode="tail" style={[STYLES.message, { color: look.text }]}>
            {this.props.message}
          </KvText>
          <KvTouchable onPress={this.props.onPress} style={STYLES.button}>
            <KvText numberOfLines={1} style={[STYLES.buttonText, { color: look.button }]}>
              {this.props.buttonText?.toUpperCase()}
            </KvText>
          </KvTouchable>
        </KvView>
        {!isTipFirst && triangle}
      </KvView>
    );
  }
}

/** The arrow's size. */
const BREADTH = T.TOOL_TIP_TRIANGLE_WIDTH;
/**
 * Both sizes must stay above SHAPES, whose path strings read them while the module loads. The
 * class can stand before them because it reads them at render.
 */
const LENGTH = T.TOOL_TIP_TRIANGLE_HEIGHT;

interface Shape {
  readonly isRow?: boolean;
  /** The arrow is rendered before the bubble. */
  readonly isTipFirst?: boolean;
  /**
   * An SVG path in the units of the arrow's viewBox, so it has to fit the box that render
   * computes.
   */
  readonly tip: string;
}

/**
 * Keyed by where the bubble sits, so the arrow points the opposite way: for 'up' the flat side is
 * at the top and the point at y = LENGTH, towards the target below.
 */
const SHAPES: Readonly<Record<Direction, Shape>> = {
  up: { tip: `M0 0h${BREADTH}L${BREADTH / 2} ${LENGTH}z` },
  down: { isTipFirst: true, tip: `M0 ${LENGTH}h${BREADTH}L${BREADTH / 2} 0z` },
  left: { isRow: true, tip: `M0 0v${BREADTH}L${LENGTH} ${BREADTH / 2}z` },
  right: { isRow: true, isTipFirst: true, tip: `M${LENGTH} 0v${BREADTH}L0 ${BREADTH / 2}z` },
};

const LOOKS = {
  /** The default button colour would be unreadable on this dark background. */
  neutral: {
    ground: T.COLOR_TOOL_TIP_BACKGROUND,
    text: T.COLOR_WHITE,
    button: KvTheme.darkTheme.colors.success,
  },
  light: {
    ground: T.COLOR_TOOL_TIP_BACKGROUND_BLACK,
    text: T.COLOR_TEXT_PRIMARY,
    button: T.COLOR_TOOL_TIP_BUTTON_COLOR,
  },
};

const STYLES = {
  row: { flexDirection: 'row' },
  filling: { flex: 1 },
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: T.BORDER_RADIUS,
  },
  message: {
    flexShrink: 1,
    marginLeft: T.SPACING_SMALL,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.P_SIZE,
    lineHeight: T.P_LINE_HEIGHT,
  },
  button: { padding: T.SPACING_SMALL },
  buttonText: { fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: T.P_SIZE, lineHeight: T.P_LINE_HEIGHT },
} as const;
