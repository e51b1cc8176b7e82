import { type Permission, PermissionsAndroid } from 'react-native';
import type { PermissionState } from '../types';
import { steadyNow } from './steadyNow';

const { RESULTS } = PermissionsAndroid;

/** An answer that comes sooner was given by Android, without a question on the screen. */
const MIN_ANSWER_TIME = 1000;

/** Prompts for a permission, unless Android no longer asks. */
export async function askForPermission(permission: Permission): Promise<PermissionState> {
  const askedAt = steadyNow();
  const result = await PermissionsAndroid.request(permission);
  if (result === RESULTS.GRANTED) return 'GRANTED';
  // React Native also reports "never ask again" when the learner leaves Android's question with the back key.
  return result === RESULTS.NEVER_ASK_AGAIN && steadyNow() - askedAt < MIN_ANSWER_TIME ? 'BLOCKED' : 'DENIED';
}
