/*
 * Defines the paged feed of a goal, one list per goal uid, and the changes that other actions make
 * to stories already loaded into it. Follow actions and inline video actions both work through
 * `mapStories`, which hands back rows that aren't a `FeedStory` as they are.
 */
import FeedStory from '@kovani/app/models/feed/FeedStory';
import { type FeedItem, readFeedItem } from '@kovani/app/models/feed/feedItems';
import { withChanges } from '@kovani/app/models/withChanges';
import { goalFeedPath } from '@kovani/app/services/endpoints/feeds';
import { defineAction } from '../../defineRequest';
import { type ListFlags, mapRows, pagedList } from '../../lists/pagedList';
import { followStories } from '../stories';

interface InlineVideo {
  readonly storyId: string;
  readonly goalUid: string;
  /** Undefined if nothing plays. */
  readonly distKey: string | undefined;
  readonly play: boolean;
  readonly distUid: string | undefined;
}

const playInline = defineAction<InlineVideo>('userFeed/LESSON_DIST_KEY_UPDATE');
const NOT_PLAYING = { distKey: undefined, play: false, distUid: undefined };

const mapStories = <List extends { readonly results: readonly FeedItem[] }>(
  list: List,
  change: (story: FeedStory) => FeedStory | undefined,
) => mapRows(list, (item) => (item instanceof FeedStory ? change(item) : item));

/** The free feed of each goal. */
export const userFeed = pagedList({
  name: 'userFeed',
  request: 'userFeed/LOAD_USER_FEED',
  url: (goalUid: string, language?: string) => goalFeedPath(goalUid, language),
  // The language isn't part of the key, so a goal's feed has one list whatever language it was
  // requested in.
  key: (goalUid) => goalUid,
  readRow: readFeedItem,
  resetType: 'userFeed/RESET_USER_FEED',
}).updateOn({
  ...followStories(mapStories),
  ...playInline.on((list, { storyId, goalUid, ...video }) => {
    // The list's first argument is its goal, so a list of another goal is returned as it is.
    if (list.args[0] !== goalUid) return list;
    return mapStories(list, (story) => {
      // If A plays and the action names B, B gets the new video and A is cleared because it still
      // has a `distKey`. A uid that matches no story just clears the one that plays. Stories
      // without a `distKey` stay the same objects.
      if (story.uid === storyId) return withChanges(story, video);
      return story.distKey ? withChanges(story, NOT_PLAYING) : story;
    });
  }),
});

export const selectUserFeed = userFeed.select;

/** Sets which story's video is playing inline. Only one plays at a time. */
export const updateDistKeyForFeedItem = (
  storyId: string,
  goalUid: string,
  distKey?: string,
  play = false,
  distUid?: string,
) => playInline({ storyId, goalUid, distKey, play, distUid });

// Agreed names (see `ListFlags`)
export const getUserFeed = (goalUid: string, language = '', ...flags: ListFlags) =>
  userFeed.get(flags, goalUid, language);
export const resetUserFeed = (goalUid: string) => userFeed.reset(goalUid);
