import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import type { RootState } from '@kovani/app/store/store';

interface UpdatesPage {
  readonly navigation: Navigation;
  /** Names the screen in analytics. */
  readonly source: string;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** The course or batch, once it is loaded. */
  readonly getContent: () => Programme | BatchModel | undefined;
}

/** What the buttons of an educator's updates do. Dispatching this only binds them to the store. */
export const createUpdateActions =
  ({ getContent, ...page }: UpdatesPage): Thunk<StoryActions, RootState> =>
  (dispatch, getState) => {
    const common = dispatch(createStoryActions(page));
    return {
      ...common,
      onPress: (story, focusInput) =>
        navigationHelper.gotoUpdatesStory(page.navigation, story, {
          parentScreen: navigationHelper.getThisRouteName(page.navigation),
          focusInput,
          channel: getContent()?.channel,
        }),
      openDocument(url, name) {
        const goal = selectPageGoal(getState(), page.navigation);
        courseAnalytics.sendCourseUpdatesFileDownload(goal?.uid, goal?.name, getContent());
        common.openDocument(url, name);
      },
    };
  };
