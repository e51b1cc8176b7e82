/*
 * Tests the publish button inside a test app, from the press to the requests, the open routes and
 * the message shown. An empty page stands in for the editor, with the button in its header. So
 * openEditor writes the composed draft directly to the store and returns helpers for pressing and
 * for looking at the results. A route list of only 'Main' means that the editor has closed.
 */
import type { RouteParams } from '@kovani/app/router/types';
import { writeDraft } from '@kovani/app/store/slices/drafts';
import { addStory, postDraftId, setChannelDetails } from '@kovani/app/store/slices/educatorFeed';
import { fixtures } from '@kovani/sample/service/fixtures';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { PostSendButton } from './PostSendButton';

/**
 * The uid expected in the request paths. The route and the draft ids use 'asha' instead, and
 * setChannelDetails connects the two.
 */
const OWN_CHANNEL = fixtures.learners.atCentre.uid;

/**
 * The channel details and the draft are in the store before the page opens, so the button finds
 * them at its first render. Its poll check always passes here, which leaves the editor's own check
 * out of these tests.
 */
async function openEditor(params: RouteParams, composed: Parameters<typeof writeDraft>[1], isPoll = false) {
  const app = await openTestApp(
    {
      CreatePost: {
        ...emptyPage,
        navigationOptions: ({ navigation }) => ({
          headerRight: (
            <PostSendButton
              channelId="asha"
              navigation={navigation}
              checkValidPost={() => true}
              content={isPoll ? 'poll' : 'post'}
            />
          ),
        }),
      },
    },
    createTestStore({ learner: 'atCentre' }),
  );
  app.store.dispatch(setChannelDetails('asha', { uid: OWN_CHANNEL }));
  app.store.dispatch(writeDraft(postDraftId('asha'), composed));
  await app.open('CreatePost', params);
  const publish = () => fireEvent.click(screen.getByRole('button', { name: 'Publish' }));
  // Shortens each request to its method and the path after the last '/feed', as in 'POST /polls/'.
  const sent = () =>
    app.service.requests.map(({ method, url }) => `${method} ${url.replace(/^.*\/feed/, '')}`);
  return { ...app, publish, sent, message: () => app.store.getState().error.api_error?.message };
}

it('publishes a post once, however often the button is pressed', async () => {
  const { publish, sent, message, openRoutes } = await openEditor({}, { text: 'New class today' });
  publish();
  // The second press comes before the first request can have been answered.
  publish();
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(sent()).toEqual([`POST /channels/${OWN_CHANNEL}/stories/`]);
  expect(message()).toBe('Story created successfully');
});

it('changes the text of a published post', async () => {
  const params = { editPost: true, story: { uid: 'STROWN1' } };
  const { publish, sent, openRoutes, store } = await openEditor(params, {});
  // The story has to exist in the service before it can be changed. Its draft id includes the
  // story uid, unlike that of a new post.
  await act(async () => {
    await store.dispatch(addStory(OWN_CHANNEL, 'Old text', 0));
    store.dispatch(writeDraft(postDraftId('asha', 'STROWN1'), { text: 'New text' }));
  });
  publish();
  await expect.poll(openRoutes).toEqual(['Main']);
  // The first request is the one by which addStory created the story.
  expect(sent().slice(1)).toEqual(['PATCH /stories/STROWN1/']);
});

it('sends no empty post', async () => {
  const { publish, sent } = await openEditor({}, { text: ' \n ' });
  // The async act lets pending work finish, so that a request sent slightly late would still be
  // noticed.
  await act(async () => publish());
  expect(sent()).toEqual([]);
});

it('saves a poll only once when publishing its story is retried', async () => {
  const { publish, sent, message, openRoutes, service } = await openEditor(
    {},
    { questions: [{ question: '2 + 2?', answers: ['3', '4'] }] },
    true,
  );
  // Fails a single request to the stories path. The poll is saved before that, and the retry meets
  // no fault.
  service.faults.add({ path: 'stories', response: 500, times: 1 });
  publish();
  await expect.poll(message).toMatch(/^Something went wrong/);
  expect(openRoutes()).toEqual(['Main', 'CreatePost']);
  publish();
  await expect.poll(openRoutes).toEqual(['Main']);
  const story = `POST /channels/${OWN_CHANNEL}/stories/`;
  // One poll, then the story twice: the failed attempt and the retry.
  expect(sent().filter((request) => request.startsWith('POST'))).toEqual(['POST /polls/', story, story]);
  expect(message()).toBe('MCQ created successfully');
});
