/*
 * Builds one scrolling page for an educator out of three blocks of data: lists, free courses and
 * feed posts. Mounting requests the basic profile for the username that mapState resolved. That
 * answer supplies the uid and channel uid with which the blocks are requested, so the two steps
 * have to run in this order. The render reads the blocks from store state mapped to props, not
 * from what the requests return, and picks between a failure view, a skeleton and the blocks that
 * have results. Pull-to-refresh and the retry notice repeat the same two steps.
 */
import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import { StoryCard } from '@kovani/app/components/stories/StoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import type CourseList from '@kovani/app/models/course/CourseList';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  educatorLists,
  educatorRecentCourses,
  loadUserBasicInfo,
  selectEducatorLists,
  selectOverview,
} from '@kovani/app/store/slices/profile';
import { channelStories } from '@kovani/app/store/slices/stories';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { FeedListCard } from '@kovani/app/ui-components/composite/cards/FeedListCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readText } from '@kovani/platform/read';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { seeAllCourses } from './educator/courseActions';
import { BLOCK_SIZE, BlockHeading, CardRow, RetryNotice, WideButton } from './ProfileLayout';
import { timePress } from './profilePage';
import { ZelraCondensedCourseCard } from './ZelraCondensedCourseCard';

const SCREEN = 'UserProfile';

const readParams = paramsReader('UserProfile', { username: readText, myProfile: readFlag });

/**
 * The keys become prop names, so `this.props.getEducatorLists` is `educatorLists.refresh`. The
 * screen ignores what these requests return and reads the outcome through mapState.
 */
const actions = {
  handleEvent,
  createStoryActions,
  loadUserBasicInfo,
  getEducatorLists: educatorLists.refresh,
  getEducatorRecentCourses: educatorRecentCourses.refresh,
  getChannelStories: channelStories.refresh,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  const user = selectUser(state);
  // The signed-in user's name wins only when `myProfile` is set and that user has a username;
  // otherwise the route decides. With user "a" and param "b", `myProfile` true gives "a", while
  // `myProfile` false or nobody signed in gives "b".
  const username = (params.myProfile && user?.username) || params.username;
  // The overview is looked up first because it holds the channel uid that the posts are selected
  // by. Lists and courses need only the username.
  const data = selectOverview(state, username);
  return {
    user,
    username,
    data,
    goalUid: selectPageGoal(state, navigation)?.uid,
    lists: selectEducatorLists(state, username),
    freeCourses: educatorRecentCourses.select(state, username),
    stories: channelStories.select(state, data?.channelUid ?? ''),
  };
}

