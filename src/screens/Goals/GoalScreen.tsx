import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type CourseList from '@kovani/app/models/CourseList';
import type TopologyNodeDetails from '@kovani/app/models/TopologyNodeDetails';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { getGoalLanguages } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { readText } from '@kovani/platform/read';
import { toggleGoalList } from './courseActions';
import { INITIAL_STATE, NodeScreen, nodeActions, selectNode } from './NodeScreen';

const actions = { ...nodeActions, getGoalLanguages, toggleGoalList };

/** How many screens a flow has opened whose last one shows a goal. */
const FLOW_LENGTH = 4;

type Props = BaseScreenProps & BoundActionCreators<typeof actions> & ReturnType<typeof mapState>;

/** What there is to learn for a goal. */
class GoalScreen extends NodeScreen<Props> {
  override state = INITIAL_STATE;

  protected override readonly source = 'Goal Screen';
  protected override readonly coursesHeading = { icon: 'like', text: 'Recommended' };
  protected override readonly canDownload = false;

  protected override onScreenMount() {
    super.onScreenMount();
    if (this.props.showLanguageNotice) this.props.getGoalLanguages(this.props.uid);
  }

  protected override showNode({ name, icon }: TopologyNodeDetails) {
    this.props.navigation.setParams({ title: name, icon });
  }

  protected override load() {
    return this.loadParts();
  }

  protected override getTopicsTitle() {
    return 'Topics';
  }

  protected override hasLists() {
    return this.listsVariation !== EXPERIMENT_KEYS.CONTROL_VARIATION;
  }

  protected override toggleList(list: CourseList) {
    this.props.toggleGoalList(list);
  }

  /** The cross leaves the whole flow. */
  protected override goBack() {
    const { navigation } = this.props;
    const isInFlow = getAppropriateParams(this.props)?.showCross === true;
    if (isInFlow && navigation.pop(FLOW_LENGTH)) analyticsSender.sendScreenClose(navigation);
    else super.goBack();
  }
}

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  ...selectNode(state, readText(navigation.getParam('goalId'))),
  showLanguageNotice: state.topology.showLanguageNoticeInGoal,
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'RevampedNewGoal'),
  'RevampedNewGoal',
)(withKvTheme(GoalScreen));
