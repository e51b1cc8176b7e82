import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import type { ClassState } from '@kovani/class-player/store/classState';

export const SCREENSHOT_BLOCKED_MESSAGE = {
  DOWNLOADED_LEARNER_OFFLINE: 'Connect to the internet to capture slides',
  EDUCATOR_SHARED_SCREEN: 'A shared screen can’t be captured on this device',
  INTERNET_ISSUES_LEARNER: 'Check your internet connection and try again',
  SLIDES_LOADING: 'Please wait until the slides have loaded',
  UNKNOWN: 'The slide can’t be captured right now',
} as const;

/** Older versions of Android can't copy a video's surface. */
const FIRST_API_WITH_VIDEO_CAPTURE = 24;

/** Why the class can't be captured at the moment, if there is a reason. */
export function getScreenshotBlockedReason(
  { classData, screen }: Pick<ClassState, 'classData' | 'screen'>,
  apiLevel: number,
): keyof typeof SCREENSHOT_BLOCKED_MESSAGE | undefined {
  const { errorStatus } = screen;
  if (classData.isDownloaded && !screen.hasInternet) return 'DOWNLOADED_LEARNER_OFFLINE';
  if (screen.isScreenShared && apiLevel < FIRST_API_WITH_VIDEO_CAPTURE) return 'EDUCATOR_SHARED_SCREEN';
  if (errorStatus === ERROR_STATUS.NO_INTERNET) return 'INTERNET_ISSUES_LEARNER';
  const isEducatorAway = screen.connectionState === 'WAITING_FOR_EDUCATOR';
  // The slide stays on the board meanwhile.
  if (errorStatus === ERROR_STATUS.CONNECTION_STATE && isEducatorAway && screen.hasClassLoaded)
    return undefined;
  if (errorStatus === ERROR_STATUS.LOADING_SLIDES || errorStatus === ERROR_STATUS.CONNECTION_STATE)
    return 'SLIDES_LOADING';
  return errorStatus !== null || !screen.hasClassLoaded ? 'UNKNOWN' : undefined;
}
