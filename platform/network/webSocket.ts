type Headers = Readonly<Record<string, string>>;

/** React Native takes headers for the handshake, which the standard's constructor doesn't know. */
interface PhoneWebSocket {
  new (address: string, protocols: string[], options: { readonly headers: Headers }): WebSocket;
}

export function openWebSocket(address: string, headers: Headers): WebSocket {
  const Socket: PhoneWebSocket = WebSocket;
  return new Socket(address, [], { headers });
}
