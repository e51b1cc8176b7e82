import type { PermissionState } from '../types';
import { askForMicrophone, readMicrophoneState } from './microphone';

/** A check that fails counts as blocked. */
export const checkMicPermission = (): Promise<PermissionState> =>
  readMicrophoneState().catch(() => 'BLOCKED');

/** Whether the microphone may be used, after asking the learner where that is possible. */
export async function requestMicPermission(): Promise<boolean> {
  const state = await checkMicPermission();
  return state === 'DENIED' ? askForMicrophone().catch(() => false) : state === 'GRANTED';
}
