/*
 * Checks what `checkFields` reports when a reader takes fields from the watched copy of a source.
 */
import { expect, it, onTestFinished } from 'vitest';
import { parseJson, readNumber, readRecord, readRecords, readText, type UnknownRecord } from './read';
import { checkFields, onMissingField, optional } from './requiredFields';

function reportsOf(source: unknown, read: (source: unknown) => unknown): readonly string[] {
  const reports: string[] = [];
  // Setting a receiver also makes checks run at once, so `reports` is complete on return. It
  // forgets earlier reports too, so one test can call this twice.
  onMissingField((message) => reports.push(message));
  onTestFinished(() => onMissingField());
  checkFields('quiz/LOAD', source, read, '/quiz/1');
  return reports;
}

const readLimit = (section: UnknownRecord) => readNumber(section.limit, 5);

it('reports a missing field once, with its request and the names that the record has', () => {
  // Frozen, because a proxy directly over it could not return wrapped rows; `watch` has to copy it
  // first.
  const sections = Object.freeze([{ limit: null }, { uid: 'S1', max: 7 }, { uid: 'S2', max: 8 }, {}]);
  expect(reportsOf({ sections }, (quiz) => readRecords(readRecord(quiz).sections).map(readLimit))).toEqual([
    'Missing field "limit" in quiz/LOAD (/quiz/1), in a record with uid, max',
  ]);
});

it('lets optional fields be missing, but not what they contain', () => {
  const readGoal = (quiz: unknown) => {
    // A `goal` that exists is watched as required again, so its missing `name` is reported
    // although `goal` itself is optional.
    const { hint, goal } = optional(readRecord(quiz));
    return [readText(hint), readText(readRecord(goal).name)];
  };
  expect(reportsOf({ uid: 'Q1' }, readGoal)).toEqual([]);
  expect(reportsOf({ goal: { title: 'NEET' } }, readGoal)).toEqual([
    'Missing field "name" in quiz/LOAD (/quiz/1), in a record with title',
  ]);
});

it('follows a reader into a text that it parses', () => {
  const readNested = (message: unknown) => readLimit(readRecord(parseJson(readRecord(message).text)));
  expect(reportsOf({ text: '{"max":7}' }, readNested)).toHaveLength(1);
});
