import type { StyleProp, ViewStyle } from 'react-native';
import { KvStyleSheet, KvTouchable } from '../primitives/KvPrimitives';

interface Props {
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Fills the modal around its content. A tap on it closes the modal. */
export const Backdrop = ({ onPress, style }: Props) => (
  <KvTouchable
    testID="backdrop"
    accessible={false}
    focusable={false}
    activeOpacity={1}
    onPress={onPress}
    style={[KvStyleSheet.absoluteFill, style]}
  />
);
