import {
  LIVE_QUIZ_STYLLABUS_CHOSEN,
  quizAnalytics,
  type SyllabusChoice,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import { liveQuizTopics } from '@kovani/app/store/slices/liveQuiz/lists';
import { selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';

export const topicActions = {
  fetchTopicsForLiveQuiz: liveQuizTopics.refresh,
  loadMore: liveQuizTopics.loadMore,
};

/** What the two syllabus screens read from the store; `parentUid` is the goal or the topic being listed. */
export const selectSyllabusChoice = (state: RootState, goalId: string, parentUid: string) => ({
  goalId,
  goalName: selectTopologyNode(state, goalId)?.name,
  isEducator: selectUser(state)?.isEducator ?? false,
  topics: liveQuizTopics.select(state, parentUid),
});

export function reportSyllabusChoice(
  { goalId, goalName, isEducator }: ReturnType<typeof selectSyllabusChoice>,
  topologyInfo: SyllabusChoice['topologyInfo'],
): void {
  quizAnalytics.sendEvent(LIVE_QUIZ_STYLLABUS_CHOSEN, { goalId, goalName, isEducator, topologyInfo });
}
