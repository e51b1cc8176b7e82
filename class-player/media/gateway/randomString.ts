/**
 * Builds random strings of letters and digits; charAt drops the index's fraction.
 */
const CHARACTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export const randomString = (length: number): string =>
  Array.from({ length }, () => CHARACTERS.charAt(Math.random() * CHARACTERS.length)).join('');
