import type { Picture, Size } from './blockTypes';
import { readStyle, type Tag, toImageUrl } from './markup';

const UNITS = new Map([
  ['', 1],
  ['px', 1],
  ['pt', 4 / 3],
  ['em', 12],
  ['ex', 6],
]);

function readLength(text = ''): number | undefined {
  const [, number = '', unit = ''] = /^\s*(\d*\.?\d+)\s*([a-z%]*)/i.exec(text) ?? [];
  return Number(number) * (UNITS.get(unit) ?? 0) || undefined;
}

const readSize = ({ width, height }: Tag['attributes']): Size => ({
  width: readLength(width),
  height: readLength(height),
});

/** Parses an `img` tag; undefined if it has no usable source. */
export function readPicture({ attributes, style }: Tag): Omit<Picture, 'key'> | undefined {
  const url = toImageUrl(attributes.src);
  if (!url) return undefined;
  const own = attributes['data-style'];
  const { alt, 'data-latex': latex } = attributes;
  return {
    kind: 'picture',
    url,
    alt: alt || latex || '',
    latex,
    isStyleFixed: Boolean(own),
    styled: own || attributes.style ? readSize(own ? readStyle(own) : style) : undefined,
    named: readSize(attributes),
  };
}

/** Formula images are served at 2x. */
const halfSize = ({ width, height }: Size): Size => ({
  width: width && Math.trunc(width / 2),
  height: height && Math.trunc(height / 2),
});

const heightRatioOf = ({ width, height }: Size) => (width && height ? height / width : undefined);

/**
 * The display size: keeps the aspect ratio and never exceeds `limit` in width. Unless the tag gives both
 * dimensions, the size is complete only once the image has loaded.
 */
export function pictureSize(picture: Omit<Picture, 'key'>, limit: number, natural: Size = {}): Size {
  const { latex, isStyleFixed, styled = {}, named } = picture;
  const isFarTooWide = !isStyleFixed && (halfSize(named).width ?? 0) > limit;
  const isStyled = !isFarTooWide && (styled.width ?? styled.height) !== undefined;
  const requested = isStyled ? styled : latex !== undefined ? halfSize(named) : named;
  const heightRatio = heightRatioOf(natural) ?? heightRatioOf(named);
  const width =
    requested.width ?? (requested.height && heightRatio ? requested.height / heightRatio : natural.width);
  if (!width) return { height: requested.height };
  const height = requested.height ?? (heightRatio && width * heightRatio);
  const shrink = Math.min(1, limit / width);
  return { width: width * shrink, height: height && height * shrink };
}
