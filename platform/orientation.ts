import { NativeModules } from 'react-native';
import { activity } from './host';

/** The native lock that the host app links; a host without it turns its screen itself. */
const locker = NativeModules.OrientationLocker;

export function lockToPortrait(): void {
  if (locker) locker.lockToPortrait();
  else activity.setOrientation?.(false);
}

export function lockToLandscape(): void {
  if (locker) locker.lockToLandscape();
  else activity.setOrientation?.(true);
}

export function unlockOrientation(): void {
  locker?.unlockAllOrientations();
}
