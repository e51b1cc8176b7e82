import type { ReactNode } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';

interface Props {
  /** The container's width divided by its height. */
  readonly currentAspectRatio: number;
  readonly requiredAspectRatio?: number;
  /** Fills the container's width even if the box then overflows vertically. */
  readonly fullWidth?: boolean;
  readonly alignSelf?: ViewStyle['alignSelf'];
  /** Replaces the computed size. */
  readonly customStyles?: StyleProp<ViewStyle>;
  readonly backgroundColor?: string;
  readonly onLayout?: (event: LayoutChangeEvent) => void;
  readonly pointerEvents?: ViewStyle['pointerEvents'];
  readonly children?: ReactNode;
}

/** The largest box of the required aspect ratio that fits its container. */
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
