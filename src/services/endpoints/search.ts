/*
 * Builds the URLs for two separate searches, the global one and the one within a subscription,
 * which always needs a goal. Suggestions and results carry a tap id and a request id where the
 * signature asks for them; the caller supplies both, as nothing is generated here.
 */
import { path } from './path';

export type SearchFilters = Readonly<Record<string, unknown>>;

// Global search

export const suggestionsPath = (query: string) => path`v1/search/autocomplete/?q=${query}`;
/** Suggestions with images and syllabus nodes; version 4 uses a new ranking. */
export const elaboratedSuggestionsPath = (query: string, version: 3 | 4, tapId: string, requestId: string) =>
  path`v1/search/autocomplete/elaborated/${version}/?q=${query}&tap_id=${tapId}&request_id=${requestId}`;
export const popularSearchesPath = () => 'v1/search_v3/populars/';
/**
 * The fixed parameters come first, so the template with the values has to start with `&`. Filters
 * are sent as JSON, and a null becomes the word `null`, giving `filters_applied=null` rather than
 * no parameter.
 */
export const searchResultsPath = (
  query: string,
  filters: SearchFilters | null,
  tapId: string,
  requestId: string,
) =>
  '/v1/search_v3/search/?sg=5&platform=web&variation=test1&limit=3' +
  path`&q=${query}&filters_applied=${JSON.stringify(filters)}&tap_id=${tapId}&request_id=${requestId}`;

// The search within a subscription

export const searchFeedPath = (goalUid: string) => path`api/v1/kzelra/${goalUid}/search_feed/`;
export const searchHomePath = (goalUid: string) => path`zelra_search/home?goal_uid=${goalUid}&version=2`;
export const subscriptionResultsPath = (
  query: string,
  context: string,
  goalUid: string,
  topicUid: string,
  tapId: string,
  requestId: string,
) =>
  path`zelra_search/search?q=${query}&context=${context}&goal_uid=${goalUid}&topic_uid=${topicUid}` +
  path`&tap_id=${tapId}&request_id=${requestId}&version=3`;
/**
 * The full list for one block type. It sends `version=2` and no tap or request id, whereas
 * `subscriptionResultsPath` sends version 3 with both.
 */
export const allSubscriptionResultsPath = (
  query: string,
  context: string,
  blockType: string,
  goalUid: string,
  topicUid: string,
) =>
  path`zelra_search/search?q=${query}&context=${context}&see_all=true&type=${blockType}` +
  path`&goal_uid=${goalUid}&topic_uid=${topicUid}&version=2`;
/** POST: logs a search. */
export const searchLogPath = () => 'zelra_search/searchlogs';
