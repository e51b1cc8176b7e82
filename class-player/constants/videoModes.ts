import { byName } from '@kovani/class-player/utils/byName';

/** How the educator's video is rendered. */
export const VideoModes = {
  RECTANGLE: 'RECTANGLE',
  /** A round frame that the learner can drag. */
  CIRCLE: 'CIRCLE',
  /** The educator without the green background, over a corner of the class. */
  CHROMA: 'CHROMA',
  FULLSCREEN: 'FULL_SCREEN',
} as const;

export type VideoMode = (typeof VideoModes)[keyof typeof VideoModes];

export const VideoSourceTypes = byName('HLS', 'WEBM', 'MP4', 'WEBRTC');

export const CHROMA_VIDEO_ALIGNMENT = byName('TOP_LEFT', 'TOP_RIGHT', 'BOTTOM_LEFT', 'BOTTOM_RIGHT');

interface VideoFlags {
  readonly isFullScreen?: boolean;
  readonly useGreenScreen?: boolean;
  readonly useRoundVideo?: boolean;
}

/** The educator's video mode for the current state of the class. */
export function getVideoMode({ isFullScreen, useGreenScreen, useRoundVideo }: VideoFlags): VideoMode {
  if (isFullScreen) return VideoModes.FULLSCREEN;
  if (useGreenScreen) return VideoModes.CHROMA;
  return useRoundVideo ? VideoModes.CIRCLE : VideoModes.RECTANGLE;
}
