import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { SeekBarNoteMarkers } from '@kovani/class-player/controls/seek-bar/SeekBarNoteMarkers';
import { VideoSettingsPanel } from '@kovani/class-player/controls/settings/VideoSettingsPanel';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { openSheet } from '@kovani/class-player/session/sheets';
import { NotesCategory } from '@kovani/class-player/store/models/learnerNote';
import { setIsLearnerNotesVisible, setSeekBarWidth } from '@kovani/class-player/store/slices/learnerNotes';
import { setIsReplayDataProcessed } from '@kovani/class-player/store/slices/replay';
import { ClassStates, type ScreenState } from '@kovani/class-player/store/slices/screen';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { clearCache } from '@kovani/platform/storage/expiringStorage';
import { hostCalls, setHostMethod } from '@kovani/sample/host/hostCalls';
import { eventsBetween } from '@kovani/sample/service/classroom/script';
import { tap, tapButton, tapText, touch } from '@kovani/sample/tap';
import { renderInClass, startSampleClass } from '@kovani/sample/testClass';
import { advanceTime } from '@kovani/sample/testRoom';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ScreenshotCapture } from './capture/ScreenshotCaptureButton';
import { LearnerNotesView } from './LearnerNotesView';
import { createLearnerNote } from './learnerNotesActions';
import { notesService } from './notesService';
import { startNotes } from './startNotes';

const loadTimeline = (session: ClassSession, seconds: number) =>
  act(() => session.timeline.replace(eventsBetween(0, -1, seconds * 1000)));

async function openNotes({
  service = startSampleClass(),
  knownSeconds = 599,
  state = {} as Partial<ScreenState>,
} = {}) {
  const view = (
    <>
      <LearnerNotesView />
      <ScreenshotCapture />
    </>
  );
  const opened = await renderInClass(view, {
    props: { replay: true },
    features: [startNotes],
    service,
    screen: state,
  });
  const { session, store } = opened;
  await loadTimeline(session, knownSeconds);
  act(() => void store.dispatch(setIsReplayDataProcessed(true)));
  await advanceTime(100);
  const introduction = screen.queryByText('Start taking notes');
  if (introduction) {
    tap(introduction);
    expect(document.activeElement?.textContent).toBe('Add a note');
  }
  return {
    ...opened,
    goTo: (seconds: number) => act(() => session.player.seek(seconds * 1000)),
    add: (ordering_id: number, title: string, category = NotesCategory.BOOKMARK) =>
      createLearnerNote(session, { category, ordering_id, description: { title, x: 0, y: 0 } }),
    sent: (path: string) =>
      service.requests.filter(({ method, url }) => method !== 'GET' && url.endsWith(path)),
  };
}

const rows = () =>
  screen.queryAllByTestId('note_item_text_description').map((text) => text.parentElement?.textContent);
const type = (value: string) => fireEvent.change(screen.getByLabelText('Note'), { target: { value } });
const openDraft = () => tap(screen.getByTestId('create_note_cta'));

async function press(name: string) {
  await tapButton(name);
  await advanceTime(100);
}

beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));

