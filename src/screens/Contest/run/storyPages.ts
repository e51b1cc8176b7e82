/*
 * Turns what a learner earned in a contest into an ordered list of pages, empty if there is
 * nothing to show.
 */
import type { BadgesAndRating, ContestBadge } from '@kovani/app/models/contest/contest';

/**
 * The field that is present, rating or badge, tells the two kinds apart.
 */
export type StoryPage = { readonly key: string } & (
  | { readonly rating: number }
  | { readonly badge: ContestBadge }
);

/** The new rating, unless it is 0, then each badge. */
export function storyPages(earned?: BadgesAndRating): readonly StoryPage[] {
  const rating = earned?.rating?.rating;
  // The index keeps the keys distinct even for equal badges.
  const badges = earned?.badges.map((badge, index) => ({ key: `badge ${index}`, badge })) ?? [];
  return rating ? [{ key: 'rating', rating }, ...badges] : badges;
}
