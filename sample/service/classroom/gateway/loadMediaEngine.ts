import type { MediaEngine } from './mediaEngine';

let replacement: MediaEngine | undefined;

/** For tests without a browser. Pass undefined to return to real WebRTC. */
export function replaceMediaEngine(engine: MediaEngine | undefined): void {
  replacement = engine;
}

/** The native library is loaded only when somebody joins a class. */
export async function loadMediaEngine(): Promise<MediaEngine> {
  if (replacement) return replacement;
  if ('document' in globalThis) throw new Error('There is no WebRTC here; call stubWebRtc first');
  return (await import('./nativeEngine')).nativeEngine;
}