describe('writing a note', () => {
  it('keeps the time at which the draft was started, also after it was closed and reopened', async () => {
    const { goTo, goBack } = await openNotes();
    goTo(125);
    openDraft();
    type('  Two chromatids ');
    act(() => void pressBack());
    expect(goBack).not.toHaveBeenCalled();
    goTo(300);
    openDraft();
    await press('SAVE');
    openDraft();
    await tapText('IMPORTANT');
    await press('SAVE');
    expect(rows()).toEqual(['02:00Two chromatids', '05:00Important']);
    expect(hostCalls.filter(({ name }) => name.endsWith('onNoteChange'))).toHaveLength(2);
  });

  it.each(['notes/note', 'note_item/create'])('keeps the note when %s fails', async (path) => {
    const { service, goTo } = await openNotes();
    service.faults.add({ path, times: 1, response: 500 });
    goTo(61);
    openDraft();
    type('Spindle fibers');
    await press('SAVE');
    await screen.findByText(/couldn’t be saved/);
    expect(rows()).toEqual(['01:00Not saved yetSpindle fibers']);
    goTo(200);
    await tapText('Spindle fibers');
    await press('Edit note');
    type('Spindle fibres');
    await press('SAVE');
    expect(rows()).toEqual(['01:00Spindle fibres']);
  });

  it.each([
    ['the network returns', () => [false, true].map((hasInternet) => ({ hasInternet }))],
    ['another one is saved', () => []],
  ])('saves a note that failed as soon as %s', async (_, changes) => {
    const { service, session, add } = await openNotes();
    service.faults.add({ path: 'create', times: 1, response: 500 });
    await act(() => expect(add(2, 'First')).rejects.toThrow());
    for (const change of changes()) act(() => session.update(change));
    await act(() => add(3, 'Second'));
    await advanceTime(100);
    expect(rows()).toEqual(['00:10First', '00:20Second']);
  });

  it('restores the text after the class was left before it is saved', async () => {
    const { service, session, unmount, goTo } = await openNotes();
    goTo(61);
    openDraft();
    type('Spindle fibres');
    act(() => session.close());
    unmount();
    clearCache();
    await openNotes({ service });
    await tapText('Spindle fibres');
    await press('SAVE');
    expect(rows()).toEqual(['01:00Spindle fibres']);
  });

  it.each([
    ['arrive late', { delay: 3000 }],
    ['are refused', { delay: 3000, response: 500 }],
    ['get lost', { response: 'silent' }],
  ] as const)(
    'saves notes and changes once if the learner leaves and comes back before they %s',
    async (_, fault) => {
      const { service, session, unmount, add, sent, goTo } = await openNotes();
      await act(() => add(3, 'Old'));
      for (const path of ['note_item/create', 'note_item/update'])
        service.faults.add({ path, times: 1, ...fault });
      for (const [at, text] of ['First', 'Second'].entries()) {
        goTo(at * 10 + 1);
        openDraft();
        type(text);
        await press('SAVE');
      }
      await tapText('Old');
      await press('Edit note');
      type('New');
      await press('SAVE');
      expect(rows()).toEqual(['00:00Saving…First', '00:10Second', '00:20Saving…New']);
      act(() => session.close());
      unmount();
      clearCache();
      await openNotes({ service });
      await advanceTime('delay' in fault ? 4000 : 31_000);
      expect(rows()).toEqual(['00:00First', '00:10Second', '00:20New']);
      expect(sent('/create').filter(({ status }) => status === 200)).toHaveLength(3);
    },
  );

  it.each([
    [
      'the notebook',
      [
        { path: 'parent_uid', delay: 1 },
        { path: 'notes/note', response: 'cut' },
      ],
    ],
    ['the note', [{ path: 'create', response: 'cut' }]],
    ['the note, and then the connection,', [{ path: 'create', response: 'cut' }, { response: 'lost' }]],
  ] as const)('saves a note once if the response to %s is lost', async (_, faults) => {
    const { service, goTo } = await openNotes();
    goTo(61);
    openDraft();
    type('Spindle fibres');
    for (const fault of faults) service.faults.add({ ...fault, times: 1 });
    await press('SAVE');
    if (rows().join().includes('Not saved yet')) {
      await tapText('Spindle fibres');
      await press('Edit note');
      await press('SAVE');
    }
    expect(rows()).toEqual(['01:00Spindle fibres']);
    cleanup();
    clearCache();
    await openNotes({ service });
    expect(rows()).toEqual(['01:00Spindle fibres']);
  });

  it('saves a second bookmark although the response to the first was lost', async () => {
    const { service, add, sent } = await openNotes();
    await act(() => add(1, 'First'));
    service.faults.add({ path: 'create', times: 1, response: 'cut' });
    service.faults.add({ path: 'fetch', times: 1, response: 'lost' });
    await act(() => expect(add(2, 'Bookmark')).rejects.toThrow());
    await act(() => add(3, 'Bookmark'));
    await advanceTime(100);
    expect(rows()).toEqual(['00:00First', '00:10Bookmark', '00:20Bookmark']);
    expect(sent('/create')).toHaveLength(3);
  });

  it.each([
    ['changed', ['00:10Changed']],
    ['deleted', []],
  ])(
    'isn’t saved twice if its response was lost and it was %s before the next try',
    async (change, saved) => {
      const { service, session, add, unmount } = await openNotes();
      await act(() => add(1, 'First'));
      service.faults.add({ path: 'create', times: 1, response: 'cut' });
      service.faults.add({ path: 'fetch', times: 1, response: 'lost' });
      await act(() => expect(add(2, 'Unconfirmed')).rejects.toThrow());
      await tapText('Unconfirmed');
      if (change === 'deleted') {
        await press('Delete note');
      } else {
        await press('Edit note');
        type('Changed');
        await press('SAVE');
      }
      act(() => session.close());
      unmount();
      clearCache();
      await openNotes({ service });
      expect(rows()).toEqual(['00:00First', ...saved]);
    },
  );

  it('keeps a second bookmark of a class without a timeline, also if its request was lost', async () => {
    const { service, store } = await renderInClass(<LearnerNotesView />, {
      props: { lessonData: { isLlHLSEnabled: true } },
      features: [startNotes],
    });
    openDraft();
    await press('SAVE');
    service.faults.add({ path: 'create', times: 1, response: 'lost' });
    openDraft();
    await press('SAVE');
    act(() => void store.dispatch(setIsLearnerNotesVisible(false)));
    act(() => void store.dispatch(setIsLearnerNotesVisible(true)));
    await advanceTime(100);
    expect(rows()).toHaveLength(2);
  });

  it('goes on saving after the learner has left, until they come back', async () => {
    const service = startSampleClass();
    service.faults.add({ path: 'notes', response: 500 });
    const { session, add, unmount, sent } = await openNotes({ service });
    await act(() => expect(add(1, 'First')).rejects.toThrow());
    await act(() => expect(add(2, 'Second')).rejects.toThrow());
    act(() => session.close());
    unmount();
    // They look in again, but leave before the class has loaded.
    const glimpse = await renderInClass(null, { props: { replay: true }, features: [startNotes], service });
    await advanceTime(100);
    act(() => glimpse.session.close());
    glimpse.unmount();
    await advanceTime(20_000);
    service.faults.clear();
    service.faults.add({ path: 'create', response: 500, times: 1 });
    await advanceTime(200_000);
    expect(sent('/create').filter(({ status }) => status === 200)).toHaveLength(2);
    clearCache();
    await openNotes({ service });
    await advanceTime(300_000);
    expect(rows()).toEqual(['00:00First', '00:10Second']);
    expect(sent('/create').filter(({ status }) => status === 200)).toHaveLength(2);
  });

  it('doesn’t send a change again that arrived after the learner had left', async () => {
    const { service, session, unmount, add, sent } = await openNotes();
    await act(() => add(2, 'Old'));
    service.faults.add({ path: 'update', times: 1, delay: 2000 });
    await tapText('Old');
    await press('Edit note');
    type('New');
    await press('SAVE');
    act(() => session.close());
    unmount();
    await advanceTime(3000);
    clearCache();
    await openNotes({ service });
    expect([rows(), sent('/update')]).toMatchObject([['00:10New'], { length: 1 }]);
  });

  it('is shown once if the learner comes back before its confirmation does', async () => {
    const { service, session, unmount, add } = await openNotes();
    await act(() => add(1, 'First'));
    service.faults.add({ path: 'note_item/create', times: 1, delay: 10_000 });
    act(() => void add(2, 'Second'));
    await advanceTime(6000);
    act(() => session.close());
    unmount();
    await openNotes({ service });
    expect(rows()).toEqual(['00:00First', '00:10Saving…Second']);
    await advanceTime(5000);
    expect(rows()).toEqual(['00:00First', '00:10Second']);
  });

  it('creates one notebook for the first notes of two quick visits', async () => {
    const { service, session, unmount, add } = await openNotes();
    service.faults.add({ path: 'parent_uid', times: 3, delay: 3000 });
    act(() => void add(2, 'First'));
    act(() => session.close());
    unmount();
    const second = await openNotes({ service });
    act(() => void second.add(3, 'Second'));
    await advanceTime(8000);
    expect(second.sent('/notes/note')).toHaveLength(1);
    expect(rows()).toEqual(['00:10First', '00:20Second']);
  });

  it('creates one notebook for two quick first notes', async () => {
    const { add, sent } = await openNotes();
    await act(() => Promise.all([add(2, 'First'), add(3, 'Second')]));
    expect(sent('/notes/note')).toHaveLength(1);
    expect(rows()).toHaveLength(2);
  });
});

