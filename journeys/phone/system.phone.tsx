/*
 * Checks what the app's platform helpers hand to React Native's native modules, which are mocks
 * here. The tests call a helper, read the arguments that reached the mock, and in some cases
 * answer as Android would, through a callback, a rejection or device events.
 */
import { expect, it, jest } from '@jest/globals';
import { ShareHelper } from '@kovani/platform/device/share';
import { webViewCookies } from '@kovani/platform/network/cookies';
import { putFile } from '@kovani/platform/network/putFile';
import { showAlert } from '@kovani/platform/ui/alert';
import CookieManager from '@preeternal/react-native-cookie-manager';
import { DeviceEventEmitter, NativeModules } from 'react-native';

/**
 * Takes the default export of an internal React Native module, so a test sees the same mock as the
 * code that calls it.
 */
const phoneModule = (path: string) => require(`react-native/Libraries/${path}`).default;

it('adds a close button to an alert, and treats the back key as its cancel button', () => {
  const dialogs = phoneModule('NativeModules/specs/NativeDialogManagerAndroid');
  showAlert('Saved');
  expect(dialogs.showAlert.mock.lastCall[0]).toMatchObject({ buttonPositive: 'OK' });

  const onPress = jest.fn();
  showAlert('Delete?', '', [{ text: 'Keep', style: 'cancel', onPress }, { text: 'Delete' }]);
  // The skipped second argument is the error callback.
  const [dialog, , onAction] = dialogs.showAlert.mock.lastCall;
  expect(dialog).toMatchObject({ buttonNegative: 'Keep', buttonPositive: 'Delete', cancelable: true });
  // Android reports the back key as a dismissal, not as a button, and the helper has to turn it
  // into a press of "Keep".
  onAction('dismissed');
  expect(onPress).toHaveBeenCalled();
});

it("puts the link into a shared message, since Android's sheet ignores URLs", async () => {
  const { share } = phoneModule('Share/NativeShareModule');
  await expect(ShareHelper.open({ message: 'Look', url: 'https://a.b/c' })).resolves.toBe(true);
  expect(share.mock.lastCall[0].message).toBe('Look https://a.b/c');

  // Rejects only the next call. The helper is expected to turn the failure into false instead of
  // throwing.
  share.mockRejectedValueOnce(new Error('No activity'));
  await expect(ShareHelper.open({ message: 'Look' })).resolves.toBe(false);
});

it('has the same sizes if it starts in landscape', () => {
  // The sizes are computed when the tokens are loaded, so they need a fresh module registry, and
  // the dimensions must be set before the `require` below.
  jest.isolateModules(() => {
    const metrics = { scale: 2, fontScale: 1 };
    require('react-native').Dimensions.set({
      // Without the status bar and the navigation bar.
      window: { width: 752, height: 336, ...metrics },
      screen: { width: 800, height: 360, ...metrics },
    });
    const { THEME_CONSTANTS } = require('@kovani/app/theme/tokens');
    // 360 is the shorter side of the whole screen; the window's shorter side is only 336.
    expect(THEME_CONSTANTS).toMatchObject({ SCREEN_WIDTH: 360, FEED_ITEM_WIDTH: 328, H2_SIZE: 16 });
  });
});

it("sets and clears the web views' cookies", async () => {
  await webViewCookies.set('https://a.b', 'name=value');
  await webViewCookies.clear();
  expect(CookieManager.setFromResponse).toHaveBeenCalledWith('https://a.b', 'name=value');
  expect(CookieManager.clearAll).toHaveBeenCalled();
});

it("uploads a file with React Native's own fetch, Blob and XMLHttpRequest", async () => {
  // Must exist before `Blob/FileReader` is loaded, since React Native looks the native module up
  // at that point.
  NativeModules.FileReaderModule = {};
  Object.assign(globalThis, {
    Blob: phoneModule('Blob/Blob'),
    File: phoneModule('Blob/File'),
    FileReader: phoneModule('Blob/FileReader'),
    XMLHttpRequest: phoneModule('Network/XMLHttpRequest'),
  });
  // Loaded after the globals are set, because the library checks for `Blob` and `FileReader` while
  // loading.
  globalThis.fetch = require('whatwg-fetch').fetch;
  const { sendRequest } = NativeModules.Networking;
  sendRequest.mockImplementation(async (method: string, _url: string, id: number) => {
    // The request learns its id only once this call has returned, and would ignore events that
    // were emitted earlier.
    await Promise.resolve();
    // The upload takes two requests: a GET that reads the local file into a blob, then one that
    // sends it. Only the second reports progress.
    const isFile = method === 'GET';
    if (!isFile) DeviceEventEmitter.emit('didSendNetworkData', [id, 3, 12]);
    DeviceEventEmitter.emit('didReceiveNetworkResponse', [id, 200, { ETag: '"1"' }]);
    DeviceEventEmitter.emit('didReceiveNetworkData', [
      id,
      isFile ? { blobId: 'b', offset: 0, size: 12 } : 'ok',
    ]);
    DeviceEventEmitter.emit('didCompleteNetworkResponse', [id]);
  });

  const onProgress = jest.fn();
  const result = await putFile(
    'https://a.b/c',
    { uri: '/photo', type: 'image/jpeg', name: 'photo.jpg' },
    {},
    { onProgress },
  );
  expect(result).toMatchObject({ status: 200, text: 'ok' });
  // 3 of 12 bytes were reported as sent, which is 25 percent.
  expect(onProgress).toHaveBeenCalledWith(25);
  const [read, put] = sendRequest.mock.calls;
  expect(read[1]).toBe('file:///photo');
  // The size comes from the blob that the first request answered with, the name and type from the
  // file that was passed in.
  expect(put[4].blob).toMatchObject({ name: 'photo.jpg', size: 12, type: 'image/jpeg' });
});
