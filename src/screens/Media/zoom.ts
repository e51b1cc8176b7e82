interface Point {
  readonly x: number;
  readonly y: number;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** An image's scale and the offset of its centre. */
interface Zoom extends Point {
  readonly scale: number;
}

export const NO_ZOOM: Zoom = { scale: 1, x: 0, y: 0 };

const MAX_SCALE = 5;

/** One finger's position, or the midpoint and distance of two. */
interface Grip extends Point {
  readonly span: number;
}

export function gripOf(fingers: readonly Point[]): Grip {
  const [first = NO_ZOOM, second = first] = fingers;
  const span = Math.hypot(first.x - second.x, first.y - second.y) || 1;
  return { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2, span };
}

/**
 * The zoom after a gesture step. The touched point follows the fingers, and the image is clamped to its
 * frame. Coordinates are relative to the frame's centre.
 */
export function moveGrip(zoom: Zoom, from: Grip, to: Grip, frame: Size): Zoom {
  const scale = Math.min(MAX_SCALE, Math.max(1, (zoom.scale * to.span) / from.span));
  const follow = (offset: number, held: number, now: number, size: number) => {
    const most = (size * (scale - 1)) / 2;
    const moved = now - ((held - offset) * scale) / zoom.scale;
    return Math.min(most, Math.max(-most, moved));
  };
  return {
    scale,
    x: follow(zoom.x, from.x, to.x, frame.width),
    y: follow(zoom.y, from.y, to.y, frame.height),
  };
}
