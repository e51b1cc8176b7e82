import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import { clearLearnerState } from '../middleware/learnerChange';
import { addStory, savePollQuestion } from './educatorFeed';
import { createNewList, writeDedication } from './profile';
import { addComment, addReply, storyComments } from './stories';

const { educator, learners, runningCourse } = fixtures;
const author = learners.atCentre.uid;
const TOMORROW = Date.now() + 86_400_000;
const storyId = `UPD${runningCourse.uid}-4`;

const comment = () => addComment({ storyId, text: 'Thanks', author });
const WRITES = [
  ['a comment', comment],
  ['a reply', () => addReply({ commentId: `${storyId}C1`, text: 'Thanks', author })],
  ['a post', () => addStory(author, ' Library at six?', 0)],
  ['a scheduled post', () => addStory(author, 'Library at six?', 0, undefined, TOMORROW)],
  ['a list', () => createNewList('Optics')],
  ['a dedication', () => writeDedication('Thank you for everything', educator.username, 40)],
] as const;

function setUp() {
  const { store, service } = createTestStore({ learner: 'atCentre' });
  const posts = () => service.requests.filter(({ method }) => method === 'POST').length;
  return { ...store, faults: service.faults, posts };
}

it.each(WRITES)('sends %s only once if its response is lost', async (_, write) => {
  const { dispatch, faults, posts } = setUp();
  faults.add({ response: 'cut', times: 1 });
  expect(await dispatch(write())).toBeDefined();
  expect(posts()).toBe(1);
});

it.each(WRITES)('doesn’t duplicate %s that is sent again after a dead connection', async (_, write) => {
  const { dispatch, faults, posts } = setUp();
  faults.add({ response: 'cut', times: 1 });
  faults.add({ response: 'lost' });
  expect(await dispatch(write())).toBeUndefined();
  faults.clear();
  // As after a restart of the app.
  clearLearnerState();
  expect(await dispatch(write())).toBeDefined();
  expect(posts()).toBe(1);
});

it('lists a comment once that was loaded before it was confirmed', async () => {
  const { dispatch, faults, getState } = setUp();
  faults.add({ response: 'cut', times: 1 });
  faults.add({ response: 'lost', times: 1 });
  await dispatch(comment());
  await dispatch(storyComments.refresh(storyId));
  await dispatch(comment());
  const { results } = storyComments.select(getState(), storyId);
  expect(results.filter(({ text }) => text === 'Thanks')).toHaveLength(1);
});

it('doesn’t mistake an earlier comment or post, or another author’s, for one that never arrived', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { dispatch, faults } = setUp();
  const poll = await dispatch(savePollQuestion([{ question: 'When?', answers: ['At six', 'At seven'] }]));
  for (const write of [comment, () => addStory(author, '', 13, poll?.data)]) {
    expect(await dispatch(write())).toBeDefined();
    vi.setSystemTime(Date.now() + 60_000);
    faults.add({ response: 'lost', times: 1 });
    expect(await dispatch(write())).toBeUndefined();
    expect(await dispatch(write())).toBeDefined();
  }
  await dispatch(comment());
  faults.add({ response: 'lost', times: 1 });
  expect(await dispatch(addComment({ storyId, text: 'Thanks', author: 'other' }))).toBeUndefined();
});
