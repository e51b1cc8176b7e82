import type {
  IceCandidate,
  Peer,
  PeerEvents,
  RtcStream,
  SessionDescription,
} from '@kovani/platform/media/webrtcTypes';
import {
  parseJson,
  readFlag,
  readNumber,
  readPath,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

/** The gateway sends no data until the client has opened a channel of this name. */
const CHANNEL_LABEL = 'JanusDataChannel';

export interface HandleEvents {
  /** A plugin event. */
  onmessage?(message: UnknownRecord, jsep?: SessionDescription): void;
  /** The media path went up or down. */
  webrtcState?(isOn: boolean, reason?: string): void;
  iceState?(state: string): void;
  onIceCandidate?(candidate: IceCandidate): void;
  onDataChannelStateChange?(state: string | undefined): void;
  /** A data-channel message, parsed. Those that aren't JSON are dropped. */
  onData?(message: unknown): void;
  onlocalstream?(stream: RtcStream): void;
  /** Reported again with each track that joins the stream. */
  onremotestream?(stream: RtcStream): void;
  slowLink?(uplink: boolean, nacks: number): void;
  /** The gateway tore down the handle's media. */
  oncleanup?(): void;
}

interface SessionLink {
  request(request: UnknownRecord): Promise<UnknownRecord>;
  createPeer(events: PeerEvents): Peer;
  forget(): void;
}

const ignore = () => {};

/** Some gateways relay text as binary messages. Hermes has no `TextDecoder`. */
function decodeUtf8(data: ArrayBuffer): string | undefined {
  try {
    return decodeURIComponent(
      Array.from(new Uint8Array(data), (byte) => `%${byte.toString(16).padStart(2, '0')}`).join(''),
    );
  } catch {
    return undefined;
  }
}

function readJsep(jsep: unknown): SessionDescription | undefined {
  const { type, sdp } = readRecord(jsep);
  return type === 'offer' || type === 'answer' ? { type, sdp: readText(sdp) } : undefined;
}

/** An attachment to one of the gateway's plugins, with its peer connection and the streams on it. */
export class GatewayHandle {
  readonly #session: SessionLink;
  #events: HandleEvents;
  #isReleased = false;
  #peer: Peer | undefined;
  #localStream: RtcStream | undefined;
  /** The gateway's candidates, kept until its description is set. */
  #earlyCandidates: IceCandidate[] | undefined = [];

  constructor(session: SessionLink, events: HandleEvents) {
    this.#session = session;
    this.#events = events;
  }

  /** Resolves with the plugin's response; that is empty where the plugin responds with an event. */
  async request(message: UnknownRecord, jsep?: SessionDescription): Promise<UnknownRecord> {
    const response = await this.#session.request({ janus: 'message', body: message, jsep });
    return readRecord(readPath(response, 'plugindata.data'));
  }

  /** For requests whose failure shows anyway, as a broken session or as missing media. */
  send(message: UnknownRecord, jsep?: SessionDescription): void {
    this.request(message, jsep).catch(ignore);
  }

  /** Answers an offer, to receive only. */
  async createAnswer(
    offer: SessionDescription,
    media: { readonly data: boolean },
  ): Promise<SessionDescription> {
    const peer = this.#openPeer(media.data);
    await this.handleRemoteJsep(offer);
    const answer = await peer.createAnswer();
    await peer.setLocalDescription(answer);
    return answer;
  }

  /** The handle owns the stream from here on. With `receive`, it also asks for the kinds that it sends. */
  async createOffer(media: {
    readonly data: boolean;
    readonly stream?: RtcStream;
    readonly receive?: boolean;
  }): Promise<SessionDescription> {
    const { data, stream, receive = false } = media;
    if (this.#isReleased) stream?.release();
    const peer = this.#openPeer(data);
    if (stream) {
      this.#localStream?.release();
      this.#localStream = stream;
      this.#events.onlocalstream?.(stream);
      peer.send(stream, receive);
    }
    const offer = await peer.createOffer();
    await peer.setLocalDescription(offer);
    return offer;
  }

  async handleRemoteJsep(jsep: SessionDescription): Promise<void> {
    await this.#peer?.setRemoteDescription(jsep);
    const candidates = this.#earlyCandidates ?? [];
    this.#earlyCandidates = undefined;
    for (const candidate of candidates) this.#addCandidate(candidate);
  }

  async getStats(): Promise<readonly unknown[]> {
    return (await this.#peer?.getStats()) ?? [];
  }

  /** Hangs up and leaves the plugin. No event follows. */
  detach(): void {
    if (this.#isReleased) return;
    if (this.#peer) this.#session.request({ janus: 'hangup' }).catch(ignore);
    this.#session.request({ janus: 'detach' }).catch(ignore);
    this.release();
  }

  /** Like `detach`, without notifying the gateway. */
  release(): void {
    this.#isReleased = true;
    this.#events = {};
    this.#session.forget();
    this.#closePeer();
  }

  receive(message: UnknownRecord): void {
    switch (message.janus) {
      case 'event':
        this.#events.onmessage?.(readRecord(readPath(message, 'plugindata.data')), readJsep(message.jsep));
        break;
      case 'webrtcup':
        this.#events.webrtcState?.(true);
        break;
      case 'hangup':
      case 'detached':
        this.#closePeer();
        this.#events.webrtcState?.(false, readText(message.reason));
        this.#events.oncleanup?.();
        break;
      case 'slowlink':
        this.#events.slowLink?.(readFlag(message.uplink), readNumber(message.nacks ?? message.lost));
        break;
      case 'trickle': {
        const { candidate, sdpMid, sdpMLineIndex } = readRecord(message.candidate);
        if (typeof candidate !== 'string') break;
        this.#addCandidate({ candidate, sdpMid: readText(sdpMid), sdpMLineIndex: readNumber(sdpMLineIndex) });
      }
    }
  }

  #addCandidate(candidate: IceCandidate): void {
    if (this.#earlyCandidates) this.#earlyCandidates.push(candidate);
    else this.#peer?.addIceCandidate(candidate).catch(ignore);
  }

  #openPeer(withData: boolean): Peer {
    if (this.#isReleased) throw new Error('handle does not exist');
    if (this.#peer) return this.#peer;
    this.#peer = this.#session.createPeer({
      onCandidate: (found) => this.#trickle(found),
      onIceState: (state) => this.#events.iceState?.(state),
      onStream: (stream) => this.#events.onremotestream?.(stream),
      onChannelState: (state) => this.#events.onDataChannelStateChange?.(state),
      onMessage: (data) => {
        const message = parseJson(data instanceof ArrayBuffer ? decodeUtf8(data) : data);
        if (message) this.#events.onData?.(message);
      },
    });
    if (withData) this.#peer.openDataChannel(CHANNEL_LABEL);
    return this.#peer;
  }

  #trickle(found: IceCandidate | null): void {
    if (found) this.#events.onIceCandidate?.(found);
    const candidate = found?.candidate
      ? { candidate: found.candidate, sdpMid: found.sdpMid, sdpMLineIndex: found.sdpMLineIndex }
      : { completed: true };
    this.#session.request({ janus: 'trickle', candidate }).catch(ignore);
  }

  #closePeer(): void {
    this.#localStream?.release();
    this.#peer?.close();
    this.#localStream = undefined;
    this.#peer = undefined;
    this.#earlyCandidates = [];
  }
}
