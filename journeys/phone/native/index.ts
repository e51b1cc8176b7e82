/*
 * Builds a simulated phone whose modules share one Phone, so that a change to its files, its
 * permissions or its connection through one module shows in the others. The result holds the
 * modules, split into React Native's own and those of the libraries, together with the objects
 * that steer and reveal them. A test sets documents.next or pictures.next before the app opens
 * such a page, and reads phone or cookies afterwards.
 */
import { createAnimated } from './animated';
import { createAsyncStorage } from './asyncStorage';
import { createBlobUtil } from './blobUtil';
import { type Cookies, createCookieManager } from './cookieManager';
import { coreModules } from './coreModules';
import { createDocumentPicker, type Documents } from './documentPicker';
import { createImagePicker, type Pictures } from './imagePicker';
import { createImageResizer } from './imageResizer';
import { createInCallManager } from './inCallManager';
import { createMediaEngine } from './mediaEngine';
import { createNetInfo } from './netInfo';
import { createNetworking } from './networking';
import { type Connections, Phone } from './Phone';
import { createScreenModules, windowMetrics } from './screen';
import { createSystemDialogs } from './system';
import { createVideoManager } from './video';
import { createWebRtc } from './webRtc';
import { createWebSockets } from './webSocket';

/**
 * The native modules below React Native and the libraries, by their names. Each is written after the library's own
 * Kotlin or Java, so that the libraries' scripts run as they are.
 */
export function createNativeModules(connections: Connections, isLandscape = false) {
  const phone = new Phone(connections);
  // The WebRTC module gets this object whole and the caller gets its engine, so both ends work on
  // the same list of links.
  const gateway = createMediaEngine();
  // Until a test sets next, picking a document counts as cancelled, whereas the camera and the
  // gallery deliver a photo by default.
  const documents: Documents = { next: undefined };
  const pictures: Pictures = { next: 'take' };
  // The cookie module adds to this array and empties it in place, so the reference returned below
  // stays current.
  const cookies: Cookies = [];
  // The spread is shallow and must come first: AccessibilityInfo replaces its entry, while an
  // object such as ShareModule is the same one for each phone, along with any spy set on it.
  const reactNative = {
    ...coreModules,
    AccessibilityInfo: {
      ...coreModules.AccessibilityInfo,
      // Read when the script asks, so the answer follows setScreenReader.
      isTouchExplorationEnabled: (tell: (isOn: boolean) => void) => tell(phone.isScreenReaderOn),
    },
    ...createNetworking(phone),
    ...createSystemDialogs(phone),
    ...createScreenModules(isLandscape),
    NativeAnimatedModule: createAnimated(),
    WebSocketModule: createWebSockets(phone),
  };
  const libraries = {
    CookieManager: createCookieManager(cookies),
    ImagePicker: createImagePicker(phone, pictures),
    ImageResizer: createImageResizer(phone),
    InCallManager: createInCallManager(phone),
    ReactNativeBlobUtil: createBlobUtil(phone),
    RNCAsyncStorage: createAsyncStorage(phone.stored),
    RNCClipboard: { getString: async () => '', setString() {}, addListener() {}, removeListeners() {} },
    RNCNetInfo: createNetInfo(phone),
    RNCSafeAreaContext: { getConstants: () => ({ initialWindowMetrics: windowMetrics }) },
    RNCWebViewModule: { isFileUploadSupported: async () => true, shouldStartLoadWithLockIdentifier() {} },
    RNDocumentPicker: createDocumentPicker(phone, documents),
    VideoManager: createVideoManager(phone),
    WebRTCModule: createWebRtc(phone, gateway),
  };
  return { phone, reactNative, libraries, cookies, documents, pictures, mediaEngine: gateway.engine };
}
