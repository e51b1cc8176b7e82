import { savePath, unsavePath } from '@kovani/app/services/endpoints/library';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import { selectMarked } from '../marks';
import type { Dispatch } from '../requestAction';
import { listCourses } from '../slices/lists';
import { setFollowing } from '../slices/profile';
import { addToSavedList, ENTITY_TYPE_QUESTION, removeFromSavedList } from '../slices/save';
import { bookmarkItem, deleteBookmarkItem } from '../slices/userFeed';

const LIST = 'LST0000001';
const COURSE = STORY_TYPES.STORY_TYPE_COURSE;

/** An open list with a course that the learner hasn't saved. */
async function openList() {
  const { store, service } = createTestStore();
  await store.dispatch(listCourses.load(LIST));
  const { results } = listCourses.select(store.getState(), LIST);
  const { uid = '', saveCount } = results.find(({ isSaved }) => !isSaved) ?? {};
  const course = () =>
    selectMarked(
      store.getState(),
      results.find((each) => each.uid === uid),
    );
  return { ...store, service, uid, saveCount, course, isSaved: () => course()?.isSaved };
}

const refused = { response: 400, times: 1 };

it.each([
  ['the first, then the second', { ...refused, delay: 5 }, { ...refused, delay: 30 }, false],
  ['the second, then the first', { ...refused, delay: 30 }, { ...refused, delay: 5 }, false],
  ['only the first', { ...refused, delay: 5 }, { delay: 30, times: 1 }, false],
  ['only the second', { delay: 5, times: 1 }, { ...refused, delay: 30 }, true],
  ['only the second, while the first still runs', { delay: 30, times: 1 }, { ...refused, delay: 5 }, true],
])(
  'matches the server after quickly saving and unsaving, if it refuses %s',
  async (_, first, second, saved) => {
    const { dispatch, service, uid, saveCount, course, isSaved } = await openList();
    service.faults.add({ path: '/bookmark/delete/', ...second });
    service.faults.add({ path: '/bookmark/', ...first });
    const saving = dispatch(bookmarkItem(uid, COURSE));
    expect(isSaved()).toBe(true);
    const unsaving = dispatch(deleteBookmarkItem(uid, COURSE));
    expect(isSaved()).toBe(false);
    await Promise.all([saving, unsaving]);
    expect(isSaved()).toBe(saved);
    expect(course()?.saveCount).toBe(Number(saveCount) + Number(saved));
  },
);

it('keeps a change after the phone’s clock was put back', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { dispatch, uid, isSaved } = await openList();
  vi.setSystemTime(Date.now() - 2 * 3_600_000);
  await dispatch(bookmarkItem(uid, COURSE));
  expect(isSaved()).toBe(true);
});

it('sends quick changes of the same item in order, even if the first is slow', async () => {
  const { store, service } = createTestStore();
  const question = { object_uid: 'QST1', entity_type: ENTITY_TYPE_QUESTION };
  service.faults.add({ path: savePath(), delay: 40, times: 1 });
  const saving = store.dispatch(addToSavedList(question));
  const unsaving = store.dispatch(removeFromSavedList(question));
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(service.requests).toHaveLength(1);
  await Promise.all([saving, unsaving]);
  expect(service.requests.map(({ url }) => url)).toEqual([
    expect.stringContaining(savePath()),
    expect.stringContaining(unsavePath()),
  ]);
});

it.each<[string, 'lost' | number, string, (dispatch: Dispatch) => unknown]>([
  ['save', 'lost', CONNECTION_FAILURE, (dispatch) => dispatch(bookmarkItem('COURSE', COURSE))],
  ['save', 409, 'This failure was asked for', (dispatch) => dispatch(bookmarkItem('COURSE', COURSE))],
  ['follow', 'lost', CONNECTION_FAILURE, (dispatch) => dispatch(setFollowing('meeraraghavan', true, true))],
])('shows once why a %s was undone after the response %s', async (_, failure, reason, send) => {
  const { store, service } = createTestStore();
  service.faults.add({ response: failure });
  await send(store.dispatch);
  expect(store.getState().error.api_error?.message).toBe(reason);
  expect(hostCalls.map(({ name }) => name)).not.toContain('Activity.showError');
});
