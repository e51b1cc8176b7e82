/*
 * Fits `react-native-webrtc` to the shared `WebRtc` interface. `loadWebRtc` imports the library
 * when called and hands out peers and local streams. Callers hold only `RtcStream` wrappers, so
 * `localStreams` leads from a wrapper back to the library's stream when `send` needs its tracks.
 * Events of the connection and its channels reach the caller through `events` until `close` clears
 * it.
 */
import type { MediaStream, RTCPeerConnection } from 'react-native-webrtc';
import type { Peer, PeerEvents, RtcStream, WebRtc } from './webrtcTypes';

type Channel = ReturnType<RTCPeerConnection['createDataChannel']>;

function wrap(stream: MediaStream): RtcStream {
  let isReleased = false;
  return {
    url: stream.toURL(),
    getTracks: () => stream.getTracks(),
    switchCamera: async () => stream.getVideoTracks()[0]?._switchCamera(),
    release() {
      // A received stream can be released by its holder and again by the peer's `close`; the
      // second call does nothing.
      if (isReleased) return;
      isReleased = true;
      for (const track of stream.getTracks()) track.stop();
      stream.release();
    },
  };
}

const localStreams = new WeakMap<RtcStream, MediaStream>();

function toPeer(connection: RTCPeerConnection, createStream: () => MediaStream, given: PeerEvents): Peer {
  // The library emits events while closing, which listeners must not receive.
  let events: PeerEvents | undefined = given;
  let received: { readonly tracks: MediaStream; readonly stream: RtcStream } | undefined;
  const listen = (channel: Channel) =>
    channel.addEventListener('message', ({ data }) => events?.onMessage(data));

  connection.addEventListener('icecandidate', ({ candidate }) => events?.onCandidate(candidate));
  connection.addEventListener('iceconnectionstatechange', () =>
    events?.onIceState(connection.iceConnectionState),
  );
  connection.addEventListener('datachannel', ({ channel }) => listen(channel));
  connection.addEventListener('track', ({ track }) => {
    // After `close`, a late track would otherwise create a stream that nobody releases.
    if (!track || !events) return;
    // All tracks join one stream: if audio and then video arrive, `onStream` runs twice with the
    // same object.
    const tracks = received?.tracks ?? createStream();
    tracks.addTrack(track);
    received ??= { tracks, stream: wrap(tracks) };
    events.onStream(received.stream);
  });
  return {
    openDataChannel(label) {
      const channel = connection.createDataChannel(label);
      listen(channel);
      for (const change of ['open', 'closing', 'close'] as const) {
        channel.addEventListener(change, () => events?.onChannelState(channel.readyState));
      }
    },
    send(stream, receive) {
      // Only streams from `getLocalMediaStream` are in the map; for others nothing is sent.
      const own = localStreams.get(stream);
      for (const track of own?.getTracks() ?? []) {
        connection.addTransceiver(track, { direction: receive ? 'sendrecv' : 'sendonly', streams: [own] });
      }
    },
    createOffer: () => connection.createOffer(),
    createAnswer: () => connection.createAnswer(),
    setLocalDescription: (description) => connection.setLocalDescription(description),
    setRemoteDescription: (description) => connection.setRemoteDescription(description),
    addIceCandidate: (candidate) => connection.addIceCandidate(candidate),
    getStats: async () => [...(await connection.getStats()).values()],
    close() {
      // Must come first, so that events caused by the next two calls are dropped. Local streams
      // stay open, as their owner releases them.
      events = undefined;
      received?.stream.release();
      connection.close();
    },
  };
}

export async function loadWebRtc(): Promise<WebRtc> {
  const { MediaStream, RTCPeerConnection, mediaDevices } = await import('react-native-webrtc');
  return {
    createPeer: (iceServers, events) =>
      toPeer(new RTCPeerConnection({ iceServers: [...iceServers] }), () => new MediaStream(), events),
    async getLocalMediaStream(constraints) {
      const own = await mediaDevices.getUserMedia(constraints);
      const stream = wrap(own);
      localStreams.set(stream, own);
      return stream;
    },
  };
}
