import type { PermissionState } from './types';

const STATES = { granted: 'GRANTED', prompt: 'DENIED', denied: 'BLOCKED' } as const;

/** A check that fails counts as blocked. */
export async function checkMicPermission(): Promise<PermissionState> {
  try {
    return STATES[(await navigator.permissions.query({ name: 'microphone' })).state];
  } catch {
    return 'BLOCKED';
  }
}

/** Whether the microphone may be used, after asking the learner where that is possible. */
export async function requestMicPermission(): Promise<boolean> {
  const state = await checkMicPermission();
  if (state !== 'DENIED') return state === 'GRANTED';
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch {
    return false;
  }
}
