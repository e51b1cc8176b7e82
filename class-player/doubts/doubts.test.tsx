/*
 * Tests the doubts tab as a learner uses it, against a simulated room and service whose faults
 * each test sets. The tests write and send through the screen, move the time forward by hand, and
 * then compare what the room was sent with what the store and the screen show. Most enter with the
 * introduction already done; the replay test closes it itself. Spies on the room drop its commands
 * or broadcasts to imitate a lost connection, and must be restored before the part in which the
 * room should respond.
 */
import { pressBack } from '@kovani/platform/device/backHandlers';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { openClass } from '@kovani/sample/testClass';
import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { closeSheet } from '../session/sheets';
import { setItem } from '../storage/playerStorage';
import { setImageUrl, setIsUploadingImage } from '../store/slices/doubts';
import { setIsRetryVisible } from '../store/slices/doubtsPlayer';
import { updateScreen } from '../store/slices/screen';
import { setSidebarActiveView } from '../store/slices/sidebar';
import { DOUBTS } from './strings';

const QUESTION = 'Why do chromosomes condense?';

/**
 * Both flags must be stored before the room is entered, or the introduction would cover the
 * composer.
 */
async function openDoubts() {
  await setItem('DOUBTS_WALK_THROUGH_DONE', true);
  await setItem('DOUBTS_GUIDELINES_DONE', true);
  return enterRoom({ tab: 'DOUBTS' });
}

/**
 * Looks the input up on each call, so that a test never holds on to an element that was replaced.
 */
const input = () => screen.getByPlaceholderText<HTMLTextAreaElement>(DOUBTS.PLACEHOLDER);

/**
 * Replaces the whole text of the input, so an empty string clears an earlier draft. The wait at
 * the end gives the check and the room time to respond.
 */
async function sendDoubt(text: string) {
  fireEvent.change(input(), { target: { value: text } });
  await tapButton('Send doubt');
  await advanceTime(200);
}

it('sends a doubt once on a double tap, and shows it as the learner’s own', async () => {
  const { sent } = await openDoubts();
  fireEvent.change(input(), { target: { value: ` ${QUESTION} ` } });
  // Nothing is awaited between the taps, so the second one comes while the first doubt is still
  // being checked. `isSendingDoubt` makes `sendDraft` return early then.
  tap(screen.getByLabelText('Send doubt'));
  tap(screen.getByLabelText('Send doubt'));
  await screen.findByText('You');
  // The spaces around the question are gone, as the draft is trimmed before it is sent.
  expect(sent('ASK_QUESTION')).toEqual([{ text: QUESTION, token: expect.any(String) }]);
  expect(input().value).toBe('');
});

// The first two drafts fail in `validateDraft`, before any request. The last two get as far as the
// check, which yields nothing readable, so `sendDraft` resolves with the generic error.
it.each([
  ['only spaces', '   ', undefined, DOUBTS.ERROR_TEXT_REQUIRED],
  ['a short text', 'Why?', undefined, DOUBTS.ERROR_TEXT_LENGTH_MIN],
  ['a check without a response', QUESTION, 'lost', DOUBTS.ERROR_GENERIC],
  ['a check by something else', QUESTION, 'html', DOUBTS.ERROR_GENERIC],
] as const)('keeps the draft after %s', async (_, text, response, error) => {
  const { sent, service } = await openDoubts();
  if (response) service.faults.add({ path: 'profanity', response });
  await sendDoubt(text);
  await screen.findByText(error);
  // The input must hold the text exactly as typed, spaces included, and the room must have
  // received nothing.
  expect([input().value, sent('ASK_QUESTION')]).toEqual([text, []]);
});

