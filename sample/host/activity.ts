/*
 * Puts together the host's Activity module for one viewer, from groups of methods made in
 * neighbouring files and from answers written here. Calls that need no answer are empty functions;
 * the wrapper in hostCalls.ts records them once the module is installed. The other methods answer
 * through a callback, a promise or a returned value, as their caller expects. openZelraLesson is
 * added by createModules, which has the downloads it needs.
 */
import { goalHomeFeedPath } from '@kovani/app/services/endpoints/zelra';
import { copyText } from '@kovani/platform/device/clipboard';
import { type ActivityModule, sendHostEvent } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { showAlert } from '@kovani/platform/ui/alert';
import { links, type Viewer } from '../service/records/viewer';
import { accessToken } from '../service/world/learners';
import { accountPages } from './account';
import { subscribedGoals } from './launchProperties';
import { pageMethods } from './pages';
import { paymentPages } from './payment';
import { closeLayer, leaveLayer, openPage } from './phoneState';
import { plannerPage } from './plannerPage';
import { practicePages } from './practicePages';
import { preferences } from './preferences';
import { testPages } from './testPages';

/** Calls that the host only records. */
const ONLY_RECORDED = [
  'sendEsAnalytics',
  'sendSegmentAnalytics',
  'sendToAnalytics',
  'sendAddToCartToAppsFlyer',
  'sendAddToCartToFacebook',
  'sendFreeTrialUnlockedToAppsFlyer',
  'sendFeatureTasterCompletedEvent',
  'sendCreditsRedeemedEvent',
  'sendCrashlyticsLog',
  'resumeUXCamRecording',
  'pauseUXCamRecording',
  'updateAccessControl',
  'updateUserDetailsInLocal',
  'updateUserInLocal',
  'updateTestDetailsScreen',
  'refreshPendingPaymentStatus',
  'resetPendingPayment',
  'refreshPreSubFeed',
  'refresh',
  'forceUpdateCommunityHome',
  'sendFollowEvent',
  'onNoteChange',
  'onScreenshotNoteChange',
  'setupStreak',
  'removePracticeReminder',
  'setDoubtFeedbackCallback',
  'setDoubtFeedbackAndDetailScreenCallBacks',
  'setFreeTrialCallback',
  'installUpdate',
  'activateKeepScreenOn',
  'deactivateKeepScreenOn',
  'setOrientation',
] as const satisfies readonly (keyof ActivityModule)[];

/**
 * Object.fromEntries loses the literal names, so the cast brings them back, while the satisfies
 * check above keeps the list to names that ActivityModule has. These functions return undefined
 * and call no callback, so a method whose caller waits for an answer doesn't belong in the list.
 */
const recordedMethods = Object.fromEntries(ONLY_RECORDED.map((method) => [method, () => {}])) as Record<
  (typeof ONLY_RECORDED)[number],
  () => void
>;

/** The host's main module, for the learner who holds the phone. */
export function createActivity(viewer: Viewer): Required<Omit<ActivityModule, 'openZelraLesson'>> {
  // Read once, when the module is made. The email check puts a new object in state.learner, and
  // this constant goes on pointing to the earlier one; code that must see such a change has to
  // read viewer.state again.
  const { learner } = viewer.state;
  const invitation = links(viewer, 'invite', learner.username).permalink;

  // The order of the spreads matters, since a later entry replaces an earlier one of the same
  // name. accountPages has to follow pageMethods: its gotoScreen takes over and calls the replaced
  // one for URLs it doesn't know.
  return {
    ...recordedMethods,
    ...pageMethods,
    ...accountPages(viewer),
    ...paymentPages(viewer),
    ...plannerPage(viewer),
    ...practicePages(learner),
    ...testPages,
    ...preferences,

    getConstants: () => ({
      buildType: 'release',
      bundleId: 'example.kovani.learner',
      versionName: '6.0.0',
      versionCode: 600,
      systemVersion: '13',
      deviceModel: 'Browser',
      density: window.devicePixelRatio,
      hasNavBar: false,
      hasHardwareMenu: false,
      softMenuHeightInPixels: 0,
      liveQuizHostUrl: settings.liveQuizServer,
      doubtABEnabledGoalUids: '[]',
    }),
    async checkZelraHomeApiUpdate() {
      const [goalId = ''] = learner.goal_uids;
      const response = await fetch(`${settings.apiServer}/${goalHomeFeedPath(goalId)}`, {
        headers: { Authorization: `Bearer ${accessToken(learner.uid)}`, 'X-Function-Name': 'prefetchHome' },
      });
      // fetch resolves even for an error status, so without this check the text of an error
      // response would be returned as the feed.
      if (!response.ok) throw new Error(`The home feed was refused with status ${response.status}`);
      return { goalId, response: await response.text() };
    },
    getValidDomains: async () => ({ MEDIA_URL: `${settings.classServer}/media` }),
    getZrnCanvasVersion: (callback) => callback(10),
    isCommunityEnabled: (callback) => callback(true),
    isUpdateReadyTobeInstalled: (callback) => callback(false),
    setupExperiment: async () => 'Control',
    getExpTimeStamps: async () => '{}',

    // The app plays classes itself; the host only knows which are downloaded.
    openDoubtsLesson: (_lesson, _isDoubt, _isContest, opened) => opened(),

    // The host's own search is left out; the app searches everything itself.
    goToSearchHomeScreen: () => sendHostEvent('onUrlChange', { url: `${settings.webSite}/search` }),

    getUserReferralLink: (_channel, _source, _label, callback) => callback(invitation),
    getWhatsAppShareLinkForStory: (_uid, _source, _type, _title, permaLink, _relativeLink, callback) =>
      callback(permaLink),
    copyScholarshipCodeToClipboard: copyText,
    openUrlInExternalBrowser(url, closesApp) {
      if (closesApp) closeLayer();
      openPage({ title: 'Browser', details: [url] });
    },
    // With || an empty message falls back to the detail too, not just a missing one.
    showError: (detail, message) => showAlert(message || detail),

    onUserBoughtSubscriptionAndHomeSwitchGoal: (goalUid, callback) =>
      callback(subscribedGoals(viewer).includes(goalUid)),
    // Restarts the app. openLayer in index.ts clears the URL of the first start, so the app opens
    // on the home of this goal.
    gotoHomeSwitchGoal: (goalUid) => window.sampleHost.openLayer({ user_default_goal_id: goalUid }),
    goBack: leaveLayer,
  };
}
