/*
 * Supplies what the screens of the first-week test share: their view of the store and their way of
 * sending events. `mapState` finds the page's goal and selects the test, answers and start date
 * under that goal's uid. The screens derive the type of their props from it, so a field added here
 * reaches them all.
 */
import { type TestData, testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import {
  selectFirstWeekAnswers,
  selectFirstWeekStart,
  selectFirstWeekTest,
} from '@kovani/app/store/slices/quiz';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';

/** The current goal's first-week test. */
export function mapState(state: RootState, { navigation }: ScreenProps) {
  const goal = selectPageGoal(state, navigation);
  const goalUid = goal?.uid ?? '';
  return {
    goal,
    user: selectUser(state),
    test: selectFirstWeekTest(state, goalUid),
    answers: selectFirstWeekAnswers(state, goalUid),
    language: selectQuestionLanguage(state, 'test'),
    startDate: selectFirstWeekStart(state, goalUid),
  };
}

/**
 * The details are spread last, so they win over a base field of the same name.
 */
export const sendFirstWeekEvent = (name: string, goal: CurrentGoal | null | undefined, details?: TestData) =>
  testAnalytics.sendSegmentEvent({ ...testAnalytics.getBaseTestDataForD7Feature(goal), ...details }, name);
