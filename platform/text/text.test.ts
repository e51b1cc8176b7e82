/*
 * Checks digit conversion, cutting and text direction against mixed scripts and emoji.
 */
import { expect, it } from 'vitest';
import { cutText, firstCharacter, shorten } from './characters';
import { withPlainDigits } from './digits';
import { inserted, isRightToLeft } from './direction';

it.each([
  ['११', '11'],
  ['−৩.৫', '-3.5'],
  ['٩٫٠', '9.0'],
  ['۱۲۳۴۵۶', '123456'],
  ['௧௦', '10'],
  ['９𝟗', '99'],
  ['QUIZ७ 4²', 'QUIZ7 4²'],
])('reads %s as %s', (typed, plain) => {
  expect(withPlainDigits(typed)).toBe(plain);
});

const TEXTS = [
  'क्षितिज श्रीवास्तव की कक्षा',
  'தமிழ் வகுப்பு',
  'ڈاکٹر فاطمہ کی کلاس',
  'Zoë 👩🏽‍🔬 won 🏆🇮🇳🇮🇳 ❤️‍🔥 5️⃣ 🏴󠁧󠁢󠁳󠁣󠁴󠁿!',
  'শক্তি ও ক্ষমতা',
];

it.each(TEXTS)('cuts between the characters of %s', (text) => {
  // `Intl.Segmenter` serves as the reference for the regular expression in `cutText`.
  const parts = [...new Intl.Segmenter().segment(text)].map(({ segment }) => segment);
  const starts = parts.map((_, index) => parts.slice(0, index).join(''));
  for (let length = 0; length < text.length; length += 1) {
    // The longest run of whole characters that fits; for lengths below the first character's, that
    // is the empty text.
    expect(cutText(text, length)).toBe(starts.findLast((start) => start.length <= length));
  }
  expect(cutText(text, text.length)).toBe(text);
  expect(firstCharacter(text)).toBe(parts[0]);
});

it('shortens only what is too long', () => {
  // The flag takes units 7 to 10 of 11, so a cut at 9 would split it and it is dropped whole.
  expect(shorten('Optics 🇮🇳', 10, 9)).toBe('Optics ...');
  expect(shorten('Optics', 10, 8)).toBe('Optics');
});

it('isolates what would turn a sentence around', () => {
  expect(inserted('Meera')).toBe('Meera');
  expect(inserted('فاطمہ')).toBe('\u200e\u2068فاطمہ\u2069');
  // The first letter decides: digits before it are skipped, and a text without letters counts as
  // left to right.
  expect(['12 فاطمہ 😀', 'Dr فاطمہ', 'मीरा', '😀'].map(isRightToLeft)).toEqual([true, false, false, false]);
});
