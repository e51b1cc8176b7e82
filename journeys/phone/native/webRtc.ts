/*
 * Simulates peer connections as bookkeeping, with no real media or network. Connections, tracks
 * and streams sit in three maps, and streams refer to tracks by id. A connection is created with
 * `peerConnectionInit`, gets transceivers and perhaps a data channel, and comes up once its local
 * and remote descriptions are both set. The remote description also links it to the media gateway,
 * which then hears when the link and its channel are ready. Results are returned to the caller,
 * while changes of state go out as phone events.
 */
import type { LinkEvents } from '../../../sample/service/classroom/gateway/mediaEngine';
import type { createMediaEngine } from './mediaEngine';
import { nativeError, type Phone } from './Phone';

interface Description {
  readonly type: string;
  readonly sdp: string;
}

interface Track {
  readonly id: string;
  readonly kind: string;
  readonly remote: boolean;
}

interface Transceiver {
  readonly id: string;
  readonly direction: string;
  readonly sent: Track | null;
  readonly received: Track;
}

/**
 * `isUp` goes from false to true once and is not reset, even by a network loss. `channel` is the
 * tag of the latest data channel, and events from the gateway are addressed to it.
 */
interface Connection {
  readonly transceivers: Transceiver[];
  local?: Description;
  remote?: Description;
  gateway?: LinkEvents;
  channel?: string;
  isUp: boolean;
}

interface TransceiverOptions {
  readonly type?: string;
  readonly trackId?: string;
  readonly init: { readonly direction?: string };
}

const PARAMETERS = { transactionId: '', rtcp: {}, encodings: [], codecs: [], headerExtensions: [] };

