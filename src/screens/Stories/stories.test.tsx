/*
 * Runs the story screens, the store and a sample service together, mostly through what a user sees
 * and taps. Each test opens its own app or store, so posts and faults don't carry over through
 * them. Faults added to `service` make chosen requests fail, and `service.requests` shows what was
 * really sent. The tests follow a change from one screen to the others that show the same story.
 */
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import Course from '@kovani/app/models/course/Course';
import FeedStory from '@kovani/app/models/feed/FeedStory';
import { selectMarked } from '@kovani/app/store/marks';
import { deleteStory, toggleThumbUpStory } from '@kovani/app/store/slices/educatorFeed';
import { addComment, channelStories } from '@kovani/app/store/slices/stories';
import { bookmarkItemWithoutGoal, selectUserFeed, userFeed } from '@kovani/app/store/slices/userFeed';
import { navigation } from '@kovani/sample/kit/navigation';
import { fixtures } from '@kovani/sample/service';
import { storiesOf } from '@kovani/sample/service/world/stories';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { storyRoutes } from './routes';

const { goal, learners, runningCourse } = fixtures;
const welcome = { storyId: `UPD${runningCourse.uid}-4` };

/**
 * `Report` gets an empty page, so a test can follow the navigation there without the real screen.
 */
const openApp = (learner: keyof typeof learners = 'subscribed') =>
  openTestApp({ ...storyRoutes, Report: emptyPage }, createTestStore({ learner }));

/**
 * Returns a list because an editor lower in the stack stays mounted under the one on top. The
 * lower one comes first.
 */
const postTexts = () => screen.getAllByLabelText<HTMLTextAreaElement>('Your post').map(({ value }) => value);

/**
 * Waits for the field to appear, then replaces its whole value in a single change event.
 */
const write = async (label: string, value: string) =>
  fireEvent.change(await screen.findByLabelText(label), { target: { value } });

// The same story is loaded into two lists before it is changed, so each action has to reach both
// copies.
it('shows a like, a save and a comment in the channel and in the home feed', async () => {
  const { store } = createTestStore({ learner: 'new' });
  const story = storiesOf(goal.uid)
    .slice(0, 5)
    .find(({ object_type }) => object_type === 4);
  // Fails with a clear message if the sample data changes, and narrows the type so that
  // `story.object` can be read as a course below.
  if (story?.object_type !== 4) throw new Error('The feed begins without a course');
  const channel = story.author.uid;
  await store.dispatch(channelStories.load(channel));
  await store.dispatch(userFeed.load(goal.uid));
  await store.dispatch(toggleThumbUpStory(story.uid, false, 7));
  await store.dispatch(bookmarkItemWithoutGoal(story.object.uid, 4));
  await store.dispatch(addComment({ storyId: story.uid, text: 'Thanks', author: learners.new.uid }));
  // Collects the story from both lists. The saved state is not on the story itself but among the
  // marks of its course, so it is looked up there and added.
  const shown = [
    ...channelStories.select(store.getState(), channel).results,
    ...selectUserFeed(store.getState(), goal.uid).results,
  ]
    .filter((item) => item instanceof FeedStory)
    .filter(({ uid }) => uid === story.uid)
    .map(({ content, ...rest }) => ({
      ...rest,
      isSaved: content.kind === 'Course' && selectMarked(store.getState(), content.object).isSaved,
    }));
  const changed = { isLiked: true, commentsCount: story.comments_count + 1, isSaved: true };
  // An array in `toMatchObject` must also match in length, so the story has to appear exactly once
  // in each list.
  expect(shown).toMatchObject([changed, changed]);
});

// Calls the handler directly, without a screen, because the name of the request is what matters
// here.
it("saves a story's course by the request of the feeds outside a goal", async () => {
  const { store, service } = createTestStore({ learner: 'subscribed' });
  const { onSavePress } = store.dispatch(
    createStoryActions({ navigation, source: 'Feed', checkSignedIn: () => true }),
  );
  // The course has nothing but its uid. The 4 is the object type by which the first test finds a
  // story about a course.
  onSavePress(new Course({ uid: runningCourse.uid }), 4);
  await waitFor(() =>
    expect(service.requests.map(({ functionName }) => functionName)).toContain(
      'bookmarkItemWithoutGoalUserfeed',
    ),
  );
});

