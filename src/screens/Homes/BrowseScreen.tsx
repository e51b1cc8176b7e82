/*
 * Shows the current goal's feed as a paginated list of titled blocks, and opens the course or
 * batch that is tapped. The base class decides when to request; the overrides here name the store
 * action and pass it the goal's uid. The feed is selected by that same uid, so what is requested
 * and what is drawn belong to one goal.
 */
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import type { HomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { zelraGoalHomeFeed } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { CourseBlock, type CourseOrBatch } from './CourseBlock';
import { HomeTabScreen, selectHomeTab } from './HomeTabScreen';

const SOURCE = 'Browse';

/**
 * The streak actions are spread in because the props type of the base class demands them.
 */
const actions = {
  ...streakActions,
  loadFeed: zelraGoalHomeFeed.load,
  loadMore: zelraGoalHomeFeed.loadMore,
  updateFeed: zelraGoalHomeFeed.update,
  refreshFeed: zelraGoalHomeFeed.refresh,
};

/**
 * Without a goal the uid falls back to '', as goalUid does in the base class, so selecting and
 * loading keep addressing the same feed.
 */
const mapState = (state: RootState) => ({
  ...selectHomeTab(state),
  feed: zelraGoalHomeFeed.select(state, selectCurrentGoal(state)?.uid ?? ''),
});

/** The first tab without a plan: the goal's courses and batches, in blocks that the server chooses. */
class BrowseScreen extends HomeTabScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Gives the base class the isFetching and failed flags it needs to follow a request sent at
   * launch.
   */
  protected override get list() {
    return this.props.feed;
  }

  protected override loadList() {
    return this.props.loadFeed(this.goalUid);
  }

  protected override update() {
    return this.props.updateFeed(this.goalUid);
  }

  protected override reload() {
    return this.props.refreshFeed(this.goalUid);
  }

  readonly #loadMore = () => this.props.loadMore(this.goalUid);

  readonly #open = (card: CourseOrBatch) => {
    const { navigation, currentGoal } = this.props;
    // A batch has its own page and returns here, so the course event below is sent for courses
    // alone.
    if (card.isBatch) {
      navigationHelper.gotoBatchGroupDetailPage(navigation, card);
      return;
    }
    navigationHelper.gotoZelraSalesCourseV1(navigation, card, SOURCE);
    courseAnalytics.sendCourseViewed(currentGoal?.uid, currentGoal?.name, card, SOURCE);
  };

  readonly #renderBlock = ({ title, cards }: HomeBlock) => (
    <CourseBlock navigation={this.props.navigation} title={title} cards={cards} onPress={this.#open} />
  );

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="courses"
      title="No courses yet"
      subTitle={`Courses for ${this.props.currentGoal?.name} will show up here`}
    />
  );

  /**
   * The empty card is allowed once feed.loaded is set, so a first request still on its way isn't
   * shown as a goal without courses.
   */
  protected override renderList() {
    const { feed } = this.props;
    return (
      <PaginatedList
        id={this.goalUid}
        paginate={feed}
        renderItem={this.#renderBlock}
        loadMore={this.#loadMore}
        initialNumToRender={2}
        maxToRenderPerBatch={2}
        windowSize={5}
        renderEmpty={feed.loaded}
        renderCustomEmptyView={this.#renderEmpty}
        {...this.pull}
      />
    );
  }
}

export default connectScreen('ZelraUnsubscribedHome', mapState, actions, BrowseScreen);
