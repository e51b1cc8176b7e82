/*
 * Picks a palette colour for a text from its first character, so that equal names get equal
 * colours.
 */
import { LightMode } from '@kovani/class-player/theme/themes';

const CHARACTERS = [...'abcdefghijklmnopqrstuvwxyz123456789'];

const PALETTE = [
  '#DE4B9B',
  '#00B3B3',
  '#8873FF',
  '#2894D1',
  '#F1B334',
  '#FF986C',
  '#63BEFF',
  '#5873FF',
  '#FF6694',
  '#27B772',
  '#CF866F',
  '#FF932F',
];

/** A subject's colour, by its first character. */
export function getColorForText(text = ''): string {
  // 'Physics' gives 15, and 15 % 12 picks entry 3. An unlisted character gives -1, which finds no
  // entry and falls to the theme colour.
  const place = CHARACTERS.indexOf(text.charAt(0).toLowerCase());
  return PALETTE[place % PALETTE.length] ?? LightMode.NEW_TEXT_PRIMARY;
}
