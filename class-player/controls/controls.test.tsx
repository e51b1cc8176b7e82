/*
 * Checks the controls by what a learner sees and taps, with a class rendered around them, and
 * tests a few pure rules directly. Most cases open the class with certain props, bring its store
 * or clock into a state, and then look for buttons and texts or for calls to the mocked video
 * source. Where controls or hints come and go by themselves, fake timers move the time on. A bare
 * `getBy` query is a check in itself, since it throws if nothing matches.
 */
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { renderInClass } from '@kovani/sample/testClass';
import { act, screen, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { describe, expect, it, vi } from 'vitest';
import { EventSender } from '../analytics/EventSender';
import { SegmentEventManager } from '../analytics/SegmentEventManager';
import { startNotes } from '../notes/startNotes';
import { startRaiseHand } from '../raise-hand/RaiseHandController';
import { closeSheet, openSheet, selectOpenSheet } from '../session/sheets';
import { getState, saveState } from '../storage/persistentState';
import { getItem } from '../storage/playerStorage';
import { type ChatMessageRecord, readChatMessage } from '../store/models/chatMessage';
import { type LearnerNoteRecord, NOTE_UI_STATES } from '../store/models/learnerNote';
import { setIsAnyInputFocused } from '../store/slices/app';
import { updateChat } from '../store/slices/chat';
import { setIsLiveDVR } from '../store/slices/classData';
import { HandoutBannerTypes, setHandoutAnnouncementVisbile } from '../store/slices/handouts';
import { setLearnerNotesData, setScreenshotButtonStatus } from '../store/slices/learnerNotes';
import { selectShouldShowRaiseHand, setIsRaiseHandEducatorInviteActive } from '../store/slices/raiseHand';
import { setSidebarActiveView } from '../store/slices/sidebar';
import { setIsVideoBuffering, setIsVideoLoaded, setVideoDuration } from '../store/slices/video';
import type { DoubtClip } from './doubt/doubtClip';
import { getColorForText } from './doubt/getColorForText';
import { SCREENSHOT_SAVED } from './nav-bar/coachMarks';
import { VerticalNavBar } from './nav-bar/VerticalNavBar';
import { VideoQualityPicker } from './pickers';
import { restorePlaybackSpeed } from './playbackOptions';
import { SeekBar, type SeekBarHandle } from './seek-bar/SeekBar';
import { jumpTarget, notesToMark } from './seek-bar/seekRules';
import { VideoSettingsPanel } from './settings/VideoSettingsPanel';
import { VideoControlsOverlay } from './VideoControlsOverlay';

/**
 * Taken from the helper's own second parameter, so the presets here keep up with what it accepts.
 */
type Preset = NonNullable<Parameters<typeof renderInClass>[1]>;

/**
 * Opens the overlay with visible controls and a seekable class. The preset's `screen` is spread
 * last, so a test can override both, for example to start with hidden controls.
 */
async function openControls(preset: Preset, doubt?: DoubtClip) {
  const shown = await renderInClass(<VideoControlsOverlay doubt={doubt} />, {
    ...preset,
    screen: { showVideoControls: true, isSeekable: true, ...preset.screen },
  });
  // A recording drops jumps until its video has loaded, and 600 seconds is the end that the jumps
  // are measured against.
  act(() => {
    shown.store.dispatch(setVideoDuration(600));
    shown.store.dispatch(setIsVideoLoaded(true));
  });
  return shown;
}

describe('the seek bar', () => {
  // Live and recorded classes go through the same steps, from 10 to 20, so the only difference is
  // the report. Other events are filtered out, as this case is about `USER_SEEK` alone.
  it.each([true, false])('reports a seek only in a recording: %s', async (replay) => {
    const sendData = vi.spyOn(EventSender, 'sendData');
    const { session } = await renderInClass(null, { props: { replay } });
    session.clock.report(10);
    session.seek(20);
    const reports = sendData.mock.calls.filter(([name]) => name === 'USER_SEEK');
    expect(reports).toEqual(replay ? [['USER_SEEK', { from: 10, to: 20 }]] : []);
  });

  // A jump past either end gives no target instead of a shortened jump: 7.9 - 10 lies before the
  // start, and 591 + 10 = 601 lies behind the end. Reaching an end exactly is allowed, as with 590
  // + 10 = 600. Fractions are dropped, so 10.9 - 10 gives 0.
  it.each([
    { position: 7.9, seconds: -10, target: undefined },
    { position: 10.9, seconds: -10, target: 0 },
    { position: 590, seconds: 10, target: 600 },
    { position: 591, seconds: 10, target: undefined },
  ])('jumps %j', ({ position, seconds, target }) => {
    expect(jumpTarget(600, position, seconds)).toBe(target);
  });

  it('skips back from the real position of a low-latency class, although the thumb shows the live edge', async () => {
    const bar = createRef<SeekBarHandle>();
    const { session, store, source } = await renderInClass(<SeekBar ref={bar} />, {
      props: { lessonData: { isLlHLSEnabled: true } },
      screen: { showLiveTag: true },
    });
    // The clock says 585 of 600 seconds, while the live tag puts the thumb at 600. Skipping back
    // from the thumb would ask for 590; 575 shows that the real position counts.
    act(() => {
      store.dispatch(setIsLiveDVR(true));
      store.dispatch(setVideoDuration(600));
      session.clock.report(585);
    });
    expect(screen.getByTestId('seek_bar').getAttribute('aria-valuenow')).toBe('600');
    act(() => bar.current?.jumpSeek(-10));
    expect(source.seek).toHaveBeenCalledExactlyOnceWith(575);
  });

  it('shows one marker per sync point, only for notes with a timestamp', () => {
    // Builds a saved note with a timestamp of 1000, so that each case names only what matters to
    // it.
    const note = (
      uid: string,
      ordering_id: number,
      changes: Partial<LearnerNoteRecord> = {},
    ): LearnerNoteRecord => ({
      uid,
      ordering_id,
      category: 0,
      status: NOTE_UI_STATES.SAVED,
      description: { title: uid, x: 0, y: 0 },
      created_at: '',
      timestamp: 1000,
      ...changes,
    });
    // The markers come out by `ordering_id`, so `c` with 2 stands before the notes with 9. Of `a`
    // and `b`, which share 9, the later one stays, and `d` is left out for its timestamp of -1.
    const notes = [note('a', 9), note('b', 9), note('c', 2), note('d', 3, { timestamp: -1 })];
    expect(notesToMark(notes).map(({ uid }) => uid)).toEqual(['c', 'b']);
  });

  it('shows the position of a replay, and skips from there', async () => {
    const { session, source } = await openControls({ props: { replay: true } });
    // 125.7 seconds are shown as 02:05, with the fraction cut off. The first jump goes to 135 and
    // the second to 145, so the second counts from the first one's target, although the test
    // reports no new position in between.
    act(() => session.clock.report(125.7));
    expect(screen.getByTestId('elapsed_time').textContent).toBe('02:05');
    await tapButton('Forward 10 seconds');
    await tapButton('Forward 10 seconds');
    expect(source.seek.mock.calls).toEqual([[135], [145]]);
  });

  it('stays visible while it is dragged, even if the video buffers meanwhile', async () => {
    const { session } = await openControls({ props: { replay: true } });
    // Faked only after the awaited setup, because nothing below has to wait for real time.
    vi.useFakeTimers();
    act(session.playVideo);
    // The drag begins before the controls are asked for again, and 6 seconds then pass without
    // hiding them. Only after `isSeeking` is reset do 4 seconds suffice, which shows that the drag
    // was what kept them.
    act(session.onSeekStart);
    act(session.showVideoControls);
    act(() => void vi.advanceTimersByTime(6000));
    expect(session.state.screen.showVideoControls).toBe(true);
    act(() => session.update({ isSeeking: false }));
    act(() => void vi.advanceTimersByTime(4000));
    expect(session.state.screen.showVideoControls).toBe(false);
  });

  it('has no pause button at the live edge, and shows "GO LIVE" behind it', async () => {
    const { store, source } = await openControls({});
    // This class is neither a recording nor HLS nor DVR, so `canControlPlayback` is false and the
    // whole middle row is missing.
    expect(screen.queryByRole('button', { name: /Play|Pause/ })).toBeNull();
    screen.getByText('LIVE');
    act(() => void store.dispatch(setIsLiveDVR(true)));
    await tapText('GO LIVE');
    expect(source.goLive).toHaveBeenCalledOnce();
  });

  it('says "LIVE" in a low-latency class only at its live edge', async () => {
    const { session, store, source } = await openControls({
      props: { lessonData: { isLlHLSEnabled: true } },
      screen: { isHlsClass: true, showLiveTag: true },
    });
    act(() => void store.dispatch(setIsLiveDVR(true)));
    // One of the two is the title bar's badge, which needs a live HLS class at its edge.
    expect(screen.getAllByText('LIVE')).toHaveLength(2);
    act(() => session.update({ showLiveTag: false }));
    // A string has to match the whole text, so "GO LIVE" isn't found by this query and can still
    // be tapped below.
    expect(screen.queryByText('LIVE')).toBeNull();
    await tapText('GO LIVE');
    expect(source.goLive).toHaveBeenCalledOnce();
  });
});

// The banner hides the controls only from a playing video. Here it is paused, so "Play" can be
// tapped, and that very tap makes the rule apply: the controls go, after a fade that `waitFor`
// sits out.
it('keeps the controls of a paused replay usable under a handout banner', async () => {
  const { store } = await openControls({ props: { replay: true } });
  act(() => void store.dispatch(setHandoutAnnouncementVisbile(HandoutBannerTypes.POST_HANDOUT_BANNER, 10)));
  await tapButton('Play');
  expect(store.getState().video.isVideoPlaying).toBe(true);
  await waitFor(() => expect(screen.queryByTestId('video_controls')).toBeNull());
});

it('hides the controls while a sheet is open', async () => {
  const { store, session } = await openControls({ props: { replay: true } });
  // The controls are asked for after the sheet has opened, so the test shows that the sheet
  // outweighs `showVideoControls` and doesn't merely hide them once.
  act(() => {
    store.dispatch(openSheet('VIDEO_SETTINGS'));
    session.showVideoControls();
  });
  await waitFor(() => expect(screen.queryByTestId('video_controls')).toBeNull(), { timeout: 2000 });
});

// The saved speed is 2, but the chip reads 1.5x, so the cap applies to the restored speed as well
// as to the picker's list.
it('has the speeds of recorded content in the title bar, capped on a restricted device', async () => {
  saveState('REPLAY_PLAYBACK_SPEED', { speed: 2 });
  // The saved speed is applied by the `restorePlaybackSpeed` feature, which has to be among those
  // the class starts with.
  const { session } = await openControls({
    props: { replay: true, isRecordedContent: true },
    features: [restorePlaybackSpeed],
    screen: { isPlaybackRestricted: true },
  });
  expect(screen.queryByTestId('video_controls_slides_btn')).toBeNull();
  await tapText('1.5x');
  // An open picker replaces the title bar, so the missing back button shows that it has opened,
  // and its return at the end that choosing a speed has closed it.
  expect(screen.queryByTestId('video_controls_back_btn')).toBeNull();
  expect(screen.queryByText('2x')).toBeNull();
  await tapText('1.25x');
  expect(session.state.screen.playbackSpeed).toBe(1.25);
  screen.getByTestId('video_controls_back_btn');
});

// The first two values only complete the test's name. The live class is left with no saved speed,
// while the mentoring session, opened in the same way, keeps 2.
it.each([
  ['forgets', 'live class', {}, undefined],
  ['keeps', 'mentoring session', { isLiveMentoring: true }, { speed: 2 }],
])('%s the saved playback speed of recordings on opening a %s', async (_, __, props, speed) => {
  saveState('REPLAY_PLAYBACK_SPEED', { speed: 2 });
  await openControls({ props, features: [restorePlaybackSpeed] });
  expect(getState('REPLAY_PLAYBACK_SPEED')).toEqual(speed);
});

it('keeps the controls visible while a picker is open, and hides them later', async () => {
  // With `shouldAdvanceTime` the fake clock also runs along with real time, so that helpers which
  // wait for a timer can finish.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { session } = await openControls({ props: { replay: true, isRecordedContent: true } });
  const wait = () => act(() => vi.advanceTimersByTimeAsync(10_000));
  act(session.playVideo);
  await tapText('1x');
  // Asks for the controls again while the picker is open, and 10 seconds later the picker can
  // still be tapped. Choosing a speed ends the hold but leaves the controls for the moment; only
  // the second wait hides them.
  act(session.showVideoControls);
  await wait();
  await tapText('1.25x');
  expect(screen.queryByTestId('video_controls')).not.toBeNull();
  await wait();
  expect(screen.queryByTestId('video_controls')).toBeNull();
});

it('opens the controls without a tap on the picture, and keeps them while a key has the focus on one', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // Starts with hidden controls, so the toggle is the way in.
  const { session } = await openControls({ props: { replay: true }, screen: { showVideoControls: false } });
  act(session.playVideo);
  await tapButton('Show controls');
  // Moves the focus from the toggle to a control, so the hold has to survive the change through
  // the 10 seconds that follow.
  act(() => screen.getByRole('button', { name: 'Pause' }).focus());
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  // Buffering puts a loader into the button. It must remain the same focused element, still named
  // "Pause", or a learner using keys would lose the place.
  act(() => void session.store.dispatch(setIsVideoBuffering(true)));
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Pause' }));
  // Leaving the button ends the hold, and within 5 seconds the controls are gone, as the toggle's
  // changed label tells.
  act(() => screen.getByRole('button', { name: 'Pause' }).blur());
  await act(() => vi.advanceTimersByTimeAsync(5000));
  screen.getByRole('button', { name: 'Show controls' });
});

