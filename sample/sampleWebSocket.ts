/*
 * Imitates the browser's WebSocket in memory, with callbacks delivered in microtasks so that they
 * arrive after the calling code, as with a real socket.
 */
import type { OpenSocket, SocketHandler } from './service/sockets';

/** A WebSocket class for tests that talks to a service in memory: `vi.stubGlobal('WebSocket', …)`. */
export function sampleWebSocket(service: { readonly openSocket: OpenSocket }) {
  return class SampleWebSocket {
    onopen: (() => void) | null = null;
    onmessage: ((event: { data: string }) => void) | null = null;
    onclose: ((event: { code: number }) => void) | null = null;
    /**
     * Goes from 0 (connecting) to 1 (open) to 3 (closed), and never back.
     */
    readyState = 0;
    #handler?: SocketHandler;

    constructor(url: string) {
      // The delay lets the caller set onopen and the other callbacks after construction.
      queueMicrotask(() => {
        // The caller may have closed the socket before it opened.
        if (this.readyState !== 0) return;
        this.#handler = service.openSocket(new URL(url.replace(/^ws/, 'http')), {
          // Text sent from within openSocket waits in the queue, so it arrives after onopen.
          send: (data) => queueMicrotask(() => this.readyState === 1 && this.onmessage?.({ data })),
          close: (code = 1006) => queueMicrotask(() => this.close(code)),
        });
        if (!this.#handler) return this.close(1006);
        this.readyState = 1;
        this.onopen?.();
      });
    }

    send(text: string) {
      if (this.readyState === 1) this.#handler?.onText(text);
    }

    close(code = 1000) {
      if (this.readyState === 3) return;
      // Set before onClose, so a nested close returns at once and the handler hears of it once.
      this.readyState = 3;
      this.#handler?.onClose();
      queueMicrotask(() => this.onclose?.({ code }));
    }
  };
}
