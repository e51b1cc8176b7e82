/*
 * Builds the cards that lead a learner onward from a doubt clip: one suggests the next solution,
 * the other asks whether the doubt is solved. Both choose their content from the DoubtClip they
 * are given and keep no state, so a card changes only when its parent passes new values. Presses
 * go back out through the clip's commands or submitFeedback, with pauseVideo from the class
 * session. Card supplies the shared layout, with a main area and a slot beside it for extra
 * buttons.
 */
import { controlEvents } from '@kovani/class-player/analytics/names/controlNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useClass } from '@kovani/class-player/session/useClass';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BulbIcon, PlayIcon } from '../controlIcons';
import { type DoubtClip, submitFeedback } from './doubtClip';
import { getColorForText } from './getColorForText';

const DOUBT_PLAYER_STRINGS = {
  DOUBT_VIEW_ALL_SOLNS: 'View all solutions',
  // Only a count of 1 takes the singular, so 0 gives '0 solutions'.
  NUMBER_SOLUTIONS: (count: number) => (count === 1 ? '1 solution' : `${count} solutions`),
  DOUBT_SUGGESTION_TITLE: 'Up next',
  GET_INSTANT_SOLUTIONS: 'Get instant solutions',
  ASK_A_NEW_DOUBT: 'Ask a new doubt',
  NEGATIVE_FEEDBACK_TITLE: 'Sorry that this didn’t help',
  NEGATIVE_FEEDBACK_DESCRIPTION: 'See more solutions',
  POSITIVE_FEEDBACK_TEXT: 'Glad we could help. Keep learning!',
  IS_YOUR_DOUBT_SOLVED: 'Is your doubt solved?',
  YES: 'Yes',
  NO: 'No',
} as const;

interface Props {
  readonly doubt: DoubtClip;
}

/** Leads to the next solution, or from the last one to the list of all. */
export function DoubtSuggestion({ doubt }: Props) {
  // Hooks come before the early return below, so that they run in the same order whether or not a
  // card is drawn.
  const { pauseVideo } = useClass();
  const { WHITE, BLUE, TEXT_SECONDARY } = usePlayerTheme();
  const { solutionIndex, solutionTitles } = doubt;
  // Without this return, -1 + 1 would be 0 and the first solution would be offered as the next
  // one.
  if (solutionIndex === -1) return null;
  // With three titles, index 1 finds the third title, while index 2 reads past the end and gets
  // undefined, which selects the card for the full list.
  const nextTitle = solutionTitles[solutionIndex + 1];
  // Pauses first, so the video does not play on behind the list. The small arrow and the whole
  // last-solution card share this handler.
  const openQuestionsListBS = () => {
    pauseVideo();
    doubt.openQuestionsList();
  };
  // Passed to Card as a child, which places it outside the main pressable area. On the
  // next-solution card it therefore opens the list, while the rest of the card changes the
  // solution.
  const listButton = (
    <Pressable role="button" aria-label="All questions" hitSlop={12} onPress={openQuestionsListBS}>
      <KvIcon name="keyboard-arrow-up" size={24} color={TEXT_SECONDARY} />
    </Pressable>
  );
  // Compares with undefined rather than testing for truth, so a solution with an empty title still
  // counts as a next one.
  return nextTitle === undefined ? (
    <Card
      color={BLUE}
      icon={<KvIcon name="list" size={20} color={WHITE} />}
      caption={DOUBT_PLAYER_STRINGS.DOUBT_VIEW_ALL_SOLNS}
      text={DOUBT_PLAYER_STRINGS.NUMBER_SOLUTIONS(solutionTitles.length)}
      onPress={openQuestionsListBS}
    >
      {listButton}
    </Card>
  ) : (
    <Card
      color={getColorForText(doubt.subjectName)}
      icon={<PlayIcon size={14} color={WHITE} />}
      caption={DOUBT_PLAYER_STRINGS.DOUBT_SUGGESTION_TITLE}
      text={nextTitle}
      onPress={() => doubt.changeSolution(solutionIndex + 1)}
    >
      {listButton}
    </Card>
  );
}

