import type { Variant } from './videoProps';

/** More pixels than this for each point of the screen don't show in a moving picture. */
const PIXELS_PER_POINT = 1.5;

interface Frame {
  readonly width: number;
  readonly height: number;
}

/** The smallest variant that is sharp in a frame of this size; undefined if there is no choice or no size yet. */
export function fittingVariant<Option extends Variant>(
  variants: readonly Option[],
  frame: Frame,
  resizeMode: 'contain' | 'cover',
): Option | undefined {
  if (variants.length < 2 || frame.width === 0 || frame.height === 0) return undefined;
  const scale = resizeMode === 'cover' ? Math.max : Math.min;
  const isSharp = ({ width = 0, height = 0 }: Variant) =>
    scale(frame.width / width, frame.height / height) * PIXELS_PER_POINT <= 1;
  // Of the same size, the best is wanted.
  const sized = variants
    .filter(({ width, height }) => width && height)
    .sort(
      (one, other) => (one.height ?? 0) - (other.height ?? 0) || (other.bitrate ?? 0) - (one.bitrate ?? 0),
    );
  return sized.find(isSharp) ?? sized.find(({ height }) => height === sized.at(-1)?.height);
}
