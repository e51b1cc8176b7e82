import type Programme from '@kovani/app/models/course/Programme';
import { leaveRedirect } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchLessonsWithoutPagination,
  fetchProgrammeDetails,
  readDownloadedCourse,
  selectCourse,
  updateCourse,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { activity } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { isConnected } from '@kovani/platform/network/connectivity';
import { readFlag, readList, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { courseDestination } from './courseDestination';
import { COURSE_FAILURE, LoadingCourse } from './LoadingCourse';

const readParams = paramsReader('ZelraCourseLandingScreen', {
  lessonId: readOptionalText,
  extraEventsData: readRecord,
  lesson_highlighted: readRecord,
  isTestExperienceOptimisationExpEnabled: readFlag,
  isFromEducatorFreeClass: readFlag,
  uid: required(readText),
  slug: readText,
});

const actions = {
  // The course page asks again, and says if it fails.
  prefetchLessons: (courseUid: string) => quietly(fetchLessonsWithoutPagination(courseUid)),
  fetchProgrammeDetails,
  readDownloadedCourse,
  updateCourse,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/**
 * The entry point for course links and cards: checks enrolment, then replaces itself with the right course
 * page.
 */
class ZelraCourseLandingScreen extends BaseScreen<Props> {
  protected override readonly offlineView = { showZelraDownloads: true };

  readonly #params = readParams(this.props.navigation);
  readonly #uid = this.#params.uid;

  protected override onScreenMount() {
    this.loadCourse();
    if (!this.props.data?.uid) this.props.readDownloadedCourse(this.#uid);
  }

  /** The phone's record of a course with downloads comes first. The course page completes it. */
  override componentDidUpdate({ data: before }: Props) {
    const { data } = this.props;
    if (data?.uid && !before?.uid) this.#openCourse(data);
  }

  readonly loadCourse = () => {
    const { data, currentGoal } = this.props;
    if (data?.uid) {
      // Use cached data at once; the course page updates when the response arrives.
      this.props.updateCourse(this.#uid, currentGoal?.uid);
      this.#openCourse(data);
      return;
    }
    this.load(
      () => this.#fetchCourse(),
      (course) => course === 'offline' && this.#findDownloads(),
    );
    this.props.prefetchLessons(this.#uid);
    preparePages();
  };

  async #fetchCourse() {
    const response = await this.props.fetchProgrammeDetails(this.#uid, this.props.currentGoal?.uid);
    if (response?.data.uid) return response.data;
    return (await isConnected()) ? undefined : 'offline';
  }

  #openCourse(course: Programme) {
    const { navigation } = this.props;
    const { slug, extraEventsData, isFromEducatorFreeClass } = this.#params;
    switch (courseDestination(course, activity, slug)) {
      case 'specialClass':
        navigationHelper.openSpecialClass(navigation, course, {
          replace: true,
          extraEventsData,
          isFromEducatorFreeClass,
        });
        break;
      case 'testSeries':
        this.#giveWayTo(() => navigationHelper.gotoTestSeriesDetailsScreen(course.uid));
        break;
      case 'batchGroup':
        this.#giveWayTo(() => navigationHelper.gotoBatchGroupDetailPage(navigation, course));
        break;
      default:
        this.#openCoursePage(course, course.isEnrolled);
    }
  }

  /** Closes this screen and opens one of the host app. Waits until this screen is in front. */
  #giveWayTo(openHostScreen: () => void) {
    this.whenFocused(() => {
      leaveRedirect(this.props.navigation);
      openHostScreen();
    });
  }

  #openCoursePage(course: Programme | string, isEnrolled: boolean) {
    const { navigation } = this.props;
    const { lesson_highlighted, ...params } = this.#params;
    const { extraEventsData, lessonId, isTestExperienceOptimisationExpEnabled } = params;
    const options = { replace: true, extraEventsData, lessonId, isTestExperienceOptimisationExpEnabled };
    if (isEnrolled) {
      navigationHelper.gotoZelraCourseEnrolledScreen(navigation, course, { ...options, lesson_highlighted });
    } else {
      navigationHelper.gotoZelraCourseUnenrolledScreen(navigation, course, options);
    }
  }

  /** Offline, the course page can still show downloaded lessons. */
  #findDownloads() {
    nativeHelper.getDownloadedLessonsForCourse(this.#uid, (entries) => {
      if (readList(entries).length === 0) this.updateStateToOffline(true);
      else this.#openCoursePage(this.#uid, true);
    });
  }

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline && this.state?.isOffline) this.loadCourse();
  }

  protected override renderScreen() {
    if (this.status === 'failed') return this.getFailureView(this.loadCourse, COURSE_FAILURE);
    // With cached data this screen is replaced at once, so skip the placeholder.
    return this.props.data?.uid ? null : <LoadingCourse />;
  }
}

/** Preloads the course pages' modules during the request. A load error is reported when the page opens. */
const preparePages = () =>
  Promise.allSettled([
    import('./ZelraSubscriptionCourseScreen'),
    import('./ZelraSubscriptionCourseUnenrolledScreen'),
  ]);

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
  data: selectCourse(state, readParams(navigation).uid),
});

export default connectScreen('ZelraCourseLandingScreen', mapState, actions, ZelraCourseLandingScreen);
