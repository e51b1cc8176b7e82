import { SEE_ALL_CLASSES_SCREEN } from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  type AppliedFilters,
  type EducatorCourseItem,
  educatorCoursesAndFilters,
  loadUserBasicInfo,
  selectOverview,
} from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { CourseCard } from '@kovani/app/ui-components/composite/CourseCard/CourseCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { DEFAULT_EVENT_VALUE as NA } from '@kovani/app/utils/constants';
import { readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { openBatch } from './educator/courseActions';
import {
  catalogueFields,
  isTopicLevelFilteringExpActive,
  readLinkFilters,
  specialClassFilters,
} from './educator/courseFilters';
import { NoClassesComponent } from './educator/emptyStates';
import { FilterChips } from './educator/FilterChips';
import { ZelraCondensedCourseCard } from './ZelraCondensedCourseCard';

const readParams = paramsReader('ProfileCourses', { username: required(readText) });

const actions = {
  handleEvent,
  loadUserBasicInfo: (username: string, goalUid?: string) => quietly(loadUserBasicInfo(username, goalUid)),
  fetchEducatorCoursesAndFilters: educatorCoursesAndFilters.refresh,
  resetEducatorCourses: educatorCoursesAndFilters.reset,
  loadMore: educatorCoursesAndFilters.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { username } = readParams(navigation);
  return {
    data: selectOverview(state, username),
    currentGoal: selectPageGoal(state, navigation),
    courses: educatorCoursesAndFilters.select(state, username, 'allCourses'),
    isByTopic: isTopicLevelFilteringExpActive(state),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** All of an educator's courses, classes and batches, with filters. */
class ProfileCoursesScreen extends BaseScreen<Props> {
  readonly #username = readParams(this.props.navigation).username;
  readonly #handleEvent = eventReporter(this, 'ProfileCourses');
  #filters = readLinkFilters(this.props.navigation.state.params);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PROFILE_COURSES_LIST_SCREEN_LOAD);
    this.props.resetEducatorCourses(this.#username, 'allCourses');
    this.#load();
  }

  readonly #load = () => {
    const { data, currentGoal, loadUserBasicInfo } = this.props;
    if (data) this.#setTitle();
    else loadUserBasicInfo(this.#username, currentGoal?.uid);
    this.#apply(this.#filters);
  };

  override componentDidUpdate(previous: Props) {
    if (!previous.data && this.props.data) this.#setTitle();
  }

  #setTitle() {
    const { navigation, data, isByTopic } = this.props;
    navigation.setParams({
      educatorName: `${isByTopic ? 'by' : 'Courses by'} ${inserted(data?.name ?? '')}`,
    });
  }

  readonly #apply = (filters: AppliedFilters) => {
    this.#filters = filters;
    const { fetchEducatorCoursesAndFilters: fetch, isByTopic } = this.props;
    return this.load(() => fetch(this.#username, 'allCourses', filters, isByTopic));
  };

  readonly #renderItem = (item: EducatorCourseItem) => {
    const { navigation, currentGoal } = this.props;
    const reported = { eventData: item.dataKey, eventRedirection: this.#handleEvent };
    if (item.type === 'collection') {
      return (
        <CourseCard
          {...reported}
          hideEducator
          course={item.course}
          uiKey="profile_free_course"
          onPress={(course) => navigationHelper.gotoCourse(navigation, course)}
        />
      );
    }
    if (item.type === 'batches') {
      const open = () =>
        openBatch(navigation, item.course, [currentGoal?.uid || NA, currentGoal?.name || NA]);
      return (
        <ZelraCondensedCourseCard
          {...reported}
          renderBreadcrumbs
          showMultipleEducators
          course={item.course}
          uiKey="profile_batch_course"
          onPress={open}
        />
      );
    }
    const open = () => navigationHelper.gotoZelraSalesCourseV1(navigation, item.course);
    return (
      <ZelraCondensedCourseCard
        {...reported}
        renderBreadcrumbs
        hideEducator
        course={item.course}
        uiKey="profile_zelra_course"
        onPress={open}
      />
    );
  };

  #renderBody() {
    const { courses, isByTopic, currentGoal, loadMore } = this.props;
    if (this.status === 'failed') return <FailureView onRetry={this.#load} />;
    if (this.status === 'loading')
      return [1, 2, 3].map((key) => <ZelraCondensedCourseCard key={key} dummy />);
    if (isByTopic && courses.results.length === 0 && !courses.next) {
      return (
        <NoClassesComponent
          isBig
          mainText="No classes found"
          secondaryText="No classes found for the filters you have applied"
          handleEvent={this.#handleEvent}
          resetFilters={() => this.#apply(specialClassFilters(currentGoal?.uid))}
        />
      );
    }
    return (
      <PaginatedList
        id="profile_courses"
        seperator
        keyProperty="course.uid"
        paginate={courses}
        renderItem={this.#renderItem}
        loadMore={() => loadMore(this.#username, 'allCourses', this.#filters, isByTopic)}
        renderEmpty
        emptyMsg="No courses found"
      />
    );
  }

  protected override renderScreen() {
    const { courses, data, currentGoal, isByTopic } = this.props;
    const eventFields = { ...catalogueFields(data, currentGoal), currentScreen: SEE_ALL_CLASSES_SCREEN };
    return (
      <ScreenWrapper>
        {courses.extra && (
          <FilterChips
            {...courses.extra}
            {...{ isByTopic, eventFields }}
            handleEvent={this.#handleEvent}
            onApply={this.#apply}
          />
        )}
        {this.#renderBody()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ProfileCourses', mapState, actions, ProfileCoursesScreen);
