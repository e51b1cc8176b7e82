/*
 * Reduces the class, connection and network facts of the screen to the one status that covers a
 * live class, or to null when nothing should. The first matching check wins, so the order of the
 * checks is their precedence.
 */
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { ClassStates, type ErrorStatus, type ScreenState } from '@kovani/class-player/store/slices/screen';

type Facts = Pick<
  ScreenState,
  'classState' | 'connectionState' | 'errorStatus' | 'hasInternet' | 'showRetry'
>;

/** Only a retry, which restarts the class, clears these. */
const FINAL: readonly (ErrorStatus | null)[] = [
  ERROR_STATUS.COMPLETED,
  ERROR_STATUS.CANCELLED,
  ERROR_STATUS.MULTIPLE_DEVICES,
  'connectedInDifferentTab',
];

/** What covers a live class, if anything. */
export function liveStatus(facts: Facts, hasSlides: boolean): ErrorStatus | null {
  const { classState, connectionState, errorStatus, hasInternet, showRetry } = facts;
  if (FINAL.includes(errorStatus)) return errorStatus;
  if (classState > ClassStates.LIVE) return ERROR_STATUS.COMPLETED;
  if (connectionState === 'KICKED') return 'connectedInDifferentTab';
  // While a retry is on offer, a lost connection, missing internet or missing slides add no cover;
  // a finished class and a kick, checked above, still do.
  if (showRetry) return null;
  if (!hasInternet) return ERROR_STATUS.NO_INTERNET;
  if (classState === ClassStates.NOT_STARTED) return ERROR_STATUS.NOT_STARTED;
  if (connectionState !== 'CONNECTED') return ERROR_STATUS.CONNECTION_STATE;
  return hasSlides ? null : ERROR_STATUS.LOADING_SLIDES;
}
