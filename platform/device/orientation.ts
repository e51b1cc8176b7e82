/*
 * Locks the orientation through the host's locker if it has the method, and else through the
 * activity, where true means landscape.
 */
import { activity, orientationLocker } from '../host';

export function lockToPortrait(): void {
  if (orientationLocker.lockToPortrait) orientationLocker.lockToPortrait();
  else activity.setOrientation?.(false);
}

export function lockToLandscape(): void {
  if (orientationLocker.lockToLandscape) orientationLocker.lockToLandscape();
  else activity.setOrientation?.(true);
}
