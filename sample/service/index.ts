/*
 * Ties one world, one list of faults and one log of requests into a service whose functions share
 * all three. A request enters at `handle`, which sorts it by destination. Pages, pictures, uploads
 * and media have branches of their own, and the rest goes to `control` or, as an ordinary API
 * request, to `serve`. Pages and pictures skip both faults and log, while uploads and media meet
 * faults but are not logged.
 */
import { parseJson } from '@kovani/platform/read';
import { calculatorPage } from './calculatorPage';
import { runClassCommand } from './classroom/commands';
import { openGatewaySocket } from './classroom/gateway/openGatewaySocket';
import { drawSlide } from './classroom/lesson/slideImages';
import { isLivePlaylistPath, serveLivePlaylist } from './classroom/livePlaylists';
import { isMediaPath } from './classroom/media/mediaPaths';
import { openChatSocket } from './classroom/room/openChatSocket';
import { handleUpload, isUploadPath } from './classroom/uploads';
import { applyFault, corrupt, createFaults, type Faults, pause, readFault, replacementOf } from './faults';
import { drawPicture } from './pictures';
import { type Incoming, respond, type ServiceResponse } from './respond';
import { destinationOf } from './servers';
import type { OpenSocket } from './sockets';
import { accountsIn, createWorld, type World } from './world';
import { supportChatPage, worldsWithChatRead } from './world/helpDesk';
import { runQuizCommand } from './world/live/commands';

export { fixtures } from './fixtures';

/** What the app sent, in the order of arrival. Images are left out; batched requests are included. */
interface SentRequest {
  readonly method: string;
  readonly url: string;
  readonly body: unknown;
  /**
   * Null when the request has no such header.
   */
  readonly functionName: string | null;
  /** Unknown until the response is on its way, and after a lost connection. */
  status?: number;
}

export interface SampleService {
  /** Rejects where the connection breaks, as `fetch` does. */
  handle(request: Request): Promise<Response>;
  readonly openSocket: OpenSocket;
  readonly faults: Faults;
  readonly world: World;
  /**
   * The live array, not a copy: it grows with each request to `serve`, and its entries gain their
   * status later.
   */
  readonly requests: readonly SentRequest[];
}

/**
 * Creates the service for one test, journey or `npm start`. It can be controlled by requests too:
 *
 *   POST   /__faults    {"path": "subscription/home", "times": 2, "response": 500}
 *   POST   /__faults    {"path": "enroll", "response": 400, "message": "This contest is full"}
 *   POST   /__faults    {"path": "question", "nullField": "time_remaining"}
 *   POST   /__faults    {"delay": 3000}
 *   DELETE /__faults
 *   GET    /__requests
 *   GET    /__accounts
 *   POST   /__class     {"command": "advance", "seconds": 60}
 *   POST   /__quiz      {"command": "skip"}
 */
