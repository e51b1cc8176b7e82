/*
 * Fits the browser's own WebRTC to the shared `WebRtc` interface. Each stream is registered under
 * a made-up URL, by which views find it, until `release` forgets it. Received streams also get an
 * audio element, while local ones stay silent. `localStreams` leads from a wrapper back to the
 * browser's stream, which `send` needs for its tracks.
 */
import { forgetStream, registerStream } from './streams.web';
import type { Peer, RtcStream, WebRtc } from './webrtcTypes';

function wrap(stream: MediaStream, speaker?: HTMLAudioElement): RtcStream {
  const url = registerStream(stream);
  return {
    url,
    getTracks: () => stream.getTracks(),
    async switchCamera() {
      const [camera] = stream.getVideoTracks();
      // A camera that reports "environment" switches to "user"; one that reports "user" or nothing
      // switches to "environment". A bare value is only a preference, so a device with a single
      // camera doesn't reject it.
      const facingMode = camera?.getSettings().facingMode === 'environment' ? 'user' : 'environment';
      await camera?.applyConstraints({ facingMode });
    },
    release() {
      for (const track of stream.getTracks()) track.stop();
      if (speaker) speaker.srcObject = null;
      forgetStream(url);
    },
  };
}

/** Phones play received audio by themselves; a browser needs an element, and may wait for a tap first. */
function playReceived(stream: MediaStream): RtcStream {
  const speaker = new Audio();
  speaker.srcObject = stream;
  const play = () => {
    // `release` empties the element, so a tap that comes later starts nothing.
    if (!speaker.srcObject) return;
    // Browsers reject `play` before the user has interacted with the page. Each failure waits for
    // one more tap.
    speaker.play().catch(() => document.addEventListener('pointerup', play, { once: true }));
  };
  play();
  return wrap(stream, speaker);
}

const localStreams = new WeakMap<RtcStream, MediaStream>();

const createPeer: WebRtc['createPeer'] = (iceServers, events): Peer => {
  const connection = new RTCPeerConnection({ iceServers: [...iceServers] });
  // Its signal removes the listeners of all channels at once, so `close` needn't keep a list of
  // them.
  const closing = new AbortController();
  const { signal } = closing;
  const tracks = new MediaStream();
  let received: RtcStream | undefined;
  const listen = (channel: RTCDataChannel) =>
    channel.addEventListener('message', ({ data }) => events.onMessage(data), { signal });

  connection.onicecandidate = ({ candidate }) => events.onCandidate(candidate);
  connection.oniceconnectionstatechange = () => events.onIceState(connection.iceConnectionState);
  connection.ondatachannel = ({ channel }) => listen(channel);
  connection.ontrack = ({ track }) => {
    tracks.addTrack(track);
    // The element and the wrapper are made once, with the first track; later tracks join the same
    // stream.
    received ??= playReceived(tracks);
    events.onStream(received);
  };
  return {
    openDataChannel(label) {
      const channel = connection.createDataChannel(label);
      listen(channel);
      for (const change of ['open', 'closing', 'close']) {
        channel.addEventListener(change, () => events.onChannelState(channel.readyState), { signal });
      }
    },
    send(stream, receive) {
      const own = localStreams.get(stream);
      if (!own) return;
      for (const track of own.getTracks()) {
        connection.addTransceiver(track, { direction: receive ? 'sendrecv' : 'sendonly', streams: [own] });
      }
    },
    // The browser's type leaves `sdp` optional, but `SessionDescription` requires a string.
    createOffer: async () => ({ type: 'offer', sdp: (await connection.createOffer()).sdp ?? '' }),
    createAnswer: async () => ({ type: 'answer', sdp: (await connection.createAnswer()).sdp ?? '' }),
    setLocalDescription: (description) => connection.setLocalDescription(description),
    setRemoteDescription: (description) => connection.setRemoteDescription(description),
    addIceCandidate: (candidate) => connection.addIceCandidate(candidate),
    async getStats() {
      const reports: unknown[] = [];
      (await connection.getStats()).forEach((report) => void reports.push(report));
      return reports;
    },
    close() {
      // Comes before closing the connection, so that the channels' closing isn't reported.
      closing.abort();
      received?.release();
      connection.close();
    },
  };
};

export const loadWebRtc = async (): Promise<WebRtc> => ({
  createPeer,
  async getLocalMediaStream(constraints) {
    const own = await navigator.mediaDevices.getUserMedia(constraints);
    const stream = wrap(own);
    localStreams.set(stream, own);
    return stream;
  },
});
