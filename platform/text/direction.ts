/** Letters that are written from right to left, as in Urdu, and two signs that turn a text as they do. */
const RTL = /[؛؟\p{Script=Arabic}\p{Script=Hebrew}\p{Script=Syriac}\p{Script=Thaana}\p{Script=Nko}]/u;
const LETTER = /\p{L}/u;

export const hasLetter = (text: string): boolean => LETTER.test(text);
export const hasRightToLeft = (text: string): boolean => RTL.test(text);

/** Whether a text's first letter, and so the text, runs from right to left. */
export const isRightToLeft = (text: string): boolean => RTL.test(LETTER.exec(text)?.[0] ?? '');

/** Invisible letters that set the direction of a text which they begin. */
export const LEFT_TO_RIGHT = '\u200e';
export const RIGHT_TO_LEFT = '\u200f';

/** What a text needs before and after it in a line of the app's own. */
export const isolation = (text: string): readonly [string, string] =>
  hasRightToLeft(text) ? [`${LEFT_TO_RIGHT}\u2068`, '\u2069'] : ['', ''];

/**
 * Prepares a name, a title or a message to be inserted into one of the app's own sentences. Without this, an Urdu name
 * reverses the order of the sentence around it.
 */
export function inserted(text: string): string {
  const [before, after] = isolation(text);
  return before + text + after;
}
