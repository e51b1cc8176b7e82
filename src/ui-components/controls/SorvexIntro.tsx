/*
 * Draws a two-position switch as a pressable track with a round knob at one end. It keeps no
 * state: the `default` prop places the knob, a press reports the opposite position through
 * `onToggleSwitch`, and the knob moves only when the parent passes the new position back.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { circle } from '../primitives/circle';
import { AnalyticsComponent, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

/** The main edition, and the premium one. */
type Position = 0 | 1;

interface Props {
  /**
   * The current position, read on each render and not just the first; when omitted it counts as 0.
   */
  readonly default?: Position;
  readonly onToggleSwitch: (position: Position) => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly indicatorStyle?: StyleProp<ViewStyle>;
}

/** Switches between two editions. Its parent holds the position. */
export class SorvexIntro extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'sorvex-intro', 'Component Name': 'SorvexIntro' };
  }

  override render() {
    const { default: position = 0, onToggleSwitch, style, indicatorStyle } = this.props;
    const isPremium = position === 1;
    return (
      <KvTouchable
        accessibilityRole="switch"
        aria-label="Premium edition"
        aria-checked={isPremium}
        onPress={() => onToggleSwitch(isPremium ? 0 : 1)}
        style={[TRACK, { alignItems: isPremium ? 'flex-end' : 'flex-start' }, style]}
      >
        <KvView style={[KNOB, indicatorStyle]} />
      </KvTouchable>
    );
  }
}

const TRACK = {
  justifyContent: 'center',
  width: T.SPACING_XXLARGE,
  height: 32,
  paddingHorizontal: 5,
  borderRadius: 16,
  backgroundColor: T.COLOR_SUCCESS,
} as const;
/**
 * Centred in the 32-high track, 22 leaves 5 above and below, the same as the track's horizontal
 * padding.
 */
const KNOB = { ...circle(22), backgroundColor: T.COLOR_WHITE };
