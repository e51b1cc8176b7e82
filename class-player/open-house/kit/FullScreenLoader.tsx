import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useRoomField } from '@kovani/class-player/store/openHouseState';
import { StyleSheet, View } from 'react-native';

/** Covers its screen and takes all touches while a request is on its way. */
export function FullScreenLoader() {
  if (!useRoomField('isFullScreenLoaderVisible')) return null;
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.layer]}>
      <PlayerLoader />
    </View>
  );
}

const STYLES = StyleSheet.create({
  layer: { zIndex: 100, alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000066' },
});
