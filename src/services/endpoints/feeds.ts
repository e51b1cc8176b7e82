import { optional, path } from './path';

/** A goal's free feed: stories, topics and educators. */
export const goalFeedPath = (goalUid: string, language = '') =>
  path`v1/feeds/user/goal/?version=1&exp_variation=2&goal=${goalUid}` +
  `${optional('language', language)}&limit=7`;
/** The same without its items: only their count. */
export const goalFeedCountPath = (goalUid: string) => path`v1/feeds/user/goal/?limit=0&&goal=${goalUid}`;
export const homeFeedPath = () => 'v1/feeds/user/home/';
export const followedChannelsPath = (goalUid: string) =>
  path`v1/user/followed-educators/channels/?goal_uid=${goalUid}`;
export const goalLanguagesPath = (goalUid: string) => path`v1/topology/${goalUid}/languages/`;
/** POST `q_uid` and `answer_rank`. */
export const pollAnswerPath = () => 'v1/polls/submit_question_response/';
/** POST `is_liked`. */
export const storyLikePath = (storyUid: string) => path`v1/feed/stories/${storyUid}/like/`;

/** GET a channel's stories; POST publishes one there. */
export const storiesPath = (channelUid: string, filterType = '', filterValue = '') =>
  path`v1/feed/channels/${channelUid}/stories/` +
  (filterType && path`?filter_type=${filterType}&filter_value=${filterValue}`);
/** GET the first page of a channel's stories. */
export const storiesPagePath = (...channel: Parameters<typeof storiesPath>) => {
  const stories = storiesPath(...channel);
  return `${stories}${stories.includes('?') ? '&' : '?'}limit=10`;
};
/** GET a story, PATCH its text, or DELETE it. */
export const storyPath = (storyUid: string) => path`v1/feed/stories/${storyUid}/`;
/** POST the questions of a poll; a story then refers to it. */
export const pollPath = () => 'v1/feed/polls/';
/** GET `is_unread`: whether the channel has unread stories. */
export const updatesSeenPath = (channelUid: string) => path`v1/feed/channels/${channelUid}/seen_details/`;
/** GET a story's comments, newest first; POST `text` adds one. */
export const storyCommentsPath = (storyUid: string) => path`v1/feed/stories/${storyUid}/comments/`;
/** GET a comment's replies, newest first; POST `text` adds one. */
export const commentRepliesPath = (commentUid: string) => path`v1/feed/comments/${commentUid}/replies/`;
/** GET a batch, with the `uid` of its updates' `channel`. */
export const batchPath = (batchUid: string) => path`v1/kzelra/batches/${batchUid}/`;
