import { optional, path } from './path';

// Saved items

/** GET saved content of one story type; an empty string means all types. */
export const savedItemsPath = (type: string | number, limit: number) =>
  path`v1/users/bookmark/?limit=${limit}&target_type=${type}`;
/** POST `target` and `target_type`. */
export const bookmarkPath = () => 'v1/users/bookmark/';
/** POST `target` and `target_type`: removes the bookmark. */
export const bookmarkRemovalPath = () => 'v1/users/bookmark/delete/';

/** POST `object_uid` and `entity_type`: saves a class, test or question of a plan. */
export const savePath = () => 'v1/kzelra/save/add_to_saved/';
export const unsavePath = () => 'v1/kzelra/save/remove_from_saved/';
export const saveCountsPath = (goalUid: string) => path`v1/kzelra/save/home/?goal_uid=${goalUid}`;
export const savedContentPath = (goalUid: string, entityType: string | number, keyword = '') =>
  path`v1/kzelra/save/get_entity/?entity_type=${entityType}&goal_uid=${goalUid}` +
  optional('keyword', keyword);

// Continue watching

export const continueWatchingCoursesPath = () => 'v1/user/me/continue_watching/';
/** POST `course_uid`: takes a course out of continue watching. */
export const discontinuePath = () => 'v1/user/me/continue_watching/discontinue/';

// Lists of courses

export const savedListsPath = () => 'v1/user/me/saved_lists/';
/** The learner's own lists; for a course, each says whether it holds that course. */
export const createdListsPath = (courseUid = '') =>
  `v1/user/me/created_lists/${courseUid && path`?course_uid=${courseUid}`}`;
/** POST `name`. */
export const newListPath = () => 'v1/lists/';
export const listPath = (listUid: string) => path`v1/lists/${listUid}/`;
export const listCoursesPath = (listUid: string) => path`v1/lists/${listUid}/courses/`;
export const listEducatorsPath = (listUid: string) => path`v1/lists/${listUid}/educators/`;
/** POST without a body. */
export const listSavePath = (listUid: string) => path`v1/lists/${listUid}/save/`;
export const listUnsavePath = (listUid: string) => path`v1/lists/${listUid}/unsave/`;
/** POST the `uid` of a course. */
export const addCoursePath = (listUid: string) => path`v1/lists/${listUid}/add_course/`;
export const removeCoursePath = (listUid: string) => path`v1/lists/${listUid}/remove_course/`;
