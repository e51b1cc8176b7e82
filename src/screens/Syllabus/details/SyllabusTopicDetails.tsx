/*
 * Runs the screen of one topic or concept. On mount it subscribes to events, resets the filters
 * and starts the first requests; the data arrives as props and is drawn by MoreCourses, with the
 * topic's own blocks as its header. Choosing a filter closes the sheet, stores the choice and
 * reloads the course list from the start. At most one sheet is open, named by openSheet in the
 * state, and componentDidUpdate reports its changes. Timing comes in pairs: an action event names
 * the interaction that a later reaction event reports.
 */
import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import { PracticeTopicSheet } from '@kovani/app/components/practice/PracticeTopicSheet';
import type { SessionRequest } from '@kovani/app/components/practice/practiceChoice';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_TOPOLOGY_STATS_UPDATED,
  eventBus,
} from '@kovani/app/services/eventBus';
import {
  type FilterOption,
  type FilterOptions,
  filterValuesOf,
  NO_FILTERS,
  type TopicNote,
} from '@kovani/app/store/slices/syllabus';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import { onHostEvent } from '@kovani/platform/host';
import { readOptionalText } from '@kovani/platform/read';
import { SyllabusScreen } from '../SyllabusScreen';
import { COURSE_FILTERS, type CourseFilter, withFilter } from './courseFilters';
import { FilterSheet } from './FilterSheet';
import { MoreCourses } from './MoreCourses';
import { NotesSheet } from './NotesSheet';
import { practiceTopology } from './practiceTopology';
import { TopicBlocks } from './TopicBlocks';
import { firstRequests, mapTopicState, SCREEN, type TopicProps, topicActions } from './topicDetails';

const readParams = paramsReader('SyllabusTopicDetails', { title: readOptionalText });

/** Lets the sheet close before practice opens. */
const SHEET_CLOSE_TIME = 100;

/**
 * The one value that says which sheet is open. A new name also needs an entry in SHEET_EVENTS and
 * a branch in #renderSheet.
 */
type Sheet = CourseFilter | 'practice' | 'notes';

/** The sheets' timing events. */
const SHEET_EVENTS = {
  ...COURSE_FILTERS,
  practice: { closeClick: CLICKS.ON_TOPIC_BS_CLOSE, toggle: LOADS.PRACTICE_TOPIC_BS_TOGGLE },
  notes: undefined,
};

interface State extends BaseScreenState {
  /**
   * True from the press that resumes a session until whenResolved calls back; the topic blocks get
   * it to hold back a second press.
   */
  readonly isResuming: boolean;
  readonly openSheet?: Sheet;
}

/** A topic's or concept's practice, notes and courses. */
class SyllabusTopicDetails extends SyllabusScreen<TopicProps, State> {
  protected override readonly offlineView = false;

  override state: State = { isResuming: false };

  protected override readonly names = { screen: SCREEN, source: 'Syllabus Topic Details Screen' };
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(LOADS.SYLLABUS_TOPIC_DETAILS_SCREEN_LOAD);
    this.initializeEventBus();
    this.#showTitle();
    this.checkPendingPaymentStatus();
    this.makeInitialCalls(false);
    this.keepCurrent(this.#updateEnrolledCourses);
  }

