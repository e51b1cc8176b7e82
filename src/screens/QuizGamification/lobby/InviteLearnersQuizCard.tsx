/*
 * Builds the card that shows a quiz ID with Copy and Share pills above the quiz facts, and the
 * hook that tracks copying. The copied state lives outside the card: a parent calls the hook and
 * passes the result in, so another view given the same copier changes its label at the same
 * moment. Without a poll the card still renders, using the wording for a quiz.
 */
import type { QuizGoal } from '@kovani/app/analytics/liveQuizEvents';
import { QuizFacts } from '@kovani/app/components/liveQuiz/QuizFacts';
import { QuizTimerPill } from '@kovani/app/components/liveQuiz/QuizTimerPill';
import { ON_BLUE, PANEL_ON_BLUE, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import type { ScreenPollResult } from '@kovani/app/models/liveQuiz';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, Span } from '@kovani/app/ui-components/primitives/texts';
import { copyText } from '@kovani/platform/device/clipboard';
import { ShareHelper } from '@kovani/platform/device/share';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { inviteLink } from '../shareLinks';

const COPIED_TIME = 5000;

/** Copies the quiz ID, and remembers for a while that it did. */
export function useCopy(quizId: string) {
  // A count, not a flag: a second copy while "Copied!" is showing goes from 1 to 2, and that
  // changed number reaches the timer below. A flag would stay true and tell the timer nothing.
  const [copies, setCopies] = useState(0);
  useTimeout(() => setCopies(0), copies > 0 ? COPIED_TIME : undefined, copies);
  return {
    copiedToClipboard: copies > 0,
    // The count rises only after the clipboard promise resolves. A rejected copy sets it to 0,
    // which also ends a "Copied!" left by an earlier success.
    copy() {
      copyText(quizId).then(
        () => setCopies((count) => count + 1),
        () => setCopies(0),
      );
    },
  };
}

export type Copier = ReturnType<typeof useCopy>;

interface Props {
  readonly quizId: string;
  readonly poll?: ScreenPollResult;
  readonly goal: QuizGoal;
  readonly copier: Copier;
  readonly onShareClick?: () => void;
  /** The colour behind the quiz ID. */
  readonly cardBackground?: string;
}

export function InviteLearnersQuizCard(props: Props) {
  const { quizId, poll, goal, copier, onShareClick, cardBackground = PANEL_ON_BLUE } = props;
  // These defaults cover a missing poll as well as missing fields.
  const { title = '', topic = '', isPractice, numberOfQuestions, timePerQuestion } = poll ?? {};
  const styles = sheets(useKvTheme());

  function share() {
    // For a practice titled "Algebra" the message reads "Take this Algebra on Kovani"; for a quiz
    // whose goal is named "Physics" it reads "Take this Physics quiz on Kovani".
    const [subject, kind] = isPractice ? [title, 'practice'] : [`${goal?.name ?? ''} quiz`, 'quiz'];
    const message = `Take this ${subject} on Kovani with me. Use code ${quizId} to join the ${kind} and earn exciting rewards!`;
    ShareHelper.open({ url: inviteLink(goal, quizId), title, message });
    // Runs without waiting for the share sheet's outcome, so it reports the tap, not a completed
    // share.
    onShareClick?.();
  }

  return (
    <KvView style={styles.card}>
      <KvView style={[styles.top, { backgroundColor: cardBackground }]}>
        <H1 text={quizId} style={[QUIZ_ID, ON_BLUE]} />
        <Span
          text={`Invite learners to join with this ${isPractice ? 'Practice' : 'Quiz'} ID`}
          style={ON_BLUE}
        />
        <KvView style={styles.pills}>
          <QuizTimerPill
            materialIcon={copier.copiedToClipboard ? null : 'copy-to-clipboard'}
            text={copier.copiedToClipboard ? 'Copied!' : 'Copy'}
            onPress={copier.copy}
          />
          <QuizTimerPill materialIcon="share" label="Share" onPress={share} />
        </KvView>
      </KvView>
      <KvView style={styles.bottom}>
        <QuizFacts
          topic={topic}
          questions={numberOfQuestions}
          secondsPerQuestion={timePerQuestion && timePerQuestion / 1000}
        />
      </KvView>
    </KvView>
  );
}

export const QUIZ_ID = {
  ...textSize(T.fontSize40),
  letterSpacing: T.SPACING_TINY,
  textAlign: 'center',
} as const;

/**
 * The top panel has no colour here because the card adds `cardBackground` when it renders. Hiding
 * the overflow clips both panels to the rounded corners.
 */
const sheets = themedSheets((colors) => ({
  card: { overflow: 'hidden', borderRadius: T.BORDER_RADIUS_BIG },
  top: { alignItems: 'center', padding: T.SPACING_SMALL },
  pills: { flexDirection: 'row', gap: T.SPACING_TINY, marginTop: T.SPACING_XSMALL },
  bottom: { backgroundColor: colors.cardBgV2 },
}));
