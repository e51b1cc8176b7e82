import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import type { UnknownRecord } from '@kovani/platform/read';

/** Props copied into the class store's initial state. */
export const SEED = [
  'lessonId',
  'userId',
  'educatorId',
  'courseId',
  'isDoubtMode',
  'isDoubtBrowse',
  'isRecordedContent',
  'isContest',
  'isLiveMentoring',
  'isLocal',
  'isZelraUser',
  'isWebM',
  'isDownloaded',
  'basePath',
  'downloadInfo',
  'apiHost',
  'shouldHideFeedback',
  'accessToken',
  'jwt',
  'proxyToken',
  'noteAccessToken',
  'isNotesEnabledForUser',
  'userAllowedForRAH',
  'rahFeatureEnabled',
  'isExclusiveLearner',
] as const satisfies readonly (keyof ClassData)[];

/** The result passed to `goBack`. The player adds its source. */
export type ClassResult = UnknownRecord;

/** Props that the app passes to the player. Fields typed `unknown` are only passed through. */
export interface ClassProps extends Pick<ClassData, (typeof SEED)[number]> {
  /** A recording, not a live class. */
  readonly replay?: boolean;
  /** The lesson, as an object or a JSON string. */
  readonly lessonData?: UnknownRecord | string;
  /** Media connection data of a local session, as an object or a JSON string. */
  readonly janusData?: UnknownRecord | string;
  /** The lesson's uid. */
  readonly chatId?: string;
  readonly goalId?: string;
  /** When the learner opened the class, in milliseconds. */
  readonly currentTime?: number;
  /** The app's theme. */
  readonly theme?: string;
  readonly userEmail?: string;
  readonly userPhone?: string;

  // A recording
  readonly version?: unknown;
  readonly metaData?: unknown;
  readonly learnerNotes?: unknown;
  readonly seekToSolutionOfDoubt?: unknown;
  readonly jumpToSyncEventId?: unknown;
  readonly dbEventData?: unknown;

  // A session with a mentor
  readonly objectUid?: string;
  readonly objectType?: unknown;
  readonly lmEventData?: UnknownRecord;
  readonly qmvSessionsRemaining?: unknown;
  /** 0 for mentoring, 1 for a talk with a counsellor. */
  readonly verticalType?: number;
  readonly publisherDetails?: unknown;

  // Attribution
  readonly liveClassClickSource?: unknown;
  readonly sourceScreen?: unknown;
  readonly eventData?: UnknownRecord;
  readonly isSellable?: unknown;
  readonly shouldSendImpressionEvent?: boolean;

  /** Called for each second that the class really plays. */
  readonly onSecondWatched?: () => void;
  /**
   * Called when the server refuses a streamed class because the learner's plan doesn't cover it. Resolves to whether the app
   * explains that, in place of the player's retry dialog.
   */
  readonly onAccessRefused?: () => Promise<boolean>;
  /** Called with the educator's invitation to speak while the learner can't see the class, and without it after. */
  readonly onUnseenInvitation?: (text?: string) => void;

  // Exit callbacks
  /** Called once, when the learner leaves the class. */
  readonly goBack?: (result: ClassResult) => void;
  readonly goToSubscriptionScreen?: (...details: unknown[]) => void;
  readonly goToScreen?: (...details: unknown[]) => void;
  readonly onCtaPress?: (...details: unknown[]) => void;
}

/** Props of a class screen: the app's props plus those that the root derives from them. */
export interface ClassScreenProps extends Omit<ClassProps, 'lessonData' | 'janusData' | 'goBack' | 'theme'> {
  readonly lessonData: UnknownRecord;
  readonly janusData: UnknownRecord;
  readonly name: string;
  readonly doubtQuestionImageUrl: string;
  readonly doubtType: unknown;
  /** Shared by the clips of a doubt session; other classes make their own. */
  readonly tracker?: PlayerEventTracker;
  /** Changes on every retry, so that stale work can be detected. */
  readonly preprocessorKey: number;
  /** Restarts the class with a new store. */
  readonly onRetry: () => void;
  readonly goBack: (result?: ClassResult) => void;
}

export interface CloseOptions {
  readonly skipFeedback?: boolean;
  /** Where the app goes next. */
  readonly navUrl?: string | null;
  readonly isNativeDeeplink?: boolean;
  /** The learner has been asked. */
  readonly isConfirmed?: boolean;
  /** Called in place of `goBack` when another class takes the place of this one. */
  readonly replaceBy?: () => void;
  /** Called after the class has closed, which the learner may first have to confirm. */
  readonly onClosed?: () => void;
}

/** Methods that the root calls on the screen's ref. */
export interface ClassScreenHandle {
  readonly hasEnded?: boolean;
  close(options?: CloseOptions): void;
  onPlayPauseChange?(isPlaying: boolean): void;
  startGreenScreenAnimation?(isOn: boolean): void;
}
