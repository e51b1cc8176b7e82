import type { Scope } from '@kovani/class-player/utils/Scope';
import type { UnknownRecord } from '@kovani/platform/read';
import type { Classroom } from '../Classroom';
import type { MediaEngine } from './mediaEngine';

/** One client's attachment to a plugin. */
export interface PluginHandle {
  readonly classroom: Classroom;
  readonly engine: MediaEngine;
  /** Ends when the client detaches or its connection goes. */
  readonly scope: Scope;
  /** Sends a plugin event. */
  emit(data: UnknownRecord, jsep?: { readonly type: 'offer' | 'answer'; readonly sdp: string }): void;
  /** Sends a message of the gateway's core, such as `webrtcup`. */
  notify(message: UnknownRecord): void;
}

/** Returns the handler of the client's requests. It returns the response, or nothing where events follow. */
export type GatewayPlugin = (
  handle: PluginHandle,
) => (body: UnknownRecord, sdp: string) => UnknownRecord | undefined;
