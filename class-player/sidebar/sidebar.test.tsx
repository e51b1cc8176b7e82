import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import {
  CHAT_BLOCK_SECONDS,
  CHAT_EMOJI_LIMIT,
  CHAT_MESSAGE_LIMIT,
} from '@kovani/class-player/chat/ChatSender';
import { getOrStartChat } from '@kovani/class-player/chat/classChat';
import { ReportMessageSideCurtain } from '@kovani/class-player/chat/ReportMessageSideCurtain';
import { CHAT_STRINGS } from '@kovani/class-player/chat/strings';
import { GlobalLeaderBoard } from '@kovani/class-player/polls/GlobalLeaderBoard';
import { PollOverlay } from '@kovani/class-player/polls/PollOverlay';
import { readChatMessage } from '@kovani/class-player/store/models/chatMessage';
import { setIsAnyInputFocused } from '@kovani/class-player/store/slices/app';
import {
  addChatMessages,
  removeMessagesOfUser,
  resyncChat,
  updateChat,
} from '@kovani/class-player/store/slices/chat';
import { POLL_CONSTANTS } from '@kovani/class-player/store/slices/poll';
import { setCanSetupSocket } from '@kovani/class-player/store/slices/replay';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { setSidebarActiveView, updateRoom } from '@kovani/class-player/store/slices/sidebar';
import { noteServerTime } from '@kovani/platform/network/serverTime';
import type { UnknownRecord } from '@kovani/platform/read';
import { classroomOf } from '@kovani/sample/service/classroom/Classroom';
import { chatLogOf } from '@kovani/sample/service/classroom/room/chatLog';
import { roomOf } from '@kovani/sample/service/classroom/room/rooms';
import { classmateSender } from '@kovani/sample/service/classroom/room/senders';
import { renderInClass } from '@kovani/sample/testClass';
import { advanceTime } from '@kovani/sample/testRoom';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { describe, expect, it, vi } from 'vitest';
import { ClassSidebar } from './ClassSidebar';
import { joinRoom } from './joinRoom';
import { SidebarBottomSheet } from './SidebarBottomSheet';
import { ViewSettingsMenu } from './ViewSettingsMenu';

const press = (text: string) => fireEvent.click(screen.getByText(text));
const shown = () => screen.getByTestId('class-sidebar').textContent;

async function enter(preset: Parameters<typeof renderInClass>[1] = {}, elapsed = 70) {
  const clocks = [
    'setTimeout',
    'clearTimeout',
    'setInterval',
    'clearInterval',
    'Date',
    'performance',
  ] as const;
  vi.useFakeTimers({ toFake: [...clocks] });
  const views = (
    <>
      <ClassSidebar />
      <SidebarBottomSheet />
      <ReportMessageSideCurtain />
      <PollOverlay />
      <GlobalLeaderBoard />
    </>
  );
  const { screen: fields, ...rest } = preset;
  const view = await renderInClass(views, {
    ...rest,
    features: [joinRoom],
    screen: { hasClassLoaded: false },
  });
  const classroom = classroomOf(view.service.world, view.session.props.lessonId ?? '');
  if (!preset.props?.replay) classroom.setElapsed(elapsed * 1000);
  classroom.hold();
  const room = roomOf(classroom);
  act(() => {
    view.session.update({ hasClassLoaded: true, classStartTime: classroom.startedAt, ...fields });
    view.store.dispatch(setCanSetupSocket(true));
  });
  await advanceTime(2000);
  return {
    ...view,
    classroom,
    room,
    ...getOrStartChat(view.session),
    educator: (command: string, details: UnknownRecord = {}) =>
      act(async () => room.controls[command]?.(details)),
    texts: () => view.store.getState().chat.messages.map(({ text }) => text),
    sent: () => room.received.filter(({ command }) => command === 'MESSAGE'),
  };
}

