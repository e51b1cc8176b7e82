import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type { Thunk } from '@kovani/app/store/requestAction';
import { selectUpcomingContest } from '@kovani/app/store/slices/contest';
import { fetchNextQuizDetails, selectNextQuiz } from '@kovani/app/store/slices/liveQuiz';
import { fetchGeneralOnboardingPreferences, selectAccessControl } from '@kovani/app/store/slices/user';
import { fetchGoalInfo, getPracticeSessionSugesstedTopics } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { contestRequests } from './contestSections';

/** What the tab shows besides the test series. These fail silently. */
export const sectionRequests = ({ uid, isContestFeatureEnabled, isPracticeAvailable }: CurrentGoal) => [
  quietly(fetchGeneralOnboardingPreferences(uid)),
  fetchGoalInfo(uid),
  fetchNextQuizDetails(uid),
  ...(isContestFeatureEnabled ? contestRequests(uid) : []),
  ...(isPracticeAvailable ? [getPracticeSessionSugesstedTopics(uid)] : []),
];

/** Whether it is still unknown what begins next, because a request failed. */
export const lacksSections =
  ({ uid, isContestFeatureEnabled }: CurrentGoal): Thunk<boolean, RootState> =>
  (_dispatch, getState) => {
    const state = getState();
    const lacksContest =
      isContestFeatureEnabled &&
      !(
        selectAccessControl(state, uid)?.onboarding_pref_list &&
        selectUpcomingContest(state, uid) !== undefined
      );
    return lacksContest || selectNextQuiz(state, uid) === undefined;
  };
