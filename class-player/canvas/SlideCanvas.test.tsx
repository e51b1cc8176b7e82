/*
 * Tests the canvas from two sides: some cases render components and read the resulting elements or
 * image requests, others drive a CanvasController directly and read its getters. Events go in
 * through the player, and delayed work shows only after the fake timers are advanced. Images are
 * stubbed before each test, so none loads or fails until a test calls its handler. Several checks
 * compare by identity, because the components rely on unchanged data keeping its reference.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { EVENTS } from '@kovani/class-player/constants/wire';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import type { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { eventsBetween } from '@kovani/sample/service/classroom/script';
import { createTimelinePlayer, onBoard, onCanvas, receiveAll, stroke } from '@kovani/sample/testTimeline';
import { act, render, within } from '@testing-library/react';
import { Provider } from 'react-redux';
import { beforeEach, expect, it, vi } from 'vitest';
import { CanvasController } from './CanvasController';
import { CANVAS_TEST_IDS, SlideCanvas } from './SlideCanvas';
import { getRotatedScale, SlideImage } from './SlideImage';

const STARTED_AT = Date.UTC(2026, 0, 12);

/**
 * Returns a reader instead of a list, so each call sees the paths of that moment. It covers the
 * finished drawing only, as a stroke in progress lives in another layer.
 */
function show(player: TimelinePlayer) {
  const { container } = render(
    <Provider store={player.store}>
      <SlideCanvas player={player} />
    </Provider>,
  );
  const drawing = within(container).getByTestId(CANVAS_TEST_IDS.drawing);
  return () => [...drawing.querySelectorAll('path')].map((path) => path.getAttribute('d'));
}

/** Images load or fail when the test says so. */
function holdImages() {
  const images: { src?: string; onerror?: () => void }[] = [];
  // A plain function, since an arrow function can't be called with new. The object it returns
  // takes the place of the instance, so the test sees the src and handlers that are set on it.
  vi.stubGlobal('Image', function Image() {
    const image = {};
    images.push(image);
    return image;
  });
  return images;
}

beforeEach(() => {
  // Comes before a test creates anything, so that the timers of players and controllers are fake
  // from the start.
  vi.useFakeTimers();
  holdImages();
});

it.each([245_000, 375_000])('shows the same board at %i ms live, rewound and replayed', async (moment) => {
  const live = createTimelinePlayer('live');
  const drawnLive = show(live);
  act(() => receiveAll(live, eventsBetween(STARTED_AT, -1, moment)));
  act(() => void vi.advanceTimersByTime(200));
  const [board, slideUid] = [drawnLive(), live.slide?.uid];
  // Guards the comparisons below, which two empty boards would also pass.
  expect(board.length).toBeGreaterThan(10);

  // Moves the class on to 700 seconds first, so that the seek really has to take later strokes
  // away again.
  act(() => receiveAll(live, eventsBetween(STARTED_AT, moment, 700_000)));
  act(() => live.seek(STARTED_AT + moment));
  expect([drawnLive(), live.slide?.uid]).toEqual([board, slideUid]);

  const replay = createTimelinePlayer('replay');
  const drawnInReplay = show(replay);
  await act(() => replay.timeline.replace(eventsBetween(STARTED_AT, -1, 599_999)));
  act(() => {
    // Starts a minute early and then reports the clock at the moment itself, so the board is
    // reached by playing events forward and not by the seek alone. The seek takes milliseconds and
    // the clock seconds: 245,000 becomes 245.
    replay.seek(moment - 60_000);
    replay.clock.report(moment / 1000);
    replay.run(true);
    vi.advanceTimersByTime(1000);
  });
  expect([drawnInReplay(), replay.slide?.uid]).toEqual([board, slideUid]);
});

it.each([
  ['live', 'HISTORY_COMMIT'],
  ['replay', 'EVENT_TIMELINE_PROFILE'],
] as const)('reports the start of a %s class after its events have loaded', (kind, name) => {
  const sendData = vi.spyOn(EventSender, 'sendData');
  const hasReported = () => sendData.mock.calls.some(([event]) => event === 'CLASS_START_SUCCESS');
  // The success event is sent only if this profile is running when the canvas reports.
  EventSender.getOrCreateProfile('START_CLASS_SUCCESS_PROFILE').start();
  const player = createTimelinePlayer(kind);
  show(player);
  act(() => {
    receiveAll(player, stroke(1, 'a'));
    vi.advanceTimersByTime(100);
  });
  // A drawn stroke isn't enough: the report waits for the profile named in the table to be
  // complete.
  expect(hasReported()).toBe(false);
  act(() => {
    EventSender.getOrCreateProfile(name).end();
    // The canvas reads that completion when its controller notifies it or when it renders, and the
    // seek prompts this.
    player.seek(2);
  });
  expect(hasReported()).toBe(true);
});

it('draws a growing stroke without dispatching actions or redrawing finished strokes', () => {
  const player = createTimelinePlayer('live');
  const controller = new CanvasController(player, 500);
  controller.start();
  const onDispatch = vi.fn();
  player.store.subscribe(onDispatch);
  const finished = controller.getFigures();
  const events = stroke(1, 'a');
  const onChange = vi.fn();
  controller.subscribe(onChange);
  // The first two events leave the stroke unfinished, and together they cause a single
  // notification.
  receiveAll(player, events.slice(0, 2));
  vi.advanceTimersByTime(40);
  expect(onChange).toHaveBeenCalledOnce();
  // Must be the same array, not just an equal one, or React would render the finished drawing
  // again for each piece of the stroke.
  expect(controller.getFigures()).toBe(finished);
  expect(controller.getTopLayer().figures).toHaveLength(1);
  // No time is advanced after these events, so the finished stroke has to reach the list at once.
  receiveAll(player, events.slice(2));
  expect(controller.getFigures()).toHaveLength(1);
  expect(onDispatch).not.toHaveBeenCalled();
});

