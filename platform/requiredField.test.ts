/*
 * Checks that `requiredField` reports a gap only while `readingResponse` runs, and that the reader
 * still gets its fallback.
 */
import { expect, it, onTestFinished } from 'vitest';
import { readNumber } from './read';
import { onMissingField, readingResponse, requiredField } from './requiredField';

it('reports a missing field once, with its request and the names that the record has', () => {
  const reports: string[] = [];
  onMissingField((message) => reports.push(message));
  onTestFinished(() => onMissingField());
  const readLimit = (record: object) => readNumber(requiredField({ ...record }, 'limit'), 5);

  readLimit({ uid: 'stored on the phone' });
  // Null counts as a value and an empty record as one that didn't come, so S1 is reported; S2
  // repeats the same field and request.
  const sections = [{ limit: null }, { uid: 'S1', max: 7 }, { uid: 'S2', max: 8 }, {}];
  expect(readingResponse('quiz/LOAD (/quiz/1)', () => sections.map(readLimit))).toEqual([5, 5, 5, 5]);
  expect(reports).toEqual(['Missing field "limit" in quiz/LOAD (/quiz/1), in a record with uid, max']);
});
