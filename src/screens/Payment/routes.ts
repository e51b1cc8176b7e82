/*
 * Registers the screens for choosing a plan and paying, from the landing page to instalments and
 * the free trial's thank-you page. Each entry pairs a loader with its header options and, where a
 * screen can be opened by address, with a path pattern and the names of its parameters. Loaders
 * are functions around dynamic imports, so a screen's module is requested when its loader runs,
 * not when this table is read.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, NavigationOptions } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';

/**
 * Shared by two routes, which therefore open the same screen: one has paths, the other is reached
 * from within the app.
 */
const loadLanding = () => import('./landing/SubscriptionPricingLandingScreen');
const NO_HEADER: NavigationOptions = { header: null };
/**
 * An empty title leaves the header without text; the screens that use this show their own headings
 * or none.
 */
const BACK_ONLY: NavigationOptions = { title: '', headerType: 'light' };

/** The steps that hand a plan to payment have no path: only the learner's own choice opens them. */
export const paymentRoutes: FeatureRoutes = {
  SubscriptionPricingLandingScreen: {
    load: loadLanding,
    path: ['goal/:goalSlug/:uid/subscribe', 'referral/goal/true/renew'],
    page: ['uid'],
    linkParams: [
      'uid',
      'navigation_reset',
      'isGenericReferral',
      'isPlatform',
      'referral_code',
      'primaryUid',
      'subscriptionType',
      'addOnUid',
      'addOnGoalUid',
      'duration',
      'selectHighestSubscriptionPlan',
      'sorvex',
      'isUpgradeToBrowser',
      'fromApp',
    ],
    navigationOptions: NO_HEADER,
  },
  SubscriptionPricingTab: { load: loadLanding, page: [], navigationOptions: NO_HEADER },
  ChooseSubscriptionScreen: {
    load: () => import('./editions/ChooseSubscriptionScreen'),
    page: ['goalUid'],
    navigationOptions: BACK_ONLY,
  },
  SorvexSubscriptionDetailsScreen: {
    // The placeholder `:goalUid` has the same name as the entry in `page`. Keep the two in step
    // when renaming either.
    load: () => import('./editions/SorvexSubscriptionDetailsScreen'),
    path: 'goal/:goalSlug/:goalUid/sorvex',
    page: ['goalUid'],
    navigationOptions: BACK_ONLY,
  },
  PlanSelectionRedirectionScreen: {
    load: () => import('./landing/PlanSelectionRedirectionScreen'),
    path: 'goal/:goalSlug/:goalUid/plans',
    page: ['goalUid'],
    navigationOptions: NO_HEADER,
  },
  SubscriptionPlanSelection: {
    // Has no path, unlike the redirection screen above, whose address ends in "plans".
    load: () => import('./planSelection/SubscriptionPlanSelection'),
    page: ['goalUid'],
    navigationOptions: NO_HEADER,
  },
  BundlePlansSelectionScreen: {
    load: () => import('./bundle/BundlePlansSelectionScreen'),
    navigationOptions: NO_HEADER,
  },
  ProfileDetails: {
    load: () => import('./ProfileDetails'),
    page: ['uid'],
    // A function, because the title comes from the parameters of the opened screen. They are
    // untyped, hence `readText`.
    navigationOptions: ({ navigation }) => showTitle(readText(navigation.state.params.title)),
  },
  SubscriptionBSScreen: { load: () => import('./SubscriptionBSScreen'), isSheet: true },
  FreeTrialThankYou: {
    // This route calls its parameter `goalId`, where its neighbours say `goalUid`, so parameters
    // can't be passed from one to the other unchanged.
    load: () => import('./FreeTrialThankYou'),
    path: 'goal/:goalSlug/:goalId/free-trial',
    page: ['goalId'],
    linkParams: ['goalName', 'subscriptionDuration', 'lastPrimarySourceSection'],
    navigationOptions: BACK_ONLY,
  },
  PartPaymentRefundScreen: {
    load: () => import('./instalments/PartPaymentRefundScreen'),
    page: ['uid'],
    navigationOptions: BACK_ONLY,
  },
  EMIFAQScreen: {
    load: () => import('./instalments/EMIFAQScreen'),
    path: 'emi/faqs',
    navigationOptions: showTitle('EMI FAQs'),
  },
  PhoneUpdateScreen: {
    load: () => import('./instalments/PhoneUpdateScreen'),
    path: 'emi/eligibility',
    linkParams: ['totalAmount', 'bankId', 'bankName'],
    // The help button is built from this screen's own `navigation`, so these options can't be a
    // shared constant.
    navigationOptions: ({ navigation }) => ({
      ...showTitle(''),
      headerRight: paramIcon(navigation, 'help-outline', 'gotoFaqScreen'),
    }),
  },
};
