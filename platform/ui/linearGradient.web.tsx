import { StyleSheet, View, type ViewProps } from 'react-native';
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
  const shown = { ...StyleSheet.flatten(style), backgroundImage: gradient };
  return <View {...view} style={shown} />;
}
