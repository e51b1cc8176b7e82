/*
 * Requests practice data by goal, topic or filter uid and keeps the responses in one combined
 * reducer, mostly as maps keyed by that uid. Each request turns the raw response into app models
 * in its `read`, so the maps hold parsed values rather than server JSON. The selectors at the end
 * look entries up under the same keys the reducer stores them by. The language entry is the
 * exception to plain loading: a save also changes it optimistically, which needs the languages of
 * that goal to have been loaded first.
 */
import { isIdentified } from '@kovani/app/models/isIdentified';
import {
  getPYQFilterKey,
  readConcept,
  readDppCard,
  readExam,
  readPracticeOptions,
  readTopic,
  readTopicData,
} from '@kovani/app/models/practice/topics';
import * as api from '@kovani/app/services/endpoints/practice';
import { readLanguages, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { readOptionalNumber, readRecord, readRecords } from '@kovani/platform/read';
import { combineReducers } from 'redux';
import { defineRequest } from '../../defineRequest';
import { responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../../sliceTools';

/**
 * Kept private because callers go through `fetchPracticeTopologies`, which packs its two arguments
 * into the single params object that a request takes.
 */
const topologiesRequest = defineRequest('practiceSet/FETCH_TOPOLOGIES', {
  url: ({ uid, language }: { uid: string; language?: number }) => api.practiceTopicsPath(uid, language),
  latest: ({ uid }) => uid,
  // Rows are read before they are filtered, because `isIdentified` tests the model and not the raw
  // row.
  read: (response) => rowsOf(response).map(readTopic).filter(isIdentified),
  quiet: true,
});

/** Loads the practice topics under a goal, topic group or topic. */
export const fetchPracticeTopologies = (uid: string, language?: number) =>
  topologiesRequest({ uid, language });

/** Loads one topic's practice data, with the learner's latest session. */
export const fetchPracticeTopologyData = defineRequest('practiceSet/FETCH_TOPOLOGY_DATA', {
  url: (uid: string) => api.practiceTopicPath(uid),
  read: (response) => readTopicData(readRecord(response)),
});

export const fetchOtherPracticeOptions = defineRequest('practiceSet/FETCH_OTHER_PRACTICE_OPTIONS', {
  url: (uid: string) => api.practiceOptionsPath(uid),
  read: (response) => readPracticeOptions(readRecord(response)),
});

export const fetchIncorrectAttemptTopologies = defineRequest(
  'practiceSet/FETCH_INCORRECT_ATTEMPT_TOPOLOGIES',
  {
    url: (uid: string) => api.incorrectTopicsPath(uid),
    read: (response) => rowsOf(response).map(readConcept),
  },
);

export const fetchPyqFilters = defineRequest('practiceSet/FETCH_PYQ_FILTERS', {
  url: (uid: string) => api.pyqFiltersPath(uid),
  read: (response) => rowsOf(response).map(readExam),
});

interface PyqFilter {
  readonly topicGroup: string;
  readonly examUid: string;
  readonly startYear?: number;
  readonly endYear?: number;
}

/**
 * The same function keys the stored PYQ topics in the reducer, so a lookup in that map must build
 * its key here from the same four values, including any year left undefined.
 */
export const pyqKey = ({ topicGroup, examUid, startYear, endYear }: PyqFilter) =>
  getPYQFilterKey(topicGroup, examUid, startYear, endYear);

export const fetchTopicsForPYQ = defineRequest('practiceSet/FETCH_TOPICS_FOR_PYQ', {
  url: ({ topicGroup, examUid, startYear, endYear }: PyqFilter) =>
    api.pyqTopicsPath(topicGroup, examUid, startYear, endYear),
  read: (response) => rowsOf(response).map(readConcept),
});

export const fetchDppSuggestions = defineRequest('practiceSet/FETCH_DPP_SUGGESTIONS', {
  url: (goalUid: string) => api.dppSuggestionsPath(goalUid),
  // The cards sit under `dpp_cards` in the response object, unlike the other lists here, which
  // `rowsOf` takes from the response itself.
  read: (response) => readRecords(readRecord(response).dpp_cards).map(readDppCard).filter(isIdentified),
  quiet: true,
});

interface PracticeLanguages {
  readonly available_languages: readonly TestLanguage[];
  /** Undefined until the learner has chosen one. */
  readonly preference: number | undefined;
}

export const fetchPracticeAvailableLanguages = defineRequest('practiceSet/FETCH_AVAILABLE_LANGUAGES', {
  url: (goalUid: string) => api.practiceLanguagesPath(goalUid),
  read(response): PracticeLanguages {
    const { available_languages, user_language_preference } = readRecord(response);
    return {
      available_languages: readLanguages(available_languages),
      preference: readOptionalNumber(user_language_preference),
    };
  },
  quiet: true,
});

/**
 * `goalUid` picks the endpoint and the stored entry, while only `language` goes into the request
 * body.
 */
interface LanguageChoice {
  readonly goalUid: string;
  readonly language: number;
  readonly previous?: number;
}

export const savePracticeLanguage = defineRequest('practiceSet/SAVE_LANGUAGE', {
  url: ({ goalUid }: LanguageChoice) => api.practiceLanguagesPath(goalUid),
  body: ({ language }) => ({ language }),
  confirm: 'unnecessary',
  // `value` is what the reducer's optimistic handler receives as `preference`, and `previous` is
  // the choice held before this one, if the caller knows it.
  optimistic: ({ goalUid, language, previous }) => ({
    subject: goalUid,
    value: language,
    previous,
  }),
});

/**
 * Topics are keyed by `uid` alone, without the language. Loading one goal in language 1 and then
 * in language 2 therefore fills the same entry, and the later response replaces the earlier one.
 */
export const topicsReducer = combineReducers({
  topologies: responsesOf(topologiesRequest, ({ uid }) => uid),
  topologyData: responsesOf(fetchPracticeTopologyData),
  otherPracticeOptions: responsesOf(fetchOtherPracticeOptions),
  incorrectAttemptTopologies: responsesOf(fetchIncorrectAttemptTopologies),
  pyqFilters: responsesOf(fetchPyqFilters),
  pyqTopics: responsesOf(fetchTopicsForPYQ, pyqKey),
  dppSuggestions: responsesOf(fetchDppSuggestions),
  practiceLanguageResponse: reducerOf<ByKey<PracticeLanguages>>(
    {},
    {
      ...fetchPracticeAvailableLanguages.on({ success: withEntry }),
      ...savePracticeLanguage.on({
        optimistic(map, { goalUid }, preference) {
          // A preference is recorded only on an entry that already exists. With nothing loaded for
          // the goal there is no `available_languages` to keep, so the map is returned unchanged
          // instead of gaining a partial entry.
          const stored = entryOf(map, goalUid);
          return stored ? withEntry(map, goalUid, { ...stored, preference }) : map;
        },
      }),
    },
  ),
});

interface Root {
  readonly practiceSet: { readonly topics: ReturnType<typeof topicsReducer> };
}

export const selectPracticeTopics = ({ practiceSet }: Root, uid: string) =>
  entryOf(practiceSet.topics.topologies, uid);
export const selectPracticeTopicData = ({ practiceSet }: Root, uid: string) =>
  entryOf(practiceSet.topics.topologyData, uid);
export const selectPracticeOptions = ({ practiceSet }: Root, uid: string) =>
  entryOf(practiceSet.topics.otherPracticeOptions, uid);
export const selectPyqFilters = ({ practiceSet }: Root, uid: string) =>
  entryOf(practiceSet.topics.pyqFilters, uid);
/**
 * Returns the whole map, so the caller picks its entry with a key from `pyqKey`.
 */
export const selectPyqTopics = ({ practiceSet }: Root) => practiceSet.topics.pyqTopics;
export const selectDppSuggestions = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.topics.dppSuggestions, goalUid);
export const selectPracticeLanguages = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.topics.practiceLanguageResponse, goalUid);
