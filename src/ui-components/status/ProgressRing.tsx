import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ReactNode, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import {
  KvAnimated,
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '../primitives/KvPrimitives';

interface ProgressRingProps {
  /** Width and height. */
  readonly size: number;
  readonly strokeWidth?: number;
  /** From 0 to 100. */
  readonly fillPercentage?: number;
  readonly fillColor?: string;
  readonly backgroundColor?: string;
  /** Where the ring begins, in degrees clockwise from the top. */
  readonly startAngle?: number;
  /** The ring's sweep in degrees. */
  readonly arc?: number;
  readonly hasRoundEnds?: boolean;
  readonly style?: StyleProp<ViewStyle>;
  /** Rendered at the centre of the ring. */
  readonly children?: ReactNode;
}

export function ProgressRing(props: ProgressRingProps) {
  const { size, strokeWidth = T.BORDER_WIDTH_MID, fillPercentage = 0, startAngle = 0, arc = 360 } = props;
  const { colors } = useKvTheme();
  const { fillColor = colors.success, backgroundColor = colors.halfGreyVariant } = props;
  const radius = (size - strokeWidth) / 2;
  const wholeCircle = 2 * Math.PI * radius;
  const length = (wholeCircle * arc) / 360;
  const fill = withinPercent(fillPercentage);
  const filled = (length * fill) / 100;
  const line = {
    cx: size / 2,
    cy: size / 2,
    r: radius,
    fill: 'none',
    strokeWidth,
    strokeLinecap: props.hasRoundEnds ? 'round' : 'butt',
    // An SVG circle's stroke starts at 3 o'clock.
    transform: `rotate(${startAngle - 90} ${size / 2} ${size / 2})`,
  } as const;
  return (
    <KvView
      role="progressbar"
      aria-valuenow={Math.round(fill)}
      style={[{ width: size, height: size }, props.style]}
    >
      <Svg width={size} height={size}>
        <Circle {...line} stroke={backgroundColor} strokeDasharray={[length, wholeCircle]} />
        {filled > 0 && <Circle {...line} stroke={fillColor} strokeDasharray={[filled, wholeCircle]} />}
      </Svg>
      {props.children !== undefined && <KvView style={MIDDLE}>{props.children}</KvView>}
    </KvView>
  );
}

export const withinPercent = (value: number) => Math.min(100, Math.max(0, value));

interface AnimatedProgressRingProps extends ProgressRingProps {
  /** Milliseconds per change of percentage; the first animation starts from 0. */
  readonly animationDuration?: number;
  /** Called each time the ring reaches its percentage. */
  readonly onAnimationFinish?: () => void;
}

/** A ring that animates to each new percentage. */
export function AnimatedProgressRing(props: AnimatedProgressRingProps) {
  const { animationDuration = 500, onAnimationFinish, fillPercentage = 0, ...ring } = props;
  const [shown, setShown] = useState(0);
  const [value] = useState(() => new KvAnimated.Value(0));
  const finish = useEffectEvent(() => onAnimationFinish?.());
  const moveTo = useEffectEvent((toValue: number) => {
    const move = KvAnimated.timing(value, { toValue, duration: animationDuration, useNativeDriver: false });
    move.start(({ finished }) => finished && finish());
    return () => move.stop();
  });

  useEffect(() => {
    const listener = value.addListener(({ value: now }) => setShown(now));
    return () => value.removeListener(listener);
  }, [value]);
  useEffect(() => moveTo(fillPercentage), [fillPercentage]);

  return <ProgressRing {...ring} fillPercentage={shown} />;
}

const MIDDLE = [KvStyleSheet.absoluteFill, { alignItems: 'center', justifyContent: 'center' }] as const;
