/*
 * Shows one course list with its header and a paginated list of its courses. On mounting it resets
 * the courses kept for this uid, then loads the list's details, and the courses follow once those
 * are in. The educators are loaded separately, as only their total is used. The store keeps all of
 * this by uid, so the same list opened twice in the stack shares one entry. Presses on a course
 * lead to one of three pages, depending on the course's flags.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Course from '@kovani/app/models/course/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { siteUrl } from '@kovani/app/navigation/operations/urls';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectMarked } from '@kovani/app/store/marks';
import {
  getListDetail,
  listCourses,
  listEducators,
  removeCourseFromThisList,
  saveList,
  selectListDetail,
} from '@kovani/app/store/slices/lists';
import { selectUser, selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { ListHeader } from './ListHeader';

/**
 * A list can't be shown without its uid, so it is the one required param.
 */
const readParams = paramsReader('List', {
  uid: required(readText),
  isFromMyLibrary: readFlag,
  analyticsExtraData: readRecord,
});

const actions = {
  getListDetail,
  loadEducators: listEducators.refresh,
  loadCourses: listCourses.load,
  loadMoreCourses: listCourses.loadMore,
  resetCourses: listCourses.reset,
  saveList,
  removeCourseFromThisList,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A course list: its details, author and courses. */
class ListScreen extends BaseScreen<Props> {
  /**
   * Read once, so that loads, saves and removals all work on the same store entry.
   */
  readonly #uid = readParams(this.props.navigation).uid;

  protected override onScreenMount() {
    const { navigation, resetCourses } = this.props;
    // Comes before any load, because the store may still hold courses from an earlier visit to
    // this list.
    resetCourses(this.#uid);
    analyticsSender.updateSourceMeta(this.#uid);
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LIST_SCREEN_LOAD);
    this.addSubscriptions(
      // The same list may have been opened on top of this one and closed before its courses loaded.
      navigation.addListener('focus', () => {
        // The screen can gain focus before its details are in. The courses are then left to the
        // callback in #load.
        if (this.status === 'loaded') this.props.loadCourses(this.#uid);
      }),
    );
    this.#load();
  }

  /**
   * Serves as the first load and as the retry of the failure view, so it must be able to run
   * again.
   */
  readonly #load = () => {
    const { navigation, getListDetail, loadEducators } = this.props;
    loadEducators(this.#uid);
    this.load(
      () => getListDetail(this.#uid),
      () => {
        // Set only now because #share does nothing until there is a list.
        navigation.setParams({ onShare: this.#share });
        this.props.loadCourses(this.#uid);
      },
    );
  };

  readonly #loadMore = () => this.props.loadMoreCourses(this.#uid);

  /**
   * Takes the list from the props when called, so a param set once still shares the current name
   * and description.
   */
  readonly #share = () => {
    const { list } = this.props;
    if (!list) return;
    const { uid, slug, name, description } = list;
    openInHost('share', 'List', uid, 'List', siteUrl`/list/${slug}/${uid}`, name, description);
  };

  readonly #saveList = () => {
    const { list, saveList } = this.props;
    // Passes on whether the list is saved before the press, from which the action can tell saving
    // from unsaving.
    if (list) saveList(this.#uid, list.isSaved);
  };

  /**
   * Removing a course may take away the last one by its educator, so the educator total is fetched
   * again, but only if the removal brought a response.
   */
  readonly #removeCourse = ({ uid }: Course) =>
    this.whenResolved(this.props.removeCourseFromThisList(this.#uid, uid), (response) => {
      if (response) this.props.loadEducators(this.#uid);
    });

  readonly #openCourse = (course: Course) => {
    const { navigation, libraryVariation } = this.props;
    // The tap is reported only when the list was opened from the library, and before navigating
    // away.
    if (readParams(navigation).isFromMyLibrary) {
      const isInControlGroup = libraryVariation === EXPERIMENT_KEYS.CONTROL_VARIATION;
      analyticsSender.sendMyLibraryTapCourseFromListEvent(course.uid, this.#uid, isInControlGroup);
    }
    // This check comes first, so enrolment and subscription matter only for Zelra courses. Of
    // those, a course with either flag takes the second way and the rest take the third.
    if (!course.forZelra) {
      navigationHelper.gotoCourse(navigation, course, readParams(navigation).analyticsExtraData);
    } else if (course.isEnrolled || course.forSubscription) {
      navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'My Enrollments');
    } else {
      navigationHelper.gotoZelraSalesCourse(navigation, course);
    }
  };

  protected override renderScreen() {
    // The empty message is tied to courses.loaded, so 'No Courses found' doesn't show while the
    // courses are still on their way.
    const { list, courses, educatorCount, user } = this.props;
    // Checked before the missing list, since a failed load can leave no list and the loader would
    // then hide the way to retry.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // The list comes from the store and the status from the screen, so both are needed before the
    // header can be drawn.
    if (this.status === 'loading' || !list) return this.getLoader();
    return (
      <ScreenWrapper>
        <PaginatedList
          id="list_with_courses"
          header
          seperator
          paginate={courses}
          renderHeader={() => (
            <ListHeader
              list={list}
              user={user}
              educatorCount={educatorCount}
              saveButtonLabel={list.isSaved ? 'Saved' : 'Save List'}
              onSaveButtonPress={this.#saveList}
            />
          )}
          renderItem={this.#renderCourse}
          renderEmpty={courses.loaded}
          emptyMsg="No Courses found"
          loadMore={this.#loadMore}
        />
      </ScreenWrapper>
    );
  }

  readonly #renderCourse = (course: Course) => {
    // Only the list's author gets the menu for removing a course. The username must also be
    // non-empty, or a missing user and a missing list would match as undefined.
    const { list, user } = this.props;
    return (
      <CourseCard
        isNewCourseCard
        showTopologySaveButton
        course={course}
        showMenu={Boolean(user?.username) && user?.username === list?.author.username}
        options={MENU}
        onPress={this.#openCourse}
        onRemoveFromList={this.#removeCourse}
      />
    );
  };
}

/**
 * Kept outside the class, so each render passes the cards the same array.
 */
const MENU = [T.REMOVE_FROM_LIST];

/**
 * An unknown educator total becomes 0, which hides the figure in ListHeader. Left undefined, it
 * would be shown there as 1.
 */
const mapState = (state: RootState, props: ScreenProps) => {
  const { uid } = readParams(props.navigation);
  return {
    user: selectUser(state),
    libraryVariation: selectVariation(state, EXPERIMENT_KEYS.MY_LIBRARY_AND_DOWNLOADS),
    list: selectMarked(state, selectListDetail(state, uid)),
    courses: listCourses.select(state, uid),
    educatorCount: listEducators.select(state, uid).total ?? 0,
  };
};

export default connectScreen('List', mapState, actions, ListScreen);
