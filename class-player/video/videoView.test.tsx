import { renderInClass } from '@kovani/sample/testClass';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { View } from 'react-native';
import { describe, expect, it, vi } from 'vitest';
import { setActiveBottomSheet } from '../store/slices/app';
import { setIsVideoEnabled, setVideoMode } from '../store/slices/video';
import { ClassVideoView } from './ClassVideoView';
import { Draggable, type DraggableHandle } from './Draggable';
import { type FrameFacts, frameLayout, frameParent, positionAfterDrag } from './frameLayout';
import { LearnerDetailsOnCanvas } from './learnerDetailsOverlay';
import { isEducatorBoxHidden } from './videoModes';

describe('the educator’s video frame', () => {
  const facts: FrameFacts = {
    videoMode: 'RECTANGLE',
    sessionType: 'LIVE_CLASS',
    isChatVisible: false,
    isPromotionalClass: false,
    cameraRatio: 0.3,
    chromaVideoAlignment: { l: 0, t: 0.7 },
  };
  it.each<[Partial<FrameFacts>, object]>([
    [{ isChatVisible: true }, { width: 240, initialPos: { x: 1, y: 0 }, canDrag: false }],
    [{}, { initialPos: { x: 0.9, y: 0.95 }, canDrag: true }],
    [{ sessionType: 'REPLAY_QMV' }, { canDrag: false }],
    [
      { videoMode: 'CIRCLE', isChatVisible: true },
      { width: 120, borderRadius: 60, canDrag: true },
    ],
    [
      { videoMode: 'CIRCLE', sessionType: 'REPLAY_VANTOR' },
      { width: 60, initialPos: { x: 0.94 }, canDrag: false },
    ],
    [{ videoMode: 'CHROMA' }, { width: 240, height: 120, initialPos: { x: 0, y: 1 }, canDrag: false }],
    [{ videoMode: 'CHROMA', cameraRatio: 1 }, { initialPos: { x: 0, y: 0 } }],
    [{ videoMode: 'FULL_SCREEN' }, { width: 800, height: 400, canDrag: false }],
  ])('lays out %j', (changes, expected) => {
    expect(frameLayout({ width: 800, height: 400 }, { ...facts, ...changes })).toMatchObject(expected);
  });

  it('gives a green-screen video the canvas’s position and size', () => {
    expect(frameParent({ width: 780, height: 360 }, 'CHROMA')).toEqual({ width: 640, height: 360 });
  });

  it('can be dragged along one axis, up to the edges', () => {
    const [middle, range] = [
      { x: 0.5, y: 0.5 },
      { x: 400, y: 200 },
    ];
    expect(positionAfterDrag(middle, { x: 100, y: 0 }, range)).toEqual({ x: 0.75, y: 0.5 });
    expect(positionAfterDrag(middle, { x: -900, y: 900 }, range)).toEqual({ x: 0, y: 1 });
  });
});

it('can be moved by an offset or to a point, up to the edges', () => {
  const view = createRef<DraggableHandle>();
  const range = { x: 400, y: 200 };
  render(
    <Draggable ref={view} range={range} initialPos={{ x: 0.5, y: 0.5 }} disabled={false} style={null}>
      <View testID="dragged" />
    </Draggable>,
  );
  const place = () => screen.getByTestId('dragged').parentElement?.style.transform;
  act(() => view.current?.moveDelta(100, -900));
  expect(place()).toBe('translateX(300px) translateY(0px)');
  act(() => view.current?.moveToPosition(50, 60));
  expect(place()).toBe('translateX(50px) translateY(60px)');
});

it('keeps its player while hidden or reshaped, and replaces it for each new source', async () => {
  const attach = vi.fn();
  const onError = vi.fn();
  const binding = { attach, onError, onLoad() {}, onProgress() {}, onBuffer() {}, onEnd() {} };
  const videoSource = { type: 'MP4', uri: 'http://127.0.0.1/output.mp4' } as const;
  const { store, session } = await renderInClass(
    <ClassVideoView binding={binding} width={800} height={400} />,
    {
      screen: { videoSource },
    },
  );
  const first = document.querySelector('video');
  act(() => {
    store.dispatch(setIsVideoEnabled(false));
    store.dispatch(setVideoMode('CIRCLE'));
  });
  expect(screen.getByTestId('round_video').querySelector('video')).toBe(first);

  await act(async () => session.update({ videoSource: { ...videoSource } }));
  const second = screen.getByTestId('round_video').getElementsByTagName('video')[0];
  expect(second).not.toBe(first);
  expect(first?.getAttribute('src')).toBeNull();
  attach.mock.lastCall?.[0].seek(42);
  expect(second?.currentTime).toBe(42);
  if (second) fireEvent.error(second);
  expect(onError).toHaveBeenCalledOnce();
});

it.each([
  ['the controls', {}, { showVideoControls: true }, true],
  ['a poll', {}, { isPollActive: true }, true],
  ['nothing else', {}, {}, false],
  ['nothing in a replay', { replay: true }, { showVideoControls: true }, false],
])('a green-screen video is hidden by %s', async (_, props, changes, isHidden) => {
  const { store } = await renderInClass(null, { props, screen: changes });
  store.dispatch(setVideoMode('CHROMA'));
  expect(isEducatorBoxHidden(store.getState())).toBe(isHidden);
});

it('a green-screen video is hidden by the report form', async () => {
  const { store } = await renderInClass(null);
  store.dispatch(setVideoMode('CHROMA'));
  store.dispatch(setActiveBottomSheet('REPORT'));
  expect(isEducatorBoxHidden(store.getState())).toBe(true);
});

it('fills the class area in a camera-only class', async () => {
  const binding = { attach() {}, onError() {}, onLoad() {}, onProgress() {}, onBuffer() {}, onEnd() {} };
  await renderInClass(<ClassVideoView binding={binding} width={800} height={400} />, {
    screen: { isCanvasModeDisabled: true },
  });
  expect(screen.queryByTestId('full_screen_video')).not.toBeNull();
});

it('shows the learner’s details at once, then in one corner after another', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await renderInClass(<LearnerDetailsOnCanvas />);
  const place = () => screen.queryByText(/@/)?.parentElement?.style;
  expect(place()).toMatchObject({ bottom: '16px', right: '16px' });
  await act(() => vi.advanceTimersByTimeAsync(5000));
  await act(() => vi.advanceTimersByTimeAsync(59_000));
  expect(place()).toBeUndefined();
  await act(() => vi.advanceTimersByTimeAsync(1500));
  expect(place()).toMatchObject({ top: '12px', left: '16px' });
});

it.each([
  ['a class', {}, true],
  ['a doubt', { isDoubtMode: true }, false],
])('marks the video of %s with the learner’s uid: %s', async (_, props, isMarked) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const binding = { attach() {}, onError() {}, onLoad() {}, onProgress() {}, onBuffer() {}, onEnd() {} };
  await renderInClass(<ClassVideoView binding={binding} width={800} height={400} />, {
    props: { replay: true, userId: 'LRN0000001', ...props },
  });
  await act(() => vi.advanceTimersByTimeAsync(31_000));
  expect(screen.queryByText('LRN0000001') !== null).toBe(isMarked);
});
