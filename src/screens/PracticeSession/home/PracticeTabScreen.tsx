import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { TOPOLOGY_LEVEL_TOPIC } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { CLICK_EVENT_NAMES as CLICKS, type ClickName } from '@kovani/app/analytics/clickNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES as LOADS, type LoadName } from '@kovani/app/analytics/loadNames';
import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { openHostPractice } from '@kovani/app/components/practice/launchPractice';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import { getTodayStreakDetails } from '@kovani/app/models/practice/streaks';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import type { DppCard } from '@kovani/app/models/practice/topics';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { EVENT_BUS_REFRESH_PRACTICE_SCREEN, eventBus } from '@kovani/app/services/eventBus';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onHostEvent, withTimeLimit } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import { FIRST_ATTEMPT, goalFields, languageName } from '../practiceGoal';
import { PracticeLanguageTooltip, PracticeUnavailable } from './homeCards';
import { LevelUpModal } from './LevelUpModal';
import { PracticeTabContent } from './PracticeTabContent';
import { actions, mapState } from './tabState';

const SCREEN = 'PracticeTab';
const LANGUAGE_TIME_LIMIT = 2000;

const readParams = paramsReader('PracticeTab', { isD7flow: readFlag });

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly isFocused?: boolean;
  readonly overlay?: 'languageTooltip' | 'languageSheet';
  /** The goal whose reminder card the learner has closed. */
  readonly reminderDismissedIn?: string;
  /** The goal whose level details could not be loaded. */
  readonly levelFailedIn?: string;
}

