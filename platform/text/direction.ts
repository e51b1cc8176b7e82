/** A letter that is written from right to left, as in Urdu. */
const RTL = /[\p{Script=Arabic}\p{Script=Hebrew}\p{Script=Syriac}\p{Script=Thaana}\p{Script=Nko}]/u;
const LETTER = /\p{L}/u;

/** Whether a text's first letter, and so the text, runs from right to left. */
export const isRightToLeft = (text: string): boolean => RTL.test(LETTER.exec(text)?.[0] ?? '');

const [LEFT_TO_RIGHT, ISOLATED, END_OF_ISOLATED] = ['\u200e', '\u2068', '\u2069'];

/**
 * Prepares a name, a title or a message to be inserted into one of the app's own sentences. Without this, an Urdu name
 * reverses the order of the sentence around it.
 */
export const inserted = (text: string): string =>
  RTL.test(text) ? LEFT_TO_RIGHT + ISOLATED + text + END_OF_ISOLATED : text;
