/*
 * Shows a feedback form that slides over its parent, then a thank-you view in its place once the
 * answer is sent. The verdict comes in as feedbackType and can't be changed here; the thumbs
 * merely display it. useSessionFeedback supplies the form and the sending step, while the ticked
 * reasons and the comment live in the screen, so they survive a failed attempt. Going back slides
 * the screen out before the parent is told, and finishing after sending closes the app instead.
 */
import { FeedbackTypes } from '@kovani/class-player/constants/codes';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { choiceOf, type FeedbackReason } from '@kovani/class-player/requests/feedbackService';
import { PlayerThemeProvider, usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LiveMentoringFeedbackLightTheme } from '@kovani/class-player/theme/themes';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { Animated, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Confetti } from './Confetti';
import { FeedbackReasonOptions } from './FeedbackReasonOptions';
import { FeedbackSuggestionInput } from './FeedbackSuggestionInput';
import { type FeedbackType, getFeedbackStrings } from './feedbackStrings';
import { type SessionFeedbackProps, useSessionFeedback } from './useSessionFeedback';

const SLIDE_MS = 300;

interface Props extends SessionFeedbackProps {
  readonly setShowFeedbackScreen: (screen: { isOpen: boolean; feedbackType: FeedbackType }) => void;
  /** Called with true, so that the class doesn't ask for feedback again. */
  readonly closeApp: (skipFeedback: boolean) => void;
}

/** The feedback form after a mentoring session or a browsed solution. It covers its parent. */
export function LiveMentoringFeedback(props: Props) {
  // Read outside the provider, this is the surrounding theme. A browsed solution keeps it, and a
  // mentoring session gets the light one.
  const theme = usePlayerTheme();
  return (
    <PlayerThemeProvider value={props.isDoubtBrowse ? theme : LiveMentoringFeedbackLightTheme}>
      <FeedbackScreen {...props} />
    </PlayerThemeProvider>
  );
}

/**
 * A component of its own, because usePlayerTheme has to run below the provider to see the theme
 * chosen there.
 */
