/*
 * Lets a test run both ends of a call in one process, joined by a shared map of links. The media
 * engine opens a link and gives out its name as the description. When the player sets that name as
 * its remote description, the peer connection looks up the link and leaves its data channel there,
 * through which the gateway's texts then reach the player. Call `stubWebRtc` inside a running
 * test, because it registers its own cleanup.
 */
import { onTestFinished, vi } from 'vitest';
import { replaceMediaEngine } from './service/classroom/gateway/loadMediaEngine';
import type { LinkEvents, MediaLink } from './service/classroom/gateway/mediaEngine';

/** WebRTC in memory, between the player and the sample's gateway. A description is only the name of a link. */

class Track {
  enabled = true;
  isStopped = false;

  constructor(readonly kind: string) {}

  stop() {
    this.isStopped = true;
  }
}

class Stream {
  constructor(private readonly tracks: Track[] = []) {}

  addTrack(track: Track) {
    this.tracks.push(track);
  }

  getTracks() {
    return this.tracks;
  }
}

class Channel extends EventTarget {
  readyState = 'connecting';
}

export function stubWebRtc() {
  const links = new Map<string, { readonly events: LinkEvents; channel?: Channel }>();
  const peers = new Set<PeerConnection>();
  const microphones: Track[] = [];

  class PeerConnection {
    ontrack?: (event: { track: Track }) => void;
    oniceconnectionstatechange?: () => void;
    iceConnectionState = 'new';
    channel: Channel | undefined;
    readonly sound = new Track('audio');

    constructor() {
      peers.add(this);
    }

    createDataChannel() {
      this.channel = new Channel();
      return this.channel;
    }

    addTransceiver() {}
    createOffer = async () => ({ sdp: 'offer' });
    createAnswer = async () => ({ sdp: 'answer' });
    setLocalDescription = async () => {};
    getStats = async () => new Map();

    async setRemoteDescription({ type, sdp }: { type: string; sdp: string }) {
      const link = links.get(sdp);
      if (!link) throw new Error('The description is not valid');
      // The link takes the channel as it is now, so the player must create it first. With none
      // here, `setAnswer` stops before `onChannel` and `sendText` drops its text.
      link.channel = this.channel;
      // An answer brings up a link that the player offered. An offer only delivers the tracks; its
      // link comes up later, in `setAnswer`.
      if (type === 'answer') link.events.onUp();
      else for (const track of [this.sound, new Track('video')]) this.ontrack?.({ track });
    }

    setIceState(state: string) {
      this.iceConnectionState = state;
      this.oniceconnectionstatechange?.();
    }

    close() {
      peers.delete(this);
    }
  }

  function openLink(events: LinkEvents): MediaLink {
    // Links stay in the map, so its size gives an unused name: `link 0`, then `link 1`.
    const name = `link ${links.size}`;
    links.set(name, { events });
    const channel = () => links.get(name)?.channel;
    return {
      sdp: Promise.resolve(name),
      sending: { audio: true, video: true },
      setAnswer() {
        events.onUp();
        const own = channel();
        if (!own) return;
        own.readyState = 'open';
        own.dispatchEvent(new Event('open'));
        events.onChannel?.();
      },
      sendText: (data) => channel()?.dispatchEvent(new MessageEvent('message', { data })),
      close() {},
    };
  }

  async function getUserMedia() {
    const microphone = new Track('audio');
    microphones.push(microphone);
    return new Stream([microphone]);
  }

  const mediaDevices = { getUserMedia: vi.fn(getUserMedia) };
  vi.stubGlobal('RTCPeerConnection', PeerConnection);
  vi.stubGlobal('MediaStream', Stream);
  vi.spyOn(HTMLMediaElement.prototype, 'srcObject', 'set').mockImplementation(() => {});
  // Has to be configurable, or the cleanup couldn't delete it again.
  Object.defineProperty(navigator, 'mediaDevices', { value: mediaDevices, configurable: true });
  replaceMediaEngine({ offer: (_, events) => openLink(events), answer: (_, events) => openLink(events) });
  onTestFinished(() => {
    replaceMediaEngine(undefined);
    Reflect.deleteProperty(navigator, 'mediaDevices');
  });
  return {
    ...mediaDevices,
    /** The peer connections that are open, oldest first. */
    peers: () => [...peers],
    // A disabled microphone still counts as open, since only `stop` sets `isStopped`.
    openMicrophones: () => microphones.filter(({ isStopped }) => !isStopped),
  };
}
