/*
 * Renders the phone views in Jest against a mocked native side and checks what reaches that side:
 * props, commands, injected scripts and padding. The UIManager mock decides which native views
 * exist, so a component draws either its native view or its fallback. The mocks for commands and
 * for injected scripts are shared by the tests in the module, and the assertions read the calls
 * recorded on them.
 */
import { expect, it, jest } from '@jest/globals';
import Lesson from '@kovani/app/models/course/Lesson';
import { KvPlayer } from '@kovani/app/ui-components/composite/CourseCard/KvPlayer';
import { KvKeyboardAvoidingView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HostView } from '@kovani/platform/host/HostView';
import { GifView } from '@kovani/platform/media/GifView';
import type { GifHandle } from '@kovani/platform/media/gifProps';
import { LocalImageView } from '@kovani/platform/media/LocalImageView';
import { Sound } from '@kovani/platform/media/Sound';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { DeviceEventEmitter, StyleSheet, Text, UIManager } from 'react-native';

// This host has the GIF view and the batch card, and lacks the others.
jest.mock('react-native/Libraries/ReactNative/UIManager', () => ({
  __esModule: true,
  default: {
    // The pattern is unanchored and names just two views. KvTopicImage doesn't match, so HostView
    // takes its fallback for that name.
    hasViewManagerConfig: (name: string) => /KVGifView|KvBatchGroupCardManager/.test(name),
    dispatchViewManagerCommand: jest.fn(),
  },
}));
jest.mock('react-native/Libraries/ReactNative/RendererProxy', () => ({
  // A mounted view gets the handle 2, which is the first value in the expected command below. A
  // null ref is passed through as null.
  findNodeHandle: (view: unknown) => view && 2,
}));

/**
 * Jest hoists mock factories above the imports and lets them refer to outer variables only if
 * their names start with "mock".
 */
const mockInject = jest.fn();
jest.mock('react-native-webview', () => ({
  WebView({ ref, ...props }: { readonly ref: unknown }) {
    // React is required inside the factory, because the hoisted factory can't rely on the file's
    // imports.
    const { createElement, useImperativeHandle } = require('react');
    useImperativeHandle(ref, () => ({ injectJavaScript: mockInject }));
    return createElement('WebView', props);
  },
}));

/**
 * Finds an element by its native type name. It throws unless exactly one matches, so the lookup is
 * an assertion in itself.
 */
const nativeView = (type: string) => screen.UNSAFE_getByType(type as never);

it("draws the host's view, or the fallback where the host lacks it", () => {
  const onClick = jest.fn();
  const view = { properties: { title: 'Batch' }, onClick, fallback: <Text>Plain</Text> };
  render(<HostView name="KvBatchGroupCardManager" {...view} />);
  const card = nativeView('KvBatchGroupCardManager');
  expect(card.props.title).toBe('Batch');
  // The event carries its data under nativeEvent, but onClick must receive the inner object alone.
  fireEvent(card, 'click', { nativeEvent: { uid: 'B1' } });
  expect(onClick).toHaveBeenCalledWith({ uid: 'B1' });

  render(<HostView name="KvTopicImage" {...view} />);
  expect(screen.getByText('Plain')).toBeOnTheScreen();
});

it("seeks the host's GIF view, but not once it is gone", () => {
  const ref = createRef<GifHandle>();
  render(<GifView ref={ref} src="a.gif" playBackSpeed={1} isDownloaded style={{}} onLoad={() => {}} />);
  // The handle is kept in a variable because React sets ref.current to null on unmount. Calling
  // through the ref would then skip pauseGif, and the test would prove nothing.
  const gif = ref.current;
  gif?.seekToTime(300, true);
  screen.unmount();
  gif?.pauseGif();
  // The whole list of calls is compared, so a pause sent after the unmount would appear as a
  // second entry and fail.
  expect(jest.mocked(UIManager.dispatchViewManagerCommand).mock.calls).toEqual([
    [2, 'seekToTime', [300, true]],
  ]);
});

it('announces a text without making it a second stop for screen readers', () => {
  render(
    <LiveRegion>
      <Text>You are offline</Text>
    </LiveRegion>,
  );
  const { 'aria-live': live, role } = nativeView('View').props;
  expect([live, role]).toEqual(['polite', undefined]);
});

it("reads a downloaded image as a file where the host can't", () => {
  render(<LocalImageView url="/class/1.png" style={{}} />);
  expect(nativeView('Image').props.source).toEqual({ uri: 'file:///class/1.png' });
});

it('plays a sound without taking the audio focus', async () => {
  render(<Sound source={7} repeat />);
  // An empty async act lets pending promises and the state updates they cause settle before the
  // props are read.
  await act(async () => {});
  expect(nativeView('Video').props).toMatchObject({ source: { uri: 7 }, repeat: true, disableFocus: true });
});

it('pauses an inline lesson without loading its page again', () => {
  const lesson = Lesson.listFrom([{ uid: 'L1', video: { url: 'https://a.b/c.mp4' } }])[0];
  render(<KvPlayer lesson={lesson} distKey="" play />);
  const { source, injectedJavaScript } = nativeView('WebView').props;
  expect(injectedJavaScript).toMatch(/"https:\/\/a.b\/c.mp4".*play\(\)/);

  screen.rerender(<KvPlayer lesson={lesson} distKey="" play={false} />);
  expect(mockInject).toHaveBeenLastCalledWith(expect.stringContaining('pause()'));
  // Compares identity, not content: the same source object must survive the change from play to
  // pause.
  expect(nativeView('WebView').props.source).toBe(source);
});

it('keeps a page below a header clear of the keyboard', async () => {
  const methods = require('@react-native/jest-preset/jest/MockNativeMethods').default;
  // Places the view 80 below the top of the window with a height of 640, so its bottom edge is at
  // 720.
  methods.measureInWindow.mockImplementation((tell: (...place: number[]) => void) => tell(0, 80, 360, 640));
  render(
    <KvKeyboardAvoidingView>
      <Text>Comment</Text>
    </KvKeyboardAvoidingView>,
  );
  const layout = { x: 0, y: 0, width: 360, height: 640 };
  fireEvent(screen.getByText('Comment'), 'layout', { persist() {}, nativeEvent: { layout } });
  fireEvent(screen.root, 'layout', { persist() {}, nativeEvent: { layout } });
  await act(async () => {
    DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { screenY: 500, height: 260 } });
  });
  // The keyboard's top is at 500 and the view ends at 720, so 720 - 500 = 220 is covered. Ignoring
  // the header would give 640 - 500 = 140, and using the keyboard's height would give 260.
  const page = screen.getByText('Comment').parent?.parent;
  expect(StyleSheet.flatten(page?.props.style).paddingBottom).toBe(220);
});
