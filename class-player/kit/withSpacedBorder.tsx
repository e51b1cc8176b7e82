import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ComponentType, createElement } from 'react';
import { View } from 'react-native';

interface BorderConfig {
  readonly thickness?: number;
  /** The theme's border colour unless given. */
  readonly color?: string;
  readonly radius?: number;
  /** The room between the border's outer edge and the view. */
  readonly gap?: number;
}

interface BorderProps {
  readonly size: number;
  readonly borderConfig?: BorderConfig;
}

/** The view in the middle of a square of `size`, inside a border that keeps a distance to it. */
export function withSpacedBorder<Props extends { readonly size?: number }>(Inner: ComponentType<Props>) {
  return function SpacedBorder({ borderConfig = {}, ...props }: Omit<Props, 'size'> & BorderProps) {
    const { BORDER } = usePlayerTheme();
    const { thickness = 0, color = BORDER, radius = 0, gap = 0 } = borderConfig;
    const frame = {
      width: props.size,
      height: props.size,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: thickness,
      borderColor: color,
      borderRadius: radius,
    } as const;
    return (
      <View style={frame}>{createElement(Inner, { ...props, size: props.size - 2 * gap } as Props)}</View>
    );
  };
}
