/*
 * Turns three argument orders into `setMark` actions, exported under many names. The list argument
 * is dropped, so names that share a helper differ in nothing but the name. An omitted flag value
 * stays undefined and flips whatever the record shows.
 */
import { setMark } from './marks';

// Changes that need no request. Each names the list that it was made in, but shows wherever the record does.

const markInList = (_list: string | number, uid: string, isSaved?: boolean) =>
  setMark('isSaved', uid, isSaved);
/**
 * Takes the uid first, `markInList` second. Both can be strings, so swapped arguments compile but
 * mark the wrong id.
 */
const markItem = (uid: string, _list?: string | number, isSaved?: boolean) =>
  setMark('isSaved', uid, isSaved);
/**
 * Takes a username because `idOf` looks up records with `isFollowing` by username, not uid.
 */
const markPerson = (username: string, _list?: string, isFollowing?: boolean) =>
  setMark('isFollowing', username, isFollowing);

export {
  markInList as bookmarkEducatorListItem,
  markInList as bookmarkListCourseItem,
  markInList as bookmarkTopologyCourseItem,
  markInList as bookmarkTopologyListItem,
  markInList as bookmarkTopologyNodeChildrenItem,
  markInList as toggleBookmarkCompletedCoursesItem,
  markInList as toggleBookmarkWatchHistoryItem,
  markInList as toggleItemSaveFromLibrary,
  markItem as bookmarkSearchResultsCourseItem,
  markItem as toggleBookmarkContinueWatchingCourseItem,
  markItem as toggleItemSaveFromDownloads,
  markItem as updateBookMarkItemFromEventBus,
  markItem as updateListSaveFromEventBus,
  markItem as updateRemoveItemForFeed,
  markPerson as updateFollowEducator,
  markPerson as updateFollowUserFromEventBus,
  markPerson as updateFollowUserInSimilarEducators,
};

/**
 * Requires the value, so it never toggles.
 */
export const saveListEvent = (uid: string, isSaved: boolean) => setMark('isSaved', uid, isSaved);
