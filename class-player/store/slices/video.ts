/*
 * Describes the educator's video for the views: playback progress, whether it is enabled or
 * hidden, and the shape and size of its frame. Each creator carries one field, and a single
 * reducer branch writes it without touching the others. Fields that belong together, such as the
 * current and the default mode, are therefore kept in step by the callers, who dispatch one action
 * for each.
 */
import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const VideoActionTypes = byName(
  'SET_IS_VIDEO_PLAYING',
  'SET_IS_VIDEO_BUFFERING',
  'SET_IS_VIDEO_LOADED',
  'SET_HAS_VIDEO_LOADED_ONCE',
  'SET_VIDEO_DURATION',
  'SET_DEFAULT_VIDEO_MODE',
  'SET_VIDEO_MODE',
  'SET_CAMERA_RATIO',
  'SET_IS_VIDEO_ENABLED',
  'SET_IS_VIDEO_HIDDEN',
  'SET_IS_VIDEO_VIEW_HIDDEN',
);

interface VideoState {
  readonly isVideoPlaying: boolean;
  readonly isVideoBuffering: boolean;
  readonly isVideoLoaded: boolean;
  /** In seconds; for a live class, its length so far. */
  readonly videoDuration: number;
  /**
   * Has an action of its own: neither `setIsVideoLoaded(true)` nor `setIsVideoLoaded(false)`
   * changes it.
   */
  readonly hasVideoLoadedOnce: boolean;
  /** The educator's camera is on for this learner. */
  readonly isVideoEnabled: boolean;
  /** The session has no educator video at all. */
  readonly isVideoHidden: boolean;
  /** The mode to return to after a screen share or a green screen. */
  readonly defaultVideoMode: VideoMode;
  /**
   * The mode in use now; it may differ from `defaultVideoMode` for a time.
   */
  readonly videoMode: VideoMode;
  /** The size of a round or green-screen frame, as a fraction of the class area. */
  readonly cameraRatio: number;
  /** The view is hidden for a while, but keeps its source. */
  readonly isVideoViewHidden: boolean;
}

/**
 * Also the state after a reset, so the video counts as enabled and visible until an action says
 * otherwise.
 */
export const videoInitialState: VideoState = {
  isVideoPlaying: false,
  isVideoBuffering: false,
  isVideoLoaded: false,
  videoDuration: 0,
  hasVideoLoadedOnce: false,
  isVideoEnabled: true,
  isVideoHidden: false,
  defaultVideoMode: VideoModes.RECTANGLE,
  videoMode: VideoModes.RECTANGLE,
  cameraRatio: 0.3,
  isVideoViewHidden: false,
};

export const setIsVideoPlaying = (isVideoPlaying: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_PLAYING,
  isVideoPlaying,
});
export const setIsVideoBuffering = (isVideoBuffering: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_BUFFERING,
  isVideoBuffering,
});
export const setIsVideoLoaded = (isVideoLoaded: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_LOADED,
  isVideoLoaded,
});
export const setHasVideoLoadedOnce = (hasVideoLoadedOnce: boolean) => ({
  type: VideoActionTypes.SET_HAS_VIDEO_LOADED_ONCE,
  hasVideoLoadedOnce,
});
/**
 * Stored as given, so the caller must convert to seconds first.
 */
export const setVideoDuration = (videoDuration: number) => ({
  type: VideoActionTypes.SET_VIDEO_DURATION,
  videoDuration,
});
/**
 * Changes only the mode to return to. The frame on screen keeps its shape until `setVideoMode` is
 * dispatched as well.
 */
export const setDefaultVideoMode = (defaultVideoMode: VideoMode) => ({
  type: VideoActionTypes.SET_DEFAULT_VIDEO_MODE,
  defaultVideoMode,
});
export const setVideoMode = (videoMode: VideoMode) => ({ type: VideoActionTypes.SET_VIDEO_MODE, videoMode });
/**
 * The value is not limited here; callers must pass a fraction such as the initial 0.3, not a
 * percentage such as 30.
 */
export const setCameraRatio = (cameraRatio: number) => ({
  type: VideoActionTypes.SET_CAMERA_RATIO,
  cameraRatio,
});
export const setIsVideoEnabled = (isVideoEnabled: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_ENABLED,
  isVideoEnabled,
});
export const setIsVideoHidden = (isVideoHidden: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_HIDDEN,
  isVideoHidden,
});
export const setIsVideoViewHidden = (isVideoViewHidden: boolean) => ({
  type: VideoActionTypes.SET_IS_VIDEO_VIEW_HIDDEN,
  isVideoViewHidden,
});

/**
 * A new creator has to join this union, and its type the case list below; otherwise the reducer
 * cannot handle its action.
 */
type VideoAction =
  | CommonAction
  | ReturnType<
      | typeof setIsVideoPlaying
      | typeof setIsVideoBuffering
      | typeof setIsVideoLoaded
      | typeof setHasVideoLoadedOnce
      | typeof setVideoDuration
      | typeof setDefaultVideoMode
      | typeof setVideoMode
      | typeof setCameraRatio
      | typeof setIsVideoEnabled
      | typeof setIsVideoHidden
      | typeof setIsVideoViewHidden
    >;

/**
 * A missing state starts from the initial one, and an action that belongs to another slice returns
 * the same object, so it causes no update here.
 */
export function videoReducer(state: VideoState = videoInitialState, action: VideoAction): VideoState {
  switch (action.type) {
    case VideoActionTypes.SET_IS_VIDEO_PLAYING:
    case VideoActionTypes.SET_IS_VIDEO_BUFFERING:
    case VideoActionTypes.SET_IS_VIDEO_LOADED:
    case VideoActionTypes.SET_HAS_VIDEO_LOADED_ONCE:
    case VideoActionTypes.SET_VIDEO_DURATION:
    case VideoActionTypes.SET_DEFAULT_VIDEO_MODE:
    case VideoActionTypes.SET_VIDEO_MODE:
    case VideoActionTypes.SET_CAMERA_RATIO:
    case VideoActionTypes.SET_IS_VIDEO_ENABLED:
    case VideoActionTypes.SET_IS_VIDEO_HIDDEN:
    case VideoActionTypes.SET_IS_VIDEO_VIEW_HIDDEN: {
      // After `type` is removed, one key is left, and it must be a field of `VideoState`:
      // `setCameraRatio(0.5)` leaves `{ cameraRatio: 0.5 }`.
      const { type: _, ...field } = action;
      return withFields(state, field);
    }
    // Both resets drop everything, the default mode included, so the modes and the ratio have to
    // be set again for the next video.
    case CommonActionTypes.RESET_STORE:
    case CommonActionTypes.RESET_STORE_FOR_DOUBTS:
      return videoInitialState;
    default:
      return state;
  }
}
