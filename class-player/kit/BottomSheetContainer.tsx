/*
 * Slides a sheet of content up from the bottom of a column on the right of its parent, and back
 * down when `isOpen` turns false. `useSlide` supplies the progress of the slide, and nothing is
 * rendered once it reports the sheet unmounted. The outer component positions the column, dims it
 * and remembers whether the close button was pressed, while `Sheet` draws the surface with its
 * scrolling body and footer. Pressing close only notifies the parent, which has to set `isOpen` to
 * false for the sheet to leave.
 */
import { NAV_BAR_WIDTH } from '@kovani/class-player/constants/limits';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { type ReactNode, useRef } from 'react';
import { Animated, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useScrollEdges } from './hooks/useScrollEdges';
import { useSlide } from './hooks/useSlide';
import { KvIcon } from './KvIcon';

interface Props {
  readonly isOpen: boolean;
  readonly isClosable?: boolean;
  /** Has its title in a `Beginning`. Also called while the sheet slides out. */
  readonly renderContent: () => ReactNode;
  /** Stays below the scrolling content. */
  readonly renderFooter?: () => ReactNode;
  readonly onOpenAnimationComplete?: () => void;
  /**
   * `isAutoDismissed` is false if the learner pressed the close button, and true if the parent
   * closed the sheet without such a press.
   */
  readonly onCloseAnimationComplete?: (isAutoDismissed: boolean) => void;
  readonly onClosePress?: () => void;
}

/** A sheet that slides up in the sidebar's column. Mount it in a view that fills the class screen. */
export function BottomSheetContainer(props: Props) {
  const { isOpen, onOpenAnimationComplete, onCloseAnimationComplete, onClosePress } = props;
  const { BLACK } = usePlayerTheme();
  const { height } = useWindowDimensions();
  const wasClosePressed = useRef(false);
  // The close callback reads the ref when the slide ends. A press on the button sets it to true,
  // so `onCloseAnimationComplete` gets false.
  const { progress, isMounted } = useSlide(isOpen, 150, (isIn) => {
    if (isIn) onOpenAnimationComplete?.();
    else onCloseAnimationComplete?.(!wasClosePressed.current);
    // Cleared after a slide in either direction, or an old press would be blamed for the next
    // closing.
    wasClosePressed.current = false;
  });
  if (!isMounted) return null;

  // Starts a whole window height down, because the sheet's own height depends on its content.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  // The flag is set before the parent is told, so it is in place however soon the slide ends.
  const close = () => {
    wasClosePressed.current = true;
    onClosePress?.();
  };
  // The suffix `80` is a hexadecimal alpha of 128/255, about half, so `BLACK` must be a six-digit
  // hex colour. During the slide out, the frame lets touches through to what lies beneath.
  return (
    <View style={[STYLES.frame, isOpen ? { backgroundColor: `${BLACK}80` } : STYLES.closing]}>
      <Animated.View style={[STYLES.slider, { transform: [{ translateY }] }]}>
        <Sheet {...props} onClosePress={close} />
      </Animated.View>
      {isOpen && <TapGuard />}
    </View>
  );
}

function Sheet({ isClosable = false, renderContent, renderFooter, onClosePress }: Props) {
  const { BASE_1, NEW_DIVIDER, TEXT_SECONDARY, TRANSPARENT } = usePlayerTheme();
  const { hasMoreAbove, hasMoreBelow, scrollProps } = useScrollEdges(16);
  // A hidden divider keeps its height of 1 and just turns transparent, so the content doesn't
  // shift while scrolling.
  const divider = (isShown: boolean) => ({ height: 1, backgroundColor: isShown ? NEW_DIVIDER : TRANSPARENT });
  return (
    <View style={[STYLES.sheet, { backgroundColor: BASE_1 }]}>
      {isClosable && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Close"
          hitSlop={12}
          onPress={onClosePress}
          style={STYLES.close}
        >
          <KvIcon name="close" size={20} color={TEXT_SECONDARY} />
        </Pressable>
      )}
      <View style={divider(isClosable && hasMoreAbove)} />
      <ScrollView {...scrollProps} style={STYLES.body} contentContainerStyle={!isClosable && STYLES.spaced}>
        {renderContent()}
      </ScrollView>
      <View style={divider(hasMoreBelow)} />
      {renderFooter?.()}
    </View>
  );
}

/**
 * With a parent 1000 wide and a bar of 50, the frame starts at 700 - 35 = 665 and is 335 wide: the
 * bar's 50 plus 30% of the other 950. `body` may shrink but not grow, so short content makes a
 * short sheet and long content scrolls.
 */
const STYLES = StyleSheet.create({
  // Covers the navigation bar and the sidebar, which takes 30% of what the bar leaves.
  frame: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: '70%',
    marginLeft: -0.7 * NAV_BAR_WIDTH,
    overflow: 'hidden',
  },
  closing: { pointerEvents: 'none' },
  slider: { flex: 1, justifyContent: 'flex-end' },
  sheet: { maxHeight: '100%', borderTopLeftRadius: 12, borderTopRightRadius: 12, overflow: 'hidden' },
  close: {
    alignSelf: 'flex-end',
    width: 24,
    height: 24,
    margin: 8,
    marginRight: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  body: { flexGrow: 0, flexShrink: 1 },
  spaced: { paddingTop: 12 },
});
