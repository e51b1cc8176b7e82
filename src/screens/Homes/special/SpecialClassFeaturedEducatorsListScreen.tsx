/*
 * Lists the educators recommended for a goal, page by page, and lets the learner follow them or
 * open their profiles. The goal's uid from the route is the key to everything: the first load, the
 * later pages and the selection in mapState must all use the same one, or the list would show a
 * different entry from the one being filled. Follow presses go through #follow, which reports the
 * event and then updates the store through setFollowing.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { educatorFollowReport } from '@kovani/app/analytics/profileEvents';
import type User from '@kovani/app/models/User';
import { followersText } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { setFollowing } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { featuredEducators } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readText } from '@kovani/platform/read';

const SCREEN_NAME = 'SpecialClassFeaturedEducatorsListScreen';

const readParams = paramsReader('SpecialClassFeaturedEducatorsListScreen', { goalId: required(readText) });

const actions = {
  load: featuredEducators.load,
  loadMore: featuredEducators.loadMore,
  setFollowing,
  handleEvent,
};

/**
 * currentGoal serves only the follow report; the list itself depends on the route's goalId.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectPageGoal(state, navigation),
  educators: featuredEducators.select(state, readParams(navigation).goalId),
});

/** The educators whom a goal recommends for its special classes. */
class SpecialClassFeaturedEducatorsListScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>
> {
  readonly #goalId = readParams(this.props.navigation).goalId;
  readonly #handleEvent = eventReporter(this, SCREEN_NAME);

  protected override onScreenMount() {
    this.props.load(this.#goalId);
  }

  /**
   * The result is returned, so the list receives whatever loadMore gives back.
   */
  readonly #loadMore = () => this.props.loadMore(this.#goalId);

  /**
   * Works as a toggle by sending the opposite of the present state: for an educator who is already
   * followed, setFollowing gets false.
   */
  readonly #follow = (educator: User) => {
    const { username, isFollowing, isEducator } = educator;
    // The username comes first, so the sign-in check doesn't run for an educator who couldn't be
    // followed anyway.
    if (!username || !this.checkSignedIn()) return;
    // Reported before the change, while the educator still carries the state that the learner saw
    // when pressing.
    this.#handleEvent(...educatorFollowReport(educator, this.props.currentGoal));
    this.props.setFollowing(username, !isFollowing, isEducator);
  };

  /**
   * The username can be empty or null, and there is then no profile to open.
   */
  readonly #openProfile = (username: User['username']) => {
    if (username) navigationHelper.gotoZelraEducatorProfileScreen(this.props.navigation, username);
  };

  /**
   * A field, not a method, so the list gets the same function on every render.
   */
  readonly #renderEducator = (educator: User) => (
    <EducatorCard
      user={educator}
      subText={followersText(educator.followerCount)}
      onProfilePress={this.#openProfile}
      onFollowButtonPress={this.#follow}
    />
  );

  protected override renderScreen() {
    // `educators.loaded` holds back the empty message, so that it doesn't appear while the first
    // page is still on its way.
    const { theme, educators } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <PaginatedList
          id={this.#goalId}
          seperator
          paginate={educators}
          renderItem={this.#renderEducator}
          loadMore={this.#loadMore}
          renderEmpty={educators.loaded}
          emptyMsg="No featured educators yet"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN_NAME, mapState, actions, SpecialClassFeaturedEducatorsListScreen);
