/*
 * Checks the subtitles of suggestions and which suggestions open directly. The tables feed small
 * `SearchResult` models to `subTextOf` and `isOpenable`, with no screen or store involved.
 */
import SearchResult from '@kovani/app/models/search/SearchResult';
import { expect, it } from 'vitest';
import { isOpenable, subTextOf } from './suggestionTexts';

const suggestion = (type: string, details: object) => new SearchResult({ label: 'Optics', type, details });

// Covers the difference between a missing count, which shows nothing, and zero, which is shown in
// the singular. 1500 is shortened to '2k', and followers come before courses.
it.each([
  [{}, ''],
  [{ courses: 0 }, '0 course'],
  [{ followers: 1 }, '1 follower'],
  [{ followers: 1500, courses: 2 }, '2k followers • 2 courses'],
])('describes a person with %j as "%s"', (details, text) => {
  expect(subTextOf(suggestion('user', details))).toBe(text);
});

/**
 * Paths are listed from the outermost ancestor inwards, so the last entry is the direct parent.
 */
const category = { level: 5, name: 'Exams' };
const goal = { level: 10, name: 'NEET' };
const topic = { level: 15, name: 'Physics' };
const group = { level: 30, name: 'Science' };

// No courses are given, so the expected text is the path alone.
it.each([
  ['goal', 10, [category], 'Exams'],
  ['goal', 10, [category, group], 'Science'],
  ['goal', 10, [], ''],
  ['topic', 15, [category, goal], 'NEET'],
  ['topic', 15, [category], ''],
  ['topic', 15, [category, goal, group], 'NEET • Science'],
  ['concept', 20, [category, goal, topic], 'NEET • Physics'],
  ['concept', 20, [goal, group, topic], 'NEET • Physics'],
  ['group', 30, [category, goal], 'NEET'],
  ['group', 30, [goal, topic], ''],
  ['category', 5, [goal], ''],
])('shows the path of a %s at level %i below %j as "%s"', (_kind, level, path, text) => {
  expect(subTextOf(suggestion('topology', { level, path }))).toBe(text);
});

// Both conditions are needed: a person without a `uid` fails, and so does a keyword that has one.
it.each([
  [suggestion('user', { uid: 'U' }), true],
  [suggestion('topology', { uid: 'T' }), true],
  [suggestion('user', {}), false],
  [suggestion('keyword', { uid: 'K' }), false],
])('detects whether a suggestion has a page of its own', (result, expected) => {
  expect(isOpenable(result)).toBe(expected);
});
