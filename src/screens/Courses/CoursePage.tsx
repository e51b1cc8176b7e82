import { showToast } from '@kovani/platform/toast';
import type { ComponentProps, ReactNode } from 'react';
import { analyticsSender } from '../../analytics/analyticsSender';
import { checkoutAnalytics } from '../../analytics/catalogues/checkoutAnalytics';
import { courseAnalytics } from '../../analytics/catalogues/courseAnalytics';
import { testSeriesAnalytics } from '../../analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES } from '../../analytics/clickNames';
import { handleEvent } from '../../analytics/handleEvent';
import { interactionTimer } from '../../analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '../../analytics/loadNames';
import { PROFILE_UI_KEYS } from '../../analytics/profileUiKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '../../analytics/propertyKeys';
import ClassItem from '../../models/ClassItem';
import type { CurrentGoal } from '../../models/CurrentGoal';
import { goalAccess } from '../../models/goalAccess';
import { isUpgradeFor, purchaseState } from '../../models/learnerGoals';
import type { PendingPaymentStatus } from '../../models/PendingPaymentStatus';
import type Programme from '../../models/Programme';
import type { TopicGroup } from '../../models/Programme';
import type TopologyNodeDetails from '../../models/TopologyNodeDetails';
import type User from '../../models/User';
import { navigationHelper } from '../../navigation/navigationHelper';
import type { ScreenProps } from '../../navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '../../screen-frame/BaseScreen';
import { clearError, raiseError, raiseSuccess } from '../../store/slices/error';
import { selectPreviousRoute } from '../../store/slices/nav';
import { findTopologyNode, selectTopologyNode } from '../../store/slices/topology';
import { selectCurrentGoal, selectUser } from '../../store/slices/user';
import {
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchLessonsWithoutPagination,
  fetchPendingPaymentStatus,
  fetchProgrammeDetails,
  getEnrolledUnenrolledMessage,
  selectCourse,
  selectLessons,
  selectPendingPayment,
} from '../../store/slices/zelra';
import type { CourseLesson, CourseLessons } from '../../store/slices/zelra/lessons';
import type { RootState } from '../../store/store';
import type { BoundActionCreators } from '../../store/storeHelpers';
import { CourseDescHeader } from '../../ui-components/composite/CourseDescHeader/CourseDescHeader';
import { HYBRID_COURSE_PROGRAM_TYPE } from '../../ui-components/composite/CourseDescHeader/courseSummary';
import { FreeUserAttributionBS } from '../../ui-components/composite/FreeUserAttributionBS';
import type { EventRedirection } from '../../ui-components/KvPrimitives';
import { getAppropriateParams } from '../../utils/getAppropriateParams';
import { readFlag, readNumber, readRecord, readText } from '../../utils/read';
import { announceEnrolment } from './announceEnrolment';
import { CourseSchedule } from './CourseSchedule';
import { classForPlayer } from './classForPlayer';
import { COURSE_FAILURE, LoadingCourse } from './LoadingCourse';

export const coursePageActions = {
  handleEvent,
  clearError,
  raiseError,
  raiseSuccess,
  enrollZelraCourseInSubscription,
  fetchClassInfo,
  fetchLessonsWithoutPagination,
  fetchPendingPaymentStatus,
  fetchProgrammeDetails,
  findTopologyNode,
};

const uidIn = ({ navigation }: ScreenProps) => readText(navigation.getParam('uid'));

export function selectCoursePage(state: RootState, props: ScreenProps) {
  const uid = uidIn(props);
  const data = selectCourse(state, uid);
  const currentGoal = selectCurrentGoal(state);
  const goal = data?.goal.uid ? data.goal : { uid: currentGoal?.uid ?? '', name: currentGoal?.name ?? '' };
  const { loadingLessons, loadingLessonsError } = state.zelra;
  return {
    user: selectUser(state),
    currentGoal,
    data,
    lessons: selectLessons(state, uid),
    areLessonsLoading: loadingLessons,
    haveLessonsFailed: loadingLessonsError !== '' && !loadingLessons,
    courseGoalId: goal.uid,
    courseGoalName: goal.name,
    goalDetails: selectTopologyNode(state, goal.uid),
    pendingPayment: selectPendingPayment(state, goal.uid),
    previousRoute: selectPreviousRoute(state),
  };
}

export interface CoursePageProps extends BaseScreenProps, BoundActionCreators<typeof coursePageActions> {
  readonly user: User | null;
  readonly currentGoal: CurrentGoal | null;
  readonly data?: Programme;
  readonly lessons?: CourseLessons;
  readonly areLessonsLoading: boolean;
  readonly haveLessonsFailed: boolean;
  readonly courseGoalId: string;
  readonly courseGoalName: string;
  readonly goalDetails?: TopologyNodeDetails;
  readonly pendingPayment?: PendingPaymentStatus;
}

