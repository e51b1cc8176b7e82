/*
 * Puts a service that speaks fetch's Request and Response behind a Node HTTP server. Each request
 * is read whole, converted, handled, and written back with headers that let pages of other origins
 * read it. WebSocket upgrades go to attachSockets with the same service lookup. The caller gets
 * the address and a function that shuts both down.
 */
import { createServer, type IncomingMessage } from 'node:http';
import { inspect } from 'node:util';
import type { OpenSocket } from '../service/sockets';
import { attachSockets } from './attachSockets';

export interface Service {
  /** Rejects with a `TypeError` where the connection is to break, as `fetch` does. */
  handle(request: Request): Promise<Response>;
  /**
   * Optional: attachSockets ends a connection when the service has no openSocket.
   */
  readonly openSocket?: OpenSocket;
}

/** Serves a service on a free port of this machine. It is looked up for each request, so edits apply at once. */
export async function serveService(getService: () => Promise<Service>) {
  const server = createServer(async (incoming, outgoing) => {
    const leaving = new AbortController();
    // Aborts the request's signal when the client leaves early. The event also follows a finished
    // response, when the handling is already over.
    outgoing.on('close', () => leaving.abort());
    try {
      const response =
        incoming.method === 'OPTIONS'
          ? allowEverything(incoming)
          : await (await getService()).handle(await readRequest(incoming, leaving.signal));
      // Waits for the whole body before the headers go out, so a body that fails midway still
      // breaks the connection instead of ending a half-sent answer.
      const body = Buffer.from(await response.arrayBuffer());
      // The two access headers come last and so replace any of the same name from the service.
      outgoing.writeHead(response.status, {
        ...Object.fromEntries(response.headers),
        'access-control-allow-origin': '*',
        'access-control-expose-headers': '*',
      });
      outgoing.end(body);
    } catch (problem) {
      // A client that left and a TypeError that mentions fetch are expected, so they are not
      // printed. Other errors go to stderr.
      const isMeant =
        leaving.signal.aborted || (problem instanceof TypeError && /fetch/.test(problem.message));
      if (!isMeant) process.stderr.write(`${incoming.method} ${incoming.url}\n${inspect(problem)}\n`);
      // The client sees a broken connection, not an error status.
      outgoing.destroy();
    }
  });
  // Port 0 lets the system pick a free port, which is known only once listening has begun.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const closeSockets = attachSockets(server, getService);
  const place = server.address();
  return {
    url: `http://127.0.0.1:${typeof place === 'object' ? place?.port : place}`,
    close() {
      // The sockets go first, then the server stops accepting, and then open HTTP connections are
      // cut so that idle ones don't hold up the close.
      closeSockets();
      server.close();
      server.closeAllConnections();
    },
  };
}

function allowEverything(incoming: IncomingMessage): Response {
  // A 204 response may not carry a body, so null is required. Browsers may reuse the answer for
  // 7200 seconds, or two hours.
  return new Response(null, {
    status: 204,
    headers: {
      'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
      'access-control-allow-headers': incoming.headers['access-control-request-headers'] ?? '*',
      'access-control-max-age': '7200',
    },
  });
}

async function readRequest(incoming: IncomingMessage, signal: AbortSignal): Promise<Request> {
  const parts: Buffer[] = [];
  for await (const part of incoming) parts.push(part);
  // An empty body becomes null because Request throws for a GET or HEAD that has one. String()
  // joins a header that arrives as a list with commas.
  return new Request(`http://${incoming.headers.host}${incoming.url}`, {
    method: incoming.method,
    headers: Object.entries(incoming.headers).map(([name, value]) => [name, String(value)]),
    body: parts.length > 0 ? Buffer.concat(parts) : null,
    signal,
  });
}
