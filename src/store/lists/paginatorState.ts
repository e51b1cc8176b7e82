import { entryOf } from '../sliceTools';
import {
  initialListState,
  type ListFamily,
  NO_LISTS,
  type PaginatedListState,
  type PaginatedLists,
} from './paginatedLists';

/** Lists of raw rows, each registered in `slices/paginator.ts`. New lists use `pagedList` instead. */
export const LIST_NAMES = [
  'createdLists',
  'continueWatching',
  'educatorLeaderboard',
  'educatorLists',
  'library',
  'moreCourses',
  'savedLists',
  'searchFeedData',
  'searchResults',
  'syllabusCompletedCourses',
  'topologyNodeChildren',
  'topologyNodeChildrenCourses',
  'topologyNodeCourses',
  'topologyNodeLists',
  'userFeed',
] as const;

export type ListName = (typeof LIST_NAMES)[number];

/** Lists by name and key. Every name is present from the start. */
export type PaginatorState = Readonly<Record<ListName, PaginatedLists>>;

export interface PaginatorRootState {
  readonly paginator: PaginatorState;
}

// `Object.fromEntries` loses the key type.
export const emptyPaginator = Object.fromEntries(
  LIST_NAMES.map((name) => [name, NO_LISTS]),
) as PaginatorState;

/** A feature's list families, by name. Several families can share a name. */
export type ListFamilies = Readonly<Partial<Record<ListName, ListFamily | readonly ListFamily[]>>>;

/** The stored list, or an empty one if it was never requested. */
export const selectList = (
  { paginator }: PaginatorRootState,
  name: ListName,
  key: string,
): PaginatedListState => entryOf(paginator[name], key) ?? initialListState;
