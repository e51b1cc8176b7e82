/*
 * Compares each profile's menu labels as one joined string, so a case fixes both the items and
 * their order; an empty string stands for no items.
 */
import { expect, it } from 'vitest';
import { profileMenuItems } from './headers';

/**
 * The explicit `false` matters: without it the profile counts as not loaded and the menu is empty,
 * as the last case shows.
 */
const other = { isPlatformEducator: false };

it.each([
  ['a learner’s own profile', { isMySelf: true }, 'Edit Profile'],
  ['an educator’s own', { isMySelf: true, isEducator: true }, ''],
  ['another learner’s', other, 'Follow, Report User'],
  ['that of a followed learner', { ...other, isFollowing: true }, 'Unfollow, Report User'],
  ['that of a followed educator', { ...other, isEducator: true, isFollowing: true }, 'Unfollow, Report User'],
  ['another educator’s', { ...other, isEducator: true }, 'Report User'],
  ['that of a followed former educator', { ...other, isExEducator: true, isFollowing: true }, 'Report User'],
  ['that of an educator of the platform', { isPlatformEducator: true, isFollowing: true }, ''],
  ['one that has not loaded yet', {}, ''],
])('profile menu: %s', (_profile, params, labels) => {
  const items = profileMenuItems(params);
  expect(items.map(({ label }) => label).join(', ')).toBe(labels);
});
