import { parseJson } from '@kovani/platform/read';
import { destinationOf } from './addresses';
import { type Answer, answerRequest, type Incoming } from './answerRequest';
import { createFaults, type Faults, readFault, spoil, suffer } from './faults';
import { drawPicture } from './pictures';
import { createWorld, type World } from './world';

export { landmarks } from './landmarks';

/** What the app sent, in the order of arrival. Pictures are left out, what travelled in a batch is not. */
interface SentRequest {
  readonly method: string;
  readonly address: string;
  readonly body: unknown;
  readonly functionName: string | null;
  /** Unknown until the answer is on its way, and after a lost connection. */
  status?: number;
}

export interface SampleService {
  /** Rejects where the connection breaks, as `fetch` does. */
  handle(request: Request): Promise<Response>;
  readonly faults: Faults;
  readonly world: World;
  readonly requests: readonly SentRequest[];
}

/**
 * A service of its own for one test, journey or start of the app. It can be told to fail, and asked what it
 * was sent, from outside too:
 *
 *   POST   /__faults    {"path": "subscription/home", "times": 2, "answer": 500}
 *   POST   /__faults    {"delay": 3000}
 *   DELETE /__faults
 *   GET    /__requests
 */
export function createService(now?: () => number): SampleService {
  const world = createWorld(now);
  const faults = createFaults();
  const requests: SentRequest[] = [];

  async function serve(incoming: Incoming, signal: AbortSignal): Promise<Answer> {
    const { method, url, headers, text } = incoming;
    const request: SentRequest = {
      method,
      address: url.href,
      body: parseJson(text),
      functionName: headers.get('X-Function-Name'),
    };
    requests.push(request);
    const fault = faults.next(url.href) ?? {};
    await suffer(fault, signal);
    const answer =
      typeof fault.answer === 'number'
        ? { status: fault.answer, text: '{"message":"This failure was asked for"}' }
        : await answerRequest(incoming, world, (address) =>
            serve({ method: 'GET', url: new URL(address), headers, text: '' }, signal),
          );
    request.status = answer.status;
    return { ...answer, text: spoil(fault, answer.text) };
  }

  function control({ method, url, text }: Incoming): Answer {
    if (url.pathname === '/__requests') return { status: 200, text: JSON.stringify(requests) };
    if (method === 'DELETE') faults.clear();
    if (method === 'POST') {
      const fault = readFault(parseJson(text));
      if (!fault) return { status: 400, text: '{"message":"A fault has a delay or an answer"}' };
      faults.add(fault);
    }
    return { status: 200, text: JSON.stringify(faults.list()) };
  }

  return {
    world,
    faults,
    requests,
    async handle(request) {
      const { method, headers, signal } = request;
      const url = new URL(request.url);
      const destination = destinationOf(url);
      if (destination?.server === 'imageServer') return pictureAnswer(drawPicture(destination.path));
      const incoming = { method, url, headers, text: await request.text() };
      const isControl = /^\/__(faults|requests)$/.test(url.pathname);
      const { status, text } = isControl ? control(incoming) : await serve(incoming, signal);
      return new Response(text, { status, headers: { 'Content-Type': 'application/json' } });
    },
  };
}

const pictureAnswer = (picture: string | undefined) =>
  new Response(picture, {
    status: picture === undefined ? 404 : 200,
    headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=600' },
  });
