import { isSavedRecord } from '@kovani/app/models/marks';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { readPath, readRecord, readRecords } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import type { Dispatch } from './requestAction';
import { toggleThumbUpStory } from './slices/educatorFeed';
import { bookmarkListCourseItem, getListCourses, selectListCourses } from './slices/lists';
import { setFollowing } from './slices/profile/follow';
import { bookmarkItem, deleteBookmarkItem, getUserFeed, selectUserFeed } from './slices/userFeed';
import { DEFAULT_FAILURE } from './sliceTools';

const { goal } = landmarks;
const COURSE = STORY_TYPES.STORY_TYPE_COURSE;

/** A course of the goal's feed that the learner hasn't saved, and whether the feed shows it as saved. */
async function openFeed() {
  const { store, service } = createTestStore();
  const courses = () =>
    readRecords(selectUserFeed(store.getState(), goal.uid).results)
      .filter((item) => readPath(item, 'data.object_type') === COURSE)
      .map((item) => readRecord(readPath(item, 'data.object')));
  do await store.dispatch(getUserFeed(goal.uid, '', true));
  while (!courses().some((course) => !isSavedRecord(course)));
  const uid = String(courses().find((course) => !isSavedRecord(course))?.uid);
  const find = () => readRecord(courses().find((course) => course.uid === uid));
  return { ...store, service, uid, course: find, isSaved: () => isSavedRecord(find()) };
}

const refused = { answer: 400, times: 1 };

it.each([
  ['the first, then the second', { ...refused, delay: 5 }, { ...refused, delay: 30 }, false],
  ['the second, then the first', { ...refused, delay: 30 }, { ...refused, delay: 5 }, false],
  ['only the first', { ...refused, delay: 5 }, { delay: 30, times: 1 }, false],
  ['only the second', { delay: 5, times: 1 }, { ...refused, delay: 30 }, true],
  ['only the second, while the first still runs', { delay: 30, times: 1 }, { ...refused, delay: 5 }, true],
])(
  'shows what the server holds after saving and unsaving at once, when it refuses %s',
  async (_, first, second, saved) => {
    const { dispatch, service, uid, course, isSaved } = await openFeed();
    const before = course().saved_count;
    service.faults.add({ path: '/bookmark/delete/', ...second });
    service.faults.add({ path: '/bookmark/', ...first });
    const saving = dispatch(bookmarkItem(uid, COURSE, goal.uid));
    expect(isSaved()).toBe(true);
    const unsaving = dispatch(deleteBookmarkItem(uid, COURSE, goal.uid));
    expect(isSaved()).toBe(false);
    await Promise.all([saving, unsaving]);
    expect(isSaved()).toBe(saved);
    expect(course().saved_count).toBe(Number(before) + Number(saved));
  },
);

it('sends quick changes of one thing in their order, however slow the first is', async () => {
  const { dispatch, service, uid, isSaved } = await openFeed();
  service.faults.add({ path: '/bookmark/', delay: 40, times: 1 });
  const sent = service.requests.length;
  const saving = dispatch(bookmarkItem(uid, COURSE, goal.uid));
  const unsaving = dispatch(deleteBookmarkItem(uid, COURSE, goal.uid));
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(service.requests.slice(sent)).toHaveLength(1);
  await Promise.all([saving, unsaving]);
  expect(service.requests.at(-1)?.address).toContain('/bookmark/delete/');
  expect(isSaved()).toBe(false);
});

it('also updates the mark in the screen’s own list, and rolls it back', async () => {
  const { store, service } = createTestStore();
  const list = 'LST0000001';
  const marks = () => selectListCourses(store.getState(), list).results.map((course) => course.isSaved);
  await store.dispatch(getListCourses(list));
  const before = marks();
  const uid = String(selectListCourses(store.getState(), list).results[0]?.uid);
  service.faults.add({ path: '/bookmark/', ...refused });
  const change = before[0] ? deleteBookmarkItem : bookmarkItem;
  const answer = store.dispatch(change(uid, COURSE, goal.uid, bookmarkListCourseItem(list, uid)));
  expect(marks()).toEqual([!before[0], ...before.slice(1)]);
  expect(await answer).toBeUndefined();
  expect(marks()).toEqual(before);
});

it.each<[string, 'lost' | number, (dispatch: Dispatch) => unknown]>([
  ['like', 'lost', (dispatch) => dispatch(toggleThumbUpStory('STORY', false, 1))],
  ['save', 'lost', (dispatch) => dispatch(bookmarkItem('COURSE', COURSE))],
  ['save', 409, (dispatch) => dispatch(bookmarkItem('COURSE', COURSE))],
  ['follow', 'lost', (dispatch) => dispatch(setFollowing('meeraraghavan', true, true))],
])('says once that a %s was undone after the answer %s', async (_, answer, send) => {
  const { store, service } = createTestStore();
  service.faults.add({ answer });
  await send(store.dispatch);
  expect(store.getState().error.api_error?.message).toBe(DEFAULT_FAILURE);
  expect(hostCalls.map(({ name }) => name)).not.toContain('Activity.showError');
});
