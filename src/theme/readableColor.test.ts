/*
 * Checks that a readable hex colour changes only its notation, an unreadable one moves towards the
 * theme's ink, and a named colour comes back untouched.
 */
import { expect, it } from 'vitest';
import { darkTheme, lightTheme } from './KvTheme';
import { readableColor } from './readableColor';

it.each([
  ['keeps a readable colour', '#4B32A6', lightTheme, 'rgb(75, 50, 166)'],
  ['darkens a bright one', '#8a63e8', lightTheme, 'rgb(128, 94, 215)'],
  ['lightens it on a dark card', '#8a63e8', darkTheme, 'rgb(159, 128, 235)'],
  ['leaves a name as it is', 'tomato', lightTheme, 'tomato'],
])('%s', (_, color, theme, expected) => {
  expect(readableColor(color, theme)).toBe(expected);
});