function FeedbackScreen(props: Props) {
  const { feedbackType, isDoubtBrowse, isQMVForSales, closeApp } = props;
  const { BG_MAIN, BODY_BG, BORDER, TEXT_PRIMARY } = usePlayerTheme();
  const { FEEDBACK_FOOTER, FEEDBACK_SCREEN: TEXTS, FEEDBACK_FINAL_SCREEN: FINAL } = getFeedbackStrings(props);
  const { form, isLoading, step, submit } = useSessionFeedback(props);
  const [ticked, setTicked] = useState<readonly FeedbackReason[]>([]);
  const [comment, setComment] = useState('');
  // Setting this to false starts the slide out; the parent still has the screen mounted at that
  // point.
  const [isOpen, setOpen] = useState(true);
  const { height } = useWindowDimensions();
  const keyboard = useKeyboard();
  const { progress } = useSlide(isOpen, SLIDE_MS, (isIn) => {
    // The parent removes the screen from this callback, not from the back button, or the slide out
    // would be cut off.
    if (!isIn) props.setShowFeedbackScreen({ isOpen: false, feedbackType: FeedbackTypes.EMPTY });
  });
  const isSent = step === 'sent';
  // Before sending, the back key withdraws the form as the header's button does. After sending, it
  // does the same as the Done button.
  useBackKey(() => (isSent ? closeApp(true) : setOpen(false)));

  // Both flags can be false, as feedbackType has other values. The screen then falls back to the
  // negative texts and reasons, but draws no verdict heading and leaves both thumbs faded.
  const isLiked = feedbackType === FeedbackTypes.POSITIVE;
  const isDisliked = feedbackType === FeedbackTypes.NEGATIVE;
  // A like has no reasons to tick. The empty array covers that case as well as a form that is
  // missing or has no such choice.
  const reasons = (!isLiked && choiceOf(form, false)?.options) || [];
  // Just a browsed solution insists on a reason, and a comment doesn't replace it. While loading,
  // Submit stays blocked because reasons may still come; if the form then has none, it is released
  // so that the learner isn't stuck.
  const lacksReason = isDoubtBrowse && !isLiked && ticked.length === 0 && (isLoading || reasons.length > 0);
  // Progress 0 puts the screen a full window height down and 1 puts it in place; at a height of
  // 800, a progress of 0.25 gives an offset of 600.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
  const finalTitle = isLiked ? FINAL.TITLE_POSITIVE : FINAL.TITLE_NEGATIVE;

  // Replaces the questions after sending. The confetti comes first so that the thumb and the texts
  // are drawn over it, and a dislike gets none.
  const thanks = (
    <View style={STYLES.thanks}>
      {isLiked && <Confetti />}
      <Thumb isUp={isLiked} size={120} isChosen />
      <Beginning label={finalTitle} of="thanks">
        <ThemedText weight="bold" size={20} centered>
          {finalTitle}
        </ThemedText>
      </Beginning>
      <ThemedText size={14} color="TEXT_SECONDARY" centered>
        {isLiked ? FINAL.DESCRIPTION_POSITIVE : FINAL.DESCRIPTION_NEGATIVE}
      </ThemedText>
    </View>
  );

  // The comment box takes the space the reasons leave free: 80 high below a list, 160 without one.
  const options = (
    <>
      <ThemedText
        weight="semibold"
        color="TEXT_SECONDARY"
        style={[STYLES.prompt, { backgroundColor: BODY_BG }]}
      >
        {isLiked ? TEXTS.POSITIVE_PROMPT : TEXTS.NEGATIVE_PROMPT}
      </ThemedText>
      {reasons.length > 0 && (
        <FeedbackReasonOptions isLiveMentoring reasons={reasons} selected={ticked} onChange={setTicked} />
      )}
      <FeedbackSuggestionInput
        value={comment}
        onChangeText={setComment}
        placeholder={
          isDisliked && isQMVForSales
            ? TEXTS.TEXT_BOX_PLACEHOLDER_FOR_NEGATIVE_FEEDBACK
            : TEXTS.TEXT_BOX_PLACEHOLDER
        }
        style={[STYLES.comment, { height: reasons.length > 0 ? 80 : 160 }]}
      />
      <ThemedText color="TEXT_TERTIARY" style={STYLES.note}>
        {FEEDBACK_FOOTER.DESCRIPTION}
      </ThemedText>
    </>
  );

  // The loader stands in for the options until the form arrives, except after a like, which needs
  // nothing from the form and can be answered at once. Handled taps persist, so a reason can be
  // ticked while the keyboard is open.
  const questions = (
    <>
      <View style={[STYLES.header, { borderColor: BORDER }]}>
        <Pressable role="button" aria-label="Back" hitSlop={12} onPress={() => setOpen(false)}>
          <KvIcon name="chevron-left" size={24} color={TEXT_PRIMARY} />
        </Pressable>
        <Beginning slidesIn label={TEXTS.TITLE} of="questions">
          <ThemedText weight="semibold" size={16}>
            {TEXTS.TITLE}
          </ThemedText>
        </Beginning>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.content}>
        {(isLiked || isDisliked) && (
          <ThemedText weight="semibold" size={20} centered>
            {isLiked ? FEEDBACK_FOOTER.POSITIVE_BUTTON : FEEDBACK_FOOTER.NEGATIVE_BUTTON}
          </ThemedText>
        )}
        <View style={STYLES.thumbs}>
          <Thumb isUp size={64} isChosen={isLiked} />
          <Thumb isUp={false} size={64} isChosen={isDisliked} />
        </View>
        {isLoading && !isLiked ? (
          <View style={STYLES.thumbs}>
            <PlayerLoader size={40} color={TEXT_PRIMARY} />
          </View>
        ) : (
          options
        )}
        {isDisliked && !isDoubtBrowse && (
          <ThemedText color="TEXT_TERTIARY" style={STYLES.note}>
            {`${TEXTS.MAIL_REPORT_TEXT} `}
            <ThemedText color="BLUE">{TEXTS.MAIL_ID_LEGAL}</ThemedText>
          </ThemedText>
        )}
      </ScrollView>
    </>
  );

  // The button bar stays in place for both views and changes its label and action with the step.
  // After a failure the questions remain, with a message above Submit, which can be pressed again.
  // The bottom padding keeps the bar above the keyboard.
  return (
    <Animated.View
      style={[
        StyleSheet.absoluteFill,
        { backgroundColor: BG_MAIN, paddingBottom: keyboard.height, transform: [{ translateY }] },
      ]}
    >
      {isSent ? thanks : questions}
      <View style={[STYLES.buttonBar, { borderColor: BORDER }]}>
        {step === 'failed' && (
          <LiveRegion>
            <ThemedText weight="semibold" color="RED_TEXT" centered>
              {TEXTS.SEND_FAILED}
            </ThemedText>
          </LiveRegion>
        )}
        <PlayerButton
          text={isSent ? TEXTS.DONE_BUTTON : TEXTS.SUBMIT_BUTTON}
          loading={step === 'sending'}
          clickable={isSent || !lacksReason}
          onPress={() => (isSent ? closeApp(true) : submit(ticked, comment))}
        />
      </View>
    </Animated.View>
  );
}

interface ThumbProps {
  readonly isUp: boolean;
  readonly size: number;
  readonly isChosen: boolean;
}

/**
 * A picture, not a button: it has no press handler, and an unchosen thumb is outlined and drawn at
 * half opacity.
 */
function Thumb({ isUp, size, isChosen }: ThumbProps) {
  const { GREEN, RED } = usePlayerTheme();
  const color = isUp ? GREEN : RED;
  // Half the size as radius makes a circle: 120 gives a radius of 60, around an icon of 66. The
  // appended 1f is an alpha of about 12%, so the theme's GREEN and RED must be six-digit hex
  // colours.
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor: `${color}1f` };
  return (
    <View style={[STYLES.thumb, circle, { opacity: isChosen ? 1 : 0.5 }]}>
      <ThumbIcon isUp={isUp} isFilled={isChosen} size={size * 0.55} color={color} />
    </View>
  );
}

/**
 * The thanks view fills the free height, which keeps the button bar at the bottom when it replaces
 * the scrolling questions.
 */
const STYLES = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 56,
    paddingHorizontal: 12,
    borderBottomWidth: 1,
  },
  content: { paddingTop: 24, paddingBottom: 8 },
  thumbs: { flexDirection: 'row', justifyContent: 'center', gap: 24, marginTop: 16, marginBottom: 24 },
  thumb: { alignItems: 'center', justifyContent: 'center' },
  prompt: { paddingHorizontal: 16, paddingVertical: 10 },
  comment: { margin: 16, padding: 12, borderWidth: 1, borderRadius: 8 },
  note: { marginHorizontal: 16, marginBottom: 8 },
  thanks: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
  buttonBar: { gap: 8, padding: 16, borderTopWidth: 1 },
});
