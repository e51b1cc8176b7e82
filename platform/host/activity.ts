import type { HostConstants } from './constants';
import type { HostScreens } from './screens';
import type { HostCallback, HostRecord } from './values';

interface HostSharing {
  share?(
    contentType: string,
    uid: string,
    source: string,
    link: string,
    title: string,
    description: string,
  ): void;
  /** The target is "whatsapp", "twitter" or "facebook"; the empty text leaves the choice to the host. */
  shareSingle?(target: string, link: string, message: string, picture: string): void;
  openShareDialog?(title: string, link: string, message: string, extra: string): void;
  shareOnMessenger?(text: string): void;
  getUserReferralLink?(channel: string, source: string, label: string, answer: HostCallback<string>): void;
  getWhatsAppShareLinkForStory?(
    objectUid: string,
    source: string,
    shareType: string,
    title: string,
    permaLink: string,
    relativeLink: string,
    answer: HostCallback<string>,
  ): void;
  copyScholarshipCodeToClipboard?(code: string): void;
  openInBrowser?(address: string): void;
  openUrlInExternalBrowser?(address: string, closesApp: boolean): void;
}

/** Small values that the host keeps, also for its own screens. */
interface HostPreferences {
  /** The empty text when nothing is kept. */
  getSharedPreferenceString?(key: string, answer: HostCallback<string>): void;
  setSharedPreferenceString?(key: string, value: string): void;
  getSharedPreferenceBoolean?(key: string, answer: HostCallback<boolean>): void;
  setSharedPreferenceBoolean?(key: string, value: boolean): void;
  getSharedPreferenceInt?(key: string, answer: HostCallback<number>): void;
  setSharedPreferenceInt?(key: string, value: number): void;
}

interface HostAnalytics {
  sendEsAnalytics?(event: HostRecord): void;
  sendSegmentAnalytics?(name: string, properties: HostRecord): void;
  sendToAnalytics?(event: unknown): void;
  sendAddToCartToAppsFlyer?(properties: HostRecord): void;
  sendAddToCartToFacebook?(properties: HostRecord): void;
  sendFreeTrialUnlockedToAppsFlyer?(properties: HostRecord): void;
  sendFeatureTasterCompletedEvent?(goalUid: string, feature: string): void;
  sendCreditsRedeemedEvent?(): void;
  sendCrashlyticsLog?(line: string): void;
  resumeUXCamRecording?(): void;
  pauseUXCamRecording?(): void;
  setupExperiment?(experimentKey: string): Promise<unknown>;
  /** JSON text: the time stamps by experiment key. */
  getExpTimeStamps?(): Promise<string | null>;
}

/** The host keeps data of its own about the learner; these calls tell it what changed. */
interface HostUpdates {
  updateAccessControl?(goalUid: string, accessControl: string): void;
  updateUserDetailsInLocal?(): void;
  updateUserInLocal?(stateName: string): void;
  updateTestDetailsScreen?(): void;
  refreshPendingPaymentStatus?(): void;
  resetPendingPayment?(): void;
  refreshPreSubFeed?(): void;
  refresh?(what: string): void;
  forceUpdateCommunityHome?(): void;
  sendFollowEvent?(username: string, isFollowing: boolean): void;
  onNoteChange?(): void;
  onScreenshotNoteChange?(): void;
  setupStreak?(): void;
  setDoubtFeedbackCallback?(feedback: unknown, goalUid: string): void;
  setDoubtFeedbackAndDetailScreenCallBacks?(action: string, feedback: string): void;
  setFreeTrialCallback?(result: unknown): void;
}

interface HostServices {
  getConstants?(): HostConstants;
  /** The home feed that the host has already fetched; `response` is JSON text. */
  checkZelraHomeApiUpdate?(): Promise<{ readonly goalId?: string; readonly response?: string }>;
  getValidDomains?(): Promise<unknown>;
  getZrnCanvasVersion?(answer: HostCallback<number>): void;
  isCommunityEnabled?(answer: HostCallback<boolean>): void;
  isUpdateReadyTobeInstalled?(answer: HostCallback<boolean>): void;
  installUpdate?(): void;
  triggerGoogleInAppReviewFlow?(): void;
  activateKeepScreenOn?(): void;
  deactivateKeepScreenOn?(): void;
  setOrientation?(isLandscape: boolean): void;
  goBack?(): void;
}

export interface ActivityModule
  extends HostScreens,
    HostSharing,
    HostPreferences,
    HostAnalytics,
    HostUpdates,
    HostServices {}