it('restores an unfinished doubt on the next visit of the same learner to the same class', async () => {
  const { service, unmount, getStore } = await openDoubts();
  fireEvent.change(input(), { target: { value: QUESTION } });
  // Gives the draft time to be saved while the class is still open.
  await advanceTime(1000);
  // Nothing more is saved if the app is killed now.
  expect(JSON.stringify(localStorage)).toContain(QUESTION);
  // The image is added after that save, so its return on a later visit shows that leaving saves
  // the draft too.
  act(() => void getStore().dispatch(setImageUrl('https://files.test/cell.jpg')));
  unmount();
  const drafts = [];
  // The other learner comes first. That visit must neither show the draft nor erase it for its
  // owner, who opens the class next.
  for (const props of [{ userId: 'OTHER' }, {}]) {
    const visit = await openClass(props, service);
    await advanceTime(100);
    const { draftText, imageUrl } = visit.getStore().getState().doubts;
    drafts.push([draftText, imageUrl]);
    visit.unmount();
  }
  expect(drafts).toEqual([
    ['', null],
    [QUESTION, 'https://files.test/cell.jpg'],
  ]);
});

// A 503 is still a response, unlike the lost one above. `checkDoubt` then returns the doubt
// without a token instead of giving up.
it.each([
  ['that moderation refused', 'What a stupid question', undefined],
  ['while moderation is out of order', QUESTION, 503],
])('sends a doubt %s without a token, and leaves it to the room', async (_, text, response) => {
  const { sent, service } = await openDoubts();
  if (response) service.faults.add({ path: 'profanity', response });
  await sendDoubt(text);
  expect(sent('ASK_QUESTION')).toEqual([{ text }]);
});

/**
 * Imitates an on-screen keyboard, which the test environment lacks. The returned function shrinks
 * the visual viewport by the given height: in a window of 768, a keyboard of 200 leaves 568, and 0
 * hides it again.
 */
function stubKeyboard() {
  const viewport = Object.assign(new EventTarget(), { height: window.innerHeight, scale: 1 });
  vi.stubGlobal('visualViewport', viewport);
  return (height: number) => {
    viewport.height = window.innerHeight - height;
    act(() => void viewport.dispatchEvent(new Event('resize')));
  };
}

it('shows a whole poll once the keyboard is hidden, even if the input keeps the focus', async () => {
  const showKeyboard = stubKeyboard();
  const { educator } = await openDoubts();
  // The input keeps the focus to the end, so only the height of the viewport can tell that the
  // keyboard is gone.
  act(() => input().focus());
  showKeyboard(200);
  await educator('openPoll');
  expect(screen.queryByTestId('poll_choice_btn_A')).toBeNull();
  showKeyboard(0);
  await screen.findByTestId('poll_choice_btn_A');
});

it('closes the keyboard with the back key, and keeps the text of the doubt', async () => {
  const showKeyboard = stubKeyboard();
  const { goBack } = await openDoubts();
  act(() => input().focus());
  showKeyboard(200);
  fireEvent.change(input(), { target: { value: QUESTION } });
  act(() => void pressBack());
  // One comparison covers all three: the focus has left the input, the text is still there, and
  // the key did not also leave the class.
  expect([document.activeElement === input(), input().value, goBack.mock.calls]).toEqual([
    false,
    QUESTION,
    [],
  ]);
});

it('sends nothing until the image has been uploaded', async () => {
  const { sent, getStore } = await openDoubts();
  act(() => void getStore().dispatch(setIsUploadingImage(true)));
  // This text is long enough to be sent, so only the running upload can hold it back.
  await sendDoubt(QUESTION);
  expect(sent('ASK_QUESTION')).toEqual([]);
  act(() => {
    getStore().dispatch(setImageUrl('https://files.test/cell.jpg'));
    getStore().dispatch(setIsUploadingImage(false));
  });
  // With an image the text may be empty, and the default text is sent in its place.
  await sendDoubt('');
  expect(sent('ASK_QUESTION')).toMatchObject([
    { text: 'Please explain this', image_link: 'https://files.test/cell.jpg' },
  ]);
});

it('queues a doubt while the socket is down, and lists each doubt once afterwards', async () => {
  const { sent, classroom, getStore } = await openDoubts();
  // The cut comes before the doubt is written, so the doubt has to wait in the queue.
  act(() => classroom.cut(3000));
  await advanceTime(100);
  await sendDoubt(QUESTION);
  await screen.findByText(/waiting for the connection/);
  await advanceTime(15_000);
  expect(screen.queryByText(/waiting for the connection/)).toBeNull();
  expect(sent('ASK_QUESTION')).toHaveLength(1);
  // The learner's own doubt comes once, ahead of the six from the room. The list is requested
  // again on each subscription, so a doubt that is both announced and listed could otherwise
  // appear twice.
  expect(
    getStore()
      .getState()
      .doubts.questions.map(({ intId }) => intId),
  ).toEqual([expect.any(Number), 6, 5, 4, 3, 2, 1]);
});

