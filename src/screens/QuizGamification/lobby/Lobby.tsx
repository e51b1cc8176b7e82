/*
 * Draws the waiting room before a quiz starts: the learners who have joined, the invite card, and
 * either a countdown or a footer. The lobby fetches nothing itself; polls and callbacks come in as
 * props, and the only state kept here is about copying and the sheet. One copier serves both the
 * card and the bottom sheet, so a copy made in either shows in both. Whether the poll is scheduled
 * decides between the countdown pill and the footer, which never appear together.
 */
import type { QuizGoal } from '@kovani/app/analytics/liveQuizEvents';
import { timeLeftText, useSecondsToStart } from '@kovani/app/components/liveQuiz/ContestCountdownPill';
import { JoineeProfileList } from '@kovani/app/components/liveQuiz/JoineeProfileList';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizSheet } from '@kovani/app/components/liveQuiz/QuizSheet';
import { QuizTimerPill } from '@kovani/app/components/liveQuiz/QuizTimerPill';
import { ON_BLUE, TABULAR, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import type { ScreenPollResult } from '@kovani/app/models/liveQuiz';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { BluePage } from '../BluePage';
import { type Copier, InviteLearnersQuizCard, QUIZ_ID, useCopy } from './InviteLearnersQuizCard';

const SHEET_OPENS_AFTER = 2000;
/**
 * Leaves the sheet up long enough for its "Copied!" label to be seen.
 */
const SHEET_CLOSES_AFTER = 1000;
/** Seconds. A practice that is further away shows its date. */
const MAX_COUNTDOWN = 1800;

/** Offers the quiz ID once, shortly after the lobby has opened. */
function CopyQuizIdBottomSheet({ quizId, copier }: { readonly quizId: string; readonly copier: Copier }) {
  // Moves from waiting to open to closed and is never set back, so the sheet opens at most once
  // per mount.
  const [phase, setPhase] = useState<'waiting' | 'open' | 'closed'>('waiting');
  const { copiedToClipboard } = copier;
  useTimeout(() => setPhase('open'), phase === 'waiting' ? SHEET_OPENS_AFTER : undefined);
  // The copy need not come from the sheet. If the card's pill is used at 500, the sheet opens at
  // 2000 already reading "Copied!" and closes at about 3000.
  const isDone = phase === 'open' && copiedToClipboard;
  useTimeout(() => setPhase('closed'), isDone ? SHEET_CLOSES_AFTER : undefined);
  // Has to stay below the hooks, since React needs the same hooks to run on every render.
  if (phase !== 'open') return null;
  return (
    <QuizSheet onClose={() => setPhase('closed')}>
      <KvView>
        <H1 text={quizId} style={QUIZ_ID} />
        <P text="Invite learners to join with this Quiz ID" style={STYLES.centred} />
      </KvView>
      <QuizButton
        label={copiedToClipboard ? 'Copied!' : 'Copy'}
        look={copiedToClipboard ? 'hollow' : 'filled'}
        onPress={copier.copy}
      />
    </QuizSheet>
  );
}

interface Props {
  readonly quizId: string;
  readonly poll: ScreenPollResult;
  readonly goal: QuizGoal;
  readonly timeDiffServer: number;
  /**
   * Shows the start button as busy while a start request is being handled.
   */
  readonly isStarting?: boolean;
  /** Only a host has it. */
  readonly onStartQuiz?: () => void;
  readonly onShareClick: () => void;
}

/**
 * Accepts the whole lobby props because the lobby spreads them in, but reads only the poll and the
 * server time difference.
 */
function StartText({ poll: { startTime, isPractice }, timeDiffServer }: Props) {
  const timeLeft = useSecondsToStart(startTime, timeDiffServer);
  // A practice with 1801 seconds left shows its date and one with 1800 counts down. A live quiz
  // counts down however far away it is, so 7200 seconds left is still a countdown.
  const [words, time] =
    isPractice && timeLeft > MAX_COUNTDOWN
      ? ['Practice will start at ', DateTimeUtils.formatDateTimeString(startTime)]
      : [`${isPractice ? 'Practice' : 'Live Quiz'} starting in `, timeLeftText(timeLeft)];
  return (
    <KvText style={STYLES.start}>
      {words}
      <KvText style={STYLES.time}>{time}</KvText>
    </KvText>
  );
}

export function Lobby(props: Props) {
  const { quizId, poll, goal, isStarting, onStartQuiz, onShareClick } = props;
  // Created here, not inside the card, so that the card and the sheet share one copied state.
  const copier = useCopy(quizId);
  // A scheduled poll gets no footer, so even a host sees no start button for it. The joined count
  // is hidden only when undefined; a count of 0 shows as "0 joined".
  return (
    <BluePage>
      <KvScrollView contentContainerStyle={STYLES.content}>
        <KvView>
          {poll.numberOfLearnersJoined !== undefined && (
            <KvView style={STYLES.count}>
              <Icon name="person" size="mid_save" color="white_pure" />
              <H1 text={`${poll.numberOfLearnersJoined} joined`} style={[ON_BLUE, textSize(T.fontSize20)]} />
            </KvView>
          )}
          <Span text="More learners joining in" style={[ON_BLUE, STYLES.centred]} />
        </KvView>
        <JoineeProfileList learnersInfo={poll.learnerInfo} />
        {poll.isScheduled && (
          <QuizTimerPill style={STYLES.pill}>
            <StartText {...props} />
          </QuizTimerPill>
        )}
        <InviteLearnersQuizCard
          quizId={quizId}
          poll={poll}
          goal={goal}
          copier={copier}
          onShareClick={onShareClick}
        />
      </KvScrollView>
      {!poll.isScheduled && (
        <KvView style={STYLES.footer}>
          {onStartQuiz ? (
            <QuizButton label="Start quiz" look="hollow" busy={isStarting} onPress={onStartQuiz} />
          ) : (
            <QuizTimerPill text="Waiting for host to start the quiz" style={STYLES.pill} />
          )}
        </KvView>
      )}
      <CopyQuizIdBottomSheet quizId={quizId} copier={copier} />
    </BluePage>
  );
}

const START = { ...ON_BLUE, ...textSize(T.fontSize16) };

/**
 * `flexGrow` with centring keeps short content in the middle of the page while letting longer
 * content scroll. The pill's maximum width and the text's `flexShrink` work together so that a
 * long start text wraps inside the pill.
 */
const STYLES = {
  content: { flexGrow: 1, justifyContent: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  count: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: T.SPACING_MINIMUM },
  centred: { textAlign: 'center' },
  pill: { alignSelf: 'center', maxWidth: '100%' },
  start: { ...START, flexShrink: 1, fontFamily: T.AVERTA_FONT_NORMAL },
  time: { ...START, ...TABULAR, fontFamily: T.AVERTA_FONT_BOLD },
  footer: { padding: T.SPACING_SMALL },
} as const;
