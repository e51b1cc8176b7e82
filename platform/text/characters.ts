/** A consonant after one of these signs joins the letter before it, as in "क्ष". */
const JOINED_LETTER = '[\\u094d\\u09cd\\u0acd\\u0b4d\\u0c4d\\u0d4d]\\u200d?\\p{L}';
const JOINED_EMOJI = '\\u200d\\p{Extended_Pictographic}';
const SIGN = '\\p{M}|\\p{Emoji_Modifier}|\\u200c|\\u200d|[\\u{e0020}-\\u{e007f}]';
const FLAG = '\\p{Regional_Indicator}{2}';

/**
 * What readers see as one character: a letter with its signs, an emoji with its skin tone and companions, a flag. The
 * phone's engine has no `Intl.Segmenter`.
 */
const CHARACTER = new RegExp(`\\r\\n|(?:${FLAG}|.)(?:${JOINED_LETTER}|${JOINED_EMOJI}|${SIGN})*`, 'gsu');

/** The start of a text, at most `length` UTF-16 units long, without half a character at its end. */
export function cutText(text: string, length: number): string {
  if (text.length <= length) return text;
  let end = 0;
  for (const [character] of text.matchAll(CHARACTER)) {
    if (end + character.length > length) break;
    end += character.length;
  }
  return text.slice(0, end);
}

export const firstCharacter = (text: string): string => text.match(CHARACTER)?.[0] ?? '';

/** Cuts a text that is longer than `longest` to `length`, and appends `end`. */
export const shorten = (text: string, longest: number, length: number, end = '...'): string =>
  text.length > longest ? cutText(text, length) + end : text;
