import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import {
  getDefaultReferralDiscountString,
  getSubscriptionTabType,
} from '@kovani/app/models/subscription/subscriptionTexts';
import {
  SWITCH_CENTRE,
  SWITCH_SORVEX,
  SWITCH_TESK,
  TESK_TYPE,
} from '@kovani/app/models/subscription/subscriptionTypes';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import {
  EVENT_BUS_REFERRAL_APPLIED,
  EVENT_BUS_SORVEX_SELECTION,
  eventBus,
} from '@kovani/app/services/eventBus';
import { LAST_SHOWN_PAYMENT_PAGE_TIMESTAMP, storage } from '@kovani/app/services/storage';
import { TEST1_VARIATION } from '@kovani/app/store/experiments';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { withTimeLimit } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import type { CodeEntry } from '../common/CodeBlock';
import { PaymentGate } from '../common/PaymentGate';
import { closeStep } from '../common/paymentSteps';
import { PendingPaymentWatch } from '../common/pendingPayment';
import { checkoutEvents, SCREEN_NAME } from './checkoutEvents';
import { ClassicLayout } from './classic/ClassicLayout';
import { ReferralSuccessAlert } from './classic/ReferralSuccessAlert';
import { type AppliedCode, type CodePlan, getReferralSuccessInfo, type Offer, offersOf } from './codePrices';
import { continueToPayment } from './continueToPayment';
import { DarkLayout } from './dark/DarkLayout';
import { claimLinkCheckout, readHostReferral } from './hostReferral';
import { actions, mapState, type PlanSelectionProps, readParams, type Verdict } from './planSelectionProps';
import { firstSelection, type Selection, type Tab, withTab } from './plans';

/** Milliseconds that the plans wait to learn whether the centres tab comes first. */
const CENTRE_CHECK_TIME_LIMIT = 1500;

interface State extends BaseScreenState {
  readonly selection?: Selection;
  readonly referralCode: string;
  readonly applied?: AppliedCode;
  /** Plans with the codes that the learner applied on their add-ons pages. */
  readonly pricedWithAddOns: readonly CodePlan[];
  readonly applyingReferralCode?: boolean;
  /** A plan was tapped while the code was being validated. */
  readonly isWaitingForCode?: boolean;
  /** Why the typed code is invalid, where the layout has room for it. */
  readonly codeError?: string;
  readonly showReferralSuccessAlert?: boolean;
  readonly isCheckingPayment?: boolean;
  readonly hasCentreDataFailed?: boolean;
}

