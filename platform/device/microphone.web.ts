/*
 * Reads and requests microphone access through the browser's own permission and media calls.
 */
import type { PermissionState } from '../types';

/**
 * A pending prompt counts as DENIED, the state in which requestMicPermission still asks.
 */
const STATES = { granted: 'GRANTED', prompt: 'DENIED', denied: 'BLOCKED' } as const;

export async function readMicrophoneState(): Promise<PermissionState> {
  return STATES[(await navigator.permissions.query({ name: 'microphone' })).state];
}

/** Prompts for the permission; resolves with whether it is granted. */
export async function askForMicrophone(): Promise<boolean> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  // The stream was opened only for its prompt; unstopped tracks would keep the microphone in use.
  for (const track of stream.getTracks()) track.stop();
  return true;
}
