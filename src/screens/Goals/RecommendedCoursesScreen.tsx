import { readText } from '@kovani/platform/read';
import { getLevelName, OBJECTIVE } from '../../models/topologyHelpers';
import type { ScreenProps } from '../../navigation/types';
import { selectList } from '../../store/paginatorState';
import { nodeCoursesKey, SORT_POPULAR, selectTopologyNode } from '../../store/slices/topology';
import { selectUser } from '../../store/slices/user';
import type { RootState } from '../../store/store';
import { custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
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
