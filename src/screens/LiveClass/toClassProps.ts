/*
 * Turns route params, the user and the app settings into the props object that the class player
 * takes. Each call reads the access token and the clock again, so two calls with the same params
 * can differ. Several params, such as metaData, pass through without a reader, so nothing here
 * checks their shape.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import type User from '@kovani/app/models/User';
import type { RouteParams } from '@kovani/app/router/types';
import { getUrlParams } from '@kovani/app/utils/getUrlParams';
import type { ClassProps } from '@kovani/class-player';
import { readAccessToken } from '@kovani/platform/host/accessToken';
import { readFlag, readOptionalNumber, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';

/** Maps the route params to the player's props. */
export function toClassProps(params: RouteParams, user: User | null, isDark: boolean): ClassProps {
  const lesson = readRecord(params.lesson);
  // Serves two fields: a non-empty URL makes the class a replay, and the URL's uid parameter goes
  // before the lesson's own uid for lessonId. With lesson uid A and a recording URL ending in
  // ?uid=B, lessonId is B while chatId stays A.
  const recording = readText(lesson.video_url);
  // Goes to the player whole, and also decides two props: a missing or empty cardType turns
  // shouldSendImpressionEvent off.
  const eventData = readRecord(params.analyticsData);
  const goalId = readText(params.goalId);
  const isDoubtMode = readFlag(params.isDoubtMode);
  const isDownloaded = readFlag(params.isDownloaded);
  const uid = readText(lesson.uid);
  return {
    lessonData: lesson,
    replay: isDoubtMode || isDownloaded || recording !== '',
    isDoubtMode,
    isDoubtBrowse: readFlag(params.isDoubtBrowse),
    isContest: readFlag(params.isContest),
    isLiveMentoring: readFlag(params.isLiveMentoring),
    isRecordedContent: readFlag(params.isRecordedContent),

    lessonId: readText(getUrlParams(recording).uid, uid),
    chatId: uid,
    goalId,
    courseId: readText(params.courseId),
    educatorId: readText(readRecord(lesson.author).uid),
    userId: user?.uid || '',
    userEmail: user?.email,
    userPhone: user?.phone,
    isZelraUser: goalAccess(user, goalId).hasFullPlan,
    accessToken: readAccessToken(),
    jwt: user?.jwtToken || undefined,
    apiHost: settings.apiServer,
    theme: isDark ? 'dark' : 'light',
    currentTime: Date.now(),

    isDownloaded,
    basePath: readText(params.basePath),
    isWebM: readFlag(params.isWebM),
    metaData: params.metaData,
    downloadInfo: params.downloadInfo,
    seekToSolutionOfDoubt: params.slideUid,
    jumpToSyncEventId: params.jumpToSyncEventId,

    objectUid: readOptionalText(params.objectUid),
    objectType: params.objectType,
    lmEventData: readRecord(params.lmEventData),
    qmvSessionsRemaining: params.lmSessionCreditsData,
    verticalType: readOptionalNumber(params.verticalType),
    publisherDetails: params.publisherDetails,
    dbEventData: params.dbEventData,

    liveClassClickSource: params.liveClassClickSource,
    sourceScreen: params.sourceScreen,
    eventData,
    isSellable: eventData.isSellable,
    shouldSendImpressionEvent: Boolean(eventData.cardType),
  };
}
