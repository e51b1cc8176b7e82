import { getDefaultReferralDiscountString } from '@kovani/app/models/subscription/subscriptionTexts';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import { EVENT_BUS_REFERRAL_APPLIED, eventBus } from '@kovani/app/services/eventBus';
import { TEST1_VARIATION } from '@kovani/app/store/experiments';
import { raiseError } from '@kovani/app/store/slices/error';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  clearBundleAddOnReferralFail,
  fetchBundleSubscriptions,
  fetchBundleSubscriptionsForReferral,
  selectGoalPricing,
  setSubscriptionSelectedForGoal,
  setSubscriptionSelectedWithReferralCodeForGoal,
} from '@kovani/app/store/slices/zelra';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { readFlag, readNumber, readOptionalText, readText } from '@kovani/platform/read';
import type { CodeEntry } from '../common/CodeBlock';
import { checkCode } from '../common/codeCheck';
import { selectCodePlaceholder, setupReferralCopyExperiment } from '../common/codeExperiment';
import { PaymentGate, readBuyer } from '../common/PaymentGate';
import { openPaymentMethods } from '../common/paymentSteps';
import { BundleLayout } from './BundleLayout';
import { bundleEvents } from './bundleEvents';
import { type BundleCode, bundleOrder, findAddOn, isBundleValidPostReferral, plansIn } from './bundlePrices';

const readParams = paramsReader('BundlePlansSelectionScreen', {
  planUid: required(readText),
  uid: readText,
  referral: readText,
  isReferralAppliedOnSelectedPlan: readFlag,
  recommendedReferralExpVariation: readText,
  maximumDiscountPercentage: (value) => readNumber(value),
  addOnUid: readOptionalText,
  referralCodeForPropagation: readText,
});

const actions = {
  fetchBundleSubscriptions,
  validateCode: (planUid: string, code: string) =>
    checkCode(fetchBundleSubscriptionsForReferral(planUid, code)),
  clearBundleAddOnReferralFail,
  setSubscriptionSelectedForGoal,
  setSubscriptionSelectedWithReferralCodeForGoal,
  setupReferralCopyExperiment,
  readBuyer,
  raiseError,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { planUid, uid } = readParams(navigation);
  const { bundleAddOnData, bundleAddOnDataReferral, validateReferralError, defaultReferralData } =
    state.zelra;
  return {
    user: selectUser(state),
    goalUid: uid,
    goalName: selectGoalPricing(state, uid)?.result?.goal.name ?? '',
    bundleWithPlanDetails: entryOf(bundleAddOnData, planUid),
    bundleReferralWithPlanDetails: entryOf(bundleAddOnDataReferral, planUid),
    invalidCodeText: validateReferralError || getDefaultReferralDiscountString(defaultReferralData),
    codePlaceholder: selectCodePlaceholder(state),
  };
}

interface State extends BaseScreenState {
  readonly addOnUid: string | undefined;
  readonly referralCode: string;
  /** Holds its own prices: the store's are those of the last code that was tried. */
  readonly applied?: BundleCode;
  readonly applyingReferralCode?: boolean;
  /** "Continue" was tapped while the code was being validated. */
  readonly isWaitingForCode?: boolean;
  readonly isCheckingPayment?: boolean;
  readonly showCodeNotApplicable?: boolean;
  readonly detailedReferralErrorMessage?: string;
}