// The spaces around the text must be gone in the request that is sent.
it("sends a comment once, and offers to report only others' comments", async () => {
  const { open, service, store } = await openApp();
  await open('StoryComments', welcome);
  await screen.findByText(/^Welcome to the course/);
  await write('Add a comment', ' See you in class ');
  tap(screen.getByLabelText('Send'));
  // Tapped again without waiting in between, so the second tap comes while the first comment may
  // still be on its way. The expectation below allows one POST.
  tap(screen.getByLabelText('Send'));
  await screen.findByText(learners.subscribed.name);
  expect(
    service.requests.filter(({ url, method }) => method === 'POST' && url.includes('comments')),
  ).toMatchObject([{ body: { text: 'See you in class' } }]);

  // The story's menu comes first.
  tap(screen.getAllByLabelText('More options')[1]);
  // The menu opened above belongs to the first comment, whose uid is that of the story followed by
  // `C1`.
  await tapText('Report');
  await waitFor(() =>
    expect(store.getState().nav.routes.at(-1)?.params).toMatchObject({
      type: '12',
      uid: `${welcome.storyId}C1`,
    }),
  );
});

// The guest can type, and the login prompt comes at sending. The prompt is awaited first, so the
// check for requests is made after the tap has had its effect.
it('asks a guest to log in before commenting', async () => {
  const { open, service } = await openApp('guest');
  await open('StoryComments', welcome);
  await write('Add a comment', 'Hello');
  tap(screen.getByLabelText('Send'));
  await screen.findAllByText(/sign up/i);
  expect(service.requests.filter(({ url, method }) => method === 'POST' && url.includes('comments'))).toEqual(
    [],
  );
});

// A record without a uid gives the page no story to show, so it must end in the failure view and
// not in an endless loader.
it('offers a retry for a post whose record lacks its uid', async () => {
  const { open, service } = await openApp();
  service.faults.add({ response: 'noUids' });
  await open('StoryComments', welcome);
  await screen.findByText('Try Again');
  // Cleared before the retry, which would otherwise get the same broken record.
  service.faults.clear();
  await tapButton('Try Again');
  await screen.findByText(/^Welcome to the course/);
});

// Just the comment requests fail here, so the story is shown while its list of comments offers the
// retry.
it('goes on offering the other comments after the learner has added one', async () => {
  const { open, service } = await openApp();
  service.faults.add({ path: 'comments', response: 500 });
  await open('StoryComments', welcome);
  await screen.findByText('Try Again');
  service.faults.clear();
  await write('Add a comment', 'Thanks for the notes');
  await tapButton('Send');
  // The text field may hold the same words, so the selector leaves out textareas and finds the
  // posted comment alone.
  await screen.findByText('Thanks for the notes', { selector: '[dir]:not(textarea)' });
  // The learner's own comment must not make the list look complete. The retry is still there and
  // brings the others, one of which has two replies.
  await tapButton('Try Again');
  await screen.findByText('2 replies');
  expect(screen.queryByText('Try Again')).toBeNull();
});

// Goes back twice: the first time the text is kept, the second time it is discarded.
it('asks before discarding a draft', async () => {
  const { open, openRoutes } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'Half a thought');
  await tapButton('Back');
  await tapButton('Keep writing');
  expect([screen.queryByText('Discard'), ...postTexts()]).toEqual([null, 'Half a thought']);
  await tapButton('Back');
  await tapText('Discard');
  expect(openRoutes()).not.toContain('CreatePost');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  // Opening the editor again shows that discarding also cleared the stored draft, not just the
  // screen.
  expect(postTexts()).toEqual(['']);
});

// The page has to close by itself, since nothing on it is tapped.
it('closes the comments of a post that its author deleted', async () => {
  const { open, openRoutes, store } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'Library at six?');
  await tapButton('Publish');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  await open('EducatorFeed', { channelId: learners.atCentre.uid });
  await tapButton('Comments, 0');
  await screen.findByText(/^No comments yet/);
  // The deletion is dispatched straight to the store, as if made elsewhere. `act` lets React
  // handle the resulting updates before the routes are checked.
  await act(async () => void (await store.dispatch(deleteStory('STROWN1'))));
  expect(openRoutes()).toEqual(['Main', 'EducatorFeed']);
  await screen.findByText('No posts yet');
});

