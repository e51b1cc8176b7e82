import { pressBack } from '@kovani/platform/device/backHandlers';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { openClass } from '@kovani/sample/testClass';
import { enterRoom, pass } from '@kovani/sample/testRoom';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { setItem } from '../storage/playerStorage';
import { setImageUrl, setIsUploadingImage } from '../store/slices/doubts';
import { updateScreen } from '../store/slices/screen';
import { DOUBTS } from './strings';

const QUESTION = 'Why do chromosomes condense?';

async function openDoubts() {
  await setItem('DOUBTS_WALK_THROUGH_DONE', true);
  await setItem('DOUBTS_GUIDELINES_DONE', true);
  return enterRoom({ tab: 'DOUBTS' });
}

const input = () => screen.getByPlaceholderText<HTMLTextAreaElement>(DOUBTS.PLACEHOLDER);

async function ask(text: string) {
  fireEvent.change(input(), { target: { value: text } });
  await tapButton('Send doubt');
  await pass(200);
}

it('asks once for a double tap, and shows the doubt as the learner’s own', async () => {
  const { sent } = await openDoubts();
  fireEvent.change(input(), { target: { value: ` ${QUESTION} ` } });
  tap(screen.getByLabelText('Send doubt'));
  tap(screen.getByLabelText('Send doubt'));
  await screen.findByText('You');
  expect(sent('ASK_QUESTION')).toEqual([{ text: QUESTION, token: expect.any(String) }]);
  expect(input().value).toBe('');
});

it.each([
  ['only spaces', '   ', undefined, DOUBTS.ERROR_TEXT_REQUIRED],
  ['a short text', 'Why?', undefined, DOUBTS.ERROR_TEXT_LENGTH_MIN],
  ['a failed check', QUESTION, 500, DOUBTS.ERROR_GENERIC],
])('keeps the draft after %s', async (_, text, status, error) => {
  const { sent, service } = await openDoubts();
  if (status) service.faults.add({ path: 'profanity', answer: status });
  await ask(text);
  await screen.findByText(error);
  expect([input().value, sent('ASK_QUESTION')]).toEqual([text, []]);
});

it('has a doubt that was being written again in the next visit, for the same learner and class', async () => {
  const { service, unmount, getStore } = await openDoubts();
  fireEvent.change(input(), { target: { value: QUESTION } });
  await pass(1000);
  // Nothing more is saved if the app is killed now.
  expect(JSON.stringify(localStorage)).toContain(QUESTION);
  act(() => void getStore().dispatch(setImageUrl('https://files.test/cell.jpg')));
  unmount();
  const drafts = [];
  for (const props of [{ userId: 'OTHER' }, {}]) {
    const visit = await openClass(props, service);
    await pass(100);
    const { draftText, imageUrl } = visit.getStore().getState().doubts;
    drafts.push([draftText, imageUrl]);
    visit.unmount();
  }
  expect(drafts).toEqual([
    ['', null],
    [QUESTION, 'https://files.test/cell.jpg'],
  ]);
});

it('leaves a doubt without a moderation token to the room', async () => {
  const { sent } = await openDoubts();
  await ask('What a stupid question');
  expect(sent('ASK_QUESTION')).toEqual([{ text: 'What a stupid question' }]);
});

function stubKeyboard() {
  const viewport = Object.assign(new EventTarget(), { height: window.innerHeight, scale: 1 });
  vi.stubGlobal('visualViewport', viewport);
  return (height: number) => {
    viewport.height = window.innerHeight - height;
    act(() => void viewport.dispatchEvent(new Event('resize')));
  };
}

it('shows a poll once the keyboard is hidden, although that leaves the focus in the input', async () => {
  const showKeyboard = stubKeyboard();
  const { educator } = await openDoubts();
  act(() => input().focus());
  showKeyboard(200);
  await educator('openPoll');
  expect(screen.queryByTestId('poll')).toBeNull();
  showKeyboard(0);
  await screen.findByTestId('poll');
});

it('closes the doubt being written with the back key, and keeps its text', async () => {
  const showKeyboard = stubKeyboard();
  const { goBack } = await openDoubts();
  act(() => input().focus());
  showKeyboard(200);
  fireEvent.change(input(), { target: { value: QUESTION } });
  act(() => void pressBack());
  expect([document.activeElement === input(), input().value, goBack.mock.calls]).toEqual([
    false,
    QUESTION,
    [],
  ]);
});

