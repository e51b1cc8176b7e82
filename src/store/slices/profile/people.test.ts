/*
 * Checks that profile requests fill the state and that refusals reach the learner in the right
 * place. Tables run many actions through the same assertions, each with a new store. Most tests
 * use the sample service, whose faults can be set to refuse requests; those about reading odd
 * responses give the store a `fetch` with a fixed answer instead. Successful requests resolve to a
 * value and refused ones to undefined, which the assertions rely on.
 */
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import type { RequestAction, Thunk } from '../../requestAction';
import { createAppStore } from '../../store';
import { removeCourseFromThisList } from '../lists';
import * as profile from '.';

const { goal, educator, learners } = fixtures;
const { username } = learners.subscribed;

// Each row names a field of the profile state and the request that must fill it. A new request
// needs just one more row.
it.each<[string, RequestAction]>([
  ['overview', profile.loadUserBasicInfo(educator.username, goal.uid)],
  ['users', profile.getProfileData(educator.username)],
  ['statistics', profile.loadUserStatsInfo(username)],
  ['educatorProfileTabs', profile.fetchEducatorProfileTabs(educator.username, goal.uid, educator.uid)],
  ['zelraCourses', profile.fetchEducatorZelraCourses(educator.username, goal.uid)],
  ['educatorLiveClass', profile.fetchEducatorLiveClass(educator.username)],
  ['educatorSyllabus', profile.fetchEducatorSyllabus(goal.uid, educator.uid, educator.username)],
  ['dpp', profile.fetchEducatorPracticeCards(educator.username)],
  ['similarEducators', profile.loadSimilarEducators(educator.username)],
  ['relatedCommunitiesInfo', profile.fetchRelatedCommunitiesInfo(educator.uid)],
  ['learnerAchievements', profile.fetchLearnerAchievements(username)],
  ['learnerMilestoneStatistics', profile.getLearnerMilestoneStatistics(username)],
  ['milestones', profile.getMilestonesUnlocked()],
  ['dailyTaskHistory', profile.fetchDailyTaskHistory()],
  ['gamificationUserStats', profile.fetchGamificationUserStats()],
  ['progress', profile.fetchWatchTimeProgress()],
  ['myRank', profile.getMyRank(goal.uid)],
])('fills %s', async (field, request) => {
  const { store } = createTestStore();
  // Kept to compare by reference, since a field that was filled holds another value afterwards.
  const before = store.getState().profile;
  expect(await store.dispatch(request)).toBeDefined();
  // A changed field counts only if it has content. `Object` lets null and plain values pass
  // through `Object.keys`, so null, numbers and empty objects count as not filled.
  const filled = Object.entries(store.getState().profile).filter(
    ([name, value]) => value !== Reflect.get(before, name) && Object.keys(Object(value)).length > 0,
  );
  // Other fields may change too, so the test asks for this one among them.
  expect(filled.map(([name]) => name)).toContain(field);
});

it('counts only whole minutes of the time watched', async () => {
  const { dispatch } = createAppStore({ fetch: async () => Response.json({ total_watch_seconds: 119 }) });
  // 119 seconds are 1 minute and 59 seconds, so the total must be 1 and not be rounded up to 2.
  expect((await dispatch(profile.fetchWatchTimeProgress()))?.data.total).toBe(1);
});

it('keeps an educator’s goal whose first course doesn’t name it, and batch groups without an id', async () => {
  const value = { uid: 'CRS', name: 'Optics' };
  // Just the second course names its goal, so reading the first alone would find none.
  const courses = [{ value }, { value: { ...value, programme: { goal_uid: 'GOAL' } } }];
  const response = {
    goals: [{ id: 'zelra', courses }],
    batch_groups: { batch_groups: [{ name: 'NEET 2027' }] },
  };
  const { dispatch } = createAppStore({ fetch: async () => Response.json(response) });
  const loaded = await dispatch(profile.fetchEducatorZelraCourses(educator.username, goal.uid));
  // The empty object stands for a batch group of which nothing is checked except that it is there:
  // the match compares the number of elements.
  expect(loaded?.data).toMatchObject({ goals: [{ goalUid: 'GOAL' }], batchGroups: [{}] });
});

it('fills an educator’s lists', async () => {
  const { store } = createTestStore();
  await store.dispatch(profile.educatorLists.load(educator.uid, educator.username));
  // The lists are loaded with both uid and username but selected by username alone. Any number
  // will do, so the test doesn't depend on how many lists the sample has.
  expect(profile.selectEducatorLists(store.getState(), educator.username).total).toEqual(expect.any(Number));
});

it('lets the host show why an educator can’t be followed', async () => {
  const { store, service } = createTestStore();
  const message = () => store.getState().error.api_error?.message;
  // Filters the recorded calls again each time, so calls made after this line are seen.
  const hostErrors = () => hostCalls.filter(({ name }) => name === 'Activity.showError');
  const reason = 'This failure was asked for';
  // Without a path, the fault applies to all three requests below.
  service.faults.add({ response: 400 });
  // Unfollowing leaves the reason in the store, even with the last argument true.
  await store.dispatch(profile.toggleFollowUser(educator.username, 'unfollow', true));
  expect([message(), hostErrors()]).toEqual([reason, []]);
  await store.dispatch(profile.toggleFollowUser(username, 'follow', false));
  expect([message(), hostErrors()]).toEqual([reason, []]);
  // Following with the last argument true is the one case in which the host shows the reason. The
  // store's message must be gone by then, or the learner would see the failure twice.
  await store.dispatch(profile.toggleFollowUser(educator.username, 'follow', true));
  expect([message(), hostErrors()]).toMatchObject([undefined, [{ args: ['', reason, ''] }]]);
});

// `never` as the state lets thunks that expect different root states share one table.
it.each<[string, RequestAction | Thunk<unknown, never>]>([
  ['to create a list', profile.createNewList('Optics')],
  ['to take a course out of a list', removeCourseFromThisList('LIST', 'COURSE')],
  ['to drop a course from continue watching', profile.discontinue('COURSE')],
  ['a report', profile.reportIssue('11', 'STORY', 'Only advertisements', 'SPAM')],
  ['a dedication', profile.writeDedication('Thank you for everything', educator.username, 40)],
])('shows why the server refused %s', async (_, action) => {
  const { store, service } = createTestStore();
  service.faults.add({ response: 400 });
  // A refusal doesn't throw: callers get undefined and find the reason in the store.
  expect(await store.dispatch(action)).toBeUndefined();
  expect(store.getState().error.api_error?.message).toBe('This failure was asked for');
});

it('stores why a milestone could not be dedicated twice', async () => {
  const { store } = createTestStore();
  const dedicate = () =>
    store.dispatch(profile.writeDedication('Thank you for everything', educator.username, 40));
  expect(await dedicate()).toBeDefined();
  // No fault is set here, so the sample service itself refuses the second, identical dedication.
  expect(await dedicate()).toBeUndefined();
  // The reason is stored under the milestone's id, 40, so that it can be shown with that
  // milestone.
  expect(store.getState().profile.multipleDedicateErrorState[40]).toMatch(/already/);
});
