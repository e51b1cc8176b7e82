/*
 * Replays marks through `marksReducer` and checks what `selectMarked` makes of a record. Marks
 * older than the record's request time are skipped; the rest apply in order of arrival.
 */
import { expect, it } from 'vitest';
import { marksReducer, selectMarked } from './marks';
import type { RootState } from './rootReducer';

const saved = (time: number, value?: boolean) => ({ flag: 'isSaved', id: 'C1', value, time });
/**
 * The request time sits inside `dataKey`. The count is 6 when saved and 5 when not, so a change
 * applied twice would show.
 */
const course = (requestTime: number, isSaved = false) => ({
  uid: 'C1',
  dataKey: `https://kovani.example/v1/courses/__${requestTime}__7`,
  isSaved,
  saveCount: isSaved ? 6 : 5,
});

// With marks at 20 (true) and 30 (no value), a record requested at 10 goes to true, then flips to
// false. Requested at 25, it skips the first and flips once.
it.each([
  ['was requested before a save', course(10), [saved(20, true)], true],
  ['was requested after a save that was taken back elsewhere', course(30), [saved(20, true)], false],
  ['already knows of the save', course(10, true), [saved(20, true)], true],
  ['was saved here, then changed by the host', course(10), [saved(20, true), saved(30)], false],
  ['was requested between the two', course(25, true), [saved(20, true), saved(30)], false],
  ['was changed by the host twice', course(10), [saved(20), saved(30)], false],
  ['was requested between those', course(25, true), [saved(20), saved(30)], false],
  ['was changed by the host, then saved here', course(10), [saved(20), saved(30, true)], true],
  ['was saved, but the server refused', course(10), [saved(20, true), saved(20, false)], false],
])('shows whether a course is saved if it %s', (_, record, marks, isSaved) => {
  const state = {
    marks: marks.reduce<RootState['marks']>((at, mark) => marksReducer(at, { type: '', mark }), {}),
  };
  const shown = selectMarked(state, record);
  expect(shown).toMatchObject({ isSaved, saveCount: isSaved ? 6 : 5 });
  expect(selectMarked(state, record)).toBe(shown);
  // A result passed back in is traced to its original; otherwise a mark without a value could flip
  // it again.
  expect(selectMarked(state, shown)).toBe(shown);
});

it('keeps the flags of one record apart', () => {
  // The mark at 40 replaces the one at 20, which has the same flag, and leaves `isEnrolled` alone.
  const marks = [saved(20, true), { ...saved(30, true), flag: 'isEnrolled' }, saved(40, false)];
  const state = {
    marks: marks.reduce<RootState['marks']>((at, mark) => marksReducer(at, { type: '', mark }), {}),
  };
  const record = { ...course(10), isEnrolled: false };
  expect(selectMarked(state, record)).toMatchObject({ isSaved: false, isEnrolled: true });
});

it('changes only the flags that a record has, and finds people by their username', () => {
  const follow = { flag: 'isFollowing', id: 'meera', value: true, time: 20 };
  const state = { marks: marksReducer(undefined, { type: '', mark: follow }) };
  const person = { uid: 'U1', username: 'meera', isFollowing: false };
  expect(selectMarked(state, person)).toEqual({ ...person, isFollowing: true });
  // Without `isFollowing`, the uid is looked up and finds the follow mark, which is skipped
  // because the record lacks that flag.
  const list = { uid: 'meera', isSaved: false };
  expect(selectMarked(state, list)).toBe(list);
});