describe('a saved note', () => {
  it('can change from important to bookmark, also after a failure', async () => {
    const { add, sent, service } = await openNotes();
    await act(() => add(2, 'Old', NotesCategory.IMPORTANT));
    service.faults.add({ path: 'note_item/update', times: 1, response: 500 });
    await tapText('Old');
    await press('Edit note');
    type('New');
    await tapText('BOOKMARK');
    await press('SAVE');
    await screen.findByText(/changes couldn’t be saved/);
    expect(rows()).toEqual(['00:10Not saved yetNew']);
    await tapText('New');
    await press('Edit note');
    await press('SAVE');
    expect(rows()).toEqual(['00:10New']);
    expect(sent('/update').at(-1)).toMatchObject({ status: 200, body: { category: 0 } });
  });

  it.each(['refused', 'slow'])('keeps a second edit that begins while the first is %s', async (first) => {
    const { add, sent, service } = await openNotes();
    await act(() => add(2, 'One'));
    const response = first === 'refused' ? 500 : undefined;
    service.faults.add({ path: 'note_item/update', times: 1, delay: 2000, response });
    for (const word of [' two', ' three']) {
      tap(screen.getByText(/^One/));
      await press('Edit note');
      const field = screen.getByLabelText<HTMLTextAreaElement>('Note');
      type(field.value + word);
      await press('SAVE');
    }
    expect(rows()).toEqual(['00:10Saving…One two three']);
    await advanceTime(3000);
    expect(rows()).toEqual(['00:10One two three']);
    expect(sent('/update').at(-1)).toMatchObject({ status: 200 });
    expect(JSON.stringify(sent('/update').at(-1)?.body)).toContain('One two three');
  });

  it('keeps an edit in whose middle Android ended the app', async () => {
    const { add, service } = await openNotes();
    await act(() => add(2, 'Old'));
    await tapText('Old');
    await press('Edit note');
    type('New');
    await advanceTime(1000);
    const stored = { ...localStorage };
    // Nothing that the ended app does arrives.
    service.faults.add({ path: 'update', response: 'lost', times: 1 });
    cleanup();
    await advanceTime(100);
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
    clearCache();
    await openNotes({ service });
    expect(rows()).toEqual(['00:10New']);
  });

  it('isn’t deleted by a double tap on its corner, where the button appears', async () => {
    const { add, sent } = await openNotes();
    await act(() => add(2, 'Kept'));
    await tapText('Kept');
    expect(touch(screen.getByLabelText('Delete note'))).toBe(false);
    await advanceTime(400);
    expect(touch(screen.getByLabelText('Delete note'))).toBe(true);
    await advanceTime(100);
    expect([rows(), sent('/delete').length]).toEqual([[], 1]);
  });

  it('stays after a failed delete, and disappears if it was already deleted', async () => {
    const { add, service, session } = await openNotes();
    const note = await act(() => add(2, 'Gone'));
    service.faults.add({ path: 'note_item/delete', times: 1, response: 500 });
    await tapText('Gone');
    await press('Delete note');
    expect(rows()).toHaveLength(1);
    const { learnerNotes } = session.state;
    await notesService(learnerNotes).delete(learnerNotes.noteUid, note.uid);
    await tapText('Gone');
    await press('Delete note');
    expect(rows()).toEqual([]);
  });

  it('is not reported missing when the notes fail to load', async () => {
    const first = await openNotes();
    await act(() => first.add(2, 'Kept'));
    first.unmount();
    first.service.faults.add({ path: 'note_item/fetch', times: 1, response: 'html' });
    await openNotes({ service: first.service });
    await screen.findByText('Your notes couldn’t be loaded');
    expect(screen.queryByText('No notes yet')).toBeNull();
    await press('Try again');
    await screen.findByText('Kept');
  });

  it('is not reported missing before the notes have loaded', async () => {
    const service = startSampleClass();
    service.faults.add({ path: '/notes/', delay: 5000 });
    await openNotes({ service });
    expect(screen.queryByText('No notes yet')).toBeNull();
    await advanceTime(5000);
    await screen.findByText('No notes yet');
  });

  it('doesn’t delay a class that was opened on another device', async () => {
    await renderInClass(<LearnerNotesView />, {
      screen: { hasClassLoaded: false, errorStatus: 'MULTIPLE_DEVICES' },
    });
    screen.getByText('No notes yet');
  });

  it('is not reported missing in a live class that had already ended', async () => {
    const state = { classState: ClassStates.ENDED, hasClassLoaded: false };
    await renderInClass(<LearnerNotesView />, { features: [startNotes], screen: state });
    await screen.findByText('Any notes that you took are in its recording.');
    expect(screen.queryByText('No notes yet')).toBeNull();
  });

  it('is shown even if the service returns only its uid', async () => {
    const { add } = await openNotes();
    vi.stubGlobal('fetch', async () => Response.json({ uid: 'N1' }));
    await act(() => add(2, 'Whole'));
    expect(rows()).toEqual(['00:10Whole']);
  });

  it('is loaded page by page, and shown once the timeline has its time', async () => {
    const first = await openNotes();
    for (let id = 1; id <= 45; id++) await act(() => first.add(id, `Note ${id}`));
    first.unmount();
    const { session } = await openNotes({ service: first.service, knownSeconds: 15 });
    expect(session.state.learnerNotes).toMatchObject({
      currentPage: 4,
      hasMoreNotes: false,
      learnerNotes: { length: 45 },
    });
    expect(rows()).toEqual(['00:00Note 1', '00:10Note 2']);
    await loadTimeline(session, 599);
    expect(rows()[2]).toBe('00:20Note 3');
    expect(rows().length).toBeLessThan(30);
  });
});

