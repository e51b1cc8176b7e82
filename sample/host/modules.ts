import type { HostModules } from '@kovani/platform/host';
import type { Viewer } from '../service/records/viewer';
import { accessToken } from '../service/world/learners';
import { createActivity } from './activity';
import { createDownloads } from './downloads';
import { eventSchemaPieces } from './eventSchema';

const PICTURE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="320" height="180"><rect width="100%" height="100%" fill="#7c9cc4"/></svg>')}`;

/** The host's native modules, for the learner who holds the phone. */
export function createModules(viewer: Viewer): HostModules {
  return {
    Activity: createActivity(viewer),
    Auth: { getAccessTokenV2: () => accessToken(viewer.state.learner.uid) },
    EventSchema: {
      loadEventSchema: async () => eventSchemaPieces(),
      fetchNewEventSchema: async () => eventSchemaPieces(),
    },
    DownloadHelper: createDownloads(viewer),
    LiveClass: {
      setShouldRotate() {},
      startVibrations() {},
      stopVibrations() {},
      getEventsData: async () => ['{', '}'],
      sendWatchEvent() {},
    },
    LiveQuiz: { keepScreenActive() {} },
    OpenHouseModule: {
      proceedIfOpenHouseNotRunning: async () => true,
      endSession() {},
      onOpenHouseStarted() {},
      onOpenHouseStopped() {},
    },
    NativeKeyboard: {},
    ImageUpload: { cropImage: async (address) => address },
    ScreenshotCapture: { takeScreenshot: async () => PICTURE, deleteFile: async () => true },
    OrientationLocker: { lockToPortrait() {}, lockToLandscape() {}, unlockAllOrientations() {} },
    SplashScreen: { hide() {} },
  };
}
