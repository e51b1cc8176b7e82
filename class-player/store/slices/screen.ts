import type {
  APP_STATE,
  DialogTypes,
  ERROR_STATUS,
  FeedbackTypes,
  REPLAY_VIDEO_QUALITY,
  STATE,
} from '@kovani/class-player/constants/codes';
import {
  type BoxAlignment,
  type BufferConfig,
  CHROMA_VIDEO_ALIGNMENT_PRESET,
} from '@kovani/class-player/constants/videoPresets';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import { DoubtsPlayerActionTypes, type setIsRetryVisible } from './doubtsPlayer';

export const ClassStates = { NOT_STARTED: 0, LIVE: 10, ENDED: 20, CANCELLED: 50 } as const;

export type ErrorStatus = (typeof ERROR_STATUS)[keyof typeof ERROR_STATUS] | 'connectedInDifferentTab';

/** What the educator's video plays. A new object loads it again, even with the same URL. */
export type VideoSource =
  | {
      readonly type: 'HLS' | 'MP4' | 'WEBM';
      readonly uri: string;
      readonly bufferConfig?: BufferConfig;
      readonly maxBitRate?: number;
      readonly progressUpdateInterval?: number;
    }
  /** `streamUrl` is what `StreamView` takes. */
  | { readonly type: 'WEBRTC'; readonly streamUrl: string };

/** The learner as the class token describes them. */
interface ClassLearner {
  readonly name: string;
  readonly email: string;
  readonly phone: string;
  readonly avatar: string;
}

/** What the views of a class screen share. The session and its source write it. */
export interface ScreenState {
  // The class
  readonly classState: number;
  /** When the class began, in class-clock milliseconds. */
  readonly classStartTime: number | null;
  /** How far the class clock has drifted from the recording, in milliseconds. */
  readonly chatOffsetTime: number;
  readonly learner: ClassLearner;
  readonly learnersCount: number;
  readonly isHlsClass: boolean;
  /** Slides and video can be shown. */
  readonly hasClassLoaded: boolean;

  // Status
  readonly errorStatus: ErrorStatus | null;
  readonly connectionState: keyof typeof STATE | null;
  readonly showRetry: boolean;
  /** The app says why the class is refused, in place of the retry dialog. */
  readonly isRefusalExplained: boolean;
  /** The retry dialog replaced the notice that the class is open elsewhere. */
  readonly connectedInDifferentTab: boolean;
  readonly hasInternet: boolean;
  readonly isPoorConnection: boolean;
  /** A status view covers the class. */
  readonly isBoardHidden: boolean;
  readonly appState: keyof typeof APP_STATE;
  readonly isSplashScreenActive: boolean;
  readonly isForceUpdateScreenVisible: boolean;

  // Sidebar and controls
  readonly isChatVisible: boolean;
  /** Something explains the open tab, or a button in it. */
  readonly isIntroductionOpen: boolean;
  readonly showVideoControls: boolean;
  readonly isUserIdle: boolean;
  readonly isPollActive: boolean;
  readonly isSeekable: boolean;
  readonly isSeeking: boolean;
  readonly playbackSpeed: number;

  // Canvas
  readonly activeSlide: number;
  /** The canvas skips single events and redraws as a whole when this ends. */
  readonly bulkUpdate: boolean;
  readonly imageQuality: number;
  /** The class shows the camera only. */
  readonly isCanvasModeDisabled: boolean;
  /** The canvas arrives as a video stream instead of events. */
  readonly isCanvasStreaming: boolean;
  readonly canvasStreamUrl: string | null;

  // Educator video
  readonly videoSource: VideoSource | null;
  readonly isVideoMuted: boolean;
  readonly educatorBoxAlign: BoxAlignment;
  readonly isScreenShared: boolean;
  /** The variant of a low-latency stream that the learner chose; null for automatic. */
  readonly selectedVideoHeight: number | null;
  /** A low-latency class is playing at its live edge. */
  readonly showLiveTag: boolean;
  /** The video was switched off for the learner, because of a slow link. */
  readonly videoDisabledAuto: boolean;
  readonly educatorCamOff: boolean;
  /** The green-screen video makes way for a dialog. */
  readonly isEducatorBoxHidden: boolean;

