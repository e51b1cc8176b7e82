import type { ReactNode } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';

interface Props {
  /** Width by height of the area that the box stands in. */
  readonly currentAspectRatio: number;
  readonly requiredAspectRatio?: number;
  /** Takes the area's whole width, even where the box grows higher than the area. */
  readonly fullWidth?: boolean;
  readonly alignSelf?: ViewStyle['alignSelf'];
  /** Takes the place of the box's own size. */
  readonly customStyles?: StyleProp<ViewStyle>;
  readonly backgroundColor?: string;
  readonly onLayout?: (event: LayoutChangeEvent) => void;
  readonly pointerEvents?: ViewStyle['pointerEvents'];
  readonly children?: ReactNode;
}

/** The largest box of the required shape that fits into its area. */
export function AspectRatioBox({
  currentAspectRatio,
  requiredAspectRatio = 16 / 9,
  fullWidth = false,
  alignSelf = 'center',
  customStyles,
  backgroundColor,
  onLayout,
  pointerEvents,
  children,
}: Props) {
  const isAreaWider = currentAspectRatio > requiredAspectRatio;
  const side = isAreaWider && !fullWidth ? ({ height: '100%' } as const) : ({ width: '100%' } as const);
  return (
    <View
      onLayout={onLayout}
      style={[
        { alignSelf, backgroundColor, pointerEvents },
        customStyles ?? { ...side, aspectRatio: requiredAspectRatio },
      ]}
    >
      {children}
    </View>
  );
}
