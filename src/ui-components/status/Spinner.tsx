import { ActivityIndicator } from 'react-native';
import { useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly label?: string;
  readonly size?: 'small' | 'large' | number;
  readonly color?: string;
}

export function Spinner({ label = 'Loading', size = 'large', color }: Props) {
  const { colors } = useKvTheme();
  return <ActivityIndicator accessibilityLabel={label} size={size} color={color ?? colors.success} />;
}
