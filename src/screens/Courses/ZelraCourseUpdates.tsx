import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { storyOf } from '@kovani/app/models/FeedStory';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectList } from '@kovani/app/store/lists/paginatorState';
import { getChannelStories } from '@kovani/app/store/slices/courseUpdates';
import type { RootState } from '@kovani/app/store/store';
import { StoryText } from '@kovani/app/ui-components/composite/FeedStoryCard/StoryText';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { CourseScreen, courseScreenActions, selectCourseScreen } from './CourseScreen';

const SCREEN = 'ZelraCourseUpdates';

const actions = { ...courseScreenActions, getChannelStories };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The educators' announcements to enrolled learners. */
class ZelraCourseUpdates extends CourseScreen<Props> {
  override state = {};
  protected override readonly source = 'Course Updates Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.COURSE_UPDATES_SCREEN_LOAD);
    if (this.props.data) this.#loadNewest();
    else this.loadCourse();
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    if (!previous.data && this.props.data) this.#loadNewest();
  }

  get #channelUid(): string {
    return this.props.data?.channel?.uid ?? '';
  }

  #loadNewest() {
    if (this.#channelUid) this.props.getChannelStories(this.#channelUid, true, true);
  }

  readonly #loadMore = () => this.props.getChannelStories(this.#channelUid, true);

  readonly #openLink = (address: string) => {
    const { navigation } = this.props;
    if (!navigationHelper.openScreenBasedOnUrl(navigation, address)) navigationHelper.openWebView(address);
  };

  readonly #renderStory = (row: unknown) => {
    const { author, message, createdAt } = storyOf(row);
    return (
      <KvView style={STYLES.story}>
        <KvView style={STYLES.author}>
          <Avatar uri={author.avatar} />
          <KvView>
            <H3 text={author.name} />
            <Span text={DateTimeUtils.timeAgoSinceDate(createdAt)} />
          </KvView>
        </KvView>
        <StoryText text={message} onLinkPress={this.#openLink} />
      </KvView>
    );
  };

  protected override renderScreen() {
    const { theme, data, stories } = this.props;
    if (!data) return this.renderNoCourse();
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <PaginatedList
          paginate={stories}
          renderItem={this.#renderStory}
          loadMore={this.#loadMore}
          seperator
          renderEmpty
          renderCustomEmptyView={renderNoStories}
        />
      </ScreenWrapper>
    );
  }
}

const renderNoStories = () => <EmptyMessage text="Nothing new in this course yet" />;

const STYLES = {
  story: { gap: T.SPACING_XSMALL, paddingVertical: T.SPACING_SMALL },
  author: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
} as const;

function mapState(state: RootState, props: ScreenProps) {
  const course = selectCourseScreen(state, props);
  return { ...course, stories: selectList(state, 'channelStories', course.data?.channel?.uid ?? '') };
}

export default connectScreen(SCREEN, mapState, actions, ZelraCourseUpdates);
