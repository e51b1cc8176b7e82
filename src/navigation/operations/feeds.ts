import { opens } from './opens';

interface Story {
  readonly uid: string;
}

/** Opens a story by its record or its id; the record wins if both are given. */
function opensStory(routeName: 'StoryComments' | 'UpdatesStoryComments') {
  return opens(
    routeName,
    (
      story: Story | null,
      id: string | null = null,
      storyIndex = 0,
      doNotAutoPlay = false,
      parentScreen = '',
      focusInput = false,
      isNewHeaderVariation = false,
      channel?: unknown,
    ) => {
      const storyId = story ? story.uid : id;
      return {
        key: `${routeName}_${storyId}`,
        storyId,
        storyIndex,
        doNotAutoPlay,
        parentScreen,
        focusInput,
        isNewHeaderVariation,
        channel,
      };
    },
  );
}

/** Stories, comments and posts. */
export const feedOperations = {
  gotoStory: opensStory('StoryComments'),
  gotoUpdatesStory: opensStory('UpdatesStoryComments'),
  gotoStoryComment: opens(
    'Replies',
    (channel: unknown, comment: { readonly id: string | number }, focusInput = false) => ({
      commentId: comment.id,
      channel,
      comment,
      focusInput,
    }),
  ),
  goToEducatorFeed: opens('EducatorFeed', (channelId: string) => ({ channelId })),
  gotoCreatePostScreen: opens('CreatePost', (channelId: string, story?: unknown, editPost = false) => ({
    channelId,
    story,
    editPost,
  })),
  gotoScheduledPosts: opens('ScheduledPosts', () => ({})),
  gotoReportScreen: opens('Report', (type: string, uid: string) => ({
    key: `Report_${type}_${uid}`,
    type,
    uid,
  })),
  goToImageScreen: opens(
    'ExpandedImageView',
    (imageUrl: string, enablePinchToZoom = false, isLatexImage = false, imageFullSize = false) => ({
      imageUrl,
      enablePinchToZoom,
      isLatexImage,
      imageFullSize,
    }),
  ),
};
