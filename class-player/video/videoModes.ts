import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { UnknownRecord } from '@kovani/platform/read';

const RECORDED_CONTENT = 2;

/** In a camera-only class the video takes the canvas's place, whatever mode the events ask for. */
export const selectShownVideoMode = ({ screen, video }: ClassState): VideoMode =>
  screen.isCanvasModeDisabled ? VideoModes.FULLSCREEN : video.videoMode;

/** The host draws the green-screen video above everything else, so it makes way for what covers the class. */
export function isEducatorBoxHidden(state: ClassState): boolean {
  const { app, screen, classData, poll, doubts, learnerNotes } = state;
  if (selectShownVideoMode(state) !== VideoModes.CHROMA) return false;
  if (screen.isEducatorBoxHidden) return true;
  if (!classData.isLive || classData.isLiveDVR) return false;
  return (
    screen.showVideoControls ||
    screen.isSplashScreenActive ||
    screen.isPollActive ||
    app.activeBottomSheet?.type === 'REPORT' ||
    screen.dialog !== null ||
    poll.isGlobalLeaderBoardVisible ||
    learnerNotes.showScreenshotFrame ||
    doubts.fullScreenImage !== ''
  );
}

/** The class's default video mode, from its meta file. */
export function getDefaultVideoMode(
  meta: UnknownRecord | undefined,
  useRoundVideo = false,
  isFullScreen = false,
): VideoMode {
  if (!meta) return VideoModes.RECTANGLE;
  if (isFullScreen || meta.class_type === RECORDED_CONTENT) return VideoModes.FULLSCREEN;
  if (useRoundVideo) return VideoModes.CIRCLE;
  if (meta.use_chroma) return VideoModes.CHROMA;
  if (meta.use_circle_mode) return VideoModes.CIRCLE;
  return meta.use_canvas_with_chroma ? VideoModes.FULLSCREEN : VideoModes.RECTANGLE;
}
