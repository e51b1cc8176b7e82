/*
 * Fades in a dark backdrop and raises a panel from the bottom edge that asks for a positive or
 * negative answer. The panel's measured height drives the rise. An answer is only written to the
 * session as doubtBrowseFeedbackType; ReplayCovers watches that value and shows the feedback
 * screen for it.
 */
import { getFeedbackStrings } from '@kovani/class-player/feedback/feedbackStrings';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useClass } from '@kovani/class-player/session/useClass';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { Animated, StyleSheet, View } from 'react-native';

/**
 * Shared by the fade and the rise so that both take equally long.
 */
const RISE_MS = 200;
/**
 * In the 80-wide picture box the circle grows from 40 to 80 while it fades out. It ends fully
 * transparent, so the jump back to the small size at each repeat is not seen.
 */
const RIPPLE: Movement = { milliseconds: 1600, opacity: [0.3, 0], scale: [0.5, 1], repeats: true };

/** Asks whether a solution helped; either answer opens the feedback screen. */
export function DoubtFeedbackFooter() {
  const { props, update } = useClass();
  const { BG_MAIN, BORDER_SECONDARY, GREEN, TEXT_PRIMARY, TEXT_SECONDARY } = usePlayerTheme();
  const texts = getFeedbackStrings({ isDoubtBrowse: props.isDoubtBrowse }).FEEDBACK_FOOTER;
  // The panel's style puts its top at the screen's bottom edge, out of sight. Moving it up by its
  // own height brings it exactly into view: a panel 220 high ends at a translateY of -220. Longer
  // texts therefore need no change here.
  const [{ height }, onLayout] = useSize();
  const opacity = useTween(1, RISE_MS, { from: 0 });
  const translateY = useTween(-height, RISE_MS);

  // The type picks the thumb's direction and the text's key, so 'POSITIVE' reads POSITIVE_BUTTON.
  // A new type would need a matching text in FEEDBACK_FOOTER.
  const answer = (type: 'POSITIVE' | 'NEGATIVE') => (
    <Pressable
      role="button"
      onPress={() => update({ doubtBrowseFeedbackType: type })}
      style={({ pressed }) => [STYLES.button, { borderColor: BORDER_SECONDARY, opacity: pressed ? 0.8 : 1 }]}
    >
      <ThumbIcon isUp={type === 'POSITIVE'} size={24} color={TEXT_PRIMARY} />
      <ThemedText weight="bold">{texts[`${type}_BUTTON`]}</ThemedText>
    </Pressable>
  );
  return (
    <Animated.View style={[StyleSheet.absoluteFill, STYLES.backdrop, { opacity }]}>
      <Animated.View
        onLayout={onLayout}
        style={[STYLES.panel, { backgroundColor: BG_MAIN, transform: [{ translateY }] }]}
      >
        <View style={[STYLES.handle, { backgroundColor: TEXT_SECONDARY }]} />
        <View style={STYLES.row}>
          <Beginning
            slidesIn
            label={`${texts.TITLE}. ${texts.DESCRIPTION}`}
            of="feedback"
            style={STYLES.texts}
          >
            <ThemedText size={20} weight="semibold">
              {texts.TITLE}
            </ThemedText>
            <ThemedText color="TEXT_SECONDARY" numberOfLines={2} ellipsizeMode="middle">
              {texts.DESCRIPTION}
            </ThemedText>
          </Beginning>
          <View style={STYLES.picture}>
            <Motion
              movement={RIPPLE}
              style={[StyleSheet.absoluteFill, STYLES.ripple, { backgroundColor: GREEN }]}
            />
            <ThumbIcon isUp isFilled size={32} color={GREEN} />
          </View>
        </View>
        <View style={STYLES.row}>
          {answer('POSITIVE')}
          {answer('NEGATIVE')}
        </View>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * The ripple's radius is half of the picture's 80, which makes it a circle; change the two
 * together.
 */
const STYLES = StyleSheet.create({
  backdrop: { backgroundColor: 'rgba(0, 0, 0, 0.8)', overflow: 'hidden' },
  panel: { position: 'absolute', top: '100%', left: 0, right: 0, padding: 16, gap: 12 },
  handle: { alignSelf: 'center', width: 24, height: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  texts: { flex: 1 },
  picture: { width: 80, height: 80, alignItems: 'center', justifyContent: 'center' },
  ripple: { borderRadius: 40 },
  button: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
});
