import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { getPaymentDeeplinkPath } from '@kovani/app/services/endpoints/checkout';
import { raiseError } from '@kovani/app/store/slices/error';
import { selectUser, setNewUserData, updateUserDetails } from '@kovani/app/store/slices/user';
import { fetchStatesList } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { KvPicker } from '@kovani/app/ui-components/controls/KvPicker';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { activity } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import { PaymentGate, readBuyer } from './common/PaymentGate';
import { selectPlans } from './common/paymentGoal';
import { checkAddOns, onReturnFromHost, openPaymentMethods } from './common/paymentSteps';

const readParams = paramsReader('ProfileDetails', {
  uid: readText,
  subUid: readText,
  referral: readText,
  referralCodeForPropagation: readText,
  pricingUid: readText,
  shouldSkipComboCheck: readFlag,
  isReferralCodeAppliedOnSelectedPlan: readFlag,
  isDirectNavigation: readFlag,
  isWebViewRedirectionEnabled: readFlag,
  shouldPop: readFlag,
});

const actions = {
  fetchStatesList,
  updateUserDetails,
  setNewUserData,
  raiseError,
  checkAddOns,
  readBuyer,
};
const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const { uid, subUid } = readParams(navigation);
  return {
    user: selectUser(state),
    states: state.zelra.states,
    planType: selectPlans(state, uid).find((plan) => plan.uid === subUid)?.type,
  };
};

interface State extends BaseScreenState {
  readonly stateOfResidence?: string;
  readonly hasStates?: boolean;
  readonly isSaving?: boolean;
  readonly isChecking?: boolean;
}

/** Asks for the state of residence, which determines the tax, and continues to payment. */
class ProfileDetails extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly #params = readParams(this.props.navigation);
  readonly #gate = new PaymentGate(this.props, (isChecking) => this.setStateIfMounted<State>({ isChecking }));

  protected override onScreenMount() {
    const { navigation, user } = this.props;
    this.addSubscriptions(...this.#gate.watch());
    this.whenResolved(this.props.fetchStatesList(user?.country?.code || 'in'), (response) => {
      if (!response?.data.length) {
        // Also when the learner returns from a page that covered this one meanwhile.
        const skip = async () => {
          const isOpen = await this.#gate.open(() => this.#redirectionHandler(true));
          if (isOpen === false && navigation.isFocused()) this.goBack();
        };
        this.addSubscriptions(navigation.addListener('focus', skip));
        return;
      }
      navigation.setParams({ title: 'Complete your profile' });
      this.setState({ hasStates: true });
    });
  }

  readonly #saveStateAndProceed = () => {
    const { states, user } = this.props;
    const chosen = states.find(({ name }) => name === this.state.stateOfResidence);
    if (!chosen?.code) {
      this.props.raiseError('Kindly select the state you reside in.');
      return;
    }
    this.#gate.open(async () => {
      this.setState({ isSaving: true });
      const isSaved = await this.props.updateUserDetails({ state_code: chosen.code });
      this.setStateIfMounted<State>({ isSaving: false });
      // After a failure the payment goes on, and the next purchase asks again.
      if (isSaved) this.props.setNewUserData(user?.phone ?? '', chosen.name);
      return this.#redirectionHandler(false, isSaved && chosen.name);
    });
  };

  /** Resolves to false if the learner stays here. */
  async #redirectionHandler(isSkipped: boolean, savedState?: string): Promise<boolean> {
    const { navigation } = this.props;
    const { uid, pricingUid, referral, referralCodeForPropagation, ...flags } = this.#params;
    const isApplied = flags.isReferralCodeAppliedOnSelectedPlan && referral !== '';
    const code = isApplied ? referral : '';
    const checksAddOns =
      uid &&
      pricingUid &&
      !flags.isDirectNavigation &&
      !flags.shouldSkipComboCheck &&
      !flags.isWebViewRedirectionEnabled;
    const hasAddOns = checksAddOns && (await this.#gate.waitFor(this.props.checkAddOns(pricingUid, code)));
    if (hasAddOns === undefined || !navigation.isFocused()) return false;
    if (!hasAddOns) {
      if (!(await this.#gate.mayPay([{ goal: uid, type: this.props.planType }]))) return false;
      this.#gotoPaymentSelectionHelper(isSkipped, savedState);
      return true;
    }
    // The learner must not come back to a form that is done.
    const open =
      isSkipped || flags.shouldPop
        ? navigationHelper.gotoBundlePlansSelectionScreenReplaceProfile
        : navigationHelper.gotoBundlePlansSelectionScreen;
    const referralOptions = { referral: code, isReferralAppliedOnSelectedPlan: isApplied };
    return open(navigation, pricingUid, uid, { ...referralOptions, referralCodeForPropagation });
  }

  #gotoPaymentSelectionHelper(isSkipped: boolean, savedState?: string) {
    const { navigation } = this.props;
    const { uid, subUid, referral, referralCodeForPropagation, isDirectNavigation, shouldPop } = this.#params;
    if (isDirectNavigation) {
      activity.updateUserDetailsInLocal?.();
      if (savedState) activity.updateUserInLocal?.(savedState);
    }
    if (this.#params.isWebViewRedirectionEnabled) {
      const url = getPaymentDeeplinkPath(uid, subUid, referral);
      navigationHelper.openForceWebView(url, isSkipped && !isDirectNavigation, true);
    } else {
      openPaymentMethods({
        planUid: subUid,
        code: referralCodeForPropagation,
        goalUid: uid,
        isDirect: isSkipped || isDirectNavigation,
        shouldPop,
      });
    }
    if (shouldPop) navigation.pop();
    // After a skipped step, returning here would only show its loader.
    else if (isSkipped) this.addSubscriptions(onReturnFromHost(navigation, this._goBack));
  }

  protected override renderScreen() {
    const { stateOfResidence, hasStates, isSaving, isChecking } = this.state;
    if (!hasStates) return this.getLoader();
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={FORM}>
          <P bold color="primary" text="State of residence" />
          <KvPicker
            placeholder="Select state"
            items={this.props.states.map(({ name }) => ({ label: name, value: name }))}
            selectedValue={stateOfResidence}
            onValueChange={(name) => this.setState({ stateOfResidence: name })}
          />
        </KvScrollView>
        <Divider />
        <SubmitBar
          label="Continue"
          isComplete={stateOfResidence !== undefined}
          isSending={isSaving}
          onPress={this.#saveStateAndProceed}
        />
        {isChecking && (
          <DialogModal headerMessage="Checking" openAnimation="fade" onBack={this.#gate.stopWaiting} />
        )}
      </ScreenWrapper>
    );
  }
}

const FORM = { padding: T.SPACING_SMALL, gap: T.SPACING_TINY } as const;

export default connectScreen('ProfileDetails', mapState, actions, ProfileDetails);
