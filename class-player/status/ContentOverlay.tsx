/*
 * Lays a box over the class area, 70% wide beside the open chat and full width otherwise. The
 * touchable variant fills that box with a Pressable and puts the children inside it, so a tap
 * beside them counts too.
 */
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

interface Props {
  readonly isChatVisible: boolean;
  /** Lies above the educator's video. */
  readonly isRaised?: boolean;
  readonly children?: ReactNode;
}

/** Covers the class area and leaves the sidebar free. */
export function ContentOverlay({ isChatVisible, isRaised = false, children }: Props) {
  return (
    <View style={[STYLES.overlay, { width: isChatVisible ? '70%' : '100%' }, isRaised && STYLES.raised]}>
      {children}
    </View>
  );
}

/**
 * The Pressable is hidden from screen readers and keyboard focus, so that they reach the children
 * instead of one large button.
 */
export function ContentOverlayTouchable({
  onPress,
  children,
  ...box
}: Props & { readonly onPress: () => void }) {
  return (
    <ContentOverlay {...box}>
      <Pressable accessible={false} focusable={false} onPress={onPress} style={STYLES.touchable}>
        {children}
      </Pressable>
    </ContentOverlay>
  );
}

const STYLES = StyleSheet.create({
  overlay: { position: 'absolute', top: 0, left: 0, height: '100%', justifyContent: 'center' },
  touchable: { flex: 1, justifyContent: 'center', cursor: 'auto' },
  raised: { zIndex: 1 },
});
