import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { switchHome } from '@kovani/app/navigation/operations/links';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import { isPlanHome, tellOfPlan } from '@kovani/app/navigation/tellOfPlan';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderlessFailure } from '@kovani/app/screen-frame/HeaderlessFailure';
import { LAST_SHOWN_PAYMENT_PAGE_TIMESTAMP, storage } from '@kovani/app/services/storage';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { currentAppState } from '@kovani/platform/device/appState';
import { activity, openHouse, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import { showToast } from '@kovani/platform/ui/toast';
import { PaymentGate, readBuyer } from '../common/PaymentGate';
import { goalToBuy } from '../common/paymentGoal';
import {
  fetchBrowserToken,
  onReturnFromHost,
  openPaymentMethods,
  replaceWithHostScreen,
  showBrowseTab,
} from '../common/paymentSteps';
import { gotoCashPaymentStatusScreen } from '../common/pendingPayment';
import {
  type Destination,
  findDestination,
  type PaymentFirst,
  readParams,
  type Step,
} from './findDestination';
import { isNews, type Reminder } from './openPayment';
import { PaymentReminder } from './PaymentReminder';

const HOME_SWITCH_DELAY = 1000;
const PURCHASE_CHECK_TIME_LIMIT = 15_000;

/** Who has just paid goes on to the home, even if the host doesn't confirm it in time. */
const orBought = (answer: readonly [boolean] | undefined) => answer ?? ([true] as const);

const actions = { findDestination, readBuyer, fetchBrowserToken, tellOfPlan };
const mapState = (state: RootState, { navigation }: ScreenProps) => {
  const goalUid = goalToBuy(state, navigation, readParams(navigation).uid);
  return {
    user: selectUser(state),
    goalUid,
    hasPlanHome:
      isPlanHome(state.nav.routes[0]?.routeName) === true && selectCurrentGoal(state)?.uid === goalUid,
  };
};

interface State extends BaseScreenState {
  readonly paymentFirst?: PaymentFirst;
}

/** Every purchase starts here. The screen shows a loader while it determines the next one. */
class SubscriptionPricingLandingScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  override state: State = {};
  readonly #isTab = this.props.navigation.state.routeName === 'SubscriptionPricingTab';
  /** The host screen that was opened over this step. */
  #coveredBy?: Destination['to'] | 'home';
  #isWaitingForFocus = false;
  #isReported = false;

  protected override onScreenMount() {
    const { navigation } = this.props;
    this.addSubscriptions(
      onReturnFromHost(navigation, this.#handleReturn),
      navigation.addListener('focus', () => {
        // Each visit to the tab is a new checkout.
        if (this.#isTab) this.#isReported = false;
        if (this.#isTab || this.#isWaitingForFocus) this.#initialCalls();
      }),
    );
    if (!this.#isTab) this.#initialCalls();
  }

  readonly #initialCalls = () => {
    const { navigation, goalUid } = this.props;
    const { uid, navigation_reset, isGenericReferral } = readParams(navigation);
    this.#isWaitingForFocus = false;
    this.#coveredBy = undefined;
    if (navigation_reset && uid) this.#finishPurchase();
    else if (!uid && isGenericReferral && goalUid) this.#switchHome();
    else {
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.SUBSCRIPTION_PRICING_LANDING_SCREEN_LOAD);
      openHouse.endSession?.();
      storage.set(LAST_SHOWN_PAYMENT_PAGE_TIMESTAMP, Date.now());
      this.#handlePaymentFlowNavigation();
    }
  };

  #finishPurchase() {
    const { navigation, goalUid } = this.props;
    const check = promisifyHostCall(activity.onUserBoughtSubscriptionAndHomeSwitchGoal, goalUid);
    const answer = withTimeLimit(check, PURCHASE_CHECK_TIME_LIMIT).then(orBought);
    // The host reports a purchase from its own page. An event that comes later has nothing to change at the plan's home,
    // and the learner may be buying something else by now.
    const isLate = currentAppState() === 'active' && this.props.hasPlanHome;
    if (isLate && navigation.canGoBack()) return this.goBack();
    this.load(
      () => answer,
      ([hasBought]) => {
        if (hasBought) this.after(HOME_SWITCH_DELAY, () => this.#switchHome());
        else this.goBack();
      },
    );
  }

  #switchHome() {
    const { navigation, goalUid } = this.props;
    const opensHere = navigation.isAppBusy();
    this.#onHostScreenOpened('home', switchHome(navigation, goalUid));
    if (opensHere) navigation.pop();
  }

  #handlePaymentFlowNavigation({ justLeft, seen }: { justLeft?: Destination['to']; seen?: Reminder } = {}) {
    const { navigation, goalUid } = this.props;
    const isRepeated = this.#isReported;
    this.setState({ paymentFirst: undefined });
    this.#isReported = true;
    let buyer: Promise<User | null> | undefined;
    // It is also repeated once what failed has come, and another phone may have paid since.
    const search = () => {
      buyer = this.props.readBuyer();
      return this.props.findDestination(goalUid, readParams(navigation), this.#isTab, isRepeated);
    };
    this.load(search, (destination) => {
      // Should the learner come back, the search starts anew.
      this.#isWaitingForFocus = !navigation.isFocused();
      if (this.#isWaitingForFocus) return;
      // Opening the screen that the learner has just left would trap them in it.
      if (destination.to === justLeft) return this.goBack();
      if (destination.to !== 'reminder' && seen) {
        showToast('This payment isn’t due any more');
        return this.goBack();
      }
      if (destination.to !== 'reminder') return this.#openUnlessOwned(destination, buyer);
      if (!seen || isNews(seen, destination.reminder)) this.#remindOf(destination);
      else this.#openUnlessOwned(destination.payment);
    });
  }

  /** Whoever has a plan is asked before they leave for where they can pay for more. */
  async #openUnlessOwned(destination: Step, buyer?: Promise<User | null>) {
    const { navigation, goalUid, user } = this.props;
    // The form asks by itself.
    const opensForm = destination.to === 'payment' && !user?.state;
    const isSale = 'sells' in destination && !opensForm;
    const mayOpen = !isSale || (await new PaymentGate(this.props).mayPay(destination.sells, buyer));
    // The token works only for a short time.
    const token = mayOpen && destination.to === 'browser' ? await this.props.fetchBrowserToken() : '';
    this.#isWaitingForFocus = !navigation.isFocused();
    if (this.#isWaitingForFocus) return;
    if (mayOpen) this.#open(destination, token);
    else if (this.#isTab) this.props.tellOfPlan(goalUid);
    else this.goBack();
  }

  #remindOf(paymentFirst: PaymentFirst) {
    this.setState({ paymentFirst });
    this.whenResolved(paymentFirst.complete, (reminder) => {
      if (this.state.paymentFirst === paymentFirst)
        this.setState({ paymentFirst: { ...paymentFirst, reminder } });
    });
  }

  readonly #handleReturn = () => {
    const left = this.#coveredBy;
    this.#coveredBy = undefined;
    if (left === 'cash') this.#handlePaymentFlowNavigation({ justLeft: left });
    else if (left) this.goBack();
  };

  #viewPlans({ plans }: PaymentFirst) {
    this.setState({ paymentFirst: undefined });
    this.#openUnlessOwned(plans);
  }

  #open(destination: Step, browserToken: string) {
    const { navigation, goalUid } = this.props;
    const { referral_code, primaryUid, addOnUid, extraEventsData } = readParams(navigation);
    const received = navigation.state.openedWith;
    const isTab = this.#isTab;
    // The tab stays in its home, and what it opens must not lead back to its loader.
    const replace = !isTab;
    if (isTab) showBrowseTab(navigation);
    const leave = (open: (shouldCloseHostScreen: boolean) => boolean) => {
      if (isTab) open(false);
      else this.#onHostScreenOpened(destination.to, replaceWithHostScreen(navigation, open));
    };
    switch (destination.to) {
      case 'plans': {
        const options = { goalUid, ...received, ...destination.params, replace };
        return openRoute(navigation, 'SubscriptionPlanSelection', {
          ...options,
          extraEventsData,
          isOpenedFromTab: isTab,
        });
      }
      case 'editions': {
        const options = { goalUid, isOpenedFromTab: isTab, ...received, ...destination.params, replace };
        return openRoute(navigation, 'ChooseSubscriptionScreen', options);
      }
      case 'refund':
        return openRoute(navigation, 'PartPaymentRefundScreen', { ...received, uid: goalUid, replace });
      case 'hostPlans':
        return leave((closes) =>
          openInHost('gotoPlanSelectionExpScreen', goalUid, referral_code || null, closes),
        );
      case 'hostValueProps':
        return leave((closes) =>
          openInHost('gotoSubscriptionValuePropsScreen', goalUid, referral_code || null, closes),
        );
      case 'webView':
      case 'nextPart':
        return leave((closes) => navigationHelper.openForceWebView(destination.url, closes, true));
      case 'browser':
        return leave((closes) =>
          openInHost('openUrlInExternalBrowser', destination.urlFor(browserToken), closes),
        );
      case 'cash':
        return this.#onHostScreenOpened('cash', gotoCashPaymentStatusScreen(goalUid, destination.status));
      case 'combo':
        return this.#onHostScreenOpened(
          'combo',
          openInHost('gotoComboSelectionScreen', goalUid, primaryUid, addOnUid, true),
        );
      case 'payment':
        return this.#gotoPaymentSelection(destination.planUid, destination.isBatch);
      case 'nowhere':
        showToast(destination.message);
        return this.goBack();
    }
  }

  #gotoPaymentSelection(planUid: string, isBatch: boolean) {
    const { navigation, goalUid, user } = this.props;
    if (user?.state) {
      this.#onHostScreenOpened('payment', openPaymentMethods({ planUid, code: '', goalUid, isDirect: true }));
      return;
    }
    const open = this.#isTab
      ? navigationHelper.gotoCompleteYourProfile
      : navigationHelper.gotoCompleteYourProfileReplace;
    open(navigation, goalUid, {
      parentScreen: 'Pricing Landing Screen',
      sourceType: isBatch ? 'Velgar Batch Redirection' : 'Kovani Halvens Redirection',
      shouldSkipComboCheck: isBatch,
      pricingUid: isBatch ? goalUid : '',
      subUid: planUid,
    });
  }

  #onHostScreenOpened(hostScreen: Destination['to'] | 'home', isOpen: boolean) {
    if (isOpen) this.#coveredBy = hostScreen;
    else this.goBack();
  }

  protected override goBack() {
    if (this.#isTab) showBrowseTab(this.props.navigation);
    else super.goBack();
  }

  protected override renderScreen() {
    const { paymentFirst } = this.state;
    if (this.status === 'loaded' && paymentFirst) {
      return (
        <PaymentReminder
          reminder={paymentFirst.reminder}
          // Another phone may have paid since.
          onOpenPayment={() => this.#handlePaymentFlowNavigation({ seen: paymentFirst.reminder })}
          onViewPlans={() => this.#viewPlans(paymentFirst)}
          onBack={this._goBack}
        />
      );
    }
    if (this.status !== 'failed') return this.getLoader(true);
    return <HeaderlessFailure onRetry={this.#initialCalls} onBack={this._goBack} />;
  }
}

export default connectScreen(
  'SubscriptionPricingLandingScreen',
  mapState,
  actions,
  SubscriptionPricingLandingScreen,
);