/** An educator's lists, free courses and posts on one page. */
class UserProfileScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #handleEvent = eventReporter(this, SCREEN);
  /**
   * Created once per screen instance. Field initializers run after the base constructor, which is
   * why `this.props` can be read here. The `navigation` object is the one present at construction.
   */
  readonly #storyActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: SCREEN,
    // The arrow keeps `this` bound to the screen when the story actions call it later.
    checkSignedIn: () => this.checkSignedIn(),
  });

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * `#loadBlocks` is declared further down, yet this works because the arrow reads it only when
   * called, from mounting or a retry, when every field has been set.
   */
  readonly #load = () => this.load(() => this.#requestProfile(), this.#loadBlocks);
  readonly #refresh = () => this.refresh(() => this.#requestProfile(), this.#loadBlocks);

  /**
   * Username and goal are read when the request starts, so a refresh uses the current props and
   * not those from mounting.
   */
  #requestProfile() {
    return this.props.loadUserBasicInfo(this.props.username, this.props.goalUid);
  }

  /**
   * Takes uid and channel uid from the answer itself, so it does not depend on the props having
   * been updated with the new profile yet.
   */
  readonly #loadBlocks = ({ data }: { readonly data: UserProfile }) => {
    const { navigation, username } = this.props;
    const { uid, name, kind, channelUid } = data;
    navigation.setParams({ title: name });
    // The title is already set at this point, so a learner's page gets its name too, but none of
    // the three blocks is requested for it.
    if (kind === 'learner') return;
    // The requests run in parallel as one part. A missing channel uid enters Promise.all as a
    // plain value and resolves at once, so such a profile still gets its courses and lists. One
    // rejection rejects the combined promise but does not cancel the other requests.
    this.loadPart(() =>
      Promise.all([
        channelUid && this.props.getChannelStories(channelUid),
        this.props.getEducatorRecentCourses(username),
        this.props.getEducatorLists(uid, username),
      ]),
    );
  };

  readonly #openList = ({ uid }: CourseList) => {
    timePress(CLICKS.ON_LIST_ITEM_CLICK, LOADS.LIST_SCREEN_LOAD, SCREEN);
    navigationHelper.gotoList(this.props.navigation, uid, { educatorUsername: this.props.username });
  };

  readonly #seeAllLists = () => {
    // `data` may be undefined, hence the optional uid below; the username is passed along as well.
    const { navigation, data, username } = this.props;
    timePress(CLICKS.ON_LIST_SEE_ALL_CLICK, LOADS.LISTS_SCREEN_LOAD, SCREEN);
    navigationHelper.gotoLists(navigation, '', 'Lists', {
      isTopology: false,
      educatorUid: data?.uid,
      educatorUsername: username,
    });
  };

  readonly #seeFeed = () => {
    timePress(CLICKS.ON_EDUCATOR_FEED_SEE_ALL_CLICK, LOADS.EDUCATOR_FEED_SCREEN_LOAD, SCREEN);
    navigationHelper.goToEducatorFeed(this.props.navigation, this.props.data?.channelUid ?? '');
  };

  protected override renderScreen() {
    const { navigation, lists, freeCourses, stories } = this.props;
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // The skeleton also covers the wait for the first page of courses after the profile has
    // arrived. With `pageCount` 0 and a fetch running it shows; with `pageCount` 1 the same fetch
    // leaves the content on screen.
    if (this.status === 'loading' || (freeCourses.isFetching && freeCourses.pageCount === 0)) {
      return (
        <ScreenWrapper>
          {[1, 2, 3, 4, 5, 6].map((key) => (
            <ZelraCondensedCourseCard key={key} dummy />
          ))}
        </ScreenWrapper>
      );
    }
    const blocks = [lists, freeCourses, stories];
    // A block that is loaded yet holds no page counts as failed. One such block is enough for the
    // retry notice, which appears above whatever the other blocks can show.
    const hasFailed = blocks.some(({ loaded, pageCount }) => loaded && pageCount === 0);
    // A block that is still fetching is not counted as empty, so the empty message waits for all
    // three. It also gives way to the retry notice when `hasFailed` is true.
    const isEmpty = blocks.every(({ results, isFetching }) => results.length === 0 && !isFetching);
    // Shadows the imported `handleEvent`, so the cards and headings below report through this
    // screen's own reporter.
    const handleEvent = this.#handleEvent;
    return (
      <ScreenWrapper>
        <KvScrollView
          showsVerticalScrollIndicator={false}
          refreshControl={
            <RefreshControl refreshing={this.status === 'refreshing'} onRefresh={this.#refresh} />
          }
        >
          {hasFailed && <RetryNotice onRetry={this.#refresh} />}
          {isEmpty && !hasFailed && <EmptyMessage text="No lists, courses or posts yet" />}
          {lists.results.length > 0 && (
            <>
              <BlockHeading
                name="Lists"
                count={lists.total ?? 0}
                handleEvent={handleEvent}
                onSeeAll={this.#seeAllLists}
              />
              <CardRow>
                {lists.results.slice(0, BLOCK_SIZE).map((list) => (
                  <FeedListCard
                    key={list.uid}
                    list={list}
                    noBorder
                    hideBookmark
                    style={CARD}
                    onPress={this.#openList}
                  />
                ))}
              </CardRow>
            </>
          )}
          {freeCourses.results.length > 0 && (
            <>
              <BlockHeading
                name="Courses"
                count={freeCourses.results.length}
                handleEvent={handleEvent}
                onSeeAll={() => seeAllCourses(this.props, {})}
              />
              <CardRow>
                {freeCourses.results.slice(0, BLOCK_SIZE).map(({ course, dataKey }) => (
                  <CourseCard
                    key={course.uid}
                    isNewCourseCard
                    hideEducator
                    course={course}
                    style={CARD}
                    uiKey="free_course_card"
                    eventData={dataKey}
                    eventRedirection={handleEvent}
                    onPress={() => navigationHelper.gotoCourse(navigation, course)}
                  />
                ))}
              </CardRow>
            </>
          )}
          {stories.results.length > 0 && (
            <>
              <BlockHeading
                name="Feed"
                count={stories.total ?? 0}
                handleEvent={handleEvent}
                onSeeAll={this.#seeFeed}
              />
              {stories.results.map((story) => (
                <StoryCard
                  key={story.uid}
                  story={story}
                  actions={this.#storyActions}
                  allowPostComment
                  showSaveButton
                  uiKey="feed_card"
                  eventData={story.dataKey}
                  eventRedirection={handleEvent}
                />
              ))}
              <WideButton label="See more posts" onPress={this.#seeFeed} />
            </>
          )}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/**
 * Computed once when the module loads: 340 on a screen 400 wide. It may stand below the class
 * because it is read only while rendering.
 */
const CARD = { width: 0.85 * T.SCREEN_WIDTH, marginHorizontal: 0, paddingHorizontal: 0 };

export default connectScreen(SCREEN, mapState, actions, UserProfileScreen);
