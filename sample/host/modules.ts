/*
 * Builds the native modules that index.ts installs for a learner. What the creators called here
 * keep, such as the downloads, lives as long as the returned object, and index.ts uses that object
 * again when the same learner comes back. Calls with nothing to do in a browser are empty
 * functions, so the app still finds them.
 */
import type { HostModules } from '@kovani/platform/host';
import type { Viewer } from '../service/records/viewer';
import { accessToken } from '../service/world/learners';
import { createActivity } from './activity';
import { captureView } from './captureView';
import { createLessonOpener } from './downloadedClass';
import { createDownloads } from './downloads';
import { eventSchemaPieces } from './eventSchema';
import { openHouseModule } from './openHouse';
import { createWatchReporter } from './watchReporter';

const PICTURE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="320" height="180"><rect width="100%" height="100%" fill="#7c9cc4"/></svg>')}`;

/** On a desktop the app runs in a phone-sized frame. */
function rotateFrame(isLandscape: boolean): void {
  // frameElement is null when the page isn't in a frame, and rotating then does nothing.
  window.frameElement?.classList.toggle('landscape', isLandscape);
}

/** The host's native modules, for the learner who holds the phone. */
export function createModules(viewer: Viewer): HostModules {
  // DownloadHelper and the lesson opener have to share this instance, so that a class downloaded
  // through one is found by the other.
  const downloads = createDownloads(viewer);
  return {
    Activity: { ...createActivity(viewer), openZelraLesson: createLessonOpener(downloads) },
    Auth: { getAccessTokenV2: () => accessToken(viewer.state.learner.uid) },
    EventSchema: {
      loadEventSchema: async () => eventSchemaPieces(),
      fetchNewEventSchema: async () => eventSchemaPieces(),
    },
    DownloadHelper: downloads,
    LiveClass: {
      setShouldRotate() {},
      startVibrations() {},
      stopVibrations() {},
      async getEventsData() {
        const { eventFile } = await import('../service/classroom/recording');
        const text = JSON.stringify(eventFile());
        // slice drops the fraction, so the halves meet exactly: 7 characters are cut at 3.5, which
        // gives the first 3 and the last 4.
        return [text.slice(0, text.length / 2), text.slice(text.length / 2)];
      },
      sendWatchEvent: createWatchReporter(viewer),
      setUpMux() {},
      setSoftwareEchoCancellation() {},
    },
    LiveQuiz: { keepScreenActive() {} },
    OpenHouseModule: openHouseModule,
    ImageUpload: { cropImage: async (url) => url },
    ScreenshotCapture: {
      async takeScreenshot(nativeId) {
        // A missing element, or one without width, gets the plain picture, since captureView
        // divides by the width.
        const view = document.getElementById(nativeId);
        // Unit tests have no layout to paint.
        return view?.offsetWidth ? captureView(view) : PICTURE;
      },
      deleteFile: async () => true,
    },
    OrientationLocker: {
      lockToPortrait: () => rotateFrame(false),
      lockToLandscape: () => rotateFrame(true),
    },
    SplashScreen: { hide() {} },
  };
}
