/*
 * Implements the two plugins of a class that isn't an open house: one streams the educator's
 * broadcast, the other runs a room where learners publish a microphone or subscribe to the
 * educator. Neither has a media link at first; watch or join calls subscribe() or publish(), which
 * ties links, listeners and timers to the handle's scope and returns the handler for the requests
 * that follow. The audience kept per class connects separate handles, so a kick on one can end a
 * microphone on another. Joining and watching report through events, not return values.
 */
import { readFlag, type UnknownRecord } from '@kovani/platform/read';
import { perClass } from '../Classroom';
import { broadcastOf } from './broadcast';
import { EDUCATOR_FEED, ROOM } from './mediaData';
import type { MediaLink } from './mediaEngine';
import type { GatewayPlugin, PluginHandle } from './plugin';

const TALKING_MS = 2500;
/** With its headers, a packet of digital silence is shorter than this. */
const SILENCE_BYTES = 50;

interface Microphone {
  packets: number;
  /** Packets that carry sound, which a muted microphone doesn't send. */
  soundPackets: number;
  kick(): void;
}

/**
 * A packet of exactly 50 bytes counts as received but not as sound; one of 51 bytes raises both
 * counters.
 */
export function countMicrophone(counts: Omit<Microphone, 'kick'>, { length }: Uint8Array): void {
  counts.packets += 1;
  if (length > SILENCE_BYTES) counts.soundPackets += 1;
}

/** Who is connected to a class: the links that receive the educator, and the microphones by their feed. */
export const audienceOf = perClass(() => ({
  listeners: new Set<MediaLink>(),
  microphones: new Map<unknown, Microphone>(),
}));

/**
 * Two rooms exist from the start; create adds more, and join refuses a room outside this set with
 * 426.
 */
const roomsOf = perClass(() => new Set<unknown>([ROOM, ROOM + 1]));

const refuse = (error_code: number, error: string) => ({ videoroom: 'event', error_code, error });

/** Sends the educator's feed. Returns the handler of the requests that follow. */
function subscribe(
  { classroom, engine, scope, emit, notify }: PluginHandle,
  withData: boolean,
  event: UnknownRecord,
) {
  const broadcast = broadcastOf(classroom);
  const { listeners } = audienceOf(classroom);
  const link = engine.offer(withData, {
    onUp: () => notify({ janus: 'webrtcup' }),
    onChannel: () => scope.add(broadcast.follow(link.sendText)),
  });
  listeners.add(link);
  // Detaching or losing the connection runs this, so a closed link doesn't linger among the
  // listeners.
  scope.add(() => {
    listeners.delete(link);
    link.close();
  });
  scope.add(broadcast.onNotice.add(notify));
  // The check makes only the educator's departure hang up the link; a change to publishing sends
  // nothing.
  scope.add(
    broadcast.onPresence.add(
      () => !broadcast.isPublishing && notify({ janus: 'hangup', reason: 'Close PC' }),
    ),
  );
  link.sdp.then((sdp) => emit(event, { type: 'offer', sdp }));
  return ({ request, audio, video }: UnknownRecord, sdp: string) => {
    if (request === 'start') link.setAnswer(sdp);
    // Flags left out count as on: { video: false } keeps audio and stops video, and a configure
    // without flags turns both on.
    if (request === 'configure')
      Object.assign(link.sending, { audio: audio !== false, video: video !== false });
  };
}

export const streamingPlugin: GatewayPlugin = (handle) => {
  let onRequest: ReturnType<typeof subscribe> | undefined;
  return (body, sdp) => {
    // Anything sent before the first successful watch finds no handler and is ignored.
    if (body.request !== 'watch') onRequest?.(body, sdp);
    else if (body.id === 12 || body.id === 13) onRequest = subscribe(handle, true, { streaming: 'event' });
    else handle.emit({ streaming: 'event', error_code: 455, error: 'No such mountpoint' });
    return undefined;
  };
};

/** Takes a learner's microphone. Returns the handler of the requests that follow. */
function publish({ classroom, engine, scope, emit, notify }: PluginHandle, feed: unknown) {
  const broadcast = broadcastOf(classroom);
  const { microphones } = audienceOf(classroom);
  const microphone: Microphone = {
    packets: 0,
    soundPackets: 0,
    kick() {
      // Must go out before the dispose, since emit is silent once the scope has ended. The dispose
      // then removes the microphone from the map, which frees its feed id.
      emit({ videoroom: 'event', leaving: 'ok', reason: 'kicked' });
      scope.dispose();
    },
  };
  let isTalking = false;
  microphones.set(feed, microphone);
  scope.add(() => microphones.delete(feed));
  scope.add(
    broadcast.onPresence.add(
      () => !broadcast.isPublishing && emit({ videoroom: 'event', leaving: EDUCATOR_FEED }),
    ),
  );
  scope.every(TALKING_MS, () => {
    // Alternates by the clock, not by sound: "talking" after 2.5 s, "stopped-talking" after 5 s,
    // and so on.
    isTalking = !isTalking;
    emit({ videoroom: isTalking ? 'talking' : 'stopped-talking', id: EDUCATOR_FEED });
  });
  emit({ videoroom: 'joined', room: ROOM, id: feed });
  return ({ request }: UnknownRecord, offer: string) => {
    if (request !== 'configure' || !offer) return;
    const link = engine.answer(offer, {
      onUp: () => notify({ janus: 'webrtcup' }),
      onAudio: (packet) => countMicrophone(microphone, packet),
    });
    scope.add(link.close);
    link.sdp.then((sdp) => emit({ videoroom: 'event', configured: 'ok' }, { type: 'answer', sdp }));
  };
}

export const videoRoomPlugin: GatewayPlugin = (handle) => {
  const { classroom, emit } = handle;
  const { microphones } = audienceOf(classroom);
  let onRequest: ((body: UnknownRecord, sdp: string) => void) | undefined;

  function join({ room, ptype, id, feed, data }: UnknownRecord): void {
    if (!roomsOf(classroom).has(room)) emit(refuse(426, `No such room (${room})`));
    else if (ptype === 'publisher') {
      // A feed id holds one microphone per class; a second publisher with the same id is refused
      // until the first one's scope ends.
      if (microphones.has(id)) emit(refuse(436, `User ID ${id} already exists`));
      else onRequest = publish(handle, id);
    } else if (feed !== EDUCATOR_FEED || !broadcastOf(classroom).isPublishing)
      emit(refuse(428, 'No such feed'));
    else onRequest = subscribe(handle, readFlag(data), { videoroom: 'attached', room });
  }

  return (body, sdp) => {
    switch (body.request) {
      case 'join':
        join(body);
        return undefined;
      case 'create':
        roomsOf(classroom).add(body.room);
        return { videoroom: 'created', room: body.room };
      case 'kick':
        microphones.get(body.id)?.kick();
        return { videoroom: 'success' };
      case 'start':
      case 'configure':
        onRequest?.(body, sdp);
        return undefined;
      default:
        return refuse(423, `Unknown request '${body.request}'`);
    }
  };
};
