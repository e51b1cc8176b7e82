import User from '@kovani/app/models/User';
import * as api from '@kovani/app/services/endpoints/feeds';
import { goalLanguagePath } from '@kovani/app/services/endpoints/zelra';
import { readFlag, readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { rowsOf } from '../../sliceTools';

/** Checks whether the feed has new items. */
export const checkToUpdate = defineRequest('userFeed/CHECK_FEED_UPDATE', {
  url: (goalUid: string) => api.goalFeedCountPath(goalUid),
  read: (response) => readNumber(readRecord(response).count),
  quiet: true,
});
export const resetTotalCount = defineAction('userFeed/RESET_TOTAL_COUNT');
export const updateTapToRefreshForFeed = defineAction('userFeed/ENABLE_TAP_TO_REFRESH');

/** A followed educator's channel. */
export interface GoalChannel {
  readonly uid: string;
  readonly user: User;
  readonly hasNewStory: boolean;
}

// The store keeps the channels and languages of one goal, so only the latest request counts.

export const getGoalChannels = defineRequest('userFeed/GET_GOAL_CHANNELS', {
  url: (goalUid: string) => api.followedChannelsPath(goalUid),
  read: (response) =>
    rowsOf(response).map(
      ({ uid, user, has_new_story }): GoalChannel => ({
        uid: readText(uid),
        user: new User(user),
        hasNewStory: readFlag(has_new_story),
      }),
    ),
  latest: true,
  quiet: true,
});
export const getGoalLanguages = defineRequest('userFeed/GET_GOAL_LANGUAGES', {
  url: (goalUid: string) => api.goalLanguagesPath(goalUid),
  read: readRecords,
  latest: true,
  quiet: true,
});

const setLanguage = defineRequest('userFeed/SET_GOALFEED_LANGUAGE', {
  url: () => goalLanguagePath(),
  body: (choice: { readonly goal_uid: string; readonly language: string }) => choice,
  confirm: 'unnecessary',
});
export const setGoalFeedLanguage = (goal_uid: string, language: string | number) =>
  setLanguage({ goal_uid, language: String(language) });

interface PollAnswer {
  readonly question: string;
  /** The rank of the chosen answer. */
  readonly answer: number;
}

export const sendPollAnswer = defineRequest<PollAnswer, unknown, number | undefined>(
  'userFeed/SUBMIT_POLL_RESPONSE',
  {
    url: () => api.pollAnswerPath(),
    body: ({ question, answer }) => ({ q_uid: question, answer_rank: answer }),
    confirm: 'unnecessary',
    optimistic: ({ question, answer }) => ({ subject: question, value: answer, previous: undefined }),
  },
);
export const submitPollResponse = (question: string, answer: number) => sendPollAnswer({ question, answer });
