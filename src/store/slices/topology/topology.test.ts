import { DOWNLOAD_STATES, STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { readFlag, readNumber, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { type ListName, selectList } from '../../lists/paginatorState';
import { toggleFollowUser } from '../profile';
import { bookmarkItem } from '../userFeed';
import * as topology from '.';

const { goal, topicGroup, educator } = landmarks;

function open() {
  const { store, service } = createTestStore();
  const rows = (name: ListName, key = goal.uid) =>
    readRecords(selectList(store.getState(), name, key).results);
  return { ...store, service, rows };
}

const marks = ({ bookmarked, is_saved, saved_count }: UnknownRecord = {}) => [
  readFlag(bookmarked),
  readFlag(is_saved),
  readNumber(saved_count),
];

it('keeps every node that was loaded, also while another one fails', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(topology.getTopologyNodeSelf(goal.uid));
  const first = topology.selectTopologyNode(getState(), goal.uid);
  expect(first).toMatchObject({ name: goal.name, isSorvexAvailable: true, isContestFeatureEnabled: true });

  service.faults.add({ times: 1, answer: 404 });
  const failing = dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(topology.selectIsTopologyLoading(getState())).toBe(true);
  expect(await failing).toBeUndefined();
  expect(topology.selectIsTopologyLoading(getState())).toBe(false);

  await dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(topology.selectTopologyNode(getState(), topicGroup.uid)?.parent?.uid).toBe(goal.uid);
  expect(topology.selectTopologyNode(getState(), goal.uid)).toBe(first);
});

it('asks once for a list that is on its way, and shows each child once', async () => {
  const { dispatch, service, rows } = open();
  const first = dispatch(topology.getTopologyNodeChildren(topicGroup.uid));
  expect(dispatch(topology.getTopologyNodeChildren(topicGroup.uid))).toBeNull();
  await first;
  expect(service.requests).toHaveLength(1);
  const uids = rows('topologyNodeChildren', topicGroup.uid).map(({ uid }) => uid);
  expect(new Set(uids).size).toBe(5);
  expect(uids).toHaveLength(5);
});

it('asks for courses in an order, with every filter encoded', async () => {
  const { dispatch, service } = open();
  await dispatch(topology.getTopologyNodeCourses(goal.uid, false, false, 'highest-svs', ['a', 'b&c'], true));
  expect(service.requests[0]?.address).toMatch(
    /\/courses\/\?sort=highest-svs&version=2&limit=10&filters=a&filters=b%26c$/,
  );
});

it('marks a course in each topic that holds it, and takes the mark back with a refused request', async () => {
  const { dispatch, service, rows } = open();
  await dispatch(topology.getTopologyNodeChildrenCourses(goal.uid));
  const courses = () => rows('topologyNodeChildrenCourses').flatMap(({ courses }) => readRecords(courses));
  const [course] = courses();
  const uid = String(course?.uid);
  const others = courses().slice(1);
  const [isSaved, , saves] = marks(course);
  const turned = [!isSaved, !isSaved, Number(saves) + (isSaved ? -1 : 1)];

  dispatch(topology.bookmarkTopologyNodeChildrenItem(goal.uid, uid, 'ELSEWHERE'));
  expect(marks(courses()[0])).toEqual(marks(course));
  dispatch(topology.bookmarkTopologyNodeChildrenItem(goal.uid, uid));
  expect(marks(courses()[0])).toEqual(turned);
  expect(courses().slice(1)).toEqual(others);
  dispatch(topology.bookmarkTopologyNodeChildrenItem(goal.uid, uid));

  service.faults.add({ times: 1, answer: 400 });
  const mark = topology.bookmarkTopologyNodeChildrenItem(goal.uid, uid);
  await dispatch(bookmarkItem(uid, STORY_TYPES.STORY_TYPE_COURSE, '', mark));
  expect(marks(courses()[0])).toEqual([false, false, isSaved ? Number(saves) - 1 : saves]);
});

it('saves a list in both of its marks', async () => {
  const { dispatch, rows } = open();
  await dispatch(topology.getTopologyNodeLists(goal.uid));
  const [list] = rows('topologyNodeLists');
  const [wasSaved, , saves] = marks(list);
  for (const isSaved of [!wasSaved, !wasSaved, wasSaved]) {
    dispatch(topology.bookmarkTopologyListItem(goal.uid, String(list?.uid), Boolean(isSaved)));
    const change = isSaved === wasSaved ? 0 : isSaved ? 1 : -1;
    expect(marks(rows('topologyNodeLists')[0])).toEqual([isSaved, isSaved, Number(saves) + change]);
  }
});

it('follows an educator in every leaderboard', async () => {
  const { dispatch, rows } = open();
  await dispatch(topology.getGoalwiseEducatorLeaderboard(goal.uid, true, true));
  const isFollowed = () =>
    rows('educatorLeaderboard').flatMap(({ user }) => {
      const { username, is_following } = user as UnknownRecord;
      return username === educator.username ? [is_following] : [];
    });
  const [before] = isFollowed();
  dispatch(topology.updateFollowUserFromEventBus(educator.username, goal.uid));
  expect(isFollowed()).toEqual([!before]);
  await dispatch(toggleFollowUser(educator.username, before ? 'follow' : 'unfollow'));
  expect(isFollowed()).toEqual([before]);
});

it('shows the phone’s downloads of a course, and follows them', async () => {
  const { dispatch, rows } = open();
  await dispatch(topology.getTopologyNodeCourses(goal.uid));
  const key = topology.nodeCoursesKey(goal.uid);
  const uid = String(rows('topologyNodeCourses', key)[2]?.uid);
  const downloads = { [uid]: { uid, name: 'Old name', downloadedCount: 1, lessons_downloaded: 1 } };
  await dispatch(topology.getTopologyNodeCourses(goal.uid, true, true, undefined, [], true, downloads));
  const course = () => rows('topologyNodeCourses', key)[2];
  expect(course()).toMatchObject({ downloadedCount: 1 });
  expect(course()?.name).not.toBe('Old name');

  const others = rows('topologyNodeCourses', key).filter((row) => row !== course());
  const { QUEUED, NOT_DOWNLOADED } = DOWNLOAD_STATES;
  dispatch(topology.updateLessonDownloadStatusInTopologyNodeCourses(uid, 'L', QUEUED, NOT_DOWNLOADED, key));
  expect(course()).toMatchObject({ downloadedCount: 2, lessons_queued: 1, lessons_downloaded: 1 });
  expect(rows('topologyNodeCourses', key).filter((row) => row !== course())).toEqual(others);
});
