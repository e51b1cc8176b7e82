import * as at from '@kovani/app/services/endpoints/search';
import { readOptionalText, readRecord, readRecords, type UnknownRecord } from '@kovani/platform/read';
import type { ListFamilies } from '../lists/paginatorState';
import type { RequestAction } from '../requestAction';
import {
  getRequest,
  type Handlers,
  listTypes,
  postRequest,
  type RequestFamily,
  reducerOf,
  requestFamilies,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const requests = {
  ...requestFamilies('zelraSearch', ['LOAD_SEARCH_RESULTS']),
  ...requestFamilies('search', [
    'LOAD_SEARCH_RESULTS_ALL',
    'LOAD_SEARCH_HOME',
    'LOAD_SEARCH_FEED',
    'UPDATE_RECENT_SEARCH',
  ]),
};

const SEARCH_RESULTS_RESET = 'zelraSearch/SEARCH_RESULTS_RESET';
const SEARCH_RESULTS_ALL_RESET = 'search/SEARCH_RESULTS_ALL_RESET';
const SEARCH_HOME_RESET = 'search/SEARCH_HOME_RESET';

/** Results are hidden once the learner has signed out. */
const request = ([type, success, failure]: RequestFamily, reset: string, address: string): RequestAction => ({
  types: [type, success, failure, reset],
  promise: (client) => client.get(address),
});

export const getZelraSearchResults = (
  query: string,
  context: string,
  goalUid: string,
  topicUid = '',
  tapId = '',
  searchId = '',
) =>
  request(
    requests.LOAD_SEARCH_RESULTS,
    SEARCH_RESULTS_RESET,
    at.subscriptionResultsPath(query, context, goalUid, topicUid, tapId, searchId),
  );
/** All results of one type of block. */
export const getZelraSearchSeeAllResults = (
  query: string,
  context: string,
  blockType: string,
  goalUid: string,
  topicUid = '',
) =>
  request(
    requests.LOAD_SEARCH_RESULTS_ALL,
    SEARCH_RESULTS_ALL_RESET,
    at.allSubscriptionResultsPath(query, context, blockType, goalUid, topicUid),
  );
/** Loads the content shown before anything is typed. */
export const getSearchHome = (goalUid: string) =>
  request(requests.LOAD_SEARCH_HOME, SEARCH_HOME_RESET, at.searchHomePath(goalUid));
export const resetSearchResults = () => ({ type: SEARCH_RESULTS_RESET });
export const updateRecentSearch = (payload: UnknownRecord) =>
  postRequest(requests.UPDATE_RECENT_SEARCH, at.searchLogPath(), payload, { payload });

export const getZelraSearchFeed = (goalUid: string, loadMore = false, resetWithoutEmpty = false) =>
  getInfiniteListDispatchAction(
    at.searchFeedPath(goalUid),
    (address) =>
      getRequest(requests.LOAD_SEARCH_FEED, address, { key: goalUid, goalId: goalUid, resetWithoutEmpty }),
    'searchFeedData',
    goalUid,
    resetWithoutEmpty,
  )(loadMore);

type Blocks = readonly UnknownRecord[];

interface ZelraSearchState {
  readonly loading: boolean;
  readonly resetResults: boolean;
  readonly homeResults: Blocks | null;
  /** The latest results and their query. */
  readonly blocks?: Blocks;
  readonly query?: string;
  readonly blocks_see_all?: Blocks;
  readonly time?: unknown;
  /** The latest request of each type; responses to earlier ones are ignored. */
  readonly latestRequests: Readonly<Record<string, unknown>>;
}

const blocksOf = (body: UnknownRecord) => readRecords(body.blocks);

function requestHandlers(
  [type, success, failure]: RequestFamily,
  reset: string,
  read: (body: UnknownRecord) => Partial<ZelraSearchState>,
): Handlers<ZelraSearchState> {
  function finish(state: ZelraSearchState, changes: Partial<ZelraSearchState>): ZelraSearchState {
    const { [type]: _finished, ...latestRequests } = state.latestRequests;
    const loading = Object.keys(latestRequests).length > 0;
    return { ...state, latestRequests, loading, resetResults: false, ...changes };
  }
  return {
    [type]: (state, { requestId }) => ({
      ...state,
      loading: true,
      resetResults: false,
      latestRequests: { ...state.latestRequests, [type]: requestId },
    }),
    [success]: (state, { requestId, result }) => {
      if (state.latestRequests[type] !== requestId) return state;
      const body = readRecord(result);
      return finish(state, { ...read(body), time: body.time });
    },
    [failure]: (state, { requestId }) =>
      state.latestRequests[type] === requestId ? finish(state, {}) : state,
    [reset]: (state) => finish(state, { resetResults: true }),
  };
}

export const zelraSearchReducer = reducerOf<ZelraSearchState>(
  { loading: false, resetResults: false, homeResults: null, latestRequests: {} },
  {
    ...requestHandlers(requests.LOAD_SEARCH_RESULTS, SEARCH_RESULTS_RESET, (body) => ({
      blocks: blocksOf(body),
      query: readOptionalText(body.query),
    })),
    ...requestHandlers(requests.LOAD_SEARCH_RESULTS_ALL, SEARCH_RESULTS_ALL_RESET, (body) => ({
      blocks_see_all: blocksOf(body),
    })),
    ...requestHandlers(requests.LOAD_SEARCH_HOME, SEARCH_HOME_RESET, (body) => ({
      homeResults: blocksOf(body),
    })),
  },
);

export const zelraSearchLists: ListFamilies = {
  searchFeedData: { types: listTypes(requests.LOAD_SEARCH_FEED), mapActionToKey: ({ key }) => key },
};
