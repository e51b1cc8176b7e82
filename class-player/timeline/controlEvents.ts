import { getVideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import type { BoxAlignment } from '@kovani/class-player/constants/videoPresets';
import { EVENTS } from '@kovani/class-player/constants/wire';
import { getState, PersistentStateNames } from '@kovani/class-player/storage/persistentState';
import type { ClassStore } from '@kovani/class-player/store/classState';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import {
  setCameraRatio,
  setDefaultVideoMode,
  setIsVideoEnabled,
  setVideoMode,
} from '@kovani/class-player/store/slices/video';
import { type ClassEvent, eventName } from './events';
import { readControlChange, type SeekPosition, startOfRecording } from './seekPosition';

export type TimelineKind = 'live' | 'replay' | 'doubt';

/** What only the class's source knows or can do. */
export interface SourceHooks {
  /** Turns the educator's video on for a shared screen. The default only updates the store. */
  enableVideo?(): void;
  /** Whether the learner wants to see the educator. By default, everybody does. */
  wantsVideo?(): boolean;
  /** The video fills the class area, whatever the events say. */
  isFullScreen?(): boolean;
  /** The video is round unless the events ask for a green screen. */
  isRound?(): boolean;
  /** The loop has applied the timeline's last event. Called once until more events come or a seek is made. */
  onRunOut?(): void;
}

interface ControlTarget {
  readonly store: ClassStore;
  readonly kind: TimelineKind;
  readonly hooks: SourceHooks;
}

/** Keeps the stored object while its values hold, so that the video isn't laid out again. */
function stableAlignment(store: ClassStore, next: BoxAlignment): BoxAlignment {
  const current = store.getState().screen.educatorBoxAlign;
  return current.l === next.l && current.t === next.t ? current : next;
}

function enableVideo({ store, hooks }: ControlTarget): void {
  if (store.getState().video.isVideoEnabled) return;
  if (hooks.enableVideo) hooks.enableVideo();
  else store.dispatch(setIsVideoEnabled(true));
}

function applyPing({ store, kind }: ControlTarget, ping: ClassEvent): void {
  const { classStartTime, chatOffsetTime } = store.getState().screen;
  if (classStartTime === null) {
    store.dispatch(updateScreen({ classStartTime: kind === 'live' ? ping.ct : startOfRecording(ping) }));
  } else if (kind === 'replay') {
    const drift = startOfRecording(ping) - classStartTime;
    if (drift !== chatOffsetTime) store.dispatch(updateScreen({ chatOffsetTime: drift }));
  }
}

export function handleControlWrapperEvent(target: ControlTarget, event: ClassEvent): void {
  const { store, kind } = target;
  const { dispatch } = store;
  const { videoMode, defaultVideoMode } = store.getState().video;
  const change = readControlChange(event);
  const wantsVideo = () => target.hooks.wantsVideo?.() ?? true;
  if (change.isCanvasModeDisabled) dispatch(updateScreen({ isCanvasModeDisabled: true }));
  if (kind === 'doubt') return;

  if (change.greenScreenCamRatio) dispatch(setCameraRatio(change.greenScreenCamRatio));
  if (change.educatorBoxAlign) {
    dispatch(updateScreen({ educatorBoxAlign: stableAlignment(store, change.educatorBoxAlign) }));
  }
  switch (eventName(event)) {
    case EVENTS.CLASS_PING:
      applyPing(target, event);
      break;
    case EVENTS.CAMERA_SWITCH:
      dispatch(updateScreen(change));
      if (kind === 'live') dispatch(setIsVideoEnabled(!change.educatorCamOff && wantsVideo()));
      break;
    case EVENTS.GREEN_SCREEN:
      if (change.useGreenScreen !== (videoMode === VideoModes.CHROMA)) {
        dispatch(setVideoMode(change.useGreenScreen ? VideoModes.CHROMA : defaultVideoMode));
      }
      break;
    case EVENTS.CLASS_CONFIG:
      if (change.useGreenScreen || change.useRoundVideo) {
        dispatch(setDefaultVideoMode(getVideoMode(change)));
        dispatch(setVideoMode(getVideoMode(change)));
      }
      break;
    case EVENTS.SHARE_SCREEN:
      enableVideo(target);
      dispatch(setVideoMode(change.isScreenShared ? VideoModes.FULLSCREEN : defaultVideoMode));
      dispatch(updateScreen(change));
      if (!change.isScreenShared && !wantsVideo()) dispatch(setIsVideoEnabled(false));
      break;
  }
}

/** Puts the store into the state that the control events up to a seek position leave. */
export function restoreControls(target: ControlTarget, position: SeekPosition): void {
  const { store, kind, hooks } = target;
  const { dispatch } = store;
  const { screen } = store.getState();
  if (position.isCanvasModeDisabled) dispatch(updateScreen({ isCanvasModeDisabled: true }));
  if (kind === 'doubt') return;

  const { isScreenShared, educatorCamOff, chatOffsetTime } = position;
  const official = getState(PersistentStateNames.OFFICIAL_VIDEO_MODE);
  const isFullScreen = hooks.isFullScreen?.() ?? false;
  const shape = {
    useGreenScreen: position.useGreenScreen || official === VideoModes.CHROMA,
    useRoundVideo: position.useRoundVideo || official === VideoModes.CIRCLE || hooks.isRound?.(),
  };
  dispatch(setDefaultVideoMode(getVideoMode({ ...shape, isFullScreen })));
  dispatch(setVideoMode(getVideoMode({ ...shape, isFullScreen: isFullScreen || isScreenShared })));
  dispatch(setCameraRatio(position.greenScreenCamRatio));
  if (isScreenShared !== screen.isScreenShared) enableVideo(target);
  dispatch(
    updateScreen({
      classStartTime: position.classStartTime ?? screen.classStartTime,
      educatorBoxAlign: stableAlignment(store, position.educatorBoxAlign),
      chatOffsetTime,
      educatorCamOff,
      isScreenShared,
    }),
  );
}
