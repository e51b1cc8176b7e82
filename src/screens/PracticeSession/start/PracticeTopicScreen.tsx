/*
 * Shows one topic group and takes the learner from a pressed row to practice questions. #load
 * fills the store, mapState reads it back by topic and goal, and a press opens a sheet whose
 * choice reaches createPracticeSession. From there practiceLaunch picks the host, the free
 * questions or a new session, which opens after a countdown. The isBusy flag is shared by the
 * requests behind presses, so a second press is dropped while one is pending. The sheet in the
 * state decides both what is drawn and whether a late reply may still be shown.
 */
import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import {
  TOPOLOGY_LEVEL_SUB_TOPIC,
  TOPOLOGY_LEVEL_TOPIC,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { openHostPractice, resumePractice } from '@kovani/app/components/practice/launchPractice';
import { PracticeTopicSheet } from '@kovani/app/components/practice/PracticeTopicSheet';
import {
  FREE_PRACTICE_QUESTION_COUNT,
  type PracticeSubTopic,
  type SessionRequest,
} from '@kovani/app/components/practice/practiceChoice';
import {
  ITEM_TYPE_FULL_SYLLABUS,
  ITEM_TYPE_PYQ,
  type PracticeItemType,
} from '@kovani/app/components/practice/practiceTexts';
import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import type { PracticeSession } from '@kovani/app/models/practice/session';
import type { PracticeConcept, PracticeTopic } from '@kovani/app/models/practice/topics';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { EVENT_BUS_TOPOLOGY_STATS_UPDATED, eventBus } from '@kovani/app/services/eventBus';
import * as practice from '@kovani/app/store/slices/practiceSet';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { onHostEvent } from '@kovani/platform/host';
import { readNumber, readText } from '@kovani/platform/read';
import { COUNTDOWN_TIME, Countdown } from '../Countdown';
import { FIRST_ATTEMPT, goalFields, languageName, selectGoalOfScreen } from '../practiceGoal';
import { PracticePyqSheet, type PyqChoice } from './PracticePyqSheet';
import { startActions } from './startInApp';
import { TopicList } from './TopicList';
import { attemptOf, namesOf, type PracticeItem, SPECIAL_GOAL_QUESTION_COUNT } from './topicItems';

/**
 * The one name under which the screen is connected, reports its events and is announced to the
 * topic sheet and the resume timer.
 */
const SCREEN = 'PracticeTopologyStart';

const readParams = paramsReader('PracticeTopologyStart', {
  topicId: required(readText),
  topicName: readText,
  languageCode: readNumber,
});

const actions = {
  ...startActions,
  handleEvent,
  resumePractice,
  createPracticeSession: practice.createPracticeSession,
  fetchActiveSessionInGoal: practice.fetchActiveSessionInGoal,
  fetchGtpFreePracticeQuestions: practice.fetchGtpFreePracticeQuestions,
  fetchIncorrectAttemptTopologies: practice.fetchIncorrectAttemptTopologies,
  fetchOtherPracticeOptions: practice.fetchOtherPracticeOptions,
  fetchPracticeAvailableLanguages: practice.fetchPracticeAvailableLanguages,
  fetchPracticeTopologies: practice.fetchPracticeTopologies,
  fetchPyqFilters: practice.fetchPyqFilters,
  fetchTopicsForPYQ: practice.fetchTopicsForPYQ,
};

/**
 * The same selector is read with two keys: the goal's uid gives the topic groups, and topicId
 * gives the topics inside this group. The group is looked up just for its colour, and
 * PRACTICE_COLOR stands in while the groups are not in the store or the uid is not among them.
 */
function mapState(state: RootState, props: ScreenProps) {
  const goal = selectGoalOfScreen(state, props);
  const { topicId } = readParams(props.navigation);
  const group = practice.selectPracticeTopics(state, goal.goalUid)?.find(({ uid }) => uid === topicId);
  return {
    ...goal,
    color: group?.practice_session_color ?? PRACTICE_COLOR,
    topologies: practice.selectPracticeTopics(state, topicId),
    otherPracticeOptions: practice.selectPracticeOptions(state, topicId),
    pyqFilters: practice.selectPyqFilters(state, topicId),
    pyqTopics: practice.selectPyqTopics(state),
    activeSession: practice.selectActiveSession(state, goal.goalUid),
  };
}

interface State extends BaseScreenState {
  /** Without `subSections` it is the sheet of previous-year exams. */
  readonly sheet?: { readonly item: PracticeItem; readonly subSections?: readonly PracticeSubTopic[] };
  /** A press waits for its request. */
  readonly isBusy?: boolean;
  /**
   * While this is set, renderScreen draws the countdown alone, without the list or a sheet.
   */
  readonly isCountingDown?: boolean;
}

type EventData = Parameters<typeof events.practiceAnalytics.sendEvent>[1];

/**
 * Topics without questions are dropped, and the rest start out ticked and can be changed. With
 * question counts of 12, 0 and 3, the first and the third remain.
 */
const allChecked = (topics: readonly PracticeConcept[]) =>
  topics
    .filter((topic) => topic.total_question_count > 0)
    .map((topic) => ({ ...topic, checked: true, clickable: true }));

/** A topic group's practice: its topics, and for subscribers the special kinds of practice. */
class PracticeTopicScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  readonly #params = readParams(this.props.navigation);
  /**
   * Field initialisers run from top to bottom, so this must stay below #params.
   */
  readonly #group = { uid: this.#params.topicId, name: this.#params.topicName };

  /**
   * Languages are requested just when the store has none, whereas the topics are loaded on each
   * mount. Both subscriptions repeat the full #load, so new stats or a host refresh also renew the
   * active session and the other options.
   */
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PRACTICE_TOPIC_SCREEN_LOAD);
    this.#load();
    if (!this.props.languages) this.props.fetchPracticeAvailableLanguages(this.props.goalUid);
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_TOPOLOGY_STATS_UPDATED, this.#load),
      onHostEvent('refresh_practice_screen', this.#load),
    );
  }

  /**
   * An arrow field, since it is handed over as a bare callback to the event bus, the host listener
   * and the retry button, and has to keep its this. The active session is requested outside the
   * promise given to load, so the list does not wait for it. For a learner without a subscription
   * the last entry is false, which Promise.all takes as already resolved.
   */
  readonly #load = () => {
    const { goalUid, isSubscribed } = this.props;
    const { topicId, languageCode } = this.#params;
    if (isSubscribed) this.props.fetchActiveSessionInGoal(goalUid);
    this.load(() =>
      Promise.all([
        this.props.findTopologyNode(goalUid),
        this.props.fetchPracticeTopologies(topicId, languageCode),
        isSubscribed && this.props.fetchOtherPracticeOptions(topicId),
      ]),
    );
  };

  /**
   * Built from the current props on each read. isGtpGoal is false until the goal's details have
   * arrived, so code that needs the real answer has to wait for goalDetails, as renderScreen does
   * for the topics.
   */
  get #goal() {
    const { goalUid, goalName, goalDetails } = this.props;
    return { uid: goalUid, name: goalName, isGtpGoal: goalDetails?.isGtpGoal === true };
  }

  /** Sends one request at a time. After a failure the press can be repeated. */
  #wait<Response>(send: () => Promise<Response | undefined>, next: (response: Response) => void) {
    // The press is ignored, not queued: send is not called at all while another request is
    // pending.
    if (this.state.isBusy) return;
    this.setState({ isBusy: true });
    this.whenResolved(send(), (response) => {
      // The flag is cleared with or without a response, which is what lets a failed press be
      // repeated. The next step runs only if there is a response.
      this.setState({ isBusy: false });
      if (response) next(response);
    });
  }

  // Analytics

  #send(name: string, data: EventData) {
    const language = languageName(this.props, this.#params.languageCode);
    // The caller's data is spread last, so it overrides the goal fields and the language where
    // keys coincide.
    events.practiceAnalytics.sendEvent(name, { ...goalFields(this.props), language, ...data });
  }

  addSyllabusChosenEvent(
    { uid, name }: { uid: string; name: string },
    topologyLevel: string,
    type?: PracticeItemType,
  ) {
    this.#send(events.PRACTICE_SYLLABLUS_CHOSEN, {
      tabSectionName: namesOf(type).section,
      topologyInfo: { uid, name, topologyLevel },
    });
  }

  addPracticeStartedEvent(type: PracticeItemType | undefined, data: EventData) {
    const kind = { lpss: namesOf(type).source, practiceType: events.PRACTICE_TYPE_PRACTICE };
    // Here too data comes last: resumePractice relies on it to replace the group's uid with that
    // of the session's own topic.
    this.#send(events.PRACTICE_STARTED, { ...FIRST_ATTEMPT, ...kind, topicUid: this.#group.uid, ...data });
  }

  // Choosing what to practise

  readonly handleBSClose = () => this.setState({ sheet: undefined });

  readonly handleLockPress = () =>
    openPlans(this.props.navigation, this.props.user, { goal: this.#goal, source: 'Practice Screen' });

  readonly onStartPress = (item: PracticeTopic) => {
    // In such a goal a learner without a subscription gets no sheet: the press requests the free
    // questions straight away, and no syllabus event is sent.
    if (this.#goal.isGtpGoal && !this.props.isSubscribed) return this.fetchGtpFreePracticeQuestions(item.uid);
    this.addSyllabusChosenEvent(item, TOPOLOGY_LEVEL_SUB_TOPIC);
    // All concepts start ticked, but only those with is_threshold_exceeded can be changed by the
    // learner.
    const subSections = item.sub_sections.map((concept) => ({
      ...concept,
      clickable: concept.is_threshold_exceeded,
      checked: true,
    }));
    this.setState({ sheet: { item, subSections } });
  };

  readonly onSpecialPracticeItemPress = (special: PracticeItem) => {
    // A special kind of practice may have no uid of its own, and then it stands for the whole
    // group.
    const item = { ...special, uid: special.uid || this.#group.uid };
    const open = (subSections?: readonly PracticeSubTopic[]) =>
      this.setState({ sheet: { item, subSections } });
    this.addSyllabusChosenEvent(this.#group, TOPOLOGY_LEVEL_TOPIC, item.type);
    // The full syllabus needs no request, as its list is the topics already loaded. The empty
    // array matters: if the topics were passed on as undefined, the sheet would have no
    // subSections and be drawn as the one for previous-year exams.
    if (item.type === ITEM_TYPE_FULL_SYLLABUS)
      open(this.props.topologies?.map((topic) => ({ ...topic, unselectable: true })) ?? []);
    else if (item.type !== ITEM_TYPE_PYQ) {
      // Kinds other than the full syllabus and previous years list the topologies of incorrect
      // attempts, requested anew on each press. Exam filters, by contrast, are requested only if
      // the store lacks them.
      this.#wait(
        () => this.props.fetchIncorrectAttemptTopologies(this.#group.uid),
        ({ data }) => open(allChecked(data)),
      );
    } else if (this.props.pyqFilters) open();
    else
      this.#wait(
        () => this.props.fetchPyqFilters(this.#group.uid),
        () => open(),
      );
  };

  readonly pyqNextPressed = (extraInfo: PyqChoice) => {
    const { sheet } = this.state;
    // A single year serves as both ends of the range: [2019] gives 2019 to 2019, while [2018,
    // 2021] gives 2018 to 2021.
    const [startYear, endYear = startYear] = extraInfo.exam_year;
    const filter = { topicGroup: this.#group.uid, examUid: extraInfo.exam_uid, startYear, endYear };
    const show = (topics: readonly PracticeConcept[]) => {
      // Compares the sheet object captured at the press with the one now in the state. If the
      // learner closed the sheet or opened another while the request ran, the two differ and the
      // late topics are dropped instead of reopening a sheet.
      if (sheet && sheet === this.state.sheet)
        this.setState({ sheet: { item: { ...sheet.item, extraInfo }, subSections: allChecked(topics) } });
    };
    this.#send(events.PRACTICE_EXAM_PAPERS_CLICKED, { pyqInfo: extraInfo });
    // Topics already fetched for the same filter are shown at once, without a request and without
    // the busy check.
    const cached = entryOf(this.props.pyqTopics, practice.pyqKey(filter));
    if (cached) show(cached);
    else
      this.#wait(
        () => this.props.fetchTopicsForPYQ(filter),
        ({ data }) => show(data),
      );
  };

  // Starting

  fetchGtpFreePracticeQuestions(topologyUid: string) {
    const { goalUid, navigation } = this.props;
    // The goal is stored before the request goes out, so it is in place when the question screen
    // opens.
    this.props.setcurrentPracticeSessionGoalId(goalUid);
    this.#wait(
      () => this.props.fetchGtpFreePracticeQuestions({ goalUid, topologyUid }),
      () => navigationHelper.gotoGtpFreePracticeQuestionScreen(navigation, false),
    );
  }

  /**
   * Called by the topic sheet with the learner's choice. Only the 'session' outcome creates a
   * session here; the other two close the sheet first and then go to the host or to the free
   * questions.
   */
  readonly createPracticeSession = (
    request: SessionRequest,
    chosenNames: string,
    type?: PracticeItemType,
  ) => {
    const { goalUid, isSubscribed } = this.props;
    const { languageCode: language } = this.#params;
    // If no names were chosen, the name of the sheet's item is used. It has to be read here,
    // because handleBSClose clears the sheet further down.
    const names = chosenNames || (this.state.sheet?.item.name ?? '');
    const attempt = attemptOf({ request, names, type }, isSubscribed, language);
    const topologyInfo = { uid: attempt.UIDs, name: names, topologyLevel: attempt.topologyLevel };
    this.props.setcurrentPracticeSessionGoalId(goalUid);
    // The press on a row has already reported the syllabus. This second event adds the topics
    // picked in the sheet, which a full syllabus does not let the learner pick.
    if (isSubscribed && type !== ITEM_TYPE_FULL_SYLLABUS)
      this.addSyllabusChosenEvent(topologyInfo, attempt.topologyLevel, type);
    const launch = practiceLaunch(this.#goal, isSubscribed, { kind: 'topics', attempt });
    if (launch.opens !== 'session') {
      this.handleBSClose();
      if (isHostLaunch(launch)) openHostPractice(launch);
      else {
        // On this path the start is reported before the free questions are requested, so the event
        // does not depend on their arrival.
        this.addPracticeStartedEvent(type, { questionCount: request.no_of_questions, topologyInfo });
        this.fetchGtpFreePracticeQuestions(attempt.UIDs);
      }
      return;
    }
    const session = {
      topologyUid: attempt.UIDs,
      topologyName: names,
      noOfQuestions: request.no_of_questions,
      language,
      options: request,
    };
    const create = async () => {
      // The steps depend on each other: the new session's uid is needed to fetch its first
      // question. The start is reported as soon as the session exists, even if that question then
      // fails to load.
      const created = await this.props.createPracticeSession(session);
      if (created)
        this.addPracticeStartedEvent(type, { questionCount: request.no_of_questions, topologyInfo });
      const question = created && (await this.props.getNextQuestion(created.data.uid));
      // The sheet closes on success and on a missing response alike.
      this.handleBSClose();
      // The uid is returned only if the question is there too. Otherwise the result is falsy and
      // #wait skips the countdown.
      return question && created?.data.uid;
    };
    this.#wait(create, this.#countDown);
  };

  /** Counts down to the session's questions. */
  readonly #countDown = (sessionUid: string) => {
    this.setState({ isCountingDown: true });
    this.after(COUNTDOWN_TIME, () => {
      // Navigation comes first and the flag is cleared after it, so that the list, not a finished
      // countdown, is there when the learner comes back.
      navigationHelper.gotoPracticeQuestionScreen(this.props.navigation, { sessionUid });
      this.setState({ isCountingDown: false });
    });
  };

  readonly resumePractice = (session: PracticeSession) => {
    // This method does its own busy check because it does not go through #wait: its countdown is
    // started by a callback, not by the resolved value. The check stands before the analytics, so
    // an ignored press is not counted.
    if (this.state.isBusy) return;
    const { uid: sessionUid, topology: topic } = session;
    const topologyInfo = { ...this.#group, topologyLevel: TOPOLOGY_LEVEL_TOPIC };
    this.addPracticeStartedEvent(undefined, {
      isResumed: true,
      topicUid: topic.uid,
      questionCount: events.NA_VALUE,
      topologyInfo,
    });
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_PRACTICE_RESUME_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD,
    });
    // The subscription argument is fixed to true here; #load requests the active session for
    // subscribers only.
    const launch = practiceLaunch(this.#goal, true, {
      kind: 'resume',
      sessionUid,
      topic,
      topologyLevel: TOPOLOGY_LEVEL_SUB_TOPIC,
    });
    if (isHostLaunch(launch)) {
      openHostPractice(launch);
      return;
    }
    this.setState({ isBusy: true });
    const resuming = this.props.resumePractice(
      this.props.navigation,
      this.props.goalUid,
      {
        latest_session_uid: sessionUid,
        latest_session_no_of_questions: session.no_of_questions,
        latest_session_available_language: session.available_language,
      },
      () => this.#countDown(sessionUid),
    );
    // Clears the flag whatever the request resolved to. Whether the countdown starts is left to
    // the callback passed above.
    this.whenResolved(resuming, () => this.setState({ isBusy: false }));
  };

  // Rendering

  #renderSheet({ item, subSections }: NonNullable<State['sheet']>) {
    const { color, isSubscribed, pyqFilters = [] } = this.props;
    const { isBusy = false } = this.state;
    const { isGtpGoal } = this.#goal;
    const common = { themeColor: color, handleBSClose: this.handleBSClose };
    if (!subSections) {
      return (
        <PracticePyqSheet
          {...common}
          pyqInfo={item}
          availableExams={pyqFilters}
          isLoading={isBusy}
          onNextPressed={this.pyqNextPressed}
        />
      );
    }
    // The goal is checked before the subscription when the question count is chosen. A GTP goal
    // gets SPECIAL_GOAL_QUESTION_COUNT even for subscribers, other subscribers get undefined, and
    // everyone else gets the free count.
    return (
      <PracticeTopicSheet
        {...common}
        currentTopology={item}
        subSections={subSections}
        isFreeUser={!isSubscribed}
        questionsCount={
          isGtpGoal ? SPECIAL_GOAL_QUESTION_COUNT : isSubscribed ? undefined : FREE_PRACTICE_QUESTION_COUNT
        }
        showSelectAll={!isGtpGoal}
        creatingSession={isBusy}
        createSession={this.createPracticeSession}
        handleEvent={this.handleEvent}
        screenName={SCREEN}
      />
    );
  }

  protected override renderScreen() {
    const { color, goalDetails, isSubscribed, topologies, otherPracticeOptions, activeSession } = this.props;
    const { sheet, isBusy, isCountingDown } = this.state;
    if (isCountingDown) return <Countdown color={color} />;
    // Topics are held back until goalDetails is there, because isGtpGoal reads false before that
    // and the list would be filtered by the wrong rule. An open sheet is told about a pending
    // request itself, so the overlay loader appears only without a sheet.
    return (
      <ScreenWrapper hideToolbar statusBarColor={color}>
        <TopicList
          group={this.#group}
          color={color}
          isGtpGoal={this.#goal.isGtpGoal}
          isSubscribed={isSubscribed}
          topics={goalDetails && topologies}
          options={isSubscribed ? otherPracticeOptions : undefined}
          activeSession={activeSession}
          isLoading={this.status === 'loading'}
          onBack={this._goBack}
          onRetry={this.#load}
          onStartPress={this.onStartPress}
          onSpecialPress={this.onSpecialPracticeItemPress}
          onLockPress={this.handleLockPress}
          onResumePress={this.resumePractice}
          handleEvent={this.handleEvent}
        />
        {sheet ? this.#renderSheet(sheet) : isBusy && this.renderOverlayLoader()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen(SCREEN, mapState, actions, PracticeTopicScreen);
