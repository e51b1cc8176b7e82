/*
 * Offers a retry after a dislike couldn't be sent. Either way out first sets `choice`, which
 * starts the slide out, and the store flag that shows the sheet is cleared only when that slide
 * has ended. Retrying opens the feedback sheet at once and leaves the stored comment and reasons
 * in place, whereas cancelling clears them and resumes the clip. The first choice stands, so
 * further taps during the slide change nothing.
 */
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { box, circle, type Drawing, Illustration } from '@kovani/class-player/kit/Illustration';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import {
  setFeedbackInfo,
  setIsNegativeFeedbackBSVisible,
  setIsRetryBsVisible,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { resumeClip } from './clipSwitching';
import { DOUBT_PLAYER_STRINGS } from './texts';

const SLIDE_MS = 200;
const TEXTS = DOUBT_PLAYER_STRINGS.RETRY_BS;

/**
 * The white mark runs from y 29 to 39, centred on the red circle's 56, 34, so the two have to move
 * together.
 */
const UNSENT: Drawing = [
  { d: `${box(8, 6, 48, 30, 5)}M18 36v8l10-8`, fill: 'BG_LIGHT', stroke: 'TEXT_TERTIARY' },
  { d: 'M17 17h28M17 25h16', stroke: 'TEXT_TERTIARY' },
  { d: circle(56, 34, 10), fill: 'RED' },
  { d: 'M56 29v5M56 39v0', stroke: 'WHITE' },
];

export function FeedbackRetryBottomSheet() {
  const session = useClass();
  const { store } = session;
  const { BG_MAIN, BORDER_SECONDARY } = usePlayerTheme();
  const [choice, setChoice] = useState<'cancel' | 'retry'>();
  const [{ height }, onLayout] = useSize();
  // `isIn` marks the end of the slide in, when nothing is due. After a retry the callback stops
  // early: the stored feedback belongs to the reopened sheet, and the clip has to stay paused
  // beneath it.
  const { progress } = useSlide(!choice, SLIDE_MS, (isIn) => {
    if (isIn) return;
    store.dispatch(setIsRetryBsVisible(false));
    if (choice === 'retry') return;
    store.dispatch(setFeedbackInfo());
    resumeClip(session);
  });
  // Keeps an earlier "retry". Otherwise a tap on the backdrop during the slide would turn it into
  // a cancel and wipe the feedback that is being retried.
  const cancel = () => setChoice(choice ?? 'cancel');
  useBackKey(cancel, !choice);

  function retry() {
    if (choice) return;
    setChoice('retry');
    // Dispatched here rather than at the slide's end, so the feedback sheet needn't wait for this
    // one to leave.
    store.dispatch(setIsNegativeFeedbackBSVisible(true));
  }

  // Moves the panel down by its own height when hidden: at height 320 and progress 0.25 it sits
  // 240 lower. While the height is still 0, 400 stands in, since a range from 0 to 0 would show no
  // slide.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height || 400, 0] });
  return (
    <View style={styles.cover}>
      <Pressable accessibilityLabel={DOUBT_PLAYER_STRINGS.CLOSE} style={styles.backdrop} onPress={cancel} />
      <Animated.View
        style={[styles.panel, { backgroundColor: BG_MAIN, transform: [{ translateY }] }]}
        onLayout={onLayout}
      >
        <View style={[styles.grabLine, { backgroundColor: BORDER_SECONDARY }]} />
        <View style={styles.row}>
          <Beginning
            slidesIn
            label={`${TEXTS.TITLE}. ${TEXTS.DESCRIPTION}`}
            of="question"
            style={styles.texts}
          >
            <ThemedText size={18} weight="semibold">
              {TEXTS.TITLE}
            </ThemedText>
            <ThemedText size={13} color="TEXT_SECONDARY" numberOfLines={3} ellipsizeMode="middle">
              {TEXTS.DESCRIPTION}
            </ThemedText>
          </Beginning>
          <View style={styles.share}>
            <Illustration drawing={UNSENT} />
          </View>
        </View>
        <View style={styles.row}>
          <View style={styles.share}>
            <PlayerButton type="SECONDARY" text={TEXTS.CANCEL} onPress={cancel} />
          </View>
          <View style={styles.share}>
            <PlayerButton text={TEXTS.TRY_AGAIN} onPress={retry} />
          </View>
        </View>
      </Animated.View>
      <TapGuard />
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', overflow: 'hidden' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.8)' },
  panel: {
    padding: moderateScale(16),
    paddingTop: moderateScale(8),
    gap: moderateScale(20),
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
  },
  grabLine: { alignSelf: 'center', width: 36, height: 4, borderRadius: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12) },
  texts: { flex: 3, gap: 4 },
  share: { flex: 1 },
});
