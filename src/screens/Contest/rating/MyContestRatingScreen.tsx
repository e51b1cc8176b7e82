/*
 * Shows the learner's rating in one goal: figures, a chart over a chosen period, the top of the
 * leaderboard and an explanation. Goal and period aren't kept in the component: the header writes
 * the goal to the screen's params and the picker writes the period to the store. Both return as
 * props through mapState, and componentDidUpdate requests whatever the change calls for. Only the
 * rating is essential, since the other parts are left out while their data is absent.
 */
import { profileTabAnalytics } from '@kovani/app/analytics/catalogues/profileTabAnalytics';
import { LeaderboardCard } from '@kovani/app/components/contest/LeaderboardCard';
import { VantorRatingChart } from '@kovani/app/components/contest/VantorRatingChart';
import { withChanges } from '@kovani/app/models/withChanges';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as contest from '@kovani/app/store/slices/contest';
import { selectOverview } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readOptionalText, readText } from '@kovani/platform/read';
import { contestLeaderboard, ownLeader } from '../lists';
import { GoalSwitchHeader } from './GoalSwitchHeader';
import { DEFAULT_RATING_PERIOD, RatingExplanation, RatingPeriodPicker, RatingStats } from './ratingParts';

const readParams = paramsReader('MyContestRatingScreen', {
  goalUid: required(readText),
  showGoalSelection: readFlag,
});
/** The goal that the learner has switched to. */
const readSelection = screenParamsReader({ selectedVantorGoalUid: readOptionalText });

const actions = {
  fetchMyContestRating: contest.fetchMyContestRating,
  fetchCmsContestRatings: contest.fetchCmsContestRatings,
  fetchContestAttemptedGoals: contest.fetchContestAttemptedGoals,
  setSelectedRatingGraphDateRangeOption: contest.setSelectedRatingGraphDateRangeOption,
  // With no leaders the card is simply left out, so this request stays apart from the rating's,
  // which alone goes through this.load.
  getContestLeaderboard: (goalUid: string) => quietly(contestLeaderboard.load(goalUid)),
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalUid: openedGoalUid } = readParams(navigation);
  // The default applies until the learner has switched, so the screen starts on the goal it was
  // opened with.
  const { selectedVantorGoalUid: goalUid = openedGoalUid } = readSelection(navigation);
  // The period is stored under the goal the screen was opened with, not the one switched to, so it
  // survives a switch of goals. #choosePeriod must write under the same uid, or the choice would
  // never show up here.
  const period = contest.selectRatingPeriod(state, openedGoalUid) ?? DEFAULT_RATING_PERIOD;
  const timePeriod = period.value;
  // Either source is enough to count as a subscriber: a non-empty list on the user or the flag in
  // the profile overview. If both are missing, the learner counts as not subscribed.
  const user = selectUser(state);
  return {
    goalUid,
    period,
    timePeriod,
    user,
    currentGoal: selectPageGoal(state, navigation),
    isSubscriber:
      (user?.zelraSubscriptionUids ?? []).length > 0 ||
      selectOverview(state, user?.username ?? '')?.hasSubscription === true,
    rating: contest.selectMyRating(state, goalUid, timePeriod),
    ratingLevels: contest.selectRatingLevels(state, goalUid),
    leaders: contestLeaderboard.select(state, goalUid).results,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

const LEADERS_SHOWN = 3;

class MyContestRatingScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    // Resets a period left in the store by an earlier visit. The default is also passed on
    // explicitly, because the props of this render may still hold the old period.
    this.#choosePeriod(DEFAULT_RATING_PERIOD);
    this.#contestApiCalls(DEFAULT_RATING_PERIOD.value);
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { goalUid, timePeriod, rating } = this.props;
    // A new goal needs everything, its rating included, so the period is looked at only when the
    // goal stayed the same. Otherwise a change of both would request the rating twice.
    if (previous.goalUid !== goalUid) this.#contestApiCalls();
    else if (previous.timePeriod !== timePeriod)
      this.load(() => (rating ? null : this.props.fetchMyContestRating({ goalUid, timePeriod })));
  }

  protected override onScreenUnmount() {
    profileTabAnalytics.sendEvent('RATING_SECTION_CLOSED', this.props.currentGoal);
  }

  /**
   * Makes no request itself: the stored option comes back as a new timePeriod prop, and
   * componentDidUpdate takes it from there.
   */
  readonly #choosePeriod = (option: contest.RatingPeriod) => {
    const { goalUid } = readParams(this.props.navigation);
    this.props.setSelectedRatingGraphDateRangeOption({ goalUid, option });
  };

  /**
   * The default is read at the time of the call, so a retry or a switch of goals uses the period
   * now selected.
   */
  #contestApiCalls(timePeriod = this.props.timePeriod) {
    const { goalUid } = this.props;
    this.props.fetchCmsContestRatings({ goalUid });
    this.props.getContestLeaderboard(goalUid);
    this.load(() => this.props.fetchMyContestRating({ goalUid, timePeriod }));
    this.props.fetchContestAttemptedGoals();
  }

  readonly #gotoLeaderboardScreen = () => {
    const { navigation, currentGoal, goalUid, timePeriod } = this.props;
    profileTabAnalytics.sendEvent('RATING_LEADER_BOARD', currentGoal);
    navigationHelper.gotoContestLeaderboardScreen(navigation, goalUid, timePeriod);
  };

  #renderContent() {
    const { user, isSubscriber, rating, ratingLevels, leaders, period } = this.props;
    // The rating is looked up by goal and period, so choosing a period not yet loaded replaces the
    // whole content, picker included, with the loader. The retry is wrapped in a function to keep
    // "this" and to let no argument of the callback end up as the time period.
    if (!rating)
      return this.status === 'failed' ? this.getFailureView(() => this.#contestApiCalls()) : this.getLoader();
    // The leaders on the card are numbered by position, 1 to 3, so the list must arrive in ranking
    // order.
    return (
      <KvScrollView showsVerticalScrollIndicator={false}>
        {ratingLevels && (
          <>
            <RatingStats rating={rating} levels={ratingLevels.levels} isLocked={!isSubscriber} />
            <KvView style={GRAPH}>
              <RatingPeriodPicker selected={period} onSelect={this.#choosePeriod} />
              <VantorRatingChart
                levels={ratingLevels.levels}
                graphData={rating.graph}
                timePeriod={period.value}
              />
            </KvView>
          </>
        )}
        {user && leaders.length > 0 && (
          <LeaderboardCard
            leaderboardList={leaders
              .slice(0, LEADERS_SHOWN)
              .map((leader, index) => withChanges(leader, { rank: index + 1 }))}
            currentUser={ownLeader(user, rating)}
            seeLeaderboardPress={this.#gotoLeaderboardScreen}
          />
        )}
        {ratingLevels && <RatingExplanation {...ratingLevels.demo_block} />}
      </KvScrollView>
    );
  }

  protected override renderScreen() {
    // The choice goes into its own param and leaves goalUid alone, since that one is still the key
    // of the stored period.
    const { navigation, goalUid } = this.props;
    return (
      <ScreenWrapper>
        <GoalSwitchHeader
          goalUid={goalUid}
          title={readParams(navigation).showGoalSelection ? undefined : 'My vantor rating'}
          onGoalChange={(uid) => navigation.setParams({ selectedVantorGoalUid: uid })}
          onBack={this._goBack}
        />
        {this.#renderContent()}
      </ScreenWrapper>
    );
  }
}

const GRAPH = { paddingHorizontal: T.SPACING_SMALL };

export default connectScreen('MyContestRatingScreen', mapState, actions, MyContestRatingScreen);
