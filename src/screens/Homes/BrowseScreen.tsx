import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import type { HomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { getZelraGoalHomeFeed, zelraGoalHomeFeed } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { CardStrip } from '@kovani/app/ui-components/lists/CardStrip';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { HomeTabScreen, selectHomeTab } from './HomeTabScreen';

const SOURCE = 'Browse';

const actions = { ...streakActions, getZelraGoalHomeFeed, refreshFeed: zelraGoalHomeFeed.refresh };

const mapState = (state: RootState) => ({
  ...selectHomeTab(state),
  feed: zelraGoalHomeFeed.select(state, selectCurrentGoal(state)?.uid ?? ''),
});

type Card = HomeBlock['cards'][number];

/** The first tab without a plan: the goal's courses and batches, in blocks that the server chooses. */
class BrowseScreen extends HomeTabScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /** The feed is usually prefetched at launch. */
  protected override loadAtFirst() {
    this.props.getZelraGoalHomeFeed(this.goalUid);
  }

  protected override reload() {
    return this.props.refreshFeed(this.goalUid);
  }

  readonly #loadMore = () => this.props.getZelraGoalHomeFeed(this.goalUid, true);

  readonly #open = (card: Card) => {
    const { navigation, currentGoal } = this.props;
    if (card.isBatch) {
      navigationHelper.gotoBatchGroupDetailPage(navigation, card);
      return;
    }
    navigationHelper.gotoZelraSalesCourseV1(navigation, card, SOURCE);
    courseAnalytics.sendCourseViewed(currentGoal?.uid, currentGoal?.name, card, SOURCE);
  };

  readonly #openEducator = (username: string) =>
    navigationHelper.gotoZelraEducatorProfileScreen(this.props.navigation, username);

  readonly #renderCard = (card: Card) => (
    <ZelraProgrammeCardV2
      hideLockButton
      course={card}
      onPress={this.#open}
      onPressEducatorName={this.#openEducator}
      style={STYLES.card}
    />
  );

  readonly #renderBlock = ({ title, cards }: HomeBlock) => (
    <>
      <H2 text={title} style={STYLES.title} />
      <CardStrip rows={cards} renderCard={this.#renderCard} />
    </>
  );

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="courses"
      title="No courses yet"
      subTitle={`Courses for ${this.props.currentGoal?.name} will show up here`}
    />
  );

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
        callNextOnEmpty
        renderEmpty={feed.loaded}
        renderCustomEmptyView={this.#renderEmpty}
        {...this.pull}
      />
    );
  }
}

const STYLES = {
  title: { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_XSMALL },
  card: { width: Math.round(0.68 * T.SCREEN_WIDTH), marginHorizontal: T.SPACING_TINY },
} as const;

export default connectScreen('ZelraUnsubscribedHome', mapState, actions, BrowseScreen);
