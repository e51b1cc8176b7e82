/*
 * Checks in a rendered test app that the enrolled list's header shows its title parameter and
 * offers search only for a searchable type.
 */
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { enrolledListHeader } from './headers';

it.each([
  ['test_series', true],
  ['saved', false],
])('the enrolled list of type %s offers search: %s', async (type, hasSearch) => {
  const { open } = await openTestApp({
    EnrolledZelraList: { ...emptyPage, navigationOptions: enrolledListHeader },
  });
  await open('EnrolledZelraList', { type, title: 'My courses' });
  expect(screen.getByRole('heading', { name: 'My courses' })).toBeTruthy();
  // queryByRole gives null for a missing button where getByRole would throw, so the absent case
  // can be compared too.
  expect(screen.queryByRole('button', { name: 'Search' }) !== null).toBe(hasSearch);
});
