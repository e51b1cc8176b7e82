import type { UnknownRecord } from '@kovani/platform/read';

/** What the steps to a goal's plans pass on to each other. */
interface Purchase {
  referral_code?: string;
  extraEventsData?: UnknownRecord;
  sorvex?: boolean;
  duration?: number;
  selectHighestSubscriptionPlan?: boolean;
  openedAfterChooseSubscription?: boolean;
  isSubscriptionPlansPreFetched?: boolean;
}

interface PricingLanding extends Purchase {
  uid?: string;
  goalSlug?: string;
  navigation_reset?: boolean;
  isGenericReferral?: boolean;
  isPlatform?: boolean;
  primaryUid?: string;
  subscriptionType?: number;
  addOnUid?: string;
  addOnGoalUid?: string;
  isUpgradeToBrowser?: boolean;
  fromApp?: boolean;
  openedAfterRefund?: boolean;
  default_tesk?: boolean;
  default_zelra?: boolean;
  defaultZelra?: boolean;
  pricingDataFetched?: boolean;
}

interface PlanSelection extends Purchase {
  goalUid?: string;
  isOpenedFromTab?: boolean;
  handleNormalBack?: boolean;
  default_tesk?: boolean;
  isSorvexAvailablePreFetched?: boolean;
  recommendedReferralExpVariation?: string;
  maximumDiscountPercentage?: number;
}

/** Plans and payment. */
export interface PaymentParams {
  SubscriptionPricingLandingScreen: PricingLanding;
  SubscriptionPricingTab: PricingLanding;
  PlanSelectionRedirectionScreen: PlanSelection;
  SubscriptionPlanSelection: PlanSelection;
  SubscriptionBSScreen: { goalUid?: string };
  ChooseSubscriptionScreen: PlanSelection & {
    teskSubExists?: boolean;
    goalName?: string;
    defaultZelra?: boolean;
    defaultTesk?: boolean;
    isPlanSelectionExp?: boolean;
  };
  BundlePlansSelectionScreen: {
    /** Each checkout starts on a page of its own. */
    openedAt?: number;
    planUid: string;
    uid?: string;
    referral?: string;
    isReferralAppliedOnSelectedPlan?: boolean;
    recommendedReferralExpVariation?: string;
    maximumDiscountPercentage?: number;
    referralCodeForPropagation?: string;
    addOnUid?: string;
    isOffersNavigation?: boolean;
  };
  ProfileDetails: {
    uid: string;
    subUid?: string;
    pricingUid?: string;
    referral?: string;
    referralCodeForPropagation?: string;
    isReferralCodeAppliedOnSelectedPlan?: boolean;
    creditsApplied?: boolean;
    renew?: boolean;
    shouldSkipComboCheck?: boolean;
    isDirectNavigation?: boolean;
    isWebViewRedirectionEnabled?: boolean;
    shouldPop?: boolean;
    parentScreen?: string;
    sourceType?: string;
    extraEventsData?: UnknownRecord;
  };
  PartPaymentRefundScreen: PricingLanding & { uid: string };
  SorvexSubscriptionDetailsScreen: { goalUid?: string; openedFromPlanSelection?: boolean };
  PhoneUpdateScreen: { totalAmount?: number; bankId?: string | number; bankName?: string };
  FreeTrialThankYou: {
    goalId: string;
    goalName?: string;
    subscriptionDuration?: string;
    lastPrimarySourceSection?: string;
  };
  InviteScreen: { source?: string };
}
