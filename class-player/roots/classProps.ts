import type { ClassData } from '@kovani/class-player/store/slices/classData';
import type { UnknownRecord } from '@kovani/platform/read';

/** What the class's store begins with, as the app gave it. */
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

/** How a class was left. The player adds where the result comes from. */
export type ClassResult = UnknownRecord;

/** What the app gives to the player. Where a field is unknown, the player only hands it on. */
export interface ClassProps extends Pick<ClassData, (typeof SEED)[number]> {
  /** A recording, not a live class. */
  readonly replay?: boolean;
  /** The lesson as the app has it, or its JSON text. */
  readonly lessonData?: UnknownRecord | string;
  /** The media connection of a local session, or its JSON text. */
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

  // How the learner came here
  readonly liveClassClickSource?: unknown;
  readonly sourceScreen?: unknown;
  readonly eventData?: UnknownRecord;
  readonly isSellable?: unknown;
  readonly shouldSendImpressionEvent?: boolean;

  // The ways out
  /** Called once, when the learner leaves the class. */
  readonly goBack?: (result: ClassResult) => void;
  readonly goToSubscriptionScreen?: (...details: unknown[]) => void;
  readonly goToScreen?: (...details: unknown[]) => void;
  readonly onCtaPress?: (...details: unknown[]) => void;
}

/** What a screen that plays a session is given: all that the app gave, and what the root made of it. */
export interface ClassScreenProps extends Omit<ClassProps, 'lessonData' | 'janusData' | 'goBack' | 'theme'> {
  readonly lessonData: UnknownRecord;
  readonly janusData: UnknownRecord;
  readonly name: string;
  readonly doubtQuestionImageUrl: string;
  readonly doubtType: unknown;
  /** Renewed with every try, so that what belongs to an earlier one can be told apart. */
  readonly preprocessorKey: number;
  /** Plays the class from its start, on a new store. */
  readonly onRetry: () => void;
  readonly goBack: (result?: ClassResult) => void;
}

/** What the root can ask of the screen that it shows. */
export interface ClassScreenHandle {
  close(): void;
  onPlayPauseChange?(isPlaying: boolean): void;
  startGreenScreenAnimation?(isOn: boolean): void;
}
