import { PermissionsAndroid } from 'react-native';
import type { PermissionState } from '../types';
import { steadyNow } from './steadyNow';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** An answer that comes sooner was given by Android, without a question on the screen. */
const MIN_ANSWER_TIME = 1000;

/** Android tells only in response to a request that it no longer asks. */
let isBlocked = false;

export async function readMicrophoneState(): Promise<PermissionState> {
  if (await PermissionsAndroid.check(PERMISSIONS.RECORD_AUDIO)) return 'GRANTED';
  return isBlocked ? 'BLOCKED' : 'DENIED';
}

/** Prompts for the permission; resolves with whether it is granted. */
export async function askForMicrophone(): Promise<boolean> {
  const askedAt = steadyNow();
  const result = await PermissionsAndroid.request(PERMISSIONS.RECORD_AUDIO);
  // React Native also reports "never ask again" when the learner leaves Android's question with the back key.
  isBlocked = result === RESULTS.NEVER_ASK_AGAIN && steadyNow() - askedAt < MIN_ANSWER_TIME;
  return result === RESULTS.GRANTED;
}