/** A goal's plans by edition, with discount codes, in one of two layouts. */
class SubscriptionPlanSelection extends BaseScreen<PlanSelectionProps, State> {
  override state: State = { referralCode: '', pricedWithAddOns: [] };
  readonly handleEvent = eventReporter(this, SCREEN_NAME, () => {
    const { selection, applied } = this.state;
    return {
      ...this.state,
      pricing: this.#selected?.priced,
      sorvex: selection?.tab === SWITCH_SORVEX,
      tesk: selection?.tab === SWITCH_TESK,
      centre: selection?.tab === SWITCH_CENTRE,
      isReferralCodeApplied: applied !== undefined,
    };
  });
  readonly #params = readParams(this.props.navigation);
  readonly #isDark = settings.isNewPaymentScreenEnable;
  readonly #gate = new PaymentGate(this.props, (isCheckingPayment) => this.#change({ isCheckingPayment }));
  readonly #pending = new PendingPaymentWatch({
    navigation: this.props.navigation,
    goalUid: this.props.goalUid,
    isOpenedFromTab: this.#params.isOpenedFromTab,
    includesCash: true,
    load: this.props.loadPendingPayment,
  });
  #hostReferral = { code: '', type: '' };
  /** The code that the plans were opened with, unless the server refused it. */
  #openedCode = '';
  /** Only the newest validation may change the prices. */
  #validationId = 0;

  protected override onScreenMount() {
    const { navigation, goalUid } = this.props;
    this.addSubscriptions(
      ...this.#pending.start(),
      ...this.#gate.watch(),
      navigation.addListener('focus', () => {
        if (this.state.selection) this.props.loadFeatures(goalUid);
      }),
      eventBus.subscribe(EVENT_BUS_REFERRAL_APPLIED, (planUid, code) => {
        const priced = this.props.priceFromAddOns(code, planUid, goalUid);
        this.setState(({ pricedWithAddOns }) => ({
          pricedWithAddOns: [
            ...priced,
            ...pricedWithAddOns.filter(({ subscription }) => subscription.uid !== planUid),
          ],
        }));
      }),
      eventBus.subscribe(EVENT_BUS_SORVEX_SELECTION, () => this.#onToggleSwitch(SWITCH_SORVEX)),
    );
    this.#fetchApiData(this.#params.isSubscriptionPlansPreFetched);
    claimLinkCheckout().then(async (isFromLink) =>
      this.#events.started(isFromLink ? await readHostReferral() : undefined),
    );
  }

  override componentDidUpdate(previous: PlanSelectionProps) {
    // Prices depend on the learner, and a login has emptied the store.
    if (previous.user?.uid === this.props.user?.uid) return;
    this.#pending.check(true);
    this.#fetchApiData(false);
  }

  protected override onScreenUnmount() {
    storage.set(LAST_SHOWN_PAYMENT_PAGE_TIMESTAMP, Date.now());
  }

  #fetchApiData(isPreFetched: boolean) {
    this.#removeReferralCode();
    this.setState({ selection: undefined, pricedWithAddOns: [] });
    this.props.loadDetails(this.props.goalUid);
    this.load(
      () => this.#fetchGoalPricingAndApplyReferralIfExists(isPreFetched),
      ({ selection, code, opensCentres }) => {
        const checkAndSetCentreDefaultPage = () =>
          this.whenResolved(opensCentres, (isListed) => {
            if (!isListed || this.state.selection !== selection) return;
            this.#events.centres(NAMES.OFFLINE_CENTRES_TAB_CLICKED);
            this.setState({ selection: { tab: SWITCH_CENTRE, planUid: undefined } });
          });
        this.#openedCode = code;
        this.setState({ selection, referralCode: code }, () =>
          code ? this.#applyReferral(true, checkAndSetCentreDefaultPage) : checkAndSetCentreDefaultPage(),
        );
        this.props.saveReferralData({});
      },
    );
  }

  async #fetchGoalPricingAndApplyReferralIfExists(isPreFetched: boolean) {
    const { goalUid, user, referralData } = this.props;
    const saved = referralData.goalUid === goalUid ? referralData : {};
    const node = await this.props.findTopologyNode(goalUid);
    const centres = this.#isDark && node?.isCentreAvailable ? this.#loadCentres() : undefined;
    const [plans, hostReferral] = await Promise.all([
      this.loadPart(() => this.props.loadPlans(goalUid, isPreFetched)),
      readHostReferral(),
      this.#pending.whenChecked(),
    ]);
    if (!plans) return undefined;
    this.#hostReferral = hostReferral;
    const code =
      saved.referral ||
      hostReferral.code ||
      this.#params.referral_code ||
      user?.platform_unlock?.referral_code ||
      '';
    const mayOpenCentres = saved.pricing === undefined && !this.#params.openedAfterChooseSubscription;
    const opensCentres = withTimeLimit(mayOpenCentres ? centres : undefined, CENTRE_CHECK_TIME_LIMIT).then(
      (page) => page?.centre_tab_pre_select_goal_uids.includes(goalUid) === true,
    );
    // Without a code the plans wait for the centre check; with one it only matters if the code fails.
    if (!code) await opensCentres;
    const selection = firstSelection(plans, { ...this.#params, savedUid: saved.pricing?.uid });
    return { selection, code, opensCentres };
  }

  readonly #loadCentres = async () => {
    this.setState({ hasCentreDataFailed: false });
    const response = await this.loadPart(() => this.props.getCentrePlanSubscriptionData());
    this.#change({ hasCentreDataFailed: !response });
    return response?.data;
  };

  #change(changes: Partial<State>) {
    this.setStateIfMounted(changes);
  }

  get #offers(): readonly Offer[] {
    const { selection, applied, pricedWithAddOns } = this.state;
    const entries = [...pricedWithAddOns, ...(applied?.entries ?? [])];
    return selection ? offersOf(this.props.plans, selection.tab, { entries }, this.props.isSubscribed) : [];
  }

  get #selected(): Offer | undefined {
    return this.#offers.find(({ plan }) => plan.uid === this.state.selection?.planUid);
  }

  get #events() {
    const { user, goalUid, goalName } = this.props;
    return checkoutEvents({
      user,
      goalUid,
      goalName,
      extraEventsData: this.#params.extraEventsData,
      typedCode: this.state.referralCode,
      isCodeApplied: this.state.applied !== undefined,
      report: this.handleEvent,
    });
  }

  // Tabs and plans

  readonly #onToggleSwitch = (tab: Tab) => {
    const { selection } = this.state;
    if (!selection) return;
    this.#events.tabChanged(tab, this.#selected);
    this.setState({ selection: withTab(this.props.plans, selection, tab) });
  };

  readonly #select = (planUid: string) =>
    this.setState(({ selection }) => ({ selection: selection && { ...selection, planUid } }));

  readonly #onClickPlan = (plan: Offer['plan']) => {
    this.#select(plan.uid);
    this.#events.cardPressed(plan);
  };

  // Codes

  /** Passed to the payment even if it couldn't be validated: the payment screen can still apply it. */
  #getReferralCodeFromProps() {
    return this.state.referralCode === this.#openedCode ? this.#openedCode : '';
  }

  /** A code that the learner didn't type is validated quietly. */
  #applyReferral(isQuiet: boolean, onRejected?: () => void) {
    const code = this.state.referralCode.trim();
    if (!code || this.state.applyingReferralCode) return;
    const id = ++this.#validationId;
    dismissKeyboard();
    this.setState({
      applyingReferralCode: true,
      isWaitingForCode: false,
      codeError: undefined,
    });
    this.whenResolved(
      this.props.validateCode(code, this.props.goalUid, this.props.isSorvexAvailable),
      (verdict) => {
        if (id !== this.#validationId) return;
        const type = this.#hostReferral.code === code ? this.#hostReferral.type : '';
        this.#events.codeChecked(code, verdict.is === 'accepted', type, this.#selected);
        this.setState({ applyingReferralCode: false });
        if (verdict.is === 'refused' || verdict.is === 'invalid') this.#openedCode = '';
        this.#showVerdict(verdict, isQuiet);
        if (verdict.is !== 'accepted' && verdict.is !== 'rateLimited') onRejected?.();
      },
    );
  }

  #showVerdict(verdict: Verdict, isQuiet: boolean) {
    switch (verdict.is) {
      case 'accepted':
        return this.setState({
          applied: verdict.applied,
          pricedWithAddOns: [],
          showReferralSuccessAlert: !this.#isDark,
        });
      case 'refused':
        return this.#rejectCode(verdict.reason);
      case 'unchecked':
      case 'rateLimited':
        // The code stays for another try.
        return this.props.raiseError(verdict.reason);
      case 'invalid':
        return isQuiet
          ? this.#removeReferralCode()
          : this.#rejectCode(getDefaultReferralDiscountString(this.props.defaultReferralData));
    }
  }

  #rejectCode(reason: string) {
    if (this.#isDark) this.setState({ codeError: reason });
    else this.props.raiseError(reason);
  }

  readonly #removeReferralCode = () => {
    this.#validationId += 1;
    this.setState({
      referralCode: '',
      applied: undefined,
      applyingReferralCode: false,
      codeError: undefined,
      showReferralSuccessAlert: false,
    });
  };

  #codeEntry(): CodeEntry {
    const { selection, referralCode, applied, applyingReferralCode = false, codeError = '' } = this.state;
    const { recommendedReferralExpVariation, maximumDiscountPercentage } = this.#params;
    const isCovering = this.#offers.some(
      ({ isOfTab, discount, code }) => isOfTab && discount && code === applied?.code,
    );
    return {
      text: referralCode,
      appliedCode: applied?.code ?? '',
      uncovered: isCovering ? '' : `${getSubscriptionTabType(selection?.tab).toUpperCase()} plans`,
      isApplying: applyingReferralCode,
      error: codeError,
      placeholder: this.props.codePlaceholder,
      couponPercent:
        recommendedReferralExpVariation === TEST1_VARIATION ? maximumDiscountPercentage : undefined,
      onChange: (text) => this.setState({ referralCode: text.toUpperCase(), codeError: undefined }),
      onApply: () => this.#applyReferral(false),
      onRemove: this.#removeReferralCode,
    };
  }

  // Leaving

  readonly #goToPayment = (offer: Offer) => {
    const { navigation, goalUid, user } = this.props;
    if (!offer.isAvailable) return;
    // Continuing now would forfeit the discount, so the learner sees the new prices first.
    if (this.state.applyingReferralCode) {
      this.setState({ isWaitingForCode: true });
      return;
    }
    this.#gate.open(() => {
      if (!user || user.isAnonymous) {
        this.props.saveReferralData({ goalUid, referral: this.state.referralCode, pricing: offer.plan });
        return navigationHelper.gotoLogin(navigation);
      }
      this.#pending.notePayment();
      const eventData = this.#events.proceeded(offer, this.#isDark);
      const code = offer.code || this.#getReferralCodeFromProps();
      return continueToPayment(this.props, offer, code, eventData, this.#checkAddOns, this.#gate);
    });
  };

  readonly #checkAddOns = (planUid: string, code: string) =>
    this.#gate.waitFor(this.props.checkAddOns(planUid, code));

  /** The learner can then go on without the code or the add-ons, or try again. */
  readonly #stopChecking = () => {
    this.#validationId += 1;
    this.setState({ applyingReferralCode: false });
    this.#gate.stopWaiting();
  };

  protected override goBack() {
    this.props.saveReferralData({});
    if (!closeStep(this.props.navigation, this.#params)) super.goBack();
  }

  protected override renderScreen() {
    const { selection, applied, showReferralSuccessAlert, isCheckingPayment, hasCentreDataFailed } =
      this.state;
    const { plans } = this.props;
    if (!selection && this.status !== 'failed') return this.getLoader(true);
    if (!selection || plans.length === 0) {
      const texts = selection && { heading: 'No plans right now', text: 'Please check again later' };
      return <HeaderlessFailure {...texts} onRetry={() => this.#fetchApiData(false)} onBack={this._goBack} />;
    }
    const isChecking = isCheckingPayment || (this.state.isWaitingForCode && this.state.applyingReferralCode);
    const offers = this.#offers;
    const layout = {
      screen: this.props,
      tab: selection.tab,
      offers,
      isTeskAvailable: plans.some(({ type }) => type === TESK_TYPE),
      code: this.#codeEntry(),
      events: this.#events,
      eventRedirection: this.handleEvent,
      onToggleSwitch: this.#onToggleSwitch,
      onProceed: this.#goToPayment,
      onClose: this._goBack,
    };
    return (
      <>
        {this.#isDark ? (
          <DarkLayout {...layout} onRetryCentres={hasCentreDataFailed ? this.#loadCentres : undefined} />
        ) : (
          <ClassicLayout
            {...layout}
            selected={this.#selected}
            onClickPlan={this.#onClickPlan}
            onSlideChange={this.#select}
          />
        )}
        {showReferralSuccessAlert && applied && (
          <ReferralSuccessAlert
            {...getReferralSuccessInfo(offers, applied)}
            referral={applied.code}
            closeAlert={() => this.setState({ showReferralSuccessAlert: false })}
          />
        )}
        {isChecking && (
          <DialogModal headerMessage="Checking" openAnimation="fade" onBack={this.#stopChecking} />
        )}
      </>
    );
  }
}

export default connectScreen(SCREEN_NAME, mapState, actions, SubscriptionPlanSelection);
