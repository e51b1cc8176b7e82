import type { UnknownRecord } from '@kovani/platform/read';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import { changeStory, createStory } from '../educatorFeed';
import { followUser } from '../profile';
import {
  checkToUpdate,
  type GoalChannel,
  getGoalChannels,
  getGoalLanguages,
  resetTotalCount,
  sendPollAnswer,
  updateTapToRefreshForFeed,
} from './actions';
import { userFeed } from './lists';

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
  readonly channels: ByKey<readonly GoalChannel[]>;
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
    ...userFeed.on({
      success: (state, { args: [goalUid] }, { total = 0 }) => ({
        ...state,
        countedGoalUid: goalUid,
        totalFeedItemCount: total,
        shouldUpdateFeed: false,
        madeFollowAction: false,
      }),
    }),
    ...checkToUpdate.on({
      success(state, goalUid, count) {
        const { totalFeedItemCount: known, countedGoalUid, shouldUpdateFeed } = state;
        return known && countedGoalUid === goalUid
          ? { ...state, shouldUpdateFeed: shouldUpdateFeed || count !== known }
          : { ...state, totalFeedItemCount: count, countedGoalUid: goalUid, shouldUpdateFeed: false };
      },
    }),
    ...resetTotalCount.on((state) => ({ ...state, totalFeedItemCount: null, shouldUpdateFeed: false })),
    ...updateTapToRefreshForFeed.on(offerUpdate),
    ...createStory.on({
      // A scheduled post isn't in the feed yet.
      success: (state, { scheduled_at }) => (scheduled_at === undefined ? offerUpdate(state) : state),
    }),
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
  entryOf(userFeed.pollAnswers, questionUid);