// Without `run` the room never learns of the doubt, so it has to be sent again. Without
// `broadcast` the room has it but announces nothing, and only the reloaded list can confirm it.
it.each([
  ['was lost', 'sent again', 'run'],
  ['arrived without a confirmation', 'not doubled', 'broadcast'],
] as const)('a doubt that %s before the socket closed is %s', async (_, __, lostMethod) => {
  const { room, classroom, getStore } = await openDoubts();
  const lostMessages = vi.spyOn(room, lostMethod).mockImplementation(() => {});
  await sendDoubt(QUESTION);
  await screen.findByText('You · sending…');
  // The room must work again before the cut, since the next connection has to reach it.
  lostMessages.mockRestore();
  act(() => classroom.cut());
  await advanceTime(45_000);
  const { questions, unsentDoubts, lostDoubts } = getStore().getState().doubts;
  expect(questions.filter(({ description }) => description === QUESTION)).toHaveLength(1);
  // A doubt that is listed but still pending here would be shown twice, once as a card.
  expect([...unsentDoubts, ...lostDoubts]).toEqual([]);
});

it('marks a doubt that the room never confirms, and resends it on request', async () => {
  const { room } = await openDoubts();
  // Only the first command is dropped, so the retry gets through.
  vi.spyOn(room, 'run').mockImplementationOnce(() => {});
  await sendDoubt(QUESTION);
  await advanceTime(36_000);
  await screen.findByText('You · not delivered');
  await tapButton(DOUBTS.RETRY);
  await screen.findByText('You');
  // The middle dot belongs to the cards of undelivered doubts. A listed doubt of the learner says
  // just "You".
  expect(screen.queryByText(/^You · /)).toBeNull();
});

it('resends after a retry what was lost with the connection, and keeps it as drafts when the learner leaves', async () => {
  await setItem('CHAT_GUIDELINES', true);
  const { room, classroom, service, unmount, getStore, sent } = await openDoubts();
  const state = () => getStore().getState();
  const showTab = (tab: 'CHAT' | 'DOUBTS') => act(() => void getStore().dispatch(setSidebarActiveView(tab)));
  // Sends a doubt and chat messages to a room that ignores them. Returns the spy, so that the
  // caller decides when the room listens again.
  async function writeBoth(doubt: string, ...texts: readonly string[]) {
    const deadConnection = vi.spyOn(room, 'run').mockImplementation(() => {});
    showTab('DOUBTS');
    await sendDoubt(doubt);
    showTab('CHAT');
    for (const text of texts) {
      await tapText('Type a message');
      fireEvent.change(screen.getByPlaceholderText('Type a message'), { target: { value: text } });
      fireEvent.click(screen.getByTestId('chat_send_btn'));
    }
    return deadConnection;
  }

  const first = await writeBoth(QUESTION, 'Got it');
  act(() => void getStore().dispatch(setIsRetryVisible(true, '')));
  await tapButton('Try again');
  first.mockRestore();
  // Time for the new connection to send what the old one lost.
  await advanceTime(20_000);
  act(() => void getStore().dispatch(closeSheet('HANDOUT')));
  const messages = sent('MESSAGE').flatMap(({ text = [] }) => text);
  // Arrays must match in length here, so a doubt or message sent twice would fail.
  expect([sent('ASK_QUESTION'), messages]).toMatchObject([[{ text: QUESTION }], ['Got it']]);
  expect([state().chat.unsentMessages, state().doubts.unsentDoubts]).toEqual([[], []]);

  const second = await writeBoth('What is a centromere?', 'It arrives', 'Thank you', 'See you');
  const [member] = room.members;
  unmount();
  second.mockRestore();
  classroom.advance(1);
  if (member) room.run(member, 'MESSAGE', { text: 'It arrives' });
  room.controls.say?.({ text: 'Me too' });
  // A visit that is closed at once: what was restored has to survive being saved again, untouched
  // by the learner.
  (await openClass({}, service)).unmount();
  const visit = await openClass({}, service);
  await advanceTime(5000);
  const { chat, doubts } = visit.getStore().getState();
  expect([chat.draftText, doubts.lostDoubts]).toMatchObject([
    'It arrives\nThank you\nSee you',
    [{ text: 'What is a centromere?' }],
  ]);

  act(() => void visit.getStore().dispatch(setSidebarActiveView('DOUBTS')));
  act(() => void visit.getStore().dispatch(closeSheet('HANDOUT')));
  // Only the first retry fails. The doubt must stay lost after it, with the button still there for
  // the second.
  service.faults.add({ path: 'profanity', response: 'lost', times: 1 });
  await tapButton(DOUBTS.RETRY);
  await screen.findByText(DOUBTS.ERROR_GENERIC);
  await tapButton(DOUBTS.RETRY);
  await advanceTime(2000);
  expect(screen.queryByText(/^You · /)).toBeNull();
  // `readDraft` drops tokens, so this one can only come from the new check.
  expect(sent('ASK_QUESTION').at(-1)).toMatchObject({
    text: 'What is a centromere?',
    token: expect.any(String),
  });
});