/** Below react-native-webrtc. Media is only the names of tracks. */
export function createWebRtc(phone: Phone, gateway: ReturnType<typeof createMediaEngine>) {
  const connections = new Map<number, Connection>();
  const tracks = new Map<string, Track>();
  // Holds track ids, not tracks, so a released track stops counting here without being removed
  // from each stream.
  const streams = new Map<string, Set<string>>();
  let count = 0;
  // One counter serves all kinds of id. Asking first for a microphone and a camera gives
  // `audio-1`, `video-2` and `stream-3`.
  const nextId = (kind: string) => `${kind}-${++count}`;

  const connectionOf = (id: number) => {
    const connection = connections.get(id);
    if (!connection) throw new Error('PeerConnection not found');
    return connection;
  };
  /** Some methods use the connection unchecked, on a thread where an exception ends the app. */
  function connectionOrCrash(id: number, method: string) {
    if (!connections.has(id)) phone.crashes.push(`NullPointerException in ${method}()`);
    return connectionOf(id);
  }
  const tell = (event: string, pcId: number, details: object) => phone.emit(event, { pcId, ...details });

  function createTrack(kind: string, remote: boolean): Track {
    const track = { id: nextId(kind), kind, remote };
    tracks.set(track.id, track);
    return track;
  }
  // The form in which the library's JavaScript gets a track. Own tracks that belong to no
  // connection yet are given -1 as `pcId`.
  const trackInfo = (pcId: number, track: Track) => ({
    ...track,
    peerConnectionId: pcId,
    enabled: true,
    readyState: 'live',
    settings: {},
  });

  // The received track exists from the start, whatever the direction, because `describe` always
  // needs one for the receiver.
  function addTransceiver(connection: Connection, kind: string, direction: string, sent: Track | null) {
    const transceiver = { id: nextId('sender'), direction, sent, received: createTrack(kind, true) };
    connection.transceivers.push(transceiver);
    return transceiver;
  }
  // With nothing to send, the `track` key is left out of the sender altogether. `mid` is null
  // here; it is `stateOf` that gives each transceiver its index as `mid`.
  const describe = (pcId: number, { id, direction, sent, received }: Transceiver) => {
    const common = { peerConnectionId: pcId, rtpParameters: PARAMETERS };
    return {
      id,
      peerConnectionId: pcId,
      mid: null,
      direction,
      isStopped: false,
      sender: { ...common, id, ...(sent && { track: trackInfo(pcId, sent) }) },
      receiver: { ...common, id: `${id}-receiver`, track: trackInfo(pcId, received) },
    };
  };
  // Numbers transceivers by their order in the list, so the first has `mid` 0 and the second 1.
  // They are added at the end and not removed one by one, which keeps these numbers stable.
  const stateOf = ({ transceivers }: Connection) =>
    transceivers.map(({ id, direction }, index) => ({
      transceiverId: id,
      mid: String(index),
      currentDirection: direction,
      isStopped: false,
      senderRtpParameters: PARAMETERS,
      receiverRtpParameters: PARAMETERS,
    }));

  /** Media flows as soon as both descriptions are set. */
  function connectIfReady(pcId: number, connection: Connection) {
    // Both setters call this, in either order, and the second one to run starts the connection.
    // `isUp` is set before the timer, so later descriptions can't bring it up twice.
    if (!connection.local || !connection.remote || connection.isUp) return;
    connection.isUp = true;
    setTimeout(() => {
      // Compares the object, not just the id: a connection disposed, or set up anew under the same
      // id, within these 50 ms must not be reported as connected.
      if (connections.get(pcId) !== connection) return;
      tell('peerConnectionIceConnectionChanged', pcId, { iceConnectionState: 'connected' });
      tell('peerConnectionStateChanged', pcId, { connectionState: 'connected' });
      // A remote answer means that this side made the offer. When it answered an offer instead,
      // the gateway isn't told through `onUp`.
      if (connection.remote?.type === 'answer') connection.gateway?.onUp();
      if (!connection.channel) return;
      phone.emit('dataChannelStateChanged', { reactTag: connection.channel, id: 0, state: 'open' });
      connection.gateway?.onChannel?.();
    }, 50);
  }

  // The text names the type and the connection, such as `offer 7`. Being async, it turns an
  // unknown id into a rejected promise instead of a direct throw.
  async function createDescription(pcId: number, type: string) {
    const connection = connectionOf(pcId);
    const transceiversInfo = stateOf(connection);
    return { sdpInfo: { type, sdp: `${type} ${pcId}` }, transceiversInfo, newTransceivers: [] };
  }

  // A lost network is reported as disconnected for connections that were up. They stay in the map
  // until the app disposes of them.
  phone.lossListeners.push(() => {
    for (const [pcId, { isUp }] of connections) {
      if (isUp) tell('peerConnectionIceConnectionChanged', pcId, { iceConnectionState: 'disconnected' });
    }
  });

  return {
    addListener() {},
    removeListeners() {},
    peerConnectionInit(_configuration: unknown, pcId: number) {
      connections.set(pcId, { transceivers: [], isUp: false });
      return true;
    },
    peerConnectionAddTransceiver(pcId: number, { type, trackId = '', init }: TransceiverOptions) {
      const connection = connections.get(pcId);
      const sent = tracks.get(trackId) ?? null;
      // Needs a connection and a way to know the kind: a given type, or a known track to take it
      // from. Otherwise the result is null, not an exception.
      if (!connection || !(type || sent)) return null;
      const kind = type ?? sent?.kind ?? 'audio';
      const transceiver = addTransceiver(connection, kind, init.direction ?? 'sendrecv', sent);
      return { transceiverOrder: ++count, transceiver: describe(pcId, transceiver) };
    },
    async peerConnectionCreateOffer(pcId: number) {
      // Adds a crash record for an unknown connection; creating an answer for one merely rejects.
      connectionOrCrash(pcId, 'peerConnectionCreateOffer');
      return createDescription(pcId, 'offer');
    },
    peerConnectionCreateAnswer: (pcId: number) => createDescription(pcId, 'answer'),
    // Gathering starts, finds one local candidate and completes before the promise resolves, so
    // the app has heard all of it by the time it goes on.
    async peerConnectionSetLocalDescription(pcId: number, description: Description) {
      const connection = connectionOf(pcId);
      connection.local = description;
      tell('peerConnectionIceGatheringChanged', pcId, { iceGatheringState: 'gathering' });
      const candidate = {
        sdpMLineIndex: 0,
        sdpMid: '0',
        candidate: 'candidate:1 1 udp 1 127.0.0.1 9 typ host',
      };
      tell('peerConnectionGotICECandidate', pcId, { candidate, sdp: description });
      tell('peerConnectionIceGatheringChanged', pcId, { iceGatheringState: 'complete', sdp: description });
      connectIfReady(pcId, connection);
      return { sdpInfo: description, transceiversInfo: stateOf(connection) };
    },
    async peerConnectionSetRemoteDescription(pcId: number, description: Description) {
      const connection = connectionOrCrash(pcId, 'peerConnectionSetRemoteDescription');
      connection.gateway = gateway.connect(description.sdp, {
        // The channel is read when a message arrives, so one created after this call is still
        // addressed correctly.
        onText: (data) =>
          phone.emit('dataChannelReceiveMessage', { reactTag: connection.channel, type: 'text', data }),
      });
      // The gateway gave no link for this description. `remote` is still unset on a first attempt,
      // so the connection can't come up.
      if (!connection.gateway) throw nativeError('E_OPERATION_ERROR', 'SessionDescription is NULL.');
      connection.remote = description;
      const isOffer = description.type === 'offer';
      // An offer brings its own audio and video, which this side just receives. An answer adds
      // nothing, as the transceivers were made before the offer.
      const added = isOffer
        ? ['audio', 'video'].map((kind) => addTransceiver(connection, kind, 'recvonly', null))
        : [];
      // For an answer, `sendrecv` and `recvonly` transceivers announce a track, while a `sendonly`
      // one is passed over.
      const received = isOffer
        ? added
        : connection.transceivers.filter(({ direction }) => /recv/.test(direction));
      for (const transceiver of received) {
        const serialized = describe(pcId, transceiver);
        tell('peerConnectionOnTrack', pcId, {
          streams: [],
          receiver: serialized.receiver,
          transceiverOrder: ++count,
          transceiver: serialized,
        });
      }
      connectIfReady(pcId, connection);
      return {
        sdpInfo: description,
        transceiversInfo: stateOf(connection),
        newTransceivers: added.map((transceiver) => ({
          transceiverOrder: ++count,
          transceiver: describe(pcId, transceiver),
        })),
      };
    },
    // The candidate itself plays no part. What matters is the order: adding one before the remote
    // description is an error.
    async peerConnectionAddICECandidate(pcId: number) {
      const { remote } = connectionOf(pcId);
      if (!remote) throw nativeError('E_OPERATION_ERROR', 'The remote description was null');
      return remote;
    },
    // Gives JSON text with pairs of id and report, the shape from which a `Map` can be built. An
    // unknown connection, or one not up yet, gives an empty list.
    async peerConnectionGetStats(pcId: number) {
      const { transceivers = [], isUp } = connections.get(pcId) ?? {};
      const received = isUp ? transceivers.map(({ received }) => received) : [];
      const report = (id: string, details: object) => [id, { id, timestamp: Date.now(), ...details }];
      return JSON.stringify(
        received.map(({ id, kind }) =>
          report(id, { type: 'inbound-rtp', kind, packetsReceived: 100, packetsLost: 0 }),
        ),
      );
    },
    // Closing only announces the new state, after the call has returned. The connection stays in
    // the map, and so in `openConnections`, until it is disposed of.
    peerConnectionClose(pcId: number) {
      if (!connections.has(pcId)) return;
      setTimeout(() => {
        tell('peerConnectionIceConnectionChanged', pcId, { iceConnectionState: 'closed' });
        tell('peerConnectionStateChanged', pcId, { connectionState: 'closed' });
        tell('peerConnectionSignalingStateChanged', pcId, { signalingState: 'closed' });
      });
    },
    peerConnectionDispose(pcId: number) {
      const { transceivers } = connectionOrCrash(pcId, 'peerConnectionDispose');
      // Received tracks go with the connection. Sent ones belong to the app and last until
      // `mediaStreamTrackRelease`, so an unreleased microphone still counts as open.
      for (const { received } of transceivers) tracks.delete(received.id);
      connections.delete(pcId);
    },

    // A second channel on the same connection takes over the gateway's messages, since one tag is
    // kept.
    createDataChannel(pcId: number, label: string) {
      const connection = connections.get(pcId);
      if (!connection) return null;
      const reactTag = nextId('channel');
      connection.channel = reactTag;
      return { peerConnectionId: pcId, reactTag, label, id: -1, ordered: true, readyState: 'connecting' };
    },
    dataChannelSend() {},
    dataChannelClose: (_pcId: number, reactTag: string) =>
      phone.emit('dataChannelStateChanged', { reactTag, id: 0, state: 'closed' }),
    dataChannelDispose() {},

    // Makes a track for each kind whose constraint is truthy: `{ audio: true, video: false }`
    // gives one audio track. No permission is checked here.
    getUserMedia(
      constraints: { readonly audio?: unknown; readonly video?: unknown },
      done: (streamId: string, tracks: readonly object[]) => void,
    ) {
      const kinds = (['audio', 'video'] as const).filter((kind) => constraints[kind]);
      const own = kinds.map((kind) => createTrack(kind, false));
      const streamId = nextId('stream');
      streams.set(streamId, new Set(own.map(({ id }) => id)));
      done(
        streamId,
        own.map((track) => trackInfo(-1, track)),
      );
    },
    mediaStreamCreate: (id: string) => void streams.set(id, new Set()),
    mediaStreamAddTrack: (id: string, _pcId: number, trackId: string) => void streams.get(id)?.add(trackId),
    mediaStreamRemoveTrack: (id: string, _pcId: number, trackId: string) =>
      void streams.get(id)?.delete(trackId),
    mediaStreamRelease: (id: string) => void streams.delete(id),
    mediaStreamTrackRelease: (id: string) => void tracks.delete(id),
    mediaStreamTrackSetEnabled() {},

    /** Not a part of the library, like what follows: how many connections are open. */
    openConnections: () => connections.size,
    // Counts own audio tracks until they are released. A muted one still counts, because
    // `mediaStreamTrackSetEnabled` changes nothing.
    openMicrophones: () =>
      [...tracks.values()].filter(({ kind, remote }) => kind === 'audio' && !remote).length,
    /** Whether an RTCVideoView with this URL shows something. */
    hasPicture: (streamUrl: string) =>
      [...(streams.get(streamUrl) ?? [])].some((id) => tracks.get(id)?.kind === 'video'),
  };
}
