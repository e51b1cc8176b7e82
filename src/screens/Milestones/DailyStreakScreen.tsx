/*
 * Lists the learner's past streaks page by page, with an optional card for the current week on
 * top. The store supplies the user, the latest streak and the history, and the history is selected
 * by username. Mounting, a change of username and pull to refresh all go through the same request,
 * while scrolling on calls loadMore. The screen also puts its info handler into the route params,
 * so code that holds those can call it.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { goalProperties, learnerProperties } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectCreditStreak, streakHistory } from '@kovani/app/store/slices/creditStreak';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readFlag, readText } from '@kovani/platform/read';
import { StreakHistoryCard, WeeklyStreakCard } from './streakCards';

const readParams = paramsReader('DailyStreak', {
  // A missing flag counts as true, so the weekly card is left out only when the param turns it
  // off.
  showWeeklyStreakCard: (flag) => readFlag(flag ?? true),
  streakBlockType: readText,
});

const actions = { refresh: streakHistory.refresh, loadMore: streakHistory.loadMore, handleEvent };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const user = selectUser(state);
  // Without a user the name is empty, and the request and the empty message both test for that.
  const username = user?.username ?? '';
  const { latestStreak, streakStatus, currentTime } = selectCreditStreak(state);
  return {
    user,
    username,
    latestStreak,
    streakStatus,
    currentTime,
    currentGoal: selectPageGoal(state, navigation),
    streaks: streakHistory.select(state, username),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The learner's streaks, day by day. */
class DailyStreakScreen extends BaseScreen<Props> {
  readonly #handleEvent = eventReporter(this, 'DailyStreakScreen');

  protected override onScreenMount() {
    this.props.navigation.setParams({ gotoInfoScreen: this.#gotoInfoScreen });
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.DAILY_STREAK_SCREEN_LOAD);
    this.load(() => this.#request());
  }

  override componentDidUpdate(previous: Props) {
    // The user may reach the store after the screen has mounted, in which case the first load had
    // no name to ask for. This starts the load once the name is there, and again if the learner
    // changes.
    if (previous.username !== this.props.username) this.load(() => this.#request());
  }

  #request() {
    const { username, refresh } = this.props;
    // Null means that there is nothing to fetch. The list then shows its empty message at once,
    // because renderEmpty does not wait for a load when the name is missing.
    return username ? refresh(username) : null;
  }

  /**
   * An arrow function, because it is called through the route params and would otherwise lose its
   * this.
   */
  readonly #gotoInfoScreen = () => {
    const { navigation, user, currentGoal } = this.props;
    const { streakBlockType } = readParams(navigation);
    // Only the analytics event depends on the user and the block type; the info screen opens
    // either way.
    if (user && streakBlockType) {
      this.#handleEvent(PROFILE_UI_KEYS.LEARNER_STREAKS_ABOUT_CLICKED, '-', 'onclick', {
        ...learnerProperties(user),
        ...goalProperties(currentGoal),
        [SEGMENT_PROPERTY_KEYS.PROFILE_BLOCK_TYPE]: streakBlockType,
      });
    }
    navigationHelper.gotoInfoScreen(navigation);
  };

  /**
   * Which row is last changes as pages arrive: with 20 results it is index 19, with 40 it is index
   * 39. The list gets the result count as extraData so that the former last row is drawn again.
   */
  readonly #renderStreak = (streak: Props['streaks']['results'][number], index: number) => (
    <StreakHistoryCard streak={streak} isLast={index === this.props.streaks.results.length - 1} />
  );

  protected override renderScreen() {
    // The header needs both latestStreak and streakStatus, so it stays empty until the store has
    // the two, even if the param allows the card.
    const { navigation, username, streaks, latestStreak, streakStatus, currentTime, loadMore } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          id="streak_history"
          keyProperty="daily_tasks.0.date"
          paginate={streaks}
          extraData={streaks.results.length}
          header={readParams(navigation).showWeeklyStreakCard}
          renderHeader={() =>
            latestStreak &&
            streakStatus && <WeeklyStreakCard {...{ latestStreak, streakStatus, currentTime }} />
          }
          renderItem={this.#renderStreak}
          loadMore={() => loadMore(username)}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => this.#request())}
          renderEmpty={!username || streaks.loaded}
          emptyMsg="Complete your daily goal to receive streak and earn credits"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('DailyStreak', mapState, actions, DailyStreakScreen);
