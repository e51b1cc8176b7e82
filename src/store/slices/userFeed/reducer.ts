import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { type ByKey, entryOf, reducerOf, successOf, withEntry } from '../../sliceTools';
import { changeStory, createStory } from '../educatorFeed';
import { followUser } from '../profile';
import { getGoalChannels, getGoalLanguages, sendPollAnswer } from './actions';
import * as types from './actionTypes';

const { requests } = types;

interface UserFeedState {
  /** The feed's item count when it was loaded or first checked. */
  readonly totalFeedItemCount: number | null;
  /** The goal whose feed was counted. */
  readonly countedGoalUid: string;
  /** The feed has new items, so the learner is offered a refresh. */
  readonly shouldUpdateFeed: boolean;
  /** The learner followed or unfollowed somebody since the feed was loaded. */
  readonly madeFollowAction: boolean;
  /** Followed educators' channels for the most recently requested goal. */
  readonly channels: ByKey<readonly UnknownRecord[]>;
  /** Feed languages for the most recently requested goal; null until loaded. */
  readonly languages: ByKey<readonly UnknownRecord[] | null>;
  /** The rank of the chosen answer, by the question's uid. */
  readonly pollAnswers: ByKey<number>;
}

const offerUpdate = (state: UserFeedState) => ({ ...state, shouldUpdateFeed: true });

export const userFeedReducer = reducerOf<UserFeedState>(
  {
    totalFeedItemCount: null,
    countedGoalUid: '',
    shouldUpdateFeed: false,
    madeFollowAction: false,
    channels: {},
    languages: {},
    pollAnswers: {},
  },
  {
    [successOf(requests.LOAD_USER_FEED)]: (state, { result, key }) => ({
      ...state,
      countedGoalUid: readText(key),
      totalFeedItemCount: readNumber(readRecord(result).count),
      shouldUpdateFeed: false,
      madeFollowAction: false,
    }),
    [successOf(requests.CHECK_FEED_UPDATE)]: (state, { result, goalUid }) => {
      const count = readNumber(readRecord(result).count);
      const { totalFeedItemCount: known, countedGoalUid, shouldUpdateFeed } = state;
      return known && countedGoalUid === goalUid
        ? { ...state, shouldUpdateFeed: shouldUpdateFeed || count !== known }
        : {
            ...state,
            totalFeedItemCount: count,
            countedGoalUid: readText(goalUid),
            shouldUpdateFeed: false,
          };
    },
    [types.RESET_TOTAL_COUNT]: (state) => ({ ...state, totalFeedItemCount: null, shouldUpdateFeed: false }),
    [types.ENABLE_TAP_TO_REFRESH]: offerUpdate,
    ...createStory.on({ success: offerUpdate }),
    ...changeStory.on({ success: offerUpdate }),

    ...getGoalChannels.on({
      success: (state, goalUid, channels) => ({ ...state, channels: { [goalUid]: channels } }),
    }),
    ...getGoalLanguages.on({
      request: (state, goalUid) => ({ ...state, languages: { [goalUid]: null } }),
      success: (state, goalUid, languages) => ({ ...state, languages: { [goalUid]: languages } }),
      failure: (state) => ({ ...state, languages: {} }),
    }),
    ...sendPollAnswer.on({
      optimistic: (state, { question }, answer) => ({
        ...state,
        pollAnswers: withEntry(state.pollAnswers, question, answer),
      }),
    }),
    ...followUser.on({ request: (state) => ({ ...state, madeFollowAction: true }) }),
  },
);

interface UserFeedRootState {
  readonly userFeed: UserFeedState;
}

export const selectGoalChannels = ({ userFeed }: UserFeedRootState, goalUid: string) =>
  entryOf(userFeed.channels, goalUid);
export const selectPollAnswer = ({ userFeed }: UserFeedRootState, questionUid: string) =>
  entryOf(userFeed.pollAnswers, readText(questionUid));
