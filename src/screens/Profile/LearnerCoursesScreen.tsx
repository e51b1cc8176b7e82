import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Course from '@kovani/app/models/course/Course';
import type Programme from '@kovani/app/models/course/Programme';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { learnerCourses, learnerZelraCourses } from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readText } from '@kovani/platform/read';
import { LearnerCourseRow } from './learner/LearnerCourseRow';

const readParams = paramsReader('LearnerCourses', { username: required(readText), coursesType: readText });

type Params = ReturnType<typeof readParams>;

const listOf = ({ coursesType }: Params) => (coursesType === 'free' ? learnerCourses : learnerZelraCourses);

const actions = {
  refresh: (params: Params) => listOf(params).refresh(params.username),
  loadMore: (params: Params) => listOf(params).loadMore(params.username),
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  return { courses: listOf(params).select(state, params.username) };
}

/** A learner's free or subscription courses. */
class LearnerCoursesScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #params = readParams(this.props.navigation);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LEARNER_COURSES_SCREEN_LOAD);
    this.load(() => this.props.refresh(this.#params));
  }

  readonly #renderCourse = (course: Course | Programme) => (
    <LearnerCourseRow navigation={this.props.navigation} course={course} />
  );

  protected override renderScreen() {
    const { courses, refresh, loadMore } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList<Course | Programme>
          id="learner_courses"
          seperator
          paginate={courses}
          renderItem={this.#renderCourse}
          loadMore={() => loadMore(this.#params)}
          refreshing={this.status === 'refreshing'}
          onRefresh={() => this.refresh(() => refresh(this.#params))}
          renderEmpty={courses.loaded}
          emptyMsg="No courses found"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('LearnerCourses', mapState, actions, LearnerCoursesScreen);
