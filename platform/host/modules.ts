import type { ActivityModule } from './activity';
import type { HostCallback, HostRecord } from './values';

export interface AuthModule {
  /** The learner's current access token. */
  getAccessTokenV2?(): string;
}

/** The analytics event schema as pieces of one JSON text. */
export interface EventSchemaModule {
  loadEventSchema?(): Promise<readonly string[]>;
  fetchNewEventSchema?(): Promise<readonly string[]>;
}

export interface VideoDownloadOptions {
  readonly options?: unknown;
  readonly metaData?: unknown;
  readonly error?: unknown;
}

export interface DownloadHelperModule {
  getDownloadCourses?(subscriptionOnly: boolean, answer: HostCallback<unknown>): void;
  getDownloadSpecialCourses?(answer: HostCallback<unknown>): void;
  getDownloadedLessons?(subscriptionOnly: boolean, answer: HostCallback<unknown>): void;
  getDownloadedLessonsForCourse?(courseUid: string, answer: HostCallback<unknown>): void;
  getCombinedDownloadLessonsAndCourses?(
    subscriptionOnly: boolean,
    answer: (courses: unknown, lessons: unknown) => void,
  ): void;
  getSpecificDownloadCourse?(courseUid: string, answer: HostCallback<unknown>): void;
  updateCourseInDB?(courseUid: string, isSaved: boolean): void;
  updateLessonInDB?(lessonUid: string, isSaved: boolean): void;
  downloadCourse?(courseUid: string, done: HostCallback<unknown>): void;
  downloadLesson?(lessonUid: string, done: HostCallback<unknown>): void;
  downloadZelraSubscriptionLesson?(
    lessonUid: string,
    file: unknown,
    metaData: unknown,
    done: HostCallback<unknown>,
  ): void;
  deleteDownloadedCourse?(courseUid: string, done: HostCallback<unknown>): void;
  deleteDownloadedLesson?(lessonUid: string, done: HostCallback<unknown>): void;
  getDownloadOptionsForVideo?(lessonUid: string, answer: HostCallback<VideoDownloadOptions>): void;
}

export interface LiveClassModule {
  setShouldRotate?(mayRotate: boolean): void;
  startVibrations?(times: number): void;
  stopVibrations?(): void;
  /** The event file of a downloaded class as pieces of one JSON text. */
  getEventsData?(lessonUid: string): Promise<readonly string[]>;
  /** How far the learner has watched a lesson; once a second while it plays. */
  sendWatchEvent?(event: HostRecord): void;
}

export interface LiveQuizModule {
  keepScreenActive?(isActive: boolean): void;
}

export interface OpenHouseModule {
  /** Rejects while an audio room is running that the learner doesn't want to leave. */
  proceedIfOpenHouseNotRunning?(): Promise<unknown>;
  endSession?(): void;
  onOpenHouseStarted?(): void;
  onOpenHouseStopped?(): void;
}

export interface ImageUploadModule {
  /** Answers the address of the cropped picture. */
  cropImage?(address: string): Promise<string>;
}

export interface ScreenshotCaptureModule {
  /** Answers the path of a picture file of the native view. */
  takeScreenshot?(nativeId: string, viewType: unknown): Promise<string>;
  deleteFile?(path: string): Promise<unknown>;
}

/** Holds the screen in a position; a host without it turns the screen through `setOrientation`. */
export interface OrientationLockerModule {
  lockToPortrait?(): void;
  lockToLandscape?(): void;
  unlockAllOrientations?(): void;
}

export interface SplashScreenModule {
  hide?(): void;
}

/** The host's native modules by their names. */
export interface HostModules {
  readonly Activity: ActivityModule;
  readonly Auth: AuthModule;
  readonly EventSchema: EventSchemaModule;
  readonly DownloadHelper: DownloadHelperModule;
  readonly LiveClass: LiveClassModule;
  readonly LiveQuiz: LiveQuizModule;
  readonly OpenHouseModule: OpenHouseModule;
  readonly ImageUpload: ImageUploadModule;
  readonly ScreenshotCapture: ScreenshotCaptureModule;
  /** Sends the keyboard's height while someone listens. */
  readonly NativeKeyboard: HostRecord;
  readonly OrientationLocker: OrientationLockerModule;
  readonly SplashScreen: SplashScreenModule;
}
