/*
 * Runs the feed slice against the sample service through a test store, covering loading, the
 * refresh offer, optimistic changes that are undone on refusal, and inline video. Each test begins
 * with `openFeed`, which creates a store of its own and waits for the first load, so no test
 * depends on another.
 */
import FeedStory from '@kovani/app/models/feed/FeedStory';
import { fixtures } from '@kovani/sample/service/fixtures';
import { postsOf } from '@kovani/sample/service/world/posts';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectMarked } from '../../marks';
import { toggleThumbUpStory } from '../educatorFeed';
import { toggleFollowUser } from '../profile';
import * as userFeed from '.';

const { goal } = fixtures;

async function openFeed() {
  const { store, service } = createTestStore();
  // `items`, `stories` and `state` are functions so that each call reads the store anew; a value
  // taken once would be out of date after the next dispatch.
  const items = () => userFeed.selectUserFeed(store.getState(), goal.uid).results;
  const stories = () => items().filter((item) => item instanceof FeedStory);
  const load = (loadMore = true) => store.dispatch(userFeed.getUserFeed(goal.uid, '', loadMore));
  await load();
  return { ...store, service, items, stories, load, state: () => store.getState().userFeed };
}

it('loads stories of every kind', async () => {
  const { getState, stories, load } = await openFeed();
  // One page needn't contain every kind of story, so this loads on until the list has no next
  // page.
  while (userFeed.selectUserFeed(getState(), goal.uid).next) await load();
  expect(new Set(stories().map(({ content }) => content.kind))).toEqual(
    new Set(['Text', 'Course', 'Programme', 'Lesson', 'Live', 'Quiz', 'List', 'Poll']),
  );
});

it('offers to refresh when the number of posts has changed, until the feed is loaded again', async () => {
  const { dispatch, service, stories, state } = await openFeed();
  const count = state().totalFeedItemCount;
  // Nothing has changed on the server yet, so this check must find the total known from the load
  // and make no offer.
  await dispatch(userFeed.checkToUpdate(goal.uid));
  expect(state()).toMatchObject({ totalFeedItemCount: count, shouldUpdateFeed: false });
  // Deletes a post in the service's own data without any action, so the store can learn of it only
  // through the next count.
  postsOf(service.world).deleted.add(stories()[0]?.uid ?? '');
  await dispatch(userFeed.checkToUpdate(goal.uid));
  expect(state().shouldUpdateFeed).toBe(true);
  // The reducer keeps an offer once made, even if a later count for the same goal equals the known
  // total. Loading the feed again is what withdraws it here.
  await dispatch(userFeed.getUserFeed(goal.uid, '', true, true));
  expect(state().shouldUpdateFeed).toBe(false);
});

it('undoes a follow, a like and a poll answer that the server refuses', async () => {
  const { dispatch, service, items, stories, getState } = await openFeed();
  const [educator] = items().flatMap((item) => ('educators' in item ? item.educators : []));
  const [liked] = stories();
  if (!educator?.username || !liked) throw new Error('The feed lacks an educator or a story');
  const { username } = educator;
  const shown = () => [
    selectMarked(getState(), educator).isFollowing,
    stories()[0]?.isLiked,
    stories()[0]?.reactionsCount,
    userFeed.selectPollAnswer(getState(), 'Q1'),
  ];
  const before = shown();
  // The follow state and the like count are read once, before any change, so both runs of `change`
  // send the same values and `after` fits both.
  const wasFollowed = educator.isFollowing;
  const likes = liked.reactionsCount;
  const change = () =>
    Promise.all([
      dispatch(toggleFollowUser(username, wasFollowed ? 'unfollow' : 'follow', true)),
      dispatch(toggleThumbUpStory(liked.uid, false, likes + 1)),
      dispatch(userFeed.submitPollResponse('Q1', 2)),
    ]);
  const after = [!wasFollowed, true, likes + 1, 2];
  service.faults.add({ response: 400 });
  // Not awaited yet, because the new values must show while the requests are still under way. The
  // old ones must be back once all three have been refused.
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
  const [first = '', second = ''] = stories().map(({ uid }) => uid);
  const playing = () =>
    stories()
      .filter(({ play }) => play)
      .map(({ uid, distKey }) => [uid, distKey]);
  dispatch(userFeed.updateDistKeyForFeedItem(first, goal.uid, 'key1', true, 'uid1'));
  dispatch(userFeed.updateDistKeyForFeedItem(second, goal.uid, 'key2', true, 'uid2'));
  expect(playing()).toEqual([[second, 'key2']]);
  // With no video passed, `distKey` is undefined and `play` is false, so nothing plays afterwards
  // whether or not a story matches the uid.
  dispatch(userFeed.updateDistKeyForFeedItem('', goal.uid));
  expect(playing()).toEqual([]);
});
