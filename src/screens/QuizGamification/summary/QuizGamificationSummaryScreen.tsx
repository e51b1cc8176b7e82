/*
 * Shows the end of a quiz as a result card above a leaderboard and solutions, in one of two modes
 * set by the `fromSeeAll` param. After a live quiz the screen sends separate requests for the
 * poll, the leaderboard, the solutions and the learner's own figures, and watches the connection.
 * An ended quiz needs a single request and has no solutions tab. Rendering takes the data from the
 * store through `mapState`, while the screen's state holds just the tab, the language sheet and
 * the failures. The retry views and a regained connection run the same `#load`.
 */
import {
  LIVE_QUIZ_SHARE_RESULTS,
  LIVE_QUIZ_VIEW_LEADERBOARD,
  LIVE_QUIZ_VIEW_SOLUTIONS,
  quizAnalytics,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import { readVisit } from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { gotoHome } from '@kovani/app/components/liveQuiz/liveQuizSections';
import { SpreadRequests } from '@kovani/app/components/liveQuiz/SpreadRequests';
import { UnstableInternetCard } from '@kovani/app/components/liveQuiz/UnstableInternetCard';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { resetLiveQuizData } from '@kovani/app/services/liveQuizResume';
import {
  fetchEndedQuizDetails,
  getMyRank,
  getQuizSolutions,
  getTopLeaderboard,
  getUserAnswers,
  getUserQuizSummary,
  selectQuizLanguageData,
  selectQuizResults,
  startScreenPoll,
} from '@kovani/app/store/slices/liveQuiz';
import { chooseQuestionLanguage, selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import type { RootState } from '@kovani/app/store/store';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { activity } from '@kovani/platform/host';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { readFlag } from '@kovani/platform/read';
import { sendLocalUpdateEvent } from '../answerCounts';
import { QUIZ_BLUE } from '../BluePage';
import { eventData, mapRunningQuiz } from '../runningQuizState';
import { practiceLink } from '../shareLinks';
import { QuizSummaryCard } from './QuizSummaryCard';
import { SummaryList } from './SummaryList';
import { liveValues, type SummaryValues, shareMessage } from './summaryValues';

/**
 * The position is the tab's index everywhere: `TAB_EVENTS` must keep the same order, and
 * `SummaryList` takes 0 for the leaderboard and 1 for the solutions.
 */
const TABS = ['Leaderboard', 'Solutions'];
const TAB_EVENTS = [LIVE_QUIZ_VIEW_LEADERBOARD, LIVE_QUIZ_VIEW_SOLUTIONS];

const readParams = paramsReader('QuizGamificationSummaryScreen', { fromSeeAll: readFlag });

const actions = {
  startScreenPoll,
  getTopLeaderboard,
  getQuizSolutions,
  getUserAnswers,
  getMyRank,
  getUserQuizSummary,
  fetchEndedQuizDetails,
  chooseQuestionLanguage,
};

/**
 * A language chosen for this quiz goes before the one selected in the quiz's own data.
 */
function mapState(state: RootState, props: ScreenProps) {
  const { quizUid } = readVisit(props.navigation);
  const { availableLanguages, selectedLanguage } = selectQuizLanguageData(state, quizUid);
  return {
    ...mapRunningQuiz(state, props),
    results: selectQuizResults(state, quizUid),
    availableLanguages,
    language: selectQuestionLanguage(state, 'liveQuiz', quizUid) ?? selectedLanguage,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly activeTab: number;
  /**
   * Set when the connection drops and cleared when a poll is answered. While it is true, a card
   * with a retry button replaces the whole screen.
   */
  readonly errorState?: boolean;
  readonly showLanguageBs?: boolean;
  /**
   * Concerns only the rank and the figures in the card, so the list below stays usable.
   */
  readonly hasOwnFailed?: boolean;
}

/** The end of a live quiz, or an ended quiz opened from the statistics. */
class QuizGamificationSummaryScreen extends BaseScreen<Props, State> {
  override state: State = { activeTab: 0 };
  /**
   * Fields are initialised from top to bottom, so this one must stay above `#isHost`, which reads
   * it.
   */
  readonly #visit = readVisit(this.props.navigation);
  readonly #isEnded = readParams(this.props.navigation).fromSeeAll;
  readonly #isHost = this.#visit.userType === T.QUIZ_GAMIFICATION_USER_TYPE_HOST;
  /**
   * Tabs whose view has been reported, so going back and forth sends one event for each.
   */
  readonly #reportedTabs = new Set<number>();
  readonly #spread = new SpreadRequests();

  protected override onScreenMount() {
    // Registered first, because `#load` already sends requests through it.
    this.addSubscriptions(this.#spread);
    this.#load();
    // The rest concerns a quiz that was just played: an ended one reports no attempts, offers no
    // choice of language and does not watch the connection.
    if (this.#isEnded) return;
    const { user, poll } = this.props;
    sendLocalUpdateEvent(user?.uid, poll?.goalUid);
    resetLiveQuizData();
    this.#showLanguage();
    this.addSubscriptions(
      onConnectivityChange((isConnected) => {
        // Losing the connection shows the card at once. A report of being connected loads again
        // only if that card is up, so it does not repeat the first load.
        if (!isConnected) this.setState({ errorState: true });
        else if (this.state.errorState) this.#load();
      }),
    );
  }

  override componentDidUpdate({ availableLanguages, language }: Props) {
    // `#showLanguage` sets navigation params, which can update this screen again. Without the
    // comparison, one update could lead to the next without end.
    const isSame = availableLanguages === this.props.availableLanguages && language === this.props.language;
    if (!isSame && !this.#isEnded) this.#showLanguage();
  }

  /**
   * An arrow function, so that it keeps `this` when handed to the retry views.
   */
  readonly #load = () => {
    const { quizUid } = this.#visit;
    if (this.#isEnded) return this.load(() => this.props.fetchEndedQuizDetails(quizUid));
    // Runs beside the load of the lists. Without a response `errorState` stays as it is, so a
    // retry that fails leaves the card up.
    this.whenResolved(this.props.startScreenPoll(quizUid), (response) => {
      if (!response) return;
      this.setState({ errorState: false });
      // Takes the poll from the response, because the props may not hold it yet.
      this.#reportTab(0, response.data);
    });
    this.load(async () => {
      // Kept in a variable because it is used twice: the learner's answers are requested once it
      // resolves, and the load waits for it together with the leaderboard. The answers are not
      // part of that wait, so the lists can appear before them.
      const solutions = this.props.getQuizSolutions(quizUid);
      this.whenResolved(solutions, () => this.#spread.send(() => this.props.getUserAnswers(quizUid), 0));
      const responses = await Promise.all([this.props.getTopLeaderboard(quizUid), solutions]);
      // One missing response turns the result into undefined, even if the other arrived.
      return responses.every(Boolean) || undefined;
    });
    if (!this.#isHost) this.#loadOwn();
  };

  /** The learner's rank and figures. */
  #loadOwn(wait?: number) {
    const { quizUid } = this.#visit;
    const { getMyRank, getUserQuizSummary } = this.props;
    // Cleared before the requests, so a retry swaps the failure block for the figures right away,
    // with hyphens until they arrive.
    this.setState({ hasOwnFailed: false });
    const requests = [getMyRank, getUserQuizSummary].map((request) =>
      this.#spread.send(() => this.loadPart(() => request(quizUid)), wait),
    );
    // Waits for both: if either fails, the figures give way to the retry block, and a retry
    // requests both again.
    this.whenResolved(Promise.all(requests), (successes) =>
      this.setState({ hasOwnFailed: !successes.every(Boolean) }),
    );
  }

  /**
   * Passes a wait of 0 for a learner who has just pressed the button, and keeps whatever the press
   * handler receives from ending up as `wait`.
   */
  readonly #retryOwn = () => this.#loadOwn(0);

  protected override goBack() {
    // An ended quiz returns to the screen it was opened from. After a live quiz `gotoHome` takes
    // over and gets the plain way back as a callback.
    if (this.#isEnded) super.goBack();
    else gotoHome(this.props.navigation, this.#visit, () => super.goBack());
  }

  #showLanguage() {
    const { availableLanguages, language } = this.props;
    // With fewer than two languages there is nothing to choose, and the header's params stay
    // unset.
    if (availableLanguages.length < 2) return;
    // A code that is not among the available languages falls back to the first of them for the
    // title.
    const shown = availableLanguages.find(({ code }) => code === language) ?? availableLanguages[0];
    // The header is drawn by the route's options, outside this screen, so its text and its handler
    // have to travel as params.
    this.props.navigation.setParams({
      selectedLanguage: shown?.display_name,
      onLanguageClick: () => this.setState({ showLanguageBs: true }),
    });
  }

  /**
   * The poll defaults to the one in the props; only `#load` passes a newer one.
   */
  #reportTab(index: number, poll = this.props.poll) {
    const name = TAB_EVENTS[index];
    if (!name || this.#reportedTabs.has(index)) return;
    this.#reportedTabs.add(index);
    quizAnalytics.sendEvent(name, eventData({ ...this.props, poll }));
  }

  readonly #changeTab = (activeTab: number) => {
    this.#reportTab(activeTab);
    this.setState({ activeTab });
  };

  #share(values: SummaryValues) {
    const { goal, quizUid } = this.props;
    // The link leads to the practice tab of the goal, not back to this quiz.
    activity.share?.(
      'Live Quiz',
      quizUid,
      'Live Quiz Results',
      practiceLink(goal),
      shareMessage(values, goal, this.#isHost),
      '',
    );
    if (!this.#isHost) quizAnalytics.sendEvent(LIVE_QUIZ_SHARE_RESULTS, eventData(this.props));
  }

  #renderLanguageSheet() {
    const { availableLanguages, language } = this.props;
    const close = () => this.setState({ showLanguageBs: false });
    return (
      <LanguageChooserBottomSheet
        title="Change language"
        data={availableLanguages}
        initialLanguage={language}
        onClose={close}
        onLanguageClick={({ code }) => {
          // The choice goes to the store and comes back as the `language` prop, whereupon
          // `componentDidUpdate` renews the title in the header.
          this.props.chooseQuestionLanguage('liveQuiz', this.#visit.quizUid, code);
          close();
        }}
      />
    );
  }

  protected override renderScreen() {
    const { results, poll, user, language } = this.props;
    const { errorState, activeTab, showLanguageBs, hasOwnFailed } = this.state;
    // Comes before the rest, so the card also hides lists that have already loaded.
    if (errorState) return <UnstableInternetCard onRetryNowPressed={this.#load} />;
    // The details of an ended quiz hold the card's values and the leaderboard together, and an
    // empty object stands in until they arrive. For a live quiz the values are put together from
    // several results and the poll.
    const values = this.#isEnded ? (results.endedQuizDetails ?? {}) : liveValues(results, poll);
    return (
      <ScreenWrapper statusBarColor={QUIZ_BLUE}>
        <SummaryList
          card={
            <QuizSummaryCard
              values={values}
              isHost={this.#isHost}
              onShareClick={() => this.#share(values)}
              onRetry={hasOwnFailed ? this.#retryOwn : undefined}
            />
          }
          tabs={this.#isEnded ? TABS.slice(0, 1) : TABS}
          activeTab={activeTab}
          onTabChange={this.#changeTab}
          values={values}
          player={this.#isHost ? undefined : user}
          results={results}
          language={language}
          placeholder={this.status === 'failed' ? <FailureView onRetry={this.#load} /> : <Spinner />}
        />
        {showLanguageBs && this.#renderLanguageSheet()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(
  'QuizGamificationSummaryScreen',
  mapState,
  actions,
  QuizGamificationSummaryScreen,
);
