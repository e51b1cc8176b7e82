/*
 * Gives native views their behaviour, looked up by the view's native name in `behaviours`. Each
 * function runs for one view, waits on a timer and then fires the events that the JavaScript side
 * listens for. What it returns cancels the timer, so that an unmounted view stays silent.
 */
import type { Behaviour } from './NativeView';
import { pathOf } from './Phone';
import { windowMetrics } from './screen';
import { playVideo } from './video';

const showImage: Behaviour = ({ props, fire }) => {
  const { shouldNotifyLoadEvents } = props();
  // Without this prop no events are due, so there is no timer and nothing to clean up.
  if (!shouldNotifyLoadEvents) return undefined;
  const timer = setTimeout(() => {
    fire('topLoadStart');
    fire('topLoad', { source: { width: 320, height: 180 } });
    fire('topLoadEnd');
  }, 50);
  return () => clearTimeout(timer);
};

/** react-native-pdf reports everything through one event, as text. */
const showPdf: Behaviour = ({ props, fire }, { files }) => {
  const timer = setTimeout(() => {
    // Looked up when the timer fires, so a file stored within those 100 ms still counts as there.
    const isThere = files.has(pathOf(String(props().path)));
    fire('topChange', { message: isThere ? 'loadComplete|3|595|842|[]' : 'error|No such file' });
  }, 100);
  return () => clearTimeout(timer);
};

/** Loads a page, and runs nothing in it. */
const showWebPage: Behaviour = ({ props, fire }) => {
  const timer = setTimeout(() => {
    const { newSource } = props();
    const url = (newSource as { readonly uri?: string } | undefined)?.uri ?? 'about:blank';
    const page = { url, title: '', canGoBack: false, canGoForward: false, lockIdentifier: 0 };
    fire('topLoadingStart', { ...page, loading: true });
    fire('topLoadingFinish', { ...page, loading: false });
  }, 100);
  return () => clearTimeout(timer);
};

const reportInsets: Behaviour = ({ fire }) => {
  // Even without a delay the timer puts the event after the current call, not in the middle of it.
  const timer = setTimeout(() => fire('topInsetsChange', windowMetrics));
  return () => clearTimeout(timer);
};

export const behaviours: Readonly<Record<string, Behaviour>> = {
  RCTImageView: showImage,
  RCTVideo: playVideo,
  RNPDFPdfView: showPdf,
  RNCSafeAreaProvider: reportInsets,
  RNCWebView: showWebPage,
};
