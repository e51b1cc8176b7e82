import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ComponentType, createElement } from 'react';
import { View } from 'react-native';

interface BorderConfig {
  readonly thickness?: number;
  /** Defaults to the theme's border colour. */
  readonly color?: string;
  readonly radius?: number;
  /** The space between the border's outer edge and the view. */
  readonly gap?: number;
}

interface BorderProps {
  readonly size: number;
  readonly borderConfig?: BorderConfig;
}

/** Centres the view in a bordered square of `size`, with a gap between view and border. */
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
