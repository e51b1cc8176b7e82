import type { StyleProp, ViewStyle } from 'react-native';
import { AnalyticsComponent, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { StatSubText } from './StatSubText';
import { StatText } from './StatText';

interface Props {
  /** The formatted value. */
  readonly stats?: string | number | null;
  readonly statsLabel: string;
  readonly onStatPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** A number above its label, optionally pressable. */
export class Stats extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'stats_button',
      'Component Name': 'Stats',
      'Action Name': this.props.statsLabel,
    };
  }

  override render() {
    const { stats, statsLabel, onStatPress, style } = this.props;
    return (
      <KvTouchable disabled={!onStatPress} hitSlop={T.SPACING_TINY} onPress={onStatPress}>
        <KvView style={style}>
          <StatText text={stats} />
          <StatSubText text={statsLabel} />
        </KvView>
      </KvTouchable>
    );
  }
}
