import PopularSearch from '@kovani/app/models/search/PopularSearch';
import SearchFilter from '@kovani/app/models/search/SearchFilter';
import SearchResult from '@kovani/app/models/search/SearchResult';
import * as at from '@kovani/app/services/endpoints/search';
import { readRecord, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { type ListFamilies, type PaginatorRootState, selectList } from '../lists/paginatorState';
import type { PlainAction } from '../requestAction';
import {
  failureOf,
  getRequest,
  listTypes,
  reducerOf,
  requestFamilies,
  requestOf,
  successOf,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const requests = requestFamilies('search', [
  'LOAD_AUTO_COMPLETE',
  'LOAD_POPULAR_SEARCH',
  'LOAD_SEARCH_RESULTS',
]);
const SEARCH_RESULTS_RESET = 'search/SEARCH_RESULTS_RESET';
const FILTERS_RESET = 'search/FILTERS_RESET';

export const getAutoCompleteData = (query: string) =>
  getRequest(requests.LOAD_AUTO_COMPLETE, at.suggestionsPath(query));
export const getAutoCompleteElaboratedData = (query: string, isVersion4 = false, tapId = '', searchId = '') =>
  getRequest(
    requests.LOAD_AUTO_COMPLETE,
    at.elaboratedSuggestionsPath(query, isVersion4 ? 4 : 3, tapId, searchId),
  );
export const getPopularSearchesData = () =>
  getRequest(requests.LOAD_POPULAR_SEARCH, at.popularSearchesPath(), { hideGloabalErrorToast: true });

/** The "See all" lists are stored separately from the search screen's results. */
export type SeeAllType = 'educators' | 'zelra';

const OWN_RESULTS = 'search_results';
const resultsKey = (type?: SeeAllType) => (type ? `${OWN_RESULTS}_${type}` : OWN_RESULTS);

export const getSearchResults = (
  query: string,
  loadMore: boolean,
  appliedFilters: at.SearchFilters | null = null,
  fromFirstPage = false,
  type?: SeeAllType,
  tapId = '',
  searchId = '',
) => {
  const key = resultsKey(type);
  const firstPage = at.searchResultsPath(query, appliedFilters, tapId, searchId);
  return getInfiniteListDispatchAction(
    firstPage,
    (address) =>
      getRequest(requests.LOAD_SEARCH_RESULTS, address, { key, isFirstPage: address === firstPage }),
    'searchResults',
    key,
    fromFirstPage,
  )(loadMore);
};

export const resetSearchResults = (type?: SeeAllType) => ({
  type: SEARCH_RESULTS_RESET,
  key: resultsKey(type),
});
export const resetFilters = () => ({ type: FILTERS_RESET });

/** Extra sections that come with the first page of results. */
interface Sections {
  /** Spelling suggestions ("did you mean"), each in `suggestion`. */
  readonly dym: readonly UnknownRecord[];
  /** Each as `query`. */
  readonly relatedSearches: readonly UnknownRecord[];
  readonly filters: readonly SearchFilter[] | null;
  /** The applied value of each filter, by the filter's key. */
  readonly appliedFilters: UnknownRecord | null;
  /** Matching people, subscription courses and syllabus nodes, each in `value`. */
  readonly educators: readonly UnknownRecord[] | null;
  readonly zelraCourses: readonly UnknownRecord[] | null;
  readonly topologies: readonly UnknownRecord[] | null;
  readonly searchMeta: UnknownRecord | null;
}

interface SearchState extends Sections {
  readonly suggestions: readonly SearchResult[] | null;
  readonly popularSearches: readonly PopularSearch[] | null;
  /** The screen's results were emptied for a search that has not been sent yet. */
  readonly resetResults: boolean;
  readonly loading: boolean;
  /** The latest requests; responses to earlier ones are ignored. */
  readonly resultsRequest?: unknown;
  readonly suggestionsRequest?: unknown;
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

function readSections(body: unknown): Sections {
  const page = readRecord(body);
  return {
    dym: readRecords(page.dym),
    relatedSearches: readRecords(page.related_searches),
    filters: SearchFilter.listFrom(page.filters),
    appliedFilters: readRecord(page.filters_applied),
    educators: readRecords(page.users),
    zelraCourses: readRecords(page.zelra_courses),
    topologies: readRecords(page.topologies),
    searchMeta: readRecord(page.search_meta),
  };
}

const isLatestResponse = ({ resultsRequest }: SearchState, { key, requestId }: PlainAction) =>
  key === OWN_RESULTS && requestId === resultsRequest;

export const searchReducer = reducerOf<SearchState>(initialState, {
  [requestOf(requests.LOAD_AUTO_COMPLETE)]: (state, { requestId }) => ({
    ...state,
    suggestionsRequest: requestId,
  }),
  [successOf(requests.LOAD_AUTO_COMPLETE)]: (state, { requestId, result }) =>
    requestId === state.suggestionsRequest ? { ...state, suggestions: SearchResult.listFrom(result) } : state,
  [successOf(requests.LOAD_POPULAR_SEARCH)]: (state, { result }) => ({
    ...state,
    popularSearches: PopularSearch.listFrom(result),
  }),

  [requestOf(requests.LOAD_SEARCH_RESULTS)]: (state, { key, requestId }) =>
    key === OWN_RESULTS ? { ...state, loading: true, resetResults: false, resultsRequest: requestId } : state,
  [successOf(requests.LOAD_SEARCH_RESULTS)]: (state, action) =>
    isLatestResponse(state, action)
      ? { ...state, ...(action.isFirstPage ? readSections(action.result) : undefined), loading: false }
      : state,
  [failureOf(requests.LOAD_SEARCH_RESULTS)]: (state, action) =>
    isLatestResponse(state, action) ? { ...state, loading: false } : state,
  [SEARCH_RESULTS_RESET]: (state, { key }) =>
    key === OWN_RESULTS ? { ...state, resetResults: true, loading: false, resultsRequest: undefined } : state,
  [FILTERS_RESET]: ({ dym, relatedSearches }) => ({ ...initialState, dym, relatedSearches }),
});

export const searchLists: ListFamilies = {
  searchResults: {
    types: listTypes(requests.LOAD_SEARCH_RESULTS, SEARCH_RESULTS_RESET),
    mapActionToKey: ({ key }) => key,
  },
};

export const selectSearchResults = (state: PaginatorRootState, type?: SeeAllType) =>
  selectList(state, 'searchResults', resultsKey(type));