  // Overlays
  /** The alert dialog that is open. */
  readonly dialog: keyof typeof DialogTypes | null;
  readonly showSlideView: boolean;
  readonly showDoubtQuestion: boolean;
  readonly isFeedbackFooterOpen: boolean;
  /** Empty while the feedback screen of a doubt is closed. */
  readonly doubtBrowseFeedbackType: (typeof FeedbackTypes)[keyof typeof FeedbackTypes];

  // Recordings
  /** The video reached a part whose events are still loading, and waits for them. */
  readonly isAwaitingEvents: boolean;
  /** This device is offered the lower speeds only. */
  readonly isPlaybackRestricted: boolean;
  readonly isPromotionalClass: boolean;
  readonly isRecordedVideoEnded: boolean;
  readonly videoAccessDenied: boolean;
  /** The server's switch for HLS with sound only. Nothing depends on it yet. */
  readonly isAudioHlsEnabled: boolean;
  /** Set for a class held at a centre: HIGH is its video, LOW its slides with sound. */
  readonly offlineVideoQuality: keyof typeof REPLAY_VIDEO_QUALITY | null;
  readonly isCameraFlowEnabled: boolean | null;

  // Replayed chat
  readonly shouldSyncChat: boolean;
  readonly socketEnabledForChat: boolean;
  readonly isPaginatedChatReplayEnabled: boolean;
  readonly isChatEnabled: boolean;
}

export const screenInitialState: ScreenState = {
  classState: ClassStates.NOT_STARTED,
  classStartTime: null,
  chatOffsetTime: 0,
  learner: { name: '', email: '', phone: '', avatar: '' },
  learnersCount: 0,
  isHlsClass: false,
  hasClassLoaded: false,

  errorStatus: null,
  connectionState: null,
  showRetry: false,
  isRefusalExplained: false,
  connectedInDifferentTab: false,
  hasInternet: true,
  isPoorConnection: false,
  isBoardHidden: false,
  appState: 'ACTIVE',
  isSplashScreenActive: true,
  isForceUpdateScreenVisible: false,

  isChatVisible: false,
  isIntroductionOpen: false,
  showVideoControls: false,
  isUserIdle: false,
  isPollActive: false,
  isSeekable: false,
  isSeeking: false,
  playbackSpeed: 1,

  activeSlide: 0,
  bulkUpdate: false,
  imageQuality: 60,
  isCanvasModeDisabled: false,
  isCanvasStreaming: false,
  canvasStreamUrl: null,

  videoSource: null,
  educatorBoxAlign: CHROMA_VIDEO_ALIGNMENT_PRESET.BOTTOM_LEFT,
  isScreenShared: false,
  selectedVideoHeight: null,
  showLiveTag: false,
  videoDisabledAuto: false,
  educatorCamOff: false,
  isEducatorBoxHidden: false,

  dialog: null,
  showSlideView: false,
  showDoubtQuestion: false,
  isFeedbackFooterOpen: false,
  doubtBrowseFeedbackType: '',

  isAwaitingEvents: false,
  isVideoMuted: false,
  isPlaybackRestricted: false,
  isPromotionalClass: false,
  isRecordedVideoEnded: false,
  videoAccessDenied: false,
  isAudioHlsEnabled: false,
  offlineVideoQuality: null,
  isCameraFlowEnabled: null,

  shouldSyncChat: false,
  socketEnabledForChat: true,
  isPaginatedChatReplayEnabled: false,
  isChatEnabled: true,
};

const UPDATE_SCREEN = 'UPDATE_SCREEN' as const;

export const updateScreen = (changes: Partial<ScreenState>) => ({ type: UPDATE_SCREEN, changes });

export function screenReducer(
  state: ScreenState = screenInitialState,
  action: CommonAction | ReturnType<typeof updateScreen | typeof setIsRetryVisible>,
): ScreenState {
  switch (action.type) {
    case UPDATE_SCREEN:
      return withFields(state, action.changes);
    case DoubtsPlayerActionTypes.SET_IS_RETRY_VISIBLE:
      return withFields(
        state,
        action.isRetryVisible
          ? { showRetry: true, errorStatus: null, isSplashScreenActive: false }
          : { showRetry: false },
      );
    case CommonActionTypes.RESET_STORE:
    case CommonActionTypes.RESET_STORE_FOR_DOUBTS:
      return { ...screenInitialState, hasInternet: state.hasInternet, appState: state.appState };
    default:
      return state;
  }
}
