/*
 * Accepts WebSocket upgrades on an existing HTTP server and links each connection to a handler
 * from the service.
 */
import type { Server } from 'node:http';
import { WebSocketServer } from 'ws';
import type { OpenSocket } from '../service/sockets';

/** Hands the server's WebSocket connections to the service. Returns a function that ends them all. */
export function attachSockets(
  server: Server,
  getService: () => Promise<{ readonly openSocket?: OpenSocket }>,
) {
  // With noServer the library opens no port and listens to no server, so the upgrade handler below
  // has to pass connections on.
  const sockets = new WebSocketServer({ noServer: true });
  server.on('upgrade', async (incoming, stream, head) => {
    // Set before the await, since a stream error without a listener would be thrown.
    stream.on('error', () => stream.destroy());
    const service = await getService();
    sockets.handleUpgrade(incoming, stream, head, (socket) => {
      socket.on('error', () => socket.terminate());
      const handler = service.openSocket?.(new URL(`http://${incoming.headers.host}${incoming.url}`), {
        send: (text) => socket.send(text),
        // Without a code the connection is cut with no closing handshake.
        close: (code) => (code ? socket.close(code) : socket.terminate()),
      });
      if (!handler) return socket.terminate();
      socket.on('message', (data) => handler.onText(String(data)));
      socket.on('close', () => handler.onClose());
    });
  });
  return () => {
    // Upgraded connections are not ended by the HTTP server's own close methods.
    for (const socket of sockets.clients) socket.terminate();
  };
}
