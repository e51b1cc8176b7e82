import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { DimensionValue } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Stop } from 'react-native-svg';
import { KvStyleSheet, KvView, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  /** From top to bottom. */
  readonly colors?: readonly string[];
  readonly showGapLine?: boolean;
  /** The distance of the lines from the bottom. */
  readonly bottomGapLines?: DimensionValue;
}

/** Gradient background for a screen or card, with faint lines at the lower right. */
export function GradientLayer({ colors, showGapLine = true, bottomGapLines = '15%' }: Props) {
  const { dark, colors: own } = useKvTheme();
  return (
    <LinearGradientView
      aria-hidden
      colors={colors ?? (dark ? [own.cardBg, own.halfGrey] : [own.bg, own.bgV1])}
      style={[KvStyleSheet.absoluteFill, BEHIND]}
    >
      {showGapLine && (
        <KvView style={[LINES, { bottom: bottomGapLines }]}>
          <Lines color={dark ? own.whitePure : own.blackPure} />
        </KvView>
      )}
    </LinearGradientView>
  );
}

/** Arcs that fade in as they rise. */
function Lines({ color }: { readonly color: string }) {
  return (
    <Svg width="100%" height="100%" viewBox="0 0 210 200">
      <Defs>
        <LinearGradient id="gap-lines" gradientUnits="userSpaceOnUse" x1={0} y1={0} x2={0} y2={200}>
          <Stop offset={0} stopColor={color} stopOpacity={0.12} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      {[60, 80, 100, 120, 140, 160, 180].map((radius) => (
        <Circle
          key={radius}
          cx={230}
          cy={190}
          r={radius}
          fill="none"
          stroke="url(#gap-lines)"
          strokeWidth={1.5}
        />
      ))}
    </Svg>
  );
}

const BEHIND = { zIndex: -1, overflow: 'hidden' } as const;
const LINES = { position: 'absolute', right: 0, width: scaledSize(210), height: scaledSize(200) } as const;
