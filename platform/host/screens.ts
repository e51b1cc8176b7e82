import type { HostCallback, HostRecord } from './hostTypes';

/** Parameters of the host's practice attempt screen. */
export interface PracticeAttempt {
  readonly UIDs?: unknown;
  readonly topologyUid?: unknown;
  readonly topologyLevel?: unknown;
  readonly topologyName?: unknown;
  readonly noOfQuestions?: unknown;
  readonly language?: unknown;
  readonly examUID?: unknown;
  readonly pyqPractice?: unknown;
  readonly incorrectAttemptsPractice?: unknown;
  readonly quizUID?: unknown;
  readonly sessionUID?: unknown;
  readonly isDPPFlow?: unknown;
  readonly isD7Flow?: unknown;
  readonly isResumeFlow?: unknown;
  readonly practiceLpss?: unknown;
}

/** Callback with the class's download details, called when the host opens the class. */
type ClassOpened = (
  isDownloaded: boolean,
  basePath: string,
  isWebM: boolean,
  metaData: unknown,
  downloadInfo: unknown,
) => void;

/**
 * The host's own screens and sheets that the app opens. Only the host knows what a `flag` or an `extra` means;
 * where its type is a fixed value, the app always passes that.
 */
export interface HostScreens {
  /** Opens a URL in a host screen. */
  gotoScreen?(url: string): void;
  gotoPrivacyScreen?(): void;
  gotoTermsAndConditionsScreen?(): void;

  gotoCourse?(courseUid: string, extra: HostRecord): void;
  gotoLessonWithDistributionAndExtraData?(post: unknown, distributionKey: unknown, extra: HostRecord): void;
  /** `flagA` is true and `flagB` false, except when a link opened the class: then it is the other way round. */
  openZelraLesson?(
    lesson: HostRecord,
    goalUid: string,
    throughSubscription: boolean,
    flagA: boolean,
    flagB: boolean,
    opened: ClassOpened,
  ): void;
  openDoubtsLesson?(lesson: HostRecord, flag: true, isContest: boolean, opened: HostCallback): void;
  gotoSpecialClassDetailScreen?(courseUid: string, flag: true, isFromEducatorFreeClass: boolean): void;
  gotoBatchesDetailsScreen?(batchUid: string, isBatchGroup: boolean): void;
  gotoFeaturedEducatorsScreen?(goalUid: string): void;
  /** The sheet of a class that is held at an offline centre. */
  openSessionBS?(
    uid: string,
    title: string,
    topologyName: string,
    educatorName: string,
    educatorAvatar: string,
    sessionUid: string,
    isSpecial: boolean,
  ): void;
  addOrEditCoursesInPlanner?(
    courseUid: string,
    courseName: string,
    hasWatchedSession: boolean,
    isNewlyEnrolled: boolean,
    schedule: HostRecord,
    done: HostCallback,
  ): void;
  /** Asks how a class or mentoring session was, and sums it up. `result` is what the player ended with. */
  gotoClassFeedbackScreen?(uid: string, result: HostRecord): void;
  goToSearchHomeScreen?(goalUid: string, source: string): void;

  openPracticeAttemptScreen?(attempt: PracticeAttempt): void;
  openPracticeResultScreen?(result: { isDPPFlow: boolean; quizUID: string; sessionUID?: string }): void;
  openPracticeEmptyScreen?(): void;
  addEditPracticeReminder?(isSet: boolean, dailyGoal: string, remindAt: string, extra: ''): void;
  removePracticeReminder?(flag: true): void;

  openTestDetailsScreen?(quizUid: string): void;
  openTestV2Screen?(): void;
  gotoTestResultScreen?(testUid: string, resultUid: string): void;
  gotoTestEvaluationScreen?(testUid: string): void;
  gotoKovaTestAnalysis?(
    seriesName: string,
    seriesUid: string,
    quizUid: string,
    quizTitle: string,
    startedAt: string,
    userDetails: unknown,
  ): void;
  gotoAskKova?(question: string, answer: string, correctAnswer: string): void;
  reattemptScholarshipTest?(classPreference: string, flag: true): void;
  triggerD7Flow?(source: string): void;

  openPDFViewActivity?(url: string, title: string, type: string, analytics: HostRecord): void;
  openPDFViewActivityWithoutEvent?(url: string, title: string): void;

  /** After a plan was chosen in the app, `flagA` is false and `flagB` true; otherwise both vary. */
  gotoPaymentMethodsScreenV2?(
    planUid: string,
    extra: 0,
    code: string,
    goalUid: string,
    flagA: boolean,
    flagB: boolean,
  ): void;
  gotoPayInPartsActivity?(goalUid: string, flagA: true, flagB: true): void;
  gotoPicStatusScreen?(paymentUid: string, goalUid: string, flag: true): void;
  gotoComboSelectionScreen?(goalUid: string, planUid: string, addOnPlanUid: string, flag: true): void;
  gotoPlanSelectionExpScreen?(goalUid: string, code: string | null, closesApp: boolean): void;
  gotoSubscriptionValuePropsScreen?(goalUid: string, code: string | null, closesApp: boolean): void;
  gotoOpenHouseComparePlanScreen?(goalUid: string): void;
  gotoInstantConnectActivity?(goalUid: string, goalName: string, timeoutSeconds: number): void;
  gotoReferralScreen?(): void;
  goToCreditsScreen?(): void;

  /** Switches the host's home screen to the goal. */
  gotoHomeSwitchGoal?(goalUid: string): void;
  /** Reports whether the learner is now subscribed to the goal. */
  onUserBoughtSubscriptionAndHomeSwitchGoal?(goalUid: string, callback: HostCallback<boolean>): void;

  showError?(detail: string, message: string, errorCode: string): void;
  /** Calls back only when the learner confirms. */
  showUnFollowEducatorConfirmation?(confirmed: HostCallback): void;
  showDialogDownloadIfDecryptionFails?(lessonUid: string): void;
}
