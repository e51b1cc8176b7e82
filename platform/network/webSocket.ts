type Headers = Readonly<Record<string, string>>;

/** React Native's WebSocket accepts handshake headers, which the standard type lacks. */
interface PhoneWebSocket {
  new (address: string, protocols: string[], options: { readonly headers: Headers }): WebSocket;
}

export function openWebSocket(address: string, headers: Headers, protocols: string[] = []): WebSocket {
  const Socket: PhoneWebSocket = WebSocket;
  return new Socket(address, protocols, { headers });
}
