/*
 * Holds the names and types that the gateway plugins share, with the contract through which a
 * connection starts and stops each of them.
 */
import { byName } from '@kovani/class-player/utils/byName';
import type { GatewaySession } from '../gateway/GatewaySession';

/**
 * The values are the names by which a Janus gateway knows its plugins, so they must match it
 * exactly.
 */
export const JanusPlugins = {
  VIDEOROOM: 'janus.plugin.videoroom',
  AUDIOBRIDGE: 'janus.plugin.audiobridge',
  STREAMING: 'janus.plugin.streaming',
} as const;

export const PluginNames = byName(
  'HANDRAISE_LISTENER',
  'HANDRAISE_PUBLISHER',
  'OPENHOUSE_PUBLISHER',
  'OPENHOUSE_LISTENER',
);

export const JanusPluginStates = byName(
  'NOT_STARTED',
  'CONNECTING',
  'ATTACHED',
  'CONNECTED',
  'DISCONNECTED',
  'FAILED',
);

export const JanusPluginDataChannelStates = byName('OPEN', 'CONNECTED', 'DISCONNECTED');

/**
 * Taken from the keys above, so a state added there is allowed here too.
 */
export type PluginState = keyof typeof JanusPluginStates;
export type DataChannelState = keyof typeof JanusPluginDataChannelStates;

/** A step that must finish before connecting. It may return a function that cancels it. */
export type Preattach = (done: () => void) => (() => void) | undefined;

/** What a `JanusConnection` holds. */
export interface ConnectionPlugin {
  readonly id: string;
  attach(session: GatewaySession): void;
  disconnect(reason: string): void;
}
