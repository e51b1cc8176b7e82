import { MainOpenHouse } from '@kovani/class-player';
import { Text, View } from 'react-native';

export interface LaunchProperties {
  readonly flowtype?: string;
  readonly is_dark_mode_on?: boolean;
}

/** The open-house rooms start without the rest of the app. */
export function RootChooser(launch: LaunchProperties) {
  if (launch.flowtype === 'openhouse') return <MainOpenHouse {...launch} />;
  const isDark = launch.is_dark_mode_on === true;
  return (
    <View style={{ flex: 1, padding: 24, backgroundColor: isDark ? '#121415' : '#FFFFFF' }}>
      <Text style={{ color: isDark ? '#F1F4F6' : '#17212A', fontSize: 20 }}>Kovani</Text>
    </View>
  );
}
