import { platformName } from '@kovani/platform/device/device';
import { type HostRecord, openHouse } from '@kovani/platform/host';
import { readFlag, readPath, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import type { Navigation } from '../types';
import { openInHost, openRoute } from './opens';

/** If an audio room is running, the host asks the learner to leave it; nothing opens unless they agree. */
async function mayPlay(): Promise<boolean> {
  try {
    await openHouse.proceedIfOpenHouseNotRunning?.();
    return true;
  } catch {
    return false;
  }
}

/** Every parameter of the `LiveClass` route. */
const SESSION_PARAMS = [
  'lesson',
  'courseId',
  'goalId',
  'isDownloaded',
  'basePath',
  'isWebM',
  'metaData',
  'downloadInfo',
  'isRecordedContent',
  'liveClassClickSource',
  'slideUid',
  'jumpToSyncEventId',
  'sourceScreen',
  'analyticsData',
  'isLiveMentoring',
  'isLiveMentoringRecorded',
  'objectUid',
  'objectType',
  'lmEventData',
  'lmSessionCreditsData',
  'verticalType',
  'publisherDetails',
  'shouldReinitLayer',
  'isDoubtMode',
  'isContest',
  'isDoubtBrowse',
  'dbEventData',
  'onBackPress',
  'goToScreen',
] as const;

const UNSET_PARAMS = Object.fromEntries(SESSION_PARAMS.map((name) => [name, undefined]));

type Session = Readonly<Partial<Record<(typeof SESSION_PARAMS)[number], unknown>>>;

/**
 * The player holds one session at a time, so a new class replaces an open one and must overwrite all its
 * parameters.
 */
const openPlayer = (navigation: Navigation, session: Session, replace = false): boolean =>
  openRoute(navigation, 'LiveClass', {
    ...UNSET_PARAMS,
    ...session,
    key: 'zelra_live_class',
    replace: replace && 'unlessOpen',
  });

/** The player's lesson metadata; some fields come from the card that opens it. */
function lessonOf(item: UnknownRecord): UnknownRecord {
  const properties = readRecord(item.properties);
  const goal = readRecord(readPath(properties, 'programme.goal'));
  return {
    ...properties,
    is_course_enrolled: item.is_course_enrolled,
    programme_type: properties.programme_type ?? item.programme_type,
    goal_uid: properties.goal_uid ?? goal.uid ?? item.goal_uid,
    goal_name: properties.goal_name ?? goal.name ?? item.goal_name,
    is_saved: properties.is_saved ?? item.is_saved,
    author: { ...readRecord(properties.author) },
    name: properties.name || properties.title,
    isLlHLSEnabled: item.isLlHLSEnabled,
  };
}

const ANALYTICS_FIELDS = [
  'lpss',
  'cardType',
  'carouselNumber',
  'entityContentType',
  'isSellable',
  'autoplay',
  'topicId',
  'classType',
];

interface LessonOptions {
  readonly throughSubscription?: boolean;
  /** The host's `openZelraLesson` takes both flags. */
  readonly flagA?: boolean;
  readonly flagB?: boolean;
  readonly isRecordedContent?: boolean;
  readonly replace?: boolean;
}

interface PlayerOptions extends Omit<Session, 'courseId' | 'lesson'> {
  readonly replace?: boolean;
}

interface SolutionOptions {
  readonly questionImageUrl?: string;
  readonly goalId?: string;
  readonly isContest?: boolean;
  readonly onBackPress?: () => void;
  readonly isDoubtBrowse?: boolean;
  readonly lessonData?: HostRecord;
  readonly dbEventData?: unknown;
  readonly replace?: boolean;
  readonly goToScreen?: unknown;
}

/**
 * Opens the class player for live classes, recordings, mentoring and doubt solutions. Each operation
 * resolves, after the host has responded, to whether the player opened.
 */
export const classOperations = {
  /** The host first looks for a download of the class. */
  goToZelraLesson(
    navigation: Navigation,
    item: UnknownRecord,
    courseId: string,
    goalId: string,
    options: LessonOptions = {},
  ): Promise<boolean> {
    const { throughSubscription = false, flagA = true, flagB = false } = options;
    const { isRecordedContent = false, replace } = options;
    const { liveClassClickSource, slideUid, jumpToSyncEventId, sourceScreen } = item;
    const lesson = lessonOf(item);
    const record = { ...item, courseId, properties: { ...readRecord(item.properties), name: lesson.name } };
    if (!item.lpss) reportProblem('Invalid LPSS in metadata', { severity: 'info' });
    return new Promise((resolve) => {
      const isAsked = openInHost(
        'openZelraLesson',
        record,
        goalId,
        throughSubscription,
        flagA,
        flagB,
        (isDownloaded, basePath, isWebM, metaData, downloadInfo) =>
          resolve(
            classOperations.gotoLiveScreen(navigation, courseId, lesson, {
              isDownloaded,
              basePath,
              isWebM,
              goalId,
              metaData,
              downloadInfo,
              isRecordedContent,
              liveClassClickSource,
              slideUid,
              jumpToSyncEventId,
              replace,
              sourceScreen,
              analyticsData: Object.fromEntries(ANALYTICS_FIELDS.map((field) => [field, item[field]])),
            }),
          ),
      );
      if (!isAsked) resolve(false);
    });
  },

  async gotoLiveScreen(
    navigation: Navigation,
    courseId: string,
    lesson: unknown,
    { replace, ...session }: PlayerOptions = {},
  ): Promise<boolean> {
    if (!(await mayPlay())) return false;
    return openPlayer(navigation, { ...session, courseId, lesson }, replace);
  },

  async gotoLiveMentoringLiveClassScreen(
    navigation: Navigation,
    session: UnknownRecord,
    lmEventData: unknown,
    goalId: string,
    replace = false,
    goToScreen: unknown = null,
    shouldReinitLayer = false,
  ): Promise<boolean> {
    if (!(await mayPlay())) return false;
    const { verticalType = 0, sessionType = -1, is_k12_goal = false } = session;
    const isRecorded = readFlag(session.isRecorded);
    const { uid, username, first_name, last_name, avatar } = readRecord(session.educator);
    const recording = {
      name: `${readText(first_name)} ${readText(last_name)}`,
      video_url: readText(session.video),
      question_image_url: '',
      author: { uid, first_name, last_name, avatar, username },
    };
    const params = {
      lesson: { ...(isRecorded && recording), is_k12_goal, sessionType },
      goalId,
      metaData: {},
      downloadInfo: {},
      isLiveMentoring: true,
      isLiveMentoringRecorded: isRecorded,
      objectUid: session.uid,
      objectType: session.contentType,
      isDoubtMode: isRecorded,
      isContest: isRecorded,
      lmEventData,
      lmSessionCreditsData: {
        totalSessions: session.totalSessionCredits,
        refundedSessions: session.sessionCreditsUsed,
      },
      verticalType,
      goToScreen,
      publisherDetails: verticalType === 1 ? { id: null, first_name, last_name, avatar } : null,
      shouldReinitLayer,
    };
    return openPlayer(navigation, params, replace);
  },

  async goToDoubtSolutionVideo(
    navigation: Navigation,
    videoUrl: string,
    { replace, questionImageUrl = '', lessonData = {}, isContest = false, ...options }: SolutionOptions = {},
  ): Promise<boolean> {
    if (platformName() !== 'android' || !(await mayPlay())) return false;
    const lesson = {
      ...lessonData,
      name: lessonData.title || 'Solution',
      video_url: videoUrl,
      question_image_url: questionImageUrl,
    };
    return new Promise((resolve) => {
      const open = () =>
        openPlayer(navigation, { ...options, lesson, isContest, isDoubtMode: true }, replace);
      if (!openInHost('openDoubtsLesson', lesson, true, isContest, () => resolve(open()))) resolve(false);
    });
  },
};
