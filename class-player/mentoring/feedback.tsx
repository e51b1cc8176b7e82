/*
 * Asks for feedback in two steps: a thumb in the footer, then a form. The store's `feedbackType`
 * connects them. Pressing a thumb sets it, the form shows while it has a value, and closing the
 * form empties it again, which leads back to the footer's choice. Answers go to the session's
 * report, not to the store.
 */
import { getFeedbackStrings } from '@kovani/class-player/feedback/feedbackStrings';
import { LiveMentoringFeedback } from '@kovani/class-player/feedback/LiveMentoringFeedback';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { readFlag } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { Animated, StyleSheet, View } from 'react-native';
import { BottomBar } from './LiveMentoringDialog';
import { useMentoring } from './MentoringSession';

/**
 * Both steps take their variant from here, so the footer's texts and the form can't disagree about
 * the kind of session.
 */
function useFeedbackSubject() {
  const { lessonData } = useClass().props;
  return {
    isK12Goal: readFlag(lessonData.is_k12_goal),
    isQMVForSales: useMentoring().booking.kind === 'sales',
  };
}

export function FeedbackFooter() {
  const { BORDER_SECONDARY, TEXT_PRIMARY } = usePlayerTheme();
  const { report, update } = useMentoring();
  const texts = getFeedbackStrings(useFeedbackSubject()).FEEDBACK_FOOTER;
  // Moves the footer up from 120 below its place: at a progress of 0.5 it is still 60 too low.
  const translateY = useSlide(true, 300).progress.interpolate({ inputRange: [0, 1], outputRange: [120, 0] });
  // The type is also part of the text's key, so 'POSITIVE' needs a `POSITIVE_BUTTON` among the
  // footer's texts.
  const thumb = (feedbackType: 'POSITIVE' | 'NEGATIVE') => (
    <Pressable
      role="button"
      aria-label={texts[`${feedbackType}_BUTTON`]}
      style={[STYLES.thumb, { borderColor: BORDER_SECONDARY }]}
      onPress={() => {
        // The report drops this event unless the booking is for sales, so the footer needs no
        // check of its own.
        report.feedbackSelected(feedbackType);
        update({ feedbackType });
      }}
    >
      <ThumbIcon isUp={feedbackType === 'POSITIVE'} size={24} color={TEXT_PRIMARY} />
    </Pressable>
  );
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ translateY }] }]}>
      <BottomBar>
        <View style={STYLES.row}>
          <View style={STYLES.texts}>
            <ThemedText size={16} weight="semibold">
              {texts.TITLE}
            </ThemedText>
            <ThemedText color="TEXT_SECONDARY">{texts.DESCRIPTION}</ThemedText>
          </View>
          {thumb('POSITIVE')}
          {thumb('NEGATIVE')}
        </View>
      </BottomBar>
    </Animated.View>
  );
}

export function FeedbackScreen() {
  const { props, close } = useClass();
  const { report, update } = useMentoring();
  const subject = useFeedbackSubject();
  const feedbackType = useClassSelector((state) => state.mentoring.feedbackType);
  // An empty type means that no thumb is chosen. The return has to stay below the hooks, which
  // must run in the same order on each render.
  if (!feedbackType) return null;
  return (
    <LiveMentoringFeedback
      {...subject}
      objectUid={props.objectUid ?? ''}
      feedbackType={feedbackType}
      setShowFeedbackScreen={(screen) => update({ feedbackType: screen.isOpen ? screen.feedbackType : '' })}
      sendFeedbackEvent={report.onLiveMentoringFeedbackSubmitted}
      closeApp={() => close({ skipFeedback: true })}
    />
  );
}

const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  texts: { flex: 1 },
  thumb: {
    width: 48,
    height: 48,
    borderWidth: 1,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