// Android ignores `pointerEvents` on a text, so a view around it must let the tap through.
it('lets taps pass through the titles of the controls and of a picker', async () => {
  await openControls({ props: { replay: true, isRecordedContent: true } });
  // Reads the computed style of the element around the text, because a setting on the text itself
  // would not be enough.
  const eventsAround = ({ parentElement }: HTMLElement) =>
    parentElement && getComputedStyle(parentElement).pointerEvents;
  expect(eventsAround(screen.getByTestId('video_controls_title_text'))).toBe('none');
  await tapText('1x');
  expect(eventsAround(screen.getByText(/speed/i))).toBe('none');
});

// A live class has no qualities to choose from here, so the picker shows a notice and closes
// itself. The exact count makes sure that it does so once.
it('closes the quality notice of a live class after a few seconds', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const onClose = vi.fn();
  await renderInClass(<VideoQualityPicker onClose={onClose} />);
  screen.getByText(/adjusts to your connection/);
  act(() => void vi.advanceTimersByTime(4000));
  expect(onClose).toHaveBeenCalledOnce();
});

describe('a doubt clip', () => {
  // Makes a complete clip with fresh mocks on each call, so that no calls are carried over between
  // cases. `changes` comes last and can replace any field.
  const clip = (changes: Partial<DoubtClip>) => ({
    title: 'Q1',
    subjectName: 'Biology',
    feedback: '' as const,
    shouldAskForFeedback: true,
    isDemo: false,
    hasQuestion: false,
    isSheetOpen: false,
    solutionIndex: 0,
    isRating: false,
    solutionTitles: ['Q1', 'Q2'],
    changeSolution: vi.fn(),
    openQuestionsList: vi.fn(),
    openNegativeFeedback: vi.fn(),
    postPositiveFeedback: vi.fn(),
    sendFeedbackEvent: vi.fn(),
    close: vi.fn(),
    ...changes,
  });

  // Each row gives the changes to the clip, whether it is browsed, the text to tap, the callback
  // expected, and its arguments. From the first solution, index 0, a tap on "Q2" asks for index 1.
  // Browsed clips show the suggestion and the others the answer card, so both cards are covered.
  it.each<[Partial<DoubtClip>, boolean, string, keyof DoubtClip, unknown[]]>([
    [{}, true, 'Q2', 'changeSolution', [1]],
    [{ solutionIndex: 1 }, true, '2 solutions', 'openQuestionsList', []],
    [{}, false, 'Yes', 'postPositiveFeedback', []],
    [{}, false, 'No', 'sendFeedbackEvent', [false, 'NO']],
    [{ feedback: 'NEGATIVE' }, false, 'See more solutions', 'close', ['MORE_SUGGESTIONS']],
    [{ feedback: 'POSITIVE', isDemo: true }, false, 'Ask a new doubt', 'close', ['DEMO']],
  ])('%j, browsed: %s, handles a tap on "%s"', async (changes, isDoubtBrowse, text, callback, args) => {
    const doubt = clip(changes);
    await openControls({ props: { replay: true, isDoubtMode: true, isDoubtBrowse } }, doubt);
    await tapText(text);
    // The callback is looked up by its name from the row, and a second call or other arguments
    // would fail the case.
    expect(doubt[callback]).toHaveBeenCalledExactlyOnceWith(...args);
  });

  it('ignores a repeated rating, and pauses while the learner gives reasons for a dislike', async () => {
    // The clip is already liked, so "Like" has nothing new to report, while "Dislike" still opens
    // the reasons.
    const doubt = clip({ feedback: 'POSITIVE' });
    const { session } = await openControls(
      { props: { replay: true, isDoubtMode: true, isDoubtBrowse: true } },
      doubt,
    );
    // The video has to play first, or the pause checked at the end would prove nothing.
    act(session.playVideo);
    await tapButton('Like');
    expect(doubt.sendFeedbackEvent).not.toHaveBeenCalled();
    await tapButton('Dislike');
    expect(doubt.openNegativeFeedback).toHaveBeenCalledOnce();
    expect(session.state.video.isVideoPlaying).toBe(false);
  });

  it.each([
    ['Maths', '#DE4B9B'],
    ['zoology', '#00B3B3'],
    ['9th', '#CF866F'],
    ['0', '#3C4852'],
    ['', '#3C4852'],
  ])('colours the subject "%s"', (subject, color) => expect(getColorForText(subject)).toBe(color));
});

