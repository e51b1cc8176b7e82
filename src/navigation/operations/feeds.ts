/*
 * Builds the parameters for story, comment, post and image screens and opens them through `opens`.
 * Both story operations come from `opensStory`, so they accept the same arguments and differ in
 * route name and key. Defaults are spread before the caller's options, which therefore win.
 */
import type { ParamsOf } from '../routeParams';
import { opens } from './opens';

interface Story {
  readonly uid: string;
}

/**
 * `storyId` is excluded because it is derived from the story argument, as the key is.
 */
type StoryOptions = Omit<ParamsOf<'StoryComments'>, 'storyId'>;

const STORY_DEFAULTS: StoryOptions = {
  storyIndex: 0,
  doNotAutoPlay: false,
  parentScreen: '',
  focusInput: false,
  isNewHeaderVariation: false,
  channel: undefined,
};

/** Opens a story by its record or its id. */
const opensStory = (routeName: 'StoryComments' | 'UpdatesStoryComments') =>
  opens(routeName, (story: Story | string, options: StoryOptions = {}) => {
    const storyId = typeof story === 'string' ? story : story.uid;
    // The route name keeps the keys of one story apart: 's1' gives 'StoryComments_s1' or
    // 'UpdatesStoryComments_s1'.
    return { key: `${routeName}_${storyId}`, storyId, ...STORY_DEFAULTS, ...options };
  });

/**
 * Its inferred type also defines the options of `goToImageScreen`, so a field added here becomes
 * an accepted option.
 */
const IMAGE_DEFAULTS = { enablePinchToZoom: false, isLatexImage: false, imageFullSize: false };

/** Stories, comments and posts. */
export const feedOperations = {
  gotoStory: opensStory('StoryComments'),
  gotoUpdatesStory: opensStory('UpdatesStoryComments'),
  gotoStoryComment: opens(
    'Replies',
    (channel: unknown, comment: { readonly uid: string }, focusInput = false) => ({
      commentId: comment.uid,
      channel,
      comment,
      focusInput,
    }),
  ),
  goToEducatorFeed: opens('EducatorFeed', (channelId: string) => ({ channelId })),
  gotoCreatePostScreen: opens('CreatePost', (channelId: string, story?: Story, editPost = false) => ({
    channelId,
    storyId: story?.uid,
    story,
    editPost,
  })),
  gotoScheduledPosts: opens('ScheduledPosts', () => ({})),
  gotoReportScreen: opens('Report', (type: string, uid: string) => ({
    type,
    uid,
  })),
  goToImageScreen: opens(
    'ExpandedImageView',
    (imageUrl: string, options: Partial<typeof IMAGE_DEFAULTS> = {}) => ({
      imageUrl,
      ...IMAGE_DEFAULTS,
      ...options,
    }),
  ),
};
