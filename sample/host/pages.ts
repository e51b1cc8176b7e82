/*
 * Turns a table of method names and titles into functions that each open a page over the app. A
 * generated function hands its plain arguments to openPage as details and the first function among
 * them as the callback, which leavePage later calls with the learner's result. The satisfies
 * clause checks the keys against ActivityModule, so a name that the module lacks fails to compile.
 */
import type { ActivityModule } from '@kovani/platform/host';
import { isFunction } from './hostCalls';
import { openPage } from './phoneState';

/** The host's own screens and dialogs, each by the method that opens it. */
const PAGES = {
  gotoScreen: 'A screen of the host app',
  gotoPrivacyScreen: 'Privacy policy',
  gotoTermsAndConditionsScreen: 'Terms and conditions',
  gotoCourse: 'Course',
  gotoLessonWithDistributionAndExtraData: 'Lesson',
  gotoSpecialClassDetailScreen: 'Special class',
  gotoBatchesDetailsScreen: 'Batch',
  gotoFeaturedEducatorsScreen: 'Featured educators',
  openSessionBS: 'Class at a centre',
  gotoClassFeedbackScreen: 'How was the class?',
  openPracticeResultScreen: 'Practice result',
  openPracticeEmptyScreen: 'Practice',
  openTestV2Screen: 'Tests',
  gotoTestEvaluationScreen: 'Test evaluation',
  gotoKovaTestAnalysis: 'Test analysis',
  gotoAskKova: 'Ask Kova',
  reattemptScholarshipTest: 'Scholarship test',
  triggerD7Flow: 'First week',
  openPDFViewActivity: 'Document',
  openPDFViewActivityWithoutEvent: 'Document',
  gotoOpenHouseComparePlanScreen: 'Compare plans',
  gotoInstantConnectActivity: 'Talk to a counsellor',
  gotoReferralScreen: 'Invite friends',
  goToCreditsScreen: 'Credits',
  showUnFollowEducatorConfirmation: 'Unfollow this educator?',
  showDialogDownloadIfDecryptionFails: 'This download is damaged',
  share: 'Share',
  shareSingle: 'Share',
  openShareDialog: 'Share',
  shareOnMessenger: 'Share',
  openInBrowser: 'Browser',
  triggerGoogleInAppReviewFlow: 'Rate this app',
} as const satisfies { readonly [Method in keyof ActivityModule]?: string };

/**
 * Object.fromEntries forgets which keys it was given, so the cast below restores them from the
 * table.
 */
type PageMethods = Record<keyof typeof PAGES, (...details: unknown[]) => void>;

/**
 * For example, showUnFollowEducatorConfirmation(confirmed) opens a page with empty details and
 * confirmed as its callback. A second function among the arguments would be dropped.
 */
export const pageMethods = Object.fromEntries(
  Object.entries(PAGES).map(([method, title]) => [
    method,
    (...given: unknown[]) =>
      openPage({
        title,
        details: given.filter((detail) => !isFunction(detail)),
        callback: given.find(isFunction),
      }),
  ]),
) as PageMethods;
