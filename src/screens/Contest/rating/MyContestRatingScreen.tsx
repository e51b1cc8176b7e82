import { profileTabAnalytics } from '@kovani/app/analytics/catalogues/profileTabAnalytics';
import { LeaderboardCard } from '@kovani/app/components/contest/LeaderboardCard';
import { VantorRatingChart } from '@kovani/app/components/contest/VantorRatingChart';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as contest from '@kovani/app/store/slices/contest';
import { selectHasRunningPlan } from '@kovani/app/store/slices/contestLearner';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readNumber, readText } from '@kovani/platform/read';
import { contestLeaderboard, ownLeader } from '../lists';
import { GoalSwitchHeader } from './GoalSwitchHeader';
import { RatingExplanation, RatingPeriodPicker, RatingStats } from './ratingParts';

/** The chosen goal and period live in the route, so each opened page has its own. */
const readParams = paramsReader({
  goalUid: required(readText),
  showGoalSelection: readFlag,
  timePeriod: (value) => readNumber(value, contest.DEFAULT_TIME_PERIOD_RATING),
});

const actions = {
  fetchMyContestRating: contest.fetchMyContestRating,
  fetchCmsContestRatings: contest.fetchCmsContestRatings,
  fetchContestAttemptedGoals: contest.fetchContestAttemptedGoals,
  getContestLeaderboard: (goalUid: string, limit: number) =>
    quietly(contestLeaderboard.refresh(goalUid, limit)),
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalUid, timePeriod } = readParams(navigation);
  return {
    goalUid,
    timePeriod,
    user: selectUser(state),
    currentGoal: selectCurrentGoal(state),
    hasPlan: selectHasRunningPlan(state, goalUid),
    rating: contest.selectMyRating(state, goalUid, timePeriod),
    ratingLevels: contest.selectRatingLevels(state, goalUid),
    leaders: contestLeaderboard.select(state, goalUid).results,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

const LEADERS_SHOWN = 3;

class MyContestRatingScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    this.#contestApiCalls();
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { goalUid, timePeriod, rating } = this.props;
    if (previous.goalUid !== goalUid) this.#contestApiCalls();
    else if (previous.timePeriod !== timePeriod)
      this.load(rating ? null : this.props.fetchMyContestRating({ goalUid, timePeriod }));
  }

  protected override onScreenUnmount() {
    profileTabAnalytics.sendEvent('RATING_SECTION_CLOSED', this.props.currentGoal);
  }

  readonly #contestApiCalls = () => {
    const { goalUid, timePeriod } = this.props;
    this.props.fetchCmsContestRatings({ goalUid });
    this.props.getContestLeaderboard(goalUid, LEADERS_SHOWN);
    this.load(this.props.fetchMyContestRating({ goalUid, timePeriod }));
    this.props.fetchContestAttemptedGoals();
  };

  readonly #gotoLeaderboardScreen = () => {
    const { navigation, currentGoal, goalUid, timePeriod } = this.props;
    profileTabAnalytics.sendEvent('RATING_LEADER_BOARD', currentGoal);
    navigationHelper.gotoContestLeaderboardScreen(navigation, goalUid, timePeriod);
  };

  #renderContent() {
    const { navigation, user, hasPlan, rating, ratingLevels, leaders, timePeriod } = this.props;
    if (!rating)
      return this.status === 'failed' ? this.getFailureView(this.#contestApiCalls) : this.getLoader();
    return (
      <KvScrollView showsVerticalScrollIndicator={false}>
        {ratingLevels && (
          <>
            <RatingStats rating={rating} levels={ratingLevels.levels} isLocked={!hasPlan} />
            <KvView style={GRAPH}>
              <RatingPeriodPicker
                days={timePeriod}
                onChange={(days) => navigation.setParams({ timePeriod: days })}
              />
              <VantorRatingChart
                levels={ratingLevels.levels}
                graphData={rating.graph}
                timePeriod={timePeriod}
              />
            </KvView>
          </>
        )}
        {user && leaders.length > 0 && (
          <LeaderboardCard
            leaderboardList={leaders.slice(0, LEADERS_SHOWN)}
            currentUser={ownLeader(user, rating)}
            seeLeaderboardPress={this.#gotoLeaderboardScreen}
          />
        )}
        {ratingLevels && <RatingExplanation {...ratingLevels.demo_block} />}
      </KvScrollView>
    );
  }

  protected override renderScreen() {
    const { navigation, goalUid } = this.props;
    return (
      <ScreenWrapper>
        <GoalSwitchHeader
          goalUid={goalUid}
          title={readParams(navigation).showGoalSelection ? undefined : 'My vantor rating'}
          onGoalChange={(uid) => navigation.setParams({ goalUid: uid })}
          onBack={this._goBack}
        />
        {this.#renderContent()}
      </ScreenWrapper>
    );
  }
}

const GRAPH = { paddingHorizontal: T.SPACING_SMALL };

export default connectScreen('MyContestRatingScreen', mapState, actions, MyContestRatingScreen);
