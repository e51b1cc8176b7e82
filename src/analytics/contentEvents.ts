/*
 * Builds flat key-value events for search, topic sorting and the library, and hands each one to
 * sendKv at once. Two factories fix the property keys or the event name that differ between
 * similar events and return the senders that contentEvents exposes. In the search result event a
 * later key overrides an earlier one, so the order of its entries matters.
 */
import { CODES } from '@kovani/app/theme/tokens/codes';
import type { UnknownRecord } from '@kovani/platform/read';
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { EXPERIMENT_KEYS } from './experimentKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendKv } from './transports';

/**
 * Fills the ids and names that don't apply, so that a search result event has the same properties
 * whatever was selected. For a goal, GOAL_ID is first set to this and then overwritten through
 * uidKey, while TOPIC_ID keeps it.
 */
const NONE = 'N/A';

/** Prefixes the search response's metadata keys so that they don't collide with other properties. */
function spreadTheSearchMeta(searchMeta: UnknownRecord | null): EventProperties {
  // Takes the entry under the default data key out, so that it isn't sent. Null metadata becomes
  // an empty object and adds no properties.
  const { [CODES.DEFAULT_DATA_KEY]: _label, ...facts } = searchMeta ?? {};
  // For example, { sv3_searchable_group: 'b' } becomes { search_meta_sv3_searchable_group: 'b' }.
  return Object.fromEntries(Object.entries(facts).map(([name, value]) => [`search_meta_${name}`, value]));
}

/** A goal or topic was selected in the results; the last arguments describe the search. */
const resultSelected =
  (uidKey: string, nameKey: string) =>
  (
    term: string,
    goalFilter: string,
    languageFilter: string,
    sortFilter: string,
    uid: string,
    name: string,
    source = '',
    position = -1,
    searchMeta: UnknownRecord | null = null,
    languageType?: string,
    relevanceType?: string,
    searchInType?: string,
  ): void =>
    sendKv({
      name: NAMES.SEARCH_RESULTS_SELECTED,
      [KEYS.SEARCH_TERM]: term,
      [KEYS.FILTER_GOAL]: goalFilter,
      [KEYS.FILTER_LANGUAGE]: languageFilter,
      [KEYS.FILTER_SORT_BY]: sortFilter,
      [KEYS.COURSE_ID]: NONE,
      [KEYS.COURSE_NAME]: NONE,
      [KEYS.LESSON_ID]: NONE,
      [KEYS.LESSON_NAME]: NONE,
      [KEYS.EDUCATOR_ID]: NONE,
      [KEYS.EDUCATOR_NAME]: NONE,
      [KEYS.TOPIC_ID]: NONE,
      [KEYS.TOPIC_NAME]: NONE,
      [KEYS.GOAL_ID]: NONE,
      [KEYS.GOAL_NAME]: NONE,
      [uidKey]: uid,
      [nameKey]: name,
      [KEYS.POSITION]: position,
      [KEYS.SOURCE]: source,
      [KEYS.LANGUAGE]: '',
      [KEYS.TYPE]: 'Topology',
      'Typed Term': term,
      'Language Type': languageType,
      'Search In Type': searchInType,
      'Relevance Type': relevanceType,
      'Search Version': searchMeta?.sv3_searchable_group ?? null,
      ...spreadTheSearchMeta(searchMeta),
    });

/**
 * The property names double as the allowed kinds of sendRecentTrendingSelectedEvent, so adding an
 * entry here also widens that parameter.
 */
const suggestionNames = { Recent: NAMES.SEARCH_RECENT_SELECTED, Trending: NAMES.SEARCH_TRENDING_SELECTED };

/**
 * The same place argument is reported under a different property by each event: as the source for
 * one and as the list id for the other.
 */
const libraryCourseTapped =
  (name: string, placeKey: string) =>
  (courseUid: string, place: string, isInControlGroup: boolean): void => {
    if (isInControlGroup) sendKv({ name, [KEYS.COURSE_ID]: courseUid, [placeKey]: place });
  };

/** Events for search, topic sorting and the library. */
export const contentEvents = {
  sendSearchTapEvent: (source: string): void => sendKv({ name: 'Search: Tap', [KEYS.SOURCE]: source }),

  // The term goes out under two property names. An unknown position becomes -1, as in
  // resultSelected, so a real position 0 stays distinct.
  sendRecentTrendingSelectedEvent: (
    searchVersion: unknown,
    kind: keyof typeof suggestionNames,
    position: number | undefined,
    term: string,
  ): void =>
    sendKv({
      name: suggestionNames[kind],
      [KEYS.SEARCH_TERM]: term,
      [KEYS.POSITION]: position ?? -1,
      'Search Term': term,
      'Search Version': searchVersion,
    }),

  sendSearchSelectedForTopic: resultSelected(KEYS.TOPIC_ID, KEYS.TOPIC_NAME),
  sendSearchSelectedForGoal: resultSelected(KEYS.GOAL_ID, KEYS.GOAL_NAME),

  // The four filter flags are told apart only by their place in the array, and its length isn't
  // checked. Given [true, false], the last two are undefined.
  sendTopologyTapSortFilter: (
    screenName: string,
    sortPreference: string,
    [hidesWatched, hidesIncomplete, isVerified, isFollowed]: readonly boolean[],
    isReset = false,
  ): void =>
    sendKv({
      name: NAMES.TAP_SORT_FILTER,
      [KEYS.SCREEN_NAME]: screenName,
      [KEYS.SORT_PREFERENCE]: sortPreference,
      [KEYS.HIDE_WATCHED]: hidesWatched,
      [KEYS.HIDE_INCOMPLETE]: hidesIncomplete,
      [KEYS.VERIFIED_EDUCATORS]: isVerified,
      [KEYS.FOLLOWED_EDUCATORS]: isFollowed,
      [KEYS.RESET]: isReset,
    }),

  sendMyLibraryTapCourseEvent: libraryCourseTapped(NAMES.MY_LIBARY_TAP_COURSE, KEYS.SOURCE),
  sendMyLibraryTapCourseFromListEvent: libraryCourseTapped(
    NAMES.MY_LIBARY_TAP_COURSE_FROM_LIST,
    KEYS.LIST_ID,
  ),

  // The experiment key is fixed here, so callers pass just the variation. The arguments before the
  // last are all strings, so the compiler won't catch a swapped previous and current content type.
  sendDownloadSwitchEvent: (
    variation: string,
    primarySource: string,
    sourceType: string,
    previousContentType: string,
    currentContentType: string,
    isDownloadsOnly: boolean,
  ): void =>
    sendKv({
      name: NAMES.DOWNLOAD_SWITCH,
      [KEYS.EXPERIMENT_KEY]: EXPERIMENT_KEYS.MY_LIBRARY_AND_DOWNLOADS,
      [KEYS.VARIATION]: variation,
      [KEYS.PRIMARY_SOURCE]: primarySource,
      [KEYS.SOURCE_TYPE]: sourceType,
      [KEYS.PREVIOUS_CONTENT_TYPE]: previousContentType,
      [KEYS.CURRENT_CONTENT_TYPE]: currentContentType,
      [KEYS.DOWNLOADS_ONLY]: isDownloadsOnly,
    }),
} as const;
