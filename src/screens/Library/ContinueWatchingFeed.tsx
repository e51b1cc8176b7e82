import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import type Course from '@kovani/app/models/course/Course';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { continueWatching, discontinue } from '@kovani/app/store/slices/profile';
import { selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import type { BoundActionCreators } from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  type EventRedirection,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { openCourse } from './openItem';

export const feedActions = {
  discontinue,
  loadCourses: continueWatching.load,
  loadMore: continueWatching.loadMore,
  resetCourses: continueWatching.reset,
  handleEvent,
};

export const mapFeedState = (state: RootState) => ({
  continueWatching: continueWatching.select(state),
  libraryVariation: selectVariation(state, EXPERIMENT_KEYS.MY_LIBRARY_AND_DOWNLOADS),
});

type FeedProps = BaseScreenProps & BoundActionCreators<typeof feedActions> & ReturnType<typeof mapFeedState>;

const MENU = [T.REMOVE];

/** The base class of screens that list started courses with their download state. */
export abstract class ContinueWatchingFeed<
  Props extends FeedProps = FeedProps,
  State extends BaseScreenState = BaseScreenState,
> extends BaseScreen<Props, State> {
  protected abstract readonly handleEvent: EventRedirection;

  protected readonly openCourse = (course: Course) => {
    const isInControlGroup = this.props.libraryVariation === EXPERIMENT_KEYS.CONTROL_VARIATION;
    analyticsSender.sendMyLibraryTapCourseEvent(course.uid, 'Continue Learning', isInControlGroup);
    openCourse(this.props.navigation, course);
  };

  readonly #loadMore = () => this.props.loadMore();
  readonly #remove = (course: Course) => this.props.discontinue(course.uid);

  readonly #renderCourse = (course: Course) => (
    <CourseCard
      isNewCourseCard
      isContinueLearningCourseCard
      isDownloadCourseCard={deviceUtils.isAndroid()}
      showTopologySaveButton
      showMenu
      options={MENU}
      course={course}
      onPress={this.openCourse}
      onRemove={this.#remove}
      uiKey="course_card"
      eventData={course.dataKey}
      eventRedirection={this.handleEvent}
    />
  );

  protected renderCourses(props?: PaginatedListProps<Course>) {
    return (
      <PaginatedList
        id="continue_watching"
        paginate={this.props.continueWatching}
        loadMore={this.#loadMore}
        renderItem={this.#renderCourse}
        seperator
        {...props}
      />
    );
  }
}
