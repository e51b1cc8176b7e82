/*
 * Loads search results, suggestions and popular searches, and turns the service's rows into
 * models. Rows and paging live in the searchResults list, stored once for the screen and once for
 * each "See all" type. What comes beside the rows is read by readSections and copied into this
 * reducer's state when the screen's request succeeds. resetSearchResults marks the screen as
 * waiting for a search, and the next getSearchResults clears that mark.
 */
import Course, { Lesson } from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import PopularSearch from '@kovani/app/models/search/PopularSearch';
import SearchFilter from '@kovani/app/models/search/SearchFilter';
import SearchResult from '@kovani/app/models/search/SearchResult';
import TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import User from '@kovani/app/models/User';
import * as api from '@kovani/app/services/endpoints/search';
import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest } from '../defineRequest';
import { pagedList } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';

// Suggestions appear while the learner types, so their failures stay quiet.

const loadSuggestions = defineRequest('search/LOAD_AUTO_COMPLETE', {
  // The finished URL is the parameter, so plain and elaborated suggestions share one request.
  // latest then applies across both, and the answer to an older text cannot replace that of a
  // newer one.
  url: (url: string) => url,
  read: SearchResult.listFrom,
  latest: true,
  quiet: true,
});
export const getAutoCompleteData = (query: string) => loadSuggestions(api.suggestionsPath(query));
export const getAutoCompleteElaboratedData = (query: string, isVersion4 = false, tapId = '', searchId = '') =>
  loadSuggestions(api.elaboratedSuggestionsPath(query, isVersion4 ? 4 : 3, tapId, searchId));

export const getPopularSearchesData = defineRequest('search/LOAD_POPULAR_SEARCH', {
  url: () => api.popularSearchesPath(),
  read: PopularSearch.listFrom,
  quiet: true,
});

/** The "See all" lists are stored separately from the search screen's results. */
export type SeeAllType = 'educators' | 'zelra';

export type FoundItem = Course | Lesson | Programme | User;

/**
 * The order decides: a nested programme wins whatever type says, then come 'collection' and
 * 'post'. A post without a uid falls through to the last test, where a username makes the row a
 * user. A row that fits nothing gives undefined.
 */
function readFoundItem({ type, value }: UnknownRecord): FoundItem | undefined {
  const { programme, uid, username } = optional(readRecord(value));
  if (isRecord(programme)) return new Programme(programme);
  if (type === 'collection') return new Course(value);
  if (type === 'post' && uid) return new Lesson(value);
  return username ? new User(value) : undefined;
}

/** What comes with the first page of results. */
interface Sections {
  /** Other spellings ("did you mean"). */
  readonly dym: readonly string[];
  readonly relatedSearches: readonly string[];
  /**
   * null until a first page has been read, unlike the spellings and related searches, which start
   * as empty lists.
   */
  readonly filters: readonly SearchFilter[] | null;
  /** The applied value of each filter, by the filter's key. */
  readonly appliedFilters: UnknownRecord | null;
  readonly educators: readonly User[] | null;
  readonly zelraCourses: readonly Programme[] | null;
  readonly topologies: readonly TopologyNodeDetails[] | null;
  readonly searchMeta: UnknownRecord | null;
}

/**
 * Section rows wrap their content in value, which is taken out here before the models read it.
 */
const valuesOf = (items: unknown) => readRecords(items).map(({ value }) => value);

const readSections = (page: UnknownRecord): Sections => ({
  dym: readRecords(page.dym).map(({ suggestion }) => readText(suggestion)),
  relatedSearches: readRecords(page.related_searches).map(({ query }) => readText(query)),
  filters: SearchFilter.listFrom(page.filters),
  appliedFilters: readRecord(page.filters_applied),
  educators: User.listFrom(valuesOf(page.users)),
  zelraCourses: Programme.listFrom(valuesOf(page.zelra_courses).map((value) => readRecord(value).programme)),
  topologies: TopologyNodeDetails.listFrom(valuesOf(page.topologies)),
  searchMeta: readRecord(page.search_meta),
});

const searchResults = pagedList({
  name: 'searchResults',
  request: 'search/LOAD_SEARCH_RESULTS',
  // The type only picks the list, through key. The URL is built in getSearchResults and handed
  // over as the second argument.
  url: (_type?: SeeAllType, firstPage?: string) => firstPage ?? '',
  // The query is not part of the key: 'mechanics' and then 'optics' fill the same list,
  // search_results, while type 'educators' has search_results_educators.
  key: (type) => (type ? `search_results_${type}` : 'search_results'),
  readRow: readFoundItem,
  readExtra: readSections,
  resetType: 'search/SEARCH_RESULTS_RESET',
});

export const getSearchResults = (
  query: string,
  loadMore: boolean,
  appliedFilters: api.SearchFilters | null = null,
  fromFirstPage = false,
  type?: SeeAllType,
  tapId = '',
  searchId = '',
) => {
  // Query, filters and ids enter a search through this URL alone, so a change to them takes effect
  // only when the list starts from its first page.
  const firstPage = api.searchResultsPath(query, appliedFilters, tapId, searchId);
  return searchResults.get([loadMore, fromFirstPage], type, firstPage);
};
export const resetSearchResults = (type?: SeeAllType) => searchResults.reset(type);
export const selectSearchResults = searchResults.select;

/**
 * Puts the search state back to its initial values, suggestions and popular searches included, and
 * keeps just the spellings and related searches.
 */
export const resetFilters = defineAction('search/FILTERS_RESET');

interface SearchState extends Sections {
  readonly suggestions: readonly SearchResult[] | null;
  readonly popularSearches: readonly PopularSearch[] | null;
  /** The screen's results were emptied for a search that has not been sent yet. */
  readonly resetResults: boolean;
  /**
   * True from the screen's request until its success, failure or reset.
   */
  readonly loading: boolean;
}

const initialState: SearchState = {
  suggestions: null,
  popularSearches: null,
  resetResults: false,
  loading: false,
  dym: [],
  relatedSearches: [],
  filters: null,
  appliedFilters: null,
  educators: null,
  zelraCourses: null,
  topologies: null,
  searchMeta: null,
};

export const searchReducer = reducerOf<SearchState>(initialState, {
  ...loadSuggestions.on({ success: (state, _url, suggestions) => ({ ...state, suggestions }) }),
  ...getPopularSearchesData.on({
    success: (state, _params, popularSearches) => ({ ...state, popularSearches }),
  }),
  // The "See all" lists change nothing here, nor does a response that arrives after a reset.
  ...searchResults.on({
    request: (state, { args: [type] }) => (type ? state : { ...state, loading: true, resetResults: false }),
    // loading doubles as the sign that a response is still wanted: a reset sets it to false, so a
    // success that arrives afterwards returns the same state. extra holds what readSections
    // returned.
    success: (state, { args: [type] }, { extra }) =>
      type || !state.loading ? state : { ...state, ...extra, loading: false },
    failure: (state, { args: [type] }) => (type ? state : { ...state, loading: false }),
    // Only the two flags change; the sections of the previous search stay until the next success.
    reset: (state, { args: [type] }) => (type ? state : { ...state, loading: false, resetResults: true }),
  }),
  ...resetFilters.on(({ dym, relatedSearches }) => ({ ...initialState, dym, relatedSearches })),
});
