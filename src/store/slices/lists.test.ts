import { EVENT_BUS_LIST_SAVE, eventBus } from '@kovani/app/services/eventBus';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectMarked } from '../marks';
import * as lists from './lists';
import * as profile from './profile';

const { freeCourse } = fixtures;

it('creates a list, adds courses, and restores a course whose removal fails', async () => {
  const { store, service } = createTestStore();
  const { dispatch, getState } = store;
  const courses = (uid: string) =>
    lists.listCourses.select(getState(), uid).results.map((course) => course.uid);
  const list = (await dispatch(profile.createNewList(' Für die Bahn / 50% ')))?.data;
  if (!list) throw new Error('The list was not created');
  expect(list).toMatchObject({ name: 'Für die Bahn / 50%', courseCount: 0 });
  for (const uid of [freeCourse.uid, 'FRE0000003', 'FRE0000005']) {
    await dispatch(profile.addOrRemoveCourseFromList(list, uid));
  }
  await dispatch(lists.getListDetail(list.uid));
  await dispatch(lists.listCourses.load(list.uid));
  const all = courses(list.uid);
  expect(all).toHaveLength(3);

  service.faults.add({ path: 'remove_course', response: 400, times: 1 });
  const refused = dispatch(lists.removeCourseFromThisList(list.uid, 'FRE0000003'));
  expect(courses(list.uid)).toEqual([all[0], all[2]]);
  await refused;
  expect(courses(list.uid)).toEqual(all);
  await dispatch(lists.removeCourseFromThisList(list.uid, 'FRE0000003'));
  expect(courses(list.uid)).toEqual([all[0], all[2]]);
  expect(lists.selectListDetail(getState(), list.uid)?.courseCount).toBe(2);
});

it('updates at once whether a list contains a course, and undoes it on failure', async () => {
  const { store, service } = createTestStore();
  const list = () => {
    const [first] = profile.createdLists.select(store.getState(), freeCourse.uid).results;
    if (!first) throw new Error('The learner has no lists');
    return first;
  };
  await store.dispatch(profile.createdLists.load(freeCourse.uid));
  const before = list().courseExists;
  const change = () => {
    return store.dispatch(profile.addOrRemoveCourseFromList(list(), freeCourse.uid));
  };
  service.faults.add({ path: '_course/', response: 500, times: 1 });
  const refused = change();
  expect(list().courseExists).toBe(!before);
  await refused;
  expect(list().courseExists).toBe(before);
  await change();
  expect(list().courseExists).toBe(!before);
});

it('shows a new list even if the course could not be added to it', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ path: 'add_course', response: 400, times: 1 });
  const outcome = await store.dispatch(profile.createListWithCourse('Optics', freeCourse.uid));
  expect(outcome).toEqual({ isCreated: true, isAdded: false });
  expect(profile.createdLists.select(store.getState(), freeCourse.uid).results[0]).toMatchObject({
    name: 'Optics',
    courseExists: false,
  });
});

it('saves a list and reloads the library, but only after the server’s response', async () => {
  const { store, service } = createTestStore();
  const uid = 'LST0000012';
  const heard: unknown[] = [];
  const subscription = eventBus.subscribe(EVENT_BUS_LIST_SAVE, (...values) => heard.push(values));
  const list = () => selectMarked(store.getState(), lists.selectListDetail(store.getState(), uid));
  await store.dispatch(lists.getListDetail(uid));
  const { saveCount = 0, isSaved = true } = list() ?? {};
  expect(isSaved).toBe(false);

  service.faults.add({ path: '/save/', response: 400, times: 1 });
  const refused = store.dispatch(lists.saveList(uid, false));
  expect(list()).toMatchObject({ isSaved: true, saveCount: saveCount + 1 });
  await refused;
  expect(list()).toMatchObject({ isSaved: false, saveCount });
  await store.dispatch(lists.saveList(uid, false));
  subscription.remove();
  expect(heard).toEqual([[uid]]);
  await store.dispatch(profile.library.load(8));
  expect(profile.selectLibraryLists(store.getState()).results[0]?.uid).toBe(uid);
});

it.each([
  [{ is_saved: true, bookmarked: false }, true],
  [{ is_saved: false, bookmarked: true }, false],
])('reads from %j that a list is saved: %s', (record, isSaved) => {
  expect(lists.getListDetail('L').typed.read(record).isSaved).toBe(isSaved);
});

it('flips the saved flag of a list record, without changing the record', () => {
  const details = { L1: { name: 'Optics', is_saved: true } };
  expect(lists.updateListDetail(details, { listId: 'L1' })).toEqual({
    L1: { name: 'Optics', is_saved: false },
  });
  expect(details.L1.is_saved).toBe(true);
  expect(lists.updateListDetail(details, { listId: 'L2' })).toBe(details);
});
