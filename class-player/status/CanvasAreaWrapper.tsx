import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

interface Props {
  readonly isChatVisible: boolean;
  readonly children?: ReactNode;
}

/** Holds the small controls that lie over the board. Touches between them reach what lies beneath. */
export function CanvasAreaWrapper({ isChatVisible, children }: Props) {
  return <View style={[STYLES.area, { width: isChatVisible ? '70%' : '100%' }]}>{children}</View>;
}

const STYLES = StyleSheet.create({
  area: {
    position: 'absolute',
    top: 0,
    left: 0,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    zIndex: 1,
    pointerEvents: 'box-none',
  },
});
