/*
 * Lays a half-transparent black view over the whole of its parent.
 */
import { StyleSheet, View } from 'react-native';

/** Dims its parent. */
export function ModalBackdrop() {
  return <View style={[StyleSheet.absoluteFill, DIM]} />;
}

const DIM = { backgroundColor: 'rgba(0, 0, 0, 0.5)' } as const;
