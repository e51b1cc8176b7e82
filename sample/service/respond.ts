/*
 * Answers one request to the sample service. The URL leads to a server, the server's table to an
 * endpoint, and the headers to a caller with their own state; the endpoint then gets its
 * parameters, body and helpers and returns a value that is sent as JSON. Any step may throw a
 * Refusal, which becomes a response with its status, while other errors are passed on to whoever
 * called.
 */
import { isRecord, parseJson, type UnknownRecord } from '@kovani/platform/read';
import { callerOf } from './caller';
import { endpointTables } from './endpoints';
import { type ApiRequest, type Endpoint, Refusal } from './endpoints/endpoint';
import { inOtherScripts } from './otherScripts';
import { noteRefusal } from './refusals';
import { destinationOf } from './servers';
import type { World } from './world';

/** A request as it came in, on its own or inside a batch. */
export interface Incoming {
  readonly method: string;
  readonly url: URL;
  readonly headers: Headers;
  readonly text: string;
}

export interface ServiceResponse {
  readonly status: number;
  readonly text: string;
  /** Milliseconds since the response was sent. */
  readonly age?: number;
}

/** Finds the endpoint, checks the request and returns the response, or the refusal. */
export async function respond(
  incoming: Incoming,
  world: World,
  read: ApiRequest['read'],
): Promise<ServiceResponse> {
  const { method, url, headers, text } = incoming;
  try {
    const destination = destinationOf(url);
    if (!destination) throw new Refusal(404, 'There is no such server');
    const { server, path, urls } = destination;
    // Comes before the caller is looked at, so an unknown path or wrong method is refused as such,
    // whoever asks.
    const endpoint = findEndpoint(endpointTables[server] ?? [], method, path);
    const caller = callerOf(destination, headers);
    const state = world.stateOf(caller);
    const values = readValues(endpoint, path, url.searchParams);
    // Awaited inside the try, so that a rejected promise also reaches the catch below.
    const response = await endpoint.respond({
      world,
      state,
      urls,
      url,
      body: readBody(headers, text),
      // A plain Error, not a Refusal: asking for an undeclared name is a mistake in the endpoint,
      // not in the request.
      value(name) {
        const value = values.get(name);
        if (value === undefined) throw new Error(`The URL of this endpoint has no ":${name}"`);
        return value;
      },
      query: (name) => url.searchParams.get(name) ?? '',
      header: (name) => headers.get(name) ?? '',
      read,
    });
    // JSON.stringify(undefined) gives no string, so an endpoint that returns nothing is answered
    // with null.
    return {
      status: 200,
      text: JSON.stringify((caller.reads_other_scripts ? inOtherScripts(response) : response) ?? null),
    };
  } catch (problem) {
    // Noted before the rethrow, so that unexpected errors are recorded too.
    noteRefusal(method, url, problem);
    if (!(problem instanceof Refusal)) throw problem;
    const { status, message, details } = problem;
    return { status, text: JSON.stringify({ message, ...details }) };
  }
}

function findEndpoint(endpoints: readonly Endpoint[], method: string, path: string): Endpoint {
  const atPath = endpoints.filter((endpoint) => endpoint.path.test(path));
  const fitting = atPath.find((endpoint) => endpoint.method === method);
  if (fitting) return fitting;
  if (atPath.length > 0) throw new Refusal(405, `"${path}" takes no ${method}`);
  throw new Refusal(404, `There is no "${path}"`);
}

/** The URL's parameter values, by the endpoint's names for them. */
function readValues({ path, names, parameters }: Endpoint, place: string, query: URLSearchParams) {
  // Drops the whole match and keeps the groups, which pair with the names by position.
  const inPath = path.exec(place)?.slice(1) ?? [];
  const values = new Map(names.map((name, index) => [name, decode(inPath[index])]));
  for (const { key, name, isOptional } of parameters) {
    // An empty value counts as missing; an optional parameter is then stored as an empty string.
    const value = query.get(key) ?? '';
    if (value === '' && !isOptional) throw new Refusal(400, `The parameter "${key}" is missing`);
    values.set(name, value);
  }
  return values;
}

function decode(text = ''): string {
  try {
    return decodeURIComponent(text);
  } catch {
    throw new Refusal(400, `"${text}" is not encoded as it should be`);
  }
}

function readBody(headers: Headers, text: string): UnknownRecord {
  if (text === '') return {};
  // Compares the beginning only, so that a charset may follow.
  if (!headers.get('Content-Type')?.startsWith('application/json')) {
    throw new Refusal(415, 'The body must be JSON and say so');
  }
  const body = parseJson(text);
  if (!isRecord(body)) throw new Refusal(400, 'The body must be a JSON record');
  return body;
}
