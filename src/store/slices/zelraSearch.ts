import * as api from '@kovani/app/services/endpoints/search';
import {
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest, type TypedRequest } from '../defineRequest';
import { type ListFlags, pagedList } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';

/** Results of one type. */
interface SearchBlock {
  readonly type: string;
  readonly title: string;
  readonly data: unknown;
}

const readBlock = ({ type, title, data }: UnknownRecord): SearchBlock => ({
  type: readText(type),
  title: readText(title),
  data,
});

type SearchResults = ReturnType<typeof readResults>;

function readResults(response: unknown) {
  const results = readRecord(response);
  const { blocks, time } = results;
  const { query } = optional(results);
  return { blocks: readRecords(blocks).map(readBlock), query: readOptionalText(query), time };
}

// The general search has the type "search/LOAD_SEARCH_RESULTS". The servers get the same name for both, as a
// third part isn't sent, but each search keeps its own results.
const loadResults = defineRequest('search/LOAD_SEARCH_RESULTS/zelra', {
  url: (url: string) => url,
  read: readResults,
  latest: true,
});
export const getZelraSearchResults = (
  query: string,
  context: string,
  goalUid: string,
  topicUid = '',
  tapId = '',
  searchId = '',
) => loadResults(api.subscriptionResultsPath(query, context, goalUid, topicUid, tapId, searchId));

const loadAllResults = defineRequest('search/LOAD_SEARCH_RESULTS_ALL', {
  url: (url: string) => url,
  read: readResults,
  latest: true,
});
/** All results of one type of block. */
export const getZelraSearchSeeAllResults = (
  query: string,
  context: string,
  blockType: string,
  goalUid: string,
  topicUid = '',
) => loadAllResults(api.allSubscriptionResultsPath(query, context, blockType, goalUid, topicUid));

/** Loads the content shown before anything is typed. */
export const getSearchHome = defineRequest('search/LOAD_SEARCH_HOME', {
  url: (goalUid: string) => api.searchHomePath(goalUid),
  read: readResults,
  latest: true,
});

export const resetSearchResults = defineAction('search/SEARCH_RESULTS_RESET/zelra');

export const updateRecentSearch = defineRequest('search/UPDATE_RECENT_SEARCH', {
  url: () => api.searchLogPath(),
  body: (payload: UnknownRecord) => payload,
  confirm: 'unnecessary',
  quiet: true,
});

const searchFeed = pagedList({
  name: 'searchFeedData',
  request: 'search/LOAD_SEARCH_FEED',
  url: api.searchFeedPath,
  key: (goalUid) => goalUid,
  readRow: (row) => row,
});

interface ZelraSearchState {
  readonly loading: boolean;
  /** The results were emptied, or are hidden because the learner has signed out. */
  readonly resetResults: boolean;
  readonly homeResults: null;
  /** The latest results, or the home's content if that came later. */
  readonly blocks?: readonly SearchBlock[];
  readonly query?: string;
  readonly blocks_see_all?: readonly SearchBlock[];
  readonly time?: unknown;
}

/** A response that arrives after a reset changes nothing. */
const keep = <Params>(
  request: TypedRequest<Params, SearchResults>,
  changesOf: (results: SearchResults) => Partial<ZelraSearchState>,
) =>
  request.on<ZelraSearchState>({
    request: (state) => ({ ...state, loading: true, resetResults: false }),
    success: (state, _params, results) =>
      state.resetResults ? state : { ...state, loading: false, time: results.time, ...changesOf(results) },
    failure: (state, _params, { status }) => ({ ...state, loading: false, resetResults: status === 401 }),
  });

export const zelraSearchReducer = reducerOf<ZelraSearchState>(
  { loading: false, resetResults: false, homeResults: null },
  {
    ...keep(loadResults, ({ blocks, query }) => ({ blocks, query })),
    ...keep(loadAllResults, ({ blocks }) => ({ blocks_see_all: blocks })),
    ...keep(getSearchHome, ({ blocks }) => ({ blocks })),
    ...resetSearchResults.on((state) => ({ ...state, loading: false, resetResults: true })),
  },
);

// Agreed names (see `ListFlags`)
export const getZelraSearchFeed = (goalUid: string, ...flags: ListFlags) => searchFeed.get(flags, goalUid);
