import { View, type ViewProps } from 'react-native';
import { type Gradient, gradientText } from './gradient';

/** A view with a gradient background, top to bottom by default. */
export function LinearGradientView({
  colors,
  locations,
  start,
  end,
  angle,
  style,
  ...view
}: Gradient & ViewProps) {
  const gradient = gradientText({ colors, locations, start, end, angle });
  return <View {...view} style={[style, { experimental_backgroundImage: gradient }]} />;
}
