/*
 * Lists the learners of one goal by rating, with a podium on top when there are enough of them.
 * The goal comes from the screen's params: the header writes a new uid there, mapState reads it
 * and picks that goal's data from the store, and componentDidUpdate then requests what belongs to
 * it. The header and the learner's own row are drawn outside the list, so they stay in place while
 * it loads or fails.
 */
import type { VantorLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as contest from '@kovani/app/store/slices/contest';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { PODIUM_SIZE } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readOptionalNumber, readText } from '@kovani/platform/read';
import { contestLeaderboard, ownLeader } from '../lists';
import { GoalSwitchHeader } from './GoalSwitchHeader';
import { VantorLeaderRow, VantorPodium } from './leaderRows';

const readParams = paramsReader('ContestLeaderboardScreen', {
  goalUid: required(readText),
  timePeriod: readOptionalNumber,
});

const actions = {
  fetchMyContestRating: contest.fetchMyContestRating,
  fetchCmsContestRatings: contest.fetchCmsContestRatings,
  fetchContestAttemptedGoals: contest.fetchContestAttemptedGoals,
  getContestLeaderboard: contestLeaderboard.load,
  loadMoreLeaderboard: contestLeaderboard.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalUid, timePeriod } = readParams(navigation);
  return {
    goalUid,
    timePeriod,
    user: selectUser(state),
    rating: contest.selectMyRating(state, goalUid, timePeriod),
    levels: contest.selectRatingLevels(state, goalUid)?.levels,
    leaderboard: contestLeaderboard.select(state, goalUid),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A goal's learners by contest rating, with the learner's own row pinned below. */
class ContestLeaderboardScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    // The goals for the header's switch don't depend on the chosen goal, so they are requested
    // here once and not again on each switch.
    this.props.fetchContestAttemptedGoals();
    this.#contestApiCalls();
  }

  override componentDidUpdate({ goalUid }: Readonly<Props>) {
    if (goalUid !== this.props.goalUid) this.#contestApiCalls();
  }

  /**
   * An arrow field keeps its "this" when it is handed to the failure view as the retry action. It
   * reads the props when called, so a retry uses the goal shown at that moment.
   */
  readonly #contestApiCalls = () => {
    const { goalUid, timePeriod, levels } = this.props;
    // Levels already in the store for this goal are reused.
    if (!levels) this.props.fetchCmsContestRatings({ goalUid });
    // The time period is an optional param, and without it the learner's own rating isn't
    // requested.
    if (timePeriod !== undefined) this.props.fetchMyContestRating({ goalUid, timePeriod });
    this.props.getContestLeaderboard(goalUid);
  };

  readonly #loadMore = () => this.props.loadMoreLeaderboard(this.props.goalUid);

  /**
   * Being a field, it stays the same function between renders, which lets the memoized rows skip
   * rendering when nothing else changed.
   */
  readonly #gotoLeaderProfile = (username: string) =>
    navigationHelper.gotoProfile(this.props.navigation, username, false, 'Leaderboard');

  #renderList() {
    const { goalUid, leaderboard, levels } = this.props;
    const { results: leaders, pageCount, failed, reason } = leaderboard;
    // Loader and failure view are only for a list without a single page. If a later page fails,
    // the rows already loaded stay on screen.
    if (pageCount === 0)
      return failed ? this.getFailureView(this.#contestApiCalls, { text: reason }) : this.getLoader();
    // Too few learners for a podium are listed as rows.
    const onPodium = leaders.length >= PODIUM_SIZE ? PODIUM_SIZE : 0;
    // Ranks come from the position in the list, so the learners on the podium must be added back:
    // with three of them the first row has index 0 and rank 3 + 0 + 1 = 4, and without a podium it
    // has rank 1. Keying by goal mounts a fresh list after a switch, so no state of the old goal's
    // list carries over.
    return (
      <PaginatedList
        key={goalUid}
        header={onPodium > 0}
        keyProperty="uid"
        paginate={leaderboard}
        rows={leaders.slice(onPodium)}
        renderHeader={() => (
          <VantorPodium leaders={leaders} levels={levels} onPress={this.#gotoLeaderProfile} />
        )}
        renderItem={(leader: VantorLeaderboardUser, index) => (
          <VantorLeaderRow
            leader={leader}
            rank={onPodium + index + 1}
            levels={levels}
            onPress={this.#gotoLeaderProfile}
          />
        )}
        loadMore={this.#loadMore}
      />
    );
  }

  protected override renderScreen() {
    // The own row takes its rank from the learner's rating, not from the list, so it doesn't
    // matter whether their page has been loaded. It gets no onPress and can't be pressed.
    const { navigation, goalUid, user, rating, levels } = this.props;
    return (
      <ScreenWrapper>
        <GoalSwitchHeader
          goalUid={goalUid}
          onGoalChange={(uid) => navigation.setParams({ goalUid: uid })}
          onBack={this._goBack}
        />
        {this.#renderList()}
        <Divider />
        <VantorLeaderRow leader={ownLeader(user, rating)} rank={rating?.rank} levels={levels} />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ContestLeaderboardScreen', mapState, actions, ContestLeaderboardScreen);
