import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import {
  AnalyticsComponent,
  KvAnimated,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { SlidingFill } from './SlidingFill';

interface Props extends ThemedProps {
  /** From 0 to 100. */
  readonly fillPercentage?: number;
  readonly width?: number;
  readonly height?: number;
  /** Milliseconds. */
  readonly animationDuration?: number;
  /** The initial fill, in percent of the screen width. */
  readonly filledWidth?: number;
  readonly backgroundColor?: string;
  readonly fillColor?: string;
  readonly type?: 'horizontal';
  readonly style?: StyleProp<ViewStyle>;
  readonly fillStyle?: StyleProp<ViewStyle>;
}

class AnimatedProgressBarView extends AnalyticsComponent<Props> {
  private readonly share = new KvAnimated.Value(this.getFirstShare());

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'animated_progressbar', 'Component Name': 'AnimatedProgressBar' };
  }

  override componentDidMount() {
    this.slide();
  }

  override componentDidUpdate({ fillPercentage }: Props) {
    if (fillPercentage !== this.props.fillPercentage) this.slide();
  }

  override componentWillUnmount() {
    this.share.stopAnimation();
  }

  override render() {
    const { width = WIDTH, height = T.SPACING_MINIMUM, theme, style, fillStyle } = this.props;
    const background = { backgroundColor: this.props.backgroundColor || theme.colors.halfGreyVariant };
    const fill = { backgroundColor: this.props.fillColor || theme.colors.success };
    return (
      <KvView
        role="progressbar"
        aria-valuenow={Math.round(this.getTarget())}
        style={[{ width, height }, background, TRACK, style]}
      >
        <SlidingFill share={this.share} width={width} style={[fill, ROUNDED, fillStyle]} />
      </KvView>
    );
  }

  private getFirstShare() {
    const { filledWidth = 0, width = WIDTH } = this.props;
    return (filledWidth * deviceUtils.getScreenWidth()) / 100 / width;
  }

  private getTarget() {
    return Math.min(100, this.props.fillPercentage ?? 0);
  }

  private slide() {
    const { animationDuration = 500 } = this.props;
    KvAnimated.timing(this.share, {
      toValue: this.getTarget() / 100,
      duration: animationDuration,
      useNativeDriver: hasNativeDriver,
    }).start();
  }
}

const WIDTH = scaledSize(216);
const ROUNDED = { borderRadius: T.BORDER_RADIUS };
const TRACK = { ...ROUNDED, overflow: 'hidden' } as const;

/** A bar whose fill slides to each new percentage. */
export const AnimatedProgressBar = withKvTheme(AnimatedProgressBarView);
