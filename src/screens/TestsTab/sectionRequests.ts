import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { fetchNextQuizDetails } from '@kovani/app/store/slices/liveQuiz';
import { fetchGeneralOnboardingPreferences } from '@kovani/app/store/slices/user';
import { fetchGoalInfo, getPracticeSessionSugesstedTopics } from '@kovani/app/store/slices/zelra';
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