describe('a live chat', () => {
  it('shows the history, asks to accept the guidelines once, and keeps a draft across tabs', async () => {
    const { store, texts, educator } = await enter();
    expect(shown()).toContain('Neurons stay in G0');
    await educator('say', { text: 'Hi everyone', classmate: 11 });
    await advanceTime(1500);
    expect(shown()).toContain('Guest: Hi everyone');
    expect(store.getState().screen.learnersCount).toBe(212);
    press('Type a message');
    press('I agree');
    press('Type a message');
    fireEvent.change(screen.getByPlaceholderText('Type a message'), { target: { value: ' Hello ' } });
    for (const view of ['DOUBTS', 'CHAT'] as const)
      act(() => void store.dispatch(setSidebarActiveView(view)));
    press('Hello');
    fireEvent.click(screen.getByTestId('chat_send_btn'));
    expect(shown()).toContain('Asha Menon: Hello  Sending…');
    await advanceTime(1);
    expect(shown()).not.toContain('Sending…');
    expect(texts().at(-1)).toBe('Hello');
    expect(store.getState().app.isAnyInputFocused).toBe(false);
  });

  it('neither loses nor repeats messages after a lost connection, however slow the room responds', async () => {
    const { classroom, educator, sender, texts, sent, room } = await enter();
    const before = texts();
    const [member] = room.members;
    if (member) vi.spyOn(member, 'send').mockImplementation(() => {});
    act(() => sender.onSendPress('Arrived, but unconfirmed'));
    await act(async () => classroom.cut());
    act(() => sender.onSendPress('Written offline'));
    const run = room.run.bind(room);
    vi.spyOn(room, 'run').mockImplementation((...request) => {
      setTimeout(() => run(...request), request[1] === 'QUERY_HISTORY' ? 8000 : 0);
    });
    const missed = Array.from({ length: 90 }, (_, at) => `Missed ${at}`);
    for (const text of missed) {
      classroom.advance(1);
      room.controls.say?.({ text });
    }
    classroom.advance(1);
    await educator('react');
    await advanceTime(8000);
    // Cut again before the room has sent what was missed.
    await educator('say', { text: 'Between the cuts' });
    await advanceTime(1500);
    expect(texts().at(-1)).toBe('Between the cuts');
    await act(async () => classroom.cut());
    await advanceTime(60_000);
    const since = ['Arrived, but unconfirmed', ...missed, 'Written offline', 'Between the cuts'];
    expect(texts()).toEqual([...before, ...since]);
    expect(sent()).toHaveLength(2);
    expect(shown()).not.toContain('Sending…');
  });

  it('begins anew after a long outage, and reads what was missed for who reads back', async () => {
    const { classroom, sender, texts, sent, room, history } = await enter();
    const requests = () => room.received.filter(({ command }) => command === 'QUERY_HISTORY').length;
    const [member] = room.members;
    if (member) vi.spyOn(member, 'send').mockImplementation(() => {});
    act(() => sender.onSendPress('Arrived, but unconfirmed'));
    await advanceTime(500);
    const missed = Array.from({ length: 1000 }, (_, at) => `Missed ${at}`);
    for (const text of missed) {
      classroom.advance(1);
      room.controls.say?.({ text });
    }
    classroom.advance(1);
    const before = requests();
    await act(async () => classroom.cut());
    await advanceTime(40_000);
    expect(requests() - before).toBe(2);
    expect([sent().length, shown()?.includes('Sending…')]).toEqual([1, false]);
    expect(texts()).toEqual(missed.slice(-40));
    act(() => history.readOlder());
    await advanceTime(500);
    // Each page repeats the message that it goes on from.
    expect(texts()).toEqual(missed.slice(-79));
  });

  it('says when it is gone for longer than a moment', async () => {
    const { classroom } = await enter();
    const notice = 'Reconnecting the chat…';
    await act(async () => classroom.cut(8000));
    await advanceTime(1000);
    expect(screen.queryByText(notice)).toBeNull();
    await advanceTime(3000);
    screen.getByText(notice);
    await advanceTime(20_000);
    expect(screen.queryByText(notice)).toBeNull();
  });

  it('recognises the learner’s own text after the room masked it, and sends it once', async () => {
    const { classroom, sender, texts, sent } = await enter();
    const before = texts();
    act(() => sender.onSendPress('A stupid question'));
    await advanceTime(1);
    await act(async () => classroom.cut());
    await advanceTime(60_000);
    expect(texts()).toEqual([...before, 'A ****** question']);
    expect([sent().length, shown()?.includes('Sending…')]).toEqual([1, false]);
  });

  it('leaves it to the learner whether to send again what an earlier visit couldn’t confirm', async () => {
    const first = await enter();
    const [member] = first.room.members;
    if (member) vi.spyOn(member, 'send').mockImplementation(() => {});
    act(() => first.sender.onSendPress('Yes'));
    act(() => void first.store.dispatch(updateChat({ draftText: 'Why?' })));
    await advanceTime(1000);
    first.unmount();
    const { store, texts } = await enter({ service: first.service });
    expect([texts().at(-1), store.getState().chat.draftText]).toEqual(['Yes', 'Yes\nWhy?']);
  });

  it('finds out whether the first message of a class has arrived', async () => {
    const { classroom, sender, texts, sent, room, store } = await enter({}, -10);
    act(() => void store.dispatch(resyncChat()));
    const [member] = room.members;
    if (member) vi.spyOn(member, 'send').mockImplementation(() => {});
    act(() => sender.onSendPress('First!'));
    await act(async () => classroom.cut());
    await advanceTime(20_000);
    expect([texts().filter((text) => text === 'First!'), sent()]).toMatchObject([
      { length: 1 },
      { length: 1 },
    ]);
    const asked = room.received.filter(({ command }) => command === 'QUERY_HISTORY');
    expect(Math.min(...asked.map(({ args }) => Number(args.time)))).toBeGreaterThan(0);
  });

  it('sends a text that is too long for one message in parts', async () => {
    const { store, sent } = await enter();
    const messages = ['A', 'B'].map((letter) => letter.repeat(400));
    for (const text of ['Type a message', 'I agree', 'Type a message']) press(text);
    act(() => void store.dispatch(updateChat({ draftText: messages.join('\n') })));
    // Android cuts what is longer, and the next key would drop the rest.
    expect(screen.getByPlaceholderText('Type a message')).toHaveProperty('maxLength', 801);
    for (const _ of messages) {
      fireEvent.click(screen.getByTestId('chat_send_btn'));
      await advanceTime(100);
    }
    expect(
      JSON.stringify(sent().map(({ args }) => args))
        .match(/[AB]{2,}/g)
        ?.join(''),
    ).toHaveLength(800);
    expect(store.getState().chat.draftText).toBe('');
  });

  it('puts a text that the room refused back into the input, and says so', async () => {
    const { sender, room, store } = await enter();
    vi.spyOn(room, 'run').mockImplementation(() => {});
    act(() => sender.onSendPress('Hello'));
    await advanceTime(36_000);
    expect(store.getState().chat).toMatchObject({ unsentMessages: [], draftText: 'Hello' });
    screen.getByText(CHAT_STRINGS.NOT_DELIVERED);
    act(() => sender.onSendPress('Anyone there?'));
    act(() => void store.dispatch(setIsAnyInputFocused(true)));
    await advanceTime(36_000);
    expect(store.getState().chat.draftText).toBe('Hello');
    act(() => void store.dispatch(setIsAnyInputFocused(false)));
    await advanceTime(1000);
    expect(store.getState().chat.draftText).toBe('Hello\nAnyone there?');
  });

  it('shows every message at its time, whatever a learner’s app puts into its own', async () => {
    const { room, store, texts, educator } = await enter();
    const [member] = room.members;
    const forged = { id: store.getState().chat.messages.at(-1)?.id, updated_at: '2100-01-01T00:00:00Z' };
    act(() => member && room.run(member, 'MESSAGE', { text: 'Look at me', ...forged }));
    await educator('say', { educator: true, text: 'Open page 12' });
    await advanceTime(1500);
    expect(texts().slice(-2)).toEqual(['Look at me', 'Open page 12']);
  });

  it.each([
    ['on a phone that is three hours behind', 1, false],
    ['from a room that repeats its first page, and only sends full ones', 2, true],
  ])('reads the end of a long chat %s, with %i requests', async (_, requests, isRepeating) => {
    const { room, classroom, store, texts } = await enter({}, 7200);
    const sent = () => room.received.filter(({ command }) => command === 'QUERY_HISTORY');
    const before = sent().length;
    const newest = texts().at(-1);
    vi.setSystemTime(Date.now() - 3 * 3_600_000);
    noteServerTime(new Date(classroom.now() + 1000).toUTCString(), Date.now(), Date.now());
    const run = room.run.bind(room);
    const repeat: typeof run = (member, command, { time, ...args }) =>
      run(member, command, {
        ...args,
        time: args.time_direction === 'After' ? classroom.startedAt : time,
        limit: 100,
      });
    if (isRepeating) vi.spyOn(room, 'run').mockImplementation(repeat);
    else act(() => void store.dispatch(resyncChat()));
    await act(async () => classroom.cut());
    await advanceTime(8000);
    expect([sent().length - before, texts().at(-1)]).toEqual([requests, newest]);
  });

  it('adds a burst of messages in two updates, and drops queued texts of a blocked learner', async () => {
    const { educator, texts, store } = await enter();
    const before = new Set<unknown>(Object.values(store.getState()));
    await educator('say', { text: 'First', classmate: 30 });
    await educator('say', { text: 'Second', classmate: 30 });
    expect(texts().at(-1)).toBe('First');
    await advanceTime(1500);
    expect(texts().at(-1)).toBe('Second');
    const changed = Object.entries(store.getState()).filter(([, slice]) => !before.has(slice));
    expect(changed.map(([key]) => key)).toEqual(['chat']);
    await educator('say', { text: 'Abuse', classmate: 30 });
    await educator('block', { uid: store.getState().chat.messages.at(-1)?.sender.uid });
    await advanceTime(1500);
    expect(texts().join()).not.toMatch(/First|Second|Abuse/);
  });

  it.each([
    ['the only learner who wrote is blocked', ['Abuse']],
    ['the room sends null for an empty history', []],
  ])('says that there are no messages after %s', async (_, said) => {
    const { room, store, classroom } = await enter({}, -10);
    let respond = () => {};
    vi.spyOn(room, 'run').mockImplementation((member, command) => {
      if (command === 'QUERY_HISTORY') respond = () => member.send({ type: 'HISTORY', payload: null });
    });
    act(() => void store.dispatch(resyncChat()));
    await act(async () => classroom.cut());
    await advanceTime(8000);
    expect(shown()).toContain('Connecting to the class…');
    await act(async () => {
      store.dispatch(addChatMessages(said.map((text) => readChatMessage({ text, sender: { uid: 'U' } }, 1))));
      respond();
      store.dispatch(removeMessagesOfUser('U'));
    });
    expect(shown()).toContain('No messages yet');
  });

  it('calls learners without a name guests', async () => {
    const { store } = await enter({}, -10);
    const guest = (id: string, type: string) =>
      readChatMessage({ id, type, text: 'Hello everyone', sender: { uid: id, name: ' ' } }, 1);
    act(() => void store.dispatch(addChatMessages([guest('A', 'attendance'), guest('B', 'attendance')])));
    act(() => void store.dispatch(addChatMessages([guest('C', 'message')])));
    expect(shown()).toContain('Guest & 1 other joined');
    expect(shown()).toContain('Guest: Hello everyone');
  });

  it('keeps the reactions open while a key has the focus on one', async () => {
    await enter();
    fireEvent.click(screen.getByTestId('send_emoji_btn_1'));
    const second = screen.getByTestId('send_emoji_btn_2');
    act(() => second.focus());
    await advanceTime(7000);
    expect(second.tabIndex).toBe(0);
    act(() => second.blur());
    await advanceTime(3000);
    expect(second.tabIndex).toBe(-1);
  });

  it('limits texts and emojis, and counts reactions for ten seconds', async () => {
    const { sender, sent, store } = await enter();
    for (let count = 0; count <= CHAT_MESSAGE_LIMIT; count++) act(() => sender.onSendPress(`Text ${count}`));
    for (let count = 0; count < CHAT_EMOJI_LIMIT + 5; count++)
      fireEvent.click(screen.getByTestId('send_emoji_btn_1'));
    await advanceTime(1);
    expect(sent()).toHaveLength(CHAT_MESSAGE_LIMIT + CHAT_EMOJI_LIMIT);
    screen.getByLabelText(`Claps: ${CHAT_EMOJI_LIMIT}`);
    await advanceTime(CHAT_BLOCK_SECONDS * 1000);
    expect(screen.queryByLabelText(/^Claps: /)).toBeNull();
    expect(store.getState().chat.blockedUntil).toBe(0);
  });

  it.each([
    ['switchChat', { on: false }, 'Chat is turned off'],
    ['configure', { settings: { emojisEnabled: false } }, /Type a message$/],
    ['pin', { text: 'Page 12' }, 'Pinned  Page 12'],
    ['kick', {}, 'You joined this class on another device'],
  ])('applies %s', async (command, details, text) => {
    const { educator } = await enter();
    await educator(command, details);
    expect(shown()).toMatch(text);
  });

  it('can be written to again if the educator may have allowed it during an outage', async () => {
    const { educator, classroom } = await enter();
    await educator('switchChat', { on: false });
    await educator('configure', { settings: { emojisEnabled: false } });
    await act(async () => classroom.cut());
    expect(shown()).toContain('Chat is turned off');
    await advanceTime(8000);
    expect(shown()).toContain('Type a message');
    screen.getByTestId('send_emoji_btn_1');
  });

  it('accepts no more texts or doubts once the class is over', async () => {
    const { session, store } = await enter();
    act(session.setClassEndState);
    expect(shown()).not.toContain('Type a message');
    act(() => void store.dispatch(setSidebarActiveView('DOUBTS')));
    expect(screen.queryByLabelText('Ask a doubt')).toBeNull();
  });

  it('explains a ban with the server’s message', async () => {
    const { educator, store } = await enter({ token: { chat_disable_text: 'Closed for a week' } });
    await educator('block', { uid: store.getState().classData.userId });
    fireEvent.click(screen.getByLabelText('Why?'));
    screen.getByText('Closed for a week');
    expect(shown()).not.toContain('Type a message');
  });

  it('opens the subscription offer for a learner without a plan', async () => {
    const { goBack } = await enter({
      token: { can_chat: false, can_chat_state: 'SUBSCRIPTION', chat_disabled_url: '/plans' },
    });
    for (const text of ['Type a message', 'I agree', 'Type a message', 'Get subscription']) press(text);
    expect(JSON.stringify(goBack.mock.calls)).toContain('/plans');
  });

  it('lets a learner who may not write join in a reaction', async () => {
    const { educator, sent } = await enter({
      token: { can_chat: false, can_chat_state: 'EMAIL_UNVERIFIED' },
    });
    await educator('react');
    await advanceTime(500);
    fireEvent.click(screen.getByLabelText('Claps: 1'));
    await advanceTime(1);
    expect(sent()).toHaveLength(1);
  });

  it('explains in the doubts tab why an unverified learner can’t ask', async () => {
    const { store } = await enter({ token: { can_chat: false, can_chat_state: 'EMAIL_UNVERIFIED' } });
    act(() => void store.dispatch(setSidebarActiveView('DOUBTS')));
    fireEvent.click(screen.getByLabelText('Why?'));
    screen.getByText('Verify your email');
  });

  it('reports a learner only with a reason', async () => {
    const { store } = await enter();
    const sendEvent = vi.spyOn(SegmentEventManager, 'sendEvent');
    for (const text of [
      'Neurons stay in G0',
      'Report',
      'Please select a reason',
      'Harassment',
      'Abusive language',
      'Report',
    ])
      press(text);
    const reported_learner_uid = store.getState().chat.messages.at(-1)?.sender.uid;
    expect(sendEvent).toHaveBeenCalledExactlyOnceWith(
      'CHAT_LEARNER_REPORTED',
      { reported_learner_uid, report_reason: 'Abusive language, Harassment', report_comment: '' },
      ['LIVE'],
    );
    expect(store.getState().app.activeBottomSheet).toBeNull();
  });
});

