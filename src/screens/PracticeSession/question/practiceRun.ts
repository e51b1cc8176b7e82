import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { announcePractice } from '@kovani/app/components/practice/launchPractice';
import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation, ScreenProps } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  finishSessionResponse,
  selectFreePractice,
  selectPracticeRun,
  selectSessionState,
} from '@kovani/app/store/slices/practiceSet';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { CODES } from '@kovani/app/theme/tokens/codes';
import { readFlag, readOptionalText } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { goalFields, languageName, selectPractisedGoal } from '../practiceGoal';

/** The parameters that travel from a question to its verdict and on to the stats. */
export const readFlow = paramsReader(
  ['PracticeQuestionAttempt', 'PracticeQuestionResponse', 'PracticeStats', 'PracticeFeedbackScreen'],
  {
    /** A server session, as opposed to a list of free questions. */
    isSession: readFlag,
    sessionUid: readOptionalText,
    isDppFlow: readFlag,
    quizUid: readOptionalText,
    isReattempted: readFlag,
    isCompleted: readFlag,
  },
);

const NO_SELECTION: readonly string[] = [];

function selectSessionRun(state: RootState, run: ReturnType<typeof selectPracticeRun>) {
  const {
    practiceSession,
    currentQuestion,
    nextQuestion,
    currentQuestionResponse: last,
    sessionReport,
  } = run;
  const question = currentQuestion ?? nextQuestion;
  const sessionUid = practiceSession?.uid ?? '';
  const reported = (sessionReport?.correct ?? 0) + (sessionReport?.incorrect ?? 0);
  // A resumed session has no report until its next answer, and one is missing after a lost response.
  const answered = Math.max(reported, (question?.questionRank ?? 0) - 1);
  return {
    sessionUid,
    question,
    answered,
    count: practiceSession?.no_of_questions ?? 0,
    lastQuestion: last,
    lastSelection: last?.userAttemptList ?? NO_SELECTION,
    language: entryOf(selectSessionState(state).selectedLanguage, sessionUid),
  };
}

function selectFreeRun(state: RootState) {
  const { info, questionIndex, previousSelectedOption } = selectFreePractice(state);
  return {
    sessionUid: '',
    question: info.questions_data[questionIndex] ?? null,
    answered: questionIndex,
    count: info.questions_data.length,
    lastQuestion: info.questions_data[questionIndex - 1] ?? null,
    lastSelection: previousSelectedOption,
    // Free questions are shown in English, as far as they have it.
    language: undefined,
  };
}

/** A session and a list of free questions in one shape. `question` is null after the last. */
export function selectRun(state: RootState, props: ScreenProps) {
  const { isSession, sessionUid } = readFlow(props.navigation);
  if (!isSession) return { ...selectPractisedGoal(state, props), ...selectFreeRun(state) };
  const stored = selectPracticeRun(state, sessionUid);
  const goal = selectPractisedGoal(state, props, stored);
  const run = selectSessionRun(state, stored);
  return { ...goal, ...run, language: goal.languages?.preference || run.language };
}

/**
 * Keeps a question or its verdict open under other pages. The screen closes if the session has ended or gone on until
 * the learner returns, or if other free questions have been loaded, of which the store holds one list.
 */
export function keepPractice(navigation: Navigation, isCurrent: () => boolean): Subscription {
  navigation.setBusy(true);
  return navigation.addListener('focus', () => {
    if (!isCurrent()) navigationHelper.handleBackListeners({ navigation });
  });
}

/** Ends the practice and replaces the screen with its stats. Resolves to false if the server could not be told. */
export const finishPractice =
  (navigation: Navigation): Thunk<Promise<boolean>, RootState> =>
  async (dispatch, getState) => {
    const { isSession, ...set } = readFlow(navigation);
    const run = selectRun(getState(), { navigation });
    const free = selectFreePractice(getState());
    const report = isSession
      ? (await dispatch(finishSessionResponse(run.sessionUid)))?.data
      : {
          name: free.info.concept_name,
          correct: free.correctAnswersCount,
          incorrect: free.questionIndex - free.correctAnswersCount,
        };
    if (!report) return false;
    const { name, correct = 0, incorrect = 0 } = report;
    events.practiceAnalytics.sendEvent(events.PRACTICE_FINISHED, {
      ...goalFields(run),
      topicUid: name,
      questionCount: run.count,
      // After the last free question, analytics expects that question's index.
      questionViewed: correct + incorrect - (isSession || run.question ? 0 : 1),
      noOfCorrectQuestions: correct,
      // Analytics counts a question without an answer as incorrect.
      noOfIncorrectQuestions: run.count - correct,
      language: languageName(run, isSession ? run.language : CODES.ALL_LANGUAGE_ID),
      lpss: events.PRACTICE_SESSION_FINISHED,
      sessionType: events.NA_VALUE,
    });
    if (isSession) {
      announcePractice();
      navigationHelper.gotoPracticeStatsScreen(navigation, set);
    } else {
      openRoute(navigation, 'FreePracticeStats', {
        replace: true,
        color: PRACTICE_COLOR,
        correctCount: correct,
        incorrectCount: incorrect,
        conceptName: name,
        isD7Flow: free.isD7Flow,
        timeTaken: free.timeTaken,
      });
    }
    return true;
  };