export function createService(now?: () => number): SampleService {
  const world = createWorld(now);
  const faults = createFaults();
  const requests: SentRequest[] = [];

  // `respond` gets a callback that leads back here, so a batched request has its own log entry and
  // its own fault. It borrows the headers and the abort signal of the batch.
  async function serve(incoming: Incoming, signal: AbortSignal): Promise<ServiceResponse> {
    const { method, url, headers, text } = incoming;
    const request: SentRequest = {
      method,
      url: url.href,
      body: parseJson(text),
      functionName: headers.get('X-Function-Name'),
    };
    // Logged before a fault can break the connection, so a lost request still shows up, without a
    // status. The same object is completed further down.
    requests.push(request);
    const fault = faults.next(url.href) ?? {};
    // Half the delay is the request's, half the response's.
    const onItsWay = (fault.delay ?? 0) / 2;
    // With a delay of 3000, 1500 goes in here and 1500 is waited after the answer is made, so the
    // world is asked halfway through.
    await applyFault({ ...fault, delay: onItsWay }, signal);
    // A replacement keeps `respond` from running at all, so a command that is answered by a fault
    // changes nothing in the world.
    const response =
      replacementOf(fault) ??
      (await respond(incoming, world, (batchedUrl) =>
        serve({ method: 'GET', url: new URL(batchedUrl), headers, text: '' }, signal),
      ));
    request.status = response.status;
    if (onItsWay > 0) await pause(onItsWay);
    // `handle` subtracts the age from a clock that it reads after the second pause. Adding that
    // half here makes the Date header tell when the answer was made, not when it was sent.
    return { ...response, text: corrupt(fault, response.text, url), age: (fault.age ?? 0) + onItsWay };
  }

  /** Applies a fault to a request for a file. */
  async function failure({ url, signal }: Request): Promise<Response | undefined> {
    // Here the fault keeps its whole delay, which comes before the answer.
    const fault = faults.next(url) ?? {};
    await applyFault(fault, signal);
    const replacement = replacementOf(fault);
    // Undefined tells the caller to go on and serve the request itself.
    if (!replacement) return undefined;
    const { status, text } = replacement;
    return new Response(typeof fault.response === 'number' ? null : text, { status });
  }

  async function serveMedia(request: Request, path: string): Promise<Response> {
    const failed = await failure(request);
    if (failed) return failed;
    if (isLivePlaylistPath(path)) return serveLivePlaylist(world, path);
    // Loaded on demand: it reads files, and the rest of the service also runs without a file system.
    const { serveMediaFile } = await import('./classroom/media/serveMediaFile');
    return serveMediaFile(path, request.headers.get('Range'));
  }

  // Only the faults path looks at the method, and it is what remains after the four checks. Each
  // of its valid requests, a plain GET included, ends with the list as it then stands.
  function control({ method, url, text }: Incoming): ServiceResponse {
    if (url.pathname === '/__requests') return { status: 200, text: JSON.stringify(requests) };
    if (url.pathname === '/__accounts') return { status: 200, text: JSON.stringify(accountsIn(world)) };
    if (url.pathname === '/__class') return runClassCommand(world, parseJson(text));
    if (url.pathname === '/__quiz') return runQuizCommand(world, parseJson(text));
    if (method === 'DELETE') faults.clear();
    if (method === 'POST') {
      const fault = readFault(parseJson(text));
      if (!fault)
        return { status: 400, text: '{"message":"A fault has a delay, a response, a nullField or an age"}' };
      faults.add(fault);
    }
    return { status: 200, text: JSON.stringify(faults.list()) };
  }

  return {
    world,
    faults,
    requests,
    openSocket(url, peer) {
      // Matched by path alone, whatever the host, before the destination is looked up.
      if (url.pathname === '/janus') return openGatewaySocket(world, peer);
      const destination = destinationOf(url);
      if (destination?.server === 'classServer' && destination.path === 'socket')
        return openChatSocket(world, peer);
      return undefined;
    },
    async handle(request) {
      const { method, headers, signal } = request;
      const url = new URL(request.url);
      const destination = destinationOf(url);
      if (destination?.server === 'supportServer' && destination.path === 'chat') {
        // The world itself is the entry, so a visit to the chat page counts for this service's
        // world only.
        worldsWithChatRead.add(world);
        const page = supportChatPage(destination.urls.webSite);
        return new Response(page, { headers: { 'Content-Type': 'text/html' } });
      }
      if (destination?.server === 'configServer' && destination.path === 'calculator') {
        const page = calculatorPage(url.searchParams.get('scientific') === 'true');
        return new Response(page, { headers: { 'Content-Type': 'text/html' } });
      }
      if (destination?.server === 'imageServer') return pictureResponse(drawPicture(destination.path));
      if (destination?.server === 'classServer' && isUploadPath(destination.path)) {
        // The fault is settled first: an upload that fails never reaches `handleUpload`.
        return (await failure(request)) ?? handleUpload(world, request, destination.path);
      }
      // The drawing doubles as the test for a slide. A path that yields none falls through to the
      // checks below instead of ending as a 404 here.
      if (destination?.server === 'classServer' && drawSlide(destination.path)) {
        return pictureResponse(drawSlide(destination.path));
      }
      if (
        destination?.server === 'classServer' &&
        (isMediaPath(destination.path) || isLivePlaylistPath(destination.path))
      ) {
        return serveMedia(request, destination.path);
      }
      // A body can be read only once, so this has to stay below the branches that hand on the
      // request itself.
      const incoming = { method, url, headers, text: await request.text() };
      // Anchored at both ends: a longer path such as /__faults/1 is an ordinary request and gets
      // logged.
      const isControl = /^\/__(faults|requests|accounts|class|quiz)$/.test(url.pathname);
      const { status, text, age = 0 } = isControl ? control(incoming) : await serve(incoming, signal);
      // Control answers have no age and carry the world's present time. An age of 60000 dates an
      // answer one minute back.
      const date = new Date(world.clock.now() - age).toUTCString();
      return new Response(text, { status, headers: { 'Content-Type': 'application/json', Date: date } });
    },
  };
}

/**
 * An undefined picture becomes a 404 with an empty body. Both outcomes may be cached for ten
 * minutes.
 */
const pictureResponse = (picture: string | undefined) =>
  new Response(picture, {
    status: picture === undefined ? 404 : 200,
    headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=600' },
  });
