/** The part of WebRTC that the phone's library and browsers have in common. */

interface MediaTrack {
  readonly kind: string;
  enabled: boolean;
  stop(): void;
}

export interface RtcStream {
  /** What `StreamView` takes. */
  readonly url: string;
  getTracks(): readonly MediaTrack[];
  /** Switches between the front and the back camera. */
  switchCamera(): Promise<void>;
  /** Stops the tracks, and with them the microphone or the camera. */
  release(): void;
}

export interface SessionDescription {
  readonly type: 'offer' | 'answer';
  readonly sdp: string;
}

export interface IceServer {
  readonly urls: string | string[];
  readonly username?: string;
  readonly credential?: string;
}

export interface IceCandidate {
  readonly candidate: string;
  readonly sdpMid?: string | null;
  readonly sdpMLineIndex?: number | null;
}

export interface PeerEvents {
  /** Null once all candidates are gathered. */
  onCandidate(candidate: IceCandidate | null): void;
  onIceState(state: string): void;
  /** Reported again with each track that joins the stream. */
  onStream(stream: RtcStream): void;
  /** Of the channel that `openDataChannel` made. */
  onChannelState(state: string): void;
  /** From any channel, also one that the other side opened. */
  onMessage(data: unknown): void;
}

export interface Peer {
  openDataChannel(label: string): void;
  /** Sends the stream's tracks; with `receive`, it asks for the same kinds in return. */
  send(stream: RtcStream, receive: boolean): void;
  createOffer(): Promise<SessionDescription>;
  createAnswer(): Promise<SessionDescription>;
  setLocalDescription(description: SessionDescription): Promise<void>;
  setRemoteDescription(description: SessionDescription): Promise<void>;
  addIceCandidate(candidate: IceCandidate): Promise<void>;
  getStats(): Promise<readonly unknown[]>;
  /** No event follows. */
  close(): void;
}

export interface WebRtc {
  createPeer(iceServers: readonly IceServer[], events: PeerEvents): Peer;
  getLocalMediaStream(constraints: { readonly audio: boolean; readonly video: boolean }): Promise<RtcStream>;
}

export interface StreamViewProps {
  readonly streamUrl: string;
  readonly objectFit?: 'contain' | 'cover';
  readonly style?: import('react-native').ViewProps['style'];
  /** Android draws streams on surfaces of their own; a higher one lies on top. */
  readonly zOrder?: number;
  readonly testID?: string;
}
