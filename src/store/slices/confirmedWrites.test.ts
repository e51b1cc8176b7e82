/*
 * Tests that a write whose response is lost is neither sent twice nor reported as done without
 * proof. Each test builds a store on a sample service, makes requests fail through faults, and
 * checks what the write returns, how many POST requests went out or which rows are listed. Some
 * clear the learner's state between two attempts to stand for a restart.
 */
import { loadDraft } from '@kovani/app/services/drafts';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import { clearLearnerState } from '../middleware/learnerChange';
import { writeDraft } from './drafts';
import { addStory, postDraftId, publishPoll, savePollQuestion } from './educatorFeed';
import { addComment, storyComments } from './stories';

const { learners, runningCourse } = fixtures;
const author = learners.atCentre.uid;
const storyId = `UPD${runningCourse.uid}-4`;

const comment = () => addComment({ storyId, text: 'Thanks', author });
function setUp() {
  const { store, service } = createTestStore({ learner: 'atCentre' });
  // A function, not a number, since the list of requests grows while a test runs.
  const posts = () => service.requests.filter(({ method }) => method === 'POST').length;
  return { ...store, faults: service.faults, posts };
}

it('doesn’t duplicate a scheduled post that is sent again after a dead connection and a restart', async () => {
  const { dispatch, faults, posts } = setUp();
  // Computed once, so that both calls of post() carry the same time; a second Date.now() could
  // make the repeat look like another post.
  const tomorrow = Date.now() + 86_400_000;
  const post = () => addStory(author, ' Library at six?', 0, undefined, tomorrow);
  faults.add({ response: 'cut', times: 1 });
  faults.add({ response: 'lost' });
  expect(await dispatch(post())).toBeUndefined();
  faults.clear();
  // The memory's state goes with the app.
  clearLearnerState();
  expect(await dispatch(post())).toBeDefined();
  // One POST for two dispatches: the second attempt must recognise the post that the first one
  // delivered.
  expect(posts()).toBe(1);
});

it('publishes a poll once, although the app ended before the response', async () => {
  const { dispatch, faults, posts } = setUp();
  const draftId = postDraftId(author);
  const questions = [{ question: 'When?', answers: ['At six', 'At seven'] }];
  dispatch(writeDraft(draftId, { questions }));
  // The path limits both faults to stories, so that saving the poll question isn't disturbed.
  faults.add({ path: 'stories', response: 'cut', times: 1 });
  faults.add({ path: 'stories', response: 'lost' });
  expect(await dispatch(publishPoll(author))).toBe(false);
  faults.clear();
  // Includes the POST of the question as well as that of the post, so the test compares with this
  // count instead of a fixed number.
  const published = posts();
  clearLearnerState();
  // What was in the memory gives way to what the phone has kept.
  const kept = await loadDraft(draftId);
  dispatch(writeDraft(draftId, kept ?? {}));
  expect(await dispatch(publishPoll(author))).toBe(true);
  expect(posts()).toBe(published);
});

it('publishes no post for a poll whose uid didn’t come', async () => {
  const { dispatch, faults, posts } = setUp();
  const questions = [{ question: 'When?', answers: ['At six', 'At seven'] }];
  dispatch(writeDraft(postDraftId(author), { questions }));
  faults.add({ response: 'nothing' });
  expect(await dispatch(publishPoll(author))).toBe(false);
  // The one POST is the poll's; a post without the poll's uid must not follow it.
  expect(posts()).toBe(1);
});

it('lists a comment once that was loaded before it was confirmed', async () => {
  const { dispatch, faults, getState } = setUp();
  faults.add({ response: 'cut', times: 1 });
  faults.add({ response: 'lost', times: 1 });
  await dispatch(comment());
  // Brings the comment into the list from the service before the second dispatch confirms it, so
  // both steps could add the row.
  await dispatch(storyComments.refresh(storyId));
  await dispatch(comment());
  const { results } = storyComments.select(getState(), storyId);
  expect(results.filter(({ text }) => text === 'Thanks')).toHaveLength(1);
});

it('doesn’t mistake an earlier comment or post, or another author’s, for one that never arrived', async () => {
  // Only Date is faked, so promises and timers run on as usual while the test moves the clock.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { dispatch, faults } = setUp();
  const poll = await dispatch(savePollQuestion([{ question: 'When?', answers: ['At six', 'At seven'] }]));
  for (const write of [comment, () => addStory(author, '', 13, poll?.data)]) {
    expect(await dispatch(write())).toBeDefined();
    // A minute later the same write counts as a new one, though author and content are equal. The
    // earlier copy must not pass for proof, so the lost attempt gives undefined, and the third,
    // with the fault used up, succeeds.
    vi.setSystemTime(Date.now() + 60_000);
    faults.add({ response: 'lost', times: 1 });
    expect(await dispatch(write())).toBeUndefined();
    expect(await dispatch(write())).toBeDefined();
  }
  await dispatch(comment());
  faults.add({ response: 'lost', times: 1 });
  // Story and text are the same but the author is another, so the comment just stored is no proof
  // either.
  expect(await dispatch(addComment({ storyId, text: 'Thanks', author: 'other' }))).toBeUndefined();
});
