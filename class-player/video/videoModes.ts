import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import type { UnknownRecord } from '@kovani/platform/read';

const RECORDED_CONTENT = 2;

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
