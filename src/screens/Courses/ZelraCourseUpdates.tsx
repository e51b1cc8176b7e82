import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { ChannelStoryList } from '@kovani/app/components/stories/ChannelStoryList';
import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { readText } from '@kovani/platform/read';
import { CourseScreen, courseScreenActions, selectCourseScreen } from './CourseScreen';

const SCREEN = 'ZelraCourseUpdates';
const NOTHING_NEW = 'Nothing new in this course yet';

const readParams = paramsReader({ filter_type: readText, filter_value: readText });

const actions = { ...courseScreenActions, createStoryActions };

type Props = ConnectedProps<typeof selectCourseScreen, typeof actions>;

/** The educators' announcements to enrolled learners. */
class ZelraCourseUpdates extends CourseScreen<Props> {
  override state = {};
  protected override readonly source = 'Course Updates Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  readonly #commonActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: this.source,
    checkSignedIn: () => this.checkSignedIn(),
  });

  readonly #storyActions: StoryActions = {
    ...this.#commonActions,
    onPress: (story, focusInput) => {
      const { navigation, data } = this.props;
      const { channel } = data ?? {};
      navigationHelper.gotoUpdatesStory(navigation, story, { parentScreen: SCREEN, focusInput, channel });
    },
    openDocument: (url, name) => {
      const { currentGoal, data } = this.props;
      courseAnalytics.sendCourseUpdatesFileDownload(currentGoal?.uid, currentGoal?.name, data);
      this.#commonActions.openDocument(url, name);
    },
  };

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.COURSE_UPDATES_SCREEN_LOAD);
    if (!this.props.data) this.loadCourse();
  }

  protected override renderScreen() {
    const { theme, data, navigation } = this.props;
    if (!data) return this.renderNoCourse();
    const { filter_type, filter_value } = readParams(navigation);
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {data.channel?.uid ? (
          <ChannelStoryList
            channelUid={data.channel.uid}
            filterType={filter_type}
            filterValue={filter_value}
            actions={this.#storyActions}
            emptyMsg={NOTHING_NEW}
          />
        ) : (
          <EmptyMessage text={NOTHING_NEW} />
        )}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, selectCourseScreen, actions, ZelraCourseUpdates);
