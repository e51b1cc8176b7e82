/** Where the educator's frame starts, as fractions of the free range from the top left. */
export const INITIAL_POSITION_PRESET = {
  videoRectangle: { x: 1, y: 0 },
  videoRectangleDraggable: { x: 0.9, y: 0.95 },
  circle: { x: 0.02, y: 0.98 },
  circleDoubts: { x: 0.94, y: 0.94 },
  fullScreen: { x: 1, y: 0 },
} as const;

/** Left and top offset of the green-screen frame, as fractions of the class area. */
export interface BoxAlignment {
  readonly l: number;
  readonly t: number;
}

export const CHROMA_VIDEO_ALIGNMENT_PRESET = {
  TOP_LEFT: { l: 0, t: 0 },
  BOTTOM_LEFT: { l: 0, t: 0.7 },
  TOP_RIGHT: { l: 0.7, t: 0 },
  BOTTOM_RIGHT: { l: 0.7, t: 0.7 },
} as const satisfies Record<string, BoxAlignment>;

export interface BufferConfig {
  readonly minBufferMs: number;
  readonly maxBufferMs: number;
  readonly bufferForPlaybackMs: number;
  readonly bufferForPlaybackAfterRebufferMs: number;
}

export const DEFAULT_VIDEO_BUFFER_CONFIG: BufferConfig = {
  minBufferMs: 4000,
  maxBufferMs: 400_000,
  bufferForPlaybackMs: 4000,
  bufferForPlaybackAfterRebufferMs: 4000,
};

/**
 * For recordings, also that of a running class. What is loaded ahead is lost at the next seek. A phone loads up to the
 * maximum and then rests until only the minimum is left.
 */
export const REPLAY_VIDEO_DEFAULT_BUFFER_CONFIG: BufferConfig = {
  minBufferMs: 60_000,
  maxBufferMs: 90_000,
  bufferForPlaybackMs: 4000,
  bufferForPlaybackAfterRebufferMs: 4000,
};

export const LLHLS_VIDEO_BUFFER_CONFIG: BufferConfig = {
  minBufferMs: 2000,
  maxBufferMs: 20_000,
  bufferForPlaybackMs: 2000,
  bufferForPlaybackAfterRebufferMs: 2000,
};
