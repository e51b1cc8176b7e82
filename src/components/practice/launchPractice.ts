import { type HostLaunch, isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import type { PracticeQuestion } from '@kovani/app/models/practice/session';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import {
  EVENT_BUS_REFRESH_PRACTICE_SCREEN,
  EVENT_BUS_TOPOLOGY_STATS_UPDATED,
  eventBus,
} from '@kovani/app/services/eventBus';
import type { Thunk, TypedSuccessAction } from '@kovani/app/store/requestAction';
import {
  fetchLevelDetails,
  fetchPracticeAvailableLanguages,
  getNextQuestion,
  selectPracticeLanguages,
  selectSessionState,
  setcurrentPracticeSessionGoalId,
  setSessionDetails,
} from '@kovani/app/store/slices/practiceSet';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { withTimeLimit } from '@kovani/platform/host';

export const openHostPractice = (launch: HostLaunch): boolean =>
  launch.opens === 'hostAttempt'
    ? navigationHelper.goToPracticeV2QuestionScreen(launch.attempt)
    : navigationHelper.gotoPracticeSetResults(launch.quizUID, launch.sessionUID);

/**
 * Opens a set of questions that an educator prepared. `status` is 0 until the learner has finished it.
 * Without `isGtpGoal`, the redirect screen looks the goal up.
 */
export function openPracticeSet(
  navigation: Navigation,
  { uid: goalUid, isGtpGoal }: { readonly uid: string; readonly isGtpGoal?: boolean },
  { uid, status }: { readonly uid: string; readonly status: number },
): boolean {
  const launch = practiceLaunch({ isGtpGoal: isGtpGoal !== false }, true, {
    kind: 'set',
    quizUid: uid,
    status,
  });
  if (isHostLaunch(launch)) return openHostPractice(launch);
  return navigationHelper.gotoPracticeSessionNewRedirectionScreen(navigation, {
    isDppFlow: true,
    quizUid: uid,
    status,
    goalUid,
  });
}

/** A question in another language is better than none. */
const LANGUAGE_TIME_LIMIT = 3000;

/** Loads a session's next question, together with the language in which the learner practises. */
export const loadQuestion =
  (sessionUid: string): Thunk<Promise<TypedSuccessAction<PracticeQuestion | null> | undefined>, RootState> =>
  async (dispatch, getState, screenKey) => {
    const goalUid = selectSessionState(getState()).currentPracticeSessionGoalId;
    const [response] = await Promise.all([
      dispatch({ ...getNextQuestion(sessionUid), screenKey }),
      goalUid &&
        !selectPracticeLanguages(getState(), goalUid) &&
        withTimeLimit(dispatch(fetchPracticeAvailableLanguages(goalUid)), LANGUAGE_TIME_LIMIT),
    ]);
    return response;
  };

/** Tells the open screens that XP, streak and unfinished sessions have changed. */
export function announcePractice() {
  eventBus.publish(EVENT_BUS_TOPOLOGY_STATS_UPDATED);
  eventBus.publish(EVENT_BUS_REFRESH_PRACTICE_SCREEN);
}

interface BegunPractice {
  readonly latest_session_uid?: string;
  readonly latest_session_no_of_questions?: number;
  readonly latest_session_available_language?: unknown;
}

/**
 * Resumes a session in this app, and resolves once its screen has opened or could not. Without a next question, the screen
 * offers to finish.
 * `openQuestions` receives the milliseconds that loading took.
 */
export const resumePractice =
  (
    navigation: Navigation,
    goalUid: string,
    practice: BegunPractice,
    openQuestions = (waited: number) => {
      const sessionUid = practice.latest_session_uid;
      navigationHelper.gotoPracticeQuestionScreen(navigation, { timer: waited, sessionUid });
    },
  ): Thunk<Promise<void>, RootState> =>
  async (dispatch) => {
    const { latest_session_uid: uid = '' } = practice;
    const startedAt = Date.now();
    dispatch(setcurrentPracticeSessionGoalId(goalUid));
    dispatch(
      setSessionDetails({
        uid,
        no_of_questions: practice.latest_session_no_of_questions,
        available_language: practice.latest_session_available_language,
      }),
    );
    const response = await dispatch(loadQuestion(uid));
    if (!navigation.isFocused()) return;
    if (!response) return;
    dispatch(quietly(fetchLevelDetails(goalUid)));
    openQuestions(Date.now() - startedAt);
  };
