import { isLowLatency } from '@kovani/app/models/course/isLowLatency';
import { platformName } from '@kovani/platform/device/device';
import {
  activity,
  type HostRecord,
  openHouse,
  promisifyHostCall,
  withTimeLimit,
} from '@kovani/platform/host';
import { readFlag, readPath, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import { showToast } from '@kovani/platform/ui/toast';
import { getOpenClass, returnToClass } from '../openClass';
import type { ParamsOf } from '../routeParams';
import type { Navigation } from '../types';
import { openRoute } from './opens';

const HOST_TIME_LIMIT = 5000;
/** Longer, because the host may be asking the learner. */
const QUESTION_TIME = 10_000;

/** If an audio room is running, the host asks the learner to leave it; nothing opens unless they agree. */
async function mayPlay(): Promise<boolean> {
  const timer = setTimeout(
    () =>
      showToast('The class hasn’t opened yet. If nothing happens, restart the app.', { duration: 'long' }),
    QUESTION_TIME,
  );
  try {
    await openHouse.proceedIfOpenHouseNotRunning?.();
    return true;
  } catch {
    return false;
  } finally {
    clearTimeout(timer);
  }
}

type Session = Omit<ParamsOf<'LiveClass'>, 'sessionUid'>;

/** A learner's session with a mentor has a uid of its own, and the video of a test's solution has none. */
const uidOf = ({ objectUid, lesson }: { readonly objectUid?: unknown; readonly lesson?: unknown }) => {
  const { uid, video_url } = readRecord(lesson);
  return readText(objectUid) || readText(uid) || readText(video_url);
};

/** The player holds one class at a time: the same one comes to the front, and another one is replaced. */
function openPlayer(navigation: Navigation, session: Session, replace = false): boolean {
  // The host can take seconds to respond, and the learner may have gone elsewhere. A covered page can only be replaced
  // if no open class has to come to the front for it.
  if (!navigation.isFocused() && (!replace || getOpenClass())) return false;
  const leadsToPlace = session.slideUid || session.jumpToSyncEventId;
  const sessionUid = uidOf(session);
  if (!leadsToPlace && returnToClass(navigation, sessionUid)) return true;
  const open = (from: Navigation, replaces: boolean) =>
    openRoute(from, 'LiveClass', { ...session, sessionUid, replace: replaces });
  const openClass = getOpenClass();
  if (!openClass) return open(navigation, replace);
  openClass.leaveFor((own) => open(own, true));
  return true;
}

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
    isLlHLSEnabled: isLowLatency(item) || isLowLatency(properties),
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
  readonly isFromLink?: boolean;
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

interface MentoringOptions
  extends Pick<Session, 'lmEventData' | 'goalId' | 'goToScreen' | 'shouldReinitLayer'> {
  readonly replace?: boolean;
}

async function openMentoringSession(
  navigation: Navigation,
  session: UnknownRecord,
  { replace, ...options }: MentoringOptions,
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
    metaData: {},
    downloadInfo: {},
    isLiveMentoring: true,
    isLiveMentoringRecorded: isRecorded,
    objectUid: session.uid,
    objectType: session.contentType,
    isDoubtMode: isRecorded,
    isContest: isRecorded,
    lmSessionCreditsData: {
      totalSessions: session.totalSessionCredits,
      refundedSessions: session.sessionCreditsUsed,
    },
    verticalType,
    publisherDetails: verticalType === 1 ? { id: null, first_name, last_name, avatar } : null,
    ...options,
  };
  return openPlayer(navigation, params, replace);
}

/**
 * Opens the class player for live classes, recordings, mentoring and doubt solutions. Each operation
 * resolves, after the host has responded, to whether the player opened.
 */
export const classOperations = {
  /** The host first looks for a download of the class. If it doesn't respond, the class is streamed. */
  async goToZelraLesson(
    navigation: Navigation,
    item: UnknownRecord,
    courseId: string,
    goalId: string,
    options: LessonOptions = {},
  ): Promise<boolean> {
    const { throughSubscription = false, isFromLink = false, isRecordedContent = false, replace } = options;
    const { liveClassClickSource, slideUid, jumpToSyncEventId, sourceScreen } = item;
    const lesson = lessonOf(item);
    const { name, isLlHLSEnabled } = lesson;
    const properties = { ...readRecord(item.properties), name };
    const record = { ...item, isLlHLSEnabled, courseId, properties };
    if (!item.lpss) reportProblem('Invalid LPSS in metadata', { severity: 'info' });
    const call = promisifyHostCall(
      activity.openZelraLesson,
      record,
      goalId,
      throughSubscription,
      !isFromLink,
      isFromLink,
    );
    const [isDownloaded = false, basePath = '', isWebM = false, metaData, downloadInfo] =
      (await withTimeLimit(call, HOST_TIME_LIMIT)) ?? [];
    return classOperations.gotoLiveScreen(navigation, courseId, lesson, {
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

  openMentoringSession,
  gotoLiveMentoringLiveClassScreen: (
    navigation: Navigation,
    session: UnknownRecord,
    lmEventData: unknown,
    goalId: string,
    replace = false,
    goToScreen: unknown = null,
    shouldReinitLayer = false,
  ) =>
    openMentoringSession(navigation, session, {
      lmEventData,
      goalId,
      replace,
      goToScreen,
      shouldReinitLayer,
    }),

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
    await withTimeLimit(
      promisifyHostCall(activity.openDoubtsLesson, lesson, true, isContest),
      HOST_TIME_LIMIT,
    );
    return openPlayer(navigation, { ...options, lesson, isContest, isDoubtMode: true }, replace);
  },
};
