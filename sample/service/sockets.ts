/** The client at the other end of a WebSocket. */
export interface Peer {
  send(text: string): void;
  close(code?: number): void;
}

/** What a server does with one connection. */
export interface SocketHandler {
  onText(text: string): void;
  onClose(): void;
}

/** Accepts a connection to the URL, or refuses it with undefined. */
export type OpenSocket = (url: URL, peer: Peer) => SocketHandler | undefined;