// Follows one scheduled post from publishing to editing, while a second, unfinished post waits in
// the editor underneath.
it('edits a scheduled post above a new one, and shows the new text everywhere', async () => {
  const { open, store, openRoutes, service } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'Library at six?');
  await tapText('Now');
  // No time was chosen before, so the move to tomorrow starts with the usual 9:00 am that the
  // message below shows.
  await tapText('Tomorrow');
  await tapButton('Publish');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  const state = store.getState();
  // The store's `api_error` also carries this notice of success, so a message there doesn't mean a
  // failure.
  expect(state.error.api_error?.message).toMatch(/^Goes out on .* 9:00 am$/);
  // A scheduled post isn't public yet, so the home feed need not be loaded again, and when it is
  // loaded the post must be absent.
  expect(state.userFeed.shouldUpdateFeed).toBe(false);
  await store.dispatch(userFeed.load(goal.uid));
  expect(selectUserFeed(store.getState(), goal.uid).results).not.toContainEqual(
    expect.objectContaining({ uid: 'STROWN1' }),
  );

  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'Half a thought');
  await tapText('Scheduled posts');
  await screen.findByText(/^Goes out on .* 9:00 am$/);
  await tapButton('More options');
  await tapText('Edit');
  // Two editors are mounted now: the new post below and the scheduled one on top, each with its
  // own text.
  await waitFor(() => expect(postTexts()).toEqual(['Half a thought', 'Library at six?']));
  const fields = screen.getAllByLabelText('Your post');
  // The last field is the editor on top, the one for the scheduled post.
  fireEvent.change(fields.at(-1) as Element, { target: { value: 'Library at seven!' } });
  // Rejects one request, so the first tap on Publish fails and the second succeeds. In between,
  // neither editor may lose its text.
  service.faults.add({ path: 'STROWN1', response: 400, times: 1 });
  await tapButton('Publish');
  await waitFor(() => expect(service.requests.at(-1)?.status).toBe(400));
  expect(postTexts()).toEqual(['Half a thought', 'Library at seven!']);
  await tapButton('Publish');
  await screen.findByText('Library at seven!', { selector: '[dir]' });
  // Publishing closes the upper editor and returns to the scheduled posts, with the editor of the
  // new post still below.
  expect(openRoutes()).toEqual(['Main', 'CreatePost', 'ScheduledPosts']);
  expect(postTexts()).toEqual(['Half a thought']);
});

// The first two answers differ by a trailing space only and so count as one, which is too few for
// a poll.
it('publishes a poll once each question has two answers', async () => {
  const { open, openRoutes, service } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await tapText('Poll');
  await write('Question', 'When shall we meet?');
  await write('Answer 1', 'At six ');
  await write('Answer 2', 'At six');
  await tapButton('Publish');
  await screen.findByText(/two different answers/);
  // The poll is refused on the device. The list is empty altogether, so opening the editor sent
  // nothing either.
  expect(service.requests).toEqual([]);
  await tapText('Add an answer');
  await write('Answer 3', 'At seven');
  await tapButton('Publish');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  await open('EducatorFeed', { channelId: learners.atCentre.uid });
  await screen.findByText('When shall we meet?');
  // Three answers were typed but two are published: "At six " and "At six" become one, and "At
  // seven" follows.
  expect(screen.getAllByRole('radio').map(({ textContent }) => textContent)).toEqual(['At six', 'At seven']);
});

// Post and poll are two drafts in one editor, and publishing one must leave the other as it was.
it('stays open for the post once the poll beside it is published', async () => {
  const { open, openRoutes, store } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'The results are here');
  await tapText('Poll');
  await write('Question', 'When shall we meet?');
  await write('Answer 1', 'At six');
  await write('Answer 2', 'At seven');
  await tapButton('Publish');
  // The editor goes back to the post by itself after the poll is out, with the text typed before.
  expect(await screen.findByLabelText<HTMLInputElement>('Your post')).toHaveProperty(
    'value',
    'The results are here',
  );
  await tapButton('Publish');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  await store.dispatch(channelStories.load(learners.atCentre.uid));
  // The newest story comes first, so the post precedes the poll that was published before it.
  expect(channelStories.select(store.getState(), learners.atCentre.uid).results).toMatchObject([
    { message: 'The results are here' },
    { content: { questions: [{ question: 'When shall we meet?' }] } },
  ]);
});

// The time is valid when it is chosen and must be checked again when Publish is tapped.
it('asks for another time once the chosen one has passed', async () => {
  const { open, service } = await openApp('atCentre');
  await open('CreatePost', { channelId: learners.atCentre.uid });
  await write('Your post', 'Library at six?');
  await tapText('Now');
  await tapText('Tomorrow');
  // Only `Date` is faked, so the timers behind the waiting helpers still run. The clock moves on
  // 48 hours, while 9:00 am tomorrow is at most about 33 hours away.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * 86_400_000 });
  await tapButton('Publish');
  await screen.findByText('This time has passed. Choose another one.');
  expect(service.requests).toEqual([]);
});

// The first attempt is refused and the second tap sends the same reply, without any typing in
// between.
it('keeps a reply until it is posted, and then updates the count', async () => {
  const { open, service } = await openApp();
  await open('StoryComments', welcome);
  await tapText('2 replies');
  await write('Add a reply', 'See the notes of lesson 3');
  service.faults.add({ path: 'replies', response: 400, message: 'Wait a minute', times: 1 });
  // The comments page below is still mounted with a Send button of its own, so the last one
  // belongs to the replies.
  tap(screen.getAllByLabelText('Send').at(-1));
  await screen.findByText('Wait a minute');
  tap(screen.getAllByLabelText('Send').at(-1));
  await screen.findByText('See the notes of lesson 3', { selector: '[dir]:not(textarea)' });
  await tapButton('Back');
  // The page below showed "2 replies" before, and the new count has to reach it through the store.
  await screen.findByText('3 replies');
});
