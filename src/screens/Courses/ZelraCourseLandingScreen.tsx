import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type Programme from '@kovani/app/models/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import {
  fetchLessonsWithoutPagination,
  fetchProgrammeDetails,
  selectCourse,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readFlag, readList, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { COURSE_FAILURE, LoadingCourse } from './LoadingCourse';

const actions = { fetchLessonsWithoutPagination, fetchProgrammeDetails };

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly data?: Programme;
  readonly currentGoal: CurrentGoal | null;
}

interface State extends BaseScreenState {
  readonly hasFailed?: boolean;
}

/** Where links and cards lead: finds out whether the learner takes the course, and gives way to its page. */
class ZelraCourseLandingScreen extends BaseScreen<Props, State> {
  override state: State = {};

  readonly #params = getAppropriateParams(this.props) ?? {};
  readonly #uid = readText(this.#params.uid);

  protected override onScreenMount() {
    this.load();
  }

  readonly load = () => {
    const { data, currentGoal } = this.props;
    this.setState({ hasFailed: false });
    const request = this.props.fetchProgrammeDetails(this.#uid, currentGoal?.uid);
    this.props.fetchLessonsWithoutPagination(this.#uid);
    // What the store holds is shown at once; the page follows what the servers say of it.
    if (data) this.#goOn(data);
    else {
      preparePages();
      this.whenResolved(request, (answer) => {
        if (answer && this.props.data) this.#goOn(this.props.data);
        else this.#findDownloads();
      });
    }
  };

  #goOn(course: Programme | string, isEnrolled = typeof course === 'string' || course.isEnrolled) {
    const { navigation } = this.props;
    const events = readRecord(this.#params.extraEventsData);
    const lessonId = readOptionalText(this.#params.lessonId) ?? null;
    const isTestLook = readFlag(this.#params.isTestExperienceOptimisationExpEnabled);
    const replaces = [course, false, true, events] as const;
    if (isEnrolled) {
      const item = readRecord(this.#params.lesson_highlighted);
      const page = [...replaces, item, lessonId, false, isTestLook] as const;
      navigationHelper.gotoZelraCourseEnrolledScreen(navigation, ...page);
    } else {
      navigationHelper.gotoZelraCourseUnenrolledScreen(navigation, ...replaces, lessonId, isTestLook);
    }
  }

  /** Without a connection the course's page still has what was downloaded of it. */
  #findDownloads() {
    this.checkInternetConnection((isOnline) => {
      if (isOnline) {
        this.setState({ hasFailed: true });
        return;
      }
      nativeHelper.getDownloadedLessonsForCourse(this.#uid, (entries) => {
        if (readList(entries).length === 0) this.updateStateToOffline(true);
        else this.#goOn(this.#uid);
      });
    });
  }

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline && this.state.isOffline) this.load();
  }

  override render() {
    const { isOffline, hasFailed } = this.state;
    if (isOffline) return this.getOfflineView(this.props.navigation, { showZelraDownloads: true });
    if (hasFailed) return this.getFailureView(this.load, COURSE_FAILURE);
    // With the course at hand its page takes this one's place at once.
    return this.props.data ? null : <LoadingCourse />;
  }
}

/** Their code is read while the servers answer. A page that fails here says so itself when it is opened. */
const preparePages = () =>
  Promise.allSettled([
    import('./ZelraSubscriptionCourseScreen'),
    import('./ZelraSubscriptionCourseUnenrolledScreen'),
  ]);

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectCurrentGoal(state),
  data: selectCourse(state, readText(navigation.getParam('uid'))),
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'ZelraCourseLandingScreen'),
  'ZelraCourseLandingScreen',
)(withKvTheme(ZelraCourseLandingScreen));
