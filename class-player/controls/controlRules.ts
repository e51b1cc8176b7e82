import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { isFullScreenPlayerClass, isLowLatencyClass } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import { HandoutBannerTypes } from '@kovani/class-player/store/slices/handouts';
import { selectIsOwnCallActive } from '@kovani/class-player/store/slices/raiseHand';
import { ClassStates } from '@kovani/class-player/store/slices/screen';

/** Which controls a class offers at the moment. */

export function areControlsVisible({ app, screen, handouts, video }: ClassState): boolean {
  // Buffering asks for the controls too, which would cover the sheet or the text that the learner is busy with.
  if (app.activeBottomSheet || app.isAnyInputFocused) return false;
  // A paused video keeps its controls under the banner, otherwise it couldn't be resumed.
  const isBannerUp = handouts.hdAnnouncement.bannerState === HandoutBannerTypes.POST_HANDOUT_BANNER;
  return screen.showVideoControls && !screen.isSplashScreenActive && !(isBannerUp && video.isVideoPlaying);
}

/** The video is a file or an HLS stream; a class that arrives through the gateway can't pause. */
export const canControlPlayback = (state: ClassState): boolean => {
  const { screen, classData } = state;
  const isPlayer = classData.isReplay || classData.isLiveDVR === true || screen.isHlsClass;
  return screen.hasClassLoaded && !screen.showRetry && isPlayer && !selectIsOwnCallActive(state);
};

export const isSeekBarShown = (state: ClassState): boolean =>
  state.classData.isReplay
    ? canControlPlayback(state)
    : state.screen.isSeekable &&
      state.screen.hasInternet &&
      state.screen.hasClassLoaded &&
      // A speaker stays with the class.
      !selectIsOwnCallActive(state);

export const isSeekBarEnabled = ({ classData, video }: ClassState): boolean =>
  classData.isReplay || video.videoDuration > 0;

export const shouldShowSlideViewOption = (state: ClassState): boolean =>
  state.classData.isReplay &&
  !state.classData.isDoubtMode &&
  canControlPlayback(state) &&
  !state.screen.isCanvasModeDisabled &&
  !state.screen.isPromotionalClass &&
  state.classData.sessionType !== 'REPLAY_RECORDED_CONTENT';

/** A centre's recording is either its video or its slides with sound. */
export const isVideoShown = ({ classData, screen, video }: ClassState): boolean =>
  classData.isReplay && screen.offlineVideoQuality
    ? screen.offlineVideoQuality === 'HIGH'
    : video.isVideoEnabled;

/** Where the video alone fills the screen there is no settings panel, so the title bar offers speed and quality. */
export const hasTitleBarOptions = (state: ClassState): boolean =>
  !state.classData.isDoubtMode &&
  (isFullScreenPlayerClass(state) || state.classData.sessionType === 'REPLAY_OFFLINE_CENTRE_CLASS') &&
  canControlPlayback(state);

/** The educator's picture can be switched off only where the class goes on without it. */
export function canSwitchVideo(state: ClassState): boolean {
  const { screen, classData, video } = state;
  if (screen.isCanvasModeDisabled || screen.isScreenShared || isLowLatencyClass(state)) return false;
  if (classData.isReplay) {
    const isVideoOnly = classData.sessionType === 'REPLAY_RECORDED_CONTENT';
    return screen.hasClassLoaded && !isVideoOnly && !classData.isDownloaded && !video.isVideoHidden;
  }
  return (
    !screen.isHlsClass &&
    !classData.isLiveDVR &&
    video.videoMode !== VideoModes.CHROMA &&
    screen.classState === ClassStates.LIVE &&
    screen.hasInternet &&
    screen.connectionState === 'CONNECTED' &&
    classData.sessionType !== 'LIVE_OFFLINE_CENTRE_CLASS'
  );
}
