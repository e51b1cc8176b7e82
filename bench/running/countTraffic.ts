import type { Page } from 'playwright-core';
import type { SampleService } from '../../sample/service';

/** What the sample's playlists declare: a variant of 480 lines has 960 kbit/s. */
const BITS_PER_LINE = 2000;
const SEGMENT_SECONDS = 2;
const BOX_HEADER = 8;

declare global {
  interface Window {
    peers: RTCPeerConnection[];
  }
}

/** Runs in the page before it loads. */
export function keepPeers() {
  window.peers = [];
  window.RTCPeerConnection = class extends RTCPeerConnection {
    constructor(configuration?: RTCConfiguration) {
      super(configuration);
      window.peers.push(this);
    }
  };
}

async function countReceived(): Promise<number> {
  const reports = await Promise.all(window.peers.map((peer) => peer.getStats()));
  return reports
    .flatMap((report) => [...report.values()])
    .reduce((sum, { type, bytesReceived }) => sum + (type === 'transport' ? bytesReceived : 0), 0);
}

/** The sample has one small loop for all qualities. An empty box at its end makes a segment as large as declared. */
function padSegment(segment: Buffer, lines: number): Buffer {
  const missing = (lines * BITS_PER_LINE * SEGMENT_SECONDS) / 8 - segment.length;
  if (missing < BOX_HEADER) return segment;
  const box = Buffer.alloc(missing);
  box.writeUInt32BE(missing);
  box.write('free', 4);
  return Buffer.concat([segment, box]);
}

/** Counts from now on all that a phone gets from the service. Its page needs `keepPeers`. */
export function countTraffic(service: SampleService): (page: Page) => Promise<number> {
  let bytes = 0;
  const { handle, openSocket } = service;
  Object.assign(service, {
    async handle(request: Request) {
      const response = await handle(request);
      const { pathname, searchParams } = new URL(request.url);
      const quality = /\/(\d+)p\.m3u8$/.exec(pathname)?.[1];
      let body: Buffer = Buffer.from(await response.arrayBuffer());
      if (quality) body = Buffer.from(String(body).replace(/\.m4s$/gm, `.m4s?lines=${quality}`));
      if (searchParams.has('lines')) body = padSegment(body, Number(searchParams.get('lines')));
      bytes += body.length;
      const headers = new Headers(response.headers);
      headers.delete('Content-Length');
      return new Response(body.length > 0 ? new Uint8Array(body) : null, {
        status: response.status,
        headers,
      });
    },
    openSocket(url: URL, peer: Parameters<typeof openSocket>[1]) {
      const send = (text: string) => {
        bytes += Buffer.byteLength(text);
        peer.send(text);
      };
      return openSocket(url, { send, close: (code) => peer.close(code) });
    },
  });
  return async (page) => bytes + (await page.evaluate(countReceived));
}