/** Asks whether the clip solved the learner's own doubt, and follows up on the answer. */
export function DoubtAnswerCard({ doubt }: Props) {
  const { pauseVideo } = useClass();
  const { WHITE, BLUE, IMPORTANT, IMPORTANT_FADED, TEXT_SECONDARY } = usePlayerTheme();
  const { isDemo, feedback } = doubt;
  // A demo clip gets its card even when no feedback is wanted.
  if (!doubt.shouldAskForFeedback && !isDemo) return null;

  // The demo is tested before the rating, so it shows the invitation to ask a doubt whatever
  // feedback holds, and never reaches the yes or no question.
  if (isDemo || feedback === 'NEGATIVE') {
    // Shared by the card and its chevron. The chevron is marked as not accessible, so that a
    // screen reader meets one button for this action instead of two.
    const goToMoreSolutionsScreen = () => {
      // The event belongs to the demo alone and is sent before close leaves the player.
      if (isDemo)
        SegmentEventManager.sendEvent(controlEvents.AAD_MORE_SOLUTIONS_AVAILABLE, {}, [sourceTypes.DOUBT]);
      doubt.close(isDemo ? 'DEMO' : 'MORE_SUGGESTIONS');
    };
    return (
      <Card
        color={BLUE}
        icon={<KvIcon name="search" size={20} color={WHITE} />}
        caption={
          isDemo ? DOUBT_PLAYER_STRINGS.GET_INSTANT_SOLUTIONS : DOUBT_PLAYER_STRINGS.NEGATIVE_FEEDBACK_TITLE
        }
        text={
          isDemo ? DOUBT_PLAYER_STRINGS.ASK_A_NEW_DOUBT : DOUBT_PLAYER_STRINGS.NEGATIVE_FEEDBACK_DESCRIPTION
        }
        onPress={goToMoreSolutionsScreen}
      >
        <Pressable accessible={false} hitSlop={12} onPress={goToMoreSolutionsScreen}>
          <KvIcon name="chevron-right" size={24} color={TEXT_SECONDARY} />
        </Pressable>
      </Card>
    );
  }
  // No onPress is given, so Card draws this thanks as plain content instead of a button.
  if (feedback === 'POSITIVE') {
    const thumb = <ThumbIcon isUp isFilled size={20} color={IMPORTANT} />;
    return <Card color={IMPORTANT_FADED} icon={thumb} text={DOUBT_PLAYER_STRINGS.POSITIVE_FEEDBACK_TEXT} />;
  }
  // Reached while the clip has neither rating. Both answers pass through submitFeedback, which
  // ignores them while a like is being sent or a sheet is open. The card stays until the clip's
  // feedback or shouldAskForFeedback changes: "No" by itself only opens the reasons sheet and
  // pauses the video.
  return (
    <Card
      color={IMPORTANT}
      size={24}
      icon={<BulbIcon size={14} color={WHITE} />}
      text={DOUBT_PLAYER_STRINGS.IS_YOUR_DOUBT_SOLVED}
    >
      <PlayerButton
        type="SECONDARY"
        size="PILL"
        text={DOUBT_PLAYER_STRINGS.NO}
        onPress={() => submitFeedback(doubt, false, pauseVideo)}
      />
      <PlayerButton
        size="PILL"
        text={DOUBT_PLAYER_STRINGS.YES}
        onPress={() => submitFeedback(doubt, true, pauseVideo)}
      />
    </Card>
  );
}

interface CardProps {
  /** The circle around the icon. */
  readonly color: string;
  /**
   * Width and height of the circle. The fixed corner radius of 20 rounds sizes up to 40 fully; a
   * larger size would show flat sides.
   */
  readonly size?: number;
  readonly icon: ReactNode;
  /**
   * Takes the first text line, which cuts the main text from two lines to one.
   */
  readonly caption?: string;
  readonly text: string;
  /**
   * Decides whether the main area is a button; the children are not covered by it.
   */
  readonly onPress?: () => void;
  readonly children?: ReactNode;
}

function Card({ color, size = 40, icon, caption, text, onPress, children }: CardProps) {
  const { BASE_1 } = usePlayerTheme();
  // The role and handler are spread in only together with Pressable, so a card without an action
  // is not announced as a button.
  const Frame = onPress ? Pressable : View;
  return (
    <View style={[STYLES.card, { backgroundColor: BASE_1 }]}>
      <Frame accessible {...(onPress && { role: 'button', onPress })} style={STYLES.main}>
        <View style={[STYLES.circle, { width: size, height: size, backgroundColor: color }]}>{icon}</View>
        <View style={STYLES.texts}>
          {caption ? <ThemedText color="TEXT_SECONDARY">{caption}</ThemedText> : null}
          <ThemedText weight="semibold" size={14} numberOfLines={caption ? 1 : 2}>
            {text}
          </ThemedText>
        </View>
      </Frame>
      {children}
    </View>
  );
}

/**
 * The main area takes the free width and stretches to the card's height, which leaves the children
 * at their own size on the right and gives the press a large target.
 */
const STYLES = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 68,
    paddingHorizontal: 16,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
  },
  main: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 12 },
  circle: { borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});
