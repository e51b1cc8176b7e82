import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import Course from '@kovani/app/models/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { siteAddress } from '@kovani/app/navigation/operations/addresses';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import {
  bookmarkListCourseItem,
  getListCourses,
  getListDetail,
  getListEducators,
  removeCourseFromThisList,
  resetListCoursesData,
  saveList,
  selectListCourses,
  selectListDetail,
  selectListEducators,
} from '@kovani/app/store/slices/lists';
import { bookmarkEducatorListItem, getLibrary } from '@kovani/app/store/slices/profile';
import { bookmarkTopologyListItem } from '@kovani/app/store/slices/topology';
import { selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onHostEvent } from '@kovani/platform/host';
import { readPath, readRecord, readText } from '@kovani/platform/read';
import { ListHeader } from './ListHeader';

const uidOf = ({ navigation }: ScreenProps) => readText(navigation.getParam('uid'));

const actions = {
  getListDetail,
  getListCourses,
  getListEducators,
  resetListCoursesData,
  saveList,
  removeCourseFromThisList,
  bookmarkListCourseItem,
  toggleBookmarkItem,
  getLibrary,
  bookmarkEducatorListItem,
  bookmarkTopologyListItem,
};

type Props = BaseScreenProps & BoundActionCreators<typeof actions> & ReturnType<typeof mapState>;

interface State extends BaseScreenState {
  readonly details: 'loading' | 'loaded' | 'failed';
}

/** One list: what it is, who made it, and its courses. */
class ListScreen extends BaseScreen<Props, State> {
  override state: State = { details: 'loading' };

  readonly #uid = uidOf(this.props);
  #refreshMyLibrary = false;
  #refreshMyLibraryLists = false;

  protected override onScreenMount() {
    const { navigation, resetListCoursesData, bookmarkListCourseItem } = this.props;
    resetListCoursesData(this.#uid);
    analyticsSender.updateSourceMeta(this.#uid);
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LIST_SCREEN_LOAD);
    this.addSubscriptions(
      onHostEvent('onCourseSave', ({ courseSavedUID = '' }) => {
        bookmarkListCourseItem(this.#uid, courseSavedUID);
        this.#refreshMyLibrary = true;
      }),
      // The same list may have been opened above this one, and left before its courses came.
      navigation.addListener('focus', () => {
        if (this.state.details === 'loaded') this.props.getListCourses(this.#uid);
      }),
    );
    this.#load();
  }

  protected override onScreenUnmount() {
    const { getLibrary } = this.props;
    if (this.#refreshMyLibrary) getLibrary(T.STORY_TYPE_COURSE, true, true);
    if (this.#refreshMyLibraryLists) getLibrary(T.STORY_TYPE_LIST, true, true);
  }

  readonly #load = () => {
    const { navigation, getListDetail, getListEducators } = this.props;
    this.setState({ details: 'loading' });
    getListEducators(this.#uid);
    this.whenResolved(getListDetail(this.#uid), (answer) => {
      this.setState({ details: answer ? 'loaded' : 'failed' });
      if (!answer) return;
      navigation.setParams({ onShare: this.#share });
      this.#loadCourses();
    });
  };

  readonly #loadCourses = () => this.props.getListCourses(this.#uid, true);

  readonly #share = () => {
    const { list } = this.props;
    if (!list) return;
    const { uid, slug, name, description } = list;
    openInHost('share', 'List', uid, 'List', siteAddress`/list/${slug}/${uid}`, name, description);
  };

  readonly #saveList = async () => {
    const { navigation, list, saveList } = this.props;
    if (!list || !(await saveList(this.#uid, list.isSaved))) return;
    this.#refreshMyLibraryLists = true;
    const topicUid = readText(navigation.getParam('topologyListsUID'));
    const educator = readText(navigation.getParam('educatorUsername'));
    if (topicUid) this.props.bookmarkTopologyListItem(topicUid, this.#uid, !list.isSaved);
    else if (educator) this.props.bookmarkEducatorListItem(educator, this.#uid, !list.isSaved);
  };

  readonly #saveCourse = (course: Course, storyType: number) => {
    if (!this.checkSignedIn()) return;
    const { goalUid, toggleBookmarkItem } = this.props;
    this.#refreshMyLibrary = true;
    toggleBookmarkItem(course, storyType, goalUid, bookmarkListCourseItem(this.#uid, course.uid));
  };

  readonly #removeCourse = ({ uid }: Course) => this.props.removeCourseFromThisList(this.#uid, uid);

  readonly #openCourse = (course: Course) => {
    const { navigation } = this.props;
    if (!course.forZelra) {
      const extra = readRecord(navigation.getParam('analyticsExtraData'));
      navigationHelper.gotoCourse(navigation, course, extra);
    } else if (course.isEnrolled || course.forSubscription) {
      navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'My Enrollments');
    } else {
      navigationHelper.gotoZelraSalesCourse(navigation, course);
    }
  };

  override render() {
    const { list, listCourses, listEducators, user } = this.props;
    const { details, isOffline, showLoginModal } = this.state;
    if (isOffline) return this.getOfflineView();
    if (details === 'failed') return this.getFailureView(this.#load);
    if (details === 'loading' || !list) return this.getLoader();
    return (
      <ScreenWrapper>
        <PaginatedList
          id="list_with_courses"
          header
          seperator
          paginate={listCourses}
          keyProperty="course.uid"
          renderHeader={() => (
            <ListHeader
              list={list}
              user={user}
              educatorCount={listEducators.total ?? 0}
              saveButtonLabel={list.isSaved ? 'Saved' : 'Save List'}
              onSaveButtonPress={this.#saveList}
            />
          )}
          renderItem={this.#renderCourse}
          renderEmpty={listCourses.loaded}
          emptyMsg="No Courses found"
          loadMore={this.#loadCourses}
        />
        {showLoginModal && this._renderLoginModal()}
      </ScreenWrapper>
    );
  }

  readonly #renderCourse = (row: unknown) => {
    const { list, user } = this.props;
    return (
      <CourseCard
        isNewCourseCard
        showTopologySaveButton
        course={new Course(readPath(row, 'course'))}
        showMenu={Boolean(user?.username) && user?.username === list?.author.username}
        options={MENU}
        onPress={this.#openCourse}
        onBookmarkPress={this.#saveCourse}
        onRemoveFromList={this.#removeCourse}
      />
    );
  };
}

const MENU = [T.REMOVE_FROM_LIST];

const mapState = (state: RootState, props: ScreenProps) => {
  const uid = uidOf(props);
  return {
    user: selectUser(state),
    goalUid: selectLaunchProperties(state).user_default_goal_id,
    list: selectListDetail(state, uid),
    listCourses: selectListCourses(state, uid),
    listEducators: selectListEducators(state, uid),
  };
};

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'List'),
  'List',
)(withKvTheme(ListScreen));