it('requests the list again until the room responds', async () => {
  const { room, classroom, getStore, sent } = await openDoubts();
  const lostCommands = vi.spyOn(room, 'run').mockImplementation(() => {});
  act(() => classroom.cut());
  await advanceTime(5000);
  // Still fetching, because the room ignored the request made after the cut.
  expect(getStore().getState().doubts.isFetching).toBe(true);
  lostCommands.mockRestore();
  await advanceTime(35_000);
  expect([getStore().getState().doubts.isFetching, sent('GET_QUESTIONS').length]).toEqual([false, 2]);
});

it('upvotes, withdraws the vote, and applies the educator’s changes', async () => {
  const { educator } = await openDoubts();
  // The label carries the count, which goes from 6 to 7 and back to 6.
  await tapButton('Upvote, 6');
  await tapButton('Upvoted, 7');
  await screen.findByLabelText('Upvote, 6');
  await educator('skipDoubt');
  expect(screen.queryByText(/does not follow karyokinesis/)).toBeNull();
  await educator('solveDoubt');
  await screen.findByText('11 upvotes');
  // Switching doubts off takes the composer away.
  await educator('switchDoubts', { on: false });
  expect(screen.queryByPlaceholderText(DOUBTS.PLACEHOLDER)).toBeNull();
});

it('shows a replay’s solved doubts after a retry, and jumps to a solution', async () => {
  const { getStore, service } = await enterRoom({ props: { replay: true }, tab: 'DOUBTS' });
  // Fails the first load only, so that "Try again" appears and then works.
  service.faults.add({ path: 'replay/qna', response: 500, times: 1 });
  // Without the socket the replay's doubts come over HTTP, from the path with the fault.
  act(() => void getStore().dispatch(updateScreen({ socketEnabledForChat: false })));
  await tapText(DOUBTS.WALK_THROUGH_CTA);
  await tapButton('Try again');
  await tapButton(/Watch solution/);
  await advanceTime(500);
  expect(screen.getAllByText(DOUBTS.SOLUTION)).toHaveLength(3);
  // The jump to the solution shows in the active slide.
  expect(getStore().getState().screen.activeSlide).toBe(5);
  expect(screen.queryByPlaceholderText(DOUBTS.PLACEHOLDER)).toBeNull();
});

it('says that a vote was not sent without a connection', async () => {
  const { classroom } = await openDoubts();
  act(() => classroom.cut(10_000));
  // Shorter than the cut, so the vote is tapped while the connection is down.
  await advanceTime(500);
  tap(screen.getAllByLabelText(/^Upvote, /)[0]);
  await screen.findByText(DOUBTS.VOTE_NOT_SENT);
});
