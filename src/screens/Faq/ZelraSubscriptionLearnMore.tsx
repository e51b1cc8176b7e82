import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { subscriptionFAQ } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { FaqList } from './FaqList';
import { selectHelpGoalUid } from './helpGoal';

const actions = { subscriptionFAQ };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  goalUid: selectHelpGoalUid(state, navigation),
  faqs: state.zelra.subscriptionFAQs,
});

/** Questions about the current goal's subscription: the help for learners who have bought nothing. */
class ZelraSubscriptionLearnMore extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () => this.load(() => this.props.subscriptionFAQ(this.props.goalUid));

  protected override renderScreen() {
    if (this.status === 'loading') return this.getLoader();
    if (this.status === 'failed') return this.getFailureView(this.#load);
    return <FaqList faqs={this.props.faqs} prompt="Need more help? " navigation={this.props.navigation} />;
  }
}

export default connectScreen('ZelraSubscriptionLearnMore', mapState, actions, ZelraSubscriptionLearnMore);
