import { expect, it, vi } from 'vitest';
// The extension picks the phone's version.
import { openWebSocket } from './webSocket.ts';

/** As in React Native's WebSocket.js and WebSocketModule.kt, where `close` finds only sockets that are open. */
class PhoneSocket extends EventTarget {
  static CONNECTING = 0;
  readyState = 0;
  isConnected = false;

  connect() {
    this.isConnected = true;
    this.readyState = 1;
    this.dispatchEvent(new Event('open'));
  }

  close() {
    if (this.readyState >= 2) return;
    this.readyState = 2;
    this.isConnected = false;
  }
}

it.each(['connecting', 'open'])('closes a socket that is %s', (state) => {
  vi.stubGlobal('WebSocket', PhoneSocket);
  const socket = openWebSocket('wss://room.example', {}) as unknown as PhoneSocket;
  if (state === 'open') socket.connect();
  socket.close();
  if (state === 'connecting') socket.connect();
  expect(socket.isConnected).toBe(false);
});
