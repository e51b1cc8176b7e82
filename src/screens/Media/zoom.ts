interface Point {
  readonly x: number;
  readonly y: number;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** How much a picture is enlarged, and how far its middle has moved. */
interface Zoom extends Point {
  readonly scale: number;
}

export const NO_ZOOM: Zoom = { scale: 1, x: 0, y: 0 };

const LARGEST_SCALE = 5;

/** Where one finger is, or the middle of two and how far they are apart. */
interface Grip extends Point {
  readonly span: number;
}

export function gripOf(fingers: readonly Point[]): Grip {
  const [first = NO_ZOOM, second = first] = fingers;
  const span = Math.hypot(first.x - second.x, first.y - second.y) || 1;
  return { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2, span };
}

/**
 * The zoom after the fingers have moved: what they hold stays below them, but the picture never leaves its
 * frame. All points count from the frame's middle.
 */
export function moveGrip(zoom: Zoom, from: Grip, to: Grip, frame: Size): Zoom {
  const scale = Math.min(LARGEST_SCALE, Math.max(1, (zoom.scale * to.span) / from.span));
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
