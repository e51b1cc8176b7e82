/*
 * Names the metric events of the media connections and types the function that sends them. A
 * sender can be wrapped so that an event is passed on only when its data has changed.
 */
import { byName } from '@kovani/class-player/utils/byName';

/** Metric events of the media connections. */
export const MediaEvents = byName(
  'PLUGIN_PREATTACH',
  'PLUGIN_PREATTACH_COMPLETE',
  'PLUGIN_ATTACHED',
  'PLUGIN_ATTACH_FAILED',
  'PLUGIN_CLEANUP',
  'PLUGIN_RECONNECT',
  'PLUGIN_DISCONNECT',
  'WEBRTC_STATE',
  'ICE_STATE',
  'DATA_CHANNEL_STATE',
  'DATA_CHANNEL_OPEN',
  'ON_LOCAL_STREAM',
  'ON_REMOTE_STREAM',
  'JANUS_CONNECTION_SUCCESS',
  'JANUS_CONNECTION_DESTROYED',
  'JANUS_CONNECTION_ERROR',
  'JANUS_RECONNECT',
  'JANUS_DISCONNECT',
  'METRIC_CALC_START',
  'CLASS_START_FAILURE',
  'WAITING_FOR_PUBLISHER',
  'PUBLISHER_CONNECTED',
  'PARTICIPANT_KICKED',
  'CREATE_ANSWER',
  'CREATE_ANSWER_FAILED',
  'SLOW_LINK',
  'TURN_SERVER',
  'HISTORY_DOWNLOAD_TIME',
  'HISTORY_FAILURE',
  'HISTORY_UPDATE_TIME',
  'WRONG_ORDER',
  'STREAM_FAILURE',
  'OFFER_CREATED',
  'CONFIGURE_STREAM_FAILURE',
  'WEBRTC_STATS',
);

type Fields = Readonly<Record<string, unknown>>;

export type SendEvent = (name: keyof typeof MediaEvents, data?: Fields, measures?: Fields) => void;

/**
 * JavaScript can throw any value, so one that isn't an Error is turned into text.
 */
export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Leaves out an event whose data equals that of the last one with its name. */
export function whenChanged(send: SendEvent): SendEvent {
  // Belongs to one wrapper, so a new wrapper sends the first event of each name again.
  const last = new Map<string, string>();
  return (name, data = {}) => {
    const text = JSON.stringify(data);
    // Compares JSON text, so the order of keys counts. The states connected, connected, failed,
    // connected are sent as three events, because only the last one is remembered.
    if (last.get(name) !== text) send(name, data);
    last.set(name, text);
  };
}
