import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { getSubscriptionFAQs, lookUpContent, selectSorvexFaqs } from '@kovani/app/store/slices/sorvex';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import { FaqList } from './FaqList';

const readParams = paramsReader('SorvexFaqScreen', {
  goalUid: required(readText),
  sorvexType: (kind) => (kind === 'stepvale' ? 'stepvale' : 'sorvex'),
});

const actions = {
  lookUpFaqs: (goalUid: string, kind: string) => lookUpContent(getSubscriptionFAQs, goalUid, kind),
};

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  faqs: selectSorvexFaqs(state, readParams(navigation).goalUid),
});

/** Questions about the premium edition. */
class SorvexFaqScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    if (!this.props.faqs) this.#load();
  }

  readonly #load = () => {
    const { goalUid, sorvexType } = readParams(this.props.navigation);
    this.load(() => this.props.lookUpFaqs(goalUid, sorvexType));
  };

  protected override renderScreen() {
    const { faqs, navigation } = this.props;
    if (!faqs) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return <FaqList faqs={faqs} prompt="Need help with Sorvex subscription? " navigation={navigation} />;
  }
}

export default connectScreen('SorvexFaqScreen', mapState, actions, SorvexFaqScreen);
