import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { CAN_CHAT_STATES } from '@kovani/class-player/constants/wire';
import type { ClassState } from '@kovani/class-player/store/classState';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { readFlag } from '@kovani/platform/read';

/** Selectors that tell the kinds and states of a class apart. */

/** A running class, online or at a centre, as opposed to a mentoring session or a recording. */
export const isLiveClass = ({ classData: { sessionType } }: ClassState): boolean =>
  sessionType === 'LIVE_CLASS' || sessionType === 'LIVE_OFFLINE_CENTRE_CLASS';

export const isLiveMentoringSession = ({ classData }: ClassState): boolean =>
  classData.sessionType === 'LIVE_QMV';

export const isLowLatencyClass = ({ classData }: ClassState): boolean =>
  readFlag(classData.lessonData.isLlHLSEnabled);

/** The learner went back in a live class. A low-latency class is in DVR throughout, so its live tag decides. */
export const isRewound = (state: ClassState): boolean =>
  state.classData.isLiveDVR === true &&
  (!isLowLatencyClass(state) || (state.screen.hasClassLoaded && !state.screen.showLiveTag));

/** A recording that is only a video: recorded content, or a centre's class at high quality. */
export const isFullScreenPlayerClass = ({ classData: { sessionType }, screen }: ClassState): boolean =>
  sessionType === 'REPLAY_RECORDED_CONTENT' ||
  (sessionType === 'REPLAY_OFFLINE_CENTRE_CLASS' && screen.offlineVideoQuality === 'HIGH');

/** Mentoring and solutions have a board that is higher than wide. */
export const hasUprightBoard = (state: ClassState): boolean =>
  isLiveMentoringSession(state) || state.classData.isDoubtMode === true;

/** The solution of a doubt, which is closed like a dialog. */
export const isDoubtClip = ({ classData: { sessionType } }: ClassState): boolean =>
  sessionType === 'REPLAY_DOUBTS_BROWSE' || sessionType === 'REPLAY_ASK_A_DOUBT';

/** A recorded class with slides and a sidebar. */
export const isReplayClass = (state: ClassState): boolean =>
  state.classData.isReplay && !state.classData.isDoubtMode && !isFullScreenPlayerClass(state);

export const isWatchingOnMultipleScreens = ({ screen: { errorStatus } }: ClassState): boolean =>
  errorStatus === ERROR_STATUS.MULTIPLE_DEVICES || errorStatus === 'connectedInDifferentTab';

/** The class has slides on a board, and not only a video. */
export const hasBoard = (state: ClassState): boolean =>
  !isLowLatencyClass(state) &&
  !isFullScreenPlayerClass(state) &&
  state.classData.sessionType !== 'LIVE_OFFLINE_CENTRE_CLASS' &&
  !state.screen.isCanvasModeDisabled;

/** A live class that has ended or was cancelled. */
export const isClassOver = ({ classData, screen }: ClassState): boolean =>
  classData.isLive && screen.classState > ClassStates.LIVE;

/** There is something to show: the class, or that it has ended or not yet begun. */
export const isClassReady = (state: ClassState): boolean =>
  state.screen.hasClassLoaded ||
  isClassOver(state) ||
  (state.classData.isLive && state.screen.errorStatus === ERROR_STATUS.NOT_STARTED);

/** A class at the gateway's live edge can't be paused. */
export const isPaused = ({ classData, screen, video }: ClassState): boolean =>
  !video.isVideoPlaying && (classData.isReplay || classData.isLiveDVR === true || screen.isHlsClass);

/** The class is on the screen and goes on. */
export function isBeingWatched(state: ClassState): boolean {
  const { screen, video } = state;
  const isShown = screen.hasClassLoaded && screen.errorStatus === null && !screen.showRetry;
  return isShown && screen.appState === 'ACTIVE' && !isPaused(state) && !video.isVideoBuffering;
}

/** The class is on the screen, and begins or goes on without the learner's doing, however long it takes. */
export function isExpected(state: ClassState): boolean {
  const { appState, showRetry, videoAccessDenied, isForceUpdateScreenVisible } = state.screen;
  const needsLearner = showRetry || isForceUpdateScreenVisible || isWatchingOnMultipleScreens(state);
  return appState === 'ACTIVE' && !needsLearner && !videoAccessDenied && !isClassOver(state);
}

/** The class's label in metrics. */
export function getClassType(state: ClassState): string {
  const { isLive, isLiveMentoring, isDownloaded } = state.classData;
  if (isLive) return isLiveMentoring ? 'Live Mentoring' : 'Live';
  return getRecordingType(state) + (isDownloaded ? ' Download' : '');
}

function getRecordingType(state: ClassState): string {
  const { isDoubtMode, isLiveMentoring, isContest, isDoubtBrowse, sessionType } = state.classData;
  if (isDoubtMode) {
    if (isLiveMentoring) return 'Live Mentoring Recorded';
    if (isContest) return 'Vantor';
    return isDoubtBrowse ? 'Doubt Browse' : 'Ask a doubt';
  }
  if (!isFullScreenPlayerClass(state)) return 'Recorded';
  return sessionType === 'REPLAY_RECORDED_CONTENT' ? 'Recorded Content' : 'Offline Centre Class';
}

export const isUserBanned = ({ classData: { canUserInteract, canUserInteractState } }: ClassState): boolean =>
  !canUserInteract &&
  (canUserInteractState === CAN_CHAT_STATES.BANNED ||
    canUserInteractState === CAN_CHAT_STATES.BANNED_BY_MODERATOR);

/** A running class has lost its chat room, which also brings the polls, and is on its way back to it. */
export const isReturningToRoom = (state: ClassState): boolean =>
  isLiveClass(state) &&
  !isClassOver(state) &&
  state.sidebar.firstSubscription &&
  state.sidebar.isReconnecting &&
  !isWatchingOnMultipleScreens(state);

/** A running class hasn't reached its chat room yet, so nothing is known of its chat, doubts or raised hands. */
export const isJoiningRoom = (state: ClassState): boolean =>
  isLiveClass(state) &&
  !isClassOver(state) &&
  !state.sidebar.firstSubscription &&
  !isWatchingOnMultipleScreens(state);
