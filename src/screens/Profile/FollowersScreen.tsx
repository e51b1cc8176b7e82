import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { educatorFollowReport } from '@kovani/app/analytics/profileEvents';
import type User from '@kovani/app/models/User';
import { followersText } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { educatorsList, getEducators } from '@kovani/app/store/slices/educatorsList';
import { setFollowing } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';

const readParams = paramsReader('Followers', {
  username: required(readText),
  type: (type) => readText(type) || 'followings',
});

const actions = {
  getEducators,
  loadMore: educatorsList.loadMore,
  setFollowing,
  handleEvent,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { username, type } = readParams(navigation);
  return {
    user: selectUser(state),
    currentGoal: selectPageGoal(state, navigation),
    people: educatorsList.select(state, username, type),
  };
}

/** A user's followers, or the users whom they follow. */
class FollowersScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #params = readParams(this.props.navigation);
  /** Follows from here are counted with those of the leaderboard. */
  readonly #handleEvent = eventReporter(this, 'EducatorLeaderboardScreen');

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.FOLLOWERS_SCREEN_LOAD);
    this.props.getEducators(this.#params.username, this.#params.type);
  }

  readonly #onFollowPress = (person: User) => {
    const { username, isFollowing, isEducator } = person;
    if (!username || !this.checkSignedIn()) return;
    const toggle = () => {
      if (isEducator) this.#handleEvent(...educatorFollowReport(person, this.props.currentGoal));
      this.props.setFollowing(username, !isFollowing, isEducator);
    };
    if (isFollowing && isEducator && activity.showUnFollowEducatorConfirmation)
      activity.showUnFollowEducatorConfirmation(toggle);
    else toggle();
  };

  #open({ username, isEducator }: User) {
    if (!username) return;
    if (isEducator) navigationHelper.gotoZelraEducatorProfileScreenNative(username);
    else navigationHelper.gotoProfile(this.props.navigation, username);
  }

  readonly #renderPerson = (person: User) => (
    <EducatorCard
      user={person}
      subText={followersText(person.followerCount)}
      showFollow={person.username !== this.props.user?.username}
      onProfilePress={() => this.#open(person)}
      onFollowButtonPress={this.#onFollowPress}
    />
  );

  protected override renderScreen() {
    const { people, loadMore } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          id="followers_list"
          seperator
          paginate={people}
          renderItem={this.#renderPerson}
          loadMore={() => loadMore(this.#params.username, this.#params.type)}
          renderEmpty={people.loaded}
          emptyMsg="No followers found"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('Followers', mapState, actions, FollowersScreen);
