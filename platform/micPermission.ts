import { PermissionsAndroid } from 'react-native';
import type { PermissionState } from './types';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** Android tells only in answer to a question that it won't ask again. */
let isBlocked = false;

/** A check that fails counts as blocked. */
export async function checkMicPermission(): Promise<PermissionState> {
  try {
    if (await PermissionsAndroid.check(PERMISSIONS.RECORD_AUDIO)) return 'GRANTED';
    return isBlocked ? 'BLOCKED' : 'DENIED';
  } catch {
    return 'BLOCKED';
  }
}

/** Whether the microphone may be used, after asking the learner where that is possible. */
export async function requestMicPermission(): Promise<boolean> {
  const state = await checkMicPermission();
  if (state !== 'DENIED') return state === 'GRANTED';
  try {
    const answer = await PermissionsAndroid.request(PERMISSIONS.RECORD_AUDIO);
    isBlocked = answer === RESULTS.NEVER_ASK_AGAIN;
    return answer === RESULTS.GRANTED;
  } catch {
    return false;
  }
}
