import * as at from '@kovani/app/services/endpoints/feeds';
import { goalLanguagePath } from '@kovani/app/services/endpoints/zelra';
import { readRecords } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import { getRequest, postRequest, rowsOf } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import * as types from './actionTypes';

const { requests } = types;

// Feeds are keyed by goal uid.

export const getUserFeed = (goalUid: string, language = '', loadMore = false, resetWithoutEmpty = false) =>
  getInfiniteListDispatchAction(
    at.goalFeedPath(goalUid, language),
    (address) =>
      getRequest(requests.LOAD_USER_FEED, address, { goal_uid: goalUid, key: goalUid, resetWithoutEmpty }),
    'userFeed',
    goalUid,
    resetWithoutEmpty,
  )(loadMore);
export const resetUserFeed = (goalUid: string) => ({ type: types.RESET_USER_FEED, key: goalUid });

/** Checks whether the feed has new items. */
export const checkToUpdate = (goalUid: string) =>
  getRequest(requests.CHECK_FEED_UPDATE, at.goalFeedCountPath(goalUid), { goalUid });
export const resetTotalCount = () => ({ type: types.RESET_TOTAL_COUNT });
export const updateTapToRefreshForFeed = () => ({ type: types.ENABLE_TAP_TO_REFRESH });

// The store keeps the channels and languages of one goal, so only the latest request counts.

export const getGoalChannels = defineRequest('userFeed/GET_GOAL_CHANNELS', {
  url: (goalUid: string) => at.followedChannelsPath(goalUid),
  read: rowsOf,
  latest: true,
  quiet: true,
});
export const getGoalLanguages = defineRequest('userFeed/GET_GOAL_LANGUAGES', {
  url: (goalUid: string) => at.goalLanguagesPath(goalUid),
  read: readRecords,
  latest: true,
});
export const setGoalFeedLanguage = (goalUid: string, language: string | number) =>
  postRequest(requests.SET_GOALFEED_LANGUAGE, goalLanguagePath(), {
    language: String(language),
    goal_uid: goalUid,
  });

interface PollAnswer {
  readonly question: string;
  /** The rank of the chosen answer. */
  readonly answer: number;
}

export const sendPollAnswer = defineRequest<PollAnswer, unknown, number | undefined>(
  'userFeed/SUBMIT_POLL_RESPONSE',
  {
    url: () => at.pollAnswerPath(),
    body: ({ question, answer }) => ({ q_uid: question, answer_rank: answer }),
    optimistic: ({ question, answer }) => ({ subject: question, value: answer, previous: undefined }),
  },
);
export const submitPollResponse = (question: string, answer: number) => sendPollAnswer({ question, answer });

/** Sets which story's video is playing inline. Only one plays at a time. */
export const updateDistKeyForFeedItem = (
  storyId: string,
  goalUid: string,
  distKey?: string | null,
  play = false,
  distUid?: string | null,
) => ({ type: types.LESSON_DIST_KEY, storyId, key: goalUid, distKey, play, distUid });