it('jumps to a note from its marker on the seek bar, also without the notes panel', async () => {
  const { session } = await renderInClass(<SeekBarNoteMarkers duration={600} />, {
    props: { replay: true },
    features: [startNotes],
  });
  const seek = vi.spyOn(session.source, 'seek');
  act(() => void session.store.dispatch(setSeekBarWidth(400)));
  await loadTimeline(session, 599);
  const note = { category: NotesCategory.IMPORTANT, ordering_id: 13, description: { title: '', x: 0, y: 0 } };
  await act(() => createLearnerNote(session, note));
  await tapButton(/^Important note at/);
  expect(seek.mock.calls).toEqual([[120]]);
});

describe('a screenshot', () => {
  it('can be switched off in the settings', async () => {
    const sendEvent = vi.spyOn(SegmentEventManager, 'sendEvent');
    const { store } = await renderInClass(
      <>
        <ScreenshotCapture />
        <VideoSettingsPanel isScreenshotToggleVisible />
      </>,
      { props: { replay: true }, features: [startNotes] },
    );
    screen.getByLabelText('Capture Button');
    act(() => store.dispatch(openSheet('VIDEO_SETTINGS')));
    await tapText('Off');
    expect(screen.queryByLabelText('Capture Button')).toBeNull();
    expect(sendEvent).toHaveBeenLastCalledWith(
      'LEARNER_NOTES_SCREENSHOT_SETTINGS_CHANGED',
      expect.objectContaining({ learner_notes_is_screenshot_visible: false }),
      [sourceTypes.REPLAY],
    );
  });

  it('fails when the host returns no image, and can be repeated', async () => {
    const { session, sent } = await openNotes();
    setHostMethod('ScreenshotCapture.takeScreenshot', 'missing');
    await press('Capture Button');
    expect(session.state.learnerNotes.screenshotButtonStatus).toBe('FAILURE');
    await advanceTime(1500);
    expect(session.state.learnerNotes.screenshotButtonStatus).toBe('NORMAL');
    expect(sent('/create')).toEqual([]);
  });

  it('runs once for two taps, and deletes the file after a failed upload', async () => {
    const { service, session } = await openNotes();
    service.faults.add({ path: 'sign-images', delay: 500, response: 500 });
    await press('Capture Button');
    await press('Capture Button');
    await advanceTime(500);
    expect(hostCalls.map(({ name }) => name).filter((name) => name.startsWith('ScreenshotCapture'))).toEqual([
      'ScreenshotCapture.takeScreenshot',
      'ScreenshotCapture.deleteFile',
    ]);
    expect(session.state.learnerNotes.screenshotButtonStatus).toBe('FAILURE');
  });

  it('is refused while the slides load', async () => {
    const { session } = await openNotes({ state: { errorStatus: 'LOADING_SLIDES' } });
    await press('Capture Button');
    await screen.findByText('Please wait until the slides have loaded');
    expect(session.state.learnerNotes.screenshotButtonStatus).toBe('NORMAL');
  });
});

it.each([
  ['a low-latency class', { props: { lessonData: { isLlHLSEnabled: true } } }],
  ['a class with a streamed board', { screen: { isCanvasStreaming: true } }],
])('shows the notes of %s, which has no timeline while it is live', async (_, options) => {
  await renderInClass(<LearnerNotesView />, { ...options, features: [startNotes] });
  openDraft();
  await press('SAVE');
  expect(rows()).toEqual([expect.stringMatching(/^\d+:\d\d [AP]MBookmark$/)]);
});
