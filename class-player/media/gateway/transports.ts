/*
 * Carries gateway messages over either a WebSocket or HTTP, behind one interface. Requests go out
 * as JSON, parsed messages reach onMessage, and a broken connection is reported through onLost.
 * Over the socket, messages arrive by themselves; over HTTP, listen must be called with the
 * session's id, and it polls until the transport is closed or an exchange fails.
 */
import { openWebSocket } from '@kovani/platform/network/webSocket';
import { parseJson, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

const OPEN = 1;

export interface Transport {
  send(request: UnknownRecord): void;
  /** Starts fetching the session's events, where they don't come by themselves. */
  listen?(sessionId: number): void;
  /** No event follows. What was sent before still goes out. */
  close(): void;
}

export interface TransportEvents {
  onMessage(message: UnknownRecord): void;
  onLost(reason: string): void;
}

export function socketTransport(url: string, { onMessage, onLost }: TransportEvents): Transport {
  const socket = openWebSocket(url, {}, ['janus-protocol']);
  // Holds requests in order until the socket opens; undefined means that it has opened and
  // requests go out directly.
  let waiting: string[] | undefined = [];
  socket.onopen = () => {
    for (const text of waiting ?? []) socket.send(text);
    waiting = undefined;
  };
  socket.onmessage = ({ data }) => onMessage(readRecord(parseJson(data)));
  socket.onclose = () => onLost('Lost connection to the gateway');
  // A failing socket also fires close, which reports the loss.
  socket.onerror = () => {};
  return {
    send(request) {
      if (waiting) waiting.push(JSON.stringify(request));
      else if (socket.readyState === OPEN) socket.send(JSON.stringify(request));
    },
    close() {
      socket.onopen = null;
      socket.onmessage = null;
      socket.onclose = null;
      socket.close();
    },
  };
}

/** For networks that block WebSockets: requests are posted, and events come by long poll. */
export function pollingTransport(
  baseUrl: string,
  token: string,
  { onMessage, onLost }: TransportEvents,
): Transport {
  const closing = new AbortController();
  const { signal } = closing;
  let lastPost = Promise.resolve();

  async function exchange(url: string, options: RequestInit): Promise<void> {
    let body: unknown;
    try {
      const response = await fetch(url, options);
      if (!response.ok) throw new Error(`Status ${response.status}`);
      body = await response.json();
    } catch {
      // Only the first failure is reported: the abort below marks the transport as closed, which
      // also ends the polling loop.
      if (!signal.aborted) onLost('Lost connection to the gateway');
      closing.abort();
    }
    // flat gives a single message and a list the same shape. The signal is checked for each
    // message, because handling one may close the transport.
    for (const message of readRecords([body].flat())) if (!signal.aborted) onMessage(message);
  }

  return {
    send(request) {
      const url = [baseUrl, readText(request.session_id), readText(request.handle_id)]
        .filter(Boolean)
        .join('/');
      // No signal is passed here, so a post that is still queued when the transport closes goes
      // out anyway.
      const options = {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(request),
      };
      // One at a time, so that the gateway gets them in order.
      lastPost = lastPost.then(() => exchange(url, options));
    },
    async listen(sessionId) {
      const url = `${baseUrl}/${sessionId}?maxev=10&token=${encodeURIComponent(token)}`;
      while (!signal.aborted) await exchange(`${url}&rid=${Date.now()}`, { signal });
    },
    close: () => closing.abort(),
  };
}
