/*
 * Ranks a goal's learners by learning minutes over a chosen period, with a podium, a paged list
 * and the learner's own row below it. The goal and the tab live in the route's parameters: picking
 * either calls `setParams`, `mapState` turns the parameters into props, and `componentDidUpdate`
 * requests what the new selection needs. The board is drawn from store data selected by goal and
 * period, so the class passes no responses around. Its own state adds only the open overlay.
 */
import type { WatchTimeLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { getAllFollowedGoals } from '@kovani/app/store/slices/explore';
import { getMyRank, minutesLeaderboard, selectOwnLeaderRow } from '@kovani/app/store/slices/profile';
import { getTopologyNodeSelf, selectTopologyNode } from '@kovani/app/store/slices/topology';
import type { RootState } from '@kovani/app/store/store';
import { PODIUM_SIZE } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { GoalPickerSheet } from '@kovani/app/ui-components/composite/sheets/GoalPickerSheet';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { KvTouchable } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { readNumber, readText } from '@kovani/platform/read';
import { HeaderBar, LeaderboardCard, LearningMinutesPodium } from './leaderCards';

/**
 * A tab's index is its position here, so the order decides what `activeTab` means. `days` selects
 * the leaders and `key` the learner's own row, so both must describe the same period. Entries are
 * compared by identity elsewhere; pass them on without copying.
 */
const PERIODS = [
  { label: 'Today', days: 0, key: 'TODAY' },
  { label: 'Last 7 days', days: 7, key: '7DAY' },
  { label: 'Last 30 days', days: 30, key: '30DAYS' },
] as const;

/**
 * Selecting, refreshing and loading more all use this size along with the goal and the days. Keep
 * the three calls alike, or the screen may select a list other than the one it requested.
 */
const PAGE_SIZE = 5;

// The selection lives in the route's parameters, where `mapState` can see it.
const readParams = paramsReader('LeaderBoard', { goalUid: readText });
const readSelection = screenParamsReader({ activeTab: (index: unknown) => readNumber(index) });

const actions = {
  getLeaderboardData: minutesLeaderboard.refresh,
  loadMore: minutesLeaderboard.loadMore,
  getMyRank,
  getTopologyNodeSelf,
  getAllFollowedGoals,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  const currentGoal = selectPageGoal(state, navigation);
  // The route's goal wins over the page's goal. `||` lets an empty text fall through too, and the
  // final empty string makes `#loadGoal` skip the rank and leader requests.
  const goalUid = params.goalUid || currentGoal?.uid || '';
  const goals = state.explore.allFollowedGoals;
  // Index 1 gives the last 7 days; an index without an entry, such as 3, falls back to today.
  const period = PERIODS[readSelection(navigation).activeTab] ?? PERIODS[0];
  // `goal` is looked up among the followed goals, then in the page's goal, then in the topology.
  // It may still be missing, in which case `renderScreen` shows the loader or the failure view.
  return {
    goalUid,
    period,
    goals,
    goal:
      [...(goals ?? []), currentGoal].find((goal) => goal?.uid === goalUid) ??
      selectTopologyNode(state, goalUid),
    leaders: minutesLeaderboard.select(state, goalUid, period.days, PAGE_SIZE),
    ownRow: selectOwnLeaderRow(state, goalUid, period.key),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /**
   * One field for both overlays means that they can't be open together; undefined means neither
   * is.
   */
  readonly overlay?: 'info' | 'goals';
}

/** A goal's learners by their learning minutes. */
class LeaderBoardScreen extends BaseScreen<Props, State> {
  override state: State = {};

  protected override onScreenMount() {
    // The followed goals feed the picker and the lookup of `goal`, so they are requested only if
    // the store has none yet.
    if (!this.props.goals) this.props.getAllFollowedGoals(true);
    this.#loadGoal();
  }

  /**
   * `#loadGoal` already requests the leaders, so the `else` prevents a second request when goal
   * and period change together. Comparing periods by identity works because `mapState` returns
   * entries of `PERIODS`.
   */
  override componentDidUpdate(previous: Props) {
    if (previous.goalUid !== this.props.goalUid) this.#loadGoal();
    else if (previous.period !== this.props.period) this.#loadLeaders();
  }

  readonly #loadGoal = () => {
    const { goal, goalUid, getTopologyNodeSelf, getMyRank } = this.props;
    // A known goal, or no uid at all, leaves nothing to fetch, hence null. The rank and the
    // leaders below are requested without waiting for this.
    this.load(() => (goal || !goalUid ? null : getTopologyNodeSelf(goalUid)));
    if (!goalUid) return;
    getMyRank(goalUid);
    this.#loadLeaders();
  };

  /**
   * Returns the action's result, so that `#pull` can hand it to `refresh`.
   */
  #loadLeaders() {
    const { goalUid, period, getLeaderboardData } = this.props;
    return getLeaderboardData(goalUid, period.days, PAGE_SIZE);
  }

  readonly #pull = () => {
    // Requested outside the callback, so `refresh` is given only the leaders' request.
    this.props.getMyRank(this.props.goalUid);
    this.refresh(() => this.#loadLeaders());
  };

  readonly #loadMore = () => {
    const { goalUid, period, ownRow, loadMore, getMyRank, leaders } = this.props;
    // Asks for the rank again only while the own row is missing and no page is counted; at a
    // `pageCount` of 2, just the next leaders are requested.
    if (!ownRow && leaders.pageCount === 0) getMyRank(goalUid);
    loadMore(goalUid, period.days, PAGE_SIZE);
  };

  readonly #showInfo = () => this.setState({ overlay: 'info' });
  readonly #closeOverlay = () => this.setState({ overlay: undefined });
  readonly #openProfile = (username: string) =>
    navigationHelper.gotoProfile(this.props.navigation, username, false, 'Leaderboard');

  /**
   * Goal and tab are set in one call, so the new goal opens on today's ranking and the update
   * takes the goal branch once.
   */
  readonly #chooseGoal = (goalUid: string) => {
    this.#closeOverlay();
    this.props.navigation.setParams({ goalUid, activeTab: 0 });
  };

  /**
   * This and the two handlers are fields, so they stay the same between renders and the memoized
   * card can skip rows whose leader hasn't changed.
   */
  readonly #renderRow = (leader: WatchTimeLeaderboardUser) => (
    <LeaderboardCard hideTopBorder leader={leader} onPress={this.#openProfile} onInfoPress={this.#showInfo} />
  );

  #renderBoard() {
    const { navigation, goalUid, period, leaders, ownRow } = this.props;
    // Derived from `period` rather than from the route, so an index out of range highlights the
    // first tab, whose data is shown.
    const activeTab = PERIODS.indexOf(period);
    // The podium gets all results and the list gets those after the first `PODIUM_SIZE`; if that
    // were 3, five results would leave two rows. The empty message waits for `loaded`, so it
    // doesn't appear during the first request.
    return (
      <>
        <Tabs
          tabs={PERIODS.map(({ label }) => label)}
          active={activeTab}
          showTabsContent={false}
          onPress={(index) => navigation.setParams({ activeTab: index })}
        />
        <PaginatedList
          id={`leaderboard_list_${activeTab}_${goalUid}`}
          keyProperty="username"
          paginate={leaders}
          rows={leaders.results.slice(PODIUM_SIZE)}
          header={leaders.results.length > 0}
          renderHeader={() => <LearningMinutesPodium leaders={leaders.results} onPress={this.#openProfile} />}
          renderItem={this.#renderRow}
          loadMore={this.#loadMore}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#pull}
          renderEmpty={leaders.loaded && leaders.results.length === 0}
          emptyMsg="Nobody is ranked yet"
        />
        {ownRow && <LeaderboardCard hideBottomBorder leader={ownRow} onInfoPress={this.#showInfo} />}
      </>
    );
  }

  protected override renderScreen() {
    const { goal, goals, goalUid } = this.props;
    const { overlay } = this.state;
    // A choice needs at least two goals. With one, or before they are loaded, the title can't be
    // pressed and has no arrow.
    const canChoose = (goals?.length ?? 0) > 1;
    // `goal` is tested before the status, so a known goal keeps its board during a load.
    return (
      <ScreenWrapper hideToolbar>
        <HeaderBar onBack={this._goBack}>
          <KvTouchable
            disabled={!canChoose}
            onPress={() => this.setState({ overlay: 'goals' })}
            style={STYLES.title}
          >
            <HeadingAppbar text={goal?.name} numberOfLines={1} style={STYLES.name} />
            {goal && canChoose && <Icon kvIcon name="arrow-drop-down" color="heading" />}
          </KvTouchable>
          <HeaderIcon iconName="info" iconColor="heading" onPress={this.#showInfo} />
        </HeaderBar>
        {goal ? (
          this.#renderBoard()
        ) : this.status === 'loading' ? (
          <ScreenLoader />
        ) : (
          <FailureView onRetry={this.#loadGoal} />
        )}
        {overlay === 'goals' && goals && (
          <GoalPickerSheet
            options={goals}
            selectedOption={goalUid}
            onPressDone={this.#chooseGoal}
            onClose={this.#closeOverlay}
          />
        )}
        {overlay === 'info' && (
          <ConfirmModal
            headerMessage="About leaderboard"
            message="The leaderboard rankings are based on the learning minutes that you have completed in the respective goal."
            buttonText="Got it"
            actionConfirmation={this.#closeOverlay}
            setModalVisible={this.#closeOverlay}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * `flexShrink` lets a long goal name give way, so that the arrow beside it keeps its room.
 */
const STYLES = {
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch' },
  name: { flexShrink: 1 },
} as const;

/**
 * The name is the one that `readParams` uses and the key in `leaderboardRoutes`; change them
 * together.
 */
export default connectScreen('LeaderBoard', mapState, actions, LeaderBoardScreen);
