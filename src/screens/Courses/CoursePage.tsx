import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { openPracticeSet } from '@kovani/app/components/practice/launchPractice';
import ClassItem from '@kovani/app/models/course/ClassItem';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { PendingPaymentStatus } from '@kovani/app/models/subscription/PendingPaymentStatus';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { announceEnrolment } from '@kovani/app/screen-frame/announceEnrolment';
import type { BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from '@kovani/app/services/eventBus';
import { clearError, raiseSuccess } from '@kovani/app/store/slices/error';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import {
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchPendingPaymentStatus,
  getEnrolledUnenrolledMessage,
  selectPendingPayment,
  updateCourse,
} from '@kovani/app/store/slices/zelra';
import { classForPlayer } from '@kovani/app/store/slices/zelra/classForPlayer';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { HYBRID_COURSE_PROGRAM_TYPE } from '@kovani/app/ui-components/composite/CourseDescHeader/courseSummary';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { readFlag, readNumber, readPath, readRecord, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import type { ComponentProps, ReactNode } from 'react';
import { CourseSchedule } from './CourseSchedule';
import {
  CourseScreen,
  type CourseScreenProps,
  courseScreenActions,
  selectCourseScreen,
} from './CourseScreen';
import { PlanNote } from './PlanNote';
import { planNote } from './planRules';

const readParams = paramsReader(
  ['ZelraSubscriptionCourseScreen', 'ZelraSubscriptionCourseUnenrolledScreen'],
  {
    lessonId: readText,
    refreshData: readFlag,
    isNewlyEnrolled: readFlag,
    lesson_highlighted: readRecord,
    isTestExperienceOptimisationExpEnabled: readFlag,
  },
);

export const coursePageActions = {
  ...courseScreenActions,
  clearError,
  raiseSuccess,
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchPendingPaymentStatus,
  findTopologyNode,
  updateCourse,
};

export function selectCoursePage(state: RootState, props: ScreenProps) {
  const course = selectCourseScreen(state, props);
  const { data, currentGoal } = course;
  const goal = data?.goal.uid ? data.goal : { uid: currentGoal?.uid ?? '', name: currentGoal?.name ?? '' };
  return {
    ...course,
    courseGoalId: goal.uid,
    courseGoalName: goal.name,
    goalDetails: selectTopologyNode(state, goal.uid),
    pendingPayment: selectPendingPayment(state, goal.uid),
  };
}

export interface CoursePageProps extends CourseScreenProps, BoundActionCreators<typeof coursePageActions> {
  readonly courseGoalId: string;
  readonly courseGoalName: string;
  readonly goalDetails?: TopologyNodeDetails;
  readonly pendingPayment?: PendingPaymentStatus;
}

export interface CoursePageState extends BaseScreenState {
  /** Shows the invite code prompt; `next` runs once the platform is unlocked. */
  readonly inviteCode?: { readonly uid: string; readonly next: () => void };
  /** An enrol or unenrol request was sent from this page. */
  readonly isChangingEnrolment?: boolean;
}

/** The base class of the enrolled and unenrolled course pages. */
export abstract class CoursePage<
  Props extends CoursePageProps = CoursePageProps,
  State extends CoursePageState = CoursePageState,
> extends CourseScreen<Props, State> {
  /** True on the enrolled course page. */
  protected readonly isForEnrolled: boolean = false;
  protected readonly params = readParams(this.props.navigation);
  /** Test series use the alternative layout. */
  protected readonly isTestLook = this.params.isTestExperienceOptimisationExpEnabled;

  protected get access() {
    const { user, courseGoalId, pendingPayment } = this.props;
    return goalAccess(user, courseGoalId, pendingPayment);
  }

  protected get isRecordedContent(): boolean {
    return this.props.data?.programmeType === HYBRID_COURSE_PROGRAM_TYPE;
  }

  /**
   * Right after a change on this page, the server's details may still be the old ones, and replacing the page would
   * drop a linked class that is still loading. A change elsewhere ends both.
   */
  #isKept = this.params.refreshData || this.params.lessonId !== '';

  /** Call it on mount. */
  protected followCourse() {
    this.keepCurrent(() => (this.state.isChangingEnrolment ? null : this.updateCourse()));
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, (courseUid) => {
        if (courseUid === this.uid) this.#isKept = false;
      }),
      this.props.navigation.addListener('focus', this.#showRightPage),
    );
  }

  protected updateCourse(): Promise<unknown> {
    return this.props.updateCourse(this.uid, this.props.currentGoal?.uid);
  }

  /** The screen before this one is asking for the lessons. */
  #awaitsLessons = this.props.lessonsStatus === 'loading';

  override componentDidUpdate() {
    const { lessonsStatus } = this.props;
    if (this.#awaitsLessons && lessonsStatus !== 'loading') {
      this.#awaitsLessons = false;
      // That screen is gone, and can't ask again.
      if (typeof lessonsStatus === 'object' && this.state.loadStatus === undefined) this.loadCourse();
    }
    this.#showRightPage();
  }

  /**
   * The page may have been chosen from cached details, and the learner may have enrolled or left elsewhere
   * since: replaces it with the right one.
   */
  readonly #showRightPage = () => {
    const { navigation, data } = this.props;
    if (!data || data.isEnrolled === this.isForEnrolled) return;
    if (this.#isKept || this.state.isChangingEnrolment || !navigation.isFocused()) return;
    const options = { replace: true, isTestExperienceOptimisationExpEnabled: this.isTestLook };
    if (data.isEnrolled) navigationHelper.gotoZelraCourseEnrolledScreen(navigation, data, options);
    else navigationHelper.gotoZelraCourseUnenrolledScreen(navigation, data, options);
  };

  // Loading

  /** The previous screen may have started the request already. */
  protected loadIfNeeded() {
    const { data, lessons, lessonsStatus } = this.props;
    if (!data || this.params.refreshData || !(lessons || lessonsStatus === 'loading')) this.loadCourse();
  }

  /** Only learners without a plan are redirected to a pending payment. */
  protected checkPendingPaymentStatus() {
    const { pendingPayment, courseGoalId } = this.props;
    if (!pendingPayment && !this.access.hasFullPlan) this.props.fetchPendingPaymentStatus(courseGoalId);
  }

  readonly onRefresh = () => {
    this.refresh(() => this.fetchCourse().then(([details]) => details));
  };

  /** If the page was opened with a link to a class, opens the class or shows why it can't. */
  protected openLinkedClass() {
    const { lessonId } = this.params;
    if (!lessonId) return;
    this.whenResolved(this.props.fetchClassInfo(lessonId), (response) => {
      if (!response) return;
      const item = new ClassItem(response.data);
      const obstacle = unwatchableReason(item);
      if (obstacle) showToast(obstacle, { duration: 'long' });
      else this.openLesson({ ...item, is_saved: response.data.is_saved });
    });
  }

  // Schedule items

  readonly openLesson = (item: CourseLesson) => this.openItem(item);

  protected openItem(item: CourseLesson) {
    const { navigation, user, data } = this.props;
    this.props.clearError();
    if (!user || user.isAnonymous) {
      navigationHelper.gotoLogin(navigation);
      return;
    }
    const uid = readText(item.properties.uid);
    if (item.type !== 'post') {
      interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_LESSON_CLICK, {
        screenName: this.source,
        interactionType: SCREEN_LOAD_NAMES.TEST_INTRO_SCREEN_LOAD,
      });
      navigationHelper.goToTestSeriesInstructionsScreen(navigation, uid);
      return;
    }
    const lesson = classForPlayer(item, data, this.isForEnrolled, this.source);
    this.whenUnlocked(uid, () => {
      navigationHelper.goToZelraLesson(navigation, lesson, this.uid, data?.goal.uid ?? '');
    });
  }

  readonly goToPracticeScreen = (item: CourseLesson) => this.openPractice(item);

  /** Opens the practice questions that the educator chose for a class. */
  protected openPractice(item: CourseLesson) {
    const { uid, status } = readRecord(readPath(item, 'value.live_class.practice_dpp'));
    const practice = { uid: readText(uid), status: readNumber(status) };
    const { navigation, courseGoalId, goalDetails } = this.props;
    openPracticeSet(navigation, { uid: courseGoalId, isGtpGoal: goalDetails?.isGtpGoal }, practice);
  }

  /** Runs `next` once the platform is unlocked, asking for an invite code first if needed. */
  protected whenUnlocked(uid: string, next: () => void) {
    if (this.props.user?.platform_unlock?.is_platform_unlocked === false) {
      this.setState({ inviteCode: { uid, next } });
    } else next();
  }

  readonly hideInviteCodeBS = () => this.setState({ inviteCode: undefined });

  protected renderInviteCodeBS() {
    const { inviteCode } = this.state;
    if (!inviteCode) return null;
    return (
      <FreeUserAttributionBS
        type={inviteCode.uid === this.uid && this.isTestSeries ? 3 : 1}
        uid={inviteCode.uid}
        goalId={this.props.courseGoalId}
        callback={inviteCode.next}
        onClose={this.hideInviteCodeBS}
      />
    );
  }

  /** Opens the plans for the course's goal. */
  readonly gotoExtendSubscription = () => {
    const { navigation, user, data, courseGoalId, courseGoalName } = this.props;
    const extraData = purchaseDetails(user, courseGoalId);
    this.handleEvent(PROFILE_UI_KEYS.GET_SUBSCRIPTION_BUTTON, '-', 'onclick', extraData);
    openPlans(navigation, user, {
      goal: { uid: courseGoalId, name: courseGoalName },
      source: this.source,
      details: {
        [KEYS.COURSE_ID]: this.uid,
        [KEYS.COURSE_NAME]: data?.title ?? '',
        [KEYS.EDUCATOR_ID]: data?.educatorId ?? '',
        [KEYS.EDUCATOR_NAME]: data?.educatorName ?? '',
      },
    });
  };

  // Rendering

  protected _renderDescription() {
    const { data } = this.props;
    if (!data) return null;
    return (
      <CourseDescHeader
        data={data}
        forEnrolled={this.isForEnrolled}
        weeks={this.weeks}
        isTestSeries={this.isTestSeries}
        isTestExperienceOptimisationExpEnabled={this.isTestLook}
        onPressReadMore={this.gotoCourseDetails}
        onPressTopicName={this.onPressTopicName}
        onPressAuthorName={this.onPressEducatorName}
        onPressAuthorsDetail={this.gotoCourseDetails}
      />
    );
  }

  /** Explains what the learner's plan doesn't cover. */
  protected renderPlanNote() {
    const { data, courseGoalName } = this.props;
    const text = data && planNote(data, this.access, courseGoalName);
    if (!text) return null;
    return <PlanNote text={text} label={this.access.plansLabel} onPress={this.gotoExtendSubscription} />;
  }

  /** The schedule is the page's scroll view. `own` holds the subclass's extra props. */
  protected renderSchedule(header: ReactNode, own?: Partial<ComponentProps<typeof CourseSchedule>>) {
    const { navigation, data, lessons, lessonsStatus } = this.props;
    const failure = typeof lessonsStatus === 'object' ? lessonsStatus.failure : undefined;
    const { hasFullPlan, isLight } = this.access;
    return (
      <CourseSchedule
        header={header}
        isEnrolled={this.isForEnrolled}
        lessons={lessons}
        failure={failure}
        onRetry={failure === undefined ? undefined : this.loadCourse}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.onRefresh}
        isSubscribed={hasFullPlan}
        isSubscribtionActive={hasFullPlan}
        isTeskUser={isLight}
        isTestSeries={this.isTestSeries}
        isBatchCourse={data !== undefined && data.educatorCount > 1}
        isRecordedContent={this.isRecordedContent}
        isTestExperienceOptimisationExpEnabled={this.isTestLook}
        screenName={navigation.state.routeName}
        navigation={navigation}
        topologyName={data?.topicGroups[0]?.name}
        eventRedirection={this.handleEvent}
        onPressLessonCardCallback={this.openLesson}
        startPracticeClick={this.goToPracticeScreen}
        {...own}
      />
    );
  }

  // Enrolment

  /**
   * Enrols or unenrols the learner and broadcasts the change. Returns the response time, or undefined on
   * failure.
   */
  protected async changeEnrolment(isEnrolled: boolean): Promise<number | undefined> {
    const { data, currentGoal, courseGoalId, courseGoalName, goalDetails } = this.props;
    const start = Date.now();
    const answer = await this.props.enrollZelraCourseInSubscription(this.uid, isEnrolled);
    const responseTime = Date.now() - start;
    if (!answer) return undefined;
    this.props.raiseSuccess(
      getEnrolledUnenrolledMessage(
        data?.state,
        isEnrolled,
        this.access.isLight,
        !isEnrolled || courseGoalId === currentGoal?.uid,
        isEnrolled && this.isTestSeries,
        isEnrolled ? courseGoalName : '',
        goalDetails?.isRecordedGoal,
        this.isRecordedContent,
        data?.isLiveClassPresent,
      ),
    );
    if (data) announceEnrolment(data, currentGoal, isEnrolled, responseTime);
    return responseTime;
  }
}

/** The reason why the class can't be watched now, if any. */
function unwatchableReason(item: ClassItem): string | undefined {
  if (item.checkIfClassDidNotHappen()) return 'This class was cancelled by the educator';
  if (item.isUpcoming()) return 'Class is not live yet';
  return item.isLiveAtCentre() ? 'This class is live at centre' : undefined;
}
