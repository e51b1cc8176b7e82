import { expect, it, vi } from 'vitest';
import { SCREEN } from './native/screen';
import type { ShadowNode } from './simulator/ShadowNode';
import { simulatePhone } from './simulator/simulatePhone';

const NATIVE = 'node_modules/react-native/index.js';

it("draws the host's view, or the fallback where the host lacks it", async () => {
  const { load, render, screen, tree } = simulatePhone({
    hostViews: { KvBatchGroupCardManager: { properties: 'title' } },
  });
  const { HostView } = load<typeof import('@kovani/platform/host/HostView')>('platform/host/HostView.tsx');
  const { Text } = load<typeof import('react-native')>(NATIVE);
  const { createElement } = load<typeof import('react')>('node_modules/react/index.js');
  const onClick = vi.fn();
  const view = { properties: { title: 'Batch' }, onClick, fallback: createElement(Text, null, 'Plain') };
  render(HostView, { name: 'KvBatchGroupCardManager', ...view });
  const card = await screen.seeView('KvBatchGroupCardManager');
  expect(card.props.title).toBe('Batch');
  tree.fire(card, 'topClick', { uid: 'B1' });
  expect(onClick).toHaveBeenCalledWith(expect.objectContaining({ uid: 'B1' }));

  render(HostView, { name: 'KvTopicImage', ...view });
  await screen.see('Plain');
});

it("seeks the host's GIF view, but not once it is gone", async () => {
  const { load, render, screen, tree } = simulatePhone({ hostViews: { KVGifView: { properties: 'src' } } });
  const { GifView } = load<typeof import('@kovani/platform/media/GifView')>('platform/media/GifView.tsx');
  const ref: { current: import('@kovani/platform/media/gifProps').GifHandle | null } = { current: null };
  const unmount = render(GifView, {
    ref,
    src: 'a.gif',
    playBackSpeed: 1,
    isDownloaded: true,
    style: {},
    onLoad() {},
  });
  const gif = await screen.until(() => ref.current, 'the view');
  gif.seekToTime(300, true);
  unmount();
  await screen.wait(100);
  gif.pauseGif();
  expect(tree.commands).toEqual([['KVGifView', 'seekToTime', [300, true]]]);
});

it('treats a sheet that the host lacks as closed', async () => {
  const { load, render, screen } = simulatePhone();
  const { HostSheet } = load<typeof import('@kovani/platform/host/HostSheet')>('platform/host/HostSheet.tsx');
  const onChange = vi.fn();
  render(HostSheet, { name: 'QuestionsListBSManager', properties: {}, onChange });
  await screen.wait(100);
  expect(onChange.mock.calls).toEqual([[{ action: 'CLOSE_BOTTOMSHEET' }]]);
});

it('announces a text without making it a second stop for screen readers', async () => {
  const { load, render, screen } = simulatePhone();
  const { LiveRegion } = load<typeof import('@kovani/platform/ui/LiveRegion')>('platform/ui/LiveRegion.tsx');
  render(LiveRegion, { children: null });
  const isLive = ({ props }: ShadowNode) => props.accessibilityLiveRegion === 'polite';
  const region = await screen.until(() => screen.views('RCTView').find(isLive), 'the region');
  expect(region.props.accessible).toBeFalsy();
});

it('keeps a hardware keyboard out of what is covered, and returns the focus', async () => {
  const { load, render, screen, tree } = simulatePhone();
  const { Covered } = load<typeof import('@kovani/platform/ui/Covered')>('platform/ui/Covered.tsx');
  const { Pressable } = load<typeof import('@kovani/platform/ui/Pressable')>('platform/ui/Pressable.tsx');
  const { createElement } = load<typeof import('react')>('node_modules/react/index.js');
  const show = (isCovered: boolean) =>
    render(Covered, { isCovered, children: createElement(Pressable, { testID: 'row' }) });
  const row = (isReachable: boolean) =>
    screen.until(
      () =>
        screen
          .views('RCTView')
          .find(
            ({ props }) =>
              props.testID === 'row' && props.accessible === isReachable && props.focusable === isReachable,
          ),
      `the row, ${isReachable ? 'in' : 'out of'} reach`,
    );
  show(false);
  tree.fire(await row(true), 'topFocus');
  show(true);
  await row(false);
  show(false);
  await screen.until(() => tree.commands.length, 'the focus');
  tree.fire(await row(true), 'topFocus');
  // Android would take the focus again at each later update.
  expect(tree.commands).toEqual(
    [true, false].map((hasTVPreferredFocus) => ['RCTView', 'setNativeProps', [{ hasTVPreferredFocus }]]),
  );
});

it("reads a downloaded image as a file where the host can't", async () => {
  const { load, render, screen } = simulatePhone();
  const { LocalImageView } = load<typeof import('@kovani/platform/media/LocalImageView')>(
    'platform/media/LocalImageView.tsx',
  );
  render(LocalImageView, { url: '/class/1.png', style: {} });
  const image = await screen.seeView('RCTImageView');
  expect(image.props.source).toMatchObject([{ uri: 'file:///class/1.png' }]);
});

