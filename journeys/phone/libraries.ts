/*
 * Stands in for the native video, PDF and WebRTC libraries. The WebRTC part joins the phone's peer
 * connections to the sample gateway's media engine in memory: descriptions carry an index into a
 * shared list, through which both ends find the same link. No media flows, but connection, track
 * and message events do.
 */
import { createElement, type Ref, useImperativeHandle } from 'react';
import type { LinkEvents, MediaLink } from '../../sample/service/classroom/gateway/mediaEngine';

/** A fake of react-native-video. A test fires its events. */
export function Video({ ref, ...props }: { readonly ref?: Ref<{ seek(): void }> }) {
  // Callers can seek through the ref without a native player, but nothing moves.
  useImperativeHandle(ref, () => ({ seek() {} }), []);
  return createElement('Video', props);
}

export const Pdf = (props: object) => createElement('Pdf', props);

const track = (kind: string) => ({ kind, enabled: true, stop() {} });
type Track = ReturnType<typeof track>;

class MediaStream {
  constructor(private readonly tracks: Track[] = []) {}

  toURL = () => 'stream';
  addTrack = (added: Track) => this.tracks.push(added);
  getTracks = () => this.tracks;
  release() {}
}

class Channel extends EventTarget {
  /**
   * Stays so until the gateway gets the phone's answer in setAnswer.
   */
  readyState = 'connecting';
}

interface Link {
  readonly events: LinkEvents;
  channel?: Channel;
}

/** The gateway's ends of the connections. A session description is only an index into this list. */
const links: Link[] = [];

function openLink(_wanted: unknown, events: LinkEvents): MediaLink {
  const link: Link = { events };
  // Adding to the list returns its new length, so one less is the index: the first link has the
  // description "0".
  return {
    sdp: Promise.resolve(String(links.push(link) - 1)),
    sending: { audio: true, video: true },
    // Used when the gateway made the offer. The state changes before the event, so a listener
    // already sees an open channel, and the gateway hears of it last.
    setAnswer() {
      events.onUp();
      if (!link.channel) return;
      link.channel.readyState = 'open';
      link.channel.dispatchEvent(new Event('open'));
      events.onChannel?.();
    },
    // Without a channel, the text is dropped silently.
    sendText: (data) => link.channel?.dispatchEvent(Object.assign(new Event('message'), { data })),
    close() {},
  };
}

export const mediaEngine = { offer: openLink, answer: openLink };

/**
 * Holds the connections that were created and not yet closed, so a test can notice one left
 * behind.
 */
export const openPeers = new Set<RTCPeerConnection>();

class RTCPeerConnection extends EventTarget {
  readonly iceConnectionState = 'connected';
  #channel: Channel | undefined;

  constructor() {
    super();
    openPeers.add(this);
  }

  createDataChannel() {
    this.#channel = new Channel();
    return this.#channel;
  }

  addTransceiver() {}
  createOffer = async () => ({ sdp: 'offer' });
  createAnswer = async () => ({ sdp: 'answer' });
  setLocalDescription = async () => {};
  getStats = async () => new Map();
  close = () => openPeers.delete(this);

  async setRemoteDescription({ type, sdp }: { readonly type: string; readonly sdp: string }) {
    // Anything but a known index, such as "offer", finds no link and is rejected.
    const link = links[Number(sdp)];
    if (!link) throw new Error('The description is not valid');
    // The channel is handed over at this moment, so it has to be created before the remote
    // description is set.
    link.channel = this.#channel;
    this.dispatchEvent(new Event('iceconnectionstatechange'));
    // An answer completes a connection that the phone offered, so the gateway is told and no
    // tracks arrive. An offer brings one audio and one video track.
    if (type === 'answer') return link.events.onUp();
    for (const kind of ['audio', 'video']) {
      this.dispatchEvent(Object.assign(new Event('track'), { track: track(kind) }));
    }
  }
}

/** A fake of react-native-webrtc, connected in memory to the sample's gateway. */
export const webRtc = {
  RTCView: (props: object) => createElement('RTCView', props),
  MediaStream,
  RTCPeerConnection,
  mediaDevices: { getUserMedia: async () => new MediaStream([track('audio')]) },
};
