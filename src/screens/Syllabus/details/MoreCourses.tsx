/*
 * Draws the page's single scrolling list: the parent's header, then rows that courseRows builds
 * from the loaded courses and the filters. A row is a course card, the filter bar, a failure with
 * a retry, or a hint to change the filters, and #renderRow picks between them. The same rows
 * decide on the "More courses" title, the sticky row and the space at the bottom, so #rows keeps
 * its last result for them to share.
 */
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { FilterOptions, SyllabusCourse, SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Component } from 'react';
import { ChangeFiltersMessage } from './ChangeFiltersMessage';
import { CourseFilterBar } from './CourseFilterBar';
import { type CourseFilter, type CourseRow, courseRows } from './courseFilters';
import { SectionTitle } from './SectionTitle';
import { SyllabusCourseCard } from './SyllabusCourseCard';

interface Props
  extends Pick<
    PaginatedListProps<CourseRow>,
    'loadMore' | 'renderEmpty' | 'renderHeader' | 'refreshing' | 'onRefresh'
  > {
  readonly courses: PagedListState<SyllabusCourseItem>;
  readonly filters: FilterOptions;
  readonly isSubscribed: boolean;
  /** Requests the first page again with the same filters. */
  readonly onRetry: () => void;
  readonly onFilterPress: (filter: CourseFilter) => void;
  readonly onCoursePress: (courseUid: string) => void;
  readonly eventRedirection: EventRedirection;
}

/** A topic's filtered course list. It is the page's scroll view, so the rest of the page is its header. */
export class MoreCourses extends Component<Props> {
  /**
   * The inputs and result of the last courseRows call. It is not React state, since it derives
   * from the props and must not cause a render.
   */
  #drawn?: Pick<Props, 'courses' | 'filters'> & { readonly rows: readonly CourseRow[] };

  readonly #openCourse = ({ uid }: SyllabusCourse) => this.props.onCoursePress(uid);

  override render() {
    const { isSubscribed, loadMore, renderEmpty, refreshing, onRefresh } = this.props;
    return (
      <PaginatedList
        {...{ loadMore, renderEmpty, refreshing, onRefresh }}
        paginate={this.props.courses}
        rows={this.#rows()}
        renderItem={this.#renderRow}
        extraData={isSubscribed}
        // The header usually fills the first screen.
        initialNumToRender={2}
        header
        renderHeader={this.#renderHeader}
        stickyHeaderIndices={this.#showMoreCoursesSection ? FIRST_ROW : undefined}
        ListFooterComponentStyle={this.#bottomPadding()}
        renderCustomEmptyView={renderNoCourses}
      />
    );
  }

  /** The course rows and the other rows between them. */
  #rows() {
    const { courses, filters } = this.props;
    // Compares by identity, so the store has to replace these objects and not change them in
    // place. On the first render #drawn is undefined and the first test is already true, so the
    // second is not reached.
    if (courses !== this.#drawn?.courses || filters !== this.#drawn.filters) {
      this.#drawn = { courses, filters, rows: courseRows(courses, filters) };
    }
    return this.#drawn.rows;
  }

  get #showMoreCoursesSection(): boolean {
    return this.#rows().length > 0;
  }

  /** Bottom padding. Without it the page jumps when a filter leaves few courses, moving them off screen. */
  #bottomPadding() {
    const isFiltered = Object.values(this.props.filters).some(Boolean);
    // With a screen height of 800 and rows of 130, 3 rows leave 410 to fill; 7 rows take 910 and
    // the negative rest becomes 0. Rows that are not courses count with the same height, so this
    // is an estimate.
    const missing = deviceUtils.getScreenHeight() - this.#rows().length * ROW_HEIGHT;
    return isFiltered && { minHeight: Math.max(0, missing) };
  }

  readonly #renderHeader = () => (
    <>
      {this.props.renderHeader?.()}
      {this.#showMoreCoursesSection && <SectionTitle text="More courses" />}
    </>
  );

  readonly #renderRow = (row: CourseRow) => {
    // Read when a row is drawn. This function keeps its identity when isSubscribed changes, so the
    // list learns of that through extraData.
    const { isSubscribed, onFilterPress, onRetry, eventRedirection } = this.props;
    // Course rows are told apart by having a programme; the others go by uid.
    if ('programme' in row) {
      return (
        <SyllabusCourseCard
          data={row.programme}
          listType={isSubscribed ? 'MORE_COURSES_POST_SUBSCRIPTION' : 'MORE_COURSES_PRE_SUBSCRIPTION'}
          onPress={this.#openCourse}
          uiKey="syllabus_more_course_card"
          eventData={row.dataKey}
          eventRedirection={eventRedirection}
        />
      );
    }
    if (row.uid === 'filterOptions') return <CourseFilterBar filters={row.filters} onPress={onFilterPress} />;
    // Whatever uid is left gets this message, so a new kind of row needs its own branch above.
    if (row.uid !== 'failure') return <ChangeFiltersMessage />;
    return <FailureView text={this.props.courses.reason} onRetry={onRetry} />;
  };
}

/**
 * The header takes index 0 in the scroll view, so 1 is the first row. As a constant the prop stays
 * the same array between renders.
 */
const FIRST_ROW = [1];

/** The approximate height of a course row. */
const ROW_HEIGHT = scaledSize(130);

const renderNoCourses = () => (
  <EmptyStateCard
    iconName="courses"
    title="No courses yet"
    subTitle="Courses on this topic show here as soon as there are any."
  />
);
