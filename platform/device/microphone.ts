import { PermissionsAndroid } from 'react-native';
import type { PermissionState } from '../types';
import { askForPermission } from './askForPermission';

const { RECORD_AUDIO } = PermissionsAndroid.PERMISSIONS;

/** Android tells only in response to a request that it no longer asks. */
let isBlocked = false;

export async function readMicrophoneState(): Promise<PermissionState> {
  if (await PermissionsAndroid.check(RECORD_AUDIO)) return 'GRANTED';
  return isBlocked ? 'BLOCKED' : 'DENIED';
}

/** Prompts for the permission; resolves with whether it is granted. */
export async function askForMicrophone(): Promise<boolean> {
  const state = await askForPermission(RECORD_AUDIO);
  isBlocked = state === 'BLOCKED';
  return state === 'GRANTED';
}
