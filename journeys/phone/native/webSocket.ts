/*
 * Connects the app's WebSocket calls to handlers supplied by `phone.openSocket`. A socket enters
 * the `open` map once it is accepted and leaves it on closing or on a network loss. Text goes
 * straight to the handler, and everything for the app returns as events with the socket's id.
 */
import type { SocketHandler } from '../../../sample/service/sockets';
import type { Phone } from './Phone';

/** React Native's WebSocketModule. */
export function createWebSockets(phone: Phone) {
  const open = new Map<number, SocketHandler>();
  // Used by both sides: the app's `close` and the handler's own `close` function end here.
  const closeSocket = (id: number, code: number) => {
    open.get(id)?.onClose();
    open.delete(id);
    phone.emit('websocketClosed', { id, code, reason: '' });
  };
  phone.lossListeners.push(() => {
    for (const [id, socket] of open) {
      // Removed before `onClose` runs, so the handler finds the socket already gone.
      open.delete(id);
      socket.onClose();
      phone.emit('websocketFailed', { id, message: 'Software caused connection abort' });
    }
  });
  return {
    connect(url: string, _protocols: unknown, _options: unknown, id: number) {
      setTimeout(() => {
        // `ws:` becomes `http:` and `wss:` becomes `https:`, as the prefix alone is replaced.
        const socket = phone.openSocket(new URL(url.replace(/^ws/, 'http')), {
          send: (data) => phone.emit('websocketMessage', { id, type: 'text', data }),
          close: (code = 1006) => closeSocket(id, code),
        });
        if (!socket) return phone.emit('websocketFailed', { id, message: 'Failed to connect' });
        open.set(id, socket);
        phone.emit('websocketOpen', { id, protocol: '' });
      }, 20);
    },
    send(text: string, id: number) {
      const socket = open.get(id);
      // Without an open socket the app gets a failure and then a close, not an exception.
      if (socket) return socket.onText(text);
      phone.emit('websocketFailed', { id, message: 'client is null' });
      phone.emit('websocketClosed', { id, code: 0, reason: 'client is null' });
    },
    /** Does nothing while the socket is still connecting: it opens all the same. */
    close(code: number, _reason: string, id: number) {
      if (open.has(id)) closeSocket(id, code);
    },
    addListener() {},
    removeListeners() {},
  };
}
