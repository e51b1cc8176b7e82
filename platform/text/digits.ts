const DIGIT = /\p{Nd}/u;
const DIGITS = /\p{Nd}/gu;

/** Unicode lists the digits of every script in a row, from 0 to 9. */
function plainDigit(digit: string): string {
  const code = digit.codePointAt(0) ?? 0;
  let before = 0;
  while (DIGIT.test(String.fromCodePoint(code - before - 1))) before += 1;
  return String(before % 10);
}

/**
 * The text with the digits 0 to 9, whatever keyboard it was typed on: "११" becomes "11". Every field for a number, a
 * code or a phone number applies it to what is typed. Decimal points and minus signs are converted, too.
 */
export const withPlainDigits = (typed: string): string =>
  typed.replace(DIGITS, plainDigit).replace(/٫/g, '.').replace(/−/g, '-');
