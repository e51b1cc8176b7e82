// The libraries' own mocks of their native modules.
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('@react-native-community/netinfo', () =>
  require('@react-native-community/netinfo/jest/netinfo-mock.js'),
);
jest.mock('@react-native-clipboard/clipboard', () =>
  require('@react-native-clipboard/clipboard/jest/clipboard-mock.js'),
);
// These libraries ship no mock.
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));
// The factory calls `require` itself because Jest lifts `jest.mock` above the other code, where
// outer variables aren't ready. `__esModule` makes a default import receive `default` and not the
// whole object.
jest.mock('react-native-video', () => ({ __esModule: true, default: require('./libraries').Video }));
jest.mock('react-native-pdf', () => ({ __esModule: true, default: require('./libraries').Pdf }));
// The library is used through named exports, so the object stands for the module itself and needs
// no `default`.
jest.mock('react-native-webrtc', () => require('./libraries').webRtc);
// These do nothing but record their calls, so a test can check when a call's audio starts and
// stops.
jest.mock('react-native-incall-manager', () => ({
  __esModule: true,
  default: { start: jest.fn(), stop: jest.fn(), setMicrophoneMute: jest.fn() },
}));
// Both methods return promises, as callers may wait for them.
jest.mock('@preeternal/react-native-cookie-manager', () => ({
  __esModule: true,
  default: { setFromResponse: jest.fn(async () => true), clearAll: jest.fn(async () => true) },
}));
// The preset leaves these system modules out.
jest.mock('react-native/Libraries/PermissionsAndroid/NativePermissionsAndroid', () => ({
  __esModule: true,
  default: { checkPermission: async () => true, requestPermission: async () => 'granted' },
}));
jest.mock('react-native/Libraries/Components/ToastAndroid/NativeToastAndroid', () => ({
  __esModule: true,
  default: { getConstants: () => ({}), show: jest.fn(), showWithGravityAndOffset: jest.fn() },
}));
// `showAlert` doesn't call back, so a dialog under this mock stays unanswered.
jest.mock('react-native/Libraries/NativeModules/specs/NativeDialogManagerAndroid', () => ({
  __esModule: true,
  default: { getConstants: () => ({ dismissed: 'dismissed' }), showAlert: jest.fn() },
}));
// Resolves at once as if the user had picked a target.
jest.mock('react-native/Libraries/Share/NativeShareModule', () => ({
  __esModule: true,
  default: { share: jest.fn(async () => ({ action: 'sharedAction' })) },
}));

/**
 * Loaded by `require` at this point, so that the mocks above are in place first.
 */
const { NativeModules } = require('react-native');
// Reports each prefetch as successful without fetching an image.
NativeModules.ImageLoader.prefetchImage = async () => true;

// The layer looks the host's modules up once, while it loads. `startLayer` fills them.
for (const name of [
  'Activity',
  'Auth',
  'EventSchema',
  'DownloadHelper',
  'LiveClass',
  'LiveQuiz',
  'OpenHouseModule',
  'NativeKeyboard',
  'ImageUpload',
  'ScreenshotCapture',
  'OrientationLocker',
  'SplashScreen',
]) {
  // Fill these objects in place. Putting a new object under the name would leave the layer holding
  // the empty one.
  NativeModules[name] = {};
}
