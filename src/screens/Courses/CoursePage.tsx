import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import ClassItem from '@kovani/app/models/ClassItem';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { PendingPaymentStatus } from '@kovani/app/models/PendingPaymentStatus';
import type TopologyNodeDetails from '@kovani/app/models/TopologyNodeDetails';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { clearError, raiseError, raiseSuccess } from '@kovani/app/store/slices/error';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import {
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchPendingPaymentStatus,
  getEnrolledUnenrolledMessage,
  selectPendingPayment,
} from '@kovani/app/store/slices/zelra';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { HYBRID_COURSE_PROGRAM_TYPE } from '@kovani/app/ui-components/composite/CourseDescHeader/courseSummary';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/FreeUserAttributionBS';
import { openPracticeSet } from '@kovani/app/ui-components/composite/practice/openPracticeSet';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { readFlag, readNumber, readPath, readRecord, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import type { ComponentProps, ReactNode } from 'react';
import { announceEnrolment } from './announceEnrolment';
import { CourseSchedule } from './CourseSchedule';
import {
  CourseScreen,
  type CourseScreenProps,
  type CourseScreenState,
  courseScreenActions,
  selectCourseScreen,
} from './CourseScreen';
import { classForPlayer } from './classForPlayer';

export const coursePageActions = {
  ...courseScreenActions,
  clearError,
  raiseError,
  raiseSuccess,
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchPendingPaymentStatus,
  findTopologyNode,
};

export function selectCoursePage(state: RootState, props: ScreenProps) {
  const course = selectCourseScreen(state, props);
  const { data, currentGoal } = course;
  const goal = data?.goal.uid ? data.goal : { uid: currentGoal?.uid ?? '', name: currentGoal?.name ?? '' };
  const { loadingLessons, loadingLessonsError } = state.zelra;
  return {
    ...course,
    areLessonsLoading: loadingLessons,
    haveLessonsFailed: loadingLessonsError !== '' && !loadingLessons,
    courseGoalId: goal.uid,
    courseGoalName: goal.name,
    goalDetails: selectTopologyNode(state, goal.uid),
    pendingPayment: selectPendingPayment(state, goal.uid),
  };
}

export interface CoursePageProps extends CourseScreenProps, BoundActionCreators<typeof coursePageActions> {
  readonly areLessonsLoading: boolean;
  readonly haveLessonsFailed: boolean;
  readonly courseGoalId: string;
  readonly courseGoalName: string;
  readonly goalDetails?: TopologyNodeDetails;
  readonly pendingPayment?: PendingPaymentStatus;
}

export interface CoursePageState extends CourseScreenState {
  readonly refreshing?: boolean;
  /** Asks for an invite code; the step follows once the platform is unlocked with it. */
  readonly inviteCode?: { readonly uid: string; readonly next: () => void };
}

/** What the page of a course can do whether or not the learner takes the course. */
export abstract class CoursePage<
  Props extends CoursePageProps = CoursePageProps,
  State extends CoursePageState = CoursePageState,
> extends CourseScreen<Props, State> {
  /** Whether it is the page of those who take the course. */
  protected readonly isForEnrolled: boolean = false;
  protected readonly params = getAppropriateParams(this.props) ?? {};
  /** The learner sees test series in their other look. */
  protected readonly isTestLook = readFlag(this.params.isTestExperienceOptimisationExpEnabled);

  protected get access() {
    const { user, courseGoalId, pendingPayment } = this.props;
    return goalAccess(user, courseGoalId, pendingPayment);
  }

  protected get isRecordedContent(): boolean {
    return this.props.data?.programmeType === HYBRID_COURSE_PROGRAM_TYPE;
  }

  // Loading

  /** Whoever opens the page may have asked already. */
  protected loadIfNeeded() {
    const { data, lessons, areLessonsLoading } = this.props;
    if (!data || this.params.refreshData || !(lessons || areLessonsLoading)) this.load();
  }

  /** Only learners without a plan are led to a payment that they still owe. */
  protected checkPendingPaymentStatus() {
    const { pendingPayment, courseGoalId } = this.props;
    if (!pendingPayment && !this.access.isSubscribed) this.props.fetchPendingPaymentStatus(courseGoalId);
  }

  readonly refresh = () => {
    this.setState({ refreshing: true });
    this.whenResolved(this.loadCourse(), () => this.setState({ refreshing: false }));
  };

  /** A page that is opened for a class goes on to it, or says why it can't. */
  protected openLinkedClass() {
    const lessonId = readText(this.params.lessonId);
    if (!lessonId) return;
    this.whenResolved(this.props.fetchClassInfo(lessonId), (answer) => {
      if (!answer?.result) return;
      const record = readRecord(answer.result);
      const item = new ClassItem(record);
      const obstacle = obstacleOf(item);
      if (obstacle) showToast(obstacle, { duration: 'long' });
      else this.openLesson({ ...item, is_saved: record.is_saved });
    });
  }

  // Items of the schedule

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
      navigationHelper.goToZelraLesson(navigation, lesson, this.uid, data?.goal.uid ?? '', false);
    });
  }

  readonly goToPracticeScreen = (item: CourseLesson) => this.openPractice(item);

  /** Opens the questions that the educator chose to go with a class. */
  protected openPractice(item: CourseLesson) {
    const { uid, status } = readRecord(readPath(item, 'value.live_class.practice_dpp'));
    const practice = { uid: readText(uid), status: readNumber(status) };
    openPracticeSet(this.props.navigation, this.props.currentGoal, practice);
  }

  /** Learners who came without an invitation give a code once, before the first thing that they open. */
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

  /** To the plans of the course's goal. */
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

  // Drawing

  protected renderDescription() {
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

  /** The schedule is the page's scroll view. `own` is what only one of the pages offers. */
  protected renderSchedule(header: ReactNode, own?: Partial<ComponentProps<typeof CourseSchedule>>) {
    const { navigation, data, lessons, haveLessonsFailed } = this.props;
    const { isSubscribed, isLight } = this.access;
    return (
      <CourseSchedule
        header={header}
        isEnrolled={this.isForEnrolled}
        lessons={lessons}
        onRetry={haveLessonsFailed ? this.load : undefined}
        refreshing={this.state.refreshing}
        onRefresh={this.refresh}
        isSubscribed={isSubscribed}
        isSubscribtionActive={isSubscribed}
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
   * Enrols the learner or takes the course from them, and tells everybody. Answers how long the server took;
   * nothing when it refused.
   */
  protected async changeEnrolment(isEnrolled: boolean): Promise<number | undefined> {
    const { data, user, currentGoal, courseGoalId, courseGoalName, goalDetails } = this.props;
    const start = Date.now();
    const answer = await this.props.enrollZelraCourseInSubscription(this.uid, isEnrolled);
    const responseTime = Date.now() - start;
    if (!answer) return undefined;
    this.props.raiseSuccess(
      getEnrolledUnenrolledMessage(
        data?.state,
        isEnrolled,
        user?.isTeskUser(courseGoalId),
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

/** Why the class can't be watched now, if it can't. */
function obstacleOf(item: ClassItem): string | undefined {
  if (item.checkIfClassDidNotHappen()) return 'This class was cancelled by the educator';
  if (item.isUpcoming()) return 'Class is not live yet';
  return item.isLiveAtCentre() ? 'This class is live at centre' : undefined;
}
