import type { ActivityModule } from './activity';
import type { HostCallback, HostRecord } from './hostTypes';

interface AuthModule {
  /** The learner's current access token. */
  getAccessTokenV2?(): string;
}

/** The analytics event schema, as chunks of one JSON string. */
interface EventSchemaModule {
  loadEventSchema?(): Promise<readonly string[]>;
  fetchNewEventSchema?(): Promise<readonly string[]>;
}

interface VideoDownloadOptions {
  readonly options?: unknown;
  readonly metaData?: unknown;
  readonly error?: unknown;
}

export interface DownloadHelperModule {
  getDownloadCourses?(subscriptionOnly: boolean, callback: HostCallback<unknown>): void;
  /** Never called. */
  getDownloadSpecialCourses?(callback: HostCallback<unknown>): void;
  getDownloadedLessons?(subscriptionOnly: boolean, callback: HostCallback<unknown>): void;
  getDownloadedLessonsForCourse?(courseUid: string, callback: HostCallback<unknown>): void;
  getCombinedDownloadLessonsAndCourses?(
    subscriptionOnly: boolean,
    callback: (courses: unknown, lessons: unknown) => void,
  ): void;
  getSpecificDownloadCourse?(courseUid: string, callback: HostCallback<unknown>): void;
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
  getDownloadOptionsForVideo?(lessonUid: string, callback: HostCallback<VideoDownloadOptions>): void;
}

interface LiveClassModule {
  /** Never called. */
  setShouldRotate?(mayRotate: boolean): void;
  /** Never called. */
  startVibrations?(times: number): void;
  /** Never called. */
  stopVibrations?(): void;
  /** The event file of a downloaded class, as chunks of one JSON string. */
  getEventsData?(lessonUid: string): Promise<readonly string[]>;
  /** Reports watch progress, once a second during playback. */
  sendWatchEvent?(event: HostRecord): void;
  /** Attaches the host's playback monitoring to the video library's player. */
  setUpMux?(config: HostRecord): void;
  /** The host creates WebRTC's audio device, so only it can replace the phone's own echo cancellation. */
  setSoftwareEchoCancellation?(isOn: boolean): void;
}

interface LiveQuizModule {
  keepScreenActive?(isActive: boolean): void;
}

export interface OpenHouseModule {
  /** Rejects while an audio room is running that the learner doesn't want to leave. */
  proceedIfOpenHouseNotRunning?(): Promise<unknown>;
  endSession?(): void;
  onOpenHouseStarted?(): void;
  onOpenHouseStopped?(): void;
  /** Sends `OpenHouseTimer` with the id after the delay, also while the app is in the background. */
  startTimer?(id: number, milliseconds: number): void;
}

interface ImageUploadModule {
  /** Resolves with the cropped image's URI. */
  cropImage?(url: string): Promise<string>;
}

interface ScreenshotCaptureModule {
  /** Resolves with the file path of the screenshot. */
  takeScreenshot?(nativeId: string, viewType: unknown): Promise<string>;
  deleteFile?(path: string): Promise<unknown>;
}

/** Locks the screen orientation. Hosts without this module use `setOrientation`. */
interface OrientationLockerModule {
  lockToPortrait?(): void;
  lockToLandscape?(): void;
}

interface SplashScreenModule {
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
  readonly OrientationLocker: OrientationLockerModule;
  readonly SplashScreen: SplashScreenModule;
}
