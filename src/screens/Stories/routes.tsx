/*
 * Maps the story screens to lazily imported pages, with their path params and headers. The header
 * of the post editor is built from its current params, through which the editor hands over its
 * title, its back behaviour and its validity check.
 */
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, OptionsContext, ScreenRoute } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';
import { PostSendButton } from './PostSendButton';

const readChannel = paramsReader('CreatePost', { channelId: readText });
/**
 * `Boolean` turns a missing `goBackModal` into false, which selects the plain back button.
 */
const readEditorParams = screenParamsReader({
  title: readText,
  content: readText,
  goBackModal: Boolean,
  // Wraps the param so that the header can call it without a test. The check runs at the time of
  // the call, and a param that is no function counts as invalid.
  checkValidPost: (check) => () => typeof check === 'function' && Boolean(check()),
});

/**
 * An empty title falls back to "Create Post", and any content other than `poll` is sent as a post.
 */
function editorHeader({ navigation }: OptionsContext) {
  const { channelId } = readChannel(navigation);
  const { title, content, goBackModal, checkValidPost } = readEditorParams(navigation);
  return {
    ...showTitle(title || 'Create Post'),
    isHeaderElevated: false,
    headerLeft: paramIcon(navigation, 'arrow-back', goBackModal ? 'goBackModal' : 'goBack'),
    headerRight: (
      <PostSendButton
        black
        channelId={channelId}
        navigation={navigation}
        checkValidPost={checkValidPost}
        content={content === 'poll' ? 'poll' : 'post'}
      />
    ),
  };
}

/**
 * Shared by two route names that open the same page.
 */
const comments: ScreenRoute<'storyId'> = {
  load: () => import('./StoryPage'),
  page: ['storyId'],
  navigationOptions: showTitle('Comments'),
};

export const storyRoutes: FeatureRoutes = {
  StoryComments: comments,
  UpdatesStoryComments: comments,
  Replies: { load: () => import('./Replies'), page: ['commentId'], navigationOptions: showTitle('Replies') },
  CreatePost: {
    load: () => import('./CreatePost'),
    page: ['channelId', 'storyId'],
    navigationOptions: editorHeader,
  },
  ScheduledPosts: {
    load: () => import('./ScheduledPosts'),
    navigationOptions: showTitle('Scheduled posts'),
  },
  EducatorFeed: { load: () => import('./EducatorFeed'), navigationOptions: showTitle('Feed') },
};
