/*
 * Lists the popular courses of one node, with a title that depends on whether the node is a goal
 * or a topic. The list lives in the store under the node's uid, so pages that another screen has
 * already loaded appear at once. Further pages are requested as the list asks for them, and each
 * opened course is reported to analytics.
 */
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import type Course from '@kovani/app/models/course/Course';
import { getLevelName, OBJECTIVE } from '@kovani/app/models/topology/topologyHelpers';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { SORT_POPULAR, selectTopologyNode, topologyNodeCourses } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readText } from '@kovani/platform/read';
import { CoursesScreen, type CoursesScreenProps } from './CoursesScreen';
import { courseActions } from './courseActions';

const readParams = paramsReader('GoalRecommendedCourses', { goalId: readText });

/**
 * Shared by mapState and #loadNext, so the list that is shown and the list that is requested
 * belong to the same node.
 */
const uidOf = ({ navigation }: ScreenProps) => readParams(navigation).goalId;

/** All recommended courses of a goal, or the trending ones of a topic. */
class RecommendedCoursesScreen extends CoursesScreen<CoursesScreenProps & ReturnType<typeof mapState>> {
  protected override onScreenMount() {
    const { navigation, node, courses } = this.props;
    // Without a node in the store this is undefined, so the title falls back to "Recommended
    // courses". The title is set once, at mount, and doesn't follow a node that arrives later.
    const isTopic = node && getLevelName(node.level) !== OBJECTIVE;
    navigation.setParams({ title: isTopic ? `Trending in ${node.name}` : 'Recommended courses' });
    // Only an untouched list needs a request here. With a pageCount of 1 the first page is already
    // shown, and asking again would load the second page too early.
    if (courses.pageCount === 0) this.#loadNext();
  }

  protected override onCourseOpened(course: Course) {
    const { currentGoal } = this.props;
    courseAnalytics.sendCourseViewed(currentGoal?.uid, currentGoal?.name, course);
  }

  /**
   * Also fetches the first page: 'loadMore' is used for the request at mount and for those of the
   * list.
   */
  readonly #loadNext = () => this.props.loadCourses(uidOf(this.props), SORT_POPULAR, 'loadMore');

  protected override renderScreen() {
    return (
      <ScreenWrapper>{this.renderCourses(this.props.courses, { loadMore: this.#loadNext })}</ScreenWrapper>
    );
  }
}

const mapState = (state: RootState, props: ScreenProps) => {
  const uid = uidOf(props);
  return {
    user: selectUser(state),
    currentGoal: selectPageGoal(state, props.navigation),
    node: selectTopologyNode(state, uid),
    courses: topologyNodeCourses.select(state, uid),
  };
};

export default connectScreen('GoalRecommendedCourses', mapState, courseActions, RecommendedCoursesScreen);
