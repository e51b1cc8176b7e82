import { expect, it } from 'vitest';
import { joinFirstPage } from './firstPage';

/** Capitals are blocks without an id. */
const rowsOf = (text: string) =>
  text.split(' ').map((name) => (/[A-Z]/.test(name) ? { name } : { name, uid: name }));

it.each([
  ['new rows', 'x a b B', false, 'x a b B', undefined],
  ['new rows while somebody reads the old ones', 'x a b B', true, 'a b B c M d', 'x a b B'],
  ['the same rows, and more', 'a b B c M d e', true, 'a b B c M d e', undefined],
  ['the same rows as the list had before its later ones', 'a b B', true, 'a b B c M d', undefined],
  ['all that is left', 'a b B c', true, 'a b B c M d', 'a b B c'],
])('takes a first page with %s', (_case, page, keepsPlace, expected, waiting) => {
  const { rows, newer } = joinFirstPage(rowsOf('a b B c M d'), rowsOf(page), {
    keepsPlace,
    isWhole: _case.startsWith('all'),
  });
  expect([rows, newer]).toEqual([rowsOf(expected), waiting && rowsOf(waiting)]);
});
