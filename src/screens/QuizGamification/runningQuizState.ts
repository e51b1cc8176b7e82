/*
 * Gathers what the screens of a running quiz share from the store and derives from it their
 * analytics events and the params for the next screen. A screen calls `mapRunningQuiz` in its
 * state mapping and later hands its props to the other functions, which take the quiz as an
 * argument. Asking to leave and leaving are reported as separate events, and the second also
 * passes on the learner's attempts.
 */
import { PRACTICE_FINISHED } from '@kovani/app/analytics/catalogues/practiceAnalytics';
import {
  EXIT_QUIZ_REQUEST_BACK_BUTTON,
  EXIT_QUIZ_REQUEST_CTA,
  LIVE_QUIZ_EXIT_CLICKED,
  LIVE_QUIZ_EXIT_REQUESTED,
  quizAnalytics,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import { getQuizSegEventData, practiceTypeOf } from '@kovani/app/analytics/liveQuizEvents';
import { readVisit } from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { selectQuizResults, selectScreenPoll } from '@kovani/app/store/slices/liveQuiz';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { sendLocalUpdateEvent } from './answerCounts';

/** What every screen of a running quiz reads from the store. */
export function mapRunningQuiz(state: RootState, { navigation }: ScreenProps) {
  // The uid comes from the navigation params and keys both quiz selectors, so the poll and the
  // rank belong to the same quiz.
  const { quizUid } = readVisit(navigation);
  return {
    quizUid,
    user: selectUser(state),
    goal: selectPageGoal(state, navigation),
    poll: selectScreenPoll(state, quizUid),
    rankInfo: selectQuizResults(state, quizUid).userCurrentAnswerStats?.rankInfo,
  };
}

/**
 * Derived from the mapping, so a field added there reaches the functions below without a second
 * declaration.
 */
type RunningQuiz = ReturnType<typeof mapRunningQuiz>;

/**
 * Asks for three fields only, so that a caller can pass a newer poll than the one in its props, as
 * the summary screen does.
 */
export const eventData = ({ goal, quizUid, poll }: Pick<RunningQuiz, 'goal' | 'quizUid' | 'poll'>) =>
  getQuizSegEventData(goal, quizUid, poll);

/** The latest values for the next section's screen. */
export const nextScreenParams = ({ poll, rankInfo }: RunningQuiz, learnersCount?: number) => ({
  quizTitle: poll?.title,
  credits: rankInfo?.credits,
  learnersCount: learnersCount ?? poll?.numberOfLearnersJoined,
});

/**
 * The back key and the button send the same event and differ only in `lastPrimarySourceSection`.
 */
export function reportExitRequest(running: RunningQuiz, isBackKey: boolean): void {
  quizAnalytics.sendEvent(LIVE_QUIZ_EXIT_REQUESTED, {
    ...eventData(running),
    lastPrimarySourceSection: isBackKey ? EXIT_QUIZ_REQUEST_BACK_BUTTON : EXIT_QUIZ_REQUEST_CTA,
  });
}

/** Resolves with whether the host was told that the learner has tried quizzes. */
export function reportExit(running: RunningQuiz): Promise<boolean> {
  const { user, poll } = running;
  // A practice quiz sends its own event. Without a poll the exit counts as one from a live quiz.
  quizAnalytics.sendEvent(poll?.isPractice ? PRACTICE_FINISHED : LIVE_QUIZ_EXIT_CLICKED, {
    ...eventData(running),
    practiceType: practiceTypeOf(poll),
  });
  return sendLocalUpdateEvent(user?.uid, poll?.goalUid);
}
