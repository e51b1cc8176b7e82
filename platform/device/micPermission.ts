import type { PermissionState } from '../types';
import { askForMicrophone, readMicrophoneState } from './microphone';

/** A check that fails counts as blocked. */
export const checkMicPermission = (): Promise<PermissionState> =>
  readMicrophoneState().catch(() => 'BLOCKED');

/** Prompts for the permission if possible; resolves with whether it is granted. */
export async function requestMicPermission(): Promise<boolean> {
  const state = await checkMicPermission();
  return state === 'DENIED' ? askForMicrophone().catch(() => false) : state === 'GRANTED';
}