it.each(['jwt', 'class_id', 'chat_room_id'])(
  'says that there is no chat in a class without a %s',
  async (field) => {
    const { store } = await renderInClass(<ClassSidebar />, {
      features: [joinRoom],
      token: { [field]: null },
    });
    for (const view of ['CHAT', 'DOUBTS', 'RAISE_HAND'] as const) {
      act(() => void store.dispatch(setSidebarActiveView(view)));
      expect(shown()).toMatch(/This class has no chat.*either\.$/);
    }
  },
);

it('doesn’t invite doubts to a class that has ended', async () => {
  const { store } = await renderInClass(<ClassSidebar />, { screen: { classState: ClassStates.ENDED } });
  act(() => void store.dispatch(setSidebarActiveView('DOUBTS')));
  expect(shown()).toContain('No doubts were asked in this class');
});

it.each([
  ['CHAT', 'it is connected', false],
  ['DOUBTS', 'it is connected', false],
  ['RAISE_HAND', 'it is connected', false],
  ['CHAT', 'its messages have come', true],
] as const)('the %s tab shows no empty state before %s', async (tab, _event, firstSubscription) => {
  const { store } = await renderInClass(<ClassSidebar />);
  act(() => {
    store.dispatch(setSidebarActiveView(tab));
    store.dispatch(updateRoom({ isSocketSubscribed: firstSubscription, firstSubscription }));
  });
  expect(shown()).toContain('Connecting to the class…');
});

