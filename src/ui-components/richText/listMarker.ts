import type { Tag } from './markup';

export const BULLET = '●';

type Numbering = (number: number) => string;

const letters: Numbering = (number) =>
  (number > 26 ? letters(Math.floor((number - 1) / 26)) : '') + String.fromCharCode(97 + ((number - 1) % 26));

const ROMAN = [
  ['l', 50],
  ['xl', 40],
  ['x', 10],
  ['ix', 9],
  ['v', 5],
  ['iv', 4],
  ['i', 1],
] as const;

function roman(number: number): string {
  const digit = ROMAN.find(([, value]) => value <= number);
  return digit ? digit[0] + roman(number - digit[1]) : '';
}

const inCapitals =
  (numbering: Numbering): Numbering =>
  (number) =>
    numbering(number).toUpperCase();

const NUMBERINGS = new Map<string | undefined, Numbering>([
  ['a', letters],
  ['lower-alpha', letters],
  ['A', inCapitals(letters)],
  ['upper-alpha', inCapitals(letters)],
  ['i', roman],
  ['lower-roman', roman],
  ['I', inCapitals(roman)],
  ['upper-roman', inCapitals(roman)],
]);

/** Keeps the author's numbering style, because questions refer to it: "only b) and c)". */
export function listMarker({ name, attributes, style }: Tag, index: number): string {
  if (name !== 'ol') return BULLET;
  const number = (Number.parseInt(attributes.start ?? '', 10) || 1) + index;
  const numbering = NUMBERINGS.get(style['list-style-type'] ?? attributes.type);
  return `${numbering && number > 0 && number < 90 ? numbering(number) : number})`;
}