it('draws nothing while the learner is away, and on their return all that was missed', () => {
  const player = createTimelinePlayer('live');
  const controller = new CanvasController(player, 500);
  controller.start();
  // Lets the first drawing pass before subscribing, so that it can't be mistaken for a reaction to
  // the stroke.
  vi.advanceTimersByTime(40);
  const onChange = vi.fn();
  controller.subscribe(onChange);
  player.store.dispatch(updateScreen({ appState: 'INACTIVE' }));
  receiveAll(player, stroke(1, 'a'));
  vi.advanceTimersByTime(100);
  expect(onChange).not.toHaveBeenCalled();
  player.store.dispatch(updateScreen({ appState: 'ACTIVE' }));
  vi.advanceTimersByTime(40);
  expect(controller.getFigures()).toHaveLength(1);
});

it('debounces the slide while the educator flicks through the deck', () => {
  const player = createTimelinePlayer('live');
  receiveAll(
    player,
    [0, 1, 2, 3, 4, 5].map((i) => onBoard(0, { e: EVENTS.ADD_SLIDE, i, uid: `s${i}` })),
  );
  const controller = new CanvasController(player, 500);
  controller.start();
  vi.advanceTimersByTime(500);
  // The changes come 50 ms apart. After 250 ms the canvas has got to s3, so it does move on during
  // the flicking, and 80 ms of rest bring it to s5.
  for (const s of [1, 2, 3, 4, 5]) {
    receiveAll(player, [onBoard(500 + s * 50, { e: EVENTS.SLIDE_CHANGE, s })]);
    vi.advanceTimersByTime(50);
  }
  expect(controller.getSlide()?.uid).toBe('s3');
  vi.advanceTimersByTime(80);
  expect(controller.getSlide()?.uid).toBe('s5');
});

it('keeps the pointer’s position when the slide changes', () => {
  const player = createTimelinePlayer('live');
  const controller = new CanvasController(player, 500);
  controller.start();
  receiveAll(player, [
    onBoard(0, { e: EVENTS.ADD_SLIDE, i: 1 }),
    onCanvas(0, { e: EVENTS.POINTER, p: { x: 0.3, y: 0.4 } }),
    onBoard(1000, { e: EVENTS.SLIDE_CHANGE, s: 1 }),
  ]);
  vi.advanceTimersByTime(40);
  expect(controller.getTopLayer().pointer).toMatchObject({ x: 0.3, y: 0.4 });
});

it('retries a failed image with growing delays and other forms of its URL', async () => {
  // Stubs Image again to get hold of the list, because the one made before each test isn't kept.
  const images = holdImages();
  render(<SlideImage url="http://127.0.0.1/a.png" useImgixUrl imageQuality={30} />);
  // The wait grows by a second with each failure and stays at four. One millisecond before it
  // ends, no new request may have been made.
  for (const delay of [1000, 2000, 3000, 4000, 4000]) {
    const count = images.length;
    await act(async () => images.at(-1)?.onerror?.());
    act(() => void vi.advanceTimersByTime(delay - 1));
    expect(images).toHaveLength(count);
    act(() => void vi.advanceTimersByTime(1));
    expect(images).toHaveLength(count + 1);
  }
  const urls = images.map(({ src }) => src);
  // The first four attempts use four different URLs, the third being the plain one, and the fifth
  // goes back to the first.
  expect(new Set(urls.slice(0, 4)).size).toBe(4);
  expect([urls[2], urls[4]]).toEqual(['http://127.0.0.1/a.png', urls[0]]);
});

// The canvas ratio is 1.78 throughout. The rows cover a clearly narrower image, one as wide as the
// canvas, a half turn that needs no scaling, and an image whose size isn't known yet.
it.each([
  [90, 0.75, 1 / 0.75],
  [270, 1.78, 1.78],
  [180, 0.75, 1],
  [90, Number.NaN, 1],
])('scales an image turned by %i° with ratio %d by %d', (rotation, ratio, scale) => {
  expect(getRotatedScale(rotation, ratio, 1.78)).toBe(scale);
});

it('caches the outlines of the previous slide, but not those of older ones', () => {
  const player = createTimelinePlayer('live');
  receiveAll(player, [
    ...[1, 2].map((i) => onBoard(0, { e: EVENTS.ADD_SLIDE, i })),
    ...stroke(1, 'a'),
    ...[1, 2].map((s) => onBoard(s * 1000, { e: EVENTS.SLIDE_CHANGE, s })),
  ]);
  const controller = new CanvasController(player, 500);
  controller.start();
  function outlineAfterVisiting(...times: number[]) {
    // Each round ends at 500, before the first slide change, so the outline read is that of the
    // slide with the stroke.
    for (const time of [...times, 500]) player.seek(time);
    return controller.getFigures()[0]?.outline;
  }
  const outline = outlineAfterVisiting();
  // With one other slide in between, the very same object comes back. After two others the outline
  // is traced anew, so it's equal but not identical.
  expect(outlineAfterVisiting(1000)).toBe(outline);
  const retraced = outlineAfterVisiting(1000, 2000);
  expect(retraced).not.toBe(outline);
  expect(retraced).toEqual(outline);
});