describe('a poll', () => {
  async function answerAndClose() {
    const view = await enter();
    await view.educator('openPoll');
    fireEvent.click(screen.getByTestId('poll_choice_btn_A'));
    await view.educator('closePoll');
    return view;
  }

  it.each([
    ['cut to ten places, by the position in the whole list', true],
    ['whole, by the position in it', false],
  ])('ranks a learner beyond the ten places of a leaderboard that is %s', async (_, isTrimmed) => {
    vi.spyOn(POLL_CONSTANTS, 'TRIM_LEADERBOARD', 'get').mockReturnValue(isTrimmed);
    const { educator, store } = await answerAndClose();
    await educator('shareLeaderboard');
    await advanceTime(2000);
    expect(screen.getByTestId('leaderboard').textContent).toMatch(/15AYou $/);
    expect(store.getState().poll.globalLeaderBoardData).toHaveLength(isTrimmed ? 10 : 15);
  });

  it('hides the class leaderboard when it ends', async () => {
    const { educator } = await answerAndClose();
    await educator('shareLeaderboard');
    await advanceTime(2000);
    screen.getByTestId('leaderboard');
    await advanceTime(8000);
    expect(screen.queryByTestId('leaderboard')).toBeNull();
  });

  it('resends only the answer that was lost with the connection', async () => {
    const { educator, room, classroom } = await enter();
    const answers = () => room.received.filter(({ command }) => command === 'RESPOND_POLL');
    await educator('openPoll');
    const deadConnection = vi.spyOn(room, 'run').mockImplementation(() => {});
    fireEvent.click(screen.getByTestId('poll_choice_btn_A'));
    deadConnection.mockRestore();
    for (let cuts = 0; cuts < 2; cuts++) {
      await act(async () => classroom.cut());
      await advanceTime(8000);
      expect(answers()).toHaveLength(1);
    }
  });

  it.each([
    ['closed', 'closePoll', 'Too late'],
    ['extended', 'extendPoll', 'Nicely done!'],
  ])(
    'judges a right answer only once the room has said that the poll was %s during a cut',
    async (_, change, verdict) => {
      const { educator, room } = await enter();
      await educator('openPoll');
      act(() => [...room.members][0]?.close());
      fireEvent.click(screen.getByTestId('poll_choice_btn_C'));
      room.controls[change]?.({});
      await advanceTime(1000);
      expect(screen.queryByText(/Nicely done!|Too late/)).toBeNull();
      await vi.waitFor(async () => {
        await advanceTime(500);
        screen.getByText(verdict);
      });
    },
  );

  it('leaves a poll open that the room names a moment after its shares', async () => {
    const { educator, room } = await enter();
    await educator('openPoll');
    const run = room.run.bind(room);
    vi.spyOn(room, 'run').mockImplementation((...request) => {
      setTimeout(() => run(...request), request[1] === 'GET_ACTIVE_POLL' ? 300 : 0);
    });
    act(() => [...room.members][0]?.close());
    await advanceTime(8000);
    fireEvent.click(screen.getByTestId('poll_choice_btn_C'));
    await advanceTime(500);
    screen.getByText('Nicely done!');
  });

  it('closes an unanswered poll that ended during a cut', async () => {
    const { educator, room, classroom } = await enter();
    await educator('openPoll');
    act(() => [...room.members][0]?.close());
    room.controls.closePoll?.({});
    classroom.advance(1);
    await advanceTime(9000);
    expect(screen.queryByTestId('poll_choice_btn_C')).toBeNull();
  });

  it('leaves only its timer in view while the learner types', async () => {
    const { educator, store } = await enter();
    await educator('openPoll');
    act(() => void store.dispatch(setIsAnyInputFocused(true)));
    expect(screen.getByTestId('poll').textContent).toBe('POLL30s');
    act(() => void store.dispatch(setIsAnyInputFocused(false)));
    screen.getByTestId('poll_choice_btn_A');
  });

  it('counts down correctly even if the phone’s date changes', async () => {
    const { educator } = await enter();
    await educator('openPoll');
    vi.setSystemTime(Date.now() - 3_600_000);
    await advanceTime(1000);
    screen.getByText('29s');
  });

  it('renders a burst of messages in two updates', async () => {
    const { room, session } = await enter();
    const update = vi.spyOn(session, 'update');
    act(() => {
      for (let polls = 0; polls < 60; polls++) room.controls.openPoll?.({});
    });
    await advanceTime(100);
    screen.getByTestId('poll_choice_btn_A');
    expect(update.mock.calls).toEqual([[{ isPollActive: true }], [{ isPollActive: true }]]);
  });
});

