import { expect, it } from 'vitest';
import { joinFirstPage } from './firstPage';

/** Capitals are blocks without an id, which keep their place among the others. */
const rowsOf = (text: string) =>
  text.split(' ').map((name) => (/[A-Z]/.test(name) ? { name } : { name, uid: name }));

it.each([
  ['new posts', 'x y B a', 'x y B a b c M d'],
  ['a post that has moved up', 'd a B b', 'd a B b c M'],
  ['posts that are all new', 'w x B y', 'w x B y'],
])('puts a first page with %s before the later ones', (_case, page, expected) => {
  const { rows } = joinFirstPage(rowsOf('a b B c M d'), rowsOf(page), { hasLater: true });
  expect(rows).toEqual(rowsOf(expected));
});
