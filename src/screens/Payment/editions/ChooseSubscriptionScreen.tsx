import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { SORVEX_TYPE, TESK_TYPE, ZELRA_TYPE } from '@kovani/app/models/subscription/subscriptionTypes';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { getBrowserDeeplinkZelraUser } from '@kovani/app/services/endpoints/checkout';
import {
  getSubscriptionFeatures,
  lookUpContent,
  selectEditionFeatures,
} from '@kovani/app/store/slices/sorvex';
import { selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { PaymentGate, readBuyer } from '../common/PaymentGate';
import { goalToBuy } from '../common/paymentGoal';
import { closeStep, fetchBrowserToken, replaceWithHostScreen } from '../common/paymentSteps';
import { loadPendingPayment, PendingPaymentWatch } from '../common/pendingPayment';
import { ComparisonTable, type Edition } from './ComparisonTable';

const SCREEN_NAME = 'ChooseSubscriptionScreen';

const readParams = paramsReader('ChooseSubscriptionScreen', {
  goalUid: readText,
  isOpenedFromTab: readFlag,
  handleNormalBack: readFlag,
  teskSubExists: readFlag,
  isSorvexAvailablePreFetched: readFlag,
  goalName: readText,
  defaultZelra: readFlag,
  defaultTesk: readFlag,
  isPlanSelectionExp: readFlag,
  referral_code: readText,
});

const PLAN_TYPES = { TESK: TESK_TYPE, ZELRA: ZELRA_TYPE, SORVEX: SORVEX_TYPE } as const;

const actions = {
  loadFeatures: (goalUid: string) => lookUpContent(getSubscriptionFeatures, goalUid),
  loadPendingPayment,
  fetchBrowserToken,
  readBuyer,
  handleEvent,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  const goalUid = goalToBuy(state, navigation, params.goalUid);
  const node = selectTopologyNode(state, goalUid);
  return {
    user: selectUser(state),
    goalUid,
    goalName: node?.name || params.goalName || selectPageGoal(state, navigation)?.name,
    isSorvexAvailable: node?.isSorvexAvailable || params.isSorvexAvailablePreFetched,
    features: selectEditionFeatures(state, goalUid),
  };
}

interface State extends BaseScreenState {
  readonly edition: Edition;
  readonly isOpeningBrowser?: boolean;
}

/** Compares a goal's editions and leads on to the plans of the chosen one. */
class ChooseSubscriptionScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  readonly #params = readParams(this.props.navigation);
  readonly #gate = new PaymentGate(this.props, (isOpeningBrowser) =>
    this.setStateIfMounted<Partial<State>>({ isOpeningBrowser }),
  );
  readonly handleEvent = eventReporter(this, SCREEN_NAME, () => ({
    sorvex: this.state.edition === 'SORVEX',
    tesk: this.state.edition === 'TESK',
    isTeskAvailable: this.#params.teskSubExists,
  }));
  override state: State = { edition: this.#firstEdition() };

  #firstEdition(): Edition {
    const { defaultZelra, defaultTesk, teskSubExists } = this.#params;
    if (defaultZelra) return 'ZELRA';
    if (defaultTesk) return teskSubExists ? 'TESK' : 'ZELRA';
    return this.props.isSorvexAvailable ? 'SORVEX' : 'ZELRA';
  }

  protected override onScreenMount() {
    const { navigation, goalUid, features, loadPendingPayment: load } = this.props;
    const { isOpenedFromTab } = this.#params;
    const pending = new PendingPaymentWatch({
      navigation,
      goalUid,
      isOpenedFromTab,
      includesCash: false,
      load,
    });
    this.addSubscriptions(...pending.start(), ...this.#gate.watch());
    if (!features) this.#load();
  }

  readonly #load = () => this.load(() => this.props.loadFeatures(this.props.goalUid));

  protected override goBack() {
    if (!closeStep(this.props.navigation, this.#params)) super.goBack();
  }

  readonly #choose = (edition: Edition) => this.setState({ edition });

  readonly #continue = () => {
    const { navigation, goalUid } = this.props;
    const { edition } = this.state;
    if (this.#params.isPlanSelectionExp) {
      this.#gate.open(() => this.#openBrowser(edition));
      return;
    }
    navigationHelper.gotoZelraSubscriptionPricing(
      navigation,
      goalUid,
      readRecord(navigation.state.openedWith.extraEventsData),
      {
        openedAfterChooseSubscription: true,
        ...navigation.state.openedWith,
        uid: goalUid,
        sorvex: edition === 'SORVEX',
        default_tesk: edition === 'TESK',
        default_zelra: edition === 'ZELRA',
        defaultZelra: edition === 'ZELRA',
        pricingDataFetched: false,
      },
    );
  };

  /** The URL holds the learner's token, so it is built here and never taken from a parameter. */
  async #openBrowser(edition: Edition) {
    const { navigation, goalUid } = this.props;
    if (!(await this.#gate.mayPay([{ goal: goalUid, type: PLAN_TYPES[edition] }]))) return false;
    const token = (await this.#gate.waitFor(this.props.fetchBrowserToken())) ?? '';
    if (!navigation.isFocused()) return false;
    const url = getBrowserDeeplinkZelraUser(token, this.#params.referral_code, goalUid, edition === 'SORVEX');
    return replaceWithHostScreen(navigation, (shouldCloseHostScreen) =>
      openInHost('openUrlInExternalBrowser', url, shouldCloseHostScreen),
    );
  }

  protected override renderScreen() {
    const { features, goalName, isSorvexAvailable } = this.props;
    const { edition, isOpeningBrowser } = this.state;
    if (!features) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const editions: Edition[] = ['ZELRA'];
    if (this.#params.teskSubExists) editions.unshift('TESK');
    if (isSorvexAvailable) editions.push('SORVEX');
    return (
      <ScreenWrapper>
        <KvScrollView>
          <H1 isPageTitle text={goalName} style={styles.heading} />
          <P text="Choose a subscription" style={styles.subheading} />
          <ComparisonTable
            features={features}
            editions={editions}
            chosen={edition}
            onChoose={this.#choose}
            eventRedirection={this.handleEvent}
          />
        </KvScrollView>
        <Entrance key={edition} rise={T.SPACING_SMALL} duration={300}>
          <ButtonRow style={styles.button}>
            <Button
              size="fullWidth"
              label={`Continue with ${edition}`}
              showLoader={isOpeningBrowser}
              onPress={this.#continue}
              uiKey="continue_with_subscription"
              eventRedirection={this.handleEvent}
            />
          </ButtonRow>
        </Entrance>
      </ScreenWrapper>
    );
  }
}

const styles = {
  heading: { textAlign: 'center', marginHorizontal: T.SPACING_SMALL },
  subheading: {
    textAlign: 'center',
    fontSize: T.fontSize16,
    marginTop: T.SPACING_MINIMUM,
    marginBottom: T.SPACING_MEDIUM,
  },
  button: { margin: T.SPACING_SMALL },
} as const;

export default connectScreen(SCREEN_NAME, mapState, actions, ChooseSubscriptionScreen);