it('sends nothing until the image has been uploaded', async () => {
  const { sent, getStore } = await openDoubts();
  act(() => void getStore().dispatch(setIsUploadingImage(true)));
  await ask(QUESTION);
  expect(sent('ASK_QUESTION')).toEqual([]);
  act(() => {
    getStore().dispatch(setImageUrl('https://files.test/cell.jpg'));
    getStore().dispatch(setIsUploadingImage(false));
  });
  await ask('');
  expect(sent('ASK_QUESTION')).toMatchObject([
    { text: 'Please explain this', image_link: 'https://files.test/cell.jpg' },
  ]);
});

it('holds a doubt while the socket is down, and has each doubt once afterwards', async () => {
  const { sent, classroom, getStore } = await openDoubts();
  act(() => classroom.cut(3000));
  await pass(100);
  await ask(QUESTION);
  await screen.findByText(/waiting for the connection/);
  await pass(15_000);
  expect(screen.queryByText(/waiting for the connection/)).toBeNull();
  expect(sent('ASK_QUESTION')).toHaveLength(1);
  expect(
    getStore()
      .getState()
      .doubts.questions.map(({ intId }) => intId),
  ).toEqual([expect.any(Number), 6, 5, 4, 3, 2, 1]);
});

it.each([
  ['was swallowed', 'sent again', 'run'],
  ['arrived unconfirmed', 'not doubled', 'broadcast'],
] as const)('a doubt that %s on a dying socket is %s', async (_, __, deadEnd) => {
  const { room, classroom, getStore } = await openDoubts();
  const dead = vi.spyOn(room, deadEnd).mockImplementation(() => {});
  await ask(QUESTION);
  await screen.findByText('You · sending…');
  dead.mockRestore();
  act(() => classroom.cut());
  await pass(45_000);
  const { questions, unsentDoubts, lostDoubts } = getStore().getState().doubts;
  expect(questions.filter(({ description }) => description === QUESTION)).toHaveLength(1);
  expect([...unsentDoubts, ...lostDoubts]).toEqual([]);
});

it('says so when the room never confirms a doubt, and sends it again on request', async () => {
  const { room } = await openDoubts();
  vi.spyOn(room, 'run').mockImplementationOnce(() => {});
  await ask(QUESTION);
  await pass(36_000);
  await screen.findByText('You · not delivered');
  await tapButton(DOUBTS.RETRY);
  await screen.findByText('You');
  expect(screen.queryByText(/^You · /)).toBeNull();
});

it('asks for the list again until the room responds', async () => {
  const { room, classroom, getStore, sent } = await openDoubts();
  const deaf = vi.spyOn(room, 'run').mockImplementation(() => {});
  act(() => classroom.cut());
  await pass(5000);
  expect(getStore().getState().doubts.isFetching).toBe(true);
  deaf.mockRestore();
  await pass(35_000);
  expect([getStore().getState().doubts.isFetching, sent('GET_QUESTIONS').length]).toEqual([false, 2]);
});

it('votes, takes the vote back, and follows the educator', async () => {
  const { educator } = await openDoubts();
  await tapButton('Upvote, 6');
  await tapButton('Upvoted, 7');
  await screen.findByLabelText('Upvote, 6');
  await educator('skipDoubt');
  expect(screen.queryByText(/does not follow karyokinesis/)).toBeNull();
  await educator('solveDoubt');
  await screen.findByText('11 upvotes');
  await educator('switchDoubts', { on: false });
  expect(screen.queryByPlaceholderText(DOUBTS.PLACEHOLDER)).toBeNull();
});

it('shows a replay’s solved doubts after a retry, and jumps to a solution', async () => {
  const { getStore, service } = await enterRoom({ props: { replay: true }, tab: 'DOUBTS' });
  service.faults.add({ path: 'replay/qna', answer: 500, times: 1 });
  act(() => void getStore().dispatch(updateScreen({ socketEnabledForChat: false })));
  await tapText(DOUBTS.WALK_THROUGH_CTA);
  await tapButton('Try again');
  await tapButton(/Watch solution/);
  await pass(500);
  expect(screen.getAllByText(DOUBTS.SOLUTION)).toHaveLength(3);
  expect(getStore().getState().screen.activeSlide).toBe(5);
  expect(screen.queryByPlaceholderText(DOUBTS.PLACEHOLDER)).toBeNull();
});

it('says that a vote without a connection does not count', async () => {
  const { classroom } = await openDoubts();
  act(() => classroom.cut(10_000));
  await pass(500);
  tap(screen.getAllByLabelText(/^Upvote, /)[0]);
  await screen.findByText(DOUBTS.VOTE_NOT_SENT);
});
