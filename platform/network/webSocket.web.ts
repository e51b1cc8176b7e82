/** A browser sends no headers of ours with a handshake. */
export function openWebSocket(address: string, _headers: Readonly<Record<string, string>>): WebSocket {
  return new WebSocket(address);
}
