/*
 * Loads goal data into the store and remembers which goal and test filters are selected. Each
 * request reduces its response to the fields named in its read function, and the reducer stores
 * the result. Test counts and practice suggestions are kept by goal, while the goal list and the
 * FAQ have one slot apiece. Saved test languages are read here but have no handler in this
 * reducer.
 */
import { type PracticeSuggestion, readPracticeSuggestions } from '@kovani/app/models/practice/suggestions';
import * as api from '@kovani/app/services/endpoints/zelra';
import {
  readList,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, requireRows, rowsOf, withEntry } from '../../sliceTools';

/** The goals to which the learner is subscribed. */
export const getZelraGoals = defineRequest('zelra/LOAD_ZELRA_GOALS', {
  url: () => api.subscriptionGoalsPath(),
  read: (response) => ({ goals: readRecords(readRecord(response).goals) }),
  quiet: true,
});

/** Only counts the goal's tests, so a failure stays quiet. */
export const fetchGoalInfo = defineRequest('zelra/FETCH_GOAL_INFO', {
  url: (goalUid: string) => api.goalInfoPath(goalUid),
  read: (response) => ({ tests_count: readNumber(readRecord(response).tests_count) }),
  quiet: true,
});

/**
 * Takes an object because the path needs both the goal and the language. The reducer files the
 * topics under uid only, so loading a goal's suggestions in a second language replaces those in
 * the first.
 */
const fetchSuggestedTopics = defineRequest('zelra/LOAD_PRACTICE_TOPIC_SUGESSTION', {
  url: ({ uid, language }: { uid: string; language?: string }) => api.suggestedPracticePath(uid, language),
  read: (response) => ({ results: readPracticeSuggestions(rowsOf(response)) }),
  quiet: true,
});
export const getPracticeSessionSugesstedTopics = (goalUid: string, language?: string) =>
  fetchSuggestedTopics({ uid: goalUid, language });

/** The languages in which the learner takes the goal's tests; undefined if the goal has no such choice. */
export const fetchTestRevampUserSavedLanguage = defineRequest('zelra/FETCH_SAVED_TEST_LANGUAGES', {
  url: (goalUid: string) => api.savedTestLanguagesPath(goalUid),
  // Keeps an empty choice distinct from no choice: an empty languages array is still read as a
  // list, while a null or absent one gives undefined. Callers must handle both.
  read(response) {
    const { languages } = readRecord(response);
    return Array.isArray(languages) ? readList(languages) : undefined;
  },
  quiet: true,
});

export const subscriptionFAQ = defineRequest('zelra/LOAD_SUBSCRIPTION_FAQ', {
  url: (goalUid: string) => api.subscriptionFaqPath(goalUid),
  read: (response) =>
    requireRows(response).map(({ question, answer }) => ({
      question: readText(question),
      answer: readText(answer),
    })),
});

export const updateSelectedZelraGoalUid = defineAction<string>('zelra/UPDATE_SELECTED_ZELRA_GOAL_ID');

// The index is one into `courseFilters`.

export const updateTestsTabSelectedFilterIndex = defineAction<number>('zelra/SELECT_TESTS_TAB_FILTER');
/**
 * Carries the goal as well as the index because this screen remembers a filter for each goal,
 * unlike the tests tab, which has a single index.
 */
export const updateTestsListingScreenSelectedFilterIndex = defineAction<{
  readonly goalUid: string;
  readonly index: number;
}>('zelra/SELECT_TESTS_LIST_FILTER');

interface GoalsState {
  readonly selectedZelraGoalUid?: string;
  /**
   * Null means that no load has succeeded yet, which differs from a loaded list without goals.
   */
  readonly zelraGoals: { readonly goals: readonly UnknownRecord[] } | null;
  /**
   * Holds one goal's FAQ at a time: the success handler ignores the uid, so loading another goal's
   * FAQ replaces this one. An empty array can mean that nothing has been loaded yet.
   */
  readonly subscriptionFAQs: readonly { readonly question: string; readonly answer: string }[];
  /**
   * Starts at 0, the first filter. Selecting another goal doesn't reset it, as that handler
   * changes only selectedZelraGoalUid.
   */
  readonly testsTabSelectedFilterIndex: number;
  /** By goal. */
  readonly testsListingScreenSelectedFilterIndex: ByKey<number>;
  readonly goalInfo: ByKey<{ readonly tests_count: number }>;
  readonly practiceSugesstions: ByKey<{ readonly results: readonly PracticeSuggestion[] }>;
}

export const goalsReducer = reducerOf<GoalsState>(
  {
    zelraGoals: null,
    subscriptionFAQs: [],
    testsTabSelectedFilterIndex: 0,
    testsListingScreenSelectedFilterIndex: {},
    goalInfo: {},
    practiceSugesstions: {},
  },
  {
    ...getZelraGoals.on({ success: (state, _params, zelraGoals) => ({ ...state, zelraGoals }) }),
    ...fetchGoalInfo.on({
      success: (state, uid, info) => ({ ...state, goalInfo: withEntry(state.goalInfo, uid, info) }),
    }),
    ...fetchSuggestedTopics.on({
      success: (state, { uid }, topics) => ({
        ...state,
        practiceSugesstions: withEntry(state.practiceSugesstions, uid, topics),
      }),
    }),
    ...subscriptionFAQ.on({
      success: (state, _uid, subscriptionFAQs) => ({ ...state, subscriptionFAQs }),
    }),
    ...updateSelectedZelraGoalUid.on((state, uid) => ({ ...state, selectedZelraGoalUid: uid })),
    ...updateTestsTabSelectedFilterIndex.on((state, index) => ({
      ...state,
      testsTabSelectedFilterIndex: index,
    })),
    ...updateTestsListingScreenSelectedFilterIndex.on((state, { goalUid, index }) => ({
      ...state,
      testsListingScreenSelectedFilterIndex: withEntry(
        state.testsListingScreenSelectedFilterIndex,
        goalUid,
        index,
      ),
    })),
  },
);

interface Root {
  readonly zelra: GoalsState;
}

export const selectGoalInfo = ({ zelra }: Root, goalUid: string) => entryOf(zelra.goalInfo, goalUid);
/**
 * Looks up by goal alone, so the result is in whichever language was stored last.
 */
export const selectPracticeSuggestions = ({ zelra }: Root, goalUid: string) =>
  entryOf(zelra.practiceSugesstions, goalUid);
