/*
 * Shows a goal on top of the shared node page, adding a preferences row, the saving of lists and a
 * way out of the flow that led here. The base class drives mounting, loading and rendering, and
 * calls the overrides here for the title, the sections and the experiment's lists. The mount step
 * publishes a close handler through the navigation params, so the header can leave the whole flow
 * at once.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type CourseList from '@kovani/app/models/course/CourseList';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { saveList } from '@kovani/app/store/slices/lists';
import { getGoalLanguages } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import type { ReactNode } from 'react';
import type { Loading } from './courseActions';
import { INITIAL_STATE, NodeScreen, nodeActions, selectNode } from './NodeScreen';
import { PreferencesRow } from './PreferencesRow';
import type { Section } from './sections';

const readParams = paramsReader('RevampedNewGoal', { goalId: required(readText) });

const actions = { ...nodeActions, getGoalLanguages, saveList };

/** The number of screens in the flow that ends on a goal. */
const FLOW_LENGTH = 4;

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A goal's topics and courses. */
class GoalScreen extends NodeScreen<Props> {
  override state = INITIAL_STATE;

  protected override readonly source = 'Goal Screen';
  protected override readonly coursesHeading = { icon: 'like', text: 'Recommended' } as const;
  protected override readonly canDownload = false;

  protected override onScreenMount() {
    // The base class publishes the search handler and starts the loading; what follows only adds
    // to that.
    super.onScreenMount();
    this.props.navigation.setParams({ onClose: this.#leaveFlow });
    if (this.props.showLanguageNotice) this.props.getGoalLanguages(this.props.uid);
  }

  protected override showNode({ name, icon }: TopologyNodeDetails) {
    this.props.navigation.setParams({ title: name, icon });
  }

  /**
   * The node promise isn't needed: hasLists depends on the experiment variation alone, so the
   * parts can be requested without waiting for the node.
   */
  protected override loadSections(how: Loading) {
    return this.loadParts(how);
  }

  protected override getTopicsTitle() {
    return 'Topics';
  }

  protected override hasLists() {
    return this.listsVariation !== EXPERIMENT_KEYS.CONTROL_VARIATION;
  }

  protected override readonly saveList = ({ uid, isSaved }: CourseList) => {
    // Nothing is sent unless checkSignedIn returns true. The list's current isSaved value goes
    // along with its uid.
    if (this.checkSignedIn()) this.props.saveList(uid, isSaved);
  };

  protected override getSections(): readonly Section[] {
    const { node, user } = this.props;
    // The row needs a node that offers onboarding and a user who isn't anonymous. While the node
    // is missing the value is undefined, and the base sections are used unchanged.
    const hasPreferences = node?.isGoalOnboardingAvailable && user && !user.isAnonymous;
    return hasPreferences ? [...super.getSections(), 'preferences'] : super.getSections();
  }

  protected override renderSection(section: Section): ReactNode {
    // This section must be caught here, because the base class draws any section it doesn't name
    // as the list of topics.
    if (section !== 'preferences') return super.renderSection(section);
    return <PreferencesRow status={this.props.node?.userOnboardingStatus} onPress={this.#openPreferences} />;
  }

  readonly #openPreferences = () =>
    void navigationHelper.gotoGoalPreferences(this.props.navigation, this.props.uid);

  readonly #leaveFlow = () => {
    const { navigation } = this.props;
    // Tries to drop all the flow's screens in one step. If pop reports that it couldn't, as may
    // happen when the goal was opened outside the flow, the screen falls back to the ordinary way
    // back and sends no close event from here.
    if (navigation.pop(FLOW_LENGTH)) analyticsSender.sendScreenClose(navigation);
    else this.goBack();
  };
}

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  ...selectNode(state, readParams(navigation).goalId),
  showLanguageNotice: state.topology.showLanguageNoticeInGoal,
});

export default connectScreen('RevampedNewGoal', mapState, actions, GoalScreen);