/** Offers other goals together with the chosen plan, and opens the payment of the plan or the combo. */
class BundlePlansSelectionScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  readonly #params = readParams(this.props.navigation);
  readonly #gate = new PaymentGate(this.props, (isCheckingPayment) =>
    this.setStateIfMounted<Partial<State>>({ isCheckingPayment }),
  );
  #validationId = 0;
  /** The code that came with the plan, unless the server refused it. */
  #openedCode = this.#params.referralCodeForPropagation;
  override state: State = this.#firstState();

  #firstState(): State {
    const { referral: code, isReferralAppliedOnSelectedPlan, addOnUid } = this.#params;
    const details = this.props.bundleReferralWithPlanDetails;
    const applied = isReferralAppliedOnSelectedPlan && code && details ? { code, details } : undefined;
    return { addOnUid, referralCode: applied?.code ?? this.#openedCode, applied };
  }

  protected override onScreenMount() {
    this.addSubscriptions(...this.#gate.watch());
    this.props.setupReferralCopyExperiment();
    this.load(() =>
      this.props.bundleWithPlanDetails ? null : this.props.fetchBundleSubscriptions(this.#params.planUid),
    );
  }

  get #order() {
    const { bundleWithPlanDetails: plain } = this.props;
    return plain && bundleOrder(plain, this.state.applied, this.state.addOnUid);
  }

  #report(event: keyof typeof bundleEvents) {
    const order = this.#order;
    if (order) bundleEvents[event](this.props, order);
  }

  readonly #applyReferral = () => {
    const code = this.state.referralCode.trim();
    if (!code || this.state.applyingReferralCode) return;
    const id = ++this.#validationId;
    dismissKeyboard();
    this.setState({ applyingReferralCode: true, isWaitingForCode: false });
    this.whenResolved(this.props.validateCode(this.#params.planUid, code), (check) => {
      if (id !== this.#validationId) return;
      this.setState({ applyingReferralCode: false });
      if (check.is === 'unchecked' || check.is === 'rateLimited') {
        this.props.raiseError(check.reason);
        return;
      }
      const details = check.is === 'answered' ? check.data : undefined;
      const { addOnUid } = this.state;
      const isAccepted = isBundleValidPostReferral(details, addOnUid);
      if (!isAccepted) this.#openedCode = '';
      // The plans below keep the code for this plan.
      else eventBus.publish(EVENT_BUS_REFERRAL_APPLIED, this.#params.planUid, code);
      this.setState({
        applied: details && isAccepted ? { code, details } : undefined,
        showCodeNotApplicable: !isAccepted,
        detailedReferralErrorMessage: findAddOn(details, addOnUid)?.detailed_referral_error_message,
      });
    });
  };

  /** The payment screen can still apply a code that couldn't be validated. */
  #getReferralCodeForPropagation() {
    return this.state.referralCode === this.#openedCode ? this.#openedCode : '';
  }

  readonly #stopChecking = () => {
    this.#validationId += 1;
    this.setState({ applyingReferralCode: false });
    this.#gate.stopWaiting();
  };

  readonly #removeReferralCode = () => {
    this.#validationId += 1;
    this.setState({
      referralCode: '',
      applied: undefined,
      applyingReferralCode: false,
      showCodeNotApplicable: false,
    });
    this.props.clearBundleAddOnReferralFail();
    eventBus.publish(EVENT_BUS_REFERRAL_APPLIED, this.#params.planUid, '');
  };

  readonly #setSelectedBundle = (addOnUid: string) =>
    this.setState({ addOnUid }, () => this.#report('added'));

  readonly #clearSelectedBundle = () => {
    this.#report('removed');
    // The plan alone may take a code that the add-on refused.
    this.setState({ addOnUid: undefined, showCodeNotApplicable: false });
  };

  readonly #gotoPaymentSelectionScreen = () => {
    // Continuing now would forfeit the discount, so the learner sees the new price first.
    if (this.state.applyingReferralCode) {
      this.setState({ isWaitingForCode: true });
      return;
    }
    this.#gate.open(async () => {
      const order = this.#order;
      if (!order || !(await this.#gate.mayPay(plansIn(order, this.props.goalUid)))) return false;
      this.props.setSubscriptionSelectedForGoal(this.props.goalUid, order.plan);
      this.props.setSubscriptionSelectedWithReferralCodeForGoal(this.props.goalUid, order.entry);
      const code = order.code || this.#getReferralCodeForPropagation();
      this.#report('proceeded');
      return openPaymentMethods({ planUid: order.plan.uid, code, goalUid: '', shouldPop: true });
    });
  };

  #codeEntry(): CodeEntry {
    const { referralCode, applied, applyingReferralCode = false, ...refusal } = this.state;
    const { recommendedReferralExpVariation, maximumDiscountPercentage } = this.#params;
    const { bundleWithPlanDetails: plain } = this.props;
    const plainTotal = plain && bundleOrder(plain, undefined, refusal.addOnUid)?.total;
    return {
      text: referralCode,
      appliedCode: applied?.code ?? '',
      uncovered: this.#order?.total === plainTotal ? 'this plan' : '',
      isApplying: applyingReferralCode,
      error: refusal.showCodeNotApplicable
        ? refusal.detailedReferralErrorMessage || this.props.invalidCodeText
        : '',
      placeholder: this.props.codePlaceholder,
      couponPercent:
        recommendedReferralExpVariation === TEST1_VARIATION ? maximumDiscountPercentage : undefined,
      onChange: (text) => this.setState({ referralCode: text.toUpperCase(), showCodeNotApplicable: false }),
      onApply: this.#applyReferral,
      onRemove: this.#removeReferralCode,
    };
  }

  protected override renderScreen() {
    const order = this.#order;
    if (!order) {
      const retry = () => this.load(() => this.props.fetchBundleSubscriptions(this.#params.planUid));
      if (this.status === 'loading') return this.getLoader(true);
      return <HeaderlessFailure onRetry={retry} onBack={this._goBack} />;
    }
    const { isWaitingForCode, applyingReferralCode, isCheckingPayment } = this.state;
    return (
      <>
        <BundleLayout
          goalName={this.props.goalName}
          order={order}
          code={this.#codeEntry()}
          onChoose={this.#setSelectedBundle}
          onRemove={this.#clearSelectedBundle}
          onContinue={this.#gotoPaymentSelectionScreen}
          onClose={this._goBack}
        />
        {((isWaitingForCode && applyingReferralCode) || isCheckingPayment) && (
          <DialogModal headerMessage="Checking" openAnimation="fade" onBack={this.#stopChecking} />
        )}
      </>
    );
  }
}

export default connectScreen('BundlePlansSelectionScreen', mapState, actions, BundlePlansSelectionScreen);
