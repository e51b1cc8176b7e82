/** Browsers don't allow custom handshake headers. */
export function openWebSocket(
  url: string,
  _headers: Readonly<Record<string, string>>,
  protocols: string[] = [],
): WebSocket {
  return new WebSocket(url, protocols);
}