describe('the nav bar and its settings', () => {
  // Both are rendered together, because the settings button in the nav bar leads to the panel.
  const view = (
    <>
      <VerticalNavBar />
      <VideoSettingsPanel />
    </>
  );

  it('moves the coach mark to the next unused button, and remembers that', async () => {
    const sendEvent = vi.spyOn(SegmentEventManager, 'sendEvent');
    const { unmount } = await renderInClass(view);
    screen.getByTestId('doubts_coachmark');
    await tapButton('Doubts Tab Button');
    // Only the last three events are compared, in their order, so whatever was sent before the tap
    // doesn't matter.
    expect(sendEvent.mock.calls.map(([name]) => name).slice(-3)).toEqual([
      'DOUBTS_COACHMARK_CLICKED',
      'DOUBT_TAB_CLICKED',
      'LEARNER_TAB_SWITCHED',
    ]);
    await tapButton('Video Settings Button');
    // The status must have reached the storage before the class is unmounted, since the second
    // rendering has nothing else to learn it from.
    await waitFor(() => expect(getItem('COACH_MARK_STATUS')).toContain('"VIDEO_CONTROLS_SETTINGS":"SEEN"'));
    unmount();

    await renderInClass(view);
    // Doubts and settings have both been used, so exactly one mark is left, on the raise-hand
    // button.
    expect(screen.getAllByTestId(/coachmark/).map((mark) => mark.dataset.testid)).toEqual([
      'raise_hand_coachmark',
    ]);
  });

  // Each row can switch its state on and off, as the tooltip has to return once the learner is
  // free again and not count as used.
  it.each<[string, (shown: Awaited<ReturnType<typeof renderInClass>>, isBusy: boolean) => unknown]>([
    ['types', ({ store }, isBusy) => store.dispatch(setIsAnyInputFocused(isBusy))],
    ['is invited', ({ store }, isBusy) => store.dispatch(setIsRaiseHandEducatorInviteActive(isBusy))],
    ['has a sheet open', ({ store }, isBusy) => store.dispatch((isBusy ? openSheet : closeSheet)('BANNED'))],
    ['reads an introduction', ({ session }, isBusy) => session.update({ isIntroductionOpen: isBusy })],
    [
      'looks at the handouts',
      ({ store }, isBusy) => store.dispatch(setSidebarActiveView(isBusy ? 'HANDOUTS' : 'CHAT')),
    ],
  ])('hides the coach mark’s tooltip while the learner %s', async (_, setBusy) => {
    const shown = await renderInClass(view);
    act(shown.session.onUserActivity);
    screen.getByTestId('doubts_coachmark');
    act(() => void setBusy(shown, true));
    expect(screen.queryByTestId('doubts_coachmark')).toBeNull();
    act(() => void setBusy(shown, false));
    screen.getByTestId('doubts_coachmark');
  });

  it('uncovers a pinned message once the coach mark’s tooltip could be read', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { store } = await renderInClass(view);
    // Called without a message, it removes the pinned one.
    const pin = (pinnedMessage?: ChatMessageRecord) =>
      act(() => void store.dispatch(updateChat({ pinnedMessage })));
    pin(readChatMessage({ text: 'Page 12' }, 1));
    screen.getByTestId('doubts_coachmark');
    // The tooltip gets 4 seconds over the message and then makes way. It isn't used up by that,
    // since it is back as soon as the message is gone.
    await act(() => vi.advanceTimersByTimeAsync(4000));
    expect(screen.queryByTestId('doubts_coachmark')).toBeNull();
    pin();
    screen.getByTestId('doubts_coachmark');
  });

  it('shows the coach mark’s tooltip in a recording too, until its button has been used or it covers the notes’ field', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { store } = await renderInClass(view, { props: { replay: true }, features: [startNotes] });
    screen.getByTestId('doubts_coachmark');
    // After a minute the tooltip is hidden, but turning the sidebar to the chat brings it back.
    // Time alone therefore doesn't finish it; tapping its button does, and the mark moves on to
    // the settings.
    await act(() => vi.advanceTimersByTimeAsync(60_000));
    expect(screen.queryByTestId('doubts_coachmark')).toBeNull();
    act(() => void store.dispatch(setSidebarActiveView('CHAT')));
    screen.getByTestId('doubts_coachmark');
    await tapButton('Doubts Tab Button');
    expect(screen.queryByTestId('doubts_coachmark')).toBeNull();
    screen.getByTestId('video_control_settings_coachmark');
  });

  it('has no raise-hand button in a low-latency class, which has no calls', async () => {
    // The token and the raise-hand feature are set up on purpose, so that the missing button is
    // due to the class being a low-latency one. The store is checked too, for neither the offer
    // nor a sheet may appear.
    const { store } = await renderInClass(view, {
      props: { lessonData: { isLlHLSEnabled: true } },
      token: { is_exclusive_learner: true },
      features: [startRaiseHand],
    });
    expect(screen.queryByTestId('rah_tab_btn')).toBeNull();
    expect([selectShouldShowRaiseHand(store.getState()), selectOpenSheet(store.getState())]).toEqual([
      false,
      null,
    ]);
  });

  it('shows the note hint instead of a coach mark after a screenshot', async () => {
    const { store } = await renderInClass(view);
    // Learner notes are enabled before the screenshot succeeds, as the hint belongs to them.
    act(() => {
      store.dispatch(
        setLearnerNotesData({ endpoint: '', notesToken: '', parentUid: '', isLearnerNotesEnabled: true }),
      );
      store.dispatch(setScreenshotButtonStatus('SUCCESS'));
    });
    screen.getByText(SCREENSHOT_SAVED);
    expect(screen.queryByTestId('doubts_coachmark')).toBeNull();
  });

  it('shows it over a pinned message too, whatever hint its button had before', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { store } = await renderInClass(view);
    const notes = { endpoint: '', notesToken: '', parentUid: '', isLearnerNotesEnabled: true };
    act(() => {
      store.dispatch(setLearnerNotesData(notes));
      store.dispatch(updateChat({ pinnedMessage: readChatMessage({ text: 'Page 12' }, 1) }));
    });
    // Visits the doubts and returns to the chat, so that the buttons have been through other
    // hints. With the message pinned for 4 seconds an ordinary tooltip would have made way, but
    // the screenshot's hint still has to show.
    for (const tab of ['DOUBTS', 'CHAT'] as const) act(() => void store.dispatch(setSidebarActiveView(tab)));
    await act(() => vi.advanceTimersByTimeAsync(4000));
    act(() => void store.dispatch(setScreenshotButtonStatus('SUCCESS')));
    screen.getByText(SCREENSHOT_SAVED);
  });

  it('switches a replay’s quality and video, but ignores a tap on the current option', async () => {
    const { session, source } = await renderInClass(view, { props: { replay: true } });
    session.streams.setForUseDefaults();
    // Replaced by a mock so that the calls can be counted without a real switch of streams.
    session.streams.switchStream = vi.fn();
    expect(screen.queryByTestId('rah_tab_btn')).toBeNull();
    await tapButton('Video Settings Button');
    await tapText('360p');
    // Asking for a radio that is checked makes sure that 360p is already the current option, so
    // this second tap must add no call.
    tap(screen.getByRole('radio', { name: '360p', checked: true }));
    expect(session.streams.switchStream).toHaveBeenCalledOnce();
    // The video is on at this point, so "With video" is the current option and is ignored; the
    // single toggle comes from "Audio only".
    await tapText('With video');
    await tapText('Audio only');
    expect(source.toggleVideo).toHaveBeenCalledOnce();
  });
});
