/*
 * Shows the outcome of a contest: the learner's standing, rounds, badges, the leaderboard and,
 * after a live contest, the next one. The `isPastContest` param splits most of the flow: a past
 * contest comes from one fetched summary, while a live one is pieced together from the quiz
 * results already in the store and requests for what is lacking. `mapState` turns the store into
 * props, and the `#values` getter turns those into one ContestResults that rendering, analytics
 * and `goBack` share. Mounting starts the requests, and unmounting makes up for those that a quick
 * exit would have skipped.
 */
import * as events from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { resetVantorLanguageData } from '@kovani/app/components/contest/contestEntry';
import { contestImage } from '@kovani/app/components/contest/contestParts';
import { NextContest } from '@kovani/app/components/contest/NextContest';
import { type LeaderboardRow, modifyLeaderboardList } from '@kovani/app/components/liveQuiz/leaderboardRows';
import {
  QuizLeaderboardHeader,
  renderLeaderboardRow,
} from '@kovani/app/components/liveQuiz/QuizLeaderboardList';
import { SpreadRequests } from '@kovani/app/components/liveQuiz/SpreadRequests';
import { type ContestResults, NO_RANK, readRounds } from '@kovani/app/models/contest/results';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED, eventBus } from '@kovani/app/services/eventBus';
import * as contest from '@kovani/app/store/slices/contest';
import { selectChosenClass, selectContestSegmentProps } from '@kovani/app/store/slices/contestLearner';
import {
  getMyRank,
  getTopLeaderboard,
  getUserQuizSummary,
  selectQuizResults,
  selectScreenPoll,
} from '@kovani/app/store/slices/liveQuiz';
import {
  selectUser,
  updateFirstContestFlagInLocal,
  updateHasAttemptedContestFlagInLocal,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { getFirstItemFromSentence } from '@kovani/app/utils/generalUtils';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { ShareHelper } from '@kovani/platform/device/share';
import { readFlag, readOptionalNumber, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { FlatList, type LayoutChangeEvent, type NativeScrollEvent } from 'react-native';
import { contestLeaderboard, pastContests } from '../lists';
import { BadgesCard, PerformanceCard, ResultCard, RoundsCard } from './resultCards';
import { correctAnswerCount, liveResults } from './resultValues';

/** Here `contestUid` names the live quiz, and `contestUidEvent` the contest. */
const readParams = paramsReader('ContestResultsScreen', {
  contestUid: required(readText),
  contestUidEvent: readText,
  quizTitle: readText,
  goalUid: readText,
  isPastContest: readFlag,
  rating: readOptionalNumber,
  // Accepted in whatever form it comes, because this screen only passes it on inside the analytics
  // data.
  contestStartDate: (value) => value,
  contestDuration: (value) => value,
});

const actions = {
  resetVantorLanguageData,
  getMyRank,
  getTopLeaderboard,
  getUserQuizSummary,
  updateFirstContestFlagInLocal,
  updateHasAttemptedContestFlagInLocal,
  fetchBadgesAndRating: contest.fetchBadgesAndRating,
  fetchMyContestRating: contest.fetchMyContestRating,
  fetchPastContestSummary: contest.fetchPastContestSummary,
  fetchUpcomingContestSummary: (goalUid: string, classUid: string) =>
    quietly(contest.fetchUpcomingContestSummary(goalUid, classUid)),
  resetUpcomingContest: contest.resetUpcomingContest,
  setLoading: contest.setLoading,
  fetchPastContests: pastContests.refresh,
  resetLeaderboard: contestLeaderboard.reset,
};

/**
 * The param `contestUid` becomes `quizUid` here. It is the key for the poll, the results, the past
 * summary and the earned badges, whereas the upcoming contest, the class and the rating are looked
 * up by goal.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { contestUid: quizUid, goalUid } = readParams(navigation);
  const poll = selectScreenPoll(state, quizUid);
  // Another goal's contests may have been opened meanwhile.
  const learner = selectContestSegmentProps(state, goalUid || poll?.goalUid || undefined);
  // Goal lookups below use `learner.goalUid`, the goal settled above, and not the raw param, which
  // may be empty. Without a poll the question count is 0, and `#loadStandings` then treats a
  // stored leaderboard as final.
  return {
    ...learner,
    quizUid,
    user: selectUser(state),
    numberOfQuestions: poll?.numberOfQuestions ?? 0,
    pastSummary: contest.selectPastContestSummary(state, quizUid),
    results: selectQuizResults(state, quizUid),
    earned: contest.selectBadgesAndRating(state, quizUid),
    upcoming: contest.selectUpcomingContest(state, learner.goalUid),
    classUid: selectChosenClass(state, learner.goalUid)?.uid ?? '',
    vantorRating: contest.selectMyRating(state, learner.goalUid)?.currentRating ?? 0,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /**
   * Turns true when submitted feedback is announced on the event bus, and takes the star card
   * away.
   */
  readonly feedBackScreenShown?: boolean;
  /**
   * True after a failed summary request. It adds a retry notice to the rounds card and leaves the
   * other cards in place.
   */
  readonly hasSummaryFailed?: boolean;
}

const CONTEST_FEEDBACK = 2;

/** The learner's results in a contest, right after it or later. */
class ContestResultsScreen extends BaseScreen<Props, State> {
  override state: State = {};
  /**
   * Read once, when the screen is built, so the later `setParams` call doesn't change it.
   */
  readonly #params = readParams(this.props.navigation);
  /**
   * Height of the cards above the leaderboard. It is infinite until the first layout, so that no
   * scrolling counts as reaching the leaderboard before its place is known.
   */
  #leaderBoardStart = Number.POSITIVE_INFINITY;
  /**
   * Limits the leaderboard event to one for each opening of the screen.
   */
  #isLeaderboardEventFired = false;
  /**
   * Set when the summary is first requested, not when it arrives. It keeps the finish event single
   * and tells `onScreenUnmount` whether the request is still owed.
   */
  #hasAskedForSummary = false;
  readonly #spread = new SpreadRequests();

  /**
   * A past contest needs only the share button, the subscriptions and the main load; everything
   * after the early return concerns a contest that has just been played.
   */
  protected override onScreenMount() {
    const { navigation, quizUid, goalUid, earned } = this.props;
    // The header finds the handler by this param name, so it must match the one in
    // `resultsHeader`.
    navigation.setParams({ onShare: this.#handleShareOnPress });
    this.addSubscriptions(
      this.#spread,
      eventBus.subscribe(EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED, () =>
        this.setState({ feedBackScreenShown: true }),
      ),
    );
    this.props.resetVantorLanguageData(this.#params.contestUidEvent);
    this.#load();
    if (this.#params.isPastContest) return;

    this.#keepLoadingSummary();
    // The end story selects the same store entry, so the badges may be there already and need no
    // second request.
    if (!earned) this.#spread.send(() => this.props.fetchBadgesAndRating(quizUid));
    if (!goalUid) return;
    // The stored contest is the one that has just ended.
    this.props.resetUpcomingContest(goalUid);
    this.#spread.send(() => this.#loadNextContest());
    this.keepCurrent(() => this.#loadNextContest());
  }

  /**
   * These requests go out directly and not through `#spread`, which is registered on mount as one
   * of the screen's subscriptions. Only an `upcoming` that is strictly undefined leads to another
   * request.
   */
  protected override onScreenUnmount() {
    if (this.#params.isPastContest) return;
    // A learner who leaves at once has also finished the contest.
    if (!this.#hasAskedForSummary) this.#loadSummary();
    // The pages below show the next contest too.
    if (this.props.goalUid && this.props.upcoming === undefined) this.#loadNextContest();
  }

  /**
   * The ids are read from the props when the request is made and not when it is planned, so a
   * delayed call uses the current goal and class.
   */
  #loadNextContest() {
    return this.props.fetchUpcomingContestSummary(this.props.goalUid, this.props.classUid);
  }

  /**
   * The failure flag is cleared first, so the notice is gone while a new attempt runs, and set
   * again if the attempt ends without success. The call on mount gives no wait; a tap on retry
   * gives 0.
   */
  #keepLoadingSummary(wait?: number) {
    this.setState({ hasSummaryFailed: false });
    this.whenResolved(
      this.#spread.send(() => this.loadPart(() => this.#loadSummary()), wait),
      (hasSucceeded) => this.setState({ hasSummaryFailed: !hasSucceeded }),
    );
  }

  /**
   * An arrow field keeps `this` when the rounds card calls it.
   */
  readonly #retrySummary = () => this.#keepLoadingSummary(0);

  /**
   * Serves the mount, the retry and the unmount. The request is returned so that
   * `#keepLoadingSummary` can watch how it ends.
   */
  #loadSummary() {
    const request = this.props.getUserQuizSummary(this.props.quizUid);
    // Only the first request carries the report. If it resolves without a response, the event
    // still goes out, with rounds read from undefined, and a later successful retry doesn't send
    // another.
    if (!this.#hasAskedForSummary)
      request.then((response) => this.#reportFinish(response?.data.roundSummary));
    this.#hasAskedForSummary = true;
    return request;
  }

  /** May run after the screen has closed, so the rounds come from the response and not from the props. */
  #reportFinish(roundSummary: unknown) {
    // The later key wins in the spread, so this count replaces the one that `#eventData` takes
    // from the props.
    events.vantorAnalytics.sendSegmentEvent(
      { ...this.#eventData, correctAnswerCount: correctAnswerCount(readRounds(roundSummary)) },
      events.EVENT_VANTOR_FINISHED,
    );
  }

  /**
   * Also the retry action of the failure view, hence an arrow field. The loading flag goes on
   * before the request and off in `finally`, so a failed request doesn't leave it on.
   */
  readonly #load = () => {
    const { quizUid } = this.props;
    this.props.setLoading(true);
    this.load(() => {
      const request: Promise<unknown> = this.#params.isPastContest
        ? this.props.fetchPastContestSummary(quizUid)
        : this.#loadStandings();
      return request.finally(() => this.props.setLoading(false));
    });
  };

  /** The live screens have left the standings in the store. A learner who was away for the last ones gets them. */
  async #loadStandings() {
    const { quizUid, results, numberOfQuestions } = this.props;
    const load = async () => {
      const [rank, leaderboard] = await Promise.all([
        this.props.getMyRank(quizUid),
        this.props.getTopLeaderboard(quizUid),
      ]);
      // Both requests run side by side, and one empty answer is enough to make the whole result
      // falsy.
      return rank && leaderboard;
    };
    // Without usable results in the store, the screen has to wait for both requests. Otherwise the
    // stored results are returned at once, and the refresh below runs in the background.
    if (!liveResults(results)) return load();
    // With 10 questions, a leaderboard from index 8 is behind, as 8 < 9, and both rank and
    // leaderboard are fetched again. Index 9 is the last question, so only the rank is refreshed.
    // A leaderboard without an index counts as final: the default of 10 isn't below 9.
    const { questionIndex = numberOfQuestions } = results.leaderboardData?.currentSection ?? {};
    this.#spread.send(questionIndex < numberOfQuestions - 1 ? load : () => this.props.getMyRank(quizUid));
    return results;
  }

  /**
   * Worked out from the props at each read, so it can't lag behind them. It stays undefined until
   * there is enough to show. For a past contest the rating from the params replaces any in the
   * summary, even if the param is absent.
   */
  get #values(): ContestResults | undefined {
    const { user, pastSummary, results, earned } = this.props;
    if (!this.#params.isPastContest) return liveResults(results, user?.uid || '', earned);
    return pastSummary && { ...pastSummary, userRating: this.#params.rating };
  }

  /**
   * Can be read before the results have loaded: the defaults then stand for one participant, no
   * rank and no correct answers. `vantorUid` is the contest's id, not the quiz id that keys the
   * store.
   */
  get #eventData(): events.ContestData {
    const { goalUid, goalName, vantorUserState, vantorUserLevel, vantorClass, vantorRating } = this.props;
    const { contestUidEvent, quizTitle, isPastContest, contestStartDate, contestDuration } = this.#params;
    const { leaderBoardCount = 1, userRank = NO_RANK, userRoundStat = [] } = this.#values ?? {};
    return {
      goalUid,
      goalName,
      vantorUserState,
      vantorUserLevel,
      vantorClass,
      vantorRating,
      vantorUid: contestUidEvent,
      vantorTitle: quizTitle,
      vantorParticipants: leaderBoardCount,
      correctAnswerCount: correctAnswerCount(userRoundStat),
      lastPrimarySourceSection: isPastContest ? 'Past Vantor' : 'Live Vantor',
      vantorRank: userRank,
      vantorStartDate: contestStartDate,
      vantorDuration: contestDuration,
    };
  }

  #send(name: string) {
    events.vantorAnalytics.sendSegmentEvent(this.#eventData, name);
  }

  /**
   * Starts refreshing the contest data kept for the goal and then leaves without waiting for the
   * answers. Without a goal all of this is skipped and the screen just closes.
   */
  protected override goBack() {
    const { goalUid } = this.props;
    if (goalUid) {
      this.props.fetchPastContests(goalUid);
      if (!this.#params.isPastContest) this.props.resetLeaderboard(goalUid);
      this.props.fetchMyContestRating({ goalUid, timePeriod: contest.DEFAULT_TIME_PERIOD_RATING });
      // An unknown rank counts as unranked. A ranked learner gets both flags updated, an unranked
      // one after a live contest only the attempted flag, and an unranked one in a past contest
      // neither.
      const isRanked = (this.#values?.userRank ?? NO_RANK) !== NO_RANK;
      if (isRanked || !this.#params.isPastContest)
        this.props.updateHasAttemptedContestFlagInLocal(goalUid, true);
      // A learner who joined by a link never enrolled.
      if (isRanked) this.props.updateFirstContestFlagInLocal(goalUid, false);
    }
    super.goBack();
  }

  /**
   * A goal named "Data Science" gives the slug `data-science/`; the hyphens go in before the
   * encoding, which would otherwise turn the spaces into %20. An empty name gives an empty slug,
   * and `contestRoutes` has a path for either form of the link.
   */
  readonly #handleShareOnPress = () => {
    const { goalUid, goalName, user } = this.props;
    const code = user?.zelraReferralCode ?? user?.referralCode;
    const invitation = code ? `Use my code ‘${code}’ to unlock` : 'Join me and unlock';
    // The name of a goal that the learner doesn't follow may be unknown; the link works without it.
    const slug = goalName && `${encodeURIComponent(goalName.toLowerCase().replaceAll(' ', '-'))}/`;
    this.#send(events.EVENT_VANTOR_PERFORMANCE_SHARE);
    ShareHelper.open({
      title: '',
      message: `Hey! Come and compete with me on Kovani Vantor. ${invitation} its challenges. Let’s Crack It!\n\n`,
      url: `${settings.webSite}/vantor/${slug}${goalUid}`,
    });
  };

  /**
   * A past contest's solutions are opened by the contest's id, a live one's by the quiz's id. The
   * boolean after the ids is true for a live contest.
   */
  readonly #viewSolutions = () => {
    const { isPastContest, contestUid, contestUidEvent } = this.#params;
    navigationHelper.gotToContestSolutionScreen(
      this.props.navigation,
      isPastContest ? contestUidEvent : contestUid,
      contestUidEvent,
      !isPastContest,
      this.#eventData,
    );
    this.#send(events.EVENT_VANTOR_SOLUTION_VIEWED);
  };

  /**
   * Choosing stars doesn't hide the card; only the submission event does. A learner who comes back
   * without submitting can therefore rate again.
   */
  readonly #rate = (stars: number) =>
    openRoute(this.props.navigation, 'TestExperienceFeedbackScreen', {
      quizId: this.props.quizUid,
      rating: stars,
      type: CONTEST_FEEDBACK,
    });

  /**
   * The cards stand at the very top of the list, so their height is also the scroll offset at
   * which the leaderboard begins. A card that appears or goes away causes a new layout and so a
   * new measurement.
   */
  readonly #measureCards = ({ nativeEvent }: LayoutChangeEvent) => {
    this.#leaderBoardStart = nativeEvent.layout.height;
  };

  readonly #onScroll = ({ nativeEvent }: { readonly nativeEvent: NativeScrollEvent }) => {
    // How far below the top of the visible area the leaderboard begins. With a start of 1200 and a
    // screen height of 800, an offset of 700 leaves 500 and sends nothing; an offset of 850 leaves
    // 350, less than half the screen, and sends the event.
    const distance = this.#leaderBoardStart - nativeEvent.contentOffset.y;
    if (this.#isLeaderboardEventFired || distance >= deviceUtils.getScreenHeight() / 2) return;
    this.#isLeaderboardEventFired = true;
    this.#send(events.EVENT_VANTOR_LEADERBOARD);
  };

  /**
   * Makes the part of the list above the leaderboard rows. The star card is withheld only for
   * NO_RANK, so a learner whose rank is merely unknown still sees it.
   */
  #renderCards(values: ContestResults) {
    const { user, theme } = this.props;
    const styles = sheets(theme);
    return (
      <>
        <KvView onLayout={this.#measureCards}>
          <KvImage source={{ uri: contestImage('cup_results') }} resizeMode="contain" style={styles.cup} />
          <PerformanceCard values={values} firstName={getFirstItemFromSentence(user?.fullName)} />
          {!this.state.feedBackScreenShown && values.userRank !== NO_RANK && (
            <ResultCard title="How was your experience?">
              <StarRating
                size={48}
                emptyColor={theme.colors.orange}
                onChange={this.#rate}
                style={styles.stars}
              />
            </ResultCard>
          )}
          <RoundsCard
            values={values}
            onViewSolutions={this.#viewSolutions}
            onRetry={this.state.hasSummaryFailed ? this.#retrySummary : undefined}
          />
          <BadgesCard values={values} />
        </KvView>
        <KvView style={[styles.leaders, styles.leadersTop]}>
          <H2 text="Leaderboard" style={styles.leadersTitle} />
          <QuizLeaderboardHeader scoreHeader="Score" />
        </KvView>
      </>
    );
  }

  readonly #renderLeader = ({ item }: { readonly item: LeaderboardRow }) =>
    renderLeaderboardRow(item, sheets(this.props.theme).leaders);

  protected override renderScreen() {
    const { navigation, user, upcoming, theme } = this.props;
    const values = this.#values;
    // Values take precedence over the load status: once there is something to show, a failed load
    // no longer brings up the failure view.
    if (!values) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const styles = sheets(theme);
    // The learner's own row for the leaderboard, built from the same values as the cards so that
    // rank and score agree in both places.
    const own = {
      userUid: user?.uid || '',
      name: user?.fullName ?? '',
      avatar: user?.avatar ?? '',
      rank: values.userRank,
      score: values.userScore,
    };
    // The leaderboard rows are the list itself, with the cards as header and the next contest as
    // footer, so that everything scrolls as one page. The key on `NextContest` gives a different
    // contest a fresh component instead of the state of the previous one.
    return (
      <ScreenWrapper style={styles.page}>
        <FlatList
          data={modifyLeaderboardList(values.leaderboard, 0, own)}
          renderItem={this.#renderLeader}
          ListHeaderComponent={this.#renderCards(values)}
          ListFooterComponent={
            <KvView style={styles.end}>
              <KvView style={[styles.leaders, styles.leadersBottom]} />
              {!this.#params.isPastContest && upcoming && (
                <NextContest
                  key={upcoming.uid}
                  page="results"
                  contest={upcoming}
                  navigation={navigation}
                  onOutdated={() => this.updatePage()}
                />
              )}
            </KvView>
          }
          windowSize={5}
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={100}
          onScroll={this.#onScroll}
        />
      </ScreenWrapper>
    );
  }
}

/**
 * The leaderboard looks like a single card but is made of separate pieces: `leaders` gives the
 * title, the rows and the footer strip the same margins and background, `leadersTop` rounds the
 * upper corners, and the otherwise empty `leadersBottom` strip rounds the lower ones.
 */
const sheets = themedSheets((colors) => ({
  page: { backgroundColor: colors.contestPurple },
  cup: { alignSelf: 'center', width: scaledSize(160), height: scaledSize(145) },
  stars: { alignSelf: 'center' },
  leaders: { marginHorizontal: T.SPACING_SMALL, backgroundColor: colors.cardBgV4 },
  leadersTop: { borderTopLeftRadius: T.BORDER_RADIUS_BIG, borderTopRightRadius: T.BORDER_RADIUS_BIG },
  leadersTitle: { marginTop: T.SPACING_MEDIUM, textAlign: 'center' },
  leadersBottom: {
    height: T.SPACING_SMALL,
    marginBottom: T.SPACING_SMALL,
    borderBottomLeftRadius: T.BORDER_RADIUS_BIG,
    borderBottomRightRadius: T.BORDER_RADIUS_BIG,
  },
  end: { paddingBottom: T.SPACING_SMALL },
}));

export default connectScreen('ContestResultsScreen', mapState, actions, ContestResultsScreen);
