import type { Picture, Size } from './blockTypes';
import { pictureAddress, readStyle, type Tag } from './markup';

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

/** The picture that an `img` tag stands for; nothing if it can't come from anywhere. */
export function readPicture({ attributes, style }: Tag): Omit<Picture, 'key'> | undefined {
  const address = pictureAddress(attributes.src);
  if (!address) return undefined;
  const own = attributes['data-style'];
  const latex = attributes['data-latex'];
  return {
    kind: 'picture',
    address,
    alt: attributes.alt || latex || '',
    isFormula: latex !== undefined,
    styled: own || attributes.style ? readSize(own ? readStyle(own) : style) : undefined,
    named: readSize(attributes),
  };
}

/** Formulas come in twice the size that they are shown in. */
const halved = ({ width, height }: Size): Size => ({
  width: width && Math.trunc(width / 2),
  height: height && Math.trunc(height / 2),
});

const slopeOf = ({ width, height }: Size) => (width && height ? height / width : undefined);

/**
 * The size at which a picture is drawn: in its own proportions and never wider than the limit. Unless its
 * tag names both sides, the size is whole only when the picture itself has come.
 */
export function pictureSize(picture: Omit<Picture, 'key'>, limit: number, natural: Size = {}): Size {
  const { isFormula, styled = {}, named } = picture;
  const isFarTooWide = (halved(named).width ?? 0) > limit;
  const isStyled = !isFarTooWide && (styled.width ?? styled.height) !== undefined;
  const asked = isStyled ? styled : isFormula ? halved(named) : named;
  const slope = slopeOf(natural) ?? slopeOf(named);
  const width = asked.width ?? (asked.height && slope ? asked.height / slope : natural.width);
  if (!width) return { height: asked.height };
  const height = asked.height ?? (slope && width * slope);
  const shrink = Math.min(1, limit / width);
  return { width: width * shrink, height: height && height * shrink };
}