export interface CoursePageState extends BaseScreenState {
  /** The course itself could not be loaded. */
  readonly hasFailed?: boolean;
  readonly refreshing?: boolean;
  /** Asks for an invite code; the step follows once the platform is unlocked with it. */
  readonly inviteCode?: { readonly uid: string; readonly next: () => void };
}

/** What the page of a course can do whether or not the learner takes the course. */
export abstract class CoursePage<
  Props extends CoursePageProps = CoursePageProps,
  State extends CoursePageState = CoursePageState,
> extends BaseScreen<Props, State> {
  abstract readonly handleEvent: EventRedirection;
  /** Whether it is the page of those who take the course. */
  protected readonly isForEnrolled: boolean = false;
  /** The page in the events, as the place where a class or a purchase began. */
  protected abstract readonly source: string;

  protected readonly uid = uidIn(this.props);
  protected readonly params = getAppropriateParams(this.props) ?? {};
  /** The learner sees test series in their other look. */
  protected readonly isTestLook = readFlag(this.params.isTestExperienceOptimisationExpEnabled);

  protected get access() {
    const { user, courseGoalId, pendingPayment } = this.props;
    return goalAccess(user, courseGoalId, pendingPayment);
  }

  protected get isTestSeries(): boolean {
    return this.props.data?.isTestSeries === true;
  }

  protected get isRecordedContent(): boolean {
    return this.props.data?.programmeType === HYBRID_COURSE_PROGRAM_TYPE;
  }

  /** How many weeks the course takes. */
  protected get weeks(): number {
    return readNumber(this.props.lessons?.all?.at(-1)?.week);
  }

  // Loading

  protected loadCourse() {
    const { fetchProgrammeDetails, fetchLessonsWithoutPagination, currentGoal } = this.props;
    return Promise.all([
      fetchProgrammeDetails(this.uid, currentGoal?.uid),
      fetchLessonsWithoutPagination(this.uid),
    ]);
  }

  readonly load = () => {
    this.setState({ hasFailed: false });
    this.whenAnswered(this.loadCourse(), ([details]) => this.setState({ hasFailed: !details }));
  };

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
    this.whenAnswered(this.loadCourse(), () => this.setState({ refreshing: false }));
  };

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline && this.state.hasFailed) this.load();
  }

  /** In the page's place while there is nothing to show of the course. */
  protected renderNoCourse() {
    const { isOffline, hasFailed } = this.state;
    if (isOffline) return this.getOfflineView(this.props.navigation, { showZelraDownloads: true });
    return hasFailed ? this.getFailureView(this.load, COURSE_FAILURE) : <LoadingCourse />;
  }

  /** A page that is opened for a class goes on to it, or says why it can't. */
  protected openLinkedClass() {
    const lessonId = readText(this.params.lessonId);
    if (!lessonId) return;
    this.whenAnswered(this.props.fetchClassInfo(lessonId), (answer) => {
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

  // Ways on

  readonly gotoCourseDetails = () => {
    const { navigation, currentGoal, data } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_COURSE_DETAILS_CLICK, {
      screenName: this.source,
      interactionType: SCREEN_LOAD_NAMES.COURSE_DETAILS_SCREEN_LOAD,
    });
    const send = this.isTestSeries
      ? testSeriesAnalytics.sendTestSeriesAbout
      : courseAnalytics.sendCourseAbout;
    send(currentGoal?.uid, currentGoal?.name, data);
    navigationHelper.gotoCourseDetailsScreen(navigation, this.uid);
  };

  readonly onPressTopicName = ({ uid }: TopicGroup) =>
    navigationHelper.goToSyllabusTopicScreen(this.props.navigation, uid);

  readonly onPressEducatorName = (username: string) =>
    navigationHelper.gotoZelraEducatorProfileScreen(this.props.navigation, username);

  /** To the plans of the course's goal. */
  readonly gotoExtendSubscription = () => {
    const { navigation, user, data, courseGoalId, courseGoalName } = this.props;
    const source = {
      [KEYS.COURSE_ID]: this.uid,
      [KEYS.COURSE_NAME]: data?.title ?? '',
      [KEYS.EDUCATOR_ID]: data?.educatorId ?? '',
      [KEYS.EDUCATOR_NAME]: data?.educatorName ?? '',
      [KEYS.GOAL_ID]: courseGoalId,
      [KEYS.GOAL_NAME]: courseGoalName,
      [KEYS.LAST_PRIMARY_SOURCE]: this.source,
    };
    analyticsSender.sendGetSubscriptionClickEvent(user?.uid || '', user?.username ?? '', source);
    this.handleEvent(PROFILE_UI_KEYS.GET_SUBSCRIPTION_BUTTON, '-', 'onclick', {
      [KEYS.PURCHASE_TYPE]: purchaseState(user, courseGoalId),
      [KEYS.IS_UPGRADE]: isUpgradeFor(user, courseGoalId, 0),
      ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
    });
    navigationHelper.gotoZelraSubscriptionPricing(navigation, courseGoalId, source);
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