/** The practice home of a goal. */
class PracticeTabScreen extends BaseScreen<Props, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  readonly #isD7Flow = readParams(this.props.navigation).isD7flow;

  /** The language of the topics and suggestions. */
  #selectedLanguageCode: number = T.ALL_LANGUAGE_ID;
  #suggestionRequests: Promise<unknown> = Promise.resolve();

  protected override onScreenMount() {
    const { navigation } = this.props;
    interactionTimer.trackReactionEvent(LOADS.PRACTICE_SCREEN_LOAD);
    this.#load();
    this.keepCurrent(this.#update);
    this.onLateAnswer(this.#takeLateLanguages);
    this.addSubscriptions(
      navigation.addListener('focus', () => this.setState({ isFocused: true })),
      navigation.addListener('blur', () => this.setState({ isFocused: false })),
      eventBus.subscribe(EVENT_BUS_REFRESH_PRACTICE_SCREEN, () => this.updatePage()),
      onHostEvent('refresh_practice_screen', () => this.updatePage()),
      onHostEvent('refresh_practice_screen_reminder', this.refreshPracticeScreenReminder),
    );
  }

  override componentDidUpdate(previous: Readonly<Props>, before: State) {
    if (previous.goalUid !== this.props.goalUid || (before.isOffline && !this.state.isOffline)) this.#load();
  }

  // Loading

  readonly #load = () => {
    const { goalUid, goalInfo, languages, navigation } = this.props;
    if (!goalUid) return;
    this.#selectedLanguageCode = languageOf(languages);
    this.#closeOverlay();
    navigation.setParams({
      showRightButton: false,
      rightButtonAction: () => this.setState({ overlay: 'languageSheet' }),
    });
    // First, because its card lies above the content and would push it down.
    this.whenResolved(this.props.getPracticeReminderCardInfo(goalUid), (response) => {
      if (response?.data && goalUid === this.props.goalUid) this.#send(events.PRACTICE_SET_REMINDER_VIEWED);
    });
    this.load(() => Promise.all([this.#fetchContent(), this.#loadTopics()]));
    if (!goalInfo) this.props.fetchGoalInfo(goalUid);
    this.props.fetchPendingPaymentStatus(goalUid);
  };

  readonly #update = async () => {
    if (!this.props.goalUid) return null;
    this.#fetchTopics();
    const [, level] = await this.#fetchContent();
    return level;
  };

  readonly refreshPracticeScreenReminder = () => this.props.getPracticeReminderCardInfo(this.props.goalUid);

  /** Loads all but the topics that practising changes; each block shows whether it has arrived. */
  #fetchContent() {
    const { goalUid } = this.props;
    const level = this.props.fetchLevelDetails(goalUid);
    this.whenResolved(level, (response) => this.setState({ levelFailedIn: response ? undefined : goalUid }));
    this.props.fetchActiveSessionInGoal(goalUid);
    return Promise.all([
      this.props.findTopologyNode(goalUid),
      level,
      this.props.fetchDppSuggestions(goalUid),
    ]);
  }

  /** On the first visit, the topics wait for the learner's language, but not for long. */
  async #loadTopics() {
    const { goalUid } = this.props;
    const request = this.props.fetchPracticeAvailableLanguages(goalUid);
    const known = this.props.languages ?? (await withTimeLimit(request, LANGUAGE_TIME_LIMIT))?.data;
    if (goalUid !== this.props.goalUid) return undefined;
    this.#selectedLanguageCode = languageOf(known);
    const topics = this.#fetchTopics();
    const response = await request;
    if (!response || goalUid !== this.props.goalUid) return topics;
    this.#offerLanguages(response.data);
    return this.#setLanguage(languageOf(response.data)) ?? topics;
  }

  #fetchTopics() {
    const [{ goalUid }, language] = [this.props, this.#selectedLanguageCode];
    // One at a time, so that the last language wins.
    this.#suggestionRequests = this.#suggestionRequests.then(() =>
      this.props.getPracticeSessionSugesstedTopics(goalUid, language ? String(language) : undefined),
    );
    return this.loadPart(() => this.props.fetchPracticeTopologies(goalUid, language));
  }

  #offerLanguages({ preference, available_languages }: NonNullable<Props['languages']>) {
    const hasChoice = available_languages.length > 1 && !this.#isD7Flow;
    this.props.navigation.setParams({ showRightButton: hasChoice });
    if (hasChoice && preference === undefined && this.props.isSubscribed)
      this.setState({ overlay: 'languageTooltip' });
  }

  /** Any answer may have come late. Once the languages are offered, another one must not open the tooltip again. */
  readonly #takeLateLanguages = () => {
    const { languages, navigation } = this.props;
    if (!languages || navigation.state.params.showRightButton) return;
    this.#offerLanguages(languages);
    this.#setLanguage(languageOf(languages));
  };

  #setLanguage(code: number) {
    if (code === this.#selectedLanguageCode) return undefined;
    this.#selectedLanguageCode = code;
    return this.#fetchTopics();
  }

  readonly #chooseLanguage = (language: number) => {
    const { goalUid, languages } = this.props;
    this.#setLanguage(language);
    const saving = this.props.savePracticeLanguage({ goalUid, language, previous: languages?.preference });
    this.whenResolved(saving, (response) => {
      // The store is back at the last language that was saved, or already at the next one.
      if (!response && goalUid === this.props.goalUid) this.#setLanguage(languageOf(this.props.languages));
    });
  };

  readonly #closeOverlay = () => this.setState({ overlay: undefined });

  // Taps

  #send(name: string, fields: Parameters<typeof events.practiceAnalytics.sendEvent>[1] = {}) {
    events.practiceAnalytics.sendEvent(name, { ...goalFields(this.props), ...fields });
  }

  #track(click: ClickName, interactionType: LoadName, waitingForNetworkResponse?: boolean) {
    interactionTimer.trackActionEvent(click, {
      screenName: SCREEN,
      interactionType,
      waitingForNetworkResponse,
    });
  }

  get #goal() {
    const { goalUid, goalName, goalDetails } = this.props;
    return { uid: goalUid, name: goalName, isGtpGoal: goalDetails?.isGtpGoal === true };
  }

  readonly gotoZelraSubscriptionPricing = () => {
    this.#track(CLICKS.ON_GET_SUBSCRIPTION_CLICK, LOADS.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD);
    openPlans(this.props.navigation, this.props.user, { goal: this.#goal, source: 'Practice Screen' });
  };

  readonly gotoPracticeTopicScreen = (uid: string, name: string) => {
    this.#track(CLICKS.ON_PRACTICE_TOPIC_CLICK, LOADS.PRACTICE_TOPIC_SCREEN_LOAD);
    this.#send(events.PRACTICE_SYLLABLUS_CHOSEN, {
      tabSectionName: name,
      topologyInfo: { uid, name, topologyLevel: TOPOLOGY_LEVEL_TOPIC },
      language: languageName(this.props, this.#selectedLanguageCode),
    });
    openRoute(this.props.navigation, 'PracticeTopologyStart', {
      topicId: uid,
      topicName: name,
      languageCode: this.#selectedLanguageCode,
      goalUid: this.props.goalUid,
    });
  };

  readonly handleStreakOnPress = () => {
    const { streak } = getTodayStreakDetails(this.props.levelDetails?.daily_streaks ?? []);
    this.#track(CLICKS.ON_PRACTICE_STREAK_CLICK, LOADS.PRACTICE_STREAK_SCREEN_LOAD);
    this.#send(events.PRACTICE_STREAK, { userCurrentStreak: streak });
    navigationHelper.gotoPracticeStreakScreen(this.props.navigation, this.props.goalUid);
  };

  readonly handleXPRankClick = () =>
    navigationHelper.gotoPracticeXpLeaderboardScreen(this.props.navigation, this.props.goalUid);

  readonly handleSetDailyGoal = () =>
    navigationHelper.gotoPracticeSetDailyGoalScreen(this.props.navigation, this.props.goalUid);

  readonly setReminder = () => {
    const dailyGoal = Math.max(0, this.props.levelDetails?.streak_threshold ?? 0);
    this.#send(events.PRACTICE_SET_REMINDER_CLICKED);
    openInHost('addEditPracticeReminder', false, String(dailyGoal), '', '');
  };

  readonly dismissReminder = () => this.setState({ reminderDismissedIn: this.props.goalUid });

  readonly onSuggestionCardStartPress = (set: PracticeSuggestion) => {
    const { navigation, goalUid, isSubscribed } = this.props;
    const session = {
      topology_id: set.topologyUids.join() || set.uid,
      question_count: set.questionsCount,
      topology_color: set.color,
      goal_uid: goalUid,
      is_personalised: set.isPersonalised ? 1 : 0,
      language_code: this.#selectedLanguageCode,
      lpss: 'Practice Next',
    };
    this.#track(CLICKS.ON_PRACTICE_START_CLICK, LOADS.PRACTICE_REDIRECTION_SCREEN_LOAD);
    navigationHelper.goToPracticeDeeplinkRedirectionScreen(navigation, session, isSubscribed);
  };

  readonly onSuggestionCardResumePress = (set: PracticeSuggestion) => {
    this.#track(CLICKS.ON_PRACTICE_RESUME_CLICK, LOADS.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD, true);
    return this.props.resumePractice(this.props.navigation, this.props.goalUid, set);
  };

  readonly onDppCardButtonPress = ({ uid, status, sessionUid }: DppCard) => {
    const { navigation, goalUid } = this.props;
    navigationHelper.gotoPracticeSessionNewRedirectionScreen(navigation, {
      isDppFlow: true,
      quizUid: uid,
      status,
      sessionId: sessionUid,
      goalUid,
    });
  };

  readonly fetchQuickPracticeQuestions = () => {
    const { navigation, goalUid, isSubscribed } = this.props;
    const launch = practiceLaunch(this.#goal, isSubscribed, { kind: 'quick' });
    if (isHostLaunch(launch)) {
      openHostPractice(launch);
      return;
    }
    this.props.setcurrentPracticeSessionGoalId(goalUid);
    this.whenResolved(this.props.fetchQuickPracticeQuestions(goalUid), (response) => {
      if (!response || goalUid !== this.props.goalUid) return;
      const sessionType = SEGMENT_PROPERTY_KEYS.FEATURE_D7;
      this.#send(events.PRACTICE_STARTED, {
        ...FIRST_ATTEMPT,
        sessionType,
        practiceType: events.PRACTICE_TYPE_PRACTICE,
      });
      navigationHelper.gotoFreePracticeQuestionScreen(navigation, { replace: true, isD7Flow: true });
    });
  };

  readonly #closeLevelUp = () =>
    this.props.setLevelUpModalDisplayPending({ goalUid: this.props.goalUid, isPending: false });

  // Rendering

  get #isSettled() {
    return this.status === 'loaded' || this.status === 'failed';
  }

  protected override renderScreen() {
    const { goalUid, goalDetails, goalName, levelDetails, topologies, languages } = this.props;
    const { isFocused, overlay, levelFailedIn, reminderDismissedIn } = this.state;
    if (goalDetails?.isPracticeAvailable === false) {
      return (
        <ScreenWrapper>
          <PracticeUnavailable goalName={goalName} />
        </ScreenWrapper>
      );
    }
    if (!goalDetails || !(levelDetails || (levelFailedIn === goalUid && topologies)))
      return this.#isSettled ? this.getFailureView(this.#load) : this.getLoader();
    const newLevel = this.props.isLevelUpPending && isFocused ? levelDetails?.level : undefined;
    return (
      <ScreenWrapper statusBarColor={newLevel?.color_code}>
        <PracticeTabContent
          key={goalUid}
          tab={this.props}
          levelDetails={levelDetails}
          isD7Flow={this.#isD7Flow}
          isReminderDismissed={reminderDismissedIn === goalUid}
          on={this}
          onRetry={this.#isSettled ? this.#load : undefined}
        />
        {newLevel && (
          <LevelUpModal
            level={newLevel.index}
            levelColor={newLevel.color_code}
            handleModalClose={this.#closeLevelUp}
          />
        )}
        {overlay === 'languageTooltip' && isFocused && (
          <PracticeLanguageTooltip onClose={this.#closeOverlay} />
        )}
        {overlay === 'languageSheet' && languages && (
          <LanguageChooserBottomSheet
            showStartBtn
            buttonLabel="Done"
            data={languages.available_languages}
            initialLanguage={this.#selectedLanguageCode}
            onDoneClick={this.#chooseLanguage}
            onClose={this.#closeOverlay}
          />
        )}
        {this.renderFAB()}
      </ScreenWrapper>
    );
  }
}

/** The learner's choice, or else the goal's first language. */
const languageOf = (languages: Props['languages']): number =>
  languages?.preference ?? languages?.available_languages[0]?.code ?? T.ALL_LANGUAGE_ID;

export default connectScreen(SCREEN, mapState, actions, PracticeTabScreen);
