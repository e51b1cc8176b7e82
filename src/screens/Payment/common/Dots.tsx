import { KvView, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import Svg, { Line } from 'react-native-svg';

const ROWS = [8, 25, 42, 59, 76, 93];

/** A dotted pattern on either side of a header's picture. */
export function Dots() {
  const { colors } = useKvTheme();
  return (['left', 'right'] as const).map((side) => (
    <KvView key={side} aria-hidden style={{ position: 'absolute', top: 0, [side]: -48 }}>
      <Svg width={116} height={101}>
        {ROWS.map((y) => (
          <Line
            key={y}
            x1={6}
            x2={112}
            y1={y}
            y2={y}
            stroke={colors.divider}
            strokeWidth={4}
            strokeLinecap="round"
            strokeDasharray={[0.1, 17]}
          />
        ))}
      </Svg>
    </KvView>
  ));
}
