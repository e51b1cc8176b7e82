import { ActivityIndicator } from 'react-native';
import { useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly label?: string;
  readonly size?: 'small' | 'large' | number;
}

export function Spinner({ label = 'Loading', size = 'large' }: Props) {
  return <ActivityIndicator accessibilityLabel={label} size={size} color={useKvTheme().colors.success} />;
}
