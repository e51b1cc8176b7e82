import { type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import {
  type LiveQuizResumeParams,
  readQuizParams,
  resetLiveQuizData,
} from '@kovani/app/services/liveQuizResume';
import type { Thunk } from '@kovani/app/store/requestAction';
import { selectIsQuizGone, selectLiveQuizError, startScreenPoll } from '@kovani/app/store/slices/liveQuiz';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { isRefusal } from '@kovani/app/store/withOutcome';

export interface RunningQuiz {
  readonly saved: LiveQuizResumeParams;
  /** Missing if the server couldn't say how the quiz stands. */
  readonly poll?: ScreenPollResult;
}

/**
 * The quiz that this learner can return to. Resolves with null if there is none (and forgets one that is over), or with
 * undefined if the server refuses it.
 */
export const findRunningQuiz =
  (): Thunk<Promise<RunningQuiz | null | undefined>, RootState> => async (dispatch, getState) => {
    const saved = await readQuizParams(selectUser(getState())?.uid || '');
    if (!saved) return null;
    const poll = (await dispatch(startScreenPoll(saved.quizUid)))?.data;
    if (!poll && !selectIsQuizGone(getState()))
      return isRefusal(selectLiveQuizError(getState())?.status) ? undefined : { saved };
    const section = poll?.currentSection.section ?? Screens.SUMMARY;
    if (poll?.shouldDisplayResumeQuiz && section !== Screens.SUMMARY) return { saved, poll };
    // Another quiz may have been joined meanwhile.
    if ((await readQuizParams(saved.userUid))?.quizUid === saved.quizUid) resetLiveQuizData();
    return null;
  };