it('shows a PDF only from a server whose certificate is trusted', async () => {
  const { load, render, screen, libraries } = simulatePhone({
    service: { handle: async () => new Response('%PDF-1.1'), openSocket: () => undefined },
  });
  const { PdfView } = load<typeof import('@kovani/platform/files/PdfView')>('platform/files/PdfView.tsx');
  const download = vi.spyOn(libraries.ReactNativeBlobUtil, 'fetchBlob');
  const onLoad = vi.fn();
  render(PdfView, { url: 'https://a.b/c.pdf', onLoad, onError: expect.fail });
  await screen.until(() => onLoad.mock.calls.length, 'the document');
  expect(download.mock.lastCall?.[0]).toMatchObject({ trusty: false });
});

it('plays a sound without taking the audio focus', async () => {
  const { load, render, screen } = simulatePhone();
  const { Sound } = load<typeof import('@kovani/platform/media/Sound')>('platform/media/Sound.tsx');
  render(Sound, { source: 'ring.mp3', repeat: true });
  const sound = await screen.seeView('RCTVideo');
  expect(sound.props).toMatchObject({ repeat: true, disableFocus: true });
});

it('pauses an inline lesson without loading its page again', async () => {
  const { load, render, screen, tree } = simulatePhone();
  const { KvPlayer } = load<typeof import('@kovani/app/ui-components/composite/CourseCard/KvPlayer')>(
    'src/ui-components/composite/CourseCard/KvPlayer.tsx',
  );
  const { default: Lesson } = load<typeof import('@kovani/app/models/course/Lesson')>(
    'src/models/course/Lesson.ts',
  );
  const [lesson] = Lesson.listFrom([{ uid: 'L1', video: { url: 'https://a.b/c.mp4' } }]);
  render(KvPlayer, { lesson, distKey: '', play: true });
  const page = await screen.seeView('RNCWebView');
  expect(page.props.injectedJavaScript).toMatch(/"https:\/\/a.b\/c.mp4".*play\(\)/);

  render(KvPlayer, { lesson, distKey: '', play: false });
  await screen.until(() =>
    tree.commands.some(([, name, [code]]) => name === 'injectJavaScript' && /pause\(\)/.test(String(code))),
  );
  expect(screen.views('RNCWebView').map(({ tag }) => tag)).toEqual([page.tag]);
});

it('offers to load the calculator again after its page failed', async () => {
  const { load, render, screen, tree } = simulatePhone();
  const { CalculatorPage } = load<typeof import('@kovani/app/screens/TestAttempt/tools/CalculatorPage')>(
    'src/screens/TestAttempt/tools/CalculatorPage.tsx',
  );
  render(CalculatorPage, { url: 'https://a.b/calculator' });
  const page = await screen.seeView('RNCWebView');
  tree.fire(page, 'topLoadingError', { url: 'https://a.b/calculator', code: -2, description: 'net::ERR' });
  await screen.tap('Try Again');
  expect(screen.views('RNCWebView')).toMatchObject([
    { props: { newSource: { uri: 'https://a.b/calculator' } } },
  ]);
});

it('renders formatted text without a web view', async () => {
  const { load, render, screen } = simulatePhone();
  const { HtmlContent } = load<typeof import('@kovani/app/ui-components/richText/HtmlContent')>(
    'src/ui-components/richText/HtmlContent.tsx',
  );
  render(HtmlContent, { html: '<p>H<sub>2</sub>O is <b>water</b></p>' });
  await screen.see(/water$/);
  expect(screen.views('RNCWebView')).toEqual([]);
});

it('sizes a table from its web view and blocks navigation in it', async () => {
  const { load, render, screen, tree, libraries } = simulatePhone();
  const { TablePage } = load<typeof import('@kovani/app/ui-components/richText/TablePage')>(
    'src/ui-components/richText/TablePage.tsx',
  );
  const onMeasure = vi.fn();
  render(TablePage, { html: '<table></table>', onMeasure });
  const page = await screen.seeView('RNCWebView');
  const spot = { left: 1, top: 2, width: 30, height: 40, link: 'https://a.b/', picture: null };
  tree.fire(page, 'topMessage', { data: JSON.stringify({ width: 300, height: 90, spots: [spot] }) });
  expect(onMeasure).toHaveBeenLastCalledWith({
    width: 300,
    height: 90,
    spots: [{ ...spot, picture: undefined }],
  });

  const decide = vi.spyOn(libraries.RNCWebViewModule, 'shouldStartLoadWithLockIdentifier');
  tree.fire(page, 'topShouldStartLoadWithRequest', { url: 'https://a.b/', lockIdentifier: 5 });
  expect(decide.mock.lastCall).toEqual([false, 5]);
});

it('keeps a page clear of the keyboard', async () => {
  const { load, render, screen, phone } = simulatePhone();
  const { KvKeyboardAvoidingView } = load<typeof import('@kovani/platform/ui/KvKeyboardAvoidingView')>(
    'platform/ui/KvKeyboardAvoidingView.tsx',
  );
  const { Text } = load<typeof import('react-native')>(NATIVE);
  const { createElement } = load<typeof import('react')>('node_modules/react/index.js');
  render(KvKeyboardAvoidingView, { children: createElement(Text, null, 'Comment') });
  await screen.see('Comment');
  const height = 260;
  phone.emit('keyboardDidShow', {
    endCoordinates: { screenX: 0, screenY: SCREEN.height - height, width: 360, height },
    duration: 0,
    easing: 'keyboard',
  });
  await screen.until(
    () => screen.views('RCTView').some(({ props }) => props.paddingBottom === height),
    'the space',
  );
});
