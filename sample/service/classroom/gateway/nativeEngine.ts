/*
 * Implements the gateway's side of WebRTC with node-datachannel. Offering and answering both start
 * from `openLink`, which makes the peer, the link given to the caller and a `Scope` that collects
 * what must be closed. Automatic negotiation is off, so tracks and channels are added first and
 * the descriptions set last.
 */
import { Scope } from '@kovani/class-player/utils/Scope';
import { Audio, type DataChannel, PeerConnection, type Track, Video } from 'node-datachannel';
import type { LinkEvents, MediaEngine, MediaLink } from './mediaEngine';
import { asOneStream, playLoop, TRACKS } from './rtp';

/** Set it to this machine's address on the local network to join from a phone or from Firefox. */
const bindAddress = process.env.GATEWAY_ADDRESS ?? '127.0.0.1';

/** The client may hang up between the check and the send. */
function sendIfOpen(target: Track | DataChannel | undefined, message: string | Buffer): void {
  try {
    if (!target?.isOpen()) return;
    if (typeof message === 'string') target.sendMessage(message);
    else target.sendMessageBinary(message);
  } catch {}
}

function openLink({ onUp, onChannel }: LinkEvents) {
  const scope = new Scope();
  const peer = new PeerConnection('gateway', { iceServers: [], bindAddress, disableAutoNegotiation: true });
  let channel: DataChannel | undefined;
  const adoptChannel = (opened: DataChannel) => {
    channel = opened;
    scope.add(() => opened.close());
  };
  scope.add(() => peer.close());
  // State changes can still be reported while the peer closes; a disposed link must not announce
  // itself as up.
  peer.onStateChange((state) => state === 'connected' && !scope.isDisposed && onUp());
  peer.onDataChannel((opened) => {
    adoptChannel(opened);
    if (!scope.isDisposed) onChannel?.();
  });
  const link: MediaLink = {
    sdp: new Promise((resolve) => {
      // Resolves only when gathering is complete, so the text holds all candidates and none need
      // to be sent later.
      peer.onGatheringStateChange(
        (state) => state === 'complete' && resolve(peer.localDescription()?.sdp ?? ''),
      );
    }),
    sending: { audio: true, video: true },
    // The client's candidates are left out: it reaches us, and we learn its address from that.
    setAnswer: (sdp) => peer.setRemoteDescription(withoutCandidates(sdp), 'answer'),
    sendText: (text) => sendIfOpen(channel, text),
    close: () => scope.dispose(),
  };
  function play(kind: keyof typeof TRACKS, media: Audio | Video): Track {
    media.addSSRC(TRACKS[kind].ssrc, 'educator', 'educator', kind);
    const track = peer.addTrack(media);
    scope.add(() => track.close());
    const send = (packet: Buffer) => sendIfOpen(track, packet);
    // The educator's loop and relayed microphones share this sender, as both go out on the one
    // audio track.
    if (kind === 'audio') link.relayAudio = asOneStream(send);
    scope.add(
      playLoop(
        kind,
        (kind === 'audio' && link.relayAudio) || send,
        () => link.sending[kind] && track.isOpen(),
      ),
    );
    return track;
  }
  return { peer, link, play, adoptChannel };
}

const withoutCandidates = (sdp: string) => sdp.replace(/^a=candidate:.*\r\n/gm, '');

function opus(mid: string, direction: 'SendOnly' | 'SendRecv' | 'RecvOnly'): Audio {
  const audio = new Audio(mid, direction);
  audio.addOpusCodec(TRACKS.audio.payloadType);
  return audio;
}

export const nativeEngine: MediaEngine = {
  offer(withData, events) {
    const { peer, link, play, adoptChannel } = openLink(events);
    const video = new Video('1', 'SendOnly');
    video.addVP8Codec(TRACKS.video.payloadType);
    play('audio', opus('0', 'SendOnly'));
    play('video', video);
    // A channel that the other side opens takes this one's place.
    if (withData) adoptChannel(peer.createDataChannel('events'));
    // This starts the gathering that `sdp` waits for, and the offer describes only what has been
    // added by now.
    peer.setLocalDescription('offer');
    return link;
  },

  answer(offer, events) {
    const { peer, link, play } = openLink(events);
    // The answering track must carry the `mid` of the client's audio section: `a=mid:a1` gives
    // `a1`. Without one, `0` is used.
    const mid = /^m=audio [\s\S]*?^a=mid:(\S+)/m.exec(offer)?.[1] ?? '0';
    // Set before `play`, whose loop checks it. A client that only sends gets a track that only
    // receives.
    link.sending.audio = offer.includes('a=sendrecv');
    const microphone = play('audio', opus(mid, link.sending.audio ? 'SendRecv' : 'RecvOnly'));
    microphone.onMessage((packet) => {
      // The low seven bits of an RTP packet's second byte are the payload type and the top bit is
      // the marker, so 0xEF means type 111. Packets of other types are dropped.
      if ((packet.readUInt8(1) & 0x7f) === TRACKS.audio.payloadType) events.onAudio?.(packet);
    });
    peer.setRemoteDescription(withoutCandidates(offer), 'offer');
    peer.setLocalDescription('answer');
    return link;
  },
};