it.each([
  [{ rahFeatureEnabled: true }, 'Raise hand', 'RAISE_HAND'],
  [{ rahFeatureEnabled: true, isReplay: true }, 'Slides', 'SLIDES'],
  [{}, 'Chat', 'NONE'],
])('the view menu with %j offers %s', (offers, label, view) => {
  const choose = vi.fn();
  render(
    <ViewSettingsMenu
      {...offers}
      activeView="CHAT"
      showSlideViewOption
      setActiveView={choose}
      setVideoSettingsOpen={() => {}}
    />,
  );
  press(label);
  expect(choose).toHaveBeenCalledWith(view);
  expect(screen.getAllByRole('button')).toHaveLength(3);
});

describe('a recorded chat', () => {
  it.each([true, false])('follows the video and its seeks (socket: %s)', async (socketEnabledForChat) => {
    const { session, classroom, store } = await enter({
      props: { replay: true },
      screen: { shouldSyncChat: true, socketEnabledForChat },
    });
    async function playAt(seconds: number, isSeek = false) {
      act(() => {
        session.clock.report(seconds);
        if (isSeek) session.player.seek(session.clock.time);
        session.update({ classStartTime: classroom.startedAt, chatOffsetTime: 1000 });
      });
      await advanceTime(8000);
    }
    await playAt(61.9);
    expect(shown()).toContain('Yeast finishes');
    expect(shown()).not.toContain('Neurons stay');
    await playAt(62);
    expect(shown()).toContain('Neurons stay');
    await playAt(1800 + 402, true);
    expect(shown()).toContain('Poll please');
    expect(store.getState().chat.messages[0]?.timetoken).toBeGreaterThan(classroom.startedAt + 1_200_000);
    expect(shown()).toContain('Chat is closed in recordings');
  });

  it('shows the messages of the moment, at ten a second and double speed', async () => {
    const { session, classroom, store } = await enter({
      props: { replay: true },
      screen: { socketEnabledForChat: false },
    });
    const log = chatLogOf(classroom);
    for (let at = 0; at < 250_000; at += 100)
      log.add(classmateSender(at), { type: 'message', text: `At ${at}` }, classroom.startedAt + at);
    act(() => session.update({ shouldSyncChat: true }));
    for (let seconds = 0; seconds < 200; seconds += 4) {
      act(() => session.clock.report(seconds));
      await advanceTime(2000);
      const { messages, syncedUntil = 0 } = store.getState().chat;
      const listed = messages.filter(({ timetoken }) => timetoken <= syncedUntil);
      expect(syncedUntil - classroom.startedAt).toBeGreaterThan(seconds * 1000 - 5000);
      expect(listed.length).toBeGreaterThan(Math.min(seconds * 9, 100));
    }
  });

  it('is loaded page by page, and a failed page can be retried', async () => {
    const { service, texts } = await enter({
      props: { replay: true },
      screen: { socketEnabledForChat: false, isPaginatedChatReplayEnabled: true },
    });
    expect(texts()).toHaveLength(40);
    service.faults.add({ path: 'replay/chats', response: 500, times: 1 });
    for (const length of [40, 80]) {
      press('Load more');
      await advanceTime(2000);
      expect(texts()).toHaveLength(length);
    }
  });

  it('doesn’t join the room if the class has no chat section', async () => {
    const { room } = await enter({ props: { replay: true }, screen: { isChatEnabled: false } });
    expect(room.members.size).toBe(0);
    expect(shown()).toContain('Chat is available in the live class only.');
  });
});
