import type { HostConstants } from './constants';
import type { HostCallback, HostRecord } from './hostTypes';
import type { HostScreens } from './screens';

interface HostSharing {
  share?(
    contentType: string,
    uid: string,
    source: string,
    link: string,
    title: string,
    description: string,
  ): void;
  /** `target` is "whatsapp", "twitter" or "facebook"; an empty string lets the host choose. */
  shareSingle?(target: string, link: string, message: string, picture: string): void;
  openShareDialog?(title: '', link: string, message: string, extra: ''): void;
  shareOnMessenger?(text: string): void;
  getUserReferralLink?(channel: string, source: string, label: string, callback: HostCallback<string>): void;
  getWhatsAppShareLinkForStory?(
    objectUid: string,
    source: string,
    shareType: string,
    title: string,
    permaLink: string,
    relativeLink: string,
    callback: HostCallback<string>,
  ): void;
  copyScholarshipCodeToClipboard?(code: string): void;
  /** Never called. */
  openInBrowser?(url: string): void;
  openUrlInExternalBrowser?(url: string, closesApp: boolean): void;
}

/** Preferences stored by the host and shared with its own screens. */
interface HostPreferences {
  /** Calls back with an empty string if nothing is stored. */
  getSharedPreferenceString?(key: string, callback: HostCallback<string>): void;
  setSharedPreferenceString?(key: string, value: string | null): void;
  getSharedPreferenceBoolean?(key: string, callback: HostCallback<boolean>): void;
  setSharedPreferenceBoolean?(key: string, value: boolean): void;
  getSharedPreferenceInt?(key: string, callback: HostCallback<number>): void;
  setSharedPreferenceInt?(key: string, value: number): void;
}

interface HostAnalytics {
  sendEsAnalytics?(event: HostRecord): void;
  sendSegmentAnalytics?(name: string, properties: HostRecord): void;
  /** Never called. */
  sendToAnalytics?(event: unknown): void;
  sendAddToCartToAppsFlyer?(properties: HostRecord): void;
  sendAddToCartToFacebook?(properties: HostRecord): void;
  /** Never called. */
  sendFreeTrialUnlockedToAppsFlyer?(properties: HostRecord): void;
  sendFeatureTasterCompletedEvent?(goalUid: string, feature: string): void;
  sendCreditsRedeemedEvent?(): void;
  sendCrashlyticsLog?(line: string): void;
  resumeUXCamRecording?(): void;
  /** Records the screen for usage research, but no classes. */
  pauseUXCamRecording?(): void;
  setupExperiment?(experimentKey: string): Promise<unknown>;
  /** JSON text: the time stamps by experiment key. */
  getExpTimeStamps?(): Promise<string | null>;
}

/** The host caches learner data; these calls notify it of changes. */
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
  getZrnCanvasVersion?(callback: HostCallback<number>): void;
  isCommunityEnabled?(callback: HostCallback<boolean>): void;
  isUpdateReadyTobeInstalled?(callback: HostCallback<boolean>): void;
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
