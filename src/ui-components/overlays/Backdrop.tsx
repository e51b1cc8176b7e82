import { steadyNow } from '@kovani/platform/device/steadyNow';
import { useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvStyleSheet, KvTouchable } from '../primitives/KvPrimitives';

export const DOUBLE_TAP_TIME = 400;

interface Props {
  readonly onPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Fills the modal around its content. A tap on it closes the modal. */
export function Backdrop({ onPress, style }: Props) {
  const [shownAt] = useState(steadyNow);
  const handlePress = () => {
    // The second tap of a double tap on the button that opened the modal lands here.
    if (steadyNow() - shownAt >= DOUBLE_TAP_TIME) onPress();
  };
  return (
    <KvTouchable
      testID="backdrop"
      accessible={false}
      focusable={false}
      activeOpacity={1}
      onPress={handlePress}
      style={[KvStyleSheet.absoluteFill, style]}
    />
  );
}