  /**
   * The last subscription closes the enrolment timing: onEnrollButtonPress publishes the event
   * with the time the network took, and it comes back here as networkResponseTimer.
   */
  initializeEventBus() {
    // Reads the uid when the event arrives, not when subscribing, so a changed uid prop is
    // respected.
    const reloadPractice = () => this.props.fetchPracticeTopologyData(this.props.uid);
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_TOPOLOGY_STATS_UPDATED, reloadPractice),
      onHostEvent('refresh_practice_screen', reloadPractice),
      eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, (_courseUid, _isEnrolled, networkResponseTimer) =>
        interactionTimer.trackReactionEvent(LOADS.ENROLL_ACTION_RESOLVED, { networkResponseTimer }),
      ),
    );
  }

  override componentDidUpdate(_: unknown, before: State) {
    this.#showTitle();
    const { openSheet } = this.state;
    // Going straight from one sheet to another reports both, the old one off and the new one on.
    // Other state changes, such as isResuming, report nothing.
    if (openSheet !== before.openSheet) {
      this.#trackToggle(before.openSheet, false);
      this.#trackToggle(openSheet, true);
    }
  }

  #showTitle() {
    const { title, navigation } = this.props;
    // The comparison is what ends the cycle: setParams updates the screen, which runs
    // componentDidUpdate and so this method again.
    if (title && readParams(navigation).title !== title) navigation.setParams({ title });
  }

  // Loading

  readonly makeInitialCalls = (isRefresh: boolean) => {
    const { uid, currentGoal, courseFilters } = this.props;
    // The first load, a pull to refresh and a retry all come through here, so each of them clears
    // the learner's filters.
    this.props.updateFilterOptions(NO_FILTERS, uid);
    this.loadPart(() => this.props.loadNode(uid));
    // The available filters belong to the goal and not to the topic, so they are skipped on a
    // refresh once they are there.
    if (!courseFilters) this.props.fetchCourseFilters(this.goalUid);
    const requests = firstRequests(uid, currentGoal?.isPracticeAvailable === true);
    // Each section reports its own failure, so the page only waits for the requests to settle.
    const settle = () => this.props.resolveFirstRequests(requests).then(() => true);
    if (isRefresh) this.refresh(settle);
    else this.load(settle);
  };

  readonly #refresh = () => this.makeInitialCalls(true);

  fetchMoreCourses(filters: FilterOptions, fromStart = false) {
    const { uid, loadMoreCourses, reloadMoreCourses } = this.props;
    // Adds the next page, or starts over when the filters have changed. The filters come as a
    // parameter because this.props may still hold the old ones right after updateFilterOptions.
    (fromStart ? reloadMoreCourses : loadMoreCourses)(uid, ...filterValuesOf(filters));
  }

  /** Suggested courses stay as they are, with "Enrolled" on their buttons. */
  readonly #updateEnrolledCourses = () => {
    const { uid, enrolledCourses = [] } = this.props;
    // Without enrolled courses there is nothing to update, and null spares the request.
    return enrolledCourses.length > 0 ? this.props.fetchSyllabusEnrolledCourses(uid) : null;
  };

  /** Loads the next page, or retries everything if the first page failed. */
  readonly #loadMore = () => {
    if (this.props.moreCourses.pageCount === 0) this.makeInitialCalls(false);
    else this.fetchMoreCourses(this.props.filterOptions);
  };

  readonly #retryFiltered = () => this.fetchMoreCourses(this.props.filterOptions, true);

  // Sheets

  #trackToggle(sheet: Sheet | undefined, isToggleOn: boolean) {
    // No sheet and the notes sheet both give undefined here, so neither is reported.
    const events = sheet && SHEET_EVENTS[sheet];
    if (events) interactionTimer.trackReactionEvent(events.toggle, { meta: { isToggleOn } });
  }

  /**
   * With isSilent the close click is left out, for a sheet that closes because practice starts and
   * not because the learner dismissed it. The toggle is still reported by componentDidUpdate.
   */
  readonly handleBSClose = (isSilent = false) => {
    const events = this.state.openSheet && SHEET_EVENTS[this.state.openSheet];
    if (events && !isSilent) {
      interactionTimer.trackActionEvent(events.closeClick, {
        screenName: SCREEN,
        interactionType: events.toggle,
      });
    }
    this.setState({ openSheet: undefined });
  };

  /**
   * Drops whatever arguments a sheet passes on closing, which could otherwise be taken for
   * isSilent.
   */
  readonly #closeSheet = () => this.handleBSClose();

  readonly #openFilter = (openSheet: CourseFilter) => {
    const { openClick, toggle } = COURSE_FILTERS[openSheet];
    // For one opening the order is this click, the state change, and then the toggle event from
    // componentDidUpdate.
    interactionTimer.trackActionEvent(openClick, { screenName: SCREEN, interactionType: toggle });
    this.setState({ openSheet });
  };

  readonly #chooseFilter = (filter: CourseFilter, option: FilterOption) => {
    const filters = withFilter(this.props.filterOptions, filter, option);
    this.handleBSClose();
    this.props.updateFilterOptions(filters, this.props.uid);
    this.fetchMoreCourses(filters, true);
  };

  // Practice and notes

  readonly onPressPracticeCard = () => {
    const { practiceData, navigation, uid } = this.props;
    if (!practiceData) return;
    // Without a session to resume, the sheet opens for setting up a new one. The event goes out in
    // the setState callback, once the sheet has been rendered.
    if (!practiceData.latest_session_uid) {
      const { sub_sections: subSections } = practiceTopology(practiceData, this.props.practiceTopologies);
      this.setState({ openSheet: 'practice' }, () =>
        interactionTimer.trackReactionEvent(LOADS.ON_TOPIC_CHECKED_CHANGE_RESOLVED, {
          meta: { subSections },
        }),
      );
      return;
    }
    interactionTimer.trackActionEvent(CLICKS.ON_PRACTICE_RESUME_CLICK, {
      screenName: SCREEN,
      interactionType: LOADS.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD,
    });
    this.setState({ isResuming: true });
    this.props.updateTopologySource({ uid });
    this.whenResolved(this.props.resumePractice(navigation, this.goalUid, practiceData), () =>
      this.setState({ isResuming: false }),
    );
  };

  readonly startPracticeSession = ({ uid, no_of_questions }: SessionRequest) => {
    const { practiceData, navigation } = this.props;
    interactionTimer.trackActionEvent(CLICKS.ON_START_PRACTICE_SESSION_CLICK, {
      screenName: SCREEN,
      interactionType: LOADS.PRACTICE_REDIRECTION_SCREEN_LOAD,
    });
    this.handleBSClose(true);
    this.props.setcurrentPracticeSessionGoalId(this.goalUid);
    this.props.updateTopologySource({ uid: this.props.uid });
    // A request without a uid is for the topic as a whole, so the uid of the practice data steps
    // in.
    const session = {
      topology_id: uid || practiceData?.uid,
      question_count: no_of_questions,
      topology_color: practiceData?.practice_session_color,
      goal_uid: this.goalUid,
    };
    // The goal and the topology source are set before this wait, and navigation comes after it.
    // Access is read when the wait ends.
    this.after(SHEET_CLOSE_TIME, () =>
      navigationHelper.goToPracticeDeeplinkRedirectionScreen(navigation, session, this.access.hasFullPlan),
    );
  };

  readonly openNotesBS = () => this.setState({ openSheet: 'notes' });

  readonly #openNotes = () => {
    // With 3 notes the sheet opens, a single note opens right away, and an empty or undefined list
    // does nothing.
    const { notes: [note, ...others] = [] } = this.props;
    if (others.length > 0) this.openNotesBS();
    else if (note) this.onNotePress(note);
  };

  readonly onNotePress = ({ name, url }: TopicNote) =>
    navigationHelper.gotToSubjectiveViewPdfScreen(this.props.navigation, name, url);

  // Courses

  readonly goToCourseScreen = (uid: string) => {
    this.updateOnReturn();
    navigationHelper.gotoZelraCourse(this.props.navigation, uid);
  };

  readonly onEnrollButtonPress = (courseUid: string) => {
    interactionTimer.trackActionEvent(CLICKS.ON_ENROLL_BUTTON_CLICK, {
      screenName: SCREEN,
      interactionType: LOADS.ENROLL_ACTION_RESOLVED,
      waitingForNetworkResponse: true,
    });
    const startedAt = Date.now();
    // Other screens must hear of the enrolment even if this one has closed meanwhile.
    this.props.enrollZelraCourseInSubscription(courseUid, true).then((response) => {
      // A falsy response publishes nothing. A request sent at 1000 and answered at 1450 publishes
      // 450.
      if (response) eventBus.publish(EVENT_BUS_COURSE_ENROLL, courseUid, true, Date.now() - startedAt);
    });
  };

  // Rendering

  protected override renderScreen() {
    const { theme, moreCourses, filterOptions } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <MoreCourses
          courses={moreCourses}
          filters={filterOptions}
          isSubscribed={this.access.hasFullPlan}
          renderHeader={this.#renderHeader}
          renderEmpty={this.#hasNoCourses()}
          loadMore={this.#loadMore}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          onRetry={this.#retryFiltered}
          onFilterPress={this.#openFilter}
          onCoursePress={this.goToCourseScreen}
          eventRedirection={this.handleEvent}
        />
        {this.#renderSheet()}
        {this.renderFAB()}
      </ScreenWrapper>
    );
  }

  #hasNoCourses(): boolean {
    const { enrolledCourses, coursesForYou, completedCourses, moreCourses } = this.props;
    const lists = [enrolledCourses, coursesForYou, completedCourses.results, moreCourses.results];
    // A list that is undefined fails the test, so a request that is pending or has failed is not
    // mistaken for a topic without courses.
    return moreCourses.loaded && lists.every((courses) => courses?.length === 0);
  }

  readonly #renderHeader = () => (
    <>
      <TopicBlocks
        topic={this.props}
        access={this.access}
        hasPractice={this.#hasPractice()}
        isPracticeLoading={this.#isPracticeLoading()}
        isResuming={this.state.isResuming}
        onPracticePress={this.onPressPracticeCard}
        onNotesPress={this.#openNotes}
        onEnrol={this.onEnrollButtonPress}
        onPlansPress={this.gotoZelraSubscriptionPricing}
        onCoursePress={this.goToCourseScreen}
        eventRedirection={this.handleEvent}
      />
      {this.#isIncomplete() && <MissingBlocks onRetry={this.#retry} />}
    </>
  );

  #hasPractice(): boolean {
    const { currentGoal, node } = this.props;
    // Goal and node both have to confirm practice; while the node is unknown the answer is no.
    return currentGoal?.isPracticeAvailable === true && node?.isPracticeAvailable === true;
  }

  #isPracticeLoading(): boolean {
    const { currentGoal, node, practiceData } = this.props;
    // Unlike in #hasPractice, an unknown node counts as a maybe: undefined passes the test, false
    // does not. So the space stays reserved until the node rules practice out or loading ends.
    const mayCome = currentGoal?.isPracticeAvailable === true && node?.isPracticeAvailable !== false;
    return this.status !== 'loaded' && mayCome && !practiceData;
  }

  /** A request failed although the course list loaded. */
  #isIncomplete(): boolean {
    const { node, enrolledCourses, coursesForYou, notes, practiceData, moreCourses } = this.props;
    // Undefined stands for a block without a result; null and empty lists count as answered.
    // Practice is replaced by null for a topic without it, or its absence would look like a
    // failure.
    const blocks = [node, enrolledCourses, coursesForYou, notes, this.#hasPractice() ? practiceData : null];
    const isMissing = blocks.includes(undefined);
    // If not even the first course page arrived, this stays hidden, as #loadMore then retries
    // everything.
    return isMissing && this.status === 'loaded' && moreCourses.pageCount > 0;
  }

  readonly #retry = () => this.makeInitialCalls(false);

  #renderSheet() {
    const { notes, filterOptions, courseFilters } = this.props;
    const { openSheet } = this.state;
    if (!openSheet) return null;
    if (openSheet === 'practice') return this.#renderPracticeSheet();
    if (openSheet === 'notes') {
      return <NotesSheet notes={notes} onNotePress={this.onNotePress} onClose={this.#closeSheet} />;
    }
    // The other two names are ruled out by now, so TypeScript narrows openSheet to a CourseFilter.
    return (
      <FilterSheet
        filter={openSheet}
        filters={filterOptions}
        courseFilters={courseFilters}
        onChoose={this.#chooseFilter}
        onClose={this.#closeSheet}
      />
    );
  }

  #renderPracticeSheet() {
    const { practiceData, practiceTopologies } = this.props;
    if (!practiceData) return null;
    // Built the same way as in onPressPracticeCard, so the sheet shows the sub-sections that were
    // reported there.
    const topology = practiceTopology(practiceData, practiceTopologies);
    return (
      <PracticeTopicSheet
        showSelectAll
        currentTopology={topology}
        subSections={topology.sub_sections}
        themeColor={practiceData.practice_session_color}
        createSession={this.startPracticeSession}
        handleBSClose={this.#closeSheet}
        handleEvent={this.handleEvent}
        screenName={SCREEN}
      />
    );
  }
}

export default connectScreen(SCREEN, mapTopicState, topicActions, SyllabusTopicDetails);
