/*
 * Checks that an interpolated value stays inside its own part of the URL, even after a parser has
 * normalised that URL.
 */
import { expect, it } from 'vitest';
import { withParameters } from '../ApiClient';
import { path } from './path';

it.each([
  ['..', '%252E%252E'],
  ['.', '%252E'],
  ['1.5', '1.5'],
  ['../me?a', '..%2Fme%3Fa'],
  ['\ud800', '%EF%BF%BD'],
  ['\udc00😀', '%EF%BF%BD%F0%9F%98%80'],
])('keeps %j inside its path segment', (uid, segment) => {
  // `URL` resolves `%2E%2E` just like `..`, so dots escaped once would still climb a level;
  // `%252E%252E` stays a segment.
  const { pathname } = new URL(path`v1/course/${uid}/details/`, 'https://api.example');
  expect(pathname).toBe(`/v1/course/${segment}/details/`);
});

it('leaves dots in a query as they are', () => {
  expect(path`v1/search/?q=${'..'}`).toBe('v1/search/?q=..');
});

it('sends a query parameter with a lone surrogate', () => {
  expect(withParameters('v1/search/', { q: '\ud800' })).toBe('v1/search/?q=%EF%BF%BD');
});
