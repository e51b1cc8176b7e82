import User from '@kovani/app/models/User';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { readPath, readRecord, readRecords } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectMarked } from '../../marks';
import { successOf } from '../../sliceTools';
import { toggleThumbUpStory } from '../educatorFeed';
import { toggleFollowUser } from '../profile';
import * as userFeed from '.';
import { requests } from './actionTypes';

const { goal } = landmarks;

async function openFeed() {
  const { store, service } = createTestStore();
  const items = () => readRecords(userFeed.selectUserFeed(store.getState(), goal.uid).results);
  const stories = () =>
    items()
      .filter(({ type }) => type === 'story')
      .map(({ data }) => readRecord(data));
  const load = (loadMore = true) => store.dispatch(userFeed.getUserFeed(goal.uid, '', loadMore));
  await load();
  return { ...store, service, items, stories, load, state: () => store.getState().userFeed };
}

it('brings stories of every kind', async () => {
  const { getState, stories, load } = await openFeed();
  while (userFeed.selectUserFeed(getState(), goal.uid).next) await load();
  const { STORY_TYPE_TEXT_ONLY, STORY_TYPE_COURSE, STORY_TYPE_LESSON } = STORY_TYPES;
  const { STORY_TYPE_LIVE, STORY_TYPE_QUIZ, STORY_TYPE_LIST, STORY_TYPE_POLL } = STORY_TYPES;
  expect(new Set(stories().map((story) => story.object_type))).toEqual(
    new Set([
      STORY_TYPE_TEXT_ONLY,
      STORY_TYPE_COURSE,
      STORY_TYPE_LESSON,
      STORY_TYPE_LIVE,
      STORY_TYPE_QUIZ,
      STORY_TYPE_LIST,
      STORY_TYPE_POLL,
    ]),
  );
  expect(
    stories().some((story) => readPath(story, 'object.for_zelra') && readPath(story, 'object.programme')),
  ).toBe(true);
});

it('offers to refresh when the feed has grown, until it is loaded again', async () => {
  const { dispatch, getState, state } = await openFeed();
  const count = state().totalFeedItemCount;
  await dispatch(userFeed.checkToUpdate(goal.uid));
  expect(state()).toMatchObject({ totalFeedItemCount: count, shouldUpdateFeed: false });
  const grown = { goalUid: goal.uid, result: { count: Number(count) + 2 } };
  dispatch({ type: successOf(requests.CHECK_FEED_UPDATE), ...grown });
  expect(state().shouldUpdateFeed).toBe(true);
  await dispatch(userFeed.getUserFeed(goal.uid, '', true, true));
  expect(getState().userFeed).toMatchObject({ totalFeedItemCount: count, shouldUpdateFeed: false });
});

it('takes back a follow, a like and an answer that the server refuses', async () => {
  const { dispatch, service, items, stories, getState } = await openFeed();
  const person = () => {
    const row = items().find(({ type }) => type === 'recommended_educators');
    return selectMarked(getState(), new User(readPath(row, 'data.0')));
  };
  const story = () => readRecord(stories()[0]);
  const shown = () => [
    person().isFollowing,
    story().is_liked,
    story().reactions_count,
    userFeed.selectPollAnswer(getState(), 'Q1'),
  ];
  const before = shown();
  const [wasFollowed, , likes] = before;
  const change = () =>
    Promise.all([
      dispatch(toggleFollowUser(String(person().username), wasFollowed ? 'unfollow' : 'follow', true)),
      dispatch(toggleThumbUpStory(String(story().uid), false, Number(likes) + 1)),
      dispatch(userFeed.submitPollResponse('Q1', 2)),
    ]);
  const after = [!wasFollowed, true, Number(likes) + 1, 2];
  service.faults.add({ answer: 400 });
  const refused = change();
  expect(shown()).toEqual(after);
  await refused;
  expect(shown()).toEqual(before);
  service.faults.clear();
  await change();
  expect(shown()).toEqual(after);
});

it('plays one video at a time', async () => {
  const { dispatch, stories } = await openFeed();
  const [first, second] = stories().map(({ uid }) => String(uid));
  const playing = () =>
    stories()
      .filter(({ play }) => play)
      .map(({ uid, distKey }) => [uid, distKey]);
  dispatch(userFeed.updateDistKeyForFeedItem(String(first), goal.uid, 'key1', true, 'uid1'));
  dispatch(userFeed.updateDistKeyForFeedItem(String(second), goal.uid, 'key2', true, 'uid2'));
  expect(playing()).toEqual([[second, 'key2']]);
  dispatch(userFeed.updateDistKeyForFeedItem(String(second), goal.uid));
  expect(playing()).toEqual([]);
});
