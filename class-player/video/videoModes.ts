import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import type { UnknownRecord } from '@kovani/platform/read';

interface VideoFlags {
  readonly isFullScreen?: boolean;
  readonly useGreenScreen?: boolean;
  readonly useRoundVideo?: boolean;
}

const RECORDED_CONTENT = 2;

/** The educator's video mode for the current state of the class. */
export function getVideoMode({ isFullScreen, useGreenScreen, useRoundVideo }: VideoFlags): VideoMode {
  if (isFullScreen) return VideoModes.FULLSCREEN;
  if (useGreenScreen) return VideoModes.CHROMA;
  return useRoundVideo ? VideoModes.CIRCLE : VideoModes.RECTANGLE;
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
