/*
 * Shows the learner's watched lessons and completed courses under two tabs. Both lists offer the
 * same operations, so each action takes a tab number and `listOf` picks the list it works on. On
 * mount, and again when the username changes, both lists are reset and loaded; after that, paging
 * and pulling act on the active tab alone. Lists are selected by username, so nothing is requested
 * until there is one.
 */
import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { completedCourses, selectUser, watchHistory } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { KvLessonItemCard } from '@kovani/app/ui-components/composite/cards/KvLessonItemCard';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { openCourse } from './openItem';
import { isFirstOfDay } from './watchDays';

/**
 * These numbers are also positions in `TABS` and the indices that `Tabs` reports, so the titles
 * must keep this order.
 */
const WATCHED = 0;
const COMPLETED = 1;
const TABS = ['Watch History', 'Completed Courses'];

/** The active tab's list. */
const listOf = (tab: number) => (tab === WATCHED ? watchHistory : completedCourses);

/**
 * The list is picked at the time of the call, so one set of props serves both tabs.
 */
const actions = {
  load: (tab: number, username: string) => listOf(tab).load(username),
  loadMore: (tab: number, username: string) => listOf(tab).loadMore(username),
  refreshList: (tab: number, username: string) => listOf(tab).refresh(username),
  reset: (tab: number, username: string) => listOf(tab).reset(username),
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly activeTab: number;
}

/** Watched lessons grouped by day, and completed courses. */
class ActivityScreen extends BaseScreen<Props, State> {
  override state: State = { activeTab: WATCHED };

  protected override onScreenMount() {
    this.#start();
  }

  /**
   * The username can still be empty on mount; its later arrival, or a change of user, starts the
   * loading here.
   */
  override componentDidUpdate({ username }: Readonly<Props>) {
    if (username !== this.props.username) this.#start();
  }

  // Loading

  #start() {
    const { username } = this.props;
    // `mapState` gives an empty string when there is no user.
    if (!username) return;
    // Both lists are loaded up front, because switching tabs only sets state and requests nothing.
    // Each reset must come before its load; the other way round, it would hit a list whose load
    // has already begun.
    for (const tab of [WATCHED, COMPLETED]) {
      this.props.reset(tab, username);
      this.props.load(tab, username);
    }
  }

  /**
   * Tab and username are read when the list asks for more, so the same function works for either
   * tab.
   */
  readonly #loadMore = () => this.props.loadMore(this.state.activeTab, this.props.username);

  /**
   * Going through the base class's `refresh` ties the request to `status`, which `renderScreen`
   * reads for the pull indicator.
   */
  readonly #refresh = () =>
    this.refresh(() => this.props.refreshList(this.state.activeTab, this.props.username));

  // Lessons

  readonly #openLesson = (lesson: Lesson) => navigationHelper.gotoLesson(this.props.navigation, lesson);

  /**
   * `index` must be the lesson's position in `watchHistory.results`, since `isFirstOfDay` uses the
   * two together to decide whether the card shows its date.
   */
  readonly #renderLesson = (lesson: Lesson, index: number) => (
    <KvLessonItemCard
      isNewLessonCard
      shouldRenderDate={isFirstOfDay(this.props.watchHistory.results, index)}
      lesson={lesson}
      onPress={this.#openLesson}
    />
  );

  // Courses

  readonly #openCourse = (course: Course) => openCourse(this.props.navigation, course);

  /**
   * The download variant of the card is used on Android only.
   */
  readonly #renderCourse = (course: Course) => (
    <CourseCard
      isNewCourseCard
      showTopologySaveButton
      isDownloadCourseCard={deviceUtils.isAndroid()}
      course={course}
      onPress={this.#openCourse}
    />
  );

  protected override renderScreen() {
    // These names shadow the imported lists; here they are the results selected for this user.
    const { username, watchHistory, completedCourses } = this.props;
    const { activeTab } = this.state;
    // Without a user the lists would show their empty messages, so the loader is shown instead.
    if (!username) return this.getLoader();
    // Props that both tabs share. The id comes from the tab's title, so it differs between the two
    // lists.
    const list = {
      id: TABS[activeTab],
      loadMore: this.#loadMore,
      seperator: true,
      renderEmpty: true,
      refreshing: this.status === 'refreshing',
      onRefresh: this.#refresh,
      refreshTintColor: T.COLOR_PULL_REFERSH_TINT_COLOR,
    };
    // Both branches put the same component type in the same place, so React updates one
    // `PaginatedList` on a tab switch instead of mounting another.
    return (
      <ScreenWrapper>
        <Tabs
          tabs={TABS}
          active={activeTab}
          showTabsContent={false}
          onPress={(tab) => this.setState({ activeTab: tab })}
        />
        {activeTab === WATCHED ? (
          <PaginatedList
            {...list}
            paginate={watchHistory}
            renderItem={this.#renderLesson}
            emptyMsg={NOTHING_WATCHED}
          />
        ) : (
          <PaginatedList
            {...list}
            paginate={completedCourses}
            renderItem={this.#renderCourse}
            emptyMsg={NOTHING_COMPLETED}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * Declared below the class, which works because the texts are read only when the screen renders.
 */
const NOTHING_WATCHED = 'You’ve not watched any lessons. Watched lessons will appear here.';
const NOTHING_COMPLETED = 'You’ve not completed any courses. Completed courses will appear here.';

/**
 * With no user, both lists are selected under the empty username, and `renderScreen` doesn't get
 * as far as showing them.
 */
function mapState(state: RootState) {
  const username = selectUser(state)?.username ?? '';
  return {
    username,
    watchHistory: watchHistory.select(state, username),
    completedCourses: completedCourses.select(state, username),
  };
}

export default connectScreen('Activity', mapState, actions, ActivityScreen);
