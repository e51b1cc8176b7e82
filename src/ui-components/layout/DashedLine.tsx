import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { KvView, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly dashLength?: number;
  readonly dashGap?: number;
  readonly dashThickness?: number;
  readonly dashColor?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** A dashed line that spans its parent. */
export function DashedLine({ dashLength = 4, dashGap = 4, dashThickness = 1, dashColor, style }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={[{ height: dashThickness }, style]}>
      <Svg width="100%" height={dashThickness}>
        <Line
          x1="0"
          x2="100%"
          y1={dashThickness / 2}
          y2={dashThickness / 2}
          stroke={dashColor ?? colors.halfGrey}
          strokeWidth={dashThickness}
          strokeDasharray={[dashLength, dashGap]}
        />
      </Svg>
    </KvView>
  );
}
