import { getLevelName, OBJECTIVE } from '@kovani/app/models/topologyHelpers';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { selectList } from '@kovani/app/store/lists/paginatorState';
import { nodeCoursesKey, SORT_POPULAR, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { custombindActionCreators, customConnect } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { CoursesScreen, type CoursesScreenProps } from './CoursesScreen';
import { courseActions } from './courseActions';

const uidOf = ({ navigation }: ScreenProps) => readText(navigation.getParam('goalId'));

/** All recommended courses of a goal, or the trending ones of a topic. */
class RecommendedCoursesScreen extends CoursesScreen<CoursesScreenProps & ReturnType<typeof mapState>> {
  protected override onScreenMount() {
    super.onScreenMount();
    const { navigation, node, courses } = this.props;
    const isTopic = node && getLevelName(node.level) !== OBJECTIVE;
    navigation.setParams({ title: isTopic ? `Trending in ${node.name}` : 'Recommended courses' });
    if (courses.pageCount === 0) this.#loadNext();
  }

  readonly #loadNext = () => this.props.loadCourses(uidOf(this.props), SORT_POPULAR, true);

  override render() {
    if (this.state?.isOffline) return this.getOfflineView();
    return (
      <ScreenWrapper>
        {this.renderCourses(this.props.courses, { loadMore: this.#loadNext })}
        {this.state?.showLoginModal && this._renderLoginModal()}
      </ScreenWrapper>
    );
  }
}

const mapState = (state: RootState, props: ScreenProps) => {
  const uid = uidOf(props);
  return {
    user: selectUser(state),
    node: selectTopologyNode(state, uid),
    courses: selectList(state, 'topologyNodeCourses', nodeCoursesKey(uid)),
  };
};

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(courseActions, dispatch, 'GoalRecommendedCourses'),
  'GoalRecommendedCourses',
)(withKvTheme(RecommendedCoursesScreen));
