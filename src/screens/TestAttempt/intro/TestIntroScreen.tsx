/*
 * Shows a test's details before it starts and takes the learner from there into an attempt.
 * Mounting loads the quiz together with its goal, and the loaded pair decides whether to stay
 * here, go to an upload, hand over to the host app or resume a running session. A press on the
 * footer passes a gate first (login, plans, invite code), then perhaps a language choice, then
 * enrolment, then the fetch of the questions, and only then does the attempt open. The quiz itself
 * lives in the store, so a reload from any of these steps reaches the page as new props.
 */
import { EVENT_TEST_BEGIN, EVENT_TEST_SHARED } from '@kovani/app/analytics/catalogues/testAnalytics';
import { CLICK_EVENT_NAMES, type ClickName } from '@kovani/app/analytics/clickNames';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { type LoadName, SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { type Quiz, SUBJECTIVE_TEST } from '@kovani/app/models/quiz/Quiz';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { isPlanMissing, planGoalOf } from '@kovani/app/models/quiz/testAccess';
import { leaveForHost } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { returnToAttempt } from '@kovani/app/navigation/returnToAttempt';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { LIVE_QUIZ_ATTEMPTED_IDS, storage } from '@kovani/app/services/storage';
import { isAllowed } from '@kovani/app/store/isAllowed';
import { chooseQuestionLanguage, selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import {
  enrollForQuiz,
  fetchQuizQuestions,
  loadOrKeepQuiz,
  loadQuiz,
  selectQuiz,
} from '@kovani/app/store/slices/quiz';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectAccessControl, selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import {
  getCashReceiptData,
  selectCashReceipt,
  selectPendingPayment,
  setMapPrimaryToClashUidCash,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Utils } from '@kovani/app/store/utils';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { ShareHelper } from '@kovani/platform/device/share';
import { parseJson, readFlag, readOptionalText, readPath, readText, readTexts } from '@kovani/platform/read';
import { sendStartMarketingEvents, sendTestEvent } from '../testEvents';
import { IntroHeader, TestIntroShimmer } from './IntroHeader';
import { IntroSections } from './IntroSections';
import { offeredLanguages } from './introRows';
import { LiveTimes, timesOf } from './LiveTimes';
import { openLatestResults } from './openLatestResults';
import { needsUpgrade, startGate } from './startGate';
import { TestIntroStatusFooter } from './TestIntroStatusFooter';
import { UpgradeCard } from './UpgradeCard';

const SCREEN = 'TestSeriesInstructions';
const PLANS_BUTTON = 'get_subscription_button';
/** The invite sheet's type for a quiz. */
const QUIZ_OBJECT = 2;
/** A timer of several weeks would overflow and fire at once. */
const MAX_WAIT_SECONDS = 86_400;

const readParams = paramsReader('TestSeriesInstructions', {
  quizId: required(readText),
  mode: readText,
  isScholarshipTest: readFlag,
  goalUid: readOptionalText,
});

const actions = {
  isAllowed,
  loadOrKeepQuiz,
  reloadQuiz: (quizId: string) => quietly(loadQuiz(quizId)),
  chooseQuestionLanguage,
  enrollForQuiz,
  fetchQuizQuestions,
  findTopologyNode,
  getCashReceiptData,
  setMapPrimaryToClashUidCash,
  handleEvent,
};

/**
 * The goal shown is the quiz's own, while access control, pending payment and cash receipt go by
 * the page's goal. The two uids can differ, so they mustn't be swapped.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const quizDetails = selectQuiz(state, readParams(navigation).quizId);
  const currentGoalUid = selectPageGoal(state, navigation)?.uid ?? '';
  return {
    quizDetails,
    goalDetails: selectTopologyNode(state, quizDetails?.goalUid ?? ''),
    user: selectUser(state),
    latestLanguage: selectQuestionLanguage(state, 'test'),
    auth: selectLaunchProperties(state),
    currentGoalUid,
    accessControl: selectAccessControl(state, currentGoalUid),
    pendingPaymentStatus: selectPendingPayment(state, currentGoalUid),
    cashReceiptData: selectCashReceipt(state, currentGoalUid),
  };
}

/**
 * One field holds the open sheet, so the two sheets can't show together. `isStarting` lasts from
 * the start of an attempt until its questions have been answered for or the enrolment has failed,
 * and `isCovered` pauses the countdowns.
 */
interface State extends BaseScreenState {
  readonly sheet?: 'language' | 'inviteCode';
  readonly isStarting?: boolean;
  readonly isCovered?: boolean;
}

/** A test's page before it is started. */
class TestIntroScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  readonly #quizId = readParams(this.props.navigation).quizId;
  /**
   * In this mode the page is only for reading during a running test: it shows no footer, resumes
   * nothing and doesn't send the learner back to the attempt on focus.
   */
  readonly #isDuringTest = readParams(this.props.navigation).mode === 'testStarted';
  /**
   * Kept outside the state because nothing on the page draws it; it only goes out with the event
   * that reports a successful enrolment.
   */
  #inviteCode?: string;
  /** Chosen for an attempt that may have failed to start. */
  #language?: number;
  /**
   * Cancels the reload planned for the end of the live window. At most one is pending, since a new
   * quiz cancels the old one before planning its own.
   */
  #cancelReload?: () => void;

  protected override onScreenMount() {
    const { navigation } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_INTRO_SCREEN_LOAD);
    // `#share` is an arrow field, so it keeps `this` when it is called from the route's params. It
    // reads the quiz at the time of the press, and does nothing if none has loaded yet.
    navigation.setParams({ onShare: this.#share });
    this.addSubscriptions(
      navigation.addListener('focus', () => this.#onFocus()),
      navigation.addListener('blur', () => this.setState({ isCovered: true })),
      onAppStateChange((appState) => appState === 'active' && this.#correctTimes()),
    );
    this.#load();
    this.#checkCashPayment();
  }

  /** The attempts get their marks when the live window closes. */
  override componentDidUpdate(previous: Readonly<typeof this.props>) {
    const quiz = this.props.quizDetails;
    // Props change for many other reasons, such as a payment status. Only a new quiz object may
    // replace the planned reload, or each of those changes would start the wait again from the
    // full length.
    if (!quiz || quiz === previous.quizDetails) return;
    this.#cancelReload?.();
    const isAwaited = quiz.quizOverIn > 0 && quiz.previousSessions.length > 0;
    // The extra second puts the reload just after the close: 1799 s left gives 1,800,000 ms. With
    // 200,000 s left the cap applies and the reload comes after 86,400 s; the new quiz it brings
    // then plans the next wait from here.
    const wait = 1000 * Math.min(quiz.quizOverIn + 1, MAX_WAIT_SECONDS);
    if (isAwaited) this.#cancelReload = this.after(wait, () => this.props.reloadQuiz(quiz.uid));
  }

  /**
   * When the learner is sent back to the attempt, `isCovered` keeps its value, so the countdowns
   * of a covered page stay paused behind it.
   */
  #onFocus() {
    // A link has opened this page, or brought it to the front, while the learner takes the test.
    if (!this.#isDuringTest && returnToAttempt(this.props.navigation, this.#quizId)) return;
    // Read before the reset below. On the first focus it is still undefined, so a page that has
    // only just begun to load doesn't ask for the quiz a second time.
    const wasCovered = this.state.isCovered;
    this.setState({ isCovered: false });
    // A test on paper starts from the host's page, and may have been handed in since.
    if (wasCovered && this.props.quizDetails?.quizType === SUBJECTIVE_TEST)
      this.props.reloadQuiz(this.#quizId);
  }

  /** The countdown's clock stops while the phone sleeps, which would keep an open test's button shut. */
  #correctTimes() {
    if (this.props.navigation.isFocused() && this.props.quizDetails?.isWindowOpen)
      this.props.reloadQuiz(this.#quizId);
  }

  /**
   * An arrow field, because the failure view takes it as its retry action and calls it without the
   * instance.
   */
  readonly #load = () =>
    this.load(
      () => this.#fetch(),
      // The goal reaches the props with the next render.
      (quiz) => this.setState({}, () => this.#onLoaded(quiz)),
    );

  /**
   * Starts the request for the probable goal before awaiting the quiz, so that the two usually run
   * side by side. If the guess is goal A and the quiz belongs to A, only the rest of that request
   * is awaited. If the quiz belongs to B, then B is fetched afterwards and the result for A isn't
   * waited for.
   */
  async #fetch() {
    const { quizDetails, currentGoalUid, findTopologyNode, loadOrKeepQuiz } = this.props;
    // Most tests belong to the current goal.
    const likelyGoalUid = quizDetails?.goalUid || currentGoalUid;
    const likelyGoal = likelyGoalUid ? findTopologyNode(likelyGoalUid) : undefined;
    const quiz = await loadOrKeepQuiz(this.#quizId);
    if (quiz?.goalUid === likelyGoalUid) await likelyGoal;
    else if (quiz?.goalUid) await findTopologyNode(quiz.goalUid);
    return quiz;
  }

  /** The host app has the goal's revamped tests. */
  get #isHandedOver() {
    // Without a loaded goal this is false, so it tells something only once the goal has reached
    // the props. That is why `#load` waits for a render before it calls `#onLoaded`.
    const goal = this.props.goalDetails;
    return goal?.isTestV2Enabled === true && !goal.isGtpGoal;
  }

  /**
   * The order of the checks matters. A goal handed over to the host wins over everything and
   * closes this page; an attempt still to be uploaded comes before the kind of test; and a session
   * is resumed only when none of the earlier cases applies.
   */
  #onLoaded(quiz: Quiz) {
    const { navigation, goalDetails: goal } = this.props;
    if (this.#isHandedOver) {
      leaveForHost(navigation);
      openInHost('openTestDetailsScreen', quiz.uid);
      return;
    }
    if (quiz.sessionToUpload)
      navigationHelper.gotToTestUploadScreen(navigation, quiz.sessionToUpload, quiz.uid);
    else if (quiz.quizType === SUBJECTIVE_TEST) openInHost('openTestDetailsScreen', quiz.uid);
    else if (goal?.isGtpGoal && !goal.isZelraAvailable) {
      // The plan is checked asynchronously here, and a running session resumes only after a
      // positive answer. The footer makes the same distinction when it draws, and shows no start
      // button for such a goal without a plan.
      this.whenResolved(
        this.props.isAllowed((user) => !isPlanMissing(quiz, user)),
        (hasPlan) => {
          if (hasPlan) this.#resumeActive(quiz);
          else this.whenFocused(() => navigationHelper.gotoGoalNotAvailableScreen(navigation, goal.uid));
        },
      );
    } else this.#resumeActive(quiz);
  }

  #resumeActive(quiz: Quiz) {
    // A session that is already running opens without a press. When the page was opened from
    // within the test, this would start the attempt again on top of itself.
    if (quiz.activeSession && !this.#isDuringTest) this.#begin(quiz);
  }

  /**
   * Runs beside the quiz load and doesn't hold up the page. It looks for a cash payment that
   * clashes with one under another uid, and loads that other receipt too.
   */
  async #checkCashPayment() {
    const { currentGoalUid: goalUid, accessControl, cashReceiptData, getCashReceiptData } = this.props;
    if (!goalUid) return;
    // Only a missing value leads to a request; a stored `false` counts as an answer and ends the
    // check below.
    const isPending =
      accessControl?.check_cash_payment_status ?? (await Utils.fetchAccessControlData(goalUid));
    // A receipt already in the store without clash details settles the matter. One with clash
    // details is fetched again, so that the uid used below is current.
    if (!isPending || (cashReceiptData && !cashReceiptData.clash_details)) return;
    const clashUid = (await getCashReceiptData(goalUid))?.data.clash_details?.uid;
    if (!clashUid) return;
    // The mapping from the page's goal to the clashing uid is set before that uid's receipt is
    // requested. The request isn't awaited, as nothing here depends on its result.
    this.props.setMapPrimaryToClashUidCash(goalUid, clashUid);
    getCashReceiptData(clashUid);
  }

  #track(click: ClickName, interactionType: LoadName, waitingForNetworkResponse = false) {
    interactionTimer.trackActionEvent(click, {
      screenName: SCREEN,
      interactionType,
      waitingForNetworkResponse,
    });
  }

  readonly #share = () => {
    const quiz = this.props.quizDetails;
    if (!quiz) return;
    sendTestEvent(EVENT_TEST_SHARED, quiz);
    ShareHelper.open({ message: quiz.title, url: quiz.permaLink });
  };

  /**
   * The gate names the one thing that stands between the learner and the test. If nothing does,
   * the language step follows, which may begin the attempt at once.
   */
  #onStartPress(quiz: Quiz) {
    const { navigation, user, goalDetails } = this.props;
    const gate = startGate(quiz, user, goalDetails?.isGtpGoal === true);
    // Uses the corrected time, not the served one, which grows stale while the page is open. A
    // quiz served 60 s before its close and started 70 s later gives 0 and isn't remembered as
    // taken live.
    if (gate !== 'subscriptionSheet' && timesOf(quiz).quizOverIn > 0) rememberLiveAttempt(quiz.uid);
    if (gate === 'subscriptionSheet')
      navigationHelper.gotoSubscriptionBSScreen(navigation, { goalUid: planGoalOf(quiz) });
    else if (gate === 'login') navigationHelper.gotoLogin(navigation);
    else if (gate === 'plans') this.#openPlans(quiz);
    else if (gate === 'inviteCode') this.setState({ sheet: 'inviteCode' });
    else this.#chooseLanguage(quiz);
  }

  /**
   * Reached from the 'plans' gate and from the upgrade card, so the marketing events and the click
   * timing belong here and not in either caller.
   */
  #openPlans(quiz: Quiz) {
    const { navigation, user } = this.props;
    sendStartMarketingEvents(quiz, user);
    this.#track(
      CLICK_EVENT_NAMES.ON_GET_SUBSCRIPTION_CLICK,
      SCREEN_LOAD_NAMES.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD,
    );
    openPlans(navigation, user, {
      goal: { uid: planGoalOf(quiz), name: quiz.goalName },
      source: 'Test Intro Screen',
    });
  }

  #chooseLanguage(quiz: Quiz) {
    sendStartMarketingEvents(quiz, this.props.user);
    // The language is sent only with an enrolment. A running session skips that step, so a choice
    // made for it would have no effect, and a single language leaves nothing to choose.
    const hasChoice = offeredLanguages(quiz).length > 1 && !quiz.activeSession;
    if (hasChoice) this.setState({ sheet: 'language' });
    else this.#begin(quiz);
  }

  /** Enrols, unless an attempt is running, and opens the attempt. */
  #begin(quiz: Quiz, language = quiz.available_language[0]?.code) {
    // The start button, the language sheet and the load can each lead here, and a second call must
    // not enrol again while the first one waits. Each path from here has to clear the flag, or the
    // button stays disabled.
    if (this.state.isStarting) return;
    this.setState({ isStarting: true });
    // No start time is passed for a session that was already running, so the attempt gets `null`
    // as its timer.
    if (quiz.activeSession) return this.#resume(quiz);
    const startedAt = Date.now();
    this.#track(CLICK_EVENT_NAMES.ON_START_TEST_CLICK, SCREEN_LOAD_NAMES.TEST_SERIES_QA_SCREEN_LOAD, true);
    this.whenResolved(this.#enrol(quiz, language), (isEnrolled) =>
      isEnrolled ? this.#resume(quiz, startedAt) : this.#resumeOther(quiz),
    );
  }

  /** The learner's choice for an earlier test, if this one has it. */
  #latestLanguage(quiz: Quiz) {
    // Gives undefined when the stored language isn't offered: with 2 stored and 1 and 3 on offer,
    // nothing is preselected from here.
    return offeredLanguages(quiz).find(({ code }) => code === this.props.latestLanguage)?.code;
  }

  /**
   * An undefined enrolment counts as a refusal and sends the caller to look for another running
   * attempt. The begin event goes out only after success, so refused starts aren't reported as
   * begun.
   */
  async #enrol(quiz: Quiz, language: number | undefined) {
    const enrolment = await this.props.enrollForQuiz({ quizId: quiz.uid, language });
    if (enrolment) sendTestEvent(EVENT_TEST_BEGIN, quiz, { fpuInviteCode: this.#inviteCode });
    return enrolment !== undefined;
  }

  /** The server refuses an enrolment while an attempt runs, which may have begun on another device. */
  #resumeOther({ uid }: Quiz) {
    // The quiz in hand may predate the other attempt, so only a fresh copy can show its session.
    // If there is none, the start has failed and the button is freed for another try.
    this.whenResolved(this.props.reloadQuiz(uid), (quiz) => {
      if (quiz?.activeSession) this.#resume(quiz);
      else this.setState({ isStarting: false });
    });
  }

  /**
   * Both new and running attempts pass through here, because the session's uid comes with the
   * questions and the attempt can't open without it.
   */
  #resume(quiz: Quiz, startedAt?: number) {
    this.whenResolved(this.props.fetchQuizQuestions(quiz.uid), (response) => {
      // Cleared before the response is looked at, so a failed fetch also gives the button back.
      this.setState({ isStarting: false });
      // Milliseconds from the start to the arrival of the questions: begun at 1,000 and answered
      // at 3,400 gives 2,400.
      const timer = startedAt === undefined ? null : Date.now() - startedAt;
      // If the learner has moved on while the questions were loading, the attempt doesn't open
      // over the other screen. The quiz is reloaded instead, so that the page shows the session's
      // present state.
      if (response && this.props.navigation.isFocused()) this.#openAttempt(response.data, timer);
      // The attempt may have been closed meanwhile.
      else this.props.reloadQuiz(quiz.uid);
    });
  }

  #openAttempt({ uid }: QuizSession, timer: number | null) {
    const { navigation } = this.props;
    const { quizId, isScholarshipTest, goalUid } = readParams(navigation);
    navigationHelper.openTestAttempt(navigation, {
      quizId,
      timer,
      sessionUid: uid,
      isScholarshipTest,
      goalUid,
    });
  }

  #renderFooter(quiz: Quiz) {
    const {
      user,
      auth,
      goalDetails: goal,
      currentGoalUid,
      pendingPaymentStatus,
      cashReceiptData,
    } = this.props;
    const lacksPlan = isPlanMissing(quiz, user);
    // A page opened during the test needs no start button, and a goal of this kind without a plan
    // has nothing to start.
    if (this.#isDuringTest || (goal?.isGtpGoal && !goal.isZelraAvailable && lacksPlan)) return null;
    // Shared by the upgrade card and the footer, so a press that leads to the plans is reported
    // alike from both.
    const eventData = {
      uiKey: PLANS_BUTTON,
      eventData: '-',
      eventExtraData: purchaseDetails(user, planGoalOf(quiz)),
      eventRedirection: this.handleEvent,
    };
    if (needsUpgrade(quiz, user)) return <UpgradeCard {...eventData} onPress={() => this.#openPlans(quiz)} />;
    const { programme } = quiz.collection;
    // Any one of three sources is enough: the goal's access, an ongoing cash payment on the
    // receipt, or the launch properties. The footer shows the result only for a programme that
    // isn't special.
    const isPaymentDue =
      goalAccess(user, currentGoalUid, pendingPaymentStatus).isPaymentDue ||
      readFlag(readPath(cashReceiptData, 'has_ongoing_cash_payment')) ||
      Boolean(auth.pending_payment);
    return (
      <LiveTimes quiz={quiz} isTicking={!this.state.isCovered}>
        {(times) => (
          <TestIntroStatusFooter
            {...times}
            isSubscribed={!lacksPlan}
            attemptedLiveQuiz={quiz.previousSessions.length > 0}
            testCanceled={quiz.isCancelled}
            testStartTime={quiz.startTime}
            shouldShowCompletePayment={!programme.is_special && isPaymentDue}
            programmeType={programme.programme_type}
            isSorvex={programme.is_sorvex}
            isGtpGoal={goal?.isGtpGoal === true}
            isStarting={this.state.isStarting === true}
            eventData={eventData}
            onPress={() =>
              quiz.quizType === SUBJECTIVE_TEST || this.#isHandedOver
                ? openInHost('openTestDetailsScreen', quiz.uid)
                : this.#onStartPress(quiz)
            }
          />
        )}
      </LiveTimes>
    );
  }

  #closeSheet(name: State['sheet']) {
    // Closes the sheet only if it is still the one on show. When an invite code is accepted, the
    // state may already say 'language'; a late close from the invite sheet then leaves the new
    // sheet open.
    this.setState(({ sheet }) => ({ sheet: sheet === name ? undefined : sheet }));
  }

  protected override renderScreen() {
    const { quizDetails: quiz, goalDetails } = this.props;
    const { sheet, isCovered } = this.state;
    // Checked before the quiz, so a failed load shows the retry view even if the store holds an
    // older copy.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // A stored quiz isn't drawn while the load runs. Otherwise the learner could press start
    // before `#onLoaded` has decided where this test belongs.
    if (!quiz || this.status === 'loading') {
      return (
        <ScreenWrapper>
          <TestIntroShimmer />
        </ScreenWrapper>
      );
    }
    const isGtpGoal = goalDetails?.isGtpGoal === true;
    return (
      <ScreenWrapper>
        <KvScrollView>
          <IntroHeader quiz={quiz} isGtpGoal={isGtpGoal} isTicking={!isCovered} />
          <IntroSections
            quiz={quiz}
            isGtpGoal={isGtpGoal}
            onResultsPress={() => openLatestResults(this.props.navigation, quiz, SCREEN)}
          />
        </KvScrollView>
        {this.#renderFooter(quiz)}
        {sheet === 'language' && (
          <LanguageChooserBottomSheet
            showStartBtn
            data={offeredLanguages(quiz)}
            initialLanguage={this.#language ?? this.#latestLanguage(quiz)}
            onDoneClick={(code) => {
              // The code goes three ways: into the field for a reopened sheet, into the store as
              // the preselection for later tests, and straight into the enrolment, which doesn't
              // wait for the store's update to come back as a prop.
              this.#language = code;
              this.props.chooseQuestionLanguage('test', undefined, code);
              this.#begin(quiz, code);
            }}
            onClose={() => this.#closeSheet('language')}
          />
        )}
        {sheet === 'inviteCode' && (
          <FreeUserAttributionBS
            type={QUIZ_OBJECT}
            uid={quiz.uid}
            goalId={planGoalOf(quiz)}
            onClose={() => this.#closeSheet('inviteCode')}
            callback={(code) => {
              // Set first, because the next call may start the enrolment at once, and its begin
              // event carries this code.
              this.#inviteCode = code;
              this.#chooseLanguage(quiz);
            }}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/** The results of a test that was taken live stay open without a plan. */
const rememberLiveAttempt = (quizUid: string) =>
  storage.change(LIVE_QUIZ_ATTEMPTED_IDS, (stored) =>
    JSON.stringify([...new Set([...readTexts(parseJson(stored)), quizUid])]),
  );

export default connectScreen(SCREEN, mapState, actions, TestIntroScreen);
