/*
 * Gives course list screens one way to draw a paged list of courses and one way to open a course
 * from it. A tap on a card reaches openCourse, which navigates first and then calls the
 * onCourseOpened hook if the subclass has one. Subclasses hand their own paged list, plus any list
 * props they need, to renderCourses.
 */
import type Course from '@kovani/app/models/course/Course';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import type { courseActions } from './courseActions';

export type CoursesScreenProps = BaseScreenProps & BoundActionCreators<typeof courseActions>;

/** The base class of screens that list free courses. */
export abstract class CoursesScreen<
  Props extends CoursesScreenProps = CoursesScreenProps,
  State extends BaseScreenState = BaseScreenState,
> extends BaseScreen<Props, State> {
  /**
   * An arrow field, so that it keeps its this when a card calls it as a plain onPress callback.
   */
  protected readonly openCourse = (course: Course) => {
    navigationHelper.gotoCourse(this.props.navigation, course);
    this.onCourseOpened?.(course);
  };

  protected onCourseOpened?(course: Course): void;

  /** The courses of one list, one below the other. */
  protected renderCourses(courses: PagedListState<Course>, list: Partial<PaginatedListProps<Course>>) {
    // The caller's props are spread last, so they win over the defaults above them, such as the id
    // or the empty message.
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
    />
  );
}
