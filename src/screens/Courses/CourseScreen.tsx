import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type Programme from '@kovani/app/models/course/Programme';
import type { TopicGroup } from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  fetchLessonsWithoutPagination,
  fetchProgrammeDetails,
  selectCourse,
  selectLessons,
  selectLessonsStatus,
} from '@kovani/app/store/slices/zelra';
import type { CourseLessons } from '@kovani/app/store/slices/zelra/lessons';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readNumber, readText } from '@kovani/platform/read';
import { COURSE_FAILURE, LoadingCourse } from './LoadingCourse';

const readParams = paramsReader(
  [
    'ZelraSubscriptionCourseScreen',
    'ZelraSubscriptionCourseUnenrolledScreen',
    'ZelraCourseDetailsScreen',
    'ZelraCourseUpdates',
  ],
  { uid: required(readText) },
);

export const courseScreenActions = { handleEvent, fetchLessonsWithoutPagination, fetchProgrammeDetails };

const uidIn = ({ navigation }: ScreenProps) => readParams(navigation).uid;

export function selectCourseScreen(state: RootState, props: ScreenProps) {
  const uid = uidIn(props);
  return {
    user: selectUser(state),
    currentGoal: selectPageGoal(state, props.navigation),
    data: selectCourse(state, uid),
    lessons: selectLessons(state, uid),
    lessonsStatus: selectLessonsStatus(state, uid),
  };
}

export interface CourseScreenProps extends BaseScreenProps, BoundActionCreators<typeof courseScreenActions> {
  readonly currentGoal: CurrentGoal | null;
  readonly data?: Programme;
  readonly lessons?: CourseLessons;
  readonly lessonsStatus?: ReturnType<typeof selectLessonsStatus>;
}

/** The base class of screens about one course; loads the course if it isn't in the store. */
export abstract class CourseScreen<
  Props extends CourseScreenProps = CourseScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;

  abstract readonly handleEvent: EventRedirection;
  /** The analytics source for classes and purchases started here. */
  protected abstract readonly source: string;

  protected readonly uid = uidIn(this.props);

  protected get isTestSeries(): boolean {
    return this.props.data?.isTestSeries === true;
  }

  protected get weeks(): number {
    return readNumber(this.props.lessons?.all?.at(-1)?.week);
  }

  // Loading

  protected fetchCourse() {
    const { fetchProgrammeDetails, fetchLessonsWithoutPagination, currentGoal } = this.props;
    return Promise.all([
      fetchProgrammeDetails(this.uid, currentGoal?.uid),
      fetchLessonsWithoutPagination(this.uid),
    ]);
  }

  readonly loadCourse = () => {
    this.load(() => this.fetchCourse().then(([details]) => details));
  };

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline && this.status === 'failed') this.loadCourse();
  }

  /** Rendered until the course has loaded. */
  protected renderNoCourse() {
    if (this.state.isOffline) return this.getOfflineView(this.props.navigation, { showZelraDownloads: true });
    return this.status === 'failed' ? (
      this.getFailureView(this.loadCourse, COURSE_FAILURE)
    ) : (
      <LoadingCourse />
    );
  }

  // Navigation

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
}
