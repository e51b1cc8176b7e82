type Headers = Readonly<Record<string, string>>;

/** React Native's WebSocket accepts handshake headers, which the standard type lacks. */
interface PhoneWebSocket {
  new (url: string, protocols: string[], options: { readonly headers: Headers }): WebSocket;
}

export function openWebSocket(url: string, headers: Headers, protocols: string[] = []): WebSocket {
  const Socket: PhoneWebSocket = WebSocket;
  return new Socket(url, protocols, { headers });
}
