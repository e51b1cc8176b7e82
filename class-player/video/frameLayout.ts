/*
 * Works out where the educator's video may lie and how large it is, with pure functions that keep
 * no state. One picks the parent area for a mode, one sizes the frame inside it, and one moves the
 * frame after a drag. Places are fractions of the free space, parent size minus frame size, so
 * they hold when the sizes change.
 */
import { type VideoMode, VideoModes } from '@kovani/class-player/constants/videoModes';
import { type BoxAlignment, INITIAL_POSITION_PRESET } from '@kovani/class-player/constants/videoPresets';
import type { SessionType } from '@kovani/class-player/store/slices/classData';
import { moderateScale } from '@kovani/class-player/theme/scale';

interface Size {
  readonly width: number;
  readonly height: number;
}

export interface Point {
  readonly x: number;
  readonly y: number;
}

export interface FrameFacts {
  readonly videoMode: VideoMode;
  readonly sessionType: SessionType;
  readonly isChatVisible: boolean;
  readonly isPromotionalClass: boolean;
  readonly cameraRatio: number;
  readonly chromaVideoAlignment: BoxAlignment;
}

interface FrameLayout extends Size {
  readonly borderRadius?: number;
  readonly borderWidth?: number;
  /** As fractions of the range in which the frame can move. */
  readonly initialPos: Point;
  readonly canDrag: boolean;
}

const WIDE = 16 / 9;
const DOUBT_SESSIONS: readonly SessionType[] = [
  'REPLAY_ASK_A_DOUBT',
  'REPLAY_VANTOR',
  'REPLAY_DOUBTS_BROWSE',
];
const DOUBT_CAMERA_RATIO = 0.15;

const wide = (width: number): Size => ({ width, height: width / WIDE });

/** A floating frame moves over the whole area; the others lie on the canvas's 16:9 box. */
export function frameParent(area: Size, videoMode: VideoMode): Size {
  const floats = videoMode === VideoModes.RECTANGLE || videoMode === VideoModes.CIRCLE;
  // The largest 16:9 box that fits: an area of 1000 by 450 allows a width of 800, so the box is
  // 800 by 450.
  return floats ? area : wide(Math.min(area.width, area.height * WIDE));
}

export function frameLayout(parent: Size, facts: FrameFacts): FrameLayout {
  const { sessionType, chromaVideoAlignment } = facts;
  const isDoubt = DOUBT_SESSIONS.includes(sessionType);
  const ratio = isDoubt ? DOUBT_CAMERA_RATIO : facts.cameraRatio;
  const canDrag = !isDoubt && sessionType !== 'LIVE_QMV' && sessionType !== 'REPLAY_QMV';
  const presets = INITIAL_POSITION_PRESET;
  switch (facts.videoMode) {
    case VideoModes.FULLSCREEN:
      // The frame fills its parent, so its range is 0 and the place has no effect.
      return { ...parent, initialPos: presets.fullScreen, canDrag: false };
    case VideoModes.CHROMA: {
      // The alignment is a fraction of the parent, but a place is a fraction of the free space.
      // With a ratio of 0.75 and l at 0.125, x is 0.5. A ratio of 1 leaves no space to divide by.
      const free = 1 - ratio;
      return {
        width: parent.width * ratio,
        height: parent.height * ratio,
        initialPos:
          free > 0 ? { x: chromaVideoAlignment.l / free, y: chromaVideoAlignment.t / free } : { x: 0, y: 0 },
        canDrag: false,
      };
    }
    case VideoModes.CIRCLE: {
      const side = parent.height * ratio;
      const shape = { width: side, height: side, borderRadius: side / 2, borderWidth: moderateScale(2) };
      return { ...shape, initialPos: isDoubt ? presets.circleDoubts : presets.circle, canDrag };
    }
    case VideoModes.RECTANGLE: {
      if (facts.isChatVisible) {
        const borderWidth = moderateScale(1);
        // With a width of 322 and a border of 1, the picture is 320 by 180 and the frame is 182
        // high.
        const width = parent.width * 0.3;
        // The picture inside the border is 16:9, or black bars would show beside it.
        const shape = { width, height: (width - 2 * borderWidth) / WIDE + 2 * borderWidth, borderWidth };
        return { ...shape, initialPos: presets.videoRectangle, canDrag: false };
      }
      const [width, radius] = facts.isPromotionalClass ? [240, 12] : [132, 8];
      const shape = { ...wide(moderateScale(width)), borderRadius: moderateScale(radius) };
      return { ...shape, initialPos: presets.videoRectangleDraggable, canDrag };
    }
  }
}

/** The position after a drag, kept inside the range. Positions are fractions; the rest is in points. */
export function positionAfterDrag(from: Point, offset: Point, range: Point): Point {
  // With a range of 200, a drag of 60 from 0.5 gives 0.8, and one of 150 stops at 1. Without room
  // to move, the place stays as it was instead of being divided by 0.
  const along = (axis: keyof Point) =>
    range[axis] > 0 ? Math.min(1, Math.max(0, from[axis] + offset[axis] / range[axis])) : from[axis];
  return { x: along('x'), y: along('y') };
}
