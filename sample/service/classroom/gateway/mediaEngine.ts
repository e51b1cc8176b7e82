/** The gateway's side of WebRTC. */

export interface LinkEvents {
  onUp(): void;
  /** The client's data channel opened. */
  onChannel?(): void;
  /** An RTP packet from the client's microphone. */
  onAudio?(packet: Uint8Array): void;
}

export interface MediaLink {
  /** The gateway's offer or answer, with all its candidates. */
  readonly sdp: Promise<string>;
  /** Which of the educator's tracks are being sent. */
  readonly sending: { audio: boolean; video: boolean };
  setAnswer(sdp: string): void;
  sendText(text: string): void;
  /** Passes on an RTP packet of somebody's microphone. */
  relayAudio?(packet: Uint8Array): void;
  close(): void;
}

export interface MediaEngine {
  /** Offers the educator's sound and picture. */
  offer(withData: boolean, events: LinkEvents): MediaLink;
  /** Answers a client that sends its microphone. If it wants sound back, it gets the educator's. */
  answer(offer: string, events: LinkEvents): MediaLink;
}
