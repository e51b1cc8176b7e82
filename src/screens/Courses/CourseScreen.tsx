import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type Programme from '@kovani/app/models/Programme';
import type { TopicGroup } from '@kovani/app/models/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import {
  fetchLessonsWithoutPagination,
  fetchProgrammeDetails,
  selectCourse,
  selectLessons,
} from '@kovani/app/store/slices/zelra';
import type { CourseLessons } from '@kovani/app/store/slices/zelra/lessons';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readNumber, readText } from '@kovani/platform/read';
import { COURSE_FAILURE, LoadingCourse } from './LoadingCourse';

export const courseScreenActions = { handleEvent, fetchLessonsWithoutPagination, fetchProgrammeDetails };

const uidIn = ({ navigation }: ScreenProps) => readText(navigation.getParam('uid'));

export function selectCourseScreen(state: RootState, props: ScreenProps) {
  const uid = uidIn(props);
  return {
    user: selectUser(state),
    currentGoal: selectCurrentGoal(state),
    data: selectCourse(state, uid),
    lessons: selectLessons(state, uid),
  };
}

export interface CourseScreenProps extends BaseScreenProps, BoundActionCreators<typeof courseScreenActions> {
  readonly currentGoal: CurrentGoal | null;
  readonly data?: Programme;
  readonly lessons?: CourseLessons;
}

export interface CourseScreenState extends BaseScreenState {
  /** The course itself could not be loaded. */
  readonly hasFailed?: boolean;
}

/** A screen about one course, which loads it where nobody has. */
export abstract class CourseScreen<
  Props extends CourseScreenProps = CourseScreenProps,
  State extends CourseScreenState = CourseScreenState,
> extends BaseScreen<Props, State> {
  abstract readonly handleEvent: EventRedirection;
  /** The screen in the events, as the place where a class or a purchase began. */
  protected abstract readonly source: string;

  protected readonly uid = uidIn(this.props);

  protected get isTestSeries(): boolean {
    return this.props.data?.isTestSeries === true;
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
    this.whenResolved(this.loadCourse(), ([details]) => this.setState({ hasFailed: !details }));
  };

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline && this.state.hasFailed) this.load();
  }

  /** In the screen's place while there is nothing to show of the course. */
  protected renderNoCourse() {
    const { isOffline, hasFailed } = this.state;
    if (isOffline) return this.getOfflineView(this.props.navigation, { showZelraDownloads: true });
    return hasFailed ? this.getFailureView(this.load, COURSE_FAILURE) : <LoadingCourse />;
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
}
