type Headers = Readonly<Record<string, string>>;

/** React Native's WebSocket accepts handshake headers, which the standard type lacks. */
interface PhoneWebSocket {
  new (url: string, protocols: string[], options: { readonly headers: Headers }): WebSocket;
}

export function openWebSocket(url: string, headers: Headers, protocols: string[] = []): WebSocket {
  const Socket: PhoneWebSocket = WebSocket;
  const socket = new Socket(url, protocols, { headers });
  const close = socket.close.bind(socket);
  // React Native can't close a socket that is still connecting: it opens all the same, and stays open.
  socket.close = (code, reason) => {
    if (socket.readyState === WebSocket.CONNECTING)
      socket.addEventListener('open', () => close(code, reason));
    close(code, reason);
  };
  return socket;
}
