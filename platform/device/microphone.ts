import { PermissionsAndroid } from 'react-native';
import type { PermissionState } from '../types';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** Android reports "never ask again" only as the result of a request. */
let isBlocked = false;

export async function readMicrophoneState(): Promise<PermissionState> {
  if (await PermissionsAndroid.check(PERMISSIONS.RECORD_AUDIO)) return 'GRANTED';
  return isBlocked ? 'BLOCKED' : 'DENIED';
}

/** Prompts for the permission; resolves with whether it is granted. */
export async function askForMicrophone(): Promise<boolean> {
  const result = await PermissionsAndroid.request(PERMISSIONS.RECORD_AUDIO);
  isBlocked = result === RESULTS.NEVER_ASK_AGAIN;
  return result === RESULTS.GRANTED;
}
