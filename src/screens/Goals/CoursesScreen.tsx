import type Course from '@kovani/app/models/course/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { LibraryType } from '@kovani/app/store/slices/profile';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { downloadHelper, onHostEvent } from '@kovani/platform/host';
import type { courseActions } from './courseActions';

export type CoursesScreenProps = BaseScreenProps & BoundActionCreators<typeof courseActions>;

/** The base class of screens that list free courses; handles opening, saving and downloading. */
export abstract class CoursesScreen<
  Props extends CoursesScreenProps = CoursesScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends BaseScreen<Props, State> {
  /** The library sections changed from this screen. */
  protected readonly changedLibraries = new Set<LibraryType>();

  protected override onScreenMount() {
    this.addSubscriptions(
      onHostEvent('onCourseSave', () => {
        this.changedLibraries.add(T.STORY_TYPE_COURSE);
      }),
    );
  }

  protected override onScreenUnmount() {
    for (const type of this.changedLibraries) this.props.refreshLibrary(type);
  }

  protected readonly openCourse = (course: Course) => {
    navigationHelper.gotoCourse(this.props.navigation, course);
    this.onCourseOpened?.(course);
  };

  protected onCourseOpened?(course: Course): void;

  protected readonly saveCourse = (course: Course) => {
    if (!this.checkSignedIn()) return;
    this.changedLibraries.add(T.STORY_TYPE_COURSE);
    this.props.toggleCourse(course);
  };

  protected readonly downloadCourse = ({ uid }: Course) => {
    // The host reports progress through events, so the callback is unused.
    downloadHelper.downloadCourse?.(uid, () => {});
  };

  /** The courses of one list, one below the other. */
  protected renderCourses(courses: PagedListState<Course>, list: Partial<PaginatedListProps<Course>>) {
    return (
      <PaginatedList
        id="topic_courses"
        paginate={courses}
        renderItem={this.#renderCourse}
        seperator
        renderEmpty
        emptyMsg="No courses found"
        {...list}
      />
    );
  }

  readonly #renderCourse = (course: Course) => (
    <CourseCard
      isNewCourseCard
      showTopologySaveButton
      isDownloadCourseCard
      course={course}
      onPress={this.openCourse}
      onBookmarkPress={this.saveCourse}
      onDownloadPress={this.downloadCourse}
    />
  );
}
