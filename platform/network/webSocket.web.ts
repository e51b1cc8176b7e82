/** Browsers don't allow custom handshake headers. */
export function openWebSocket(
  address: string,
  _headers: Readonly<Record<string, string>>,
  protocols: string[] = [],
): WebSocket {
  return new WebSocket(address, protocols);
}
