/*
 * Draws an on/off switch whose knob slides between the ends of a track. A press only asks for the
 * opposite value through `onValueChange`. When the parent passes that value back, the track
 * changes colour at once and `componentDidUpdate` starts the slide.
 */
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { circle } from '../primitives/circle';
import {
  AnalyticsComponent,
  KvAnimated,
  KvAnimatedView,
  KvTouchable,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';

interface Props extends ThemedProps {
  readonly value: boolean;
  /** Called with the requested value; the switch is controlled by its parent. */
  readonly onValueChange: (value: boolean) => void;
  readonly accessibilityLabel: string;
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly indicatorStyle?: StyleProp<ViewStyle>;
}

class SwitchView extends AnalyticsComponent<Props> {
  /**
   * Runs from 0 (off) to 1 (on). It starts at the first `value`, so a switch that mounts as on is
   * drawn there without sliding.
   */
  readonly #knob = new KvAnimated.Value(Number(this.props.value));

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'switch', 'Component Name': 'Switch' };
  }

  override componentDidUpdate({ value }: Readonly<Props>) {
    // Parent renders that leave `value` alone also end up here and must not start another
    // animation.
    if (value === this.props.value) return;
    KvAnimated.timing(this.#knob, {
      toValue: Number(this.props.value),
      duration: 150,
      useNativeDriver: hasNativeDriver,
    }).start();
  }

  override render() {
    const { theme, value, onValueChange, accessibilityLabel, containerStyle, indicatorStyle } = this.props;
    // The travel is the width less the height. Before scaling that is 42 - 24 = 18: the knob, 20
    // wide after 2 of padding, then ends at 40 and keeps a gap of 2 on the right.
    const translateX = this.#knob.interpolate({ inputRange: [0, 1], outputRange: [0, WIDTH - HEIGHT] });
    return (
      <KvTouchable
        accessibilityRole="switch"
        accessibilityLabel={accessibilityLabel}
        accessibilityState={{ checked: value }}
        hitSlop={T.SPACING_XSMALL}
        onPress={() => onValueChange(!value)}
        style={[TRACK, { backgroundColor: theme.colors[value ? 'success' : 'switchBg'] }, containerStyle]}
      >
        <KvAnimatedView style={[KNOB, { transform: [{ translateX }] }, indicatorStyle]} />
      </KvTouchable>
    );
  }
}

const HEIGHT = scaledSize(24);
const WIDTH = scaledSize(42);
const EDGE = 2;

const TRACK = { width: WIDTH, height: HEIGHT, borderRadius: HEIGHT / 2, padding: EDGE };
const KNOB = { ...circle(HEIGHT - 2 * EDGE), backgroundColor: T.COLOR_WHITE };

export const Switch = withKvTheme(SwitchView);
