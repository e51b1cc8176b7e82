import { PermissionsAndroid } from 'react-native';
import type { PermissionState } from '../types';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** Android tells only in answer to a question that it won't ask again. */
let isBlocked = false;

export async function readMicrophoneState(): Promise<PermissionState> {
  if (await PermissionsAndroid.check(PERMISSIONS.RECORD_AUDIO)) return 'GRANTED';
  return isBlocked ? 'BLOCKED' : 'DENIED';
}

/** Asks the learner; answers whether the microphone may be used now. */
export async function askForMicrophone(): Promise<boolean> {
  const answer = await PermissionsAndroid.request(PERMISSIONS.RECORD_AUDIO);
  isBlocked = answer === RESULTS.NEVER_ASK_AGAIN;
  return answer === RESULTS.GRANTED;
}
